#pragma once

#include <span>
#include <string>
#include <vector>

#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

class IAdjustedTime;
class IIconArgsFromThing;
class IMemoryDB;
struct LoginBonus;

/// A day's reward, as all windows of login bonuses show it.
struct LoginBonusRewardCell {
  i64 Id{};
  i32 DayCount{};
  bool IsReceived = false, CanReceiveReward = false;
  std::vector<IconArgs> Icons;
  std::string Name;  // of what comes alone
  FIELDS(DayCount, IsReceived, CanReceiveReward, Icons, Name)
};

/// Stamps land on what the player has just received.
void Stamp(LoginBonusRewardCell& cell, bool isReceived, bool withAnimation);

/// What the windows of login bonuses read.
class LoginBonusCells {
 public:
  /// Rewards for the number of logins, of a campaign or an anniversary.
  std::vector<LoginBonusRewardCell> OfLogins(const LoginBonus& bonus, bool withStamp) const;
  /// Rewards for all logins of a month.
  std::vector<LoginBonusRewardCell> OfAllLogins(const LoginBonus& bonus, bool withStamp) const;
  std::vector<IconArgs> IconsOf(i64 loginBonusThingPackageMasterId, bool onlyFirst = true) const;
  /// "あと2日3時間"; nothing without an end.
  std::string RemainingText(opt<Instant> end) const;

 private:
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IIconArgsFromThing& icons = Given();
};
