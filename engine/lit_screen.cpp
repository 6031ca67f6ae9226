/*
 * Keeps the desktop from darkening the screen while a window is active, over the session bus. Each
 * change of activity runs `Follow`, which compares the window's state with the permit it holds,
 * then asks for one or gives it back.
 */
#include "engine/qt/lit_screen.h"

#include <QDBusConnection>
#include <QDBusMessage>
#include <QDBusPendingCallWatcher>
#include <QDBusPendingReply>
#include <utility>

namespace {

QDBusPendingCall Ask(const QString& what, const QVariantList& arguments) {
  auto question = QDBusMessage::createMethodCall("org.freedesktop.ScreenSaver", "/org/freedesktop/ScreenSaver",
                                                 "org.freedesktop.ScreenSaver", what);
  question.setArguments(arguments);
  return QDBusConnection::sessionBus().asyncCall(question);
}

}  // namespace

LitScreen::LitScreen(QWindow& window) : window(window) {
  connect(&window, &QWindow::activeChanged, this, &LitScreen::Follow);
  Follow();
}

void LitScreen::Follow() {
  // While a request is under way its answer decides, so a second permit is never asked for and
  // lost.
  if (isAsking || window.isActive() == permit.has_value()) return;
  if (permit) {
    // `exchange` empties `permit` before the call, so the same number is not given back twice.
    Ask("UnInhibit", {*std::exchange(permit, std::nullopt)});
    return;
  }
  isAsking = true;
  auto* answer = new QDBusPendingCallWatcher(Ask("Inhibit", {window.title(), "playing"}), this);
  connect(answer, &QDBusPendingCallWatcher::finished, this, [this, answer] {
    // Must be cleared before `Follow` runs below, which would otherwise return at once.
    isAsking = false;
    QDBusPendingReply<uint> given = *answer;
    answer->deleteLater();
    if (given.isError()) return;  // some desktops never darken the screen
    permit = given.value();
    Follow();  // the player may have gone elsewhere meanwhile
  });
}
