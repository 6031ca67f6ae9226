#include <QAudioDevice>
#include <QAudioSink>
#include <QMediaDevices>
#include <QThread>
#include <QTimer>

#include "base/log.h"
#include "base/loop.h"
#include "engine/sound.h"

namespace {

constexpr int Rate = 44'100, BytesPerFrame = 2 * sizeof(float);
constexpr int BufferMilliseconds = 120, FeedingMilliseconds = 5, SecondsBetweenLooks = 2;

QAudioFormat Format() {
  QAudioFormat format;
  format.setSampleRate(Rate);
  format.setChannelCount(2);
  format.setSampleFormat(QAudioFormat::Float);
  return format;
}

/// Qt has one connection with the sound server. It belongs to the thread that opens the first device, and could not be
/// made anew after that had ended.
void Connect(const QAudioDevice& device) {
  QAudioSink first(device, Format());
  first.start();
  first.stop();
}

/// Feeds a device, on a thread of its own, so that a long frame leaves no gap. It ends by itself when the device is
/// gone. (A sink that asks for sound by itself stops for ever where the sound server likes small buffers.)
class Speaker : public QThread {
 public:
  explicit Speaker(QAudioDevice device) : device(std::move(device)) {}
  ~Speaker() override {
    quit();
    wait();
  }

 protected:
  void run() override {
    QAudioSink sink(device, Format());
    sink.setBufferSize(Rate * BufferMilliseconds / 1000 * BytesPerFrame);
    auto* entrance = sink.start();
    auto feed = [&] {
      auto room = sink.bytesFree();
      if (room < 0 || sink.state() == QAudio::StoppedState) return quit();
      auto sound = Sound::Mix(static_cast<int>(room / BytesPerFrame));
      entrance->write(reinterpret_cast<const char*>(sound.data()), static_cast<qint64>(sound.size() * sizeof(float)));
    };
    QTimer feeding;
    feeding.setTimerType(Qt::PreciseTimer);
    feeding.callOnTimeout(feed);
    feeding.start(FeedingMilliseconds);
    if (entrance) exec();
    sink.stop();  // its end alone would leave calls to it behind
  }

 private:
  QAudioDevice device;
};

/// Time goes on for sounds that nobody hears.
class Silence {
 public:
  Silence() {
    ticking = Loop::Main().Every(Phase::Start, [this] {
      owed += Loop::Main().Delta(TimeKind::Unscaled) * Rate;
      auto frames = static_cast<int>(owed);
      owed -= frames;
      Sound::Mix(frames);
    });
  }
  ~Silence() { ticking.Dispose(); }

 private:
  Disposable ticking;
  double owed = 0;
};

/// The device that the player has chosen. Headphones come and go, and not every system tells of it.
class Output : public QObject {
 public:
  Output() {
    connect(&looking, &QTimer::timeout, this, &Output::Follow);
    looking.start(SecondsBetweenLooks * 1000);
    Follow();
    if (!speaker) FallSilent();
  }

 private:
  void Follow() {
    auto chosen = QMediaDevices::defaultAudioOutput();
    if (chosen == device) return;
    device = chosen;
    speaker.reset();
    if (device.isNull()) return FallSilent();
    silence.reset();
    if (!std::exchange(isConnected, true)) Connect(device);
    speaker = std::make_unique<Speaker>(device);
    connect(speaker.get(), &QThread::finished, this, [this] {
      if (!speaker || !speaker->isFinished()) return;  // it was the one before
      device = {};                                     // so that the next look tries again
      FallSilent();
    });
    speaker->start(QThread::TimeCriticalPriority);
  }
  void FallSilent() {
    if (!std::exchange(hasToldSo, true)) Log::Info("There is no sound device; the game plays silently.");
    if (!silence) silence = std::make_unique<Silence>();
  }

  QTimer looking;
  QAudioDevice device;
  std::unique_ptr<Silence> silence;
  std::unique_ptr<Speaker> speaker;
  bool hasToldSo = false, isConnected = false;
};

std::unique_ptr<Output> output;
std::unique_ptr<Silence> silence;

}  // namespace

void Sound::Start() { output = std::make_unique<Output>(); }
void Sound::StartSilently() { silence = std::make_unique<Silence>(); }
void Sound::Shutdown() {
  output.reset();
  silence.reset();
}
