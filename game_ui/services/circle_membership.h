#pragma once

#include "api/records/enumerations.h"

/// Members stay members when another circle invites them.
constexpr bool IsMember(CircleCurrentStatuses status) {
  return status == CircleCurrentStatuses::Joined || status == CircleCurrentStatuses::NewInvited;
}
