#include "engine/engine.h"

#include <QAnimationDriver>
#include <QElapsedTimer>
#include <QFile>
#include <QGuiApplication>
#include <QIcon>
#include <QImage>
#include <QKeyEvent>
#include <QLibrary>
#include <QQmlComponent>
#include <QQmlContext>
#include <QQmlEngine>
#include <QQuickItem>
#include <QQuickWindow>
#include <QScreen>
#include <QStandardPaths>
#include <QThread>
#include <QTimer>
#include <algorithm>
#include <clocale>
#ifdef __GLIBC__
#include <fcntl.h>
#include <malloc.h>
#endif

#include <private/qquickitem_p.h>
#include <private/qquickwindow_p.h>

#include "base/error.h"
#include "base/log.h"
#include "engine/files.h"
#include "engine/fonts.h"
#include "engine/preferences.h"
#include "engine/qt/draft_store.h"
#include "engine/qt/drift.h"
#include "engine/qt/element_body.h"
#include "engine/qt/engine_parts.h"
#include "engine/qt/graphics.h"
#include "engine/qt/hit_test.h"
#include "engine/qt/lit_screen.h"
#include "engine/qt/player_presence.h"
#include "engine/qt/touch.h"
#include "engine/qt/view_model.h"
#include "engine/sound.h"

namespace {

constexpr double CanvasWidth = 1920, CanvasHeight = 1080;

Engine* current{};

/// Large pieces of memory, such as pictures and sounds, go back to the system as soon as they are freed. Small ones
/// come from few arenas that all threads share, since an arena keeps the most that it ever held.
void GiveBackMemory() {
#ifdef __GLIBC__
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
  mallopt(M_ARENA_MAX, 4);
#endif
}

/// Qt's animations, timers and particles move only when the loop steps, and by the loop's time.
class Animations : public QAnimationDriver {
 public:
  Animations() { install(); }  // before there is a window, which would bring a driver of its own
  qint64 elapsed() const override { return static_cast<qint64>(now); }
  void Advance(double seconds) {
    now += seconds * 1000;
    advance();
  }

 private:
  double now = 0;
};

/// What the program was started with, for as long as it runs.
struct Arguments {
  Arguments(int count, char** given) : count(count), texts(given, given + count) {
    for (auto& text : texts) words.push_back(text.data());
    words.push_back(nullptr);
  }
  int count;
  std::vector<std::string> texts;
  std::vector<char*> words;
};

/// The graphics driver writes the index of its shaders through the memory, and the program ends where the disk is full by
/// then. So the index gets its room before, but never the last that there is.
bool HasRoomForShaders() {
  auto usual = QStandardPaths::writableLocation(QStandardPaths::GenericCacheLocation);
  auto folder = qEnvironmentVariable("MESA_SHADER_CACHE_DIR", usual) + "/mesa_shader_cache";
  if (Files::RoomForDownloads(folder.toStdString()) == 0) return false;
#ifdef __GLIBC__
  constexpr off_t Size = 8 + 65536 * 20;  // a head, and so many keys
  QFile index(folder + "/index");
  return index.open(QIODevice::ReadWrite) && posix_fallocate(index.handle(), 0, Size) == 0;
#else
  return true;
#endif
}

/// One application for the whole process, however many engines the tests make.
QGuiApplication& Application(int argc, char** argv) {
  static Arguments arguments(argc, argv);
  static auto* application = [] {
    QCoreApplication::setAttribute(Qt::AA_SynthesizeMouseForUnhandledTouchEvents);
    // Up to 6.4.2, Qt goes on with templates that another version of the game has compiled, though our items have other
    // properties now (QTBUG-111078). Then it never ends, or crashes. To compile one anew takes half a millisecond.
    qputenv("QML_DISABLE_DISK_CACHE", "1");
    if (!HasRoomForShaders()) qputenv("MESA_SHADER_CACHE_DISABLE", "true");
    auto* made = new QGuiApplication(arguments.count, arguments.words.data());
    std::setlocale(LC_NUMERIC, "C");  // files write numbers with a point, whatever the player's language does
    UseGameFonts();
    ChooseGraphics();
    return made;
  }();
  return *application;
}

void ForwardQtMessage(QtMsgType type, const QMessageLogContext& context, const QString& text) {
  if (type == QtDebugMsg && context.category == std::string_view("default")) return;  // Qt's own chatter
  if (text.contains("animation driver already installed")) return;                    // ours, and it stays
  auto level = type == QtFatalMsg || type == QtCriticalMsg ? LogLevel::Error
               : type == QtWarningMsg                      ? LogLevel::Warning
                                                           : LogLevel::Log;
  Log::Write(level, text.toStdString());
}

void TellTemplateErrors(const QList<QQmlError>& errors) {
  for (auto& error : errors) {
    if (!FieldsToCome::Excuse(error.description())) Log::Error(error.toString().toStdString());
  }
}

/// The decoder of videos tells on standard error of every kind of hardware that it does not find.
void QuietVideos() {
  constexpr int OnlyWhatEndsIt = 8;
  using SetLevel = void (*)(int);
  if (auto set = reinterpret_cast<SetLevel>(QLibrary::resolve("avutil", 57, "av_log_set_level"))) set(OnlyWhatEndsIt);
}

/// What templates have painted by themselves is lost with the graphics card's memory, and Qt leaves it at that.
void PaintAgain(QQuickItem* item) {
  if (item->inherits("QQuickCanvasItem")) QMetaObject::invokeMethod(item, "requestPaint");
  for (auto* child : item->childItems()) PaintAgain(child);
}

/// A window too large for the player's screen shrinks to it. Its frame, which nobody knows yet, needs some room too.
void FitOnScreen(QWindow& window) {
  if (window.windowStates() & (Qt::WindowMaximized | Qt::WindowFullScreen)) return;
  auto room = window.screen()->availableSize() * 0.95;
  if (window.width() <= room.width() && window.height() <= room.height()) return;
  window.resize(window.size().scaled(room, Qt::KeepAspectRatio));
}

}  // namespace

