#include "game_ui/login_bonus/login_bonus_cells.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/login_bonus.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/icons/icon_args_from_thing.h"

void Stamp(LoginBonusRewardCell& cell, bool isReceived, bool withAnimation) {
  cell.IsReceived = isReceived;
  if (!isReceived) return;
  for (auto& icon : cell.Icons) {
    icon.OverlayArgs = {.Flags = IconOverlayFlags::GrayOut | IconOverlayFlags::CheckMark,
                        .PlayCheckMarkAnimation = withAnimation};
  }
}

std::vector<IconArgs> LoginBonusCells::IconsOf(i64 package, bool onlyFirst) const {
  std::vector<IconArgs> all;
  for (auto& thing : db.LoginBonusThingsMaster.GetByLoginBonusThingPackageMasterId[package]) {
    all.push_back({.MainArgs = icons.From(*thing).Args.MainArgs});
    if (onlyFirst) break;
  }
  return all;
}

std::vector<LoginBonusRewardCell> LoginBonusCells::OfLogins(const LoginBonus& bonus, bool withStamp) const {
  std::vector<LoginBonusRewardCell> cells;
  for (auto& row : db.LoginBonusDetailsMaster.GetByLoginBonusMasterId[bonus.LoginBonusMasterId]) {
    LoginBonusRewardCell cell{.Id = row->Id,
                              .DayCount = row->LoginCount ? *row->LoginCount : 0,
                              .Icons = IconsOf(row->LoginBonusThingPackageMasterId, false)};
    auto things = db.LoginBonusThingsMaster.GetByLoginBonusThingPackageMasterId[row->LoginBonusThingPackageMasterId];
    if (cell.Icons.size() == 1) cell.Name = icons.From(*things.First()).Name;
    Stamp(cell, row->LoginCount && bonus.LoginCount >= cell.DayCount, withStamp && bonus.LoginCount == cell.DayCount);
    cells.push_back(std::move(cell));
  }
  return cells;
}

std::vector<LoginBonusRewardCell> LoginBonusCells::OfAllLogins(const LoginBonus& bonus, bool withStamp) const {
  std::vector<LoginBonusRewardCell> cells;
  auto extra = bonus.LoginBonusMasterId->ExtraLoginBonusMasterId;
  if (!extra) return cells;
  for (auto& row : db.ExtraLoginBonusDetailsMaster.GetByExtraLoginBonusMasterId[*extra]) {
    LoginBonusRewardCell cell{
        .Id = row->Id, .DayCount = row->LoginCount, .Icons = IconsOf(row->LoginBonusThingPackageMasterId)};
    Stamp(cell, bonus.LoginCount >= row->LoginCount, withStamp && bonus.LoginCount == row->LoginCount);
    cells.push_back(std::move(cell));
  }
  std::ranges::stable_sort(cells, {}, &LoginBonusRewardCell::DayCount);
  return cells;
}

std::string LoginBonusCells::RemainingText(opt<Instant> end) const {
  if (!end) return "";
  return GetFormattedTimeUntilTarget(time.Now(), *end,
                                     {.MinUnitType = TimeUnits::Hour, .AboveMinUnitPrefixText = "あと"});
}
