/*
 * Places students and memories into the slots of a party by choosing, dragging and resetting.
 * Formations are written as strings, so a case reads as the state before, the action and the state
 * after. Choose, Drop and SelectSlot of a character formation answer with the refusal to show, or
 * an empty text when the action went through.
 */
#include "game_ui/party/formation.h"

#include <gmock/gmock.h>

namespace {

/// Who stands where: letters are students of the player, "T" one whom the quest lends, "." nobody.
PartyMember Called(char name) {
  // The letter is the master id. "T" also fills the trial id, any other letter the id of the
  // player's own student; one of the two stays unset, and that is how a lent member is recognised.
  PartyMember member{.CharacterMasterId = name};
  (name == 'T' ? member.TrialPartyCharacterMasterId : member.CharacterId) = name;
  return member;
}
CharacterFormation Standing(std::string_view names, int selected) {
  CharacterFormation formation{.SelectedSlot = selected};
  // The names must not be longer than the formation has slots, as the index is used directly.
  for (auto slot = 0uz; slot < names.size(); ++slot) {
    if (names[slot] != '.') formation.Slots[slot] = Called(names[slot]);
  }
  return formation;
}
/// "AB....>2": who stands there, and the selected slot.
std::string Told(const CharacterFormation& formation) {
  std::string told;
  for (auto& slot : formation.Slots) told += slot ? char(slot->CharacterMasterId) : '.';
  return told + ">" + std::to_string(formation.SelectedSlot);
}

const std::string Full = "5人まで編成できます", Fixed = "出撃固定キャラは編成から外せません";

}  // namespace

TEST(CharacterFormation, AStudentOfTheListTakesTheSelectedSlotOrLeaves) {
  // Choosing someone who already stands elsewhere takes them out and does not move them: B leaves
  // slot 2 although 4 is selected. A full party refuses a sixth student, but replacing C with F
  // keeps it at five and is allowed.
  struct {
    std::string Before;
    int Selected;
    char Chosen;
    std::string After, Refusal = "";
  } cases[] = {
      {"......", 0, 'A', "A.....>0"},
      {"AB....", 1, 'C', "AC....>1"},
      {"A.B...", 4, 'B', "A.....>4"},
      {"ABCDE.", 5, 'F', "ABCDE.>5", Full},
      {"ABCDE.", 2, 'F', "ABFDE.>2"},
      {"AT....", 1, 'B', "AT....>1", Fixed},
      {"AT....", 0, 'T', "AT....>0", "このキャラクターは固定編成されたキャラクターです"},
  };
  for (auto& expected : cases) {
    auto formation = Standing(expected.Before, expected.Selected);
    EXPECT_EQ(formation.Choose(Called(expected.Chosen)), expected.Refusal) << expected.Before << expected.Chosen;
    EXPECT_EQ(Told(formation), expected.After);
  }
}

TEST(CharacterFormation, NobodyStandsBesideTheSameStudentWhomTheQuestLends) {
  auto formation = Standing("T.....", 1);
  // The ids differ in kind, but the master id is the same, and that is what counts as being the
  // same student.
  PartyMember own{.CharacterMasterId = 'T', .CharacterId = 7};
  EXPECT_EQ(formation.Choose(own), "出撃固定キャラと同一キャラのため編成できません");
  EXPECT_EQ(Told(formation), "T.....>1");
}

TEST(CharacterFormation, DraggingExchangesTwoPlaces) {
  // The selection follows the dragged student to the new place. Dropping onto the same place or
  // beside all places changes neither slots nor selection.
  struct {
    std::string Before;
    int Selected, From, To;
    std::string After, Refusal = "";
  } cases[] = {
      {"AB....", 0, 0, 4, ".B..A.>4"},
      {"AB....", 0, 1, 0, "BA....>0"},
      {"AT....", 0, 1, 5, "A....T>5"},  // whom the quest lends may move
      {"ABCDE.", 0, 2, 5, "AB.DEC>5"},
      {"ABCDE.", 0, 5, 2, "AB.DEC>5"},  // an empty place was dragged: the selection stays with the student
      {"AB....", 1, 0, 0, "AB....>1"},
      {"AB....", 1, 0, -1, "AB....>1"},  // beside all places
      {"ABCDE.", 5, 0, -1, "ABCDE.>5", Full},
  };
  for (auto& expected : cases) {
    auto formation = Standing(expected.Before, expected.Selected);
    EXPECT_EQ(formation.Drop(expected.From, expected.To), expected.Refusal) << expected.Before;
    EXPECT_EQ(Told(formation), expected.After) << expected.Before;
  }
}

TEST(CharacterFormation, AnEmptyPlaceOfAFullPartyIsNotSelected) {
  auto formation = Standing("ABCDE.", 1);
  // The refusal leaves the selection where it was. Slot 3 is taken, so it can be selected even in
  // a full party.
  EXPECT_EQ(formation.SelectSlot(5), Full);
  EXPECT_EQ(formation.SelectSlot(3), "");
  EXPECT_EQ(Told(formation), "ABCDE.>3");
}

TEST(CharacterFormation, ResettingKeepsWhomTheQuestLends) {
  auto formation = Standing("ATB...", 2);
  formation.Reset();
  // The lent student keeps slot 1 rather than moving to the front, and the selected slot stays as
  // well.
  EXPECT_EQ(Told(formation), ".T....>2");
}

TEST(MemoryFormation, MemoriesArePlacedTakenOutAndDragged) {
  MemoryFormation formation{.SelectedSlot = 2};
  formation.Choose(10);
  formation.SelectedSlot = 0;
  formation.Choose(11);
  EXPECT_EQ(formation.Slots, (MemorySlots{11, std::nullopt, 10}));

  formation.Drop(0, 3);
  EXPECT_EQ(formation.SelectedSlot, 3);
  // The memory 10 moves from slot 2 to 1, and the selection goes with it, not to the empty place
  // that was dragged.
  formation.Drop(1, 2);  // an empty place, onto a memory
  EXPECT_EQ(formation.Slots, (MemorySlots{std::nullopt, 10, std::nullopt, 11}));
  EXPECT_EQ(formation.SelectedSlot, 1);
  // A drop beside the slots takes nothing out. Choosing 11, which stands in slot 3, does, and the
  // 10 in the selected slot is left alone.
  formation.Drop(1, -1);
  formation.Choose(11);  // from another slot than the selected one
  EXPECT_EQ(formation.Slots, (MemorySlots{std::nullopt, 10}));
}
