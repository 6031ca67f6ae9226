/*
 * Builds the messages of each battle tutorial as plain data. The conditions at the top look at one
 * event and the battle model, the helpers below them fill in who speaks and where, and a builder
 * per tutorial joins both into a TutorialScript that ScriptOf hands out. TutorialOverseer walks
 * the events once and, at each place, takes the first insertion in the list whose condition holds,
 * then drops it. So a condition may match many events and still speak once, and the order of the
 * insertions decides who goes first. The conditions see the model as it stands during that walk,
 * not during the replay.
 */
#include "battle/tutorial/script.h"

namespace {

using enum TutorialHighlightTypes;
using Event = IBattleEngineEvent;
using Battle = BattleDataStorageModel;

// The overseer compares the speaker's id with the text "tips" to choose the tips style, so Tips
// has to stay equal to that literal; any other id is shown as a character.
constexpr auto Navigator = "n10001", Tips = "tips", Leader = "100201", Friend = "101201";

// ---- Places in the story

bool IsTurn(const Event& event, int number) {
  // As gives null for another kind of event, so those are never a turn, whatever the number.
  auto* turn = event.As<TurnStartedEvent>();
  return turn && turn->TurnNumber == number;
}
bool FirstTurn(const Event& event, const Battle&) { return IsTurn(event, 1); }
bool SecondTurn(const Event& event, const Battle&) { return IsTurn(event, 2); }
// Any start of a turn whose number is not 1. In the second battle it is used as a place before the
// event, so its message closes turn 1 rather than opening turn 2.
bool LaterTurn(const Event& event, const Battle&) { return event.As<TurnStartedEvent>() && !IsTurn(event, 1); }
// Matches every update of the order. It becomes the first one only because an insertion is removed
// once it has been used.
bool FirstOrder(const Event& event, const Battle&) { return event.As<ManeuverOrderUpdatedEvent>(); }

// Anything that is not passive counts as active here, whatever its type. A skill that the battle
// doesn't find gives false, as does a pawn of the other team.
bool IsPlayersActiveSkill(const one<PawnView>& pawn, const opt<SkillId>& id, const Battle& battle) {
  auto skill = battle.FindSkill(id);
  return pawn->Team == Teams::Player && skill && skill->Type != SkillTypes::Passive;
}
bool PreparesActiveSkill(const Event& event, const Battle& battle) {
  auto* prepares = event.As<PawnPreparesSkillEvent>();
  return prepares && IsPlayersActiveSkill(prepares->Pawn, prepares->SkillId, battle);
}
bool UsedActiveSkill(const Event& event, const Battle& battle) {
  auto* used = event.As<PawnUsedSkillEvent>();
  return used && IsPlayersActiveSkill(used->Pawn, used->SkillId, battle);
}
/// The passive skill that the second battle always shows.
bool UsedPassiveSkill(const Event& event, const Battle& battle) {
  // The id is compared only after the optional has been checked, and the battle must know the
  // skill as well. The place is the event that names the targets, not the one for a used skill.
  constexpr i64 Shown = 130006;
  auto* targeted = event.As<PawnsAreTargetedEvent>();
  return targeted && targeted->TargetedBy->Team == Teams::Player && targeted->SkillId &&
         targeted->SkillId->Value == Shown && battle.FindSkill(targeted->SkillId);
}
bool StudentHasNoPointsLeft(const Event& event, const Battle& battle) {
  auto* update = event.As<PawnResourcesUpdatedEvent>();
  // The pawn is looked up only when its AP are used up; otherwise null stands in and the condition
  // fails. PP play no part.
  auto pawn = update && update->Status->CurrentAp <= 0 ? battle.FindPawn(update->PawnId) : nullptr;
  // A pawn without a DataId passes as a student; one that has it must come from a character.
  return pawn && (!pawn->DataId || pawn->DataId->Source == PawnDataSources::Character);
}
bool HasFullGauge(const Event& event, const Battle&) {
  auto* update = event.As<PawnResourcesUpdatedEvent>();
  // Zero is excluded because a pawn without a gauge would otherwise look full: 0 of 0 fails, 100
  // of 100 passes, 99 of 100 fails.
  return update && update->Status->CurrentEp != 0 && update->Status->CurrentEp == update->Status->MaxEp;
}

// ---- Who says it

TutorialMessageData Says(const char* who, const char* message, TutorialHighlightTypes highLight = None) {
  // Fields that aren't named keep the defaults of TutorialMessageData; Explains and Asks overwrite
  // some of them afterwards.
  return {.Message = message, .CharacterAssetId = who, .HighLight = highLight};
}
TutorialMessageData Tip(const char* message, TutorialHighlightTypes highLight = None) {
  return Says(Tips, message, highLight);
}
/// Below the buttons.
TutorialMessageData Explains(const char* message, TutorialHighlightTypes highLight = None) {
  auto data = Says(Navigator, message, highLight);
  data.PositionType = NarrationPositionTypes::Bottom;
  return data;
}
/// Goes on when the player presses it.
TutorialMessageData Asks(const char* message, TutorialHighlightTypes button) {
  auto data = Explains(message, button);
  data.ArrowDirection = GuideArrowDirection::Upward;
  // Becomes DisableBackgroundButton of the guide step, so a press beside the button doesn't lead
  // on. TryTriggerNextMessage still does.
  data.DisableAutoContinuation = true;
  return data;
}

// The last two messages belong to no event: the overseer keeps them aside until
// TryReplayResultTutorialMessages is called.
TutorialScript First() {
  return {
      .Insertions = {{.CanBeInjectedAfter = FirstOrder,
                      .Messages = {Says(Leader, "ここは私から攻撃を仕掛けます！", ActorsOrderList)}},
                     {.CanBeInjectedAfter = SecondTurn,
                      .Messages = {Says(Leader, "よしっ…耐えられました！次の攻撃で倒れて……！")}}},
      .AfterTheResult = {Says(Leader, "ああ、さっきの人が倒れて……！　一度降りて、様子を見て来ます！"),
                         Says(Friend, "Yorriさん！MGから降りるのは危険ですわ…！")},
  };
}

// Several of these conditions look at the same kind of event. If one update of resources leaves a
// student without AP and also fills the gauge, the message listed first is placed there, and the
// other waits for a later update that meets its condition.
TutorialScript Second() {
  return {
      .Insertions = {{.CanBeInjectedAfter = FirstTurn,
                      .Messages = {Tip("<color=#fa3c8c>ー戦闘の流れについてー</color>\n"
                                       "戦闘内での行動順はキャラクターの行動速度で決まります")}},
                     {.CanBeInjectedAfter = PreparesActiveSkill,
                      .Messages = {Tip("行動順が回ってくると、そのキャラクターの\n"
                                       "<color=#ff1c0b>「アクティブスキル」</color>が発動します")}},
                     {.CanBeInjectedAfter = UsedActiveSkill,
                      .Messages = {Tip("<color=#ff1c0b>「アクティブスキル」</color>を発動すると\n"
                                       "<color=#ff1c0b>AP（アクティブポイント）</color>を消費します",
                                       PlayerActorIconFirstSlotAP)}},
                     {.CanBeInjectedAfter = UsedPassiveSkill,
                      .Messages = {Tip("<color=#0096ff>「パッシブスキル」</color>を発動すると\n"
                                       "<color=#0096ff>PP（パッシブポイント）</color>を消費します",
                                       PlayerActorIconSecondSlotPP),
                                   Tip("<color=#fa3c8c>「自身がアクティブスキルで攻撃する前」</color>などの\n"
                                       "特定条件に応じて<color=#0096ff>「パッシブスキル」</color>が発動します")}},
                     {.CanBeInjectedAfter = StudentHasNoPointsLeft,
                      .Messages = {Tip("<color=#fa3c8c>EXゲージ（エクストラゲージ）</color>はAP・PPを消費すると\n"
                                       "消費量に合わせてEXゲージが蓄積されていきます。",
                                       PlayerActorIconFirstSlotExtraSkillGauge)}},
                     {.CanBeInjectedBefore = LaterTurn,
                      .Messages = {Tip("全員のAP（アクティブポイント）が無くなると\n"
                                       "ターンが終了し、AP・PPを回復し次のターンへ移行します",
                                       PlayerActorIconFirstSlot)}},
                     {.CanBeInjectedAfter = HasFullGauge,
                      .Messages = {Tip(
                          "EXゲージ（エクストラゲージ）がたまると\n次の行動でエクストラスキルを発動します。",
                          PlayerActorIconFirstSlotExtraSkillGauge)}}},
  };
}

// It names no functions to explain, and a check over an empty list holds, so this script isn't
// held back by anything being locked.
TutorialScript MazeScript() {
  return {.Insertions = {{.CanBeInjectedAfter = FirstTurn,
                          .Messages = {Says(Navigator,
                                            "メイズ探索のスキップはクリアした事があるエリアのみです！\n"
                                            "道中でいろんな事が起きるので初めてのエリアは慎重にいきましょう？")}}}};
}

// Comes only once both functions are open; until then the events stay as they were. The same
// camera button is asked for twice, so the first press switches the view and the second one
// switches it back.
TutorialScript SpeedAndCameraChange() {
  return {
      .Explains = {UnlockFunctionTypes::BattleSpeed, UnlockFunctionTypes::BattleCameraViewChange},
      .Insertions = {{.CanBeInjectedAfter = FirstTurn,
                      .Messages = {Explains("マスター！速度変更機能が解放されましたよ！\n"
                                            "バトルテンポを速くしたい場合はここから変更できますよ！",
                                            SpeedButton),
                                   Asks("バトルを俯瞰して全体を見たい場合はここ！\n"
                                        "戦況を把握して次のバトルにいかしましょう！！\n"
                                        "試しに一度、切り替えてみましょう！",
                                        CameraChangeButton),
                                   Asks("どうですか？全体を見渡すこの光景！\n"
                                        "まさに指揮官って感じですね！もし元に戻す場合は\n"
                                        "もう一度ボタンを押して下さいね！",
                                        CameraChangeButton)}}},
  };
}

// The first and the last message wait for the same button, which opens the view and leaves it
// again. The two between them don't ask for a press of it, so the pilots stay in sight while they
// are read.
TutorialScript CockpitView() {
  return {
      .Explains = {UnlockFunctionTypes::BattleCokpitViewChange},
      .Insertions = {{.CanBeInjectedAfter = FirstTurn,
                      .Messages = {Asks("コックピットカメラモードが解放されましたね！\n"
                                        "なんと、頑張っている生徒達を見る事が出来るんです！\n"
                                        "早速見ていきましょう！",
                                        CockpitViewChangeButton),
                                   Explains("いかがでしょう！？\n"
                                            "操縦席のみんなの、がんばる顔が見られます！"),
                                   Explains("あ、でもバトルに余裕がある時だけにして下さいね…？\n"
                                            "何かあった時にボクが怒られちゃいそうなので！！"),
                                   Asks("お願いしますよマスター！\n"
                                        "元に戻しますから、あとはご自由にお願いしますね！！",
                                        CockpitViewChangeButton)}}},
  };
}

}  // namespace

TutorialScript ScriptOf(BattleTutorialTypes tutorial) {
  switch (tutorial) {
    // An empty script requires nothing and inserts nothing, so the events pass through unchanged.
    case BattleTutorialTypes::None: return {};
    case BattleTutorialTypes::First: return First();
    case BattleTutorialTypes::Second: return Second();
    case BattleTutorialTypes::Maze: return MazeScript();
    case BattleTutorialTypes::SpeedAndCameraChange: return SpeedAndCameraChange();
    case BattleTutorialTypes::CockpitView: return CockpitView();
  }
  // Reached only by a value that is none of the enumerators, for instance a number cast to the
  // type.
  return {};
}
