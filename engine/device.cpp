#include "engine/device.h"

#include <QString>
#include <QSysInfo>
#include <ctime>
#include <fstream>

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

Instant::Duration Elapsed() {
  if (fixed.IsSet()) return fixed.SinceUnix();
  timespec time{};
  clock_gettime(CLOCK_BOOTTIME, &time);
  return std::chrono::seconds(time.tv_sec) +
         std::chrono::duration_cast<Instant::Duration>(std::chrono::nanoseconds(time.tv_nsec));
}

std::string OperatingSystem() { return QSysInfo::prettyProductName().toStdString(); }

std::string Model() {
  std::string name;
  std::getline(std::ifstream("/sys/class/dmi/id/product_name"), name);
  return name.empty() ? QSysInfo::currentCpuArchitecture().toStdString() : name;
}

}  // namespace Device
