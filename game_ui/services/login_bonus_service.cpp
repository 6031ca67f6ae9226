#include "game_ui/services/login_bonus_service.h"

#include "api/records/login_bonus.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/words.h"
#include "game_ui/services/destination_args.h"
#include "game_ui/services/period.h"
#include "game_ui/services/perk_service.h"

namespace {

constexpr Words<LoginBonusTypes> Windows{{
    {LoginBonusTypes::Month, "GameUi/MonthlyLoginBonusWindow"},
    {LoginBonusTypes::Campaign, "GameUi/EventLoginBonusWindow"},
    {LoginBonusTypes::Anniversary, "GameUi/SpecialLoginBonusWindow"},
    {LoginBonusTypes::LoginPass, "GameUi/LoginPassLoginBonusWindow"},
}};

}  // namespace

Task<> OpenLoginBonusWindow(IGameNavigator& navigator, const LoginBonus& bonus, bool withStamp) {
  return navigator.OpenWindow(Windows(bonus.LoginBonusMasterId->Type),
                              std::make_shared<LoginBonusWindowArgs>(bonus.Id, withStamp));
}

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
