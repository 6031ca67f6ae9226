/*
 * Turns a lost battle into at most three suggestions, each with a title, a button label and the
 * screen to open. The entry point reads the outcome and the player's spawned pawns from the battle
 * events, then builds one search object over the battle data and the player's records. Two
 * constant tables pair texts with questions of that object: the first is asked in its written
 * order, the second in shuffled order to fill the places left. A question answers in three ways:
 * empty means no tip, a null pointer means a tip without arguments, and a real pointer carries the
 * arguments for the screen.
 */
#include "battle/report/defeat_tips.h"

#include <algorithm>
#include <optional>

#include <fmt/core.h>

#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/maze.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "base/log.h"
#include "base/text_format.h"
#include "battle/core/battle_data_storage_model.h"
#include "game_ui/character/character.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/home/home.h"
#include "game_ui/item_list/item_list.h"
#include "game_ui/level_link/level_link.h"
#include "game_ui/maze/maze.h"
#include "game_ui/school_level/school_level.h"
#include "game_ui/school_tactical_exercise/school_tactical_exercise.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/character_operating_system_service.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/module_service.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/price.h"
#include "game_ui/services/school_tactical_exercise_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/students/character_top.h"

using enum UnlockFunctionTypes;

/// Looks through one battle and what the player owns. Each question answers with the arguments of the screen where
/// something can be done about it, or with nothing when there is nothing to do.
class TipSearch {
 public:
  using Answer = std::optional<ArgsPtr>;

  // Reads MasterData without a check, so the caller must make sure that it is set.
  TipSearch(const DefeatTips& game, const BattleDataStorageModel& battle, std::vector<one<PawnView>> pawns)
      : game(game), battle(battle), pawns(std::move(pawns)) {
    for (auto& pawn : battle.MasterData->Pawns) {
      if (!pawn->DataId || pawn->DataId->Source != PawnDataSources::Character) continue;
      // Pawns without a character record are left out here, so every pointer in party can be
      // dereferenced later without a test. The order of MasterData->Pawns is kept and decides whom
      // Find meets first.
      if (auto character = game.db.Characters[pawn->DataId->Value]) party.push_back(character);
    }
  }

