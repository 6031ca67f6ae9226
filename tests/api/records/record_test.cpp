/*
 * Covers what records offer beyond their bytes: links that look up rows, types found by name or
 * union key, visiting, and names of enumeration values. Links go through the global hook
 * records::FindRow, which Store replaces for as long as it lives.
 */
#include "api/records/record.h"

#include <gtest/gtest.h>

#include "api/records/battle.h"
#include "api/records/maze_run.h"
#include "api/records/party.h"
#include "api/records/type.h"

namespace {

/// A store of one party, number 7.
struct Store {
  Store() {
    party = Party{.Id = 7, .Name = PlayerText("First")};
    // The hook is a plain function pointer, so the lambda can capture nothing and the party has to
    // be static.
    records::FindRow = [](const records::Type& type, i64 id) -> const records::Any* {
      return &type == &Party::record && id == 7 ? &party : nullptr;
    };
  }
  ~Store() { records::FindRow = before; }

  static inline one<Party> party;
  // Initialized before the constructor body runs, so it still gets the earlier hook, which the
  // destructor puts back.
  decltype(records::FindRow) before = records::FindRow;
};

}  // namespace

TEST(Records, LinksLeadToRowsOfTheStore) {
  PartyMemory slot{.PartyId = 7};
  EXPECT_TRUE(slot.PartyId->Name.Empty()) << "without a store";

  Store store;
  EXPECT_EQ(slot.PartyId->Name, PlayerText("First"));
  EXPECT_EQ(slot.MemoryId->ReceivedAt, Instant()) << "a missing link reads as an empty row";
  slot.PartyId = 8;
  EXPECT_TRUE(slot.PartyId->Name.Empty()) << "and so does a link to a missing row";
  EXPECT_FALSE(slot.PartyId.Find());
}

TEST(Records, AHeldRowOutlivesItsPlaceInTheStore) {
  Store store;
  auto held = ref<Party>(7).Find();
  // Only the place in the store is emptied. The held row shares ownership and keeps its data.
  Store::party = nullptr;
  EXPECT_EQ(held->Name, PlayerText("First"));
}

TEST(Records, AreFoundByNameAndByTheirPlaceInAUnion) {
  EXPECT_EQ(records::FindType("PartyCharacter"), &PartyCharacter::record);
  EXPECT_EQ(records::FindType("Nothing"), nullptr);
  EXPECT_EQ(records::FindType(records::Union::master, 69), &PartyCharacter::record);
  EXPECT_EQ(records::FindType(records::Union::command, 1), &GoNextCommand::record);
  EXPECT_EQ(records::FindType(records::Union::stored, 35), nullptr);
  EXPECT_EQ(records::FindType(records::Union::stored, -1), nullptr);
}

TEST(Records, SeveralTypesAreReadAlike) {
  ITuneUpOption option = MiningBonusTuneUpOption{.Category = MazeTuneUpOptionCategories::Mining, .MaxLevel = 9};
  EXPECT_EQ(option.Category(), MazeTuneUpOptionCategories::Mining);
  i32 level{};
  // Visit calls the lambda if the option is one of the listed types and tells whether it did. The
  // extra parentheses keep the macro from splitting at the comma between the types.
  EXPECT_TRUE((option.Visit<TypeEquipmentTuneUpOption, MiningBonusTuneUpOption>([&](auto& o) { level = o.MaxLevel; })));
  EXPECT_EQ(level, 9);
  EXPECT_FALSE(option.Visit<ItemPurchaseTuneupOption>([](auto&) {}));
}

TEST(Records, PawnsAreComparedByValue) {
  PawnSkippedManeuverEvent event{.PawnId = PawnId{7}};
  EXPECT_EQ(event.PawnId, PawnId{7});
  EXPECT_NE(event.PawnId, PawnId{8});
  // A default id is missing, which is not the same as pawn 0.
  EXPECT_NE(PawnSkippedManeuverEvent{}.PawnId, PawnId{0}) << "none is nobody";
}

TEST(Records, EnumerationsKnowTheNamesOfTheirValues) {
  EXPECT_EQ(name_of(PartyTypes::MgBattle), "MgBattle");
  EXPECT_EQ(name_of(PartyTypes(11)), "11");
  // A name without a number is one more than the name before it, so Next is 11. Values without a
  // name are printed as numbers, as above.
  EXPECT_EQ(records::NameOf("First, Second, Tenth = 10, Next", 11), "Next");
  EXPECT_TRUE(Has(EnemyFlags::Boss | EnemyFlags::HpCarryOver, EnemyFlags::Boss));
  EXPECT_FALSE(Has(EnemyFlags::HpCarryOver, EnemyFlags::Boss));
}
