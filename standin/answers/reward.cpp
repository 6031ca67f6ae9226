#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/periods.h"
#include "standin/perks.h"
#include "standin/progress.h"

namespace standin {

namespace {

// ---- Missions

Things Receive(Call& call, const one<Mission>& mission) {
  Things received;
  for (auto package : TakeRewards(call, mission)) Add(received, GivePackage(call, package));
  return received;
}

Things ReceiveOne(Call& call, i64 id) {
  auto mission = Known(call.player.With<&Mission::MissionMasterId>(id));
  if (auto no = ObstacleTo(call, *call.world.Find<MissionMaster>(id))) throw *no;
  return Receive(call, mission);
}

template <class Condition>
Things ReceiveWhere(Call& call, Condition condition) {
  Things received;
  for (auto& mission : call.player.All<Mission>()) {
    auto master = call.world.Find<MissionMaster>(mission->MissionMasterId);
    if (condition(*master) && !ObstacleTo(call, *master)) Add(received, Receive(call, mission));
  }
  return received;
}

// ---- Presents

bool IsWaiting(const Call& call, const Inbox& present) { return !present.ReceivedAt && present.ExpiredAt >= call.now; }

/// What finds no room in the bag goes on waiting, and the history names what has come.
Things Receive(Call& call, const one<Inbox>& present) {
  Things received;
  if (!IsWaiting(call, *present)) return received;
  std::vector<Inbox> parts;  // each with one thing
  bool isWhole = true;
  auto part = *present;
  part.Id = 0;
  auto take = [&](ThingTypes type, i64 id, i32 quantity) {
    auto room = type == ThingTypes::Item ? std::min<i64>(quantity, RoomFor(call, id)) : quantity;
    part.ThingType = type, part.ThingId = id;
    if (room > 0) {
      Give(call, received, type, id, room);
      part.Quantity = static_cast<i32>(room), part.ReceivedAt = call.now;
      parts.push_back(part);
    }
    if (room == quantity) return;
    part.Quantity = quantity - static_cast<i32>(room), part.ReceivedAt = std::nullopt;
    parts.push_back(part);
    isWhole = false;
  };
  if (present->InboxMasterId) {
    part.InboxMasterId = std::nullopt;
    part.InboxMessageMasterId = call.world.Find<InboxMaster>(*present->InboxMasterId)->InboxMessageMasterId;
    for (auto& thing : call.world.AllWith<&InboxThingMaster::InboxMasterId>(*present->InboxMasterId)) {
      take(thing->ThingType, thing->ThingId, thing->ThingQuantity);
    }
  } else {
    take(*present->ThingType, *present->ThingId, *present->Quantity);
  }
  if (isWhole) {
    call.player.Edit(present, [&](Inbox& inbox) { inbox.ReceivedAt = call.now; });
  } else if (!received.empty()) {
    call.player.Remove(present);
    for (auto& each : parts) call.player.Add(each);
  }
  return received;
}

Things ReceiveAll(Call& call, const std::vector<one<Inbox>>& presents) {
  Things received;
  for (auto& present : presents) Add(received, Receive(call, present));
  if (received.empty() && std::ranges::any_of(presents, [&](auto& present) { return IsWaiting(call, *present); })) {
    throw Refusal{"inbox", "もちものがいっぱいで、受け取れません。"};
  }
  return received;
}

/// Once a day a student sends a little something. They take turns.
one<BooleanResult> BringPresent(Call& call) {
  auto today = DayOf(call.now);
  if (!IsFirstOn(call.player.Remember().PresentDays, today)) return Done();
  auto presents = call.world.Where<InboxMaster>([](auto& present) { return present.Id >= FirstPresentOfStudents; });
  auto days = static_cast<std::size_t>(today.UnixSeconds() / std::chrono::seconds(std::chrono::days(1)).count());
  call.player.Add(Inbox{
      .InboxMasterId = presents[days % presents.size()]->Id, .SentAt = call.now, .ExpiredAt = call.now + PresentsStay});
  return Done();
}

// ---- Login bonuses

i32 DayOfMonth(Instant now) { return GameDate::From(DayOf(now)).Day; }

std::vector<one<LoginBonusThingMaster>> ThingsOf(Call& call, const one<LoginBonusDetailMaster>& detail) {
  return call.world.AllWith<&LoginBonusThingMaster::LoginBonusThingPackageMasterId>(
      detail->LoginBonusThingPackageMasterId);
}
one<LoginBonusResult> GiveDetail(Call& call, const LoginBonus& bonus, const one<LoginBonusDetailMaster>& detail) {
  LoginBonusResult result{.LoginBonusId = bonus.Id};
  for (auto& thing : ThingsOf(call, detail)) {
    Give(call, result.ReceivedThings, thing->ThingType, thing->ThingId, thing->ThingQuantity);
  }
  return result;
}

/// What a day of the calendar brings. One table can hold several months.
one<LoginBonusDetailMaster> DetailOf(Call& call, i64 master, i32 day, Instant inMonth) {
  auto month = GameDate::From(DayOf(inMonth)).Month;
  return call.world.First<LoginBonusDetailMaster>([&](auto& row) {
    return row.LoginBonusMasterId == master && row.Day == opt<i32>(day) && (!row.Month || *row.Month == month);
  });
}

/// How many missed days the player can still have.
i32 ClaimsLeft(Call& call, const LoginBonusCollection& collection) {
  auto free = PerksOf(call, AdditionalPerkTypes::CollectLoginBonusCount).Whole();
  return collection.AdditionalCount + free - collection.CollectedCount;
}

/// The month is over, and some claims that were paid for have brought nothing yet.
void SendPaidDays(Call& call, const LoginBonus& bonus, const LoginBonusCollection& collection) {
  auto paid = std::min(collection.AdditionalCount, ClaimsLeft(call, collection));
  for (auto day : bonus.CollectableDays) {
    if (paid-- <= 0) return;
    for (auto& thing :
         ThingsOf(call, DetailOf(call, bonus.LoginBonusMasterId, day, *bonus.EndAt - std::chrono::days(1)))) {
      Send(call, PresentForTheLate, thing->ThingType, thing->ThingId, thing->ThingQuantity);
    }
  }
}

/// A month's bonus goes by the calendar. Days without a visit can be made up for later.
one<LoginBonusDetailMaster> StampMonth(Call& call, const one<LoginBonus>& bonus) {
  auto today = DayOfMonth(call.now);
  auto& player = call.player;
  if (!bonus->EndAt || *bonus->EndAt <= call.now) {
    auto collection = player.For<&LoginBonusCollection::LoginBonusMasterId>(bonus->LoginBonusMasterId);
    SendPaidDays(call, *bonus, *collection);
    player.Edit(bonus, [&](LoginBonus& b) {
      b.Day = 0, b.LoginCount = 0, b.CollectableDays.clear();
      b.EndAt = MonthOf(MonthOf(call.now) + std::chrono::days(32));
    });
    player.Edit(collection, [](LoginBonusCollection& c) { c.CollectedCount = c.AdditionalCount = 0; });
  }
  player.Edit(bonus, [&](LoginBonus& b) {
    for (auto missed = *b.Day + 1; missed < today; ++missed) b.CollectableDays.push_back(missed);
    b.Day = today;
  });
  return DetailOf(call, bonus->LoginBonusMasterId, today, call.now);
}

/// All others go by the number of visits.
one<LoginBonusDetailMaster> StampVisit(Call& call, const one<LoginBonus>& bonus) {
  auto details = call.world.AllWith<&LoginBonusDetailMaster::LoginBonusMasterId>(bonus->LoginBonusMasterId);
  auto next = std::ranges::find(details, bonus->LoginCount + 1, [](auto& row) { return *row->LoginCount; });
  if (next == details.end()) return {};
  call.player.Edit(bonus, [&](LoginBonus& b) {
    b.Day = b.LoginCount + 1;
    b.IsFinish = *next == details.back();
    if (b.EndAt) b.EndAt = DayOf(call.now, details.end() - next);  // who stays away loses nothing
  });
  return *next;
}

void GiveForVisits(Call& call, const LoginBonusMaster& master, const LoginBonus& bonus, Things& received) {
  if (!master.ExtraLoginBonusMasterId) return;
  for (auto& extra :
       call.world.AllWith<&ExtraLoginBonusDetailMaster::ExtraLoginBonusMasterId>(*master.ExtraLoginBonusMasterId)) {
    if (extra->LoginCount != bonus.LoginCount) continue;
    for (auto& thing : call.world.AllWith<&LoginBonusThingMaster::LoginBonusThingPackageMasterId>(
             extra->LoginBonusThingPackageMasterId)) {
      Give(call, received, thing->ThingType, thing->ThingId, thing->ThingQuantity);
    }
  }
}

list<one<LoginBonusResult>> StampToday(Call& call) {
  list<one<LoginBonusResult>> results;
  bool isStamped = !IsFirstOn(call.player.Remember().LoginBonusDays, DayOf(call.now));
  auto masters = call.world.All<LoginBonusMaster>();
  std::ranges::stable_sort(masters, {}, [](auto& master) { return master->Order; });
  for (auto& master : masters) {
    if (!IsBetween(call.now, master->StartDate, master->EndDate)) continue;
    auto bonus = call.player.With<&LoginBonus::LoginBonusMasterId>(master->Id);
    if (!bonus && master->Type == LoginBonusTypes::LoginPass) continue;
    // A pass that has just been bought pays for today, too.
    bool isNewPass = bonus && master->Type == LoginBonusTypes::LoginPass && bonus->LoginCount == 0;
    if (isStamped && !isNewPass) continue;
    if (!bonus) bonus = call.player.For<&LoginBonus::LoginBonusMasterId>(master->Id);
    bool isMonth = master->Type == LoginBonusTypes::Month;
    auto detail = isMonth ? StampMonth(call, bonus) : StampVisit(call, bonus);
    if (!detail) continue;
    call.player.Edit(bonus, [](LoginBonus& b) { ++b.LoginCount; });
    auto result = GiveDetail(call, *bonus, detail);
    GiveForVisits(call, *master, *bonus, result.Edit().ReceivedThings);
    results.push_back(result);
  }
  return results;
}

one<LoginBonusCollection> CollectionOf(Call& call, i64 master) {
  return Known(call.player.With<&LoginBonusCollection::LoginBonusMasterId>(master));
}

/// Of last month's days none can be had any more.
one<LoginBonus> RunningMonth(Call& call, i64 master) {
  auto bonus = Known(call.player.With<&LoginBonus::LoginBonusMasterId>(master));
  if (bonus->EndAt && *bonus->EndAt <= call.now) throw Refusal{"login", "この報酬は受け取ることができません。"};
  return bonus;
}

list<one<LoginBonusResult>> ReceiveMissedDay(Call& call, i64 master, i32 day) {
  auto bonus = RunningMonth(call, master);
  if (std::ranges::find(bonus->CollectableDays, day) == bonus->CollectableDays.end()) {
    throw Refusal{"login", "この報酬は受け取ることができません。"};
  }
  auto collection = CollectionOf(call, master);
  if (ClaimsLeft(call, *collection) <= 0) throw Refusal{"login", "過去報酬の受取回数がありません。"};
  call.player.Edit(bonus, [&](LoginBonus& b) { std::erase(b.CollectableDays, day); });
  call.player.Edit(collection, [](LoginBonusCollection& c) { ++c.CollectedCount; });
  return {GiveDetail(call, *bonus, DetailOf(call, master, day, call.now))};
}

one<BooleanResult> BuyMissedDay(Call& call, i64 master) {
  RunningMonth(call, master);
  auto collection = CollectionOf(call, master);
  auto next =
      Known(call.world.With<&LoginBonusAdditionalCollectionMaster::AdditionalCount>(collection->AdditionalCount + 1));
  Pay(call, {.gems = next->GemQuantity});
  call.player.Edit(collection, [](LoginBonusCollection& c) { ++c.AdditionalCount; });
  return Done();
}

}  // namespace

void AddRewardAnswers(Routes& routes) {
  routes.On(PostApiMissionsReceiveCurrentRewards, ReceiveOne);
  routes.On(PostApiMissionsReceiveAllCurrentRewards, [](Call& call, opt<MissionCategories> category) {
    return ReceiveWhere(call, [&](auto& master) { return !category || master.Category == *category; });
  });
  routes.On(PostApiMissionsReceivePassRewards, [](Call& call, opt<i64> mission) { return ReceiveOne(call, *mission); });
  routes.On(PostApiMissionsReceiveGradualRewards, [](Call& call, opt<i64> day) {
    return ReceiveWhere(call, [&](auto& m) { return m.GradualMissionMasterId && *m.GradualMissionMasterId == *day; });
  });

  routes.On(PostApiInboxesCheck, BringPresent);
  routes.On(
      PostApiInboxesReceivePost,
      [](Call& call, i64 present) { return ReceiveAll(call, {call.player.Find<Inbox>(present)}); },
      [](Call& call) { return ReceiveAll(call, call.player.All<Inbox>()); });

  routes.On(PostApiLoginBonusesTryReceive, StampToday);
  routes.On(PostApiLoginBonusesReceive, ReceiveMissedDay);
  routes.On(PostApiLoginBonusesReceiveCountUp, BuyMissedDay);
}

}  // namespace standin
