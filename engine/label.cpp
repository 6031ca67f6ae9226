#include "engine/label.h"

#include <QQuickWindow>
#include <algorithm>
#include <cmath>

#include <private/qquickitem_p.h>

#include "base/loop.h"
#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/engine_parts.h"
#include "engine/qt/label.h"
#include "engine/qt/player_presence.h"
#include "engine/qt/text_paint.h"

namespace {

// A running text rests, then needs this long for the width of its label, and follows itself after a gap.
constexpr double RunRest = 1.6, RunSeconds = 4, RunGap = 1.5;

QSizeF WholeUnits(QSizeF size) { return {std::ceil(size.width() - 0.01), std::ceil(size.height() - 0.01)}; }

}  // namespace

LabelItem::LabelItem(QQuickItem* parent) : QQuickItem(parent) {
  setFlag(ItemHasContents);
  connect(this, &LabelItem::textChanged, this, &LabelItem::Read);
  connect(this, &LabelItem::lookChanged, this, &LabelItem::Read);
  connect(this, &LabelItem::roomChanged, this, &LabelItem::Place);
  connect(this, &LabelItem::paintChanged, this, &LabelItem::Repaint);
}

void LabelItem::componentComplete() {
  QQuickItem::componentComplete();
  Read();
}

TextLook LabelItem::Look() const {
  return {.size = letterSize,
          .weight = weight,
          .lineHeight = lineHeight,
          .letterSpacing = letterSpacing,
          .paragraphSpacing = paragraphSpacing,
          .align = align == Center  ? TagAlign::Center
                   : align == Right ? TagAlign::Right
                                    : TagAlign::Left};
}

TextEffect LabelItem::Effect() const {
  constexpr double UsualWidth = 0.085;
  auto named = EffectNamed(effect);
  auto toColor = [](const QColor& color) { return Color{color.redF(), color.greenF(), color.blueF(), color.alphaF()}; };
  if (outline.isValid()) named.Outline = toColor(outline);
  if (outlineWidth > 0) named.Width = outlineWidth;
  if (named.Outline.A > 0 && named.Width <= 0) named.Width = UsualWidth;
  if (shadow.isValid()) {
    auto usual = EffectNamed(QStringLiteral("shadow"));
    if (named.Shadow.A <= 0) named.Blur = usual.Blur, named.Offset = usual.Offset;
    named.Shadow = toColor(shadow);
  }
  return named;
}

void LabelItem::Read() {
  if (!isComponentComplete()) return;
  poses.clear();
  hasRun = false;
  layout.Read(text, Look(), SpriteProportion);
  Place();
}

void LabelItem::Place() {
  if (!isComponentComplete() || isPlacing) return;
  auto* item = QQuickItemPrivate::get(this);
  layout.Place({.lines = maximumLines});
  auto natural = WholeUnits(layout.Size());
  double height = natural.height();
  isPlacing = true;
  setImplicitWidth(natural.width());  // its own width may follow
  if (wraps && item->widthValid() && width() < natural.width()) {
    layout.Place({.width = width(), .lines = maximumLines, .wraps = true});
    height = std::ceil(layout.Size().height());
  }
  setImplicitHeight(height);
  isPlacing = false;

  bool runs = (overflow == Marquee || (overflow == MarqueeOnce && !hasRun)) && width() < natural.width();
  TextRoom room{.lines = maximumLines, .wraps = wraps, .shrinks = overflow == Shrink, .cuts = overflow != Overflow};
  if (item->widthValid() && !runs) room.width = width();
  if (item->heightValid()) room.height = this->height();
  layout.Place(room);
  runLength = runs ? natural.width() + RunGap * letterSize : 0;
  runTime = 0;
  setClip(runs);
  Run();
  Repaint();
  emit placed();
}

void LabelItem::Repaint() {
  isStale = true;
  update();
}

