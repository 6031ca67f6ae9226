#pragma once

#include <cstdint>
#include <string_view>

/// What the whole battle agrees on.
namespace Constants {

// Effects, by the keys that the visual-effects overseer takes.
inline constexpr std::string_view PassiveSkillVfxKey = "PassiveSkillPrepared",
                                  ActiveSkillVfxKey = "ActiveSkillPrepared";
inline constexpr std::string_view ControlEffectVfxKey = "ControlEffect";
inline constexpr std::string_view KnockoutEffectVfxKey = "Abnormal_Piyo";
inline constexpr std::string_view ChargingEffectVfxKey = "GN_SP_None_None_1_11";
inline constexpr std::string_view GuardingEffectVfxKey = "HE_SP_None_None_1_1";
inline constexpr std::string_view FarewellVfxKey = "Farewell";
inline constexpr std::string_view EntranceVfxKey = "StartDispray3";
inline constexpr std::string_view EntranceCameraKey = "VC/Entrance";
inline constexpr std::string_view DustVfxKey = "BattleDust";

/// Where it is fought unless the server names another place.
inline constexpr std::string_view UsualField = "Simulation";
/// The home soundtrack to which it is fought.
inline constexpr std::int64_t BattleMusic = 10024;

inline constexpr double LargeMecanimScale = 4.9;
inline constexpr double MecanimScale = 2.56;
inline constexpr double CameraFocusDistance = 50;
/// The tempo to which skills move.
inline constexpr double MetronomeBPM = 125;
/// Cockpits that the cockpit view has room for.
inline constexpr int CockpitViewMaxCount = 3;

inline constexpr std::string_view SoundEffectActorDeath = "SE/Battle_MGDeath";
inline constexpr std::string_view SoundEffectEXGaugeFull = "SE/Battle_EXGage";
inline constexpr std::string_view SoundEffectExGaugeUse = "SE/Battle_EP";
inline constexpr std::string_view SoundEffectPointRestoration = "SE/Battle_APPP";
inline constexpr std::string_view SoundEffectVictory = "SE/Battle_Result_Victory";
inline constexpr std::string_view SoundEffectDefeat = "SE/Battle_Result_Defeat";

}  // namespace Constants
