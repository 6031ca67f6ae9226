/*
 * Scene items that draw pictures, or the layers of other items, with a tint, mask, rounded corners
 * and blur. Setters start tasks that load images; the results land in fields, and update() leads
 * the scene graph to updatePaintNode, which lets the subclass fill a PictureDrawing through Draw,
 * adds mask and finish, and passes it to DrawPicture. PictureItem cuts a decoded image into pieces
 * and answers hit tests from the same drawing. Picture is a handle that looks its item up anew on
 * each call and copes with there being none.
 */
#include "engine/picture.h"

#include <QSGNode>
#include <algorithm>
#include <array>
#include <cmath>
#include <optional>

#include "base/geometry.h"
#include "base/loop.h"
#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/picture.h"

PixelItem::PixelItem(QQuickItem* parent) : QQuickItem(parent) {
  setFlag(ItemHasContents);
  connect(this, &PixelItem::lookChanged, this, &QQuickItem::update);
}

void PixelItem::SetMask(const QString& key) {
  if (key == mask) return;
  mask = key;
  // While this is set, updatePaintNode keeps the old node, so the item is not redrawn with the
  // previous mask.
  isMaskLoading = true;
  maskLoading.Run([this] { return LoadMask(); }).Forget();
  emit lookChanged();
}

Task<> PixelItem::LoadMask() {
  maskImage = mask.isEmpty() ? nullptr : co_await Pictures::Load(mask.toStdString(), this);
  // Cleared after a failed load too; otherwise updatePaintNode would keep returning the old node.
  isMaskLoading = false;
  update();
  if (maskImage) co_return;
  maskImage = co_await Pictures::LoadLate(*this, mask.toStdString());
  update();
}

Finish PixelItem::FinishFor(const PictureDrawing& drawing) const {
  auto write = [](const QColor& color, float* to) {
    for (double part : {color.redF(), color.greenF(), color.blueF(), color.alphaF()}) *to++ = static_cast<float>(part);
  };
  auto width = static_cast<float>(drawing.place.width()), height = static_cast<float>(drawing.place.height());
  // The radius stops at half the shorter side: an item of 100 × 40 with a radius of 30 gets 20.
  Finish finish{
      .size = {width, height},
      .tintAcross = tintAcross == Qt::Horizontal ? 0.f : 1.f,
      .grey = static_cast<float>(grey),
      .radius = std::min(static_cast<float>(radius), std::min(width, height) / 2),
      .amount = static_cast<float>(amount),
      .softness = static_cast<float>(softness),
      .side = static_cast<float>(amountFrom),
      .blur = static_cast<float>(blur),
      .masked = drawing.mask ? 1.f : 0.f,
  };
  write(tint, finish.tint);
  // Without a second colour both ends are alike and the gradient is flat.
  write(tintTo.isValid() ? tintTo : tint, finish.tintTo);
  return finish;
}

QSGNode* PixelItem::updatePaintNode(QSGNode* old, UpdatePaintNodeData*) {
  PictureDrawing drawing;
  // Tested before the mask, so an item that has lost its picture vanishes even while a mask loads.
  // Whoever returns null here has to delete the old node.
  if (!Draw(drawing) || drawing.place.isEmpty() || drawing.pieces.empty()) {
    delete old;
    return nullptr;
  }
  if (isMaskLoading) return old;
  drawing.mask = maskImage;
  drawing.finish = FinishFor(drawing);
  return DrawPicture(old, *window(), std::move(drawing));
}

void PixelItem::geometryChange(const QRectF& now, const QRectF& before) {
  QQuickItem::geometryChange(now, before);
  // The drawing is measured from the item's own corner, so a mere move leaves it valid.
  if (now.size() != before.size()) update();
}

/// Only a picture that the player looks at stays until the next one is there: a reused cell starts empty.
bool PictureItem::IsLookedAt() const { return wasSeen && !IsCulled(this); }

void PictureItem::SetKey(const QString& next) {
  if (next == key) return;
  key = next;
  isLoading = true;
  // An item that is not looked at drops its old image at once; otherwise the image stays until Put
  // replaces it.
  if (!IsLookedAt()) {
    image = nullptr;
    update();
  }
  showing.Run([this] { return Show(); }).Forget();
  emit keyChanged();
  emit stateChanged();
}

Task<> PictureItem::Show() {
  // A copy, because key may change while this task waits.
  auto wanted = key.toStdString();
  co_await Show(wanted.empty() ? nullptr : co_await Pictures::Load(wanted, this));
  if (image) co_return;
  // A late picture takes the same way as a prompt one, so stateChanged and drawn are emitted a
  // second time.
  if (auto late = co_await Pictures::LoadLate(*this, wanted)) co_await Show(std::move(late));
}

Task<> PictureItem::Show(SharedImage next) {
  Put(std::move(next));
  co_await EndOfFrame();
  wasSeen = isVisible();
  emit stateChanged();
  emit drawn();
}

