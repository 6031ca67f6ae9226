/*
 * Tells whether a guide for a tutorial stage or for an unlocked function may speak at a given
 * point of the game. Both overloads of IsExpectedAt go through one search in one fixed table, each
 * with its own list of the row. A refusal is logged and answered with false, never thrown, and the
 * log alone tells an unknown point from a known one with the wrong guide.
 */
#include "game_ui/tutorial_guide/performance_at.h"

#include <algorithm>
#include <vector>

#include <fmt/format.h>

#include "base/log.h"

namespace {

// One row of the table. An empty list means that no guide of that kind is expected at the point,
// not that any is. PerformAt only views its text, so the characters must live as long as the
// static table does.
struct Expected {
  std::string_view PerformAt;
  std::vector<TutorialStageTypes> Stages;
  std::vector<UnlockFunctionTypes> Functions;
};

using Stage = TutorialStageTypes;
using Function = UnlockFunctionTypes;

// Built at the first call and kept until the program ends, so callers get a reference and may hold
// iterators into it.
const std::vector<Expected>& PeformAtToExpecteds() {
  using namespace GuidePerformanceAt;
  // Columns are the point, its stages, its functions. A bare name is a point and a qualified one a
  // guide, so Gacha and Stage::Gacha can share a row. The order within a list doesn't matter, but
  // a point needs a single row: the search stops at the first, and guides listed in a second one
  // would be refused.
  static const std::vector<Expected> all = {
      {TitleGameStart, {Stage::Birthday}, {}},
      {TitleEnd,
       {Stage::Episode0_1, Stage::Episode0_2, Stage::BattleExSkill, Stage::Episode0_3, Stage::BattlePositionChange,
        Stage::Episode0_4, Stage::Episode0_5, Stage::Gacha, Stage::Episode0_6, Stage::ChapterRelease,
        Stage::AffectionIntro, Stage::AffectionEnhance, Stage::AffectionTweety, Stage::EpisodeYorri,
        Stage::AffectionTalk},
       {}},
      {HeaderOpenMenu, {Stage::MiningIntro, Stage::Gacha, Stage::AffectionIntro}, {}},
      {HeaderGuide,
       {Stage::MiningIntro, Stage::ShopLimitedPoduct, Stage::Gacha, Stage::AffectionIntro, Stage::AffectionTalk},
       {}},
      {HomeStart, {Stage::AffectionTalk}, {}},
      {MainQuest,
       {Stage::MiningIntro, Stage::Episode0_2, Stage::BattleExSkill, Stage::Episode0_3, Stage::BattlePositionChange,
        Stage::Episode0_4, Stage::Episode0_5, Stage::Gacha, Stage::Episode0_6},
       {}},
      {MainQuestCompleteShowHeader, {Stage::ChapterRelease, Stage::AffectionIntro}, {}},
      {ScenarioFlipFrame, {Stage::Episode0_4}, {}},
      {ScenarioEnd,
       {Stage::Episode0_1, Stage::Episode0_2, Stage::Episode0_3, Stage::Episode0_4, Stage::Episode0_5,
        Stage::Episode0_6, Stage::EpisodeYorri},
       {}},
      {Gacha, {Stage::Gacha}, {}},
      {GameNotificationOpenTweety, {Stage::AffectionTweety}, {}},
      {GameNotificationOpenEpisode, {Stage::EpisodeYorri}, {}},
      {Maze, {}, {Function::Maze}},
      {MazeTuneUpStore, {Stage::TuneUp}, {}},
      {BattleSimulator, {Stage::BattleSimulate}, {Function::BattleSimulator}},
      {Tactic, {Stage::SchoolTactic}, {Function::Tactic}},
      {QuestPreparation,
       {Stage::CharaDetailLongTap, Stage::MemorySet, Stage::QuserPreparation, Stage::BattleExSkill,
        Stage::BattlePositionChange},
       {Function::QuestPreparation}},
      {QuestPreparationCompleteRole, {Stage::BattlePositionChange}, {}},
      {QuestPreparationPositionChangeEnd, {Stage::BattlePositionChange}, {}},
      {QuestPreparationAutoEnd, {Stage::QuserPreparation}, {}},
      {QuestPreparationCompleteCharacterLongTap, {Stage::CharaDetailLongTap}, {}},
      {QuestPreparationCompleteMemoryUnlock, {Stage::MemorySet}, {}},
      {AutoParty, {Stage::QuserPreparation}, {}},
      {MemoryOrganization, {Stage::MemorySet}, {}},
      {MemoryOrganizationSelectMemory, {Stage::MemorySet}, {}},
      {SchoolLevel, {Stage::SchoolLevel}, {Function::SchoolLevel}},
      {Mining, {Stage::Mining}, {}},
      {MiningCompleteSkip, {Stage::Mining}, {}},
      {ShopLimitedTime, {Stage::ShopLimitedPoduct}, {}},
      {ShopLimitedTimeCompletePurcase, {Stage::ShopLimitedPoduct}, {}},
      {Vip, {}, {Function::VipRank}},
      {CharacterTop, {Stage::AffectionIntro}, {}},
      {CharacterList, {Stage::AffectionIntro}, {}},
      {CharacterDetail, {Stage::Module}, {}},
      {CharacterDetailInfoProfile, {Stage::CharaDetailFeature, Stage::LevelUp, Stage::LimitBreak}, {}},
      {CharacterLimitBreak, {Stage::LimitBreak}, {}},
      {CharacterSkill, {Stage::Skill}, {}},
      {CharacterModule, {Stage::Module}, {}},
      {CharacterModuleEnhance, {Stage::Module}, {}},
      {CharacterCompleteModuleEnhance, {Stage::Module}, {}},
      {CharacterDetailWindow, {Stage::CharaDetailLongTap}, {}},
      {CharacterCompleteLevelUp, {Stage::LevelUp, Stage::LimitBreak}, {}},
      {CharacterAttribute, {Stage::CharaDetailFeature}, {}},
      {CharacterCompleteAttribute, {Stage::CharaDetailFeature}, {}},
      {CharacterType, {Stage::CharaDetailFeature}, {}},
      {CharacterCompleteType, {Stage::CharaDetailFeature}, {}},
      {CharacterRole, {Stage::BattlePositionChange, Stage::CharaDetailFeature}, {}},
      {CharacterCompleteRole, {Stage::CharaDetailFeature}, {}},
      {CharacterAppropriate, {Stage::CharaDetailFeature}, {}},
      {Affection,
       {Stage::AffectionIntro, Stage::AffectionEnhance, Stage::EpisodeYorri, Stage::AffectionTalk},
       {Function::Affection}},
      {Spot, {}, {Function::Spot}},
      {SpotCharacterSelection, {}, {Function::Spot}},
      {LevelLink, {Stage::LevelLink}, {Function::LevelLink}},
      {OverLimit, {Stage::OverLimit}, {Function::OverLimit}},
      {SevenDaysMission, {Stage::BeginnerMissions}, {}},
      {Circle, {Stage::Circle}, {Function::Circle}},
      {CircleJoined, {Stage::CircleJoined}, {Function::Circle}},
      {CircleSupportInformation, {Stage::CircleJoined}, {Function::Circle}},
      {CircleCompleteSupportInformation, {Stage::CircleJoined}, {Function::Circle}},
      {CircleBattleTop, {Stage::CircleBattle}, {}},
      {CircleBattleLocation, {Stage::CircleBattle}, {}},
      {CircleBattleSelectDifficulty, {Stage::CircleBattle}, {}},
      {CircleBattleCompleteSelectDifficulty, {Stage::CircleBattle}, {}},
      {ChallengeEventQuest, {Stage::Challenge}, {}},
      {NewChapterEvent, {Stage::NewStory}, {}},
  };
  return all;
}

// The member pointer picks the column. T is deduced from both the list and the guide, so asking
// for a stage among the functions doesn't compile.
template <class T>
bool IsExpected(std::string_view performAt, std::vector<T> Expected::* list, T guide, std::string_view what) {
  auto& all = PeformAtToExpecteds();
  // Compares the text itself, exactly and with case, not the address of the constant.
  auto point = std::ranges::find(all, performAt, &Expected::PerformAt);
  // Must come before the row is read, since the end iterator points at none.
  if (point == all.end()) {
    Log::Error(fmt::format("unexpected peformAt {}", performAt));
    return false;
  }
  // HomeStart lists only Stage::AffectionTalk: that stage counts 1 and passes, while Stage::Gacha
  // counts 0 and goes on to the error.
  if (std::ranges::count((*point).*list, guide) > 0) return true;
  // The argument {0} is used twice, the second time with Type right behind it. So "tutorialStage"
  // gives the label tutorialStageType, and callers pass the word without that ending.
  Log::Error(
      fmt::format("unexpected peformAt and {0} pair performAt:{1} {0}Type:{2}", what, performAt, name_of(guide)));
  return false;
}

}  // namespace

// Looks at the stages alone: at Spot, whose row names just a function, every stage is refused.
bool IsExpectedAt(std::string_view performAt, TutorialStageTypes stage) {
  return IsExpected(performAt, &Expected::Stages, stage, "tutorialStage");
}
// The counterpart for functions, chosen by the type of the argument. Function::Circle passes at
// CircleJoined, but not at CircleBattleTop, where the list of functions is empty.
bool IsExpectedAt(std::string_view performAt, UnlockFunctionTypes function) {
  return IsExpected(performAt, &Expected::Functions, function, "unlockFunction");
}
