/*
 * Compares how strong the player's characters are said to be in battles, friend searches and the
 * maze, and checks the numbers that strength is computed from. Tests with a client edit the rows
 * the server holds through FindPlayer, then send a request and read the characters out of the
 * answer, so edits must come before the request that is to show them. Two other tests send no
 * requests: one compares skill values level by level, the other plays whole contests between
 * computed teams.
 */
#include <random>
#include <set>

#include "api/endpoints/character.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/debug.h"
#include "api/endpoints/friends.h"
#include "api/endpoints/quest.h"
#include "standin/contest.h"
#include "standin/fighters.h"
#include "standin/status.h"
#include "tests/standin/client.h"

using namespace standin;
using testing::Each;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

/// Front row, back row, and one of a challenge that sets everybody's level.
constexpr i64 Leader = 100101, Stargazer = 100201, Challenge = 3201, FirstQuest = 1001;

/// Whom the player leads is as strong as every page says.
struct StrengthTest : ServerTest {
  Client anna{*this, "anna"};
  const GameWorld& world = server->TheWorld();

  // Looked up again at each call and handed out by reference, so edits reach the player whom the
  // server answers for. There is no check: anna's code must already name a player.
  Player& Held() { return *server->FindPlayer(anna.userCode); }
  i64 PartyOf(PartyTypes type) { return Held().With<&Party::Type>(static_cast<i64>(type))->Id; }
  // Leaves the student as the only own character of the party. Put(MainQuest, 1, Leader) clears
  // every place and fills the one with position 1; if no place had that position, the party would
  // stay empty. Guests in TrialPartyCharacterMasterId are not touched, and the player must already
  // hold the character.
  void Put(PartyTypes party, i32 position, i64 style) {
    auto student = Held().With<&Character::CharacterMasterId>(style)->Id;
    for (auto& place : Held().AllWith<&PartyCharacter::PartyId>(PartyOf(party))) {
      Held().Edit(place, [&](PartyCharacter& p) {
        p.CharacterId = std::nullopt;
        if (p.Position == position) p.CharacterId = student;
      });
    }
  }
  // Takes the pawns from the first event, which must be the one that carries the master data.
  // Opponents have another source and are left out, while lent guests count as characters and stay
  // in.
  static std::vector<PawnMasterView> Team(const list<IBattleEngineEvent>& events) {
    std::vector<PawnMasterView> team;
    for (auto& pawn : events.front().As<MasterDataUpdatedEvent>()->MasterData->Pawns) {
      if (pawn->DataId->Source == PawnDataSources::Character) team.push_back(*pawn);
    }
    return team;
  }
  PawnMasterView InBattle(PartyTypes party, i64 quest) {
    return Team(anna(PostApiDebugRetryBattle, {.UPartyId = PartyOf(party), .MQuestId = quest})->Events).front();
  }
};

}  // namespace

TEST_F(StrengthTest, ALevelIsTheSameWhereverItIsTold) {
  constexpr i32 Linked = 60, Rank = 7;
  anna(PostApiDebugGiveCharacters);
  for (auto& student : Held().All<Character>()) {
    Held().Edit(student, [](Character& c) { c.Level = c.CharacterMasterId == Leader ? 3 : Linked; });
  }
  Held().Edit(Held().All<LevelLinkSlot>().front(), [](LevelLinkSlot& slot) { slot.CharacterMasterId = Leader; });
  // The rows were edited without an endpoint, so the link has to be worked out by hand, after both
  // the levels and the slot are set.
  RefreshLevelLink(world, Held());
  Held().Edit(Held().Only<User>(), [](User& user) { user.PlayerRank = Rank; });
  for (auto party : {PartyTypes::MainQuest, PartyTypes::Challenge, PartyTypes::ShowOff, PartyTypes::Maze}) {
    Put(party, 1, Leader);
  }

  auto told = Held().With<&Character::CharacterMasterId>(Leader)->CombatPower;
  EXPECT_EQ(InBattle(PartyTypes::MainQuest, FirstQuest).Level, Linked);
  EXPECT_EQ(InBattle(PartyTypes::MainQuest, FirstQuest).CombatPower, told);
  Client ben(*this, "ben");
  EXPECT_EQ(ben(GetApiFriendsSearch, anna.userCode)->ShowOffCharacters.front()->Level, Linked);

  auto set = world.With<&TrialPartyCharacterMaster::TrialPartyMasterId>(
      *world.Find<QuestMaster>(Challenge)->TrialPartyMasterId);
  Held().Edit(Held().AllWith<&PartyCharacter::PartyId>(PartyOf(PartyTypes::Challenge)).back(),
              [&](PartyCharacter& place) { place.TrialPartyCharacterMasterId = set->Id; });
  auto team =
      Team(anna(PostApiDebugRetryBattle, {.UPartyId = PartyOf(PartyTypes::Challenge), .MQuestId = Challenge})->Events);
  ASSERT_EQ(team.size(), 2u);
  for (auto& student : team) EXPECT_EQ(student.Level, set->Level) << student.MasterId->Value;
  EXPECT_EQ(team.back().CombatPower, set->CombatPower) << "who is lent is as strong for everybody";

  anna(PostApiMazeStart, 1, {.PartyId = PartyOf(PartyTypes::Maze), .LevelNumber = 1});
  auto state = anna(PostApiMazeCommand, 1, {SelectOptionCommand{1}});
  // In the maze the player's rank counts instead of the link: 7, not 60 and not 3.
  EXPECT_EQ(Team(state->PhaseData.As<BattlePhaseData>()->Events).front().Level, Rank);
}

