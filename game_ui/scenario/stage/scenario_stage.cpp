/*
 * Fades characters, cockpit panels, an item, effects and a title in and out, one frame at a time.
 * Characters are kept by role in cast and reused when the role comes back, while speakers points
 * at whoever holds each place now; Light and Speak work from the latter. Show puts a character on
 * stage and, for a newcomer, also starts AwaitLost, which can replace her figure later. Much of
 * this state changes while tasks wait, so the order of steps around a co_await matters.
 */
#include "game_ui/scenario/stage/scenario_stage.h"

#include <algorithm>

#include "assets/keys.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/motion/moves.h"

namespace {

constexpr Color Shade{0.74, 0.77, 0.88, 1};
constexpr double LightSeconds = 0.25;

// Speaker numbers below this one are indices into speakers; from here on they count the panels, so
// Cockpit1 is cockpit[0].
constexpr int FirstCockpit = static_cast<int>(SpeakerTypes::Cockpit1);

FigureKinds KindOf(bool isBack) { return isBack ? FigureKinds::AdventureBack : FigureKinds::Adventure; }

}  // namespace

// ---- Coming and going

Task<> ScenarioStage::Hide(const ScenarioFrameViewModel& frame) {
  std::vector<Task<>> going;
  // Compares whole roles, not just the asset: someone who changes her position or turns her back
  // fades out as one character and comes in as another.
  auto stays = [&](const Role& role) {
    return std::ranges::any_of(frame.Characters, [&](auto& next) { return RoleOf(next) == role; });
  };
  for (auto& [role, character] : cast) {
    if (stays(role) || !character->Prop.View().IsActiveSelf()) continue;
    going.push_back(character->Prop.FadeOut(character->FadeOutDuration));
  }
  for (std::size_t i = 0; i < cockpit.size(); ++i) going.push_back(cockpit[i]->Hide(frame.Cockpits[i].AssetId));
  going.push_back(HideItem(frame.Item.AssetId));
  co_await WhenAll(std::move(going));
}

ScenarioStage::Role ScenarioStage::RoleOf(const ScenarioCharacterAnimationViewModel& character) {
  return {character.IsBack, character.Position, character.AssetId};
}

std::shared_ptr<ScenarioStage::Character> ScenarioStage::OnStage(const ScenarioCharacterAnimationViewModel& who) const {
  auto found = cast.find(RoleOf(who));
  return found == cast.end() ? nullptr : found->second;
}

// Returns the character already in the cast, or requests a figure and adds it. A failed request
// throws before cast is touched, so the role still counts as new next time.
Task<std::shared_ptr<ScenarioStage::Character>> ScenarioStage::Cast(const ScenarioCharacterAnimationViewModel& next) {
  if (auto known = OnStage(next)) co_return known;
  auto role = RoleOf(next);
  auto order = next.OrderInLayer;
  auto fadeOut = next.FadeOutDuration;
  auto figure = co_await provider->Request(KindOf(next.IsBack), next.AssetId, figures, false);
  figure->Instance.Set("z", order);
  // The colour is set once here; Light later changes just the strength of the overlay, from 0 in
  // the light to 1 in the shade.
  figure->MecanimController->SetMaterialColorValue(MecanimController::MaterialColorOverlayPropertyName, Shade);
  co_return cast[role] = std::make_shared<Character>(std::move(figure), fadeOut);
}

/// She takes the place of whoever stands in for her, with the frame that has her now, or the next one.
Task<> ScenarioStage::AwaitLost(Role role) {
  auto isSeen = [this] { return Owner().IsActive(); };
  bool canCome = co_await provider->AwaitLost(KindOf(std::get<bool>(role)), std::get<std::string>(role), isSeen);
  // Erased before Show below, whose insert would otherwise find the role and start no new wait.
  awaited.erase(role);
  if (!canCome) co_return;
  // The iterator into this member array stays valid while the fade is awaited, but another frame
  // may overwrite what it points at; hence the second look at the role below.
  auto now = std::ranges::find(wanted, role, RoleOf);
  if (auto before = cast.extract(role)) {
    auto& standIn = before.mapped();
    if (now != wanted.end()) co_await standIn->Prop.FadeOut(LightSeconds);
    // This list holds bare pointers, so the mouth must leave it before the figure goes, or Hush
    // would reach into a dead one.
    std::erase(speaking, standIn->Figure->LipSyncAnimator);
    std::ranges::replace(speakers, standIn, nullptr);
  }
  if (now != wanted.end() && RoleOf(*now) == role) co_await Show(*now, false);  // still
}

