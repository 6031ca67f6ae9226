/*
 * Plays a clip inside a QML item: Qt's player decodes it, pictures land in a `PictureItem`, and
 * the `Video` handle lets coroutines wait for a change of state. A source goes from Preparing to
 * Ready with its first picture, then to Ended when it runs out without a loop; an error or a lapse
 * of time leads to Failed. Pictures cross over from the player's side through the one slot
 * `newest`, and the rest follows by queued calls. In a stepped run the player stays paused and the
 * loop's time alone decides when the end has come.
 */
#include "engine/video.h"

#include <QAudioOutput>
#include <QFile>
#include <QLibrary>
#include <QLibraryInfo>
#include <QVideoFrame>
#include <QVideoSink>

#include "base/log.h"
#include "base/loop.h"
#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/film_frame.h"
#include "engine/qt/picture.h"
#include "engine/qt/video.h"
#include "engine/video_player.h"

namespace {

/// A clip that has not begun, or not moved, for so long will not do so any more.
constexpr int PrepareMilliseconds = 5000;
constexpr double StallSeconds = 5;

/// Keeps the time of a stepped run from moving until it is stopped.
Task<> HoldTime() {
  Loop::Outside outside(Loop::Main());
  co_await Until([] { return false; });
}

}  // namespace

VideoItem::VideoItem(QQuickItem* parent) : QQuickItem(parent), screen(new PictureItem(this)) {
  screen->setProperty("fillMode", PictureItem::Crop);
  // This catches the clip for which neither a picture nor an error arrives; `TakeFrame` and `Fail`
  // stop it before its 5000 ms are over.
  patience.setSingleShot(true);
  patience.setInterval(PrepareMilliseconds);
  connect(&patience, &QTimer::timeout, this, [this] { Fail("it does not begin"); });
}

// As a child the player would otherwise be deleted by the base destructor, when members such as
// `newest` are already gone.
VideoItem::~VideoItem() { delete player; }  // before what its thread writes into

void VideoItem::MakePlayer() {
  if (player) return;
  player = new QMediaPlayer(this);
  player->setVideoSink(new QVideoSink(this));
  auto take = [this](const QVideoFrame& frame) {
    if (!frame.isValid()) return;
    // A slot that was still full has a call waiting that will fetch the newer picture, so no
    // second one is queued. When three pictures arrive before that call runs, the first queues it,
    // the others replace the content, and the third is shown.
    bool isLate = newest.exchange(std::make_shared<const QImage>(PictureOf(frame))) != nullptr;
    if (!isLate) QMetaObject::invokeMethod(this, [this] { TakeFrame(newest.exchange(nullptr)); }, Qt::QueuedConnection);
  };
  connect(player->videoSink(), &QVideoSink::videoFrameChanged, this, take, Qt::DirectConnection);
  // The flag may have been set before there was a player; now the audio output is made to agree
  // with it.
  SetMuted(muted);
  connect(player, &QMediaPlayer::errorOccurred, this, [this](auto, const QString& reason) { Fail(reason); });
  // The player cannot begin anew while it still tells of its end.
  auto look = [this](QMediaPlayer::MediaStatus status) {
    // The status comes queued, so by now the clip may have been paused or exchanged; then it no
    // longer counts as an end.
    if (status == QMediaPlayer::EndOfMedia && playing && state == States::Ready) ReachEnd();
  };
  connect(player, &QMediaPlayer::mediaStatusChanged, this, look, Qt::QueuedConnection);
}

void VideoItem::geometryChange(const QRectF& now, const QRectF& before) {
  QQuickItem::geometryChange(now, before);
  screen->setSize(now.size());
}

void VideoItem::SetSource(const QString& address) {
  // The same address again changes nothing, except after a failure, where it is the way to try
  // once more.
  if (address == source && state != States::Failed) return;
  source = address;
  Load();
  emit sourceChanged();
}

void VideoItem::Load() {
  running.Dispose();
  patience.stop();
  preparing.Stop();
  passed = 0;
  // The player must let go of its source before `clip` is deleted below, as it may still be
  // reading from that file.
  if (player) player->setSource({});
  newest.exchange(nullptr);  // of the clip before
  screen->Put(nullptr);
  delete std::exchange(clip, nullptr);
  // Preparing is entered before anything can go wrong, because `Fail` returns at once when the
  // state is still Failed from the clip before.
  Enter(source.isEmpty() ? States::Empty : States::Preparing);
  if (source.isEmpty()) return;

  auto url = source.contains("://") ? QUrl(source) : QUrl::fromLocalFile(source);
  if (!url.isLocalFile() && url.scheme() != "http" && url.scheme() != "https")
    return Fail("such addresses are not opened");
  MakePlayer();
  // Time is held until `preparing` is stopped, by the first picture, by a failure or by the next
  // `Load`.
  preparing.Run([] { return HoldTime(); }).Forget();
  patience.start();
  Open(url);
  if (state == States::Preparing) player->pause();  // which shows the first picture
}

/// The player finds no file whose path has letters beyond ASCII, but reads one that is open.
void VideoItem::Open(const QUrl& url) {
  auto path = url.toLocalFile();
  // A web address has an empty local path, for which `all_of` is true, so it goes straight to the
  // player as well.
  if (std::ranges::all_of(path, [](QChar letter) { return letter.unicode() < 128; })) return player->setSource(url);
  clip = new QFile(path, this);
  if (!clip->open(QIODevice::ReadOnly)) return Fail(clip->errorString());
  player->setSourceDevice(clip, url);
}

