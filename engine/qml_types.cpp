#include <QtQml>

#include "engine/qt/engine_parts.h"
#include "engine/qt/touch.h"

void RegisterQmlTypes() {
  static const bool once = [] {
    qmlRegisterType<TouchItem>("Game", 1, 0, "Touch");
    return true;
  }();
  (void)once;
}
