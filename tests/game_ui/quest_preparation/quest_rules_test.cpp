/*
 * Checks the rules applied to a party before a quest: where lent students go, who has to leave for
 * them, and how free places are filled up again. It also checks what a map adds to its quest,
 * namely a limit of tries and a part of the name. Parties are written as strings of six
 * characters, one for each place; Called turns a letter into a member and Told turns the slots
 * back into letters.
 */
#include "game_ui/quest_preparation/quest_rules.h"

#include "api/records/quest.h"
#include "tests/game_ui/services/rules_test.h"

namespace {

/// Who stands where: small letters are students of the player, capital ones the same students, lent by a quest.
PartyMember Called(char name) {
  // Both forms of a letter get the same master id, which is how 'a' and 'A' are recognized as one
  // student. The letter itself becomes the trial id or the character id, so Told can read it back.
  PartyMember member{.CharacterMasterId = std::tolower(name)};
  (std::isupper(name) ? member.TrialPartyCharacterMasterId : member.CharacterId) = name;
  return member;
}
std::string Told(const CharacterSlots& slots) {
  std::string told;
  for (auto& slot : slots)
    told += !slot ? '.' : slot->IsTrial() ? char(*slot->TrialPartyCharacterMasterId) : char(*slot->CharacterId);
  return told;
}

}  // namespace

TEST(LentMembers, TakeTheirPlacesAndNobodyElseLeavesWithoutNeed) {
  // A lent student pushes out whoever stands in her place, even if other places are free: in the
  // second case b leaves and is not moved. In the third case X takes a free place but would be the
  // sixth member, so e leaves. Only lent students can fill all six places.
  struct {
    std::string Stored, Lent, After;  // a letter stands in the place that the quest gives her
  } cases[] = {
      {"abc...", "", "abc..."},       {"abc...", ".X..Y.", "aXc.Y."},
      {"abcde.", ".....X", "abcd.X"},                                  // one too many: the last one leaves
      {"abcde.", "X....Y", "Xbcd.Y"}, {"abc...", "....A.", ".bc.A."},  // the same student is not there twice
      {"aXb...", "....X.", "aXb..."},                                  // the player has moved her
      {"aZ....", "..X...", "a.X..."},                                  // from another quest
      {"aZ....", "", "a....."},       {"......", "ABCDEF", "ABCDEF"},
  };
  for (auto& expected : cases) {
    CharacterSlots slots;
    std::vector<LentMember> lent;
    for (int i = 0; i < std::ssize(expected.Stored); ++i) {
      if (expected.Stored[i] != '.') slots[i] = Called(expected.Stored[i]);
    }
    for (int i = 0; i < std::ssize(expected.Lent); ++i) {
      if (expected.Lent[i] != '.') lent.push_back({Called(expected.Lent[i]), i});
    }
    bool hasChanged = PlaceLentMembers(slots, lent);
    EXPECT_EQ(Told(slots), expected.After) << expected.Stored << " " << expected.Lent;
    // The result must be false when everything stays as it was, as for X, who was moved by the
    // player and is left there.
    EXPECT_EQ(hasChanged, expected.Stored != expected.After);
  }
}

TEST(LentMembers, LeaveTheirPlacesToStudentsWhoAreNotInThePartyYet) {
  // In the first case c, d and e fill the gaps, and f and g stay out because the party then has
  // five members. The other cases show that members keep the place they have in the reserve if it
  // is free, and that a is not added twice.
  struct {
    std::string Stored, Reserve, After;
  } cases[] = {{"a...b.", "cdefg.", "acdeb."}, {"......", "ab.c..", "ab.c.."}, {"a.....", ".a.b..", "a..b.."}};
  for (auto& expected : cases) {
    CharacterSlots slots, reserve;
    for (int i = 0; i < 6; ++i) {
      if (expected.Stored[i] != '.') slots[i] = Called(expected.Stored[i]);
      if (expected.Reserve[i] != '.') reserve[i] = Called(expected.Reserve[i]);
    }
    FillUp(slots, reserve);
    EXPECT_EQ(Told(slots), expected.After);
  }
}

struct QuestRulesTest : RulesTest {
  QuestMaster quest{.Id = 1, .Name = "号外"};
  // Connects the quest with a map through a node. The ids are fixed, so a second call replaces the
  // map of the first instead of adding another.
  void On(LocationMaster location) {
    location.Id = 5;
    db.Update({quest, location, LocationNodeMaster{.Id = 9, .LocationMasterId = 5, .QuestMasterId = 1}});
  }
};

TEST_F(QuestRulesTest, AMapCanLimitTheTriesOfADay) {
  EXPECT_FALSE(TriesLeft(db, quest));
  On({.Name = "路地"});
  EXPECT_FALSE(TriesLeft(db, quest));
  On({.Name = "路地", .DailyTryCount = 3});
  EXPECT_EQ(TriesLeft(db, quest), 3);  // never been there
  // The number in the master is the limit, while the one in the player's record is how many tries
  // were used: 3 - 3 leaves none. That differs from having no limit, which gives no value at all.
  db.Update({Location{.Id = 2, .LocationMasterId = 5, .DailyTryCount = 3}});
  EXPECT_EQ(TriesLeft(db, quest), 0);
}

TEST_F(QuestRulesTest, AQuestIsCalledAfterItsMap) {
  EXPECT_EQ(NameOf(db, quest), "号外");
  On({.Name = "路地"});
  EXPECT_EQ(NameOf(db, quest), "路地 号外");
}
