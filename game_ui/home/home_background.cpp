#include "game_ui/home/home_background.h"

#include <algorithm>
#include <cmath>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "assets/figures/mecanim_controller.h"
#include "assets/keys.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/random.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/home_speech_service.h"
#include "game_ui/services/scenario_service.h"

using GameConst::HomeSettingSpine1DefaultPosition, GameConst::HomeSettingSpine1MultiDefaultPosition,
    GameConst::HomeSettingSpine2MultiDefaultPosition;

CharacterSpineSetting ParseCharacterSpineSettingJson(std::string_view text, int defaultPosition) {
  CharacterSpineSetting setting{.Position = defaultPosition};
  auto stored = ReadJson(text);
  if (stored && stored->IsObject()) {
    setting.Position = 0;
    FromValue(*stored, setting);
  }
  return setting;
}

namespace {

std::vector<HomeSpeech> SpeechesOf(i64 characterMasterId, HomeBackgroundTypes background, const IMemoryDB& db,
                                   const IHomeSpeechService& service, const IScenarioService& scenarios) {
  std::vector<HomeSpeech> speeches;
  for (auto master : db.HomeSpeechesMaster) {
    if (!service.IsValidSpeech(*master, characterMasterId, background)) continue;
    HomeSpeech speech;
    auto opening = service.GenerateTriggerFromHomeSpeechTypes(master->Type);
    std::string rest(master->Speech);
    for (bool more = true; more;) {
      auto end = rest.find('|');
      more = end != rest.npos;
      bool isFirst = speech.empty();
      speech.push_back({.Text = scenarios.ReplaceUsernamePlaceholder(rest.substr(0, end)),
                        .CharacterMasterId = characterMasterId,
                        .VoiceAssetId = isFirst ? master->VoiceAssetId1 : master->VoiceAssetId2,
                        .SpineTrigger = isFirst ? opening ? name_of(*opening) : "" : "IdlingLoop",
                        .IsIdleSpeech = master->Type == HomeSpeechTypes::Abandoned});
      if (more) rest.erase(0, end + 1);
    }
    speeches.push_back(std::move(speech));
  }
  return speeches;
}

}  // namespace

HomeBackgroundView MakeHomeBackground(const HomeBackgroundConfigurationSlot& slot, const IMemoryDB& db,
                                      const IHomeSpeechService& speeches, const IScenarioService& scenarios) {
  HomeBackgroundView view{.Type = slot.Type ? *slot.Type : HomeBackgroundTypes{}, .Slot = slot.Slot};
  using enum HomeBackgroundTypes;
  switch (view.Type) {
    case CharacterStand: view.AssetId = slot.HomeBackgroundMasterId->AssetId; break;
    case MemoryIllustration: view.AssetId = slot.MemoryMasterId->AssetId; break;
    case CharacterAnimation:
    case ExSkillAnimation: view.AssetId = slot.CharacterMasterId1->AssetId; break;
    default: view.AssetId = slot.HomeScenarioMasterId->AssetId;
  }
  auto add = [&](const one<CharacterMaster>& character, std::string_view place, int usualPlace) {
    if (!character || character->AssetId.empty()) return;
    auto setting = ParseCharacterSpineSettingJson(place, usualPlace);
    auto worn = ref<CharacterMaster>(setting.CostumeCharacterMasterId).Find();
    view.Characters.push_back({.SpineAssetId = StandAssetIdOf(worn ? *worn : *character),
                               .Setting = setting,
                               .Speeches = SpeechesOf(character->Id, view.Type, db, speeches, scenarios)});
  };
  add(slot.CharacterMasterId1.Find(), slot.CharacterMasterJson1,
      slot.CharacterMasterId2 ? HomeSettingSpine1MultiDefaultPosition : HomeSettingSpine1DefaultPosition);
  add(slot.CharacterMasterId2.Find(), slot.CharacterMasterJson2, HomeSettingSpine2MultiDefaultPosition);
  return view;
}

std::vector<HomeBackgroundView> HomeBackgrounds(const IMemoryDB& db, const IHomeSpeechService& speeches,
                                                const IScenarioService& scenarios) {
  std::vector<HomeBackgroundView> backgrounds;
  for (auto slot : db.HomeBackgroundConfigurationSlots) {
    if (slot->Type && !slot->IsAdult) backgrounds.push_back(MakeHomeBackground(*slot, db, speeches, scenarios));
  }
  return backgrounds;
}

