#include "engine/fonts.h"

#include <QFontDatabase>
#include <QGuiApplication>
#include <QHash>
#include <cmath>

#include <private/qrawfont_p.h>

#include "base/log.h"
#include "engine/qt/fonts.h"

namespace {

constexpr const char* Face = "M PLUS 1";
constexpr const char* OtherLetters = "Noto Sans CJK JP";  // for what the game's face lacks

}  // namespace

void UseGameFonts() {
  if (!QFontDatabase::hasFamily(Face)) {
    Log::Warning(
        std::string("The type face ") + Face +
        " is not installed, so texts are shown in another one. On Debian it comes with: apt install fonts-mplus");
  }
  auto font = GameFont(QFont::Medium);
  font.setPixelSize(28);
  QGuiApplication::setFont(font);
}

QFont GameFont(int weight, bool italic) {
  static QHash<int, QFont> fonts;
  auto known = fonts.constFind(weight * 2 + italic);
  if (known != fonts.constEnd()) return *known;
  QFont font;
  font.setFamilies({Face, OtherLetters});
  font.setPixelSize(ShapingSize);
  font.setWeight(static_cast<QFont::Weight>(weight));
  font.setItalic(italic);
  font.setHintingPreference(QFont::PreferNoHinting);
  font.setStyleStrategy(QFont::NoSubpixelAntialias);
  fonts.insert(weight * 2 + italic, font);
  return font;
}

QRawFont AtSize(const QRawFont& face, double pixels) {
  constexpr int Steps = 64, MostKept = 300;
  struct Sized {
    QRawFont face, sized;
  };
  static QHash<std::pair<QFontEngine*, int>, Sized> kept;  // glyphs are drawn once for each of these
  if (kept.size() > MostKept) kept.clear();
  auto* engine = QRawFontPrivate::get(face)->fontEngine;
  int steps = static_cast<int>(std::lround(pixels * Steps));
  auto& entry = kept[{engine, steps}];
  if (!entry.sized.isValid()) {
    entry = {face, face};
    entry.sized.setPixelSize(static_cast<double>(steps) / Steps);
  }
  return entry.sized;
}
