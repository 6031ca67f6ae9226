#include "tests/walk/strip.h"

#include <QImage>
#include <QPainter>

#include "base/loop.h"
#include "engine/engine.h"
#include "engine/qt/engine_parts.h"

namespace {

constexpr int Columns = 5, Rows = 3, Height = 270, Gap = 6;

}  // namespace

struct Strip::Sheet {
  void Take() {
    double now = Loop::Main().Time(TimeKind::Unscaled);
    if (taken == Columns * Rows || now < next) return;
    next = now + interval;
    auto seen = EngineParts::Window(Engine::Main()).grabWindow().scaledToHeight(Height, Qt::SmoothTransformation);
    int width = seen.width() + Gap, height = Height + Gap;
    if (picture.isNull()) {
      picture = QImage(Columns * width, Rows * height, QImage::Format_RGB32);
      picture.fill(Qt::black);
    }
    QPainter(&picture).drawImage(taken % Columns * width, taken / Columns * height, seen);
    ++taken;
  }
  void Save() const {
    int rows = (taken + Columns - 1) / Columns;
    if (taken) picture.copy(0, 0, picture.width(), rows * (Height + Gap)).save(QString::fromStdString(path));
  }

  std::string path;
  double interval;
  QImage picture;
  double next = 0;
  int taken = 0;
};

Strip::Strip(std::string path, double interval) : sheet(std::make_unique<Sheet>(std::move(path), interval)) {
  taking += Loop::Main().Every(Phase::Start, [this] { sheet->Take(); });
}

Strip::~Strip() { sheet->Save(); }
