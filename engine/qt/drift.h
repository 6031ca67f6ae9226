#pragma once

#include <QObject>

/// The time of what moves slowly, such as light, dust and whoever only breathes: `Drift.time` in templates, `DriftsNow()`
/// in code. It goes on 30 times a second, for all of them in the same frames, so that a device rests in between.
class Drift : public QObject {
  Q_OBJECT
  Q_PROPERTY(double time READ Time NOTIFY moved)

 public:
  double Time() const { return time; }
  bool MovesNow() const { return waited == 0; }
  void Pass(double seconds);

 signals:
  void moved();

 private:
  double time = 0, waited = 0;  // seconds
};
