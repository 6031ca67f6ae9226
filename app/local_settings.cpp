#include "app/local_settings.h"

#include <cstdio>

#include <fmt/core.h>

#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/preferences.h"

Value StoredDate::ToValue() const {
  using namespace std::chrono;
  sys_time<Instant::Duration> time{At.SinceUnix()};
  auto day = floor<days>(time);
  year_month_day date{day};
  hh_mm_ss clock{time - day};
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:07}Z", static_cast<int>(date.year()),
                     static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()), clock.hours().count(),
                     clock.minutes().count(), clock.seconds().count(), clock.subseconds().count());
}

void StoredDate::FromValue(const Value& from) {
  using namespace std::chrono;
  int y = 1, m = 1, d = 1, hour = 0, minute = 0, second = 0, offsetHour = 0, offsetMinute = 0, length = 0;
  const auto& text = from.AsText();
  if (std::sscanf(text.c_str(), "%d-%d-%dT%d:%d:%d%n", &y, &m, &d, &hour, &minute, &second, &length) < 6) return;
  std::int64_t fraction = 0;
  std::size_t at = static_cast<std::size_t>(length);
  if (at < text.size() && text[at] == '.') {
    std::int64_t unit = Instant::Duration::period::den;
    for (++at; at < text.size() && text[at] >= '0' && text[at] <= '9'; ++at)
      fraction += (text[at] - '0') * (unit /= 10);
  }
  // An older text may name an offset instead of "Z".
  if (at < text.size() && std::sscanf(text.c_str() + at, "%d:%d", &offsetHour, &offsetMinute) == 2 && offsetHour < 0) {
    offsetMinute = -offsetMinute;
  }
  auto day = sys_days{year{y} / m / d};
  At = Instant::FromUnix(day.time_since_epoch() + hours{hour - offsetHour} + minutes{minute - offsetMinute} +
                         seconds{second} + Instant::Duration{fraction});
}

Value SoundSettings::ToValue() const {
  auto all = ListedFields(*this);
  all.emplace_back("EnableBgm", EnableBgm());
  all.emplace_back("EnableSe", EnableSe());
  all.emplace_back("EnableVoice", EnableVoice());
  return all;
}

void LocalSettingsManager::Save(std::shared_ptr<LocalSettings> settings) {
  Preferences::Set(LocalSettingsKey, WriteJson(ToValue(*settings)));
  cached = std::move(settings);
}

std::shared_ptr<LocalSettings> LocalSettingsManager::Load() {
  if (cached) return cached;
  cached = std::make_shared<LocalSettings>();
  auto text = Preferences::Get(LocalSettingsKey);
  if (text.empty()) return cached;
  if (auto stored = ReadJson(text)) {
    FromValue(*stored, *cached);
  } else {
    Log::Error("the stored settings cannot be read and are replaced by the defaults: " + stored.error());
    Preferences::Set(DamagedSettingsKey, text);
  }
  return cached;
}

void LocalSettingsManager::Delete() {
  Preferences::Remove(LocalSettingsKey);
  Preferences::Flush();
  cached.reset();
}
