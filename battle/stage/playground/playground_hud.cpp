/*
 * Keeps what is typed into the panels apart from the playground until it is applied. Show copies
 * fighters and settings into properties, and edits change only those. ApplyActors parses the tiles
 * back into fighters, while a skill takes the settings as they are. Both only set flags, which the
 * playground's Update picks up when it is free; ApplyField loads at once.
 */
#include "battle/stage/playground/playground_hud.h"

#include <charconv>

#include <fmt/format.h>

#include "base/log.h"

namespace {

// Limits Show as well: a sixth fighter gets no tile and is gone after the next ApplyActors.
constexpr std::size_t MostTiles = 5;

// The whole text must be a number: "12a" stops before its end and " 2" fails at the space, so both
// are refused.
template <class Number>
bool Read(const std::string& text, Number& number) {
  auto end = text.data() + text.size();
  auto read = std::from_chars(text.data(), end, number);
  return !text.empty() && read.ec == std::errc() && read.ptr == end;
}

std::vector<ActorTile> TilesFor(const std::vector<ActorData>& actors) {
  std::vector<ActorTile> tiles;
  for (auto& [key, position, scale, distance] : actors) {
    if (tiles.size() < MostTiles)
      tiles.push_back({key, std::to_string(position), fmt::format("{}", scale), fmt::format("{}", distance)});
  }
  return tiles;
}

// Works on records whose visited fields are all strings. A name that matches none of them changes
// nothing.
template <class Record>
void Edit(Record& record, std::string_view field, const std::string& text) {
  Record::EachField(record, [&](std::string_view name, std::string& value) {
    if (name == field) value = text;
  });
}

}  // namespace

void PlaygroundHud::Show() {
  Players = TilesFor(playground.players);
  Enemies = TilesFor(playground.enemies);
  Settings = playground.settings;
}

void PlaygroundHud::AddTile(bool isEnemy) {
  if (Tiles(isEnemy)->size() >= MostTiles) return;
  // A new tile repeats the last one, or takes the defaults when there is none.
  Tiles(isEnemy).Update(
      [](auto& tiles) { tiles.push_back(tiles.empty() ? TilesFor({ActorData{}}).front() : tiles.back()); });
  // A size of 1 means that the group was empty. The blank position can't be parsed, so the tile is
  // left out until somebody fills it in.
  if (Tiles(isEnemy)->size() == 1) EditTile(isEnemy, 0, "Position", "");
}
void PlaygroundHud::RemoveTile(bool isEnemy, std::size_t tile) {
  if (tile >= Tiles(isEnemy)->size()) return;
  Tiles(isEnemy).Update([&](auto& tiles) { tiles.erase(tiles.begin() + static_cast<std::ptrdiff_t>(tile)); });
}
void PlaygroundHud::EditTile(bool isEnemy, std::size_t tile, std::string field, std::string text) {
  if (tile >= Tiles(isEnemy)->size()) return;
  Tiles(isEnemy).Update([&](auto& tiles) { Edit(tiles[tile], field, text); });
}

std::vector<ActorData> PlaygroundHud::CreateActorData(const std::vector<ActorTile>& tiles) {
  std::vector<ActorData> actors;
  for (auto& tile : tiles) {
    ActorData actor{.AssetKey = tile.AssetKey, .CameraDistance = 0};
    if (!tile.AssetKey.empty() && Read(tile.Position, actor.PositionIndex) && Read(tile.Scale, actor.Scale))
      actors.push_back(actor);
  }
  return actors;
}

void PlaygroundHud::ApplyActors() {
  // Returns before anything is changed, so the old line-up stays and the panel doesn't move.
  if (Players->empty()) return Log::Error("Player group is empty");
  if (Enemies->empty()) return Log::Error("Enemy group is empty");
  playground.players = CreateActorData(*Players);
  playground.enemies = CreateActorData(*Enemies);
  playground.reloadMecanims = true;
  // This is a toggle: it closes the panel only if it was open.
  SlideActors();
}

void PlaygroundHud::EditSetting(std::string field, std::string text) {
  Settings.Update([&](auto& settings) { Edit(settings, field, text); });
}

void PlaygroundHud::ApplyPlayer() {
  playground.settings = *Settings;
  playground.triggerPlayerSkill = true;
  SlideSettings();
}
void PlaygroundHud::ApplyEnemy() {
  playground.settings = *Settings;
  playground.triggerEnemySkill = true;
  SlideSettings();
}
Task<> PlaygroundHud::ApplyField() {
  // Takes over the field's text alone; other edited settings wait until a skill is applied.
  playground.settings.fieldJson = Settings->fieldJson;
  return playground.LoadField();
}

void PlaygroundHud::SlideActors() {
  Panels.Update([](auto& panels) { panels.ActorsAreOpen = !panels.ActorsAreOpen; });
}
void PlaygroundHud::SlideSettings() {
  Panels.Update([](auto& panels) { panels.SettingsAreOpen = !panels.SettingsAreOpen; });
}
