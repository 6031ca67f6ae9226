/*
 * Prepares the report at the end of a search and carries out what the player does with it. Show
 * has to come first: it keeps the phase data and picks the speaker, and the voice, the detail
 * windows and the buying back all read from these. Buying back and going on are commands to the
 * state service; the view itself is renewed by the next Show.
 */
#include "game_ui/maze/maze_results.h"

#include "api/records/character.h"
#include "api/records/maze.h"
#include "api/store/memory_db.h"
#include "app/audio_manager.h"
#include "base/text_format.h"
#include "game_ui/currency/currency.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/notices.h"
#include "game_ui/maze_status/maze_icons.h"
#include "game_ui/maze_status/maze_status.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/shop/shop.h"

namespace {

// Reaching the last step counts as completed, so 8 of 8 is and 7 of 8 is not. Both the view and
// the choice of voice go by this.
bool IsCompleted(const MazeProgress& progress) { return progress.CurrentStep == progress.TotalSteps; }

std::string Full(i64 number) { return ToUiString(number, true); }

}  // namespace

void MazeResults::Show(const SearchResultsPhaseData& next, i64 level) {
  phase = next;
  auto& ore = *phase.OreReport;
  // Widening the first addend makes every addition that follows 64-bit too.
  auto gained = i64(ore.BattleOreReceived) + ore.EventOreReceived + ore.PartyOreReceived + ore.RelicOreReceived;
  // Ore spent in shops counts as lost, like that of events and defeat. With 200 gained and 40 + 60
  // + 10 lost, Total shows 90. It is not held at zero, so larger losses give a negative number.
  auto lost = i64(ore.DefeatOreLost) + ore.ShopOreSpent + ore.EventOreLost;
  // CanRetrieve looks at the defeat's share alone: what was spent in shops or lost in events
  // cannot be bought back. The level must exist in the master data.
  MazeResultsView results{
      .Area = "<size=50>第</size>" + Full(db.MazeLevelsMaster[level]->LevelNumber) + "<size=50>エリア</size>",
      .Progress = std::to_string(phase.Progress->CurrentStep) + "/<size=50>" +
                  std::to_string(phase.Progress->TotalSteps) + "</size>",
      .Defeated = Full(ore.KilledEnemiesCount) + "<size=50>体</size>",
      .IsCompleted = IsCompleted(*phase.Progress),
      .IsNewRecord = phase.IsNewRecord,
      .CanRetrieve = ore.DefeatOreLost > 0,
      .Total = ToUiString(gained - lost),
      .Gained = Full(gained),
      .Lost = Full(lost),
      .Gains = {{"バトル", Full(ore.BattleOreReceived)},
                {"イベント", Full(ore.EventOreReceived)},
                {"編成ボーナス", Full(ore.PartyOreReceived)},
                {"レリック", Full(ore.RelicOreReceived)}},
      .Losses = {{"ショップ", Full(ore.ShopOreSpent)},
                 {"イベント", Full(ore.EventOreLost)},
                 {"敗北", Full(ore.DefeatOreLost)}},
      .Memories = IconsOf(db, phase.Memories),
      .Relics = RelicsByCategory(phase.Relics)};
  for (auto& character : phase.Characters) {
    ref<CharacterMaster> master = character->CharacterMasterId;
    results.Characters.push_back(
        IconOfStudent(*master, {.CharacterRarity = character->CharacterRarity, .Level = character->Level}));
  }
  // Published in one piece when complete, so the view does not see half a report.
  View = std::move(results);
  speaker = OneWhoStands(phase.Characters);
}

// Without a speaker nothing is played. Otherwise the voice depends on whether the search was
// completed, not on how much ore was won.
Task<> MazeResults::Speak() {
  if (speaker.empty()) co_return;
  co_await audio.PlayCharacterVoice(speaker, IsCompleted(*phase.Progress) ? CharacterSystemVoiceTypes::MazeSuccess
                                                                          : CharacterSystemVoiceTypes::MazeFailure);
}

Task<> MazeResults::OpenCharacters() { return Open(navigator, MazeCharacterDetailsArgs{phase.Characters}); }
Task<> MazeResults::OpenMemories() { return Open(navigator, MazeMemoryDetailsArgs{phase.Memories}); }
Task<> MazeResults::OpenRelics() { return Open(navigator, RelicDetailsArgs{phase.Relics}); }

Task<> MazeResults::Retrieve() {
  // A copy, so the reward shown in the window stays the amount that was checked here.
  auto lost = phase.OreReport->DefeatOreLost;
  // Checked again although the view has CanRetrieve, so a call with nothing lost ends in a warning
  // before the window opens.
  if (lost <= 0) co_return toast.ThrowWarning("消失した報酬はありません");
  constexpr auto Gems = GameConst::MazeRequiedGemToRetrieve;
  auto answer = co_await OpenMazeRetrieveWindow(
      navigator, {.HeadText = "以下のアイテムを使用して\n消失した報酬を回収することが出来ます",
                  .OkButtonText = "回収",
                  .Items = {{.Type = CurrencyTypes::Gem, .RequiredQuantity = Gems, .GemType = GemTypes::Free},
                            {.Type = CurrencyTypes::Gem, .RequiredQuantity = Gems, .GemType = GemTypes::Paid}},
                  .Reward = {IconOfOre(lost)}});
  // Paying posts the command and changes nothing here. The way to the shop posts none, so the ore
  // is not bought back by going there.
  switch (answer) {
    case CurrencyConsumptionWindowReturnTypes::Cancel: break;
    case CurrencyConsumptionWindowReturnTypes::UseCurrency: co_await maze.PostCommand(RetrieveCommand()); break;
    case CurrencyConsumptionWindowReturnTypes::Shop: co_await MoveTo(navigator, ShopArgs{}); break;
  }
}

// The report stays until the state that answers leads the controller to another place.
Task<> MazeResults::Next() { co_await maze.PostCommand(GoNextCommand()); }
