/*
 * Keeps the settings as one JSON text in the preferences and one shared object in memory. Load
 * reads the text once and then hands out the same object; Save writes the text and makes the given
 * object the shared one.
 */
#include "app/local_settings.h"

#include <fmt/core.h>

#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/preferences.h"

Value StoredDate::ToValue() const {
  using namespace std::chrono;
  sys_time<Instant::Duration> time{At.SinceUnix()};
  // Rounds down, also before 1970: one second before it gives 1969-12-31 and 23:59:59, never a
  // negative clock.
  auto day = floor<days>(time);
  year_month_day date{day};
  hh_mm_ss clock{time - day};
  return fmt::format("{:04}-{:02}-{:02}T{:02}:{:02}:{:02}.{:07}Z", static_cast<int>(date.year()),
                     static_cast<unsigned>(date.month()), static_cast<unsigned>(date.day()), clock.hours().count(),
                     clock.minutes().count(), clock.seconds().count(), clock.subseconds().count());
}

/// A date that cannot be read counts as never set.
void StoredDate::FromValue(const Value& from) { At = FromIso(from.AsText()).value_or(Instant{}); }

Value SoundSettings::ToValue() const {
  auto all = ListedFields(*this);
  all.emplace_back("EnableBgm", EnableBgm());
  all.emplace_back("EnableSe", EnableSe());
  all.emplace_back("EnableVoice", EnableVoice());
  return all;
}

void LocalSettingsManager::Save(std::shared_ptr<LocalSettings> settings) {
  // Written before it is cached, so if this throws, the earlier object stays the shared one. The
  // settings must not be null.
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
    // Set aside because the next Save overwrites the unreadable text.
    Preferences::Set(DamagedSettingsKey, text);
  }
  return cached;
}

void LocalSettingsManager::Delete() {
  Preferences::Remove(LocalSettingsKey);
  Preferences::Flush();
  cached.reset();
}