Task<> ScenarioStage::ShowCharacters(const ScenarioFrameViewModel& frame) {
  // Noted before the loading starts, so that an AwaitLost that resumes meanwhile goes by this
  // frame.
  wanted = frame.Characters;
  std::vector<Task<>> coming;
  for (auto& next : frame.Characters) {
    // Emptied first: a place whose figure is absent or fails to load must not keep the last
    // frame's speaker.
    speakers[static_cast<std::size_t>(next.Position)] = nullptr;
    auto place = static_cast<SpeakerTypes>(next.Position);
    if (!next.AssetId.empty()) coming.push_back(Show(next, std::ranges::count(frame.Speakers, place) > 0));
  }
  co_await WhenAll(std::move(coming));
}

Task<> ScenarioStage::Show(ScenarioCharacterAnimationViewModel next, bool speaks) {
  bool isNew = !OnStage(next);
  std::shared_ptr<Character> character;
  try {
    character = co_await Cast(next);
  } catch (const Error& missing) {
    Log::Warning(missing.what());  // the others are there
  }
  // Also reached when Cast has failed, so someone missing now can still come later. The set allows
  // one wait per role at a time, and late lets Clear stop it.
  if (isNew && awaited.insert(RoleOf(next)).second) late.Start(AwaitLost(RoleOf(next)));
  if (!character) co_return;
  auto& [key, instance, body, skeleton, eyes, emotion, mouth, kept] = *character->Figure;
  speakers[static_cast<std::size_t>(next.Position)] = character;
  auto place = next.Place;
  if (next.Position == ScenarioCharacterPositionTypes::Hidden) {
    // Seen from near: its face is where it is told to stand, and looks at the player.
    auto face = body->GetBoneFollowersLocalPosition(MecanimController::CharacterFaceBoneFollowerKey);
    // The bone's position is in canvas units and place in hundreds of them: at scale 1, a face 850
    // units from the figure's origin shifts the figure back by 8.5, which brings the face itself
    // to place.
    if (face) place = place - *face * (1 / StageProp::Unit);
    if (eyes) {
      eyes->SetEnabled(false);
      eyes->ApplyBlinkState(BlinkStates::Opened);
    }
  }
  character->Prop.Stand(place, next.Scale);
  if (next.Deactivate) co_return instance.SetActive(false);
  if (next.Shake) character->Prop.Shake(*next.Shake);
  auto coming = character->Prop.FadeIn(next.FadeInDuration);
  // A face goes with a gesture, which only those repeat who speak.
  if (std::exchange(character->Face, next.Face) != next.Face || speaks)
    body->SetTriggerWithAdditionalActions(next.Face);
  if (emotion) emotion->SetEmotion(next.Emotion);
  co_await std::move(coming);
}

Task<> ScenarioStage::MoveCharacters(const ScenarioFrameViewModel& frame) {
  std::vector<Task<>> moving;
  for (auto& next : frame.Characters) {
    auto character = OnStage(next);
    if (character && next.Move) moving.push_back(character->Prop.Move(*next.Move));
  }
  co_await WhenAll(std::move(moving));
}

Task<> ScenarioStage::ShowCockpits(const ScenarioFrameViewModel& frame) {
  std::vector<Task<>> coming;
  for (auto& next : frame.Cockpits) {
    if (!next.AssetId.empty()) coming.push_back(cockpit[static_cast<std::size_t>(next.Position)]->Show(next));
  }
  co_await WhenAll(std::move(coming));
}

Task<> ScenarioStage::MoveCockpits(const ScenarioFrameViewModel& frame) {
  std::vector<Task<>> moving;
  for (auto& next : frame.Cockpits) {
    if (!next.AssetId.empty()) moving.push_back(cockpit[static_cast<std::size_t>(next.Position)]->Move(next));
  }
  co_await WhenAll(std::move(moving));
}

Task<> ScenarioStage::Prepare(ScenarioFrameViewModel next) {
  co_await PrepareCast(next);
  for (auto& effect : next.ScreenEffects) co_await EffectOf(effect).Ready();
  // LoadTitle destroys a title with another id, which may still be on the screen. So a different
  // title isn't loaded ahead but left to PlayTitle.
  bool hasRoom = !title || next.TitleAssetId == titleId;  // for one
  if (!next.TitleAssetId.empty() && hasRoom) co_await PrepareTitle(next.TitleAssetId);
}

