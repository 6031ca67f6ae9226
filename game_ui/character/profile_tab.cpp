/*
 * Fills the profile of an owned student and leads on to her affection, her episode and her
 * picture.
 */
#include "game_ui/character/profile_tab.h"

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "game_ui/character/character_illust_viewer.h"
#include "game_ui/students/character_top.h"

void ProfileTab::Show(i64 id, std::vector<i64> orderedIds) {
  characterId = id;
  order = std::move(orderedIds);
  // Dereferenced below without a check, so the id must be that of a character in the store.
  auto student = db.Characters[id];
  View = ProfileModel{.Person = PersonOf(*student->CharacterMasterId->CharacterBaseMasterId),
                      .Affection = AffectionText(student->AffectionLevel, MaxAffectionLevel(db, *student)),
                      .IsEpisodeLocked = episode.IsLocked(*student)};
}

Task<> ProfileTab::MoveToAffection() {
  // `order` is copied, not moved, so the tab can start this move again.
  auto args = std::make_shared<AffectionArgs>(AffectionArgs{.CharacterId = characterId, .OrderedCharacterIds = order});
  return MoveTo(navigator, std::move(args));
}
Task<> ProfileTab::MoveToScenario() { return episode.MoveTo(characterId); }
Task<> ProfileTab::MoveToViewMode() {
  auto style = db.Characters[characterId]->CharacterMasterId;
  return MoveTo(navigator, CharacterIllustViewerArgs{style});
}
