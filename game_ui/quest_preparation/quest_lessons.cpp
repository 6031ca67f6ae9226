/*
 * Gives the tutorial's guides the callbacks and validators they call by name on the page before a
 * battle. AddTo fills the maps of the guide's view model with closures that each hold a copy of
 * the lessons. The validators read the party from the store at the moment they are asked, so they
 * see edits once these are stored.
 */
#include "game_ui/quest_preparation/quest_lessons.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/records/character.h"
#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/party/party_writer.h"

namespace {

/// Where the student stands, counted from 1; 0 for nowhere.
i32 PlaceOf(const IMemoryDB& db, i64 party, std::string_view student, bool alsoLent) {
  // An own student matches first. A lent one counts only with alsoLent, so the same row can give
  // its position to one caller and 0 to another.
  for (auto& place : db.PartyCharacters.Naming(ref<Party>(party))) {
    if (place->CharacterId && place->CharacterId->CharacterMasterId->AssetId == student) return place->Position;
    auto lent = place->TrialPartyCharacterMasterId;
    if (alsoLent && lent && lent->CharacterMasterId->AssetId == student) return place->Position;
  }
  return 0;
}

one<Character> Own(const IMemoryDB& db, std::string_view student) {
  return db.Characters.First([&](auto& character) { return character.CharacterMasterId->AssetId == student; });
}

/// Both begin in the back row, so that the player can bring one to the front.
Task<> SetPartyForPositionChange(QuestLessons lessons) {
  auto yorri = Own(lessons.db, AssetIds::Yorri), delvine = Own(lessons.db, AssetIds::Delvine);
  auto party = lessons.db.Parties.First([](auto& party) { return party.Type == PartyTypes::MainQuest; });
  // The lesson needs both students and a main quest party; if one is missing, it ends without a
  // change.
  if (!yorri || !delvine || !party) co_return;
  CharacterSlots slots;
  // Slots count from 0 and positions from 1, so slots 3 and 4 are positions 4 and 5, behind the
  // front's 1 to 3. The other slots are written empty.
  slots[3] = PartyMember{.CharacterMasterId = yorri->CharacterMasterId, .CharacterId = yorri->Id};
  slots[4] = PartyMember{.CharacterMasterId = delvine->CharacterMasterId, .CharacterId = delvine->Id};
  if (co_await lessons.writer.Characters(party->Id, slots)) lessons.PartyChanged();
}

// Takes its arguments by value, since a coroutine may still need them after its caller has
// returned.
Task<> PostProgress(QuestLessons lessons, GuideDetailViewModel detail) {
  (void)co_await lessons.api(PostApiTutorialProgress, detail.TutorialMaster->Id);
}

}  // namespace

void QuestLessons::AddTo(GuideUiViewModel& ui) const {
  // The closures outlive this call, so they get a copy. Its references to the store, the api and
  // the writer must stay valid as long as the closures do.
  auto lessons = *this;
  ui.Callbacks["GUIDE_SetPartyForPositionChange"] = [lessons](auto&) { return SetPartyForPositionChange(lessons); };
  ui.Callbacks["GUIDE_PostTutorialProgress"] = [lessons](auto& detail) { return PostProgress(lessons, detail); };
  ui.Callbacks["GUIDE_DisableOrganizeNavigation"] = [lessons](auto&) { lessons.AllowOrganization(false); };
  ui.Callbacks["GUIDE_EnableOrganizeNavigation"] = [lessons](auto&) { lessons.AllowOrganization(true); };
  ui.GiveBack = [lessons] { lessons.AllowOrganization(true); };
  ui.Callbacks["GUIDE_TriggerHeaderGuide"] = [lessons](auto&) { lessons.GuideHeader(); };

  auto& valid = ui.Validators;
  auto isFront = [lessons](auto&) {
    auto place = PlaceOf(lessons.db, lessons.PartyId, AssetIds::Yorri, true);
    return place >= 1 && place <= 3;
  };
  // Not the opposite of IsFront: a lent student at position 5 is neither in front nor back here,
  // as only own ones count.
  valid["GUIDE_ValidateIfYorriIsBack"] = [lessons](auto&) {
    return PlaceOf(lessons.db, lessons.PartyId, AssetIds::Yorri, false) > 3;
  };
  valid["GUIDE_ValidateIfYorriIsFront"] = isFront;
  valid["GUIDE_ValidateIfYorriIsNotFront"] = [isFront](auto& detail) { return !isFront(detail); };

  auto isOwn = [lessons](i32 position) {
    auto place = lessons.db.PartyCharacters.Naming(ref<Party>(lessons.PartyId)).First([&](auto& place) {
      return place.Position == position;
    });
    return bool(place->CharacterId);
  };
  valid["GUIDE_ValidateIfPartyIsFull"] = [isOwn](auto&) {
    int own = 0;
    for (int position = 1; position <= GameConst::PartySlotMaxCount; ++position) own += isOwn(position);
    return own >= GameConst::PartyCharacterOrganizableCount;
  };
  for (int position = 1; position <= GameConst::PartySlotMaxCount; ++position) {
    // Captured by value, so that each validator keeps its own position after the loop has moved
    // on.
    valid["GUIDE_ValidateIfSlot" + std::to_string(position) + "IsSet"] = [=](auto&) { return isOwn(position); };
  }
  for (auto* name : {"GUIDE_ValidateBossBattle", "GUIDE_ValidateIsQuest"})
    valid[name] = [hasQuest = HasQuest](auto&) { return hasQuest; };
}
