#pragma once

#include <QColor>
#include <QPointF>
#include <QPointer>
#include <QQuickItem>
#include <QRectF>

#include "base/disposable.h"
#include "engine/qt/picture_node.h"

/// What all items that show pixels have in common: how these are coloured and cut.
class PixelItem : public QQuickItem {
  Q_OBJECT
  /// Multiplied into every pixel. With `tintTo` it changes to that colour across the item.
  Q_PROPERTY(QColor tint MEMBER tint NOTIFY lookChanged)
  Q_PROPERTY(QColor tintTo MEMBER tintTo NOTIFY lookChanged)
  Q_PROPERTY(Qt::Orientation tintAcross MEMBER tintAcross NOTIFY lookChanged)
  /// From 0, in full colour, to 1, without any.
  Q_PROPERTY(double grey MEMBER grey NOTIFY lookChanged)
  /// How far colours run into each other, in the item's units.
  Q_PROPERTY(double blur MEMBER blur NOTIFY lookChanged)
  /// Of round corners. Half the shorter side, or more, makes a square a circle.
  Q_PROPERTY(double radius MEMBER radius NOTIFY lookChanged)
  /// The key of a picture that is stretched over the item and lets only its own shape through.
  Q_PROPERTY(QString mask READ Mask WRITE SetMask NOTIFY lookChanged)
  /// The visible part, from 0 to 1, and the side on which it begins. `softness` is the width of its edge, as a part
  /// of the item: a wipe.
  Q_PROPERTY(double amount MEMBER amount NOTIFY lookChanged)
  Q_PROPERTY(Sides amountFrom MEMBER amountFrom NOTIFY lookChanged)
  Q_PROPERTY(double softness MEMBER softness NOTIFY lookChanged)

 public:
  enum Sides { Left, Right, Top, Bottom, Clockwise, Anticlockwise };
  Q_ENUM(Sides)

  explicit PixelItem(QQuickItem* parent = nullptr);

  QString Mask() const { return mask; }
  void SetMask(const QString& key);

  QColor tint = Qt::white, tintTo;
  double amount = 1, blur = 0;

 signals:
  void lookChanged();

 protected:
  /// Fills in the pixels and their place; false while there is nothing to draw.
  virtual bool Draw(PictureDrawing& drawing) const = 0;
  QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;
  void geometryChange(const QRectF& now, const QRectF& before) override;

  bool isMaskLoading = false;

 private:
  Task<> LoadMask();
  Finish FinishFor(const PictureDrawing& drawing) const;

  Qt::Orientation tintAcross = Qt::Horizontal;
  Sides amountFrom = Left;
  double grey = 0, radius = 0, softness = 0;
  QString mask;
  SharedImage maskImage;
  Latest maskLoading;
};

/// A picture by key. Without a size of its own it is as large as its pixels.
class PictureItem : public PixelItem {
  Q_OBJECT
  /// A new picture takes the place of the old one when it is there. Only the latest key counts.
  Q_PROPERTY(QString key READ Key WRITE SetKey NOTIFY keyChanged)
  Q_PROPERTY(FillModes fillMode MEMBER fillMode NOTIFY lookChanged)
  /// The point that stays in the middle of a crop, as fractions of the picture.
  Q_PROPERTY(QPointF center MEMBER center NOTIFY lookChanged)
  /// The name of a note in the picture's file that says how it lies in such a frame: its scale, and how far its middle
  /// is moved right and up. Without the note the fill mode holds.
  Q_PROPERTY(QString placement MEMBER placement NOTIFY lookChanged)
  /// The borders that keep their size when the picture is stretched, in its pixels: one number for all, or a list of
  /// left, top, right and bottom.
  Q_PROPERTY(QVariant borders MEMBER borders NOTIFY lookChanged)
  /// The part that is drawn, as fractions of the picture. Beyond 1 it repeats.
  Q_PROPERTY(QRectF region MEMBER region NOTIFY lookChanged)
  Q_PROPERTY(bool mirrored MEMBER mirrored NOTIFY lookChanged)
  /// The picture of the present key is there, or will never be.
  Q_PROPERTY(bool ready READ IsReady NOTIFY stateChanged)
  Q_PROPERTY(bool failed READ HasFailed NOTIFY stateChanged)

 public:
  enum FillModes { Stretch, Fit, Crop, Native };
  Q_ENUM(FillModes)

  explicit PictureItem(QQuickItem* parent = nullptr) : PixelItem(parent) {}

  QString Key() const { return key; }
  void SetKey(const QString& next);
  bool IsReady() const { return image && !isLoading && !isMaskLoading; }
  bool HasFailed() const { return !image && !isLoading && !key.isEmpty(); }
  bool IsSettled() const { return !isLoading && !isMaskLoading; }
  /// Shows pixels that have no key.
  void Put(SharedImage next);
  QSize PixelSize() const { return image ? image->size() : QSize(0, 0); }

  /// Whether there is a visible pixel at this place of the item. As the `shape` of a `Touch`, a picture lets touches
  /// through elsewhere.
  bool contains(const QPointF& point) const override;

  QRectF region{0, 0, 1, 1};

 signals:
  void keyChanged();
  void stateChanged();
  /// At the end of the frame in which the picture of a new key is in its place, or has failed.
  void drawn();

 protected:
  bool Draw(PictureDrawing& drawing) const override;
  void itemChange(ItemChange change, const ItemChangeData& data) override;

 private:
  Task<> Show();
  Task<> Show(SharedImage next);
  bool IsLookedAt() const;

  QString key;
  FillModes fillMode = Stretch;
  QPointF center{0.5, 0.5};
  QString placement;
  QVariant borders;
  bool mirrored = false;
  SharedImage image;
  bool isLoading = false;
  bool wasSeen = false;  // since the item was last hidden
  Latest showing;
};

/// The looks of a picture for all that an item draws: `layer.enabled: true; layer.effect: Filter { blur: 12 }`.
class FilterItem : public PixelItem {
  Q_OBJECT
  Q_PROPERTY(QQuickItem* source READ Source WRITE SetSource NOTIFY sourceChanged)

 public:
  explicit FilterItem(QQuickItem* parent = nullptr);

  QQuickItem* Source() const { return source; }
  void SetSource(QQuickItem* next);

 signals:
  void sourceChanged();

 protected:
  bool Draw(PictureDrawing& drawing) const override;

 private:
  void Prepare();

  QPointer<QQuickItem> source;
};
