#pragma once

#include <string>
#include <vector>

#include "app/application_configuration.h"
#include "base/container.h"
#include "base/value.h"
#include "engine/element.h"
#include "platform/editions.h"

class IGameNavigator;
class IHttp;

/// The whole client: the layers on the screen, every service, and the way to the first scene. The engine must be there
/// before it, and go after it.
class Game {
 public:
  /// Tests play it over a line of their own.
  Game(ApplicationConfiguration configuration, const std::vector<std::string>& arguments, IHttp* line = nullptr);
  ~Game();

  /// Services by their interfaces: `game.Services().Get<IGameNavigator>()`.
  Scope& Services() { return root; }
  /// Brings up the game and opens the title. Quits when the player gives up on a server that cannot be reached.
  Task<> Start();
  /// For developers: opens a screen or window by its key as soon as the player is at home. It may be given arguments:
  /// `GameUi/Gacha {"GachaMasterId": 3}`. Throws when there is no such screen.
  void OpenAtHome(const std::string& screen);

 private:
  Task<> OpenAtHome(std::string key, Value args);
  void RegisterServices();
  template <class T>
  void Keep(std::string_view layer, std::string_view file, bool shown = true);

  ApplicationConfiguration configuration;
  CommandLineArguments launcher;
  Scope root;
  Element layers;
};