TEST_F(StrengthTest, TheFirstTeamGoesEverywhereUntilAnotherIsChosen) {
  auto guest = world.All<TrialPartyCharacterMaster>().back()->Id;
  anna(PostApiDebugGiveCharacters);
  // Saves a team of one own character in position 2, with position 3 for the guest or, without
  // one, empty.
  auto choose = [&](PartyTypes type, i64 style, opt<i64> withGuest = {}) {
    EditPartyParametersPayload party;
    party.SlotParameters.push_back(EditSlotParametersPayload{.Position = 3, .TrialPartyCharacterMasterId = withGuest});
    party.SlotParameters.push_back(
        EditSlotParametersPayload{.CharacterId = Held().With<&Character::CharacterMasterId>(style)->Id, .Position = 2});
    anna(PostApiPartyCharacters, PartyOf(type), party);
  };
  // Lists own characters only: a place with a guest has no CharacterId and is skipped.
  auto goes = [&](PartyTypes type) {
    std::vector<i64> team;
    for (auto& place : Held().AllWith<&PartyCharacter::PartyId>(PartyOf(type))) {
      if (place->CharacterId) team.push_back(Held().Find<Character>(*place->CharacterId)->CharacterMasterId);
    }
    return team;
  };
  // This save brings a guest, so it does not make the challenge party a choice of its own, and the
  // main team saved next still replaces the leader there.
  choose(PartyTypes::Challenge, Leader, guest);
  choose(PartyTypes::MainQuest, Stargazer);
  EXPECT_THAT(goes(PartyTypes::EventQuest), ElementsAre(Stargazer));
  EXPECT_THAT(goes(PartyTypes::Challenge), ElementsAre(Stargazer)) << "a guest who comes is nobody's choice";
  // The first save brings the guest; at the second the guest is already there and only the student
  // changes, which counts as a choice. So the last save of the main team no longer reaches the
  // challenge party. The event party needs just one save, as it has no guest.
  choose(PartyTypes::Challenge, Stargazer, guest);
  choose(PartyTypes::Challenge, Leader, guest);
  choose(PartyTypes::EventQuest, Leader);
  choose(PartyTypes::MainQuest, Stargazer);
  for (auto type : {PartyTypes::EventQuest, PartyTypes::Challenge}) EXPECT_THAT(goes(type), ElementsAre(Leader));
  EXPECT_THAT(goes(PartyTypes::General), SizeIs(testing::Gt(1))) << "which were saved stay as they are";
}

TEST_F(StrengthTest, EachLevelOfASkillBringsMore) {
  constexpr i32 Highest = 15;
  for (auto& skill : world.All<CharacterSkillMaster>()) {
    auto master = world.Find<SkillMaster>(skill->SkillMasterId);
    for (i32 level = 2; level <= Highest; ++level) {
      // One growing value is enough: other tags of the skill may stay the same. A skill without
      // tags would fail.
      EXPECT_TRUE(std::ranges::any_of(master->TemplateTags,
                                      [&](auto& tag) {
                                        return contest::ValueOf({master, level}, tag->TagName) >
                                               contest::ValueOf({master, level - 1}, tag->TagName);
                                      }))
          << master->Id << " at level " << level;
    }
  }
}

