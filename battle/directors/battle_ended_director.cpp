/*
 * Leads from the last blow to the buttons of the result. Play stops what still runs, brings the
 * actors up to what was left out, lets the winners cheer and then shows the sheets in turn.
 * ShowLead, ShowDamage, ShowProgress and ShowRewards run through Attempt, so one that fails or
 * hangs is passed over. ShowLead chooses the actor whom ShowBackground and FigureOfLoser need, and
 * both read the outcome from the model, so these steps must keep their order.
 */
#include "battle/directors/battle_ended_director.h"

#include <algorithm>

#include <fmt/core.h>

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/character.h"
#include "api/records/ranking.h"
#include "api/records/tactic.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text_format.h"
#include "battle/directors/condition_director.h"
#include "battle/directors/look_ahead.h"
#include "battle/report/spoils.h"
#include "battle/tutorial/tutorial_overseer.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/school_tactical_exercise_service.h"

namespace {

// The answer's limit lies below that of a whole part: when the server is silent for 4 seconds,
// ShowDamage still has about 4 of its 8 left to show the sheet without a rank.
constexpr double LongestPart = 8, LongestAnswer = 4, TurnToWinnersSeconds = 0.4;
constexpr double LastBlowSeconds = 0.6, CheerSeconds = 1.2;  // a blow is felt before anybody cheers
constexpr std::string_view Unknown = "--";

}  // namespace

Task<> BattleEndedDirector::Play(one<BattleEndedEvent> event, Release) {
  skills.Stop();  // none takes the screen from the result
  ahead.Stop();
  hud.SetIntractability(false);
  hud.CloseDetails();
  // Comes before the winners are gathered, so that whoever fell in the events left out is already
  // marked as dead.
  conditions.CatchUp(processor.LeftOut());
  bool isVictory = event->Outcome == BattleOutcome::Victory;
  // A battle that was skipped before its entrance has nobody on view to cheer. The callback in
  // ShowBackground sets HasBegun for that case.
  if (*model.HasBegun) co_await ShowWinners(!isVictory);
  model.Outcome = event->Outcome;

  co_await Attempt(ShowLead(event->Outcome));
  model.BattlePlaybackSpeed = 1;
  ShowBackground();
  if (model.BattleType == BattleTypes::ScoreAttack) co_await Attempt(ShowDamage());
  if (isVictory) {
    if (model.BattleType == BattleTypes::Default) co_await Attempt(ShowProgress());
    hud.Result.ShowMvpDataView(model.MvpAttacker, model.MvpDefender, model.MvpHealer);
  }
  co_await Attempt(ShowRewards());
  // Emptied only after ShowRewards has read them.
  model.ReceivedRewards.clear();
  camera.DisablePostProcessing();
  audio.PlaySe(std::string(isVictory ? Constants::SoundEffectVictory : Constants::SoundEffectDefeat)).Forget();
  co_await Delay(0.5);
  hud.Result.ShowResultNavigation(event->Outcome, model.BattleType);
  tutorial.TryReplayResultTutorialMessages();
  model.EnableGameNotifications = true;
  hud.SetIntractability(true);
  co_await hud.UpdateActionQueue({});
}

Task<> BattleEndedDirector::Attempt(Task<> part) {
  try {
    // Unscaled time keeps the limit at 8 real seconds, whatever the speed of the battle. Running
    // over it and throwing both end here, and Play goes on with the next part.
    co_await EndsWithin(LongestPart, std::move(part), TimeKind::Unscaled);
  } catch (...) {
    Log::Exception(std::current_exception(), "a part of the battle's result is missing");
  }
}

