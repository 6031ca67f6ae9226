#pragma once

#include <QObject>

/// Whether somebody plays, in templates `Player.isHere`: until nobody has touched anything for a while. What moves only
/// to be noticed, or to be read, rests meanwhile, so that the device can rest, too.
class PlayerPresence : public QObject {
  Q_OBJECT
  Q_PROPERTY(bool isHere READ IsHere NOTIFY changed)

 public:
  bool IsHere() const { return isHere; }
  void Touch();
  void Pass(double seconds);

 signals:
  void changed();

 private:
  void Set(bool next);

  double untouched = 0;  // seconds
  bool isHere = true;
};
