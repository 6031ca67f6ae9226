#include <set>

#include "api/endpoints/character.h"
#include "api/endpoints/quest.h"
#include "api/endpoints/story.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/income.h"
#include "standin/perks.h"
#include "standin/progress.h"
#include "standin/spots.h"
#include "standin/status.h"

namespace standin {

namespace {

constexpr i64 GemsForNewRequests = 100;
constexpr i32 SkipsADay = 3, PointsOfAShortMeeting = 30;  // as many as the best answer brings

one<BooleanResult> SkipWork(Call& call) {
  auto mining = call.player.Only<Mining>();
  auto skip = call.world.With<&MiningSkipMaster::SkipCount>(mining->TodaySkipCount + 1);
  auto limit = SkipsADay + PerksOf(call, AdditionalPerkTypes::SkipCount).Whole();
  if (!skip || mining->TodaySkipCount >= limit) throw Refusal{"mining", "本日はこれ以上スキップできません。"};
  Pay(call, {.gems = skip->RequiredGem});
  call.player.Edit(mining, [](Mining& m) { ++m.TodaySkipCount; });
  call.player.Notify(ReceiveMiningReward{GiveIncome(call, std::chrono::minutes(skip->SkipMinutes))});
  Count(call, MissionConditionTypes::LeavingTimeCount);
  return Done();
}

/// Whether a student can do what is asked of them. A place without a rarity is for nobody.
bool Suits(Call& call, opt<i64> student, opt<CharacterRarities> rarity, opt<CharacterAttributes> attribute) {
  if (!student || !rarity) return !student && !rarity;
  auto character = call.player.Find<Character>(*student);
  return character->CharacterRarity >= *rarity &&
         (!attribute || call.world.Find<CharacterMaster>(character->CharacterMasterId)->Attribute == *attribute);
}

one<BooleanResult> BeginVolunteering(Call& call, i64 id, opt<i64> first, opt<i64> second, opt<i64> third) {
  auto work = Known(FindVolunteering(call, id));
  auto wanted = call.world.Find<VolunteerMaster>(work->VolunteerMasterId);
  if (VolunteersLeftToday(call) <= 0) throw Refusal{"volunteer", "本日の課外活動はすべて終わりました。"};
  bool suit = Suits(call, first, wanted->Slot1Rarity, wanted->Slot1Attribute) &&
              Suits(call, second, wanted->Slot2Rarity, wanted->Slot2Attribute) &&
              Suits(call, third, wanted->Slot3Rarity, wanted->Slot3Attribute);
  if (work->StartedAt || !suit) return Done(false);
  std::set<i64> busy;
  for (auto& other : call.player.All<Volunteer>()) {
    for (auto& student : {other->UCharacterId1, other->UCharacterId2, other->UCharacterId3}) busy.insert(*student);
  }
  for (auto& student : {first, second, third}) {
    if (student && !busy.insert(*student).second) return Done(false);
  }
  if (!call.player.Find<Volunteer>(id)) call.player.Add(*work);
  call.player.Edit(work, [&](Volunteer& v) {
    v.StartedAt = call.now;
    v.UCharacterId1 = first, v.UCharacterId2 = second, v.UCharacterId3 = third;
  });
  return Done();
}

/// Raises a level as far as what the player holds goes.
one<BooleanResult> RaiseSchoolLevel(Call& call, i64 id) {
  auto& [world, player, now, everyone] = call;
  auto master = world.Find<ActuatorMaster>(id);
  auto actuator = player.With<&Actuator::ActuatorMasterId>(id);
  auto from = actuator ? actuator->Level : 1;  // without a row of its own it stands at the first level
  auto level = from;
  while (true) {
    auto step = world.First<ActuatorRequirementMaster>([&](auto& row) {
      return row.ActuatorRequirementGroupMasterId == master->ActuatorRequirementGroupMasterId && row.Level == level + 1;
    });
    if (level == from) Known(step);
    Price price;
    if (step) price.AddItem(step->ItemMasterId, step->Quontity);
    if (level > from && (!step || !CanPay(player, price))) break;
    Pay(call, price);
    ++level;
  }
  player.Edit(player.For<&Actuator::ActuatorMasterId>(id), [&](Actuator& a) { a.Level = level; });
  RefreshCombatPower(world, player, player.All<Character>());
  Count(call, MissionConditionTypes::SchoolLevelEnhanceCount);
  Count(call, master->CharacterType ? MissionConditionTypes::EnhanceAnyTypeSchoolLevel
                                    : MissionConditionTypes::EnhanceAnyAttributeSchoolLevel);
  return Done();
}

}  // namespace

void AddSchoolAnswers(Routes& routes) {
  routes.On(PostApiMiningReceive, [](Call& call) {
    auto received = GiveIncome(call);
    if (received.empty()) return Done(false);
    call.player.Notify(ReceiveMiningReward{received});
    Count(call, MissionConditionTypes::LeavingTimeCount);
    return Done();
  });
  routes.On(PostApiMiningSkip, SkipWork);

  routes.On(PostApiVolunteersSelect, [](Call& call) {
    if (VolunteersLeftToday(call) <= 0) return Done(false);
    Pay(call, {.gems = GemsForNewRequests});
    AskForVolunteers(call);
    return Done();
  });
  routes.On(PostApiVolunteersBegin, BeginVolunteering);
  routes.On(PostApiVolunteersEnd,
            [](Call& call, i64 work) { return EndVolunteering(call, Known(call.player.Find<Volunteer>(work))); });
  routes.On(PostApiVolunteersEndAll, [](Call& call) {
    Things received;
    for (auto& work : call.player.All<Volunteer>()) {
      Add(received, EndVolunteering(call, work));
    }
    return received;
  });

  routes.On(PostApiActuatorsLevelUp, RaiseSchoolLevel);

  routes.On(PostApiSpotMeetingCharacter, [](Call& call, const SpotMeetingParameterPayload& payload) {
    std::set<i64> invited;
    for (auto& style : payload.CharacterMasterIds) {
      if (!style) continue;
      Known(call.player.With<&Character::CharacterMasterId>(*style));
      if (!invited.insert(call.world.Find<CharacterMaster>(*style)->CharacterBaseMasterId).second) {
        throw Refusal{"spot", "同じ生徒とは、一度だけ待ち合わせできます。"};
      }
    }
    Meet(call, payload.CharacterMasterIds);
    return Done();
  });
  routes.On(PostApiSpotAreaFirstView, [](Call& call, const SpotOpenAreaPayload& payload) {
    for (auto id : payload.SpotAreaOpenIds) {
      call.player.Edit(call.player.Find<SpotAreaOpen>(id), [](SpotAreaOpen& area) { area.IsFirstView = true; });
    }
    return Done();
  });
  routes.On(PostApiSpotSkip, [](Call& call, i64 spotCharacter) {
    if (!KnowsAllFrom(call, spotCharacter)) {
      throw Refusal{"spot", "このキャラクターのエピソードをすべて既読後にスキップ可能になります"};
    }
    MeetAtSpot(call, spotCharacter);
    auto style = call.world.Find<SpotCharacterMaster>(spotCharacter)->CharacterMasterId;
    if (auto friendly = call.player.With<&Character::CharacterMasterId>(style)) {
      AddAffection(call, friendly, PointsOfAShortMeeting, AffectionActionType::Episode);
    }
    return Done();
  });
}

}  // namespace standin