TEST_F(StrengthTest, WhoStandsInTheWrongRowIsWeaker) {
  anna(PostApiDebugGiveCharacters);
  constexpr i32 InFront = 2, Behind = 5;
  for (auto [style, right, wrong] : {std::tuple(Leader, InFront, Behind), {Stargazer, Behind, InFront}}) {
    auto student = *Held().With<&Character::CharacterMasterId>(style);
    auto at = [&](i32 place) { return *FighterOf(world, Held(), student, place).view.Status; };
    auto strong = at(right), weak = at(wrong);
    // A whole number is compared with a fraction, so one point of rounding is allowed: 1001 gives
    // 950.95, and both 950 and 951 pass.
    EXPECT_NEAR(static_cast<double>(weak.Hp), static_cast<double>(strong.Hp) * 0.95, 1) << style;
    EXPECT_NEAR(static_cast<double>(weak.Attack), static_cast<double>(strong.Attack) * 0.95, 1) << style;
    EXPECT_NEAR(static_cast<double>(weak.Defense), static_cast<double>(strong.Defense) * 0.95, 1) << style;
    EXPECT_EQ(weak.Speed, strong.Speed) << style;
  }
  for (auto& lent : world.All<TrialPartyCharacterMaster>()) {
    auto style = world.Find<CharacterMaster>(lent->CharacterMasterId);
    // Positions 1 to 3 are the front row. Only the opposite row is refused, so any other position
    // type passes.
    auto wrong = lent->Position <= 3 ? CharacterPositionTypes::Back : CharacterPositionTypes::Front;
    EXPECT_NE(style->PositionType, wrong) << "a quest lends her for the wrong row: " << style->Id;
  }
}

/// Nobody is warned before quests whose opponents are shown as weaker than the own team.
TEST_F(StrengthTest, WhoeverIsShownAsStrongerUsuallyWins) {
  constexpr double Stronger = 1.1;
  constexpr int Fights = 60;
  // Builds five fighters of one level. The order of the list gives the places 1 to 5, so moving a
  // style can change its row.
  auto teamOf = [&](i32 level) {
    contest::Fighters team;
    for (i32 place = 0; auto style : {100101, 104201, 100301, 100401, 100201}) {
      auto lender = LenderOf(world, {.CharacterMasterId = style, .Level = level});
      team.push_back(FighterOf(world, lender, *lender.Only<Character>(), ++place));
    }
    return team;
  };
  auto powerOf = [](const contest::Fighters& team) {
    i64 power = 0;
    for (auto& student : team) power += student.view.CombatPower;
    return static_cast<double>(power);
  };
  for (auto& node : world.All<LocationNodeMaster>()) {
    using enum LocationTypes;
    auto type = world.Find<LocationMaster>(node->LocationMasterId)->Type;
    bool isOfAStory = type == Normal || type == Hard || type == EventQuestNormal || type == EventQuestHard;
    auto quest = world.Find<QuestMaster>(*node->QuestMasterId);
    // Where a quest brings its own trial party, the level of the own team would say nothing.
    if (!isOfAStory || !quest || quest->TrialPartyMasterId) continue;
    auto opponents = world.Find<EnemyPartyMaster>(quest->EnemyPartyMasterId);
    // Finds the lowest level at which the five together show at least 1.1 times the opponents'
    // power. Against 10,000 that is the first level with 11,000 or more.
    i32 level = 1;
    while (powerOf(teamOf(level)) < Stronger * opponents->CombatPower) ++level;
    contest::Setting setting{.fighters = Together(world, teamOf(level)),
                             .waves = WavesOf(world, *opponents),
                             .goal = quest->VictoryCondition,
                             .target = *quest->TargetEnemyPosition};
    std::ranges::copy(OpponentsOf(world, *opponents), std::back_inserter(setting.fighters));
    int won = 0;
    for (int i = 0; i < Fights; ++i) won += contest::Play(setting).isWon;
    // 2 * 60 / 5 is 24, so 25 won fights are the least that passes.
    EXPECT_GT(won, 2 * Fights / 5) << std::string(quest->Name);  // they win half, and chance takes some
  }
}

