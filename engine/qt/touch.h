#pragma once

#include <QPointer>
#include <QQuickItem>
#include <QRectF>
#include <functional>
#include <memory>
#include <optional>
#include <vector>

/// The one item that takes the pointer. Pictures and labels take none, so what a panel must shield stands below a
/// `Touch`. A press belongs to the item until it is released, wherever the pointer goes; a click needs the release
/// over the item. A list that scrolls takes the press over, and no click comes.
class TouchItem : public QQuickItem {
  Q_OBJECT
  Q_PROPERTY(bool pressed READ IsPressed NOTIFY pressedChanged)
  Q_PROPERTY(bool hovered READ IsHovered NOTIFY hoveredChanged)
  Q_PROPERTY(bool interactable MEMBER interactable NOTIFY interactableChanged)
  /// Whether code has bound a handler; then a template's own action does not run.
  Q_PROPERTY(bool bound READ IsBound NOTIFY boundChanged)
  /// Seconds until a press that stays is a long press; 0 for none.
  Q_PROPERTY(double longPress MEMBER longPress NOTIFY longPressChanged)
  /// Seconds between the clicks of a press that stays; 0 for none.
  Q_PROPERTY(double repeat MEMBER repeat NOTIFY repeatChanged)
  /// A list around it does not take the press over: for sliders.
  Q_PROPERTY(bool keeps READ keepMouseGrab WRITE setKeepMouseGrab NOTIFY keepsChanged)
  /// The device's way back presses this button too, as long as nothing covers it.
  Q_PROPERTY(bool isWayBack MEMBER isWayBack NOTIFY isWayBackChanged)
  /// It leads away as well, but the device doesn't press it.
  Q_PROPERTY(bool leaves MEMBER leaves NOTIFY leavesChanged)
  /// What a click sounds like. Whatever answers sounds by itself; `sound: ""` is for what is heard in another way.
  Q_PROPERTY(QString sound READ Sound WRITE SetSound NOTIFY soundChanged)
  /// And what it sounds like when the pointer comes over it.
  Q_PROPERTY(QString hoverSound MEMBER hoverSound NOTIFY soundChanged)
  /// Places that let touches through: their left and bottom edges belong to them.
  Q_PROPERTY(QVariantList holes MEMBER holes NOTIFY holesChanged)
  /// A picture. Touches go through wherever it is transparent.
  Q_PROPERTY(QQuickItem* shape READ Shape WRITE SetShape NOTIFY shapeChanged)

 public:
  explicit TouchItem(QQuickItem* parent = nullptr);

  struct Observer {
    std::function<void()> tell;
    bool over = false;
  };

  Q_INVOKABLE void click();
  void SetHandler(std::function<void()> next);
  /// Whether a click does anything.
  bool Answers() const;
  bool IsBound() const { return handler != nullptr; }
  std::shared_ptr<Observer> Observe(std::function<void()> tell);

  bool IsPressed() const { return pressed; }
  bool IsHovered() const { return hovered; }
  bool contains(const QPointF& point) const override;
  QQuickItem* Shape() const { return shape; }
  void SetShape(QQuickItem* next);
  QString Sound() const;
  void SetSound(const QString& next);

  bool interactable = true;
  bool isWayBack = false, leaves = false;

 signals:
  void clicked();
  void down(QPointF at);
  void up(QPointF at);
  void dragged(QPointF moved, QPointF at);
  void dragEnded(QPointF moved);
  void turned(double steps);
  void longPressed();
  void pressedChanged();
  void hoveredChanged();
  void interactableChanged();
  void boundChanged();
  void longPressChanged();
  void repeatChanged();
  void holesChanged();
  void keepsChanged();
  void isWayBackChanged();
  void leavesChanged();
  void soundChanged();
  void shapeChanged();

 protected:
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  /// The press that makes it one has come already. Whoever ignores this loses the finger, and never hears of its release.
  void mouseDoubleClickEvent(QMouseEvent*) override {}
  void mouseUngrabEvent() override;
  void hoverEnterEvent(QHoverEvent* event) override;
  void hoverLeaveEvent(QHoverEvent* event) override;
  void wheelEvent(QWheelEvent* event) override;
  void itemChange(ItemChange change, const ItemChangeData& data) override;

 private:
  bool LeadsAway() const { return (isWayBack || leaves) && interactable; }
  void SetPressed(bool now);
  void SetHovered(bool now);
  void Hold(int press);

  double longPress = 0, repeat = 0;
  QVariantList holes;
  std::optional<QString> sound;
  QString hoverSound;
  QPointer<QQuickItem> shape;
  std::function<void()> handler;
  std::vector<std::shared_ptr<Observer>> observers;
  bool pressed = false, hovered = false, dragging = false, heldLong = false;
  bool isOver = false;  // the pointer that presses it
  QPointF start;
  int presses = 0;
};

/// Whoever touches something else has finished typing.
void EndWriting(const QQuickWindow& window);
/// Whoever goes back, or leaves in another way, has not: fields hear it as `Keys.onEscapePressed`. True where one has stood
/// open only for as long as somebody wrote in it.
bool GiveUpWriting(const QQuickWindow& window);