struct Engine::Parts : QObject {
  Parts(int& argc, char** argv, const EngineOptions& options)
      : application(Application(argc, argv)), isStepped(options.Stepped) {
    qml.setOutputWarningsToStandardError(false);
    connect(&qml, &QQmlEngine::warnings, this, &TellTemplateErrors);
    QCoreApplication::setApplicationName(QString::fromStdString(options.Name));
    QGuiApplication::setDesktopFileName(QString::fromStdString(options.Name));
    QGuiApplication::setApplicationDisplayName(QString::fromStdString(options.Title));
    window.setTitle(QString::fromStdString(options.Title));
    window.setIcon(QIcon(QString::fromStdString(options.Icon)));
    window.setColor(Qt::black);
    window.installEventFilter(this);
    StartPulse();
    canvas.setObjectName("canvas");
    canvas.setParentItem(window.contentItem());
    connect(&window, &QQuickWindow::widthChanged, this, &Parts::Fit);
    connect(&window, &QQuickWindow::heightChanged, this, &Parts::Fit);
    auto paint = [this] { PaintAgain(&canvas); };
    connect(&window, &QQuickWindow::sceneGraphInitialized, this, paint, Qt::QueuedConnection);
    connect(&player, &PlayerPresence::changed, &window, &QQuickWindow::update);  // what has rested goes on
    window.resize(options.Width, options.Height);
    Fit();
  }
  ~Parts() override {
    window.removeEventFilter(this);
    for (auto& child : canvasElement.Children()) child.Destroy();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  }

  /// While only pauses and timers of templates run, Qt counts them by the device's clock. So something always moves.
  void StartPulse() {
    QQmlComponent component(&qml);
    component.setData(
        "import QtQuick\n"
        "QtObject { property real beat; NumberAnimation on beat { to: 1; duration: 1000; loops: Animation.Infinite } }",
        {});
    pulse.reset(component.create());
  }

  void Fit() {
    double width = window.width(), height = window.height();
    double scale = std::max(0.01, std::min(width / CanvasWidth, height / CanvasHeight));
    canvas.setTransformOrigin(QQuickItem::TopLeft);
    canvas.setScale(scale);
    canvas.setSize({width / scale, height / scale});
    // A layer costs a copy of the screen, so it is there only when it saves more.
    auto* layer = QQuickItemPrivate::get(&canvas)->layer();
    layer->setSize((QSizeF(width, height) * renderScale).toSize());
    layer->setSmooth(true);
    layer->setEnabled(renderScale < 1);
  }

  void Frame(double seconds) {
    player.Pass(seconds);
    drift.Pass(seconds);
    loop.Step(seconds);
    animations.Advance(seconds * loop.TimeScale);
    pointer.WentDown = pointer.WentUp = false;
    FollowField();
    Preferences::FlushInBackground();
  }