  // An empty maze table is enough for the tip; otherwise the badge service decides. After a battle
  // in the maze itself the tip stays away.
  Answer MazeRewards() const {
    return If(IsOpen(Maze) && !IsInMaze() && (game.db.Mazes.empty() || game.badges.CanReceiveMazeRewards()));
  }
  Answer TypeEquipment() const {
    if (!IsOpen(Maze) || IsInMaze()) return {};
    auto maze = game.db.Mazes.First();
    // Without a maze record there is no level to compare with, so the tip applies without a look
    // at the equipment.
    if (!maze) return nullptr;
    auto level = maze->MaxClearedLevelMasterId ? game.db.MazeLevelsMaster[*maze->MaxClearedLevelMasterId] : nullptr;
    // No cleared level leaves level null, and the && then ends the test before the lambda could
    // read it. Otherwise one piece that differs from the level's maximum is enough: with a maximum
    // of 5, levels 5, 5, 4 give the tip and 5, 5, 5 do not.
    return If(level && std::ranges::any_of(game.db.TypeEquipments, [&](auto equipment) {
                return equipment->Level != level->EquipmentMaxLevel;
              }));
  }
  // Applies while the available tries have not dropped below the maximum: with a maximum of 3, 3
  // left gives the tip and 2 left does not. Without a known maximum there is no tip.
  Answer Exercise() const {
    auto most = game.exercises.GetMaxTryCount();
    return If(most && IsOpen(Tactic) && game.exercises.GetAvailableTryCount() >= *most);
  }
  Answer LimitBreak() const {
    return Detail(RarityUp, CharacterDetailTabTypes::Info,
                  [&](auto& one) { return game.limitBreaks.CanLimitBreak(one); });
  }
  Answer LevelUp() const {
    // The enum name is qualified because inside this class a bare Detail means the member template
    // below. Affection, SchoolLevel and OverLimit need the same.
    return Detail(UnlockFunctionTypes::Detail, CharacterDetailTabTypes::Info,
                  [&](auto& one) { return game.limitBreaks.CanLevelUp(one); });
  }
  // Depends on LevelUp, so it can apply only if someone in the party can level up and that feature
  // is open. Both ends of the id range count, and the first item in stock settles it.
  Answer Containers() const {
    constexpr i64 first = 100001, last = 100006;
    if (!LevelUp()) return {};
    for (i64 item = first; item <= last; ++item) {
      if (StockOf(game.db, item) > 0) return nullptr;
    }
    return {};
  }
  Answer Skills() const {
    return Detail(SkillEnhance, CharacterDetailTabTypes::Skill,
                  [&](auto& one) { return game.skills.CanEnhanceCharacterSkill(one); });
  }
  Answer Modules() const {
    return Detail(Module, CharacterDetailTabTypes::Module,
                  [&](auto& one) { return game.modules.CanEnhanceModules(one); });
  }
  // Uses Find directly instead of Detail because this screen takes its own kind of arguments.
  Answer Affection() const {
    auto found =
        Find(UnlockFunctionTypes::Affection, [&](auto& one) { return game.badges.HasAffectionLevelUpBadge(one); });
    if (!found) return {};
    return std::make_shared<AffectionArgs>(AffectionArgs{.CharacterId = found->Id, .OrderedCharacterIds = PartyIds()});
  }
  Answer SchoolLevel() const {
    return If(IsOpen(UnlockFunctionTypes::SchoolLevel) && game.badges.CanLevelUpActuators());
  }
  // Only whether someone is found matters; the character is not passed on to the screen.
  Answer Link() const {
    return If(bool(Find(LevelLink, [&](auto& one) { return game.levelLink.CanBeAmplified(one); })));
  }
  Answer Gears() const {
    // Worked out once before the search, since it does not depend on the character. If it holds,
    // Detail picks the first of the party; with an empty party there is still no tip.
    bool hasGear = std::ranges::any_of(game.db.Items, [](auto item) {
      return item->Stock > 0 && item->ItemMasterId->Category == ItemCategories::GearCustom;
    });
    return Detail(GearCustom, CharacterDetailTabTypes::Module, [&](auto&) { return hasGear; });
  }
  Answer OperatingSystem() const {
    return Detail(SkillEnhance, CharacterDetailTabTypes::Skill,
                  [&](auto& one) { return game.operatingSystems.CanLevelUp(one); });
  }
  Answer OverLimit() const {
    return If(IsOpen(UnlockFunctionTypes::OverLimit) && game.levelLink.CanAmplifyOverLimit());
  }

  Answer Memories() const {
    auto slots = {PartyMemory1, PartyMemory2, PartyMemory3, PartyMemory4, PartyMemory5, PartyMemory6};
    auto open = std::ranges::count_if(slots, [&](auto slot) { return IsOpen(slot); });
    // Compares the memories brought along with the number of open slots: 3 memories with 4 open
    // slots give the tip, 4 with 4 do not. std::ssize keeps both sides signed.
    return If(std::ssize(battle.MasterData->Memories) < open);
  }
  /// The bonus for members of one attribute or team.
  Answer PartyBonus() const {
    auto bonus =
        game.db.PartyBonusesMaster.First([](auto& bonus) { return bonus.Type == PartyBonusTypes::AttributeOrTeam; });
    if (!bonus) return {};
    std::vector<i64> masters;
    for (auto& character : party) masters.push_back(character->CharacterMasterId);
    auto earned = game.partyBuffs.Retrieve(masters, false).AttributeOrTeamBuffDetailMasterId;
    // Holds if the earned detail is not one of this bonus's own. With nothing earned, no detail
    // can match, so the tip applies.
    return If(std::ranges::none_of(game.db.PartyBonusDetailsMaster.GetByPartyBonusMasterId[bonus->Id],
                                   [&](auto& detail) { return earned && detail->Id == *earned; }));
  }
  Answer Attributes() const { return If(battle.IsPlayerTeamHasAttributesAdvantages()); }
  Answer Positions() const {
    return If(std::ranges::any_of(pawns, [&](auto& pawn) { return IsMisplaced(*pawn); }));
  }

  // This and the next two hold unconditionally, so the general table can fill all three places
  // even when no other rule applies.
  Answer CharacterList() const { return nullptr; }
  Answer Home() const { return nullptr; }
  Answer Exchange() const { return nullptr; }
  Answer AnyMaze() const { return If(IsOpen(Maze)); }

 private:
  // Answer(nullptr) is an optional that holds a null pointer, which counts as a yes; Answer() is
  // empty and counts as a no.
  static Answer If(bool holds) { return holds ? Answer(nullptr) : Answer(); }
  bool IsOpen(UnlockFunctionTypes function) const { return game.functions.CanAccess(function); }
  bool IsInMaze() const { return battle.BattleType == BattleTypes::Maze; }

