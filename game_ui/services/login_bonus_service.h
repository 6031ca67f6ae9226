#pragma once

#include "api/records/record.h"
#include "base/container.h"
#include "ui_framework/navigator.h"

class IAdjustedTime;
class IMemoryDB;
class IPerkService;
struct LoginBonus;
struct LoginBonusMaster;

/// Each kind of bonus has a window of its own. What the player has just received is stamped there.
Task<> OpenLoginBonusWindow(IGameNavigator& navigator, const LoginBonus& bonus, bool withStamp);

class ILoginBonusService {
 public:
  virtual ~ILoginBonusService() = default;
  /// How many days of the month's bonus the player may still collect.
  virtual i32 RemainingCollections(const LoginBonusMaster& bonus) const = 0;
  virtual bool HasActiveBadge(const LoginBonusMaster& bonus) const = 0;
  virtual bool HasActiveBadge() const = 0;
};

class LoginBonusService : public ILoginBonusService {
 public:
  using Exposes = Interfaces<ILoginBonusService>;
  LoginBonusService(IMemoryDB& db, IAdjustedTime& time, IPerkService& perks) : db(db), time(time), perks(perks) {}
  i32 RemainingCollections(const LoginBonusMaster& bonus) const override;
  bool HasActiveBadge(const LoginBonusMaster& bonus) const override;
  bool HasActiveBadge() const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
  IPerkService& perks;
};