Task<> ScenarioStage::PrepareCast(ScenarioFrameViewModel next) {
  std::vector<Task<>> loading;
  for (auto& who : next.Characters) {
    if (who.AssetId.empty() || OnStage(who)) continue;
    loading.push_back(provider->Preload(KindOf(who.IsBack), who.AssetId));
  }
  for (auto& who : next.Cockpits) {
    bool isNew = !cockpit[static_cast<std::size_t>(who.Position)]->Knows(who.AssetId);
    if (!who.AssetId.empty() && isNew) loading.push_back(provider->Preload(FigureKinds::Cockpit, who.AssetId));
  }
  co_await WhenAll(std::move(loading));
  auto& thing = next.Item.AssetId;
  if (!thing.empty() && thing != shownItem) co_await Pictures::Prepare(AcquireItemBigIconKey(thing));
}

Task<> ScenarioStage::PrepareTitle(std::string id) {
  LoadTitle(std::move(id));
  (void)co_await title->Ready();
}

// ---- Things

Task<> ScenarioStage::HideItem(std::string kept) {
  if (shownItem.empty() || shownItem == kept) co_return;
  // Cleared before the fade: a ShowItem for the same id that comes meanwhile must not take it for
  // shown and return. A non-empty shownItem also means that thing has been made.
  shownItem.clear();
  co_await thing->FadeOut(itemFadeOut);
}

Task<> ScenarioStage::ShowItem(const ScenarioFrameViewModel& frame) {
  auto next = frame.Item;
  if (next.AssetId.empty() || next.AssetId == shownItem) co_return;
  itemPicture.SetKey(AcquireItemBigIconKey(next.AssetId));
  if (!co_await itemPicture.Drawn()) co_return;  // the log has it
  if (!thing) thing.emplace(item);
  // Set once the picture is drawn, so a failed one isn't taken for shown and a later frame can try
  // again.
  shownItem = next.AssetId;
  itemFadeOut = next.FadeOutDuration;
  thing->Stand(next.Place, 1);
  co_await thing->FadeIn(next.FadeInDuration);
}

Task<> ScenarioStage::MoveItem(const ScenarioFrameViewModel& frame) {
  if (frame.Item.Move && !shownItem.empty()) co_await thing->Move(*frame.Item.Move);
}

// ---- Effects and titles

Element ScenarioStage::AnchorOf(AnchorTypes type) const {
  switch (type) {
    case AnchorTypes::Top: return top;
    case AnchorTypes::TopLeft: return topLeft;
    case AnchorTypes::TopRight: return topRight;
    case AnchorTypes::Bottom: return bottom;
    case AnchorTypes::BottomLeft: return bottomLeft;
    case AnchorTypes::BottomRight: return bottomRight;
    case AnchorTypes::Right: return right;
    case AnchorTypes::Left: return left;
    default: return effects;
  }
}

void ScenarioStage::HideEffects(const std::vector<std::string>& kept) {
  for (auto& [id, effect] : shownEffects) {
    if (!std::ranges::count(kept, id)) effect->Owner().SetActive(false);
  }
}

Task<> ScenarioStage::ShowEffects(std::vector<std::string> ids) {
  std::vector<Task<>> playing;
  for (auto& id : ids) playing.push_back(ShowEffect(std::move(id)));
  co_await WhenAll(std::move(playing));
}

VfxHandler& ScenarioStage::EffectOf(const std::string& id) {
  auto& effect = shownEffects[id];
  if (effect) effect->TryAgain();
  else effect = &VfxHandler::Make(AcquireAnimationAssetKey(id), effects);
  return *effect;
}

Task<> ScenarioStage::ShowEffect(std::string id) {
  auto& playing = EffectOf(id);
  if (!co_await playing.Ready()) co_return;
  playing.Owner().SetParent(AnchorOf(playing.Settings().Anchor));
  playing.Owner().SetActive(true);  // one that plays already goes on
  // An effect whose WillEnd is false isn't waited for, or ShowEffects would hang on it until
  // somebody hid it.
  co_await Until([&playing] { return !playing.WillEnd() || !playing.Owner().IsActiveSelf(); });  // others may hide it
}

