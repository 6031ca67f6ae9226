/*
 * Hands out field descriptions by key from one store that all callers share, and refuses a
 * description without planes as damaged.
 */
#include "battle/stage/field_file.h"

#include "assets/authored_files.h"
#include "base/convert.h"

namespace {

std::expected<FieldFile, std::string> Read(const Value& file) {
  FieldFile field;
  FromValue(file, field);
  if (field.planes.empty()) return std::unexpected("it has no planes");
  return field;
}

}  // namespace

Task<FieldFilePtr> LoadFieldFile(std::string key) {
  static AuthoredFiles<FieldFile> files(&Read);
  return files.Get(std::move(key));
}