/// What a memory can do besides supporting, the student does whom it names.
TEST_F(StrengthTest, MemoriesDoWhatTheySay) {
  constexpr i64 Exercise = 6001;  // its boss stands for a while
  anna(PostApiDebugGiveCharacters);
  std::set<SkillKinds> kinds;
  for (auto& memory : world.All<MemoryMaster>()) {
    for (auto& lent : world.AllWith<&MemorySkillMaster::MemoryMasterId>(memory->Id)) {
      auto skill = world.Find<SkillMaster>(lent->SkillMasterId);
      kinds.insert(skill->Kind);
      if (skill->Kind == SkillKinds::Support) continue;
      // A skill that does more than support must have a highlight with its id, and that highlight
      // must name the student; neither is checked before it is used.
      auto who = std::ranges::find(memory->Highlights, skill->Id, [](auto& one) { return i64(one->SkillMasterId); });
      auto student = world.Find<CharacterBaseMaster>(*(*who)->CharacterBaseMasterId);
      EXPECT_TRUE(std::string_view(skill->DescriptionTemplates.front()->Template).contains(student->Name));
      Put(PartyTypes::Tactic, 2, world.With<&CharacterMaster::CharacterBaseMasterId>(student->Id)->Id);
      // A memory with several skills comes by more than once, so it is added only when not yet
      // held.
      auto own = Held().With<&Memory::MMemoryId>(memory->Id);
      if (!own) own = Held().Add(Memory{.MMemoryId = memory->Id});
      Held().Edit(Held().AllWith<&PartyMemory::PartyId>(PartyOf(PartyTypes::Tactic)).front(),
                  [&](PartyMemory& place) { place.MemoryId = own->Id; });
      auto battle = anna(PostApiDebugRetryBattle, {.UPartyId = PartyOf(PartyTypes::Tactic), .MQuestId = Exercise});
      EXPECT_TRUE(std::ranges::any_of(battle->Events, [&](auto& event) {
        auto* used = event.template As<PawnUsesSkillEvent>();
        return used && used->SkillId->Value == skill->Id;
      })) << std::string(skill->Name);
    }
  }
  EXPECT_EQ(kinds.size(), 4u) << "each switch finds some";
}

TEST_F(StrengthTest, MemoriesAndFriendsHelpInTheMaze) {
  constexpr i64 FindsOre = 10001;
  // Nothing in this test gives it to her, so a new player must begin with it.
  auto memory = Held().With<&Memory::MMemoryId>(FindsOre);
  ASSERT_TRUE(memory);
  Held().Edit(Held().AllWith<&PartyMemory::PartyId>(PartyOf(PartyTypes::Maze)).front(),
              [&](PartyMemory& place) { place.MemoryId = memory->Id; });
  Client ben(*this, "ben");
  // Free entry lets ben join by his request alone; nobody accepts it here.
  anna(PostApiCircleCreate, {.Name = PlayerText("朝練"),
                             .JoinType = CircleJoinTypes::FreeEntry,
                             .CircleThumbnailFrameMasterId = 1,
                             .CircleThumbnailIconMasterId = 1});
  ben(PostApiCircleJoinRequest, anna(GetApiCircleMyCircle)->CircleCode);
  ben(PostApiDebugGiveCharacters);
  auto& friendly = *server->FindPlayer(ben.userCode);
  auto lent = friendly.With<&Character::CharacterMasterId>(Stargazer);
  // The changed rarity marks this character, so that she can be recognized in anna's party at the
  // end.
  friendly.Edit(lent, [](Character& c) { c.CharacterRarity = CharacterRarities::Ur; });
  ben(PostApiCircleSetSupportCharacters, {.DefenderCharacterId = lent->Id});

  anna(PostApiMazeStart, 1, {.PartyId = PartyOf(PartyTypes::Maze), .LevelNumber = 1});
  anna(PostApiMazeCommand, 1, {SelectOptionCommand{1}});
  // A reference into what the server remembers of the run, so the phase set below takes effect at
  // the next command.
  auto& run = Held().Remember().Maze;
  EXPECT_GT(run.RelicOre, 0) << "she carries what finds ore";
  EXPECT_THAT(run.Relics, IsEmpty());

  run.Phase = MazePhases::HelpOption, run.Step = 2;  // where help is offered by type
  // In this phase the option's number is the type itself, and the lent character must be of that
  // type to be offered.
  auto state = anna(PostApiMazeCommand, 1, {SelectOptionCommand{static_cast<i32>(CharacterTypes::Energy)}});
  auto& offered = state->PhaseData.As<HelpDecisionPhaseData>()->Options;
  ASSERT_EQ(offered.size(), 1u) << "whom her circle has set, and nobody else";
  EXPECT_EQ(offered[0]->UserName.Raw(), friendly.Only<User>()->Name.Raw());
  anna(PostApiMazeCommand, 1, {SelectOptionCommand{1}});
  auto helper = *anna(PostApiMaze, 1)->PhaseData.As<PartyFormationPhaseData>()->Characters.back();
  EXPECT_EQ(helper.CharacterRarity, CharacterRarities::Ur);
}
