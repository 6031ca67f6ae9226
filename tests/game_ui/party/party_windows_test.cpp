/*
 * Builds a chain of records from a quest through its enemy party to one enemy, then checks that
 * the detail window opened from there is given both that enemy and the quest it belongs to.
 */
#include "game_ui/party/party_windows.h"

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "game_ui/party/party.h"
#include "tests/game_ui/services/services_test.h"

/// A quest may keep secret how strong its enemies are.
TEST_F(ServicesTest, TheWindowOfAnEnemyKnowsItsQuest) {
  RegisterParty(root);
  // Only the second place is filled, so the test finds the enemy through SelectedIndex instead of
  // assuming where it stands in Entities.
  db.Update({QuestMaster{.Id = 1, .EnemyPartyMasterId = 2}, EnemyPartyMaster{.Id = 2, .Enemy2MasterId = 3},
             EnemyMaster{.Id = 3}});
  auto enemies = root.Get<PartyStrength>().EnemiesOf(1, {});
  ResultOf(root.Get<PartyWindows>().OpenEnemyDetail(enemies, 1));
  auto& window = windows.Given<CharacterDetailWindowArgs>();
  EXPECT_EQ(window.Entities[window.SelectedIndex].EnemyMasterId, 3);
  EXPECT_EQ(window.QuestMasterId, 1);
}