void ScenarioStage::LoadTitle(std::string id) {
  if (id == titleId) return title->TryAgain();
  if (title) title->Owner().Destroy();
  title = &VfxHandler::Make(AcquireAnimationAssetKey(id), titleCard);
  titleId = std::move(id);
  titleEnds = {};
  // The card fades when the clip ends, without PlayTitle, which may have returned long before at
  // the action event.
  title->OnEndEventReceived.Subscribe(titleEnds, [this] { leaving = FadeTo(titleCard, 0, 0.3); });
}

Task<> ScenarioStage::PlayTitle(std::string id, std::string head, std::string text) {
  LoadTitle(std::move(id));
  if (!co_await title->Ready()) co_return;
  titleCard.Set("head", head);
  titleCard.Set("title", text);
  leaving.Kill();
  titleCard.SetActive(false);
  title->Owner().SetActive(false);
  // Completed by the action event or, for a clip that sends none, by its end. Both handlers are in
  // place before Play, so an early event isn't missed, and waiting drops them when the coroutine
  // ends.
  OneShot<> moment;
  CompositeDisposable waiting;
  title->OnActionEventReceived.Subscribe(waiting, [moment](auto&) mutable { moment.Complete(); });
  title->OnEndEventReceived.Subscribe(waiting, [moment]() mutable { moment.Complete(); });
  titleCard.SetActive(true);
  title->Play();
  co_await moment;
}

// ---- Speaking

void ScenarioStage::Light(const std::vector<SpeakerTypes>& now) {
  auto speaks = [&](std::size_t place) { return std::ranges::count(now, static_cast<SpeakerTypes>(place)) > 0; };
  // A voice from a panel darkens the characters too, though speakers has no entry for it. A
  // speaker whose place is empty doesn't count: if nobody else speaks, the characters stay lit.
  bool someoneDoes = std::ranges::any_of(now, [](auto one) { return static_cast<int>(one) >= FirstCockpit; });
  for (std::size_t place = 0; place < speakers.size(); ++place) someoneDoes |= speakers[place] && speaks(place);
  for (std::size_t place = 0; place < speakers.size(); ++place) {
    auto& character = speakers[place];
    if (!character) continue;
    double light = !someoneDoes || speaks(place) ? 1 : 0;
    // Light is the target, not the present shade, so repeated calls for the same speakers don't
    // restart a running tween.
    if (character->Light == light) continue;
    auto write = [body = character->Figure->MecanimController](double now) {
      body->SetMaterialFloatValue(MecanimController::MaterialOverlayStrenghPropertyName, 1 - now);
    };
    character->Lighting = Tween(character->Light, light, LightSeconds, write);
    character->Light = light;
  }
}

void ScenarioStage::Speak(SpeakerTypes speaker, const Property<float>* loudness) {
  auto place = static_cast<int>(speaker);
  if (place >= FirstCockpit) {
    auto panel = static_cast<std::size_t>(place - FirstCockpit);
    if (panel < cockpit.size()) cockpit[panel]->Follow(loudness);
    return;
  }
  auto& character = speakers[static_cast<std::size_t>(place)];
  if (!character || !character->Figure->LipSyncAnimator) return;
  if (speaker == SpeakerTypes::HiddenCharacter) return;
  auto* mouth = character->Figure->LipSyncAnimator;
  mouth->Apply(loudness);
  speaking.push_back(mouth);
}

void ScenarioStage::Hush() {
  for (auto* mouth : speaking) mouth->Apply(nullptr);
  speaking.clear();
  for (auto* panel : cockpit) panel->Follow(nullptr);
}

// ---- All of them

void ScenarioStage::Hurry() {
  for (auto& [role, character] : cast) character->Prop.Hurry();
  for (auto* panel : cockpit) panel->Hurry();
  if (thing) thing->Hurry();
}

void ScenarioStage::Shake(double strength) {
  if (!whole) whole.emplace(Owner());
  whole->Shake({.Strength = strength, .Once = true});
}

void ScenarioStage::Clear() {
  // Goes first, while the figures behind the pointers in speaking still exist. Stopping late
  // before the cast is cleared keeps an AwaitLost from putting somebody on the emptied stage.
  Hush();
  late.StopAll();
  wanted = {};
  awaited.clear();
  speakers = {};
  cast.clear();
  for (auto* panel : cockpit) panel->Clear();
  HideEffects({});
  titleCard.SetActive(false);
  item.SetActive(false);
  // Otherwise the next story's first item, if it had the same id, would be taken for shown.
  shownItem.clear();
}
