#include <QtQml>

#include "engine/qt/engine_parts.h"
#include "engine/qt/picture.h"
#include "engine/qt/touch.h"

void RegisterQmlTypes() {
  static const bool once = [] {
    qmlRegisterType<TouchItem>("Game", 1, 0, "Touch");
    qmlRegisterType<PictureItem>("Game", 1, 0, "Picture");
    return true;
  }();
  (void)once;
}