void LabelItem::Run() {
  running.Dispose();
  if (runLength <= 0 || !isVisible()) return;
  running += Loop::Main().Every(Phase::Update, [this, &player = EngineParts::Player(Engine::Main())] {
    if (runTime < RunRest && overflow == Marquee && !player.IsHere()) return;  // nobody is here to read it again
    double before = Shifted(), whole = RunRest + RunSeconds * runLength / width();
    runTime += Loop::Main().Delta();
    if (runTime >= whole && overflow == MarqueeOnce) {
      hasRun = true;
      return Place();
    }
    runTime = std::fmod(runTime, whole);
    if (Shifted() != before) update();
  });
}

double LabelItem::Shifted() const { return std::max(0.0, runTime - RunRest) * width() / RunSeconds; }

QPointF LabelItem::Origin() const {
  double spare = height() - layout.Size().height();
  return {0, verticalAlign == Top ? 0 : verticalAlign == Bottom ? spare : spare / 2};
}

void LabelItem::SetPose(int index, const CharacterPose& pose) {
  poses.insert_or_assign(index, pose);
  Repaint();
}

void LabelItem::geometryChange(const QRectF& now, const QRectF& before) {
  QQuickItem::geometryChange(now, before);
  if (now.size() != before.size()) Place();
}

void LabelItem::itemChange(ItemChange change, const ItemChangeData& data) {
  if (change == ItemVisibleHasChanged) Run();
  if (change == ItemSceneChange) {
    disconnect(canvasScale);
    const QQuickItem* canvas = this;
    while (data.window && canvas->parentItem() && canvas->parentItem() != data.window->contentItem()) {
      canvas = canvas->parentItem();
    }
    if (data.window) canvasScale = connect(canvas, &QQuickItem::scaleChanged, this, &LabelItem::Repaint);
  }
  QQuickItem::itemChange(change, data);
}

/// As the templates place the label. What code moves and scales is on its way to there.
double LabelItem::PixelsForUnit() const {
  constexpr double Smallest = 0.2;
  if (sharpAt > 0) return sharpAt;
  double pixels = 1;
  for (const QQuickItem* item = this; item; item = item->parentItem()) {
    if (item->scale() > Smallest) pixels *= item->scale();
  }
  return pixels;
}

QSGNode* LabelItem::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
  auto* node = static_cast<LabelNode*>(old);
  if (!node) {
    node = new LabelNode(this, [label = std::weak_ptr(self)](double pixels) {
      Loop::Main().Post([label, pixels] {
        auto item = label.lock();
        if (!item) return;
        if (pixels <= 0) return (*item)->update();  // the next frame tells whether it stays there, also on a quiet page
        (*item)->sharpAt = pixels;
        (*item)->Repaint();
      });
    });
    isStale = true;
  }
  if (isStale) {
    node->Draw({.layout = layout,
                .origin = Origin(),
                .color = color,
                .size = letterSize,
                .effect = Effect(),
                .visibleLength = visibleLength,
                .poses = poses,
                .repeatAfter = runLength,
                .pixels = PixelsForUnit()});
    isStale = false;
  }
  node->Shift(runLength > 0 ? Shifted() : 0);
  return node;
}

namespace {

LabelItem* Shown(const Element& element) { return qobject_cast<LabelItem*>(ItemOf(element)); }

}  // namespace

void Label::SetCharacter(int index, double scale, Vec2 offset) const {
  if (auto* item = Shown(*this)) item->SetPose(index, {scale, {offset.X, -offset.Y}});
}

std::optional<TextLink> Label::LinkAt(Vec2 pointOnCanvas) const {
  auto* item = Shown(*this);
  if (!item) return {};
  auto* canvas = ItemOf(Engine::Main().Canvas());
  int index = item->LinkIndexAt(item->mapFromItem(canvas, {pointOnCanvas.X, canvas->height() - pointOnCanvas.Y}));
  if (index < 0) return {};
  auto& tags = item->Layout().Tags();
  auto& link = tags.Links[static_cast<std::size_t>(index)];
  return TextLink{.Index = index,
                  .Id = QString::fromStdU16String(link.Note).toStdString(),
                  .Text = QString::fromStdU16String(tags.Text.substr(link.Start, link.Length)).toStdString()};
}
