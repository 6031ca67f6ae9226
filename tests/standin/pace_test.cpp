/*
 * Plays the story day by day through the server's own calls, to show that a trained team gets to
 * the end in four to ten days and an untrained one stays in the first chapter. A day goes through
 * TakeWhatThereIs, Train and GoOn; ChooseTeam runs on the first day, and the ids it leaves in team
 * are what Train and Form work with. Drawing and training go on until the server refuses. Whether
 * a fight was won is read from the player's progress, not from the battle's answer.
 */
#include <algorithm>
#include <set>

#include "api/endpoints/character.h"
#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/endpoints/story.h"
#include "standin/goods.h"
#include "tests/standin/client.h"

using namespace standin;

namespace {

constexpr i64 MainStory = 1;

/// Somebody who comes once a day, takes what there is, and goes on in the story until they have been beaten three times.
struct PaceTest : ServerTest {
  Client anna{*this, "anna"};
  const GameWorld& world = server->TheWorld();
  std::vector<i64> team;

  Player& Held() { return *server->FindPlayer(anna.userCode); }
  template <class... A>
  bool Does(A... call) {
    anna(call...);
    return anna.faults.empty() && anna.response.StatusCode == 200;
  }
  // Ends only at a refusal, so it suits calls that use something up. The faults must be those of
  // the last call alone, or one refusal would make every later Does fail.
  template <class... A>
  void Exhausts(A... call) {
    while (Does(call...)) continue;
  }
  const CharacterMaster& StyleOf(const Character& student) {
    return *world.Find<CharacterMaster>(student.CharacterMasterId);
  }

  void TakeWhatThereIs() {
    Does(PostApiLoginBonusesTryReceive);
    Does(PostApiMiningReceive);
    Does(PostApiMissionsReceiveAllCurrentRewards, opt<MissionCategories>());
    for (auto category : {MissionCategories::Daily, MissionCategories::DailyMissionPoint, MissionCategories::Goal}) {
      Does(PostApiMissionsReceiveAllCurrentRewards, opt(category));
    }
    Does(PostApiInboxesReceivePost.Second);
    for (auto& draw : world.All<GachaDetailMaster>()) Exhausts(PostApiGachasRoll, draw->Id);
  }

  /// One who holds the front, one who helps, and three who fight.
  void ChooseTeam() {
    auto students = Held().All<Character>();
    std::ranges::stable_sort(students, std::greater(), [&](auto& own) { return StyleOf(*own).MaxCombatPower; });
    team.clear();
    // The number is the size the team may have afterwards, not how many to add, so a missing role
    // is made up by the next: without a tank, two who support are taken and then three others.
    // Within a role the strongest come first, as the list is sorted.
    auto take = [&](std::size_t most, auto fits) {
      for (auto& own : students) {
        if (team.size() < most && !std::ranges::count(team, own->Id) && fits(StyleOf(*own).RoleType)) {
          team.push_back(own->Id);
        }
      }
    };
    using enum CharacterRoleTypes;
    take(1, [](auto role) { return role == Tank; });
    take(2, [](auto role) { return role == Support; });
    take(5, [](auto role) { return role != Tank && role != Support; });
  }

  /// A quest may lend somebody, in whose place one of the team stays at home.
  void Form(const QuestMaster& quest) {
    EditPartyParametersPayload party;
    std::set<i32> taken;
    auto lent = quest.TrialPartyMasterId
                    ? world.AllWith<&TrialPartyCharacterMaster::TrialPartyMasterId>(i64(*quest.TrialPartyMasterId))
                    : std::vector<one<TrialPartyCharacterMaster>>();
    for (auto& guest : lent) {
      taken.insert(guest->Position);
      party.SlotParameters.push_back(
          EditSlotParametersPayload{.Position = guest->Position, .TrialPartyCharacterMasterId = guest->Id});
    }
    for (auto id : team) {
      auto& style = StyleOf(*Held().Find<Character>(id));
      bool isLent = std::ranges::any_of(lent, [&](auto& guest) { return guest->CharacterMasterId == style.Id; });
      // With five in the team and one guest, four go along and the one chosen last stays at home.
      // Whoever is lent in the same style is passed over too, so she does not stand there twice.
      if (isLent || taken.size() == team.size()) continue;
      bool isBehind = style.PositionType == CharacterPositionTypes::Back;
      // Each tries the middle of her own row, then its sides, then the other row. The insert both
      // asks whether a place is free and takes it, so a second student of the back gets 4 when the
      // first has 5.
      auto rows = isBehind ? std::array{5, 4, 6, 2, 1, 3} : std::array{2, 1, 3, 5, 4, 6};
      auto place = *std::ranges::find_if(rows, [&](auto at) { return taken.insert(at).second; });
      party.SlotParameters.push_back(EditSlotParametersPayload{.CharacterId = id, .Position = place});
    }
    EXPECT_TRUE(Does(PostApiPartyCharacters, PartyOfStory(), party));
  }
  i64 PartyOfStory() { return Held().With<&Party::Type>(static_cast<i64>(PartyTypes::MainQuest))->Id; }

