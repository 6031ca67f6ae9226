/*
 * Plays a player's input into the engine's window, as mouse, touch, key or input method events.
 * Presses by name first check that a touch would reach the item; those by place go ahead
 * unchecked. Single presses and drags pass through `Mouse`, which turns them into touches when a
 * finger is wanted and remembers where the pointer is, so that a drag or release can go on from
 * there. Pinches and the resting thumb go to `Touch` directly. Gestures that take time move the
 * engine's clock themselves.
 */
#include "engine/hand.h"

#include <QGuiApplication>
#include <QMouseEvent>
#include <QPointingDevice>
#include <QQuickWindow>

#include <private/qinputmethod_p.h>
#include <qpa/qplatforminputcontext.h>
#include <qpa/qwindowsysteminterface.h>

#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/engine_parts.h"
#include "engine/sight.h"

/// Where keys come from the device: they can be shortcuts before they reach the window.
Q_GUI_EXPORT void qt_handleKeyEvent(QWindow*, QEvent::Type, int, Qt::KeyboardModifiers, const QString&, bool, ushort);

namespace {

// Where the pointer was last, in the window's coordinates rather than canvas units. A release
// happens here.
QPointF held;
std::optional<QPointF> thumb;  // rests on the screen beside the fingers

QQuickWindow& Window() { return EngineParts::Window(Engine::Main()); }

/// Qt tells a double click by these, so they follow the game's clock.
ulong Stamp() { return static_cast<ulong>(Loop::Main().Time(TimeKind::Unscaled) * 1000) + 1; }

/// As the system tells of fingers: Qt makes presses of them by itself.
void Touch(QEventPoint::State state, std::initializer_list<QPointF> fingers,
           QEventPoint::State thumbState = QEventPoint::Stationary) {
  // One device serves the whole run, because Qt follows the points of a touch by their device.
  static auto* screen = [] {
    auto* made = new QPointingDevice("touch screen", 1, QInputDevice::DeviceType::TouchScreen,
                                     QPointingDevice::PointerType::Finger, QInputDevice::Capability::Position, 5, 0);
    QWindowSystemInterface::registerInputDevice(made);
    return made;
  }();
  QList<QWindowSystemInterface::TouchPoint> points;
  auto add = [&](int id, QPointF at, QEventPoint::State does) {
    auto& point = points.emplace_back();
    point.id = id;
    point.state = does;
    point.area.setSize({8, 8});
    point.area.moveCenter(Window().mapToGlobal(at));
  };
  // A resting thumb joins every touch event as point 0, since an event tells of all fingers on the
  // screen. The others are numbered from 1 in the order given, so a gesture must keep that order
  // from press to release.
  if (thumb) add(0, *thumb, thumbState);
  for (int id = 0; auto at : fingers) add(++id, at, state);
  // Delivered at once: the window has handled the touch when this returns.
  QWindowSystemInterface::handleTouchEvent<QWindowSystemInterface::SynchronousDelivery>(&Window(), Stamp(), screen,
                                                                                        points);
}

// Each event is made only when it is sent: Qt keeps state from one to the next.
void Mouse(QEvent::Type type, QPointF at, Qt::MouseButton button, Qt::MouseButtons buttons) {
  if (Hand::IsFinger) {
    held = at;
    if (type == QEvent::MouseButtonPress) return Touch(QEventPoint::Pressed, {at});
    if (type == QEvent::MouseButtonRelease) return Touch(QEventPoint::Released, {at});
    if (buttons) Touch(QEventPoint::Updated, {at});  // one that presses nothing is nowhere
    return;
  }
  QMouseEvent event(type, at, Window().mapToGlobal(at), button, buttons, Qt::NoModifier);
  event.setTimestamp(Stamp());
  QCoreApplication::sendEvent(&Window(), &event);
  held = at;
}

QPointF MiddleOf(QQuickItem* item) { return item->mapToScene({item->width() / 2, item->height() / 2}); }

// An item counts as within itself; null is within nothing.
bool IsWithin(QQuickItem* item, QQuickItem* ancestor) {
  for (; item; item = ParentOf(item)) {
    if (item == ancestor) return true;
  }
  return false;
}

QPointF OnScreen(Vec2 point) {
  auto* canvas = ItemOf(Engine::Main().Canvas());
  // The canvas counts upwards and Qt downwards: at a height of 1080, Y 100 becomes 980.
  return canvas->mapToScene({point.X, canvas->height() - point.Y});
}

void PressAt(QPointF at) {
  // A real mouse arrives before it presses, so items get their hover first.
  Mouse(QEvent::MouseMove, at, Qt::NoButton, Qt::NoButton);
  Mouse(QEvent::MouseButtonPress, at, Qt::LeftButton, Qt::LeftButton);
}

/// Moves the pointer, which has been pressed, and releases it.
void DragBy(Vec2 by, double seconds) {
  auto* canvas = ItemOf(Engine::Main().Canvas());
  // Kept apart from `held`, which each move below overwrites; the steps are counted from the start
  // and don't add up errors.
  auto from = canvas->mapFromScene(held);
  constexpr int Steps = 10;
  for (int i = 1; i <= Steps; ++i) {
    // Time passes before each move: 100 units in 0.2 seconds are ten moves of 10 units, 0.02
    // seconds apart. None passes between the last move and the release.
    Engine::Main().Step(seconds / Steps);
    auto at = from + QPointF(by.X, -by.Y) * i / Steps;
    Mouse(QEvent::MouseMove, canvas->mapToScene(at), Qt::NoButton, Qt::LeftButton);
  }
  Hand::Release();
}

/// Why a touch in the middle of this item would not reach it.
std::string Hindrance(std::string_view path, const Element& element) {
  if (!element) return "nothing shown is called " + std::string(path);
  auto* item = ItemOf(element);
  auto* canvas = ItemOf(Engine::Main().Canvas());
  auto at = canvas->mapFromScene(MiddleOf(item));
  if (!canvas->contains(at)) return std::string(path) + " is outside the canvas";
  // `at` counts downwards as Qt does, and `TopmostAt` wants canvas units, so Y is turned over.
  auto top = Engine::Main().TopmostAt({at.x(), canvas->height() - at.y()});
  // Either may lie within the other: a label may catch the touch on top of the button asked for,
  // or the button may catch it for the label asked for.
  if (top && (IsWithin(ItemOf(top), item) || IsWithin(item, ItemOf(top)))) return "";
  std::string cover = "nothing that takes touches";
  if (top) {
    cover.clear();
    // Built from the inside out: "close" first, then "window/close". Items without a name are
    // skipped, and the canvas ends the walk.
    for (auto above = top; above && above.Name() != "canvas"; above = above.Parent()) {
      if (!above.Name().empty()) cover = above.Name() + (cover.empty() ? "" : "/" + cover);
    }
  }
  return std::string(path) + " is covered by " + cover;
}

/// As those of players: a field that is left is given the letters that are still pending.
class InputMethod : public QPlatformInputContext {
 public:
  void Compose(const QString& letters, const QString& words) {
    pending = letters;
    QInputMethodEvent event(letters, {});
    event.setCommitString(words);
    if (auto* field = Window().activeFocusItem()) QCoreApplication::sendEvent(field, &event);
  }
  void commit() override {
    // The copy is needed: `Compose` takes the words by reference and overwrites `pending` before
    // it uses them, so passing the field itself would commit nothing.
    if (!pending.isEmpty()) Compose({}, QString(pending));
  }
  void reset() override { pending.clear(); }

