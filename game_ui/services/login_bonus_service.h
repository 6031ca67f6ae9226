#pragma once

#include <map>
#include <optional>
#include <string>

#include "api/connection/api_client.h"
#include "api/store/lost_answers.h"
#include "base/container.h"
#include "base/fields.h"
#include "base/same.h"

class IAdjustedTime;
class IMemoryDB;
class IPerkService;
struct LoginBonusMaster;
struct LoginBonusResult;

/// The day's login is stamped once. Where the answer gets lost, the player's rows tell what it has stamped. Where the
/// player has left meanwhile, or ended the game before they have read of it, that belongs to the next answer, so that it
/// is seen.
class LoginStamps : public Kept {
 public:
  Task<Result<list<one<LoginBonusResult>>>> Receive();
  /// The player has read of all that has been received.
  void HaveBeenRead();
  /// Whoever plays on when a day of the game ends has logged in on the next one, too.
  bool AreDue() const;
  /// Whether any have been received since the player has signed in.
  bool HaveBegun() const { return nextDay.has_value(); }

 private:
  /// Each stamp changes it: a month's bonus is counted anew in the next month, and ends later.
  struct Standing {
    opt<Instant> EndAt;
    i32 LoginCount{};
    FIELDS(EndAt, LoginCount)
    bool operator==(const Standing&) const = default;
  };
  using Standings = std::map<i64, Standing>;  // by bonus
  Standings Now() const;
  std::string Note() const;

  IApiClient& api = Given();
  IAdjustedTime& time = Given();
  IMemoryDB& db = Given();
  LostAnswers lost;
  std::optional<Standings> unanswered;  // before the call
  opt<Instant> nextDay;
  CompositeDisposable forgetting = SamePlayer::WhenOver([this] {
    unanswered.reset();
    nextDay.reset();
  });
};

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