  bool eventFilter(QObject*, QEvent* event) override {
    if (event->isInputEvent()) player.Touch();
    switch (event->type()) {
      case QEvent::TouchBegin:
      case QEvent::TouchUpdate: Follow(*static_cast<QTouchEvent*>(event)); break;
      case QEvent::TouchEnd:
      case QEvent::TouchCancel:  // with the finger goes what it was over, which Qt keeps for a mouse
        Follow(*static_cast<QTouchEvent*>(event));
        QCoreApplication::postEvent(&window, new QEvent(QEvent::Leave));
        break;
      case QEvent::MouseButtonPress:
        if (static_cast<QMouseEvent*>(event)->button() & (Qt::BackButton | Qt::ForwardButton)) return GoBack(), true;
        [[fallthrough]];
      case QEvent::MouseButtonRelease:
      case QEvent::MouseMove: {
        auto& mouse = *static_cast<QMouseEvent*>(event);
        Point(mouse.position(), mouse.buttons() & Qt::LeftButton);  // a release may have gone to another window
        break;
      }
      case QEvent::KeyPress: {
        auto& key = *static_cast<QKeyEvent*>(event);
        if (!IsWayBack(key.key())) break;
        if (!key.isAutoRepeat()) GoBack();  // a key that is held leads one step back, not out of the game
        return true;
      }
      case QEvent::UpdateRequest: return QQuickWindowPrivate::get(&window)->dirtyItemList && !HasChanged(window);
      default: break;
    }
    return false;
  }

  /// The pointer is the finger that came last. Qt makes presses of one finger only, and a thumb that rests on the screen
  /// would keep them from all others: what it lies on lets go.
  void Follow(QTouchEvent& touch) {
    constexpr double Rest = 0.3, Still = 20;
    if (touch.type() == QEvent::TouchCancel) return void(pointer.IsDown = false);  // and nothing was touched
    bool isNext = false, rests = true;
    for (auto& finger : touch.points()) {
      auto way = finger.globalPosition() - finger.globalPressPosition();
      if (finger.state() == QEventPoint::Pressed) {
        isNext = true;
        pointer.IsDown = false;
        followed = finger.id();
      } else {
        rests &= finger.timeHeld() > Rest && way.manhattanLength() < Still;
      }
      if (finger.id() == followed) Point(finger.position(), finger.state() != QEventPoint::Released);
    }
    if (!isNext || !rests) return;
    for (auto& finger : touch.points()) touch.setExclusiveGrabber(finger, nullptr);
    QQuickWindowPrivate::get(&window)->deliveryAgentPrivate()->cancelTouchMouseSynthesis();
  }

  /// Where the player writes, Backspace means a letter, also when the last touch has led away from it.
  bool IsWayBack(int key) {
    return key == Qt::Key_Escape || key == Qt::Key_Back || (key == Qt::Key_Backspace && !HasFieldOn(&canvas));
  }

  void GoBack() {
    if (GiveUpWriting(window)) return;
    auto* button = WayBackOn(&canvas);
    if (!button) return;
    EndWriting(window);
    button->click();
  }

  /// What comes over the field in which the player writes takes the keyboard, and gives it back when it goes.
  void FollowField() {
    auto* field = window.activeFocusItem();
    if (field) covered = nullptr;
    else if (!(field = covered)) return;
    if (!field->flags().testFlag(QQuickItem::ItemAcceptsInputMethod)) return;
    bool isFree = IsFreeField(field, &canvas);
    if (isFree == !covered) return;
    covered = isFree ? nullptr : field;
    window.contentItem()->setFocus(isFree);
  }

  void Point(QPointF place, bool isDown) {
    auto at = canvas.mapFromScene(place);
    if (!qIsFinite(at.x() + at.y())) return;  // where no mouse has been yet, as Qt tells it after a touch
    pointer.Position = {at.x(), canvas.height() - at.y()};
    if (std::exchange(pointer.IsDown, isDown) != isDown) (isDown ? pointer.WentDown : pointer.WentUp) = true;
  }

  QGuiApplication& application;
  struct Messages {
    Messages() { qInstallMessageHandler(ForwardQtMessage); }
    ~Messages() { qInstallMessageHandler(nullptr); }
  } messages;
  const bool isStepped;
  Loop loop;
  Animations animations;
  PlayerPresence player;
  Drift drift;
  DraftStore drafts;
  QQmlEngine qml;
  EngineParts::Components compiled;
  std::unique_ptr<QObject> pulse;
  QQuickWindow window;
  QQuickItem canvas;
  Element canvasElement = ElementOf(&canvas);
  double renderScale = 1;
  PointerState pointer;
  int followed = 0;              // the finger
  QPointer<QQuickItem> covered;  // where the player goes on to write when it can be reached again
  Disposable starts = loop.Every(Phase::Start, &ElementBody::RunStarts);
};

Engine::Engine(int& argc, char** argv, EngineOptions options) {
  current = this;
  if (options.Stepped && !qEnvironmentVariableIsSet("QT_QPA_PLATFORM")) {
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
  }
  // The other backend ends the program where its plugins are missing.
  if (!qEnvironmentVariableIsSet("QT_MEDIA_BACKEND")) qputenv("QT_MEDIA_BACKEND", "ffmpeg");
  GiveBackMemory();
  QuietVideos();
  RegisterQmlTypes();
  parts = std::make_unique<Parts>(argc, argv, options);
  Preferences::Open(options.Stepped ? "" : Files::DataFolder() + "/preferences.json");
  options.Stepped ? Sound::StartSilently() : Sound::Start();
}

