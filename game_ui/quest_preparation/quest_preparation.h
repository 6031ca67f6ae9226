#pragma once

#include <functional>
#include <optional>
#include <string>

#include "game_ui/party/party_icons.h"
#include "game_ui/services/battle_arguments.h"
#include "game_ui/services/bgm_service.h"
#include "ui_framework/open.h"

/// The page before every battle, and before the maze:
///
///   MoveTo(navigator, QuestPreparationArgs{.QuestMasterId = quest, .PartyId = party, .BgmType =
///   BgmTypes::CalmLightMood});
struct QuestPreparationArgs {
  static constexpr auto Page = "GameUi/QuestPreparation";
  opt<i64> QuestMasterId{};  // none before the maze
  i64 PartyId{};             // the one that this feature has
  opt<CharacterAttributes> SpecifiedAttribute{};
  BattleTypes BattleType{};
  BattleWayBack WayBack{};
  opt<Instant> EndAt{};  // of the event
  opt<JumpTypes> MoveFrom{};

  // What stands around the page, and what it tells of the quest.
  std::string BackgroundAssetKey{};  // the lobby without one
  BgmTypes BgmType{};
  std::string QuestName{};  // in place of the quest's own
  bool HasClearParties = true, HasRewards = true;

  struct Ranking {
    std::string RankingText{}, RecordTitle{}, RecordValue{};
    std::string Page{};  // the ranking that the line leads to, and its arguments
    ArgsPtr Args{};
    std::function<Task<>(Ranking&)> Renew{};  // for who comes back from a battle
  };
  std::optional<Ranking> RankingRecord{};
  std::optional<BonusCharacterArgs> BonusCharacters{};

  struct MazeStart {
    i64 MazeMasterId{};
    i32 LevelNumber{};
    i32 MaxCharacterLevel{};
  };
  std::optional<MazeStart> Maze{};
  /// The level at which everybody fights in a challenge.
  opt<i32> FixedLevel{};
  struct SpoilerAlert {
    i64 SpoilerAlertMasterId{};
    std::string Title{};
  };
  std::optional<SpoilerAlert> Spoiler{};
  FIELDS(QuestMasterId, PartyId, SpecifiedAttribute, BattleType, WayBack, MoveFrom, BackgroundAssetKey, BgmType,
         QuestName, HasClearParties, HasRewards, FixedLevel)
};

/// The battle leads back to the page that prepares it from here, whatever else has been prepared on the way.
inline Task<> MoveTo(IGameNavigator& navigator, QuestPreparationArgs args) {
  return MoveTo(navigator, std::move(args), IGameNavigator::Preserve);
}
