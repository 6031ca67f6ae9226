#pragma once

#include "api/records/record.h"
#include "base/container.h"

class IAdjustedTime;
class IMemoryDB;
class IPerkService;
struct LoginBonusMaster;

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
