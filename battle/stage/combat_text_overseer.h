#pragma once

#include <string>

#include "battle/core/battle_data_storage_model.h"
#include "battle/stage/cache.h"
#include "battle/stage/visual_effects_overseer.h"
#include "engine/label.h"

/// The numbers and words that burst out where something happens.
class CombatTextOverseer : public Kept, public IDisposable {
 public:
  enum class FontTypes { Normal, Critical, Resist, Weak, Miss, Heal, Guard };
  enum class SpriteTypes { PhysicalShield, EnergyShield };
  enum class MotionTypes { Up, Down };

  void Dispose() override { gliding.Dispose(); }

  // Each ends when the text flies, not when it has gone.
  Task<> FireCombatText(Vec3 position, std::string text, FontTypes font, int fontSize, MotionTypes motion);
  /// The label stands smaller above the value.
  Task<> FireDamageText(Vec3 position, std::string value, std::string label, FontTypes font, int fontSize);
  /// The damage in equal parts, one after the other.
  Task<> FireMultipleDamageTexts(Vec3 position, int hitCount, i64 damage, std::string label, FontTypes font,
                                 int fontSize);
  Task<> FireShieldDamageText(Vec3 position, std::string value, std::string shieldValue, std::string additionalValue,
                              FontTypes font, SpriteTypes sprite, double scale);

  // ---- The sum of what the acting pawn does
  struct TotalDamage {
    i64 Damage;
    int HitCount;
  };
  Signal<TotalDamage> OnTotalDamage;
  Signal<> OnTotalDamageReset;
  void RecordTotalDamage(bool value) { recordTotalDamage = value; }
  void ResetTotalDamage() { OnTotalDamageReset(); }
  void ResetTotalDamageSource() { damageSource = {}; }
  void UpdateTotalDamage(PawnId source, i64 damage, int hitCount);

 private:
  Task<Element> TakeText(std::string key, FontTypes font);
  Task<> Fire(Vec3 position, std::string text, FontTypes font, double fontSize, MotionTypes motion);
  void Fly(const Element& text, Vec3 position, MotionTypes motion = MotionTypes::Up);
  void MakeRoom();
  void Glide();

  struct Flying {
    Element Text;
    Vec3 Goal;
    double Since, SeenFrom{};  // how far away it was when it had arrived
    bool WasClear = false;     // nobody had to make room for the camera there
    double Presence = 1;       // 0 once it has gone out of the camera's way
  };

  Cache& cache = Given();
  Stage& stage = Given();
  VisualEffectsOverseer& effects = Given();
  std::vector<Flying> flying;
  Disposable gliding;
  opt<PawnId> damageSource;
  bool recordTotalDamage = false;
};
