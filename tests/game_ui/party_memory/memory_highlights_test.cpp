/*
 * Checks which highlights of a memory apply to a student in a given place, and how many of them
 * are counted for a memory. The student is passed in directly, while her team and the memories are
 * looked up in the database.
 */
#include "game_ui/party_memory/memory_highlights.h"

#include "api/records/character.h"
#include "api/records/party.h"
#include "tests/game_ui/services/rules_test.h"

struct MemoryHighlightsTest : RulesTest {
  CharacterMaster student{.Id = 100101,
                          .CharacterBaseMasterId = 1001,
                          .Type = CharacterTypes::Physical,
                          .Attribute = CharacterAttributes::Cute,
                          .RoleType = CharacterRoleTypes::Tank};
  // The student doesn't name her team herself; it is found through her base record, so the cases
  // with a team need this row.
  MemoryHighlightsTest() { db.Update({CharacterBaseMaster{.Id = 1001, .CharacterTeamMasterId = 4}}); }
};

TEST_F(MemoryHighlightsTest, AnyConditionIsEnough) {
  // One matching field is enough, even beside one that doesn't match, but a highlight without
  // conditions matches nobody. Places are bits: the index 2 passed below corresponds to 1 << 2 =
  // 4.
  struct {
    MemoryHighlight Highlight;
    bool Counts;
  } cases[] = {
      {{}, false},
      {{.CharacterMasterId = 100101}, true},
      {{.CharacterMasterId = 100102, .CharacterAttribute = CharacterAttributes::Cute}, true},
      {{.CharacterBaseMasterId = 1001}, true},
      {{.CharacterTeamMasterId = 4}, true},
      {{.CharacterTeamMasterId = 5}, false},
      {{.CharacterRole = CharacterRoleTypes::Tank}, true},
      {{.CharacterType = CharacterTypes::Physical}, true},
      {{.PartyPosition = 4}, true},  // the third place
      {{.PartyPosition = 2}, false},
      {{.PartyPosition = 6}, false},  // the bits of two places name none
      {{.PartyPosition = 0}, false},
  };
  for (auto& expected : cases) EXPECT_EQ(IsHighlight(expected.Highlight, student, 2), expected.Counts);
}

TEST_F(MemoryHighlightsTest, EveryHighlightCounts) {
  db.Update({MemoryMaster{.Id = 1,
                          .Highlights = {MemoryHighlight{.CharacterMasterId = 100101},
                                         MemoryHighlight{.CharacterAttribute = CharacterAttributes::Cute}}},
             MemoryMaster{.Id = 2, .Highlights = {MemoryHighlight{.CharacterMasterId = 5}}}});
  EXPECT_EQ(MemoryBuffCount(1, student, 0), opt<i32>(2));
  // A memory without a matching highlight gives no count, while an empty memory slot gives a count
  // of zero. Callers have to tell the two apart.
  EXPECT_EQ(MemoryBuffCount(2, student, 0), opt<i32>());
  EXPECT_EQ(MemoryBuffCount({}, student, 0), opt<i32>(0));
}
