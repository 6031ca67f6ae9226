#pragma once

#include <QQmlComponent>
#include <QQmlEngine>
#include <QQuickWindow>
#include <memory>
#include <unordered_map>

class Engine;
class DraftStore;
class Drift;
class PlayerPresence;

/// What the files of this layer share of the running engine.
struct EngineParts {
  static QQmlEngine& Qml(Engine& engine);
  static QQuickWindow& Window(Engine& engine);
  static PlayerPresence& Player(Engine& engine);
  static Drift& Drifting(Engine& engine);
  static DraftStore& Drafts(Engine& engine);
  /// Templates that have been read, by address.
  using Components = std::unordered_map<std::string, std::shared_ptr<QQmlComponent>>;
  static Components& Compiled(Engine& engine);
};

/// Whether the picture would look different. Qt draws all of it even when only hidden items have moved.
bool HasChanged(QQuickWindow& window);

/// Makes the layer's own items known to templates, once. Each is registered in its own file.
void RegisterQmlTypes();