 private:
  QString pending;
};

}  // namespace

Element Hand::Find(std::string_view path) { return FindInSight(Engine::Main().Canvas(), path); }

std::string Hand::Press(std::string_view path) {
  auto element = Find(path);
  if (auto hindrance = Hindrance(path, element); !hindrance.empty()) return hindrance;
  // Leaves the button down. The caller ends the press with `Release`, as `Tap` does, or by a drag.
  PressAt(MiddleOf(ItemOf(element)));
  return "";
}

void Hand::Release() { Mouse(QEvent::MouseButtonRelease, held, Qt::LeftButton, Qt::NoButton); }

std::string Hand::Tap(std::string_view path) {
  auto hindrance = Press(path);
  if (hindrance.empty()) Release();
  return hindrance;
}

std::string Hand::Drag(std::string_view path, Vec2 by, double seconds) {
  auto hindrance = Press(path);
  if (hindrance.empty()) DragBy(by, seconds);
  return hindrance;
}

void Hand::TapAt(Vec2 point) {
  PressAt(OnScreen(point));
  Release();
}

void Hand::DragAt(Vec2 point, Vec2 by, double seconds) {
  PressAt(OnScreen(point));
  DragBy(by, seconds);
}

std::string Hand::Type(std::string_view path, std::string_view text) {
  auto hindrance = Tap(path);
  // The tap comes first because it is what gives the field the focus; the letters go to whatever
  // item has it.
  if (hindrance.empty()) Write(text);
  return hindrance;
}

