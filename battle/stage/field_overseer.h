#pragma once

#include <string>
#include <vector>

#include "battle/stage/field_file.h"
#include "battle/stage/visual_effects_overseer.h"

/// Puts the battlefield in place, with the effects that float over it, and knows where its middle is.
class FieldOverseer : public Kept, public IDisposable {
 public:
  void Dispose() override { Clear(); }

  Vec3 AcquireFieldCenterPosition() const { return {}; }
  Vec3 AcquireGroupCenterPosition(bool isEnemyGroup) const;

  /// By the text that the server sends: {"FieldAssetId": "Simulation", "FieldVisualEffectsAssetIds": ["BattleDust"]}.
  Task<> LoadField(std::string configurationJson);
  void SetActive(bool active);
  /// One for each name among the field's parts.
  std::vector<FieldMaterialPtr> AcquireFieldMaterials() const { return materials; }

 private:
  struct Part {
    MeshView View;
    Node At;
    Vec2 Size;
  };
  Task<> Show(std::string id);
  Task<> LoadFieldVisualEffects(std::vector<std::string> ids);
  void Clear();
  void Draw(const Part& part, Mesh& mesh) const;

  Stage& stage = Given();
  VisualEffectsOverseer& effects = Given();
  Downloads& downloads = Given();
  std::string loadedField;
  std::vector<Part> parts;
  std::vector<FieldMaterialPtr> materials;
  std::vector<Element> fieldVisualEffects;
  CompositeDisposable frames;
};
