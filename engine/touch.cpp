/*
 * Turns mouse events on an item into presses, drags, clicks, long presses and repeats, and lets
 * the engine reach them through Button. A press starts Hold; a release inside the item ends in
 * click(), unless Hold has already acted. click() plays the sound, then tells Button::Clicks, then
 * the handler or the clicked signal, and last the observers. Those who are told may destroy the
 * item, so later steps rely on a QPointer or on local copies.
 */
#include "engine/qt/touch.h"

#include <QGuiApplication>
#include <QQuickWindow>
#include <QStyleHints>

#include "base/log.h"
#include "base/loop.h"
#include "engine/controls.h"
#include "engine/qt/element_body.h"
#include "engine/sound.h"

void EndWriting(const QQuickWindow& window) {
  auto* field = window.activeFocusItem();
  if (field && field->flags().testFlag(QQuickItem::ItemAcceptsInputMethod)) field->setFocus(false);
}

// Commits what is still being composed, then offers Escape to the field and its parents in turn
// until one accepts it. Returns whether one did.
bool GiveUpWriting(const QQuickWindow& window) {
  auto* field = window.activeFocusItem();
  if (!field || !field->flags().testFlag(QQuickItem::ItemAcceptsInputMethod)) return false;  // it was left already
  QGuiApplication::inputMethod()->commit();
  QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
  for (auto* item = field; item; item = item->parentItem()) {
    // An item that declined has left the event ignored, so it is set back before the next one is
    // asked.
    escape.accept();
    QCoreApplication::sendEvent(item, &escape);
    if (escape.isAccepted()) return true;
  }
  return false;
}

TouchItem::TouchItem(QQuickItem* parent) : QQuickItem(parent) {
  setAcceptedMouseButtons(Qt::LeftButton);
  setAcceptHoverEvents(true);
}

void TouchItem::SetShape(QQuickItem* next) {
  if (next == shape) return;
  shape = next;
  emit shapeChanged();
}

bool TouchItem::contains(const QPointF& point) const {
  if (!QQuickItem::contains(point)) return false;
  if (shape && !shape->contains(mapToItem(shape, point))) return false;
  for (auto& hole : holes) {
    auto rect = hole.toRectF();
    // A hole owns its left and lower edges but not its right and upper ones, so holes from 0 to 10
    // and from 10 to 20 meet at x = 10 without overlap or gap.
    if (point.x() >= rect.left() && point.x() < rect.right() && point.y() > rect.top() && point.y() <= rect.bottom()) {
      return false;
    }
  }
  return true;
}

// Observers alone do not count: click() still tells them, but plays no sound unless one was set,
// and leaves out Button::Clicks.
bool TouchItem::Answers() const {
  return interactable && isEnabled() && (handler || isSignalConnected(QMetaMethod::fromSignal(&TouchItem::clicked)));
}

void TouchItem::click() {
  if (!interactable || !isEnabled()) return;
  auto heard = sound || Answers() ? Sound() : QString();
  bool wasHeard = hovered && heard == hoverSound;  // when the pointer came
  if (!heard.isEmpty() && !wasHeard) Sound::Cues()(heard.toStdString());
  QPointer<TouchItem> alive = this;  // a click often closes the view that it belongs to
  if (Answers()) Button::Clicks()(Button(ElementOf(this)));
  // Copied because the handler may destroy the item or add observers. One that is added during a
  // click first hears of the next.
  auto told = observers;
  if (handler) {
    auto now = handler;  // and may bind this very button anew
    now();
  } else {
    emit clicked();
  }
  for (auto& observer : told) {
    // Asked anew for each, because an earlier observer may have ended this one.
    if (!observer->over) observer->tell();
  }
  if (alive) std::erase_if(observers, [](auto& observer) { return observer->over; });
}

QString TouchItem::Sound() const { return sound ? *sound : QString::fromStdString(Sound::UsualCue()); }
void TouchItem::SetSound(const QString& next) {
  sound = next;
  emit soundChanged();
}

void TouchItem::SetHandler(std::function<void()> next) {
  handler = std::move(next);
  emit boundChanged();
}

// Setting over on the returned entry ends the observation at once; the entry itself leaves the
// list at a later click.
std::shared_ptr<TouchItem::Observer> TouchItem::Observe(std::function<void()> tell) {
  observers.push_back(std::make_shared<Observer>(std::move(tell)));
  return observers.back();
}

void TouchItem::mousePressEvent(QMouseEvent* event) {
  if (!LeadsAway()) EndWriting(*window());
  start = event->position();
  dragging = heldLong = false;
  isOver = true;
  SetPressed(true);
  emit down(start);
  // The number tells this press from later ones, so a Hold left over from an earlier press stops
  // by itself.
  Hold(++presses);
}

void TouchItem::mouseMoveEvent(QMouseEvent* event) {
  if (!pressed) return;  // after a finger has left, Qt sends one more, from wherever the mouse was last
  isOver = contains(event->position());
  // Measured from where the press began, not from the last move. Once dragging is set, coming back
  // near the start does not end it.
  auto moved = event->position() - start;
  if (!dragging && moved.manhattanLength() < QGuiApplication::styleHints()->startDragDistance()) return;
  dragging = true;
  emit dragged(moved, event->position());
}

