#include "tests/templates/legibility.h"

#include <QImage>
#include <algorithm>
#include <cstdlib>
#include <iterator>
#include <set>

#include <fmt/core.h>

#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/engine_parts.h"
#include "engine/qt/label.h"
#include "engine/qt/picture.h"
#include "tests/templates/seen.h"

namespace {

constexpr double SmallestSize = 19.5, LargeSize = 31.5;  // a size may be rounded

double Contrast(const QColor& a, const QColor& b) {
  auto [darker, lighter] = std::minmax({Luminance(a), Luminance(b)});
  return (lighter + 0.05) / (darker + 0.05);
}
QColor Mixed(const QColor& from, const QColor& to, double part) {
  auto mix = [part](double a, double b) { return static_cast<float>(a + (b - a) * part); };
  return QColor::fromRgbF(mix(from.redF(), to.redF()), mix(from.greenF(), to.greenF()), mix(from.blueF(), to.blueF()));
}

QColor MeanOf(const QImage& picture, const QRect& part) {
  double red = 0, green = 0, blue = 0, count = part.width() * part.height();
  for (int y = part.top(); y <= part.bottom(); ++y) {
    for (int x = part.left(); x <= part.right(); ++x) {
      auto pixel = picture.pixel(x, y);
      red += qRed(pixel), green += qGreen(pixel), blue += qBlue(pixel);
    }
  }
  return QColor::fromRgbF(red / count / 255, green / count / 255, blue / count / 255);
}

/// The place of the letters in their label.
QRectF TextIn(const LabelItem& label) {
  constexpr double Air = 0.35;  // above the first line and below the last
  auto size = label.Layout().Size();
  QRectF text(0, 0, size.width(), size.height() * (1 - Air / label.LineCount()));
  text.moveCenter(label.boundingRect().center());
  auto align = label.property("align").toInt();
  if (align == LabelItem::Left) text.moveLeft(0);
  if (align == LabelItem::Right) text.moveRight(label.width());
  return text & label.boundingRect();
}

struct Text {
  LabelItem* label;
  QRectF place;
};

/// In the order in which they are painted.
struct Texts {
  std::vector<Text> seen;
  std::vector<LabelItem*> all;
  std::vector<PictureItem*> missing;  // pictures of which nobody knows what they show

  void Gather(QQuickItem* item) {
    if (!item->isVisible() || item->opacity() < 0.01 || IsCulled(item)) return;
    if (item->inherits("QQuickRectangle") || item->inherits("BoxItem")) LayOver(item);
    if (auto* label = qobject_cast<LabelItem*>(item); label && label->Length()) {
      seen.push_back({label, SeenPartOf(label, TextIn(*label))});
      all.push_back(label);
    }
    auto* picture = qobject_cast<PictureItem*>(item);
    if (picture && !picture->Key().isEmpty() && !picture->IsReady()) missing.push_back(picture);
    for (auto* child : ChildrenOf(item)) Gather(child);
  }

  /// What lies under a sheet, or leaves a list at its soft edge, is not meant to be read.
  void LayOver(QQuickItem* sheet) {
    constexpr double Little = 0.2;
    if (sheet->property("color").value<QColor>().alpha() == 0) return;
    auto place = SeenPartOf(sheet);
    std::erase_if(seen, [&](auto& text) {
      auto covered = place & text.place;
      return covered.width() * covered.height() > Little * text.place.width() * text.place.height();
    });
    if (FillsScreen(sheet)) missing.clear();
  }
};

QImage Seen() { return EngineParts::Window(Engine::Main()).grabWindow(); }

/// What stands behind all texts, and where there is a doubt, what the player sees.
struct Painted {
  QImage ground;
  mutable QImage whole;
  explicit Painted(const std::vector<LabelItem*>& labels) {
    for (auto* label : labels) label->setProperty("visibleLength", 0);
    ground = Seen();
    for (auto* label : labels) label->setProperty("visibleLength", -1);
  }
  /// Nothing covers a text that has brought its colour.
  bool Shows(const QColor& color, const QRect& place) const {
    constexpr int Near = 24;
    if (whole.isNull()) whole = Seen();
    for (int y = place.top(); y <= place.bottom(); ++y) {
      for (int x = place.left(); x <= place.right(); ++x) {
        auto pixel = whole.pixel(x, y);
        if (pixel == ground.pixel(x, y)) continue;
        if (std::abs(qRed(pixel) - color.red()) + std::abs(qGreen(pixel) - color.green()) +
                std::abs(qBlue(pixel) - color.blue()) <
            Near) {
          return true;
        }
      }
    }
    return false;
  }
};

/// An outline or a shadow sets it off from anything.
bool HasEdge(const LabelItem& label) {
  auto isPainted = [&](const char* part) {
    auto color = label.property(part).value<QColor>();
    return color.isValid() && color.alpha() > 0;
  };
  return !label.property("effect").toString().isEmpty() || isPainted("outline") || isPainted("shadow");
}

double OpacityOf(const QQuickItem* item) {
  double opacity = 1;
  for (; item; item = item->parentItem()) opacity *= item->opacity();
  return opacity;
}

/// What is wrong with one text, each fault once.
std::set<std::string> FaultsOf(const LabelItem& label, const QRect& place, const Painted& painted, bool canJudgeColor) {
  auto& layout = label.Layout();
  auto text = QString::fromUtf16(layout.Tags().Text.data(), layout.Length()).toStdString();
  double scale = label.mapRectToItem(Canvas(), QRectF(0, 0, 1, 1)).height() * layout.Scale();
  auto own = label.property("color").value<QColor>();
  auto behind = MeanOf(painted.ground, place);

  std::set<std::string> faults;
  for (auto& character : layout.Shown()) {
    if (character.isBlank || character.isBreak || character.insert >= 0) continue;
    double size = character.size * scale;
    if (size < SmallestSize) faults.insert(fmt::format("the text \"{}\" is too small: {:.0f}", text, size));
    auto color = InkOf(layout.StyleOf(character).Color, own);
    auto ink = Mixed(behind, color, color.alphaF() * OpacityOf(&label));
    bool isDimmed = OpacityOf(&label) < 1;  // what cannot be pressed
    double contrast = Contrast(ink, behind), least = size >= LargeSize || isDimmed ? 3 : 4.5;
    if (canJudgeColor && contrast < least && painted.Shows(ink, place)) {
      faults.insert(fmt::format("the text \"{}\" is too faint: {:.1f}, {} on {}", text, contrast,
                                color.name().toStdString(), behind.name().toStdString()));
    }
  }
  return faults;
}

}  // namespace

std::vector<std::string> HardToRead(const Element& view) {
  Texts texts;
  texts.Gather(ItemOf(view));
  Painted painted(texts.all);

  std::vector<std::string> faults;
  for (auto& [label, seen] : texts.seen) {
    auto place = seen.toRect() & painted.ground.rect();
    if (place.width() < SmallestSize / 2 || place.height() < SmallestSize / 2) continue;
    bool isOnPicture = std::ranges::any_of(texts.missing, [&](auto* picture) {
      return picture->mapRectToItem(Canvas(), picture->boundingRect()).contains(QRectF(place).center());
    });
    std::ranges::copy(FaultsOf(*label, place, painted, !isOnPicture && !HasEdge(*label)), std::back_inserter(faults));
  }
  return faults;
}