void VideoItem::TakeFrame(SharedImage frame) {
  // `Load` may have emptied the slot after this call was queued.
  if (!frame) return;
  screen->Put(std::move(frame));
  if (state != States::Preparing) return;
  patience.stop();
  preparing.Stop();
  Enter(States::Ready);
  if (playing) Run();
}

void VideoItem::Fail(const QString& reason) {
  // The first reason wins; errors that follow from it are not logged again.
  if (state == States::Failed) return;
  Log::Warning("the video " + source.toStdString() + " cannot be played: " + reason.toStdString());
  patience.stop();
  preparing.Stop();
  running.Dispose();
  Enter(States::Failed);
}

void VideoItem::Enter(States next) {
  state = next;
  emit stateChanged();
}

void VideoItem::SetPlaying(bool now) {
  // After the end `playing` may still be true, so a second request to play has to pass here to
  // begin the clip anew.
  if (now == playing && state != States::Ended) return;
  playing = now;
  // While the clip is being prepared only the wish is kept, and `TakeFrame` starts the run from
  // it.
  if (IsReady()) {
    if (now) {
      Run();
    } else {
      running.Dispose();
      player->pause();
    }
  }
  emit stateChanged();
}

void VideoItem::SetMuted(bool now) {
  muted = now;
  // The two sides are equal just when flag and output disagree: muted with an output, or audible
  // without one.
  if (player && muted == (player->audioOutput() != nullptr)) {
    delete player->audioOutput();
    player->setAudioOutput(muted ? nullptr : new QAudioOutput(player));
  }
  emit mutedChanged();
}

void VideoItem::Run() {
  if (state == States::Ended) {
    passed = 0;
    player->setPosition(0);
    // The state is set without `Enter`, since `SetPlaying`, the caller that can get here after an
    // end, emits `stateChanged` itself.
    state = States::Ready;
  }
  if (!Engine::Main().IsStepped()) player->play();
  running += Loop::Main().Every(Phase::Update, [this] { Watch(); });
}

// `passed` has two meanings: in a stepped run the time played so far, otherwise the time since the
// position last moved. In the second case 4 seconds of standstill followed by a move count as 0
// again, while more than 5 in a row fail the clip.
void VideoItem::Watch() {
  if (Engine::Main().IsStepped()) {
    passed += Loop::Main().Delta();
    if (passed >= Length()) ReachEnd();
    return;
  }
  bool moves = std::exchange(position, player->position()) != player->position();
  passed = moves ? 0 : passed + Loop::Main().Delta(TimeKind::Unscaled);
  if (passed > StallSeconds) Fail("it stands still");
}

// With a loop the state stays Ready and `ended` is emitted at each turn. Without one the state
// changes first, so that listeners already find it Ended.
void VideoItem::ReachEnd() {
  passed = 0;
  if (!loop) {
    running.Dispose();
    Enter(States::Ended);
  } else if (!Engine::Main().IsStepped()) {
    player->setPosition(0);
    player->play();
  }
  emit ended();
}

namespace {

VideoItem* Shown(const Element& element) { return qobject_cast<VideoItem*>(ItemOf(element)); }

/// Ends when the clip is in none of these states any more, and tells the last one.
Task<VideoItem::States> Leave(Video video, std::vector<VideoItem::States> states, StopToken stop) {
  auto state = [video] {
    // The item is looked up at each check, so a view taken down meanwhile reads as Empty and ends
    // the wait.
    auto* item = Shown(video);
    return item ? item->State() : VideoItem::States::Empty;
  };
  co_await Until([&] { return std::ranges::find(states, state()) == states.end(); }, stop);
  co_return state();
}

}  // namespace

void LoadVideoPlayer() {
  RunOnWorker([] { QLibrary(QLibraryInfo::path(QLibraryInfo::PluginsPath) + "/multimedia/ffmpegmediaplugin").load(); });
}

Video::Video(const Element& element) : Element(Shown(element) ? element : Element()) {}

Task<bool> Video::Prepare(std::string address, StopToken stop) const {
  auto* item = Shown(*this);
  if (!item) co_return false;
  // Without this a clip that was to play before would start by itself as soon as it is ready.
  item->SetPlaying(false);
  item->SetSource(QString::fromStdString(address));
  auto state = co_await Leave(*this, {VideoItem::States::Preparing}, stop);
  // Ended counts too: preparing the address of a clip that has run out does not load it again.
  co_return state == VideoItem::States::Ready || state == VideoItem::States::Ended;
}

void Video::Play() const {
  if (auto* item = Shown(*this)) item->SetPlaying(true);
}
void Video::Pause() const {
  if (auto* item = Shown(*this)) item->SetPlaying(false);
}
void Video::Stop() const {
  Pause();
  if (auto* item = Shown(*this)) item->SetSource("");
}
bool Video::IsPlaying() const {
  auto* item = Shown(*this);
  // The flag alone stays true after the end and is already true while the clip is being prepared.
  return item && item->IsPlaying() && item->State() == VideoItem::States::Ready;
}

void Video::SetLoop(bool loop) const { Set("loop", loop); }
void Video::SetMuted(bool muted) const { Set("muted", muted); }
double Video::Length() const {
  auto* item = Shown(*this);
  return item ? item->Length() : 0;
}

Task<bool> Video::Ended(StopToken stop) const {
  auto state = co_await Leave(*this, {VideoItem::States::Preparing, VideoItem::States::Ready}, stop);
  co_return state == VideoItem::States::Ended;
}

Disposable Video::ObserveEnd(std::function<void()> tell) const {
  return On("ended", [tell = std::move(tell)](const Value::List&) { tell(); });
}
