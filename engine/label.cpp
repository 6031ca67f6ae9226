#include "engine/qt/label.h"

#include <algorithm>
#include <cmath>

#include <private/qquickitem_p.h>

namespace {

double ProportionOf(const QString&) { return 1; }

}  // namespace

LabelItem::LabelItem(QQuickItem* parent) : QQuickItem(parent) {
  setFlag(ItemHasContents);
  connect(this, &LabelItem::textChanged, this, &LabelItem::Read);
  connect(this, &LabelItem::lookChanged, this, &LabelItem::Read);
  connect(this, &LabelItem::roomChanged, this, &LabelItem::Place);
  connect(this, &LabelItem::paintChanged, this, &QQuickItem::update);
}
LabelItem::~LabelItem() = default;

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

void LabelItem::Read() {
  if (!isComponentComplete()) return;
  layout.Read(text, Look(), ProportionOf);
  Place();
}

void LabelItem::Place() {
  if (!isComponentComplete()) return;
  auto* self = QQuickItemPrivate::get(this);
  layout.Place({});
  auto natural = layout.Size();
  TextRoom room{.lines = maximumLines, .wraps = wraps, .cuts = overflow != Overflow};
  if (self->widthValid() && wraps) layout.Place({.width = width(), .lines = maximumLines, .wraps = true});
  setImplicitSize(std::ceil(natural.width()), std::ceil(layout.Size().height()));
  if (self->widthValid()) room.width = width();  // which may follow the implicit one
  if (self->heightValid()) room.height = height();
  room.shrinks = overflow == Shrink;
  layout.Place(room);
  update();
  emit placed();
}

QSizeF LabelItem::sizeFor(double width) const {
  TextLayout other = layout;
  other.Place({.width = width, .wraps = true});
  return {std::ceil(other.Size().width()), std::ceil(other.Size().height())};
}

QPointF LabelItem::Origin() const {
  double spare = height() - layout.Size().height();
  return {0, verticalAlign == Top ? 0 : verticalAlign == Bottom ? spare : spare / 2};
}

QString LabelItem::linkAt(double x, double y) const {
  int index = layout.LinkAt(QPointF(x, y) - Origin());
  return index < 0 ? QString() : QString::fromStdU16String(layout.Tags().Links[static_cast<std::size_t>(index)].Note);
}

void LabelItem::geometryChange(const QRectF& now, const QRectF& before) {
  QQuickItem::geometryChange(now, before);
  if (now.size() != before.size()) Place();
}

QSGNode* LabelItem::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
  auto* node = old ? static_cast<LabelNode*>(old) : new LabelNode(this);
  node->Draw({.layout = layout, .origin = Origin(), .color = color, .visibleLength = visibleLength});
  return node;
}