Engine::~Engine() {
  Work::StopAll();
  Preferences::Flush();
  Sound::Shutdown();
  parts.reset();
  current = nullptr;
}

Engine& Engine::Main() {
  if (!current) throw Error(Error::Kinds::InvalidOperation, "the engine has not been started");
  return *current;
}

bool Engine::IsStepped() const { return parts->isStepped; }

int Engine::Run() {
  auto& window = parts->window;
  QElapsedTimer clock;
  clock.start();
  QObject run;             // what is connected here ends with it
  bool isDrawing = false;  // then Qt tells when the next frame is due
  auto frame = [&] {
    double seconds = clock.nsecsElapsed() * 1e-9;
    clock.restart();
    parts->Frame(std::min(seconds, 1.0 / 3));
    isDrawing = window.isExposed() && HasChanged(window);
  };
  QObject::connect(&window, &QQuickWindow::frameSwapped, &run, frame, Qt::QueuedConnection);
  QObject::connect(&window, &QQuickWindow::sceneGraphError, &run,
                   [](auto, const QString& text) { Log::Error("The picture cannot be drawn: " + text.toStdString()); });

  // While nothing that can be seen changes, nothing is drawn; clocks and chat go on all the same. What comes from the
  // network and the disk waits for no frame.
  constexpr int Still = 16, Lost = 200;  // milliseconds
  QTimer unseen;
  unseen.setTimerType(Qt::PreciseTimer);
  QObject::connect(&unseen, &QTimer::timeout, [&] {
    parts->loop.TakeIn();
    if (clock.elapsed() >= (isDrawing ? Lost : Still)) frame();
  });
  unseen.start(Still / 2);
  if (QQuickWindow::sceneGraphBackend() == "software") Log::Info("The processor draws the game, without OpenGL.");
  std::optional<QObject> there;  // the screen on which the window is, which can become smaller
  auto fit = [&] {
    FitOnScreen(window);
    there.emplace();
    QObject::connect(window.screen(), &QScreen::availableGeometryChanged, &*there, [&] { FitOnScreen(window); });
  };
  QObject::connect(&window, &QWindow::screenChanged, &run, fit);
  fit();
  LitScreen lit(window);
  window.show();
  return parts->application.exec();
}

void Engine::Step(double seconds) {
  QElapsedTimer patience;
  patience.start();
  do {
    QCoreApplication::processEvents();
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    if (parts->loop.OutsideCount() == 0) break;
    parts->loop.TakeIn();
    // Looking often shortens what takes a moment; what takes long loses little by being looked at seldom.
    constexpr qint64 Microsecond = 1000, PartOfTheWait = 10;
    QThread::usleep(std::clamp<qint64>(patience.nsecsElapsed() / Microsecond / PartOfTheWait, 50, 500));
  } while (patience.elapsed() < 10'000);
  parts->Frame(seconds);
  auto* window = QQuickWindowPrivate::get(&parts->window);
  window->flushFrameSynchronousEvents();  // what comes under a pointer that rests, as whenever a picture is drawn
  window->polishItems();
}

void Engine::Pass(double seconds) {
  constexpr double Frame = 1.0 / 60;
  for (double left = seconds; left > 1e-9; left -= Frame) Step(std::min(left, Frame));
}

const Element& Engine::Canvas() const { return parts->canvasElement; }
void Engine::SetRenderScale(double scale) {
  parts->renderScale = scale;
  parts->Fit();
}
void Engine::Quit() { QCoreApplication::quit(); }
void Engine::Resize(int width, int height) {
  parts->window.resize(width, height);
  parts->Fit();  // a hidden window tells nobody
}

bool Engine::SavePicture(const std::string& path) {
  QQuickWindowPrivate::get(&parts->window)->polishItems();
  auto picture = parts->window.grabWindow();
  return !picture.isNull() && picture.save(QString::fromStdString(path));
}

const Engine::PointerState& Engine::Pointer() const { return parts->pointer; }

Element Engine::TopmostAt(Vec2 point) const {
  auto* canvas = &parts->canvas;
  return ElementOf(::TopmostAt(canvas, canvas->mapToScene({point.X, canvas->height() - point.Y})));
}

QQmlEngine& EngineParts::Qml(Engine& engine) { return engine.parts->qml; }
EngineParts::Components& EngineParts::Compiled(Engine& engine) { return engine.parts->compiled; }
QQuickWindow& EngineParts::Window(Engine& engine) { return engine.parts->window; }
PlayerPresence& EngineParts::Player(Engine& engine) { return engine.parts->player; }
Drift& EngineParts::Drifting(Engine& engine) { return engine.parts->drift; }
DraftStore& EngineParts::Drafts(Engine& engine) { return engine.parts->drafts; }