void PictureItem::Put(SharedImage next) {
  image = std::move(next);
  isLoading = false;
  // A null image leaves the implicit size of the last one, so a layout built on it does not
  // collapse.
  if (image) setImplicitSize(image->width(), image->height());
  update();
}

void PictureItem::itemChange(ItemChange change, const ItemChangeData& data) {
  // Once hidden, the item counts as unseen until Show has run to its end again; the next SetKey
  // then clears it.
  if (change == ItemVisibleHasChanged && !data.boolValue) wasSeen = false;
  PixelItem::itemChange(change, data);
}

namespace {

/// Where the picture stands in its item, and the part of it that is drawn there.
PicturePiece PlaceFor(PictureItem::FillModes mode, QSizeF item, QSizeF pixels, QRectF region, QPointF center) {
  // The region is given in fractions of the picture; this is its size in pixels.
  QSizeF size(pixels.width() * region.width(), pixels.height() * region.height());
  QRectF place({0, 0}, item);
  if (mode == PictureItem::Stretch || size.isEmpty() || item.isEmpty()) return {place, region};
  if (mode == PictureItem::Crop) {
    // The largest area of the item's shape that fits into the region. For an item of 100 × 100 and
    // a whole picture of 200 × 100 it is 100 × 100, so the part is 0.5 wide and 1 high.
    auto seen = item.scaled(size, Qt::KeepAspectRatio);
    QSizeF part(region.width() * seen.width() / size.width(), region.height() * seen.height() / size.height());
    QRectF cut({0, 0}, part);
    cut.moveCenter(region.topLeft() + QPointF(center.x() * region.width(), center.y() * region.height()));
    // A centre near the edge would push the cut out of the region. In the example above, a centre
    // of 0 gives a left side of -0.25, which becomes 0.
    cut.moveLeft(Bounded(cut.left(), region.left(), region.right() - cut.width()));
    cut.moveTop(Bounded(cut.top(), region.top(), region.bottom() - cut.height()));
    return {place, cut};
  }
  // In the remaining mode the picture keeps its own size and may reach beyond the item.
  QRectF fitted({0, 0}, mode == PictureItem::Fit ? size.scaled(item, Qt::KeepAspectRatio) : size);
  fitted.moveCenter(place.center());
  return {fitted, region};
}

// The note holds a scale and an offset from the item's centre, with y pointing up. For "2 0 0" and
// an item and picture of 100 × 100, the picture spans -50 to 150, of which 0 to 100 is seen: the
// region starts at 0.25 and is 0.5 wide.
std::optional<PicturePiece> PlaceByNote(const QString& note, QSizeF item, QSizeF pixels) {
  auto words = note.split(' ');
  double scale = words.value(0).toDouble();
  // A missing or unreadable scale reads as 0 and ends here, and Draw falls back to the fill mode.
  if (scale <= 0 || words.size() != 3) return std::nullopt;
  QRectF frame({0, 0}, item), picture({0, 0}, pixels * scale);
  picture.moveCenter(frame.center() + QPointF(words[1].toDouble(), -words[2].toDouble()));
  auto seen = picture & frame;
  auto part = seen.translated(-picture.topLeft());
  return PicturePiece{seen,
                      {part.x() / picture.width(), part.y() / picture.height(), part.width() / picture.width(),
                       part.height() / picture.height()}};
}

/// Left, top, right and bottom.
std::array<double, 4> Borders(const QVariant& given) {
  // One number counts for all four sides; a short list leaves the remaining sides at 0.
  std::array<double, 4> borders{};
  auto value = FromQt(given);
  if (value.IsList()) {
    auto& items = value.Items();
    for (std::size_t i = 0; i < std::min(borders.size(), items.size()); ++i) borders[i] = items[i].AsNumber();
  } else if (!value.IsNothing()) {
    borders.fill(value.AsNumber());
  }
  return borders;
}

/// A border keeps its size in the item; what lies between is stretched. Too small an item squeezes its borders.
std::vector<PicturePiece> Slice(std::array<double, 4> borders, QSizeF place, QSizeF pixels, QRectF region) {
  struct Span {
    double at, length, from, part;
  };
  // Divides one axis into border, middle and border. Borders of 10 on a length of 100 and 50
  // pixels give lengths of 10, 80 and 10 and parts of 0.2, 0.6 and 0.2. On a length of 10 the
  // squeeze is 0.5, and the lengths are 5, 0 and 5.
  auto cut = [](double first, double last, double length, double pixelCount, double from, double part) {
    double squeeze = std::min(1.0, length / std::max(1e-6, first + last));
    double a = first * squeeze, b = last * squeeze, inA = first / pixelCount, inB = last / pixelCount;
    return std::array<Span, 3>{Span{0, a, from, inA},
                               {a, length - a - b, from + inA, part - inA - inB},
                               {length - b, b, from + part - inB, inB}};
  };
  std::vector<PicturePiece> pieces;
  for (auto& row : cut(borders[1], borders[3], place.height(), pixels.height(), region.y(), region.height())) {
    for (auto& column : cut(borders[0], borders[2], place.width(), pixels.width(), region.x(), region.width())) {
      PicturePiece piece{{column.at, row.at, column.length, row.length},
                         {column.from, row.from, column.part, row.part}};
      // Without borders only the middle one of the nine is left. Dropping empty pieces also keeps
      // contains from dividing by a length of zero.
      if (!piece.place.isEmpty()) pieces.push_back(piece);
    }
  }
  return pieces;
}

}  // namespace

