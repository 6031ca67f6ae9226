#include "game_ui/services/login_bonus_service.h"

#include <algorithm>

#include "api/endpoints/home.h"
#include "api/records/login_bonus.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "game_ui/services/period.h"
#include "game_ui/services/perk_service.h"

Task<Result<list<one<LoginBonusResult>>>> LoginStamps::Receive() {
  bool wasLost = unanswered.has_value();
  if (!wasLost) {
    unanswered.emplace();
    for (auto bonus : db.LoginBonuses) unanswered->emplace(bonus->Id, Standing(bonus->EndAt, bonus->LoginCount));
  }
  auto stamped = co_await api(PostApiLoginBonusesTryReceive);
  if (!stamped) co_return stamped;
  nextDay = time.NextDailyResetTime();
  auto before = std::exchange(unanswered, std::nullopt).value();
  if (!wasLost) co_return stamped;
  for (auto bonus : db.LoginBonuses) {
    auto isTold = [&](auto& result) { return result->LoginBonusId == bonus->Id; };
    if (Standing(bonus->EndAt, bonus->LoginCount) != before[bonus->Id] && std::ranges::none_of(stamped.Data, isTold))
      stamped.Data.push_back(LoginBonusResult{.LoginBonusId = bonus->Id});
  }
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