  /// The first of the party for whom it holds, where the feature is open.
  template <class Condition>
  one<Character> Find(UnlockFunctionTypes function, Condition holds) const {
    // Asked before the condition, so the services are not questioned about a feature that is still
    // locked.
    if (!IsOpen(function)) return {};
    auto found = std::ranges::find_if(party, [&](auto& character) { return holds(*character); });
    return found == party.end() ? one<Character>() : *found;
  }
  // Opens the detail screen on the first match, at the given tab, and hands over the ids of the
  // whole party in their order.
  template <class Condition>
  Answer Detail(UnlockFunctionTypes function, CharacterDetailTabTypes tab, Condition holds) const {
    auto found = Find(function, holds);
    if (!found) return {};
    return std::make_shared<CharacterDetailArgs>(CharacterDetailArgs{
        .CharacterId = found->Id, .Bgm = game.bgm.GetHomeBgmArgs(), .TabType = tab, .OrderedCharacterIds = PartyIds()});
  }
  std::vector<i64> PartyIds() const {
    std::vector<i64> ids;
    for (auto& character : party) ids.push_back(character->Id);
    return ids;
  }
  // The line comes from the spawned pawn, the character from the battle's own view of the same id.
  // Pawns that are not characters, or have no record, are never misplaced.
  bool IsMisplaced(const PawnView& pawn) const {
    auto view = battle.FindPawn(pawn.Id);
    if (!view || !view->DataId || view->DataId->Source != PawnDataSources::Character) return false;
    auto character = game.db.Characters[view->DataId->Value];
    // A Back character on the Front line is misplaced, and so is a Front character on any other
    // line. Other position types fit everywhere.
    auto misfit =
        pawn.Location->Line == FormationLines::Front ? CharacterPositionTypes::Back : CharacterPositionTypes::Front;
    return character && character->CharacterMasterId->PositionType == misfit;
  }

  // Both references are borrowed, so a search must not outlive the call that made it. DefeatTips
  // names this class as a friend, which opens its private services; moved into the unnamed
  // namespace, it would be another class without that access.
  const DefeatTips& game;
  const BattleDataStorageModel& battle;
  std::vector<one<PawnView>> pawns;  // of the player's side
  std::vector<one<Character>> party;
};

