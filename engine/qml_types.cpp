/*
 * Makes the engine's items and three shared objects known to QML under the module Game 1.0. The
 * static constant runs the registration on the first call only, so later calls change nothing.
 * Items are created by templates, while the shared objects are looked up in the running engine
 * when QML first asks for them.
 */
#include <QtQml>

#include "engine/engine.h"
#include "engine/qt/box.h"
#include "engine/qt/draft_store.h"
#include "engine/qt/drift.h"
#include "engine/qt/engine_parts.h"
#include "engine/qt/label.h"
#include "engine/qt/picture.h"
#include "engine/qt/player_presence.h"
#include "engine/qt/raised.h"
#include "engine/qt/touch.h"
#include "engine/qt/veil.h"
#include "engine/qt/video.h"

void RegisterQmlTypes() {
  static const bool once = [] {
    qmlRegisterType<TouchItem>("Game", 1, 0, "Touch");
    qmlRegisterType<LabelItem>("Game", 1, 0, "Label");
    qmlRegisterType<PictureItem>("Game", 1, 0, "Picture");
    qmlRegisterType<FilterItem>("Game", 1, 0, "Filter");
    qmlRegisterType<BoxItem>("Game", 1, 0, "Box");
    qmlRegisterType<RaisedItem>("Game", 1, 0, "Raised");
    qmlRegisterType<VeilItem>("Game", 1, 0, "Veil");
    qmlRegisterType<VideoItem>("Game", 1, 0, "Video");
    auto share = [](const char* name, auto part) {
      using Part = std::remove_cvref_t<decltype(part(Engine::Main()))>;
      qmlRegisterSingletonType<Part>("Game", 1, 0, name, [part](QQmlEngine*, QJSEngine*) -> QObject* {
        auto& shared = part(Engine::Main());
        // QML would otherwise own what this function returns and delete it along with its engine,
        // though the object belongs to the C++ side.
        QJSEngine::setObjectOwnership(&shared, QJSEngine::CppOwnership);
        return &shared;
      });
    };
    share("Player", &EngineParts::Player);
    share("Drift", &EngineParts::Drifting);
    share("Drafts", &EngineParts::Drafts);
    return true;
  }();
  (void)once;
}