bool PictureItem::Draw(PictureDrawing& drawing) const {
  if (!image) return false;
  auto noted = placement.isEmpty() ? std::nullopt : PlaceByNote(image->text(placement), size(), image->size());
  auto [place, part] = noted.value_or(PlaceFor(fillMode, size(), image->size(), region, center));
  drawing.image = image;
  drawing.place = place;
  drawing.mirrored = mirrored;
  // Slice knows only the size of the place, so the pieces are measured from its top left corner.
  drawing.pieces = Slice(Borders(borders), place.size(), image->size(), part);
  return true;
}

// A point hits where the image itself is more than a tenth opaque; mask and finish do not count.
bool PictureItem::contains(const QPointF& point) const {
  PictureDrawing drawing;
  if (!qIsFinite(point.x() + point.y()) || !Draw(drawing)) return false;
  auto at = point - drawing.place.topLeft();
  if (mirrored) at.setX(drawing.place.width() - at.x());
  for (auto& [place, region] : drawing.pieces) {
    if (!place.contains(at)) continue;
    auto pixel = [](double at, double start, double length, double from, double part, int count) {
      // A region beyond 0 to 1 repeats the picture, so only the fraction counts: 1.25 of 100
      // pixels is pixel 25.
      double along = from + (at - start) / length * part;
      return std::min(static_cast<int>((along - std::floor(along)) * count), count - 1);
    };
    int x = pixel(at.x(), place.x(), place.width(), region.x(), region.width(), image->width());
    int y = pixel(at.y(), place.y(), place.height(), region.y(), region.height(), image->height());
    return qAlpha(reinterpret_cast<const QRgb*>(image->constScanLine(y))[x]) > 0.1 * 255;
  }
  return false;
}

FilterItem::FilterItem(QQuickItem* parent) : PixelItem(parent) {
  // A change of blur alters what the source has to provide, so the look is watched here as well.
  connect(this, &PixelItem::lookChanged, this, &FilterItem::Prepare);
}

void FilterItem::SetSource(QQuickItem* next) {
  if (next == source) return;
  source = next;
  Prepare();
  update();
  emit sourceChanged();
}

void FilterItem::Prepare() {
  if (source) source->setProperty("mipmap", blur > 0);  // the blur reads smaller copies
}

bool FilterItem::Draw(PictureDrawing& drawing) const {
  // Only an item that provides a texture, such as one with its layer enabled, can be drawn from.
  if (!source || !source->isTextureProvider()) return false;
  drawing.layer = source->textureProvider();
  drawing.place = QRectF({0, 0}, size());
  drawing.pieces = {{drawing.place, QRectF(0, 0, 1, 1)}};
  return true;
}

namespace {

PictureItem* Shown(const Element& element) { return qobject_cast<PictureItem*>(ItemOf(element)); }

}  // namespace

// An element of another kind becomes an empty one, so the methods below find no item.
Picture::Picture(const Element& element) : Element(Shown(element) ? element : Element()) {}

std::string Picture::Key() const {
  auto* item = Shown(*this);
  return item ? item->Key().toStdString() : "";
}
void Picture::SetKey(std::string_view key) const {
  if (auto* item = Shown(*this)) item->SetKey(QString::fromUtf8(key.data(), static_cast<qsizetype>(key.size())));
}

Task<bool> Picture::Drawn(StopToken stop) const {
  // The coroutine may outlive the handle it was called on, so it works with a copy.
  auto picture = *this;
  co_await Until(
      [picture] {
        auto* item = Shown(picture);
        return !item || item->IsSettled();
      },
      stop);
  // Looked up again, since the item may have gone during the wait.
  auto* item = Shown(picture);
  co_return item && item->IsReady();
}

Vec2 Picture::PixelSize() const {
  auto* item = Shown(*this);
  auto size = item ? item->PixelSize() : QSize(0, 0);
  return {static_cast<double>(size.width()), static_cast<double>(size.height())};
}
void Picture::SetTint(Color tint) const {
  if (auto* item = Shown(*this)) {
    item->setProperty("tint", ToQt(tint));
  }
}
