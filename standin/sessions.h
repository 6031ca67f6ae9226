#pragma once

#include <map>
#include <string>
#include <string_view>

#include "base/fields.h"
#include "base/instant.h"

namespace standin {

/// The account of a viewer of the store, or of a device: nine letters.
std::string AccountOf(std::string_view name);

/// Who plays where. An account is signed in on one device at a time: whoever signs in anew ends what was before, and
/// the older device is told so.
class Sessions {
 public:
  /// The token by which a device is known from now on.
  std::string Open(const std::string& account, const std::string& userCode, Instant now);
  /// Whom a token stands for; empty when it is unknown or has been replaced.
  std::string UserOf(const std::string& token) const;
  bool IsReplaced(const std::string& token) const;
  void Forget(const std::string& userCode);

  struct Session {
    std::string Account, UserCode;
    std::int64_t ReplacedAt{};  // in seconds since 1970; 0 while it lasts
    FIELDS(Account, UserCode, ReplacedAt)
    bool operator==(const Session&) const = default;
  };
  std::map<std::string, Session> All;  // by the hash of the token, which itself is kept nowhere
};

}  // namespace standin
