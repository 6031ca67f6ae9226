#pragma once

#include <QMediaPlayer>
#include <QQuickItem>
#include <QTimer>
#include <atomic>

#include "base/disposable.h"
#include "base/task.h"
#include "engine/qt/picture_store.h"

class QFile;
class PictureItem;

/// A clip that fills the item. Corners, colours and masks come from a `Filter` on its layer.
class VideoItem : public QQuickItem {
  Q_OBJECT
  /// A file, or an address that begins with http or https.
  Q_PROPERTY(QString source READ Source WRITE SetSource NOTIFY sourceChanged)
  /// Whether a clip plays as soon as it is ready, until its end. False pauses it.
  Q_PROPERTY(bool playing READ IsPlaying WRITE SetPlaying NOTIFY stateChanged)
  Q_PROPERTY(bool loop MEMBER loop NOTIFY loopChanged)
  Q_PROPERTY(bool muted READ IsMuted WRITE SetMuted NOTIFY mutedChanged)
  Q_PROPERTY(bool ready READ IsReady NOTIFY stateChanged)
  Q_PROPERTY(bool failed READ HasFailed NOTIFY stateChanged)

 public:
  enum class States { Empty, Preparing, Ready, Ended, Failed };

  explicit VideoItem(QQuickItem* parent = nullptr);
  ~VideoItem() override;

  QString Source() const { return source; }
  void SetSource(const QString& address);
  bool IsPlaying() const { return playing; }
  void SetPlaying(bool now);
  bool IsMuted() const { return muted; }
  void SetMuted(bool now);
  bool IsReady() const { return state == States::Ready || state == States::Ended; }
  bool HasFailed() const { return state == States::Failed; }
  States State() const { return state; }
  double Length() const { return player ? static_cast<double>(player->duration()) / 1000 : 0; }

 signals:
  void sourceChanged();
  void stateChanged();
  void loopChanged();
  void mutedChanged();
  /// The clip has reached its end; with `loop` it begins anew.
  void ended();

 protected:
  void geometryChange(const QRectF& now, const QRectF& before) override;

 private:
  void MakePlayer();
  void Load();
  void Open(const QUrl& url);
  void TakeFrame(SharedImage frame);
  void Fail(const QString& reason);
  void Enter(States next);
  void Run();
  void Watch();
  void ReachEnd();

  QString source;
  States state = States::Empty;
  bool playing = false, loop = false, muted = true;
  QMediaPlayer* player{};
  QFile* clip{};
  PictureItem* screen;
  std::atomic<SharedImage> newest;  // from the player's own thread, until it is shown
  QTimer patience;
  Latest preparing;
  CompositeDisposable running;
  double passed = 0;  // of the clip in a stepped run, else since it last moved
  qint64 position = 0;
};