/// They cheer on the field before the result covers it.
Task<> BattleEndedDirector::ShowWinners(bool areEnemies) {
  auto winners = actors.AcquireActors(areEnemies);
  // All get the same moment to cheer, 0.6 seconds from now, and turn round on their own meanwhile.
  // Play does not wait for them, only for the two delays here.
  for (auto& winner : winners) processor.Accompany(Cheer(winner, Loop::Main().Time() + LastBlowSeconds));
  co_await Delay(LastBlowSeconds);
  if (!winners.empty()) {
    effects.SetInvolved({});
    camera.ConfigureBlendCamera(TurnToWinnersSeconds);
    camera.TransitionTo(areEnemies ? CameraTypes::EnemyGroup : CameraTypes::PlayerGroup);
  }
  co_await Delay(CheerSeconds);
}

/// Whoever has stood with the back to the player turns round first, unless that would come too late.
Task<> BattleEndedDirector::Cheer(ActorPtr winner, double at) {
  // A null front means that there is no turning, and the winner cheers as it stands.
  auto front = ahead.IsOver() ? co_await actors.FrontOf(*winner) : nullptr;
  co_await Until([at] { return Loop::Main().Time() >= at; });
  // The model may have gone during the wait, so it is looked up again after each one before it is
  // touched.
  if (!winner->MecanimReference) co_return;
  if (front) {
    // Turning round exchanges the model, so the effects must let go of the old renderer and take
    // the new one under the same id.
    co_await actors.TurnRound(winner, front, [this, winner] {
      effects.RemoveActorRenderer(winner->Id.Value);
      effects.AddActorRenderer(winner->Id.Value, winner->Mecanim());
    });
    if (!winner->MecanimReference) co_return;
  }
  winner->Mecanim().SetTrigger(MecanimTriggers::VictoryIn);
}

/// The one who stands on the left, or anybody, has the last word.
Task<> BattleEndedDirector::ShowLead(BattleOutcome outcome) {
  lead = cockpits.TryAcquireScreenLeftCockpitActor();
  auto players = actors.AcquirePlayerActorsIncludingDead();
  // The dead count too, since after a defeat there may be nobody else. With no players at all lead
  // stays null, and the later steps allow for that.
  if (!lead && !players.empty()) lead = players[Random::Index(players.size())];
  bool isVictory = outcome == BattleOutcome::Victory;
  // Only a victory keeps the lead's cockpit, because the lead poses there before the result. After
  // a defeat all of them are cleared.
  cockpits.ClearCockpitViewData(isVictory ? lead : nullptr);
  if (isVictory) cockpits.ForceHideMinimizedCockpit();
  if (!lead) co_return;
  Say(lead, !isVictory                                     ? Voices::Defeat
            : model.BattleType == BattleTypes::ScoreAttack ? Voices::PracticeEnd
                                                           : Voices::Victory);
}

/// The stage shows who has won, and the result who has lost.
std::string BattleEndedDirector::FigureOfLoser() const {
  if (!lead || model.Outcome == BattleOutcome::Victory) return "";
  auto student = db.CharactersMaster.First([&](auto& one) { return one.AssetId == lead->AssetId; });
  // Without a row in the master data the actor's own asset id serves for the key.
  return AcquireCharacterStandSpineKey(student ? StandAssetIdOf(*student) : lead->AssetId);
}

void BattleEndedDirector::ShowBackground() {
  hud.SetIconsInIconGroupActive(!*model.EnabledCockpitView, true);
  hud.ChangeCockpitViewHudActive(false);
  cockpits.ClearPlaceholderStatuses();
  // The field is put away in this callback and not at once, which leaves it to the result view
  // when the stage, the placeholders and the HUD go.
  hud.Result.ShowResultBackground(model.Outcome, model.BattleType, FigureOfLoser(), [this] {
    stage.SetActive(false);
    cockpits.ClearPlacehodlers();
    cockpits.SetCockpitViewVisibility(false);
    cockpits.SetUpResultPose(model.Outcome == BattleOutcome::Victory ? lead : nullptr);
    hud.SetHudActive(false);
    hud.HideBossGauge();
    hud.Clear();
    model.HasBegun = true;  // now there is something to see, also of a battle that was left out before it began
  });
}