void Hand::RestThumbAt(Vec2 point) {
  thumb = OnScreen(point);
  // No fingers are listed, so the first state goes unused and the event holds the thumb alone.
  Touch({}, {}, QEventPoint::Pressed);
}

// Needs a thumb set down by `RestThumbAt` before, as its place is read without a check. It is
// forgotten last, since `Touch` still reads it for the release.
void Hand::LiftThumb() {
  *thumb += QPointF(1, 1);  // none is quite still
  Touch({}, {}, QEventPoint::Updated);
  Touch({}, {}, QEventPoint::Released);
  thumb.reset();
}

void Hand::PinchAt(Vec2 point, double from, double to) {
  // The fingers lie level, half the distance to each side: 200 apart around X 960 means 860 and
  // 1060. With the press, ten moves and the release, twelve frames pass, or 0.2 seconds.
  auto touch = [&](QEventPoint::State state, double apart) {
    Touch(state, {OnScreen({point.X - apart / 2, point.Y}), OnScreen({point.X + apart / 2, point.Y})});
    Engine::Main().Step(1.0 / 60);
  };
  touch(QEventPoint::Pressed, from);
  constexpr int Steps = 10;
  for (int i = 1; i <= Steps; ++i) touch(QEventPoint::Updated, from + (to - from) * i / Steps);
  touch(QEventPoint::Released, to);
}

void Hand::Write(std::string_view text) {
  // Goes by UTF-16 units, so a character beyond the first 65536 arrives as two keystrokes. The key
  // code is 0, and the text alone tells the letter.
  for (QChar letter : QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size()))) {
    QKeyEvent down(QEvent::KeyPress, 0, Qt::NoModifier, letter);
    QCoreApplication::sendEvent(&Window(), &down);
    QKeyEvent up(QEvent::KeyRelease, 0, Qt::NoModifier, letter);
    QCoreApplication::sendEvent(&Window(), &up);
  }
}

void Hand::Compose(std::string_view pending, std::string_view words) {
  static InputMethod method;
  // Stays in place after the call, so that Qt also asks this method to commit when the field is
  // left later. Being static, it outlives the pointer's use.
  QInputMethodPrivate::get(QGuiApplication::inputMethod())->testContext = &method;
  method.Compose(QString::fromUtf8(pending), QString::fromUtf8(words));
}

void Hand::Key(int code) {
  // Goes in where the device's keys do, so shortcuts get their turn, unlike the letters of
  // `Write`, which are sent straight to the window.
  for (auto type : {QEvent::KeyPress, QEvent::KeyRelease})
    qt_handleKeyEvent(&Window(), type, code, Qt::NoModifier, {}, false, 1);
}

void Hand::Back() { Key(Qt::Key_Escape); }
