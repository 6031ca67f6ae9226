#include "assets/effects/vfx_file.h"

#include "assets/authored_files.h"
#include "base/convert.h"

namespace {

std::expected<VfxFile, std::string> Read(const Value& authored) {
  VfxFile file;
  FromValue(authored, file.Settings);
  FromValue(authored["emitters"], file.Emitters);
  if (authored.Has("clip")) file.Clip = Timeline::From("clip", authored["clip"]);
  if (authored.Has("bones")) {
    auto pictures = FigurePlan::From(authored);
    if (!pictures) return std::unexpected(pictures.error());
    file.Pictures = std::move(*pictures);
  }
  return file;
}

}  // namespace

Task<VfxFilePtr> LoadVfx(std::string key) {
  static AuthoredFiles<VfxFile> files(&Read);
  return files.Get(std::move(key));
}
