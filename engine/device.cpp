/*
 * Answers questions about the machine through Qt and Linux. A fixed time and a substitute browser
 * are kept here, and Now, Elapsed and OpenPage turn to the system only while these are unset.
 */
#include "engine/device.h"

#include <QClipboard>
#include <QDesktopServices>
#include <QGuiApplication>
#include <QString>
#include <QSysInfo>
#include <QUrl>
#include <QUuid>
#include <ctime>
#include <fstream>

#include "engine/preferences.h"

namespace Device {
namespace {

Instant fixed;
std::function<bool(const std::string&)> browser;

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
  // On Linux this clock also counts the time spent suspended, which CLOCK_MONOTONIC leaves out.
  clock_gettime(CLOCK_BOOTTIME, &time);
  return std::chrono::seconds(time.tv_sec) +
         std::chrono::duration_cast<Instant::Duration>(std::chrono::nanoseconds(time.tv_nsec));
}

std::string OperatingSystem() { return QSysInfo::prettyProductName().toStdString(); }

std::string Model() {
  std::string name;
  std::getline(std::ifstream("/sys/class/dmi/id/product_name"), name);
  // The name stays empty when the file cannot be read; the processor's architecture is given then.
  return name.empty() ? QSysInfo::currentCpuArchitecture().toStdString() : name;
}

std::string UniqueIdentifier() {
  constexpr auto Key = "DeviceUniqueIdentifier";
  auto id = Preferences::Get(Key);
  // The first call makes the identifier and stores it for later ones. Id128 writes 32 hexadecimal
  // digits without braces or hyphens.
  if (id.empty()) Preferences::Set(Key, id = QUuid::createUuid().toString(QUuid::Id128).toStdString());
  return id;
}

void CopyToClipboard(std::string_view text) {
  QGuiApplication::clipboard()->setText(QString::fromUtf8(text.data(), static_cast<qsizetype>(text.size())));
}

bool OpenPage(std::string_view address) {
  QUrl url(QString::fromUtf8(address.data(), static_cast<qsizetype>(address.size())), QUrl::StrictMode);
  bool isPage = url.scheme() == "https" || url.scheme() == "http";
  if (!isPage || !url.isValid()) return false;
  return browser ? browser(url.toEncoded().toStdString()) : QDesktopServices::openUrl(url);
}

void SetBrowser(std::function<bool(const std::string&)> next) { browser = std::move(next); }

}  // namespace Device