std::size_t LastSeen(const std::vector<HomeBackgroundView>& backgrounds, const IMemoryDB& db) {
  auto slot = db.HomeBackgroundConfigurations.First()->LastViewSlotNumber;
  auto last = std::ranges::find(backgrounds, slot, &HomeBackgroundView::Slot);
  return last == backgrounds.end() ? 0 : static_cast<std::size_t>(last - backgrounds.begin());
}

BackgroundManagerArgs HomeBackgroundView::Stage() const {
  using enum HomeBackgroundTypes;
  const BackgroundManagerArgs lobby{.Type = BackgroundTypes::BuiltIn, .BuiltInType = BuiltInBackgroundTypes::Lobby};
  if (AssetId.empty()) return lobby;
  switch (Type) {
    case CharacterStand: return {.Type = BackgroundTypes::Texture, .Key = AcquireAdventureBackgroundAssetKey(AssetId)};
    case MemoryIllustration: return {.Type = BackgroundTypes::Texture, .Key = AcquireMemoryBackgroundKey(AssetId)};
    case ScenarioIllustration:
      return {.Type = BackgroundTypes::DirectTexture, .Key = direct::AcquireCharacterBackgroundAssetKey(AssetId)};
    case CharacterAnimation: return {.Type = BackgroundTypes::Spine, .Key = AssetId};
    case ExSkillAnimation: return {.Type = BackgroundTypes::ExtraSkillSpine, .Key = AssetId};
    case ScenarioAnimation: return {.Type = BackgroundTypes::AdventureSpine, .Key = AssetId};
  }
  return lobby;
}

// ---- What they say

namespace {

std::size_t NearestCharacter(const std::vector<HomeCharacter>& characters, opt<double> at) {
  if (!at) return Random::Index(characters.size());
  auto distance = [&](const HomeCharacter& one) { return std::abs(one.Setting.Position / 100.0 - *at); };
  return static_cast<std::size_t>(std::ranges::min_element(characters, {}, distance) - characters.begin());
}

template <class Condition>
opt<std::size_t> FirstSpeech(const std::vector<HomeSpeech>& speeches, Condition wanted) {
  auto found = std::ranges::find_if(speeches, wanted, [](const HomeSpeech& speech) { return speech.front(); });
  if (found == speeches.end()) return std::nullopt;
  return found - speeches.begin();
}

bool IsIdle(const HomeSpeechLine& line) { return line.IsIdleSpeech; }

/// An animated background answers each of its places in its own way.
std::string_view MovementOf(opt<SpineTapPositionTypes> tap) {
  switch (tap.value_or(SpineTapPositionTypes::Other)) {
    case SpineTapPositionTypes::Position1: return "FirstCameraIn";
    case SpineTapPositionTypes::Position2: return "SecondCameraIn";
    case SpineTapPositionTypes::Position3: return "ThirdCameraIn";
    default: return "";
  }
}

opt<std::size_t> AnySpeechBut(const std::vector<HomeSpeech>& speeches, opt<std::size_t> last) {
  std::vector<std::size_t> candidates;
  auto idle = FirstSpeech(speeches, IsIdle);
  for (std::size_t i = 0; i < speeches.size(); ++i) {
    if (i != last && i != idle) candidates.push_back(i);
  }
  if (candidates.empty()) return std::nullopt;
  return candidates[Random::Index(candidates.size())];
}

}  // namespace

std::optional<HomeTurn> HomeConversation::Next(const HomeBackgroundView& background, opt<SpineTapPositionTypes> tap,
                                               opt<double> at, bool idle) {
  if (!background.Speaks() || background.Characters.empty()) return std::nullopt;
  auto next = NearestCharacter(background.Characters, at);
  auto& speeches = background.Characters[next].Speeches;
  if (next != speaker) Forget();
  speaker = next;

  opt<std::size_t> chosen;
  if (idle) {
    chosen = FirstSpeech(speeches, IsIdle);
  } else if (begun > 0) {
    chosen = last;
  } else if (auto movement = MovementOf(tap); !movement.empty()) {
    chosen = FirstSpeech(speeches, [&](const HomeSpeechLine& line) { return line.SpineTrigger == movement; });
  } else {
    chosen = AnySpeechBut(speeches, last);
  }
  if (!chosen) return std::nullopt;
  if (std::exchange(last, chosen) != chosen) begun = 0;
  return HomeTurn{next, speeches[*chosen], begun};
}
