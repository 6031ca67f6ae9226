#include "engine/device.h"

namespace Device {
namespace {

Instant fixed;

}  // namespace

Instant Now() {
  if (fixed.IsSet()) return fixed;
  return Instant::FromUnix(
      std::chrono::duration_cast<Instant::Duration>(std::chrono::system_clock::now().time_since_epoch()));
}

void SetNow(Instant now) { fixed = now; }

}  // namespace Device
