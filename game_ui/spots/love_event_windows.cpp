/*
 * Leads the player through an outing with a student: choosing one, confirming, and seeing how it
 * went. `Outings::Begin` opens the confirmation and acts on the plan it returns, either skipping
 * through the server or moving to the story. The selector and the result are windows of their own
 * that `Begin` does not open. The controllers read the player's data from the memory database and
 * fill a view once in `Show`; after that only small switches change.
 */
#include "game_ui/spots/love_event_windows.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/character.h"
#include "api/records/spot.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "engine/sound.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/spots/love_event_result.h"
#include "game_ui/spots/spot_rules.h"
#include "ui_framework/views.h"

// True only if the outing was skipped and the server accepted it. Turning back, a failure and a
// story that is played all give false, so the caller cannot tell these apart.
Task<bool> Outings::Begin(i64 spotCharacterId) {
  auto plan = co_await Open(navigator, LoveEventConfirmArgs{spotCharacterId});
  // Looked up after the window has closed, so it reflects the data at the moment of acting.
  auto character = db.SpotCharacters[spotCharacterId];
  if (plan == OutingPlans::None || !character) co_return false;
  auto master = character->SpotCharacterMasterId;
  // The request names the master, not the player's `spotCharacterId`.
  if (plan == OutingPlans::Skip) co_return !HasFailed(toast, co_await api(PostApiSpotSkip, i64(master)));

  auto episode = db.EpisodesMaster.Naming(master).First();
  if (!episode) {
    toast.ThrowWarning("エピソードが見つかりませんでした");
    co_return false;
  }
  // What she thinks of it is told after the story, which then turns them on.
  notifications.TurnOff();
  // If the story cannot be entered, nothing later would turn the notifications on again, so it
  // happens here.
  if (!co_await episodes.MoveToScenario(episode->Id)) notifications.TurnOn();
  co_return false;
}

namespace {

/// A student as on a poster.
struct LoveEventCard {
  std::string Name, BaseName, Picture;
  FIELDS(Name, BaseName, Picture)
};
// Follows the references to the master and its base without checks, so both must exist.
LoveEventCard CardOf(const CharacterMaster& master) {
  return {.Name = master.Name,
          .BaseName = master.CharacterBaseMasterId->Name,
          .Picture = AcquireCharacterVerticalIllustAssetKey(master.AssetId)};
}

// ---- With whom?

class SelectorController : public ModalController<opt<i64>> {
  IMemoryDB& db = Given();

 public:
  void Show(const LoveEventSelectorArgs& args) {
    Frame = ClosingFrame("だれと出かける？");
    // Kept in the order of the cards, because a card has no id and `Select` gets only its place.
    ids = args.SpotCharacterIds;
    std::vector<LoveEventCard> cards;
    for (auto id : ids) cards.push_back(CardOf(*db.SpotCharacters[id]->SpotCharacterMasterId->CharacterMasterId));
    Cards = std::move(cards);
  }
  void Select(std::size_t place) {
    // A place outside the list is ignored and the window stays open.
    if (place < ids.size()) Close(ids[place]);
  }
  Property<std::vector<LoveEventCard>> Cards;
  FIELDS_OF(ModalController, Cards)
  ACTIONS_OF(ModalController, Select)

 private:
  std::vector<i64> ids;
};

// ---- Shall it be?

struct OutingView {
  IconArgs Icon;
  std::string Name, BaseName, InfoText, Before, After;
  bool CanExecute{}, IsSkipEnabled{};
  FIELDS(Icon, Name, BaseName, InfoText, Before, After, CanExecute, IsSkipEnabled)
};

class ConfirmController : public ModalController<OutingPlans> {
  IBadgeService& badges = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const LoveEventConfirmArgs& args) {
    Frame = QuestionFrame("おでかけ", "決定");
    auto met = db.SpotCharacters[args.SpotCharacterId];
    auto master = met->SpotCharacterMasterId->CharacterMasterId;
    // The record met at the spot leads to the master; the closeness belongs to the player's own
    // character, which is found through that master.
    auto character = db.Characters.First([&](auto& own) { return own.CharacterMasterId == master; });
    bool knowsAll = KnowsAllOf(master);
    bool isClosest = badges.IsMaxAffectionLevel(*character);
    OutingView outing{.Icon = IconOfSpotCharacter(db, *met, MeetupFrame(db, *met)),
                      .Name = master->Name,
                      .BaseName = master->CharacterBaseMasterId->Name,
                      .InfoText = "選択した生徒とおでかけしますか？",
                      .IsSkipEnabled = knowsAll};
    // The icon is shown without the additional parts that its builder may have put on it.
    outing.Icon.PartsArgs.clear();
    if (isClosest) {
      outing.InfoText +=
          "\n<size=30>" + Colored(UiColor::RedRyb, "※この生徒はこれ以上親愛度が上がりません") + "</size>";
    }
    // With somebody who has nothing new to tell, and could not be closer, time does not count.
    auto before = OutingsLeft(db);
    // With 3 left, 2 remain. With 0 left the result is -1, which is shown in red and forbids the
    // outing, unless it costs nothing: then 0 stays 0 and is allowed.
    auto after = knowsAll && isClosest ? before : before - 1;
    outing.CanExecute = after >= 0;
    outing.Before = std::to_string(before);
    outing.After = Colored(after < 0 ? UiColor::RedRyb : UiColor::Turquoise, std::to_string(after));
    Model = std::move(outing);
    ShouldSkip = false;
  }
  // Turning back is handled first, so it works with no outings left. A refused OK only warns and
  // leaves the window open.
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) return Close(OutingPlans::None);
    if (!Model->CanExecute) return toast.ThrowWarning("本日の残り回数が0のためおでかけできません");
    Close(ShouldSkip.Value() ? OutingPlans::Skip : OutingPlans::Play);
  }
  // The switch can be turned on only when every episode is known, so `Press` need not check this
  // again before it returns `Skip`.
  void ToggleShouldSkip() {
    if (!Model->IsSkipEnabled) {
      return toast.ThrowWarning("このキャラクターのエピソードをすべて既読後にスキップ可能になります");
    }
    ShouldSkip = !ShouldSkip.Value();
  }
  Property<OutingView> Model;
  Property<bool> ShouldSkip;
  FIELDS_OF(ModalController, Model, ShouldSkip)
  ACTIONS_OF(ModalController, ToggleShouldSkip)

 private:
  /// Whether the player has heard all that she tells, wherever they meet.
  bool KnowsAllOf(ref<CharacterMaster> master) const {
    // Covers all spots of the student, not just the present one. A single episode without a record
    // of the player makes it false; a student without episodes counts as known.
    for (auto& place : db.SpotCharactersMaster.Naming(master)) {
      for (auto& episode : db.EpisodesMaster.Naming(place)) {
        if (db.Episodes.Naming(episode).empty()) return false;
      }
    }
    return true;
  }
};

