#include "game_ui/services/login_bonus_service.h"

#include <algorithm>

#include <fmt/core.h>

#include "api/endpoints/home.h"
#include "api/records/login_bonus.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/convert.h"
#include "base/json.h"
#include "engine/preferences.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/period.h"
#include "game_ui/services/perk_service.h"

LoginStamps::Standings LoginStamps::Now() const {
  Standings now;
  for (auto bonus : db.LoginBonuses) now[bonus->Id] = {bonus->EndAt, bonus->LoginCount};
  return now;
}

/// On the device, from before a stamp until the player has read of it. The program may end in between.
std::string LoginStamps::Note() const { return fmt::format("BeforeStamps/{}", db.Users.First()->Code); }

void LoginStamps::HaveBeenRead() {
  if (HaveBegun() && !unanswered) Preferences::Remove(Note());
}

Task<Result<list<one<LoginBonusResult>>>> LoginStamps::Receive() {
  auto noted = ReadJson(Preferences::Get(Note()));
  if (noted && !HaveBegun() && !unanswered) FromValue(*noted, unanswered.emplace());
  bool wasLost = unanswered.has_value();
  if (!wasLost) unanswered = Now();
  if (!noted) Preferences::Set(Note(), WriteJson(ToValue(*unanswered)));
  Holdings before(db);
  auto stamped = co_await lost.Send([this] { return api(PostApiLoginBonusesTryReceive); },
                                    [this, before = Now()] { return before != Now(); });
  if (!stamped && !IsLost(stamped)) {
    if (stamped.Error().Reason != FailureReasons::Ended) unanswered.reset();  // a refusal is an answer, too
    co_return stamped;
  }
  nextDay = time.NextDailyResetTime();
  auto known = std::exchange(unanswered, std::nullopt).value_or(Now());
  if (stamped && !wasLost) co_return stamped;
  for (auto& [bonus, standing] : Now()) {
    bool isTold = std::ranges::count(*stamped, bonus, [](auto& result) { return result->LoginBonusId; }) > 0;
    if (standing != known[bonus] && !isTold) stamped.Data.push_back(LoginBonusResult{.LoginBonusId = bonus});
  }
  if (IsLost(stamped) && !stamped->empty()) stamped.Data.front().Edit().ReceivedThings = before.Gains();
  stamped.Errors.clear();
  co_return stamped;
}

bool LoginStamps::AreDue() const { return nextDay && time.Now() >= *nextDay; }

i32 LoginBonusService::RemainingCollections(const LoginBonusMaster& bonus) const {
  auto type = AdditionalPerkTypes::CollectLoginBonusCount;
  auto collection = db.LoginBonusCollections.Naming(ref<LoginBonusMaster>(bonus.Id)).First();
  return i32(perks.AcquirePerkValueBySubscription(type)) +
         i32(perks.AcquirePerkValueByVipRank(type, db.Users.First()->VipRank)) + collection->AdditionalCount -
         collection->CollectedCount;
}

bool LoginBonusService::HasActiveBadge(const LoginBonusMaster& bonus) const {
  if (bonus.Type != LoginBonusTypes::Month) return false;
  auto own = db.LoginBonuses.Naming(ref<LoginBonusMaster>(bonus.Id)).First();
  return !own->CollectableDays.empty() && RemainingCollections(bonus) > 0;
}

bool LoginBonusService::HasActiveBadge() const {
  auto now = time.Now();
  return bool(db.LoginBonusesMaster.First(
      [&](auto& bonus) { return IsOpen(bonus, now, Bounds::None) && HasActiveBadge(bonus); }));
}
