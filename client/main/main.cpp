/*
 * Turns the command line into a configuration and runs the game until the engine stops. Three
 * options are used here; other words are passed on to Game as the launcher's arguments. The exit
 * code is 2 for an option without its value, 1 for an exception, and otherwise what the engine
 * returns.
 */
#include <csignal>
#include <cstdio>
#include <fstream>
#include <iterator>

#include "api/connection/game_zone.h"
#include "base/log.h"
#include "client/game.h"
#include "debug_tools/debug_tools.h"
#include "engine/engine.h"

namespace {

constexpr const char* Usage = R"(game [options]
  --settings FILE   the build's settings, client/settings.json without it
  --server URL      another server, by its environment document
  --open KEY        opens a screen as soon as the player is at home: GameUi/Mission, or 'GameUi/Gacha {"GachaMasterId": 3}'
Everything else comes from the platform's launcher: -viewer_id=…, -open_id=…, -pf_access_token=…, -onetime_token=…
)";

ApplicationConfiguration ReadConfiguration(const std::string& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw Error(Error::Kinds::Missing, "there is no settings file " + file);
  return ApplicationConfiguration::FromJson(std::string(std::istreambuf_iterator<char>(in), {}));
}

}  // namespace

int main(int count, char** words) {
#ifdef SIGPIPE
  std::signal(SIGPIPE, SIG_IGN);  // the launcher that reads what the game tells may close first
#endif
  std::vector<std::string> launcher;
  std::string settings = "client/settings.json", server, screen;
  for (int i = 1; i < count; ++i) {
    std::string word = words[i];
    if (word == "--help") return std::fputs(Usage, stdout), 0;
    if (word == "--settings" || word == "--server" || word == "--open") {
      // A word that starts with a dash does not count as a value, so `--open --server` is refused
      // instead of looking for a screen named --server.
      if (i + 1 == count || words[i + 1][0] == '-') {
        return std::fprintf(stderr, "%s needs a value.\n\n%s", word.c_str(), Usage), 2;
      }
      (word == "--server" ? server : word == "--open" ? screen : settings) = words[++i];
    } else {
      launcher.push_back(word);
    }
  }
  try {
    auto configuration = ReadConfiguration(settings);
    if (!server.empty()) configuration.ServerEnvironmentUrl = server;
    // The zone and the keeping of errors are set before the engine and the game are made, so they
    // already apply while those start.
    if (!configuration.GameZone.empty()) SetGameZone(configuration.GameZone);
    if (configuration.UseDebugMenu) KeepErrors();
    Engine engine(count, words, {.Title = "放課後クロニクル", .Name = "After School Chronicle", .Icon = ":/icon.png"});
    // Declared after the engine and therefore destroyed before it, also when OpenAtHome throws for
    // an unknown screen.
    Game game(std::move(configuration), launcher);
    game.Start().Forget();
    if (!screen.empty()) game.OpenAtHome(screen);
    return engine.Run();
  } catch (const std::exception& failure) {
    std::fprintf(stderr, "%s\n", failure.what());
    return 1;
  }
}