  void BreakLimits(i64 id) {
    auto own = Held().Find<Character>(id);
    auto card =
        world.With<&CharacterLimitBreakItemMaster::CharacterMasterId>(i64(own->CharacterMasterId))->ItemMasterId;
    UsingRarityupParametersPayload price;
    price.UsingRarityupItems.push_back(UsingItemParametersPayload{.ItemMasterId = card, .Quantity = 50});
    Exhausts(PostApiCharacterRarityActivate, id, price);
  }
  /// The team rises evenly, as far as the notebooks last.
  void Train() {
    for (auto id : team) BreakLimits(id);
    for (bool hasRisen = true; hasRisen;) {
      hasRisen = false;
      // The |= asks for everybody even when somebody has risen already; with || the round would
      // stop at the first success and raise one student alone.
      for (auto id : team)
        hasRisen |= Does(PostApiCharacterLevelup, id, opt<i32>(), opt(Held().Find<Character>(id)->Level + 1));
    }
    for (auto id : team) {
      i64 style = Held().Find<Character>(id)->CharacterMasterId;
      for (auto& skill : Held().AllWith<&CharacterSkill::CharacterMasterId>(style)) {
        Exhausts(PostApiCharacterSkillsLevelup, id, i64(skill->CharacterSkillMasterId));
      }
    }
  }

  i32 Progress() { return Held().With<&Location::LocationMasterId>(MainStory)->ClearedSequence; }
  // Gives nothing once the last place is cleared, by which the loops know that the story is at its
  // end.
  one<LocationNodeMaster> NextPlace() {
    return world.First<LocationNodeMaster>(
        [&](auto& node) { return node.LocationMasterId == MainStory && node.Sequence == Progress() + 1; });
  }
  void GoOn() {
    for (int defeats = 0; defeats < 3;) {
      auto next = NextPlace();
      if (!next) return;
      auto before = Progress();
      auto quest = world.Find<QuestMaster>(*next->QuestMasterId);
      if (quest) Form(*quest);
      bool isOpen =
          quest ? Does(PostApiBattleStart, StartBattlePayload{.UPartyId = PartyOfStory(), .MQuestId = quest->Id})
                : Does(PostApiEpisodesReadPost.Second, MainStory, i64(*next->EpisodeMasterId));
      // A refusal ends the day without being a defeat. What counts as one is a call that was
      // accepted and left the progress where it was: 7 before and 7 after adds one. A win in
      // between takes no defeat back.
      if (!isOpen) return;
      defeats += Progress() == before;
    }
  }
};

}  // namespace

TEST_F(PaceTest, WhoeverTrainsReachesTheEndWithinDaysAndNeverStandsForLong) {
  for (unsigned seed = 1; seed <= 3; ++seed) {
    FixChance(seed);
    // Each seed gets a new player, while the clock goes on from where the last one stopped. The
    // old ids stay in team until ChooseTeam clears them on day 0.
    anna = Client(*this, "player" + std::to_string(seed));
    int day = 0, halt = 0;
    for (; NextPlace() && day < 10; ++day) {
      auto before = Progress();
      TakeWhatThereIs();
      if (day == 0) ChooseTeam();
      Train();
      GoOn();
      // Counts days in a row without progress, so two are allowed and the third fails. The name is
      // looked up only in that case, and then there is a next place, since nothing was cleared.
      halt = Progress() == before ? halt + 1 : 0;
      EXPECT_LE(halt, 2) << "at " << std::string(NextPlace()->Name);
      server->Set().secondsAhead += 24 * 3600;
    }
    EXPECT_FALSE(NextPlace());
    // Whoever gets through on the fourth day leaves the loop with day at 4, as the count goes up
    // before the story is looked at again.
    EXPECT_GE(day, 4) << "seed " << seed;
  }
}

TEST_F(PaceTest, NobodyLeavesTheFirstChapterWithoutTraining) {
  constexpr i64 FirstChapter = 1;
  ChooseTeam();
  GoOn();
  EXPECT_EQ(i64(*NextPlace()->ChapterMasterId), FirstChapter);
}
