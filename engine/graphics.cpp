/*
 * Finds a graphics format that the machine can really provide by making a trial context for each
 * candidate, and falls back to drawing in software. It has to run before the first window is made.
 * A backend or graphics interface chosen earlier is left alone.
 */
#include "engine/qt/graphics.h"

#include <QOpenGLContext>
#include <QQuickWindow>
#include <QSurfaceFormat>

namespace {

/// The least that shaders are built for.
constexpr std::pair Least(3, 2), LeastEmbedded(3, 0);

bool Suffices(const QSurfaceFormat& wanted) {
  QOpenGLContext context;
  context.setFormat(wanted);
  // The version is read from the context made, as a driver may give another than was asked for.
  // Pairs compare the major number first: 4.0 passes 3.2, but 3.1 doesn't.
  return context.create() && context.format().version() >= (context.isOpenGLES() ? LeastEmbedded : Least);
}

}  // namespace

void ChooseGraphics() {
  bool isGiven = !QQuickWindow::sceneGraphBackend().isEmpty();
  if (isGiven || QQuickWindow::graphicsApi() != QSGRendererInterface::OpenGL) return;
  auto usual = QSurfaceFormat::defaultFormat(), newer = usual, embedded = usual;
  newer.setVersion(Least.first, Least.second);
  newer.setProfile(QSurfaceFormat::CoreProfile);
  embedded.setRenderableType(QSurfaceFormat::OpenGLES);
  embedded.setVersion(LeastEmbedded.first, LeastEmbedded.second);
  for (auto& format : {usual, newer, embedded}) {
    if (Suffices(format)) return QSurfaceFormat::setDefaultFormat(format);
  }
  QQuickWindow::setGraphicsApi(QSGRendererInterface::Software);
}
