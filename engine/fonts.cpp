/*
 * Carries the game's type faces inside the program, registers them with Qt and hands out fonts at
 * the sizes asked for. `UseGameFonts` needs the application object and comes before text is laid
 * out. The other two functions keep what they have made in static tables without a lock.
 */
#include "engine/fonts.h"

#include <QFontDatabase>
#include <QGuiApplication>
#include <QHash>
#include <cmath>

#include <private/qrawfont_p.h>

#include "base/log.h"
#include "engine/qt/fonts.h"

namespace {

#pragma clang diagnostic ignored "-Wc23-extensions"
constexpr unsigned char Medium[] = {
#embed "faces/Text-Medium.ttf"
};
constexpr unsigned char Bold[] = {
#embed "faces/Text-Bold.ttf"
};
constexpr unsigned char ExtraBold[] = {
#embed "faces/Text-ExtraBold.ttf"
};
constexpr unsigned char Icons[] = {
#embed "faces/Icons.ttf"
};

constexpr const char* Face = "M PLUS Rounded 1c";
constexpr const char* OtherLetters = "Noto Sans CJK JP";  // for what the game's face lacks

template <std::size_t Size>
void Add(const unsigned char (&face)[Size]) {
  // Nothing is copied here, which works because the arrays last as long as the program.
  auto data = QByteArray::fromRawData(reinterpret_cast<const char*>(face), Size);
  if (QFontDatabase::addApplicationFontFromData(data) < 0) Log::Warning("A type face of the game cannot be read");
}

}  // namespace

void UseGameFonts() {
  Add(Medium);
  Add(Bold);
  Add(ExtraBold);
  Add(Icons);
  auto font = GameFont(QFont::Medium);
  // Changes a copy; the font kept in the table stays at `ShapingSize`.
  font.setPixelSize(28);
  QGuiApplication::setFont(font);
}

QFont GameFont(int weight, bool italic) {
  static QHash<int, QFont> fonts;
  // Doubling leaves the lowest bit for the slant: 500 upright is 1000, italic 1001.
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
    // Holding `face` keeps its engine alive, so the address in the key can't pass to another face.
    QRawFont face, sized;
  };
  static QHash<std::pair<QFontEngine*, int>, Sized> kept;  // glyphs are drawn once for each of these
  // Must come before `entry` is taken, since clearing would leave that reference dangling. Fonts
  // already handed out are copies and stay valid.
  if (kept.size() > MostKept) kept.clear();
  auto* engine = QRawFontPrivate::get(face)->fontEngine;
  // Sizes are rounded to 64ths so that near ones share an entry: 20.01 becomes 1281 steps, or
  // 20.015625.
  int steps = static_cast<int>(std::lround(pixels * Steps));
  auto& entry = kept[{engine, steps}];
  if (!entry.sized.isValid()) {
    entry = {face, face};
    entry.sized.setPixelSize(static_cast<double>(steps) / Steps);
  }
  return entry.sized;
}
