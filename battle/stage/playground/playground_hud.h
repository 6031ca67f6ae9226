#pragma once

#include <string>
#include <vector>

#include "battle/stage/playground/skill_playground.h"
#include "ui_framework/controller.h"

/// One fighter, as she is written into the fields of a tile.
struct ActorTile {
  std::string AssetKey, Position, Scale, CameraDistance;
  FIELDS(AssetKey, Position, Scale, CameraDistance)
  bool operator==(const ActorTile&) const = default;
};

struct PlaygroundPanels {
  bool ActorsAreOpen = false, SettingsAreOpen = false;
  FIELDS(ActorsAreOpen, SettingsAreOpen)
};

/// The panels of the skill playground: who stands where, and what the next skill is made of.
class PlaygroundHud : public Controller<> {
 public:
  /// Fills the panels from what the playground shows.
  void Show();

  void AddTile(bool isEnemy);
  void RemoveTile(bool isEnemy, std::size_t tile);
  void EditTile(bool isEnemy, std::size_t tile, std::string field, std::string text);
  /// Lines up everybody anew. A tile that can't be read is left out.
  void ApplyActors();
  void EditSetting(std::string field, std::string text);
  void ApplyPlayer();
  void ApplyEnemy();
  Task<> ApplyField();
  void ResetCamera() { playground.ResetCamera(); }
  void ToggleLegend() { playground.ToggleLegend(); }
  void SlideActors();
  void SlideSettings();

  Property<std::vector<ActorTile>> Players, Enemies;
  Property<SkillSettings> Settings;
  Property<PlaygroundPanels> Panels;
  FIELDS(Players, Enemies, Settings, Panels)
  ACTIONS(AddTile, RemoveTile, ApplyActors, ApplyPlayer, ApplyEnemy, ApplyField, ResetCamera, ToggleLegend, SlideActors,
          SlideSettings)
  CHANGES(EditTile, EditSetting)

 private:
  auto& Tiles(bool isEnemy) { return isEnemy ? Enemies : Players; }
  static std::vector<ActorData> CreateActorData(const std::vector<ActorTile>& tiles);
  SkillPlayground& playground = Given();
};
