#pragma once

#include <QColor>
#include <QQuickItem>

/// The one shape behind panels, buttons and tabs: a face with round corners, an edge below it, and the shadow that it
/// throws. Light comes from above on all of them. Many boxes are drawn in one go.
class BoxItem : public QQuickItem {
  Q_OBJECT
  Q_PROPERTY(QColor color MEMBER color NOTIFY lookChanged)
  /// The colour at the lower end, or with `across` at the right one.
  Q_PROPERTY(QColor colorTo MEMBER colorTo NOTIFY lookChanged)
  Q_PROPERTY(bool across MEMBER across NOTIFY lookChanged)
  /// Half the shorter side, or more, makes round ends.
  Q_PROPERTY(double radius MEMBER radius NOTIFY lookChanged)
  /// Which corners are round.
  Q_PROPERTY(Corners round READ Round WRITE SetRound NOTIFY lookChanged)
  Q_PROPERTY(double border MEMBER border NOTIFY lookChanged)
  Q_PROPERTY(QColor borderColor MEMBER borderColor NOTIFY lookChanged)
  /// Light on the upper rim, from 0 to 1.
  Q_PROPERTY(double shine MEMBER shine NOTIFY lookChanged)
  /// The height of the edge, which belongs to the item's own height, and how far the face is pressed into it, to 1.
  Q_PROPERTY(double edge MEMBER edge NOTIFY lookChanged)
  Q_PROPERTY(QColor edgeColor MEMBER edgeColor NOTIFY lookChanged)
  Q_PROPERTY(double pressed MEMBER pressed NOTIFY pressedChanged)
  /// How high the box floats above what lies behind it. Higher ones throw a wider, softer shadow.
  Q_PROPERTY(double lift MEMBER lift NOTIFY lookChanged)
  Q_PROPERTY(QColor shadow MEMBER shadow NOTIFY lookChanged)

 public:
  enum Corner {
    TopLeft = 1,
    TopRight = 2,
    BottomRight = 4,
    BottomLeft = 8,
    Top = TopLeft | TopRight,
    Bottom = BottomLeft | BottomRight,
    Left = TopLeft | BottomLeft,
    Right = TopRight | BottomRight,
    All = Top | Bottom,
  };
  Q_DECLARE_FLAGS(Corners, Corner)
  Q_FLAG(Corners)

  explicit BoxItem(QQuickItem* parent = nullptr);

  Corners Round() const { return round; }
  void SetRound(Corners corners) {
    round = corners;
    emit lookChanged();
  }

 signals:
  void lookChanged();
  void pressedChanged();

 protected:
  QSGNode* updatePaintNode(QSGNode* old, UpdatePaintNodeData*) override;
  void geometryChange(const QRectF& now, const QRectF& before) override;

 private:
  QColor color = Qt::transparent, colorTo, borderColor, edgeColor, shadow;
  bool across = false;
  Corners round = All;
  double radius = 0, border = 0, shine = 0, edge = 0, pressed = 0, lift = 0;
};