Task<std::string> BattleEndedDirector::RankText() {
  auto tactic = db.Tactics.First();
  if (!tactic) co_return std::string(Unknown);
  auto ranking = co_await api(PostApiTacticRankingGetData, tactic->TacticMasterId, false);
  if (!ranking) co_return std::string(Unknown);
  // An exact rank goes before a percentage. The percentage loses its fraction: 12.9 becomes
  // "TOP12%".
  if (ranking->Rank) co_return ToUiString(*ranking->Rank) + "位";
  if (ranking->Percent) co_return fmt::format("TOP{}%", static_cast<int>(*ranking->Percent));
  co_return std::string(Unknown);
}

Task<> BattleEndedDirector::ShowDamage() {
  // Stays "--" if the answer does not come in time, so the sheet can be shown either way.
  std::string rank(Unknown);
  auto ask = [&](this auto) -> Task<> { rank = co_await RankText(); };
  co_await EndsWithin(LongestAnswer, ask(), TimeKind::Unscaled);
  // The best starts at 0 and runs over the stored results of all stages. A record needs some
  // damage and at least the best: 500 against 500 counts, 0 against 0 does not.
  i64 damage = model.TotalDamageScore, best = 0;
  for (auto result : db.TacticStageResults) best = std::max(best, result->Damage);

  // Endless also stands for a quest without a row in the cycle. The percentage then stays "--",
  // and the last argument below is false.
  auto difficulty = ExerciseDifficulties::Endless;
  std::string percentage(Unknown);
  if (model.QuestMaster) {
    auto ofQuest = [&](auto& row) { return row.QuestMasterId == model.QuestMaster->Id; };
    if (auto cycle = db.TacticCycleQuestsMaster.First(ofQuest)) {
      difficulty = static_cast<ExerciseDifficulties>(cycle->Order);
      percentage = exercises.GetDamageRewardText(difficulty, db.TacticStageResults.First(ofQuest));
    }
  }
  co_await hud.Result.ShowResultDamageView(rank, ToUiString(damage, true), percentage, damage != 0 && damage >= best,
                                           difficulty != ExerciseDifficulties::Endless);
}

Task<> BattleEndedDirector::ShowProgress() {
  if (model.Mining) co_await hud.Result.ShowResultLevelProgress(mining.CreateLevelProgressArguments());
  if (model.User && model.RankMaster) {
    auto rank = model.User->PlayerRank;
    // The highest rank is the one with no row for rank + 1. It has no next level, so 0 goes out in
    // place of the points needed.
    bool isHighest = !db.PlayerRanksMaster.First([&](auto& next) { return next.Rank == rank + 1; });
    co_await hud.Result.ShowResultRankProgress(model.User->RankPoint, isHighest ? 0 : model.RankMaster->PointToLevelUp,
                                               rank);
  }
}

/// An exercise pays by damage, also to who has lost it.
Task<> BattleEndedDirector::ShowRewards() {
  if (!model.QuestMaster) co_return;
  std::vector<IconArgs> rewards;
  for (auto& [thing, ribbon] : SpoilsOf(db, *model.QuestMaster, model.ReceivedRewards)) {
    auto icon = icons.From(*thing, true).Args;
    if (!ribbon.empty()) icon.PartsArgs.push_back({.Type = IconPartTypes::Tasuki, .Name = std::string(ribbon)});
    auto quantity = thing->Quantity < 1 ? "" : ToUiString(thing->Quantity);
    icon.PartsArgs.push_back({.Type = IconPartTypes::LowerRightText, .Name = quantity});
    // The ribbon and the quantity were added by hand above, so the icon must not make parts of its
    // own as well. A quantity below 1 leaves its text empty.
    icon.DisableAutoGenerateParts = true;
    rewards.push_back(std::move(icon));
  }
  if (!rewards.empty()) co_await hud.Result.ShowRewardsView(std::move(rewards));
}