namespace {

struct Rule {
  // A pointer to a const member of TipSearch, so the tables can be constants and the search object
  // is supplied only when a rule is asked.
  TipSearch::Answer (TipSearch::*Applies)() const;
  const char* Title;
  // A rule may leave both empty and is then advice only. A label with an empty view leads home.
  const char *ButtonLabel = "", *View = "";
};

constexpr auto ToMaze = "メイズ探索へ", ToDetail = "生徒詳細へ";
constexpr auto MazeView = MazeArgs::Page, DetailView = CharacterDetailArgs::Page;

/// What matters most comes first.
constexpr Rule Rules[] = {
    {&TipSearch::MazeRewards, "メイズ探索のデイリー報酬を受け取ろう！", ToMaze, MazeView},
    {&TipSearch::TypeEquipment, "メイズ探索でタイプ別装備を強化しよう！", ToMaze, MazeView},
    {&TipSearch::Exercise, "戦術演習でモジュール強化素材を獲得しよう！", "戦術演習へ",
     SchoolTacticalExerciseArgs::Page},
    {&TipSearch::LimitBreak, "生徒を限界突破させよう！", ToDetail, DetailView},
    {&TipSearch::LevelUp, "生徒をレベルアップさせよう！", ToDetail, DetailView},
    {&TipSearch::Containers, "コンテナを使用して強化アイテムを獲得しよう！", "アイテム一覧へ", ItemListArgs::Page},
    {&TipSearch::Skills, "生徒のスキルを強化しよう！", ToDetail, DetailView},
    {&TipSearch::Modules, "生徒のモジュールを強化しよう！", ToDetail, DetailView},
    {&TipSearch::Affection, "生徒の親愛度を深めてみよう！", ToDetail, AffectionArgs::Page},
    {&TipSearch::SchoolLevel, "学園レベルをレベルアップさせよう！", "学園レベル", SchoolLevelArgs::Page},
    {&TipSearch::Link, "他の生徒もレベルリンクにセットしてみよう！", "レベルリンクへ", LevelLinkArgs::Page},
    {&TipSearch::Gears, "ギアカスタムをやってみよう！", ToDetail, DetailView},
    {&TipSearch::OperatingSystem, "OSを強化してみよう！", ToDetail, DetailView},
    {&TipSearch::OverLimit, "オーバーリミットを強化しよう！", "レベルリンクへ", LevelLinkArgs::Page},
    {&TipSearch::Memories, "メモリーをセットする事でパーティーを強化できます！"},
    {&TipSearch::PartyBonus,
     "属性を合わせて編成ボーナスを発動させよう！\n同じ属性の生徒を3名以上編成することで発動する！"},
    {&TipSearch::Attributes, "敵の属性に有利な属性の生徒を編成しよう！"},
    {&TipSearch::Positions, "生徒の配置を変更してみよう！\nポジション適性が合わないとステータスがダウンしてしまう！"},
};
/// Three of these follow, whichever.
constexpr Rule General[] = {
    {&TipSearch::CharacterList, "レベルアップ素材が余ってませんか？\nレベルアップが出来ないか確認してみましょう！",
     "生徒一覧へ", CharacterListArgs::Page},
    {&TipSearch::Home, "採掘報酬を受取ろう！\n報酬にはキャラクター強化アイテムが含まれます！", "ホームへ"},
    {&TipSearch::Exchange, "交換所にいってみよう！\n強化に必要なアイテムが残っていませんか？", "交換所へ",
     ExchangeArgs::Page},
    {&TipSearch::AnyMaze, "タイプ別装備は強化していますか？\nスキルレベル強化素材もメイズ探索で獲得できます！", ToMaze,
     MazeView},
};
constexpr std::size_t Shown = 3;

void LogTips(const std::vector<DefeatTip>& tips) {
  for (std::size_t i = 0; i < tips.size(); ++i) {
    // A copy, because the line breaks are taken out to keep each tip on one line of the log.
    auto title = tips[i].Title;
    std::erase(title, '\n');
    Log::Info(fmt::format("Tip({}): {} Button: {}", i, title, tips[i].ButtonLabel));
  }
}

}  // namespace

std::vector<DefeatTip> DefeatTips::Create(const BattleDataStorageModel& battle,
                                          const std::vector<IBattleEngineEvent>& events) const {
  // Stands if the events hold no BattleEndedEvent, so such a battle gets tips too. If there are
  // several, the last one counts.
  auto outcome = BattleOutcome::Defeat;
  std::vector<one<PawnView>> pawns;
  for (auto& event : events) {
    if (auto* ended = event.As<BattleEndedEvent>()) outcome = ended->Outcome;
    auto* spawned = event.As<PawnSpawnedEvent>();
    if (spawned && spawned->Pawn->Team == Teams::Player) pawns.push_back(spawned->Pawn);
  }
  std::vector<DefeatTip> tips;
  // Must come before the search is built, whose constructor reads MasterData.
  if (outcome == BattleOutcome::Victory || !battle.MasterData) return tips;

  TipSearch search(*this, battle, std::move(pawns));
  auto tryAdd = [&](const Rule& rule) {
    // Once the list is full, the remaining rules are not even asked, which spares their lookups.
    if (tips.size() == Shown) return;
    // Each rule has its own try, so one that throws is logged and skipped while the others still
    // get their turn.
    try {
      auto args = (search.*rule.Applies)();
      // Tests the optional, not the pointer inside: a null pointer still adds a tip, with null
      // arguments.
      if (args) tips.push_back({rule.Title, rule.ButtonLabel, rule.View, *args});
    } catch (const std::exception& reason) {
      Log::Error("Error while creating tips: " + std::string(reason.what()));
    }
  };
  for (auto& rule : Rules) tryAdd(rule);
  // Shuffles a copy, as the table is constant. If two rules above applied, one general tip
  // follows; if none did, three do, and a closed maze only passes its place on to the next entry.
  for (auto& rule : Shuffle(std::vector(std::begin(General), std::end(General)))) tryAdd(rule);
  if (battle.DebugMode) LogTips(tips);
  return tips;
}

Task<> DefeatTips::Follow(DefeatTip tip) const {
  // Only the view decides, not the label: a tip that is advice only would also lead home if it
  // were followed.
  return *tip.View ? navigator.MoveToComponent(tip.View, tip.Args) : MoveToHome(navigator);
}
