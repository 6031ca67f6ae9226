#pragma once

#include <QWindow>
#include <optional>

/// Asks the desktop to keep the screen lit while the game stands in front: a story may go on for long without a touch.
class LitScreen : public QObject {
 public:
  explicit LitScreen(QWindow& window);

 private:
  void Follow();

  QWindow& window;
  std::optional<uint> permit;  // the desktop's; it ends with the game, too
  bool isAsking = false;
};