void TouchItem::mouseReleaseEvent(QMouseEvent* event) {
  // The press may have ended before, when the item lost the mouse or was hidden; then no click
  // follows.
  if (!pressed) return;
  QPointer<TouchItem> alive = this;
  SetPressed(false);
  emit up(event->position());
  if (alive && dragging) emit dragEnded(event->position() - start);
  if (!alive || heldLong || !contains(event->position())) return;
  if (LeadsAway()) {  // now, since a press that slides off leaves nothing
    GiveUpWriting(*window());
    // Escape may be declined or may leave the focus where it was, so the field is left in either
    // case.
    EndWriting(*window());
  }
  click();
}

void TouchItem::mouseUngrabEvent() { SetPressed(false); }

void TouchItem::hoverEnterEvent(QHoverEvent*) { SetHovered(true); }
void TouchItem::hoverLeaveEvent(QHoverEvent*) { SetHovered(false); }

void TouchItem::wheelEvent(QWheelEvent* event) {
  if (!isSignalConnected(QMetaMethod::fromSignal(&TouchItem::turned))) return event->ignore();  // goes on upwards
  // Qt counts one notch of a common wheel as 120, so 240 becomes 2.
  emit turned(event->angleDelta().y() / 120.0);
}

void TouchItem::itemChange(ItemChange change, const ItemChangeData& data) {
  // A hidden item cannot count on a release or leave event, so its state is put back here, which
  // also stops Hold.
  if (change == ItemVisibleHasChanged && !data.boolValue) {
    SetPressed(false);
    SetHovered(false);
  }
  QQuickItem::itemChange(change, data);
}

void TouchItem::SetPressed(bool now) {
  // A release and the loss of the mouse can both follow one press; only a real change is
  // signalled.
  if (std::exchange(pressed, now) != now) emit pressedChanged();
}
void TouchItem::SetHovered(bool now) {
  if (std::exchange(hovered, now) == now) return;
  if (now && !hoverSound.isEmpty()) Sound::Cues()(hoverSound.toStdString());
  emit hoveredChanged();
}

/// Long presses and repeated clicks count in the game's time, not in the device's. It begins with the next picture: the
/// one before may have lasted longer than the whole press.
void TouchItem::Hold(int press) {
  if (longPress <= 0 && repeat <= 0) return;
  // A coroutine keeps its parameters but not the captures of its lambda, and this lambda is gone
  // once the method returns. So item and press are passed in.
  auto hold = [](QPointer<TouchItem> item, int press) -> Task<> {
    auto lasts = [&] { return item && item->pressed && item->presses == press; };
    co_await NextFrame();
    if (!lasts()) co_return;
    // With longPress 0.5 and repeat 0.1, longPressed and the first click come after 0.5, then a
    // click every 0.1. With repeat alone the first click comes after 0.4.
    co_await Delay(item->longPress > 0 ? item->longPress : 0.4, TimeKind::Unscaled);
    if (!lasts()) co_return;
    item->heldLong = true;
    if (item->longPress > 0) emit item->longPressed();
    while (lasts() && item->repeat > 0) {
      // Sliding off the item pauses the clicks without ending the press; they go on when the
      // pointer returns.
      if (item->isOver) item->click();
      if (item) co_await Delay(item->repeat, TimeKind::Unscaled);
    }
  };
  hold(this, press).Forget();
}

namespace {

// Null for an element that is no TouchItem; Button's methods then do nothing, or return an empty
// Disposable or false.
TouchItem* Touched(const Element& element) { return qobject_cast<TouchItem*>(ItemOf(element)); }

TouchItem* FirstTouch(QQuickItem* item) {
  if (!item) return nullptr;
  if (auto* touch = qobject_cast<TouchItem*>(item)) return touch;
  for (auto* child : ChildrenOf(item)) {
    if (auto* touch = FirstTouch(child)) return touch;
  }
  return nullptr;
}

}  // namespace

// Takes the element's own item if it is a TouchItem, else the first one found below it, depth
// first.
Button::Button(const Element& element) : Element(ElementOf(FirstTouch(ItemOf(element)))) {}

const Signal<Button>& Button::Clicks() {
  static const Signal<Button> clicks;
  return clicks;
}
void Button::SetHandler(std::function<void()> handler) const {
  if (auto* touch = Touched(*this)) touch->SetHandler(std::move(handler));
}
Disposable Button::Observe(std::function<void()> observer) const {
  auto* touch = Touched(*this);
  if (!touch) return {};
  // Holds the entry and not the item, so it can still be disposed of after the item is gone.
  return Disposable::Create([entry = touch->Observe(std::move(observer))] { entry->over = true; });
}
bool Button::IsInteractable() const {
  auto* touch = Touched(*this);
  return touch && touch->interactable;
}