// ---- How it went

struct OutingResult {
  LoveEventCard Card;
  std::string Figure;  // she is glad with the player
  std::string Level, Point;
  bool IsPerfect{}, IsAtLimit{};
  std::vector<AffectionStep> Steps;
  FIELDS(Card, Figure, Level, Point, IsPerfect, IsAtLimit, Steps)
};

class ResultController : public Controller<> {
  IMemoryDB& db = Given();

 public:
  void Show(const LoveEventResultWindowArgs& args) {
    auto character = db.Characters[args.CharacterId];
    // `CurrentPoint` is read from the player's character, while the levels and the added points
    // come from the arguments.
    AffectionRise rise{.AddedPoint = args.AddedPoint, .CurrentPoint = character->AffectionLevelPoint};
    // Both ends count: a rise from 3 to 5 asks for levels 3, 4 and 5. The maximum makes sure that
    // the starting level is looked up even if `AfterLevel` is lower.
    for (auto level = args.BeforeLevel; level <= std::max(args.BeforeLevel, args.AfterLevel); ++level) {
      auto step = db.CharacterAffectionLevelsMaster.GetByAffectionLevel[level];
      rise.PointsToLevelUp.push_back(step->PointToLevelUp);
      if (!step) break;
    }
    OutingResult result{.Card = CardOf(*character->CharacterMasterId),
                        .Figure = AcquireCharacterStandSpineKey(StandAssetIdOf(*character->CharacterMasterId)),
                        .Level = fmt::format("<size=40>親愛度 Lv.</size> <size=75>{}</size>", args.BeforeLevel),
                        .Point = fmt::format("<sprite name={}>親愛度 +{}<sprite name={}>", TextSpriteName::WingPinkLeft,
                                             args.AddedPoint, TextSpriteName::WingPinkRight),
                        .IsPerfect = args.IsSelectSuccess,
                        .IsAtLimit = args.AfterLevel >= args.MaxLevel,
                        .Steps = StepsOf(rise)};
    // Without a rise only the old level is shown. From 3 to 4, the arrows and a coloured 4 follow
    // it.
    if (args.BeforeLevel < args.AfterLevel) {
      result.Level += fmt::format("    {}    <color={}><size=75>{}</size></color>",
                                  RichTextSnippet::OrangeRightArrows(), UiColor::TropicalOrange, args.AfterLevel);
    }
    Model = std::move(result);
  }
  // Kept apart from `Show`, so that filling the window does not yet start the effect or its sound.
  void Complete() {
    PlayEffect = true;
    Sound::Cues()(AudioSoundEffectTypes::DateDone);
  }
  Property<OutingResult> Model;
  Property<bool> PlayEffect;
  FIELDS(Model, PlayEffect)
  ACTIONS(Close)
};

// Links the window's completion step to the controller, which starts effect and sound together
// there.
struct ResultComponent : WindowComponent<ResultController, LoveEventResultWindowArgs> {
  Task<> ProcessOnComplete() override {
    GetController().Complete();
    co_return;
  }
};

}  // namespace

// The result is registered through its component, since `Complete` is called from the override
// there; the other two windows need no more than their controllers.
void RegisterOutingWindows(Scope& root) {
  AddWindow<SelectorController, LoveEventSelectorArgs>(root, "game_ui/spots/LoveEventSelectorWindow.qml");
  AddWindow<ConfirmController, LoveEventConfirmArgs>(root, "game_ui/spots/LoveEventConfirmWindow.qml",
                                                     {.SpotCharacterId = 1});
  AddView<ResultComponent>(root, "game_ui/spots/LoveEventResultWindow.qml",
                           {.CharacterId = 1, .BeforeLevel = 1, .AfterLevel = 1, .MaxLevel = 10, .AddedPoint = 5});
}
