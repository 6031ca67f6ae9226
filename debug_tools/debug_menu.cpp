/*
 * Fills the observable properties behind the debug panel: tab names, the chosen tab's buttons, a
 * list of user and build facts, and a memory text renewed while the window shows. Buttons come
 * from DebugCommands(), and Pick and Run filter that list by the same tab rule, so a button's
 * position is enough to find its command. Show sets up the state with the panel closed; OpenPanel
 * then renews the facts and may bring up the manual, depending on a small JSON record in the
 * device's preferences.
 */
#include "debug_tools/debug_menu.h"

#include <malloc.h>

#include "api/connection/game_zone.h"
#include "api/records/player.h"
#include "base/convert.h"
#include "base/json.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/device.h"
#include "engine/preferences.h"
#include "engine/rendering.h"
#include "engine/templates.h"
#include "game_ui/kit/game_const.h"

namespace {

constexpr auto SettingsKey = "Velk_DebugLocalSetting";
// A tab's index is its enum value less one: index 0 is `Give`, which is 1. Pick and Run add the
// one back when they compare.
constexpr const char* TabNames[] = {"付与", "日時", "アセット", "シナリオ", "背景", "その他"};  // from `Give` on

// The names of the environments, by their numbers.
constexpr const char* Environments[] = {"Unknown", "Local",      "Development",   "Development01",   "Review",
                                        "Staging", "Production", "Development02", "PreRegistration", "Development03"};
// Indexed directly by the enum's number in RefreshUserInfo, like the tables around it, so a new
// enum value needs its name at the same position here.
constexpr const char* Platforms[] = {"Unknown", "Vantor", "GooglePlay", "AppStore"};
constexpr const char* Devices[] = {"Unknown", "Pc", "Sp", "Client", "AppStore", "GooglePlay"};
constexpr const char* Ratings[] = {"Normal", "Rated"};

struct DebugMenuArgs {
  static constexpr auto Window = "GameUi/DebugMenu";
};

// Eight stars whatever the token's length, so the panel tells only whether there is one.
std::string Masked(const std::string& token) { return token.empty() ? "未取得" : std::string(8, '*'); }

}  // namespace

DebugLocalSettings DebugLocalSettings::Load() {
  DebugLocalSettings settings;
  // With nothing readable in the preferences the defaults stay, and so the manual opens by itself.
  if (auto stored = ReadJson(Preferences::Get(SettingsKey))) FromValue(*stored, settings);
  return settings;
}
void DebugLocalSettings::Save() const { Preferences::Set(SettingsKey, WriteJson(ToValue(*this))); }

void DebugMenuController::Show() {
  Tabs = std::vector<std::string>(std::begin(TabNames), std::end(TabNames));
  IsOpen = false;
  Pick(0);
  RefreshUserInfo();
  // The baseline for LogTutorials. Without it the first database update would report long-cleared
  // stages as new.
  clearedStages = tutorials.GetClearedStages();
  db.OnUpdated.Subscribe(disposables, [this] { LogTutorials(); });
  memory.Run([this] { return WatchMemory(); }).Forget();
}

Task<> DebugMenuController::OpenPanel() {
  RefreshUserInfo();
  IsOpen = true;
  if (!DebugLocalSettings::Load().DisableAutoOpenManual) co_await OpenManual();
}

void DebugMenuController::Pick(int tab) {
  // Six tabs give the range 0 to 5: Pick(9) selects 5 and Pick(-1) selects 0.
  Category = std::clamp<int>(tab, 0, std::size(TabNames) - 1);
  std::vector<std::string> labels;
  for (auto& command : DebugCommands()) {
    if (int(command.Tab) == *Category + 1) labels.push_back(command.Label);
  }
  Buttons = std::move(labels);
}

Task<> DebugMenuController::Run(std::size_t place) {
  for (auto& command : DebugCommands()) {
    // The left test comes first, so `place` counts down on this tab's commands alone. With place
    // 2, two matching commands are passed over and the third finds 0 and runs. A place behind the
    // last button runs nothing.
    if (int(command.Tab) != *Category + 1 || place-- > 0) continue;
    co_return co_await command.Run(*this);
  }
}

Task<> DebugMenuController::OpenManual() {
  auto settings = DebugLocalSettings::Load();
  settings.DisableAutoOpenManual = co_await Ask(DebugManualArgs{.DisableAutoOpen = settings.DisableAutoOpenManual});
  settings.Save();
}

void DebugMenuController::CopyToken() {
  platform.CopyToClipboard(platform.Token());
  toast.ThrowMessage("クリップボードにコピーしました");
}
void DebugMenuController::OpenSwagger() { Device::OpenPage(SwaggerUrl()); }
std::string DebugMenuController::SwaggerUrl() const { return std::string(api.Environment()->BackendUrl) + "/swagger"; }

void DebugMenuController::RefreshUserInfo() {
  auto date = GameDate::From(time.Now());
  auto user = db.Users.First();
  UserInfo = std::vector<std::string>{
      fmt::format("Date: {} {:02}:{:02}:{:02}", ToGameDay(time.Now()), date.Hour, date.Minute, date.Second),
      "Version: " + configuration.DisplayVersion,
      Environments[int(configuration.Environment)],
      fmt::format("{}/{}/{}", Platforms[int(configuration.GamePlatform)], Devices[int(configuration.GameDevice())],
                  Ratings[int(configuration.GameRating)]),
      "UserId: " + (user ? std::to_string(user->Id) : "未取得"),
      fmt::format("InstanceLifetime: {}", configuration.InstanceLifetime),
      fmt::format("InstanceQuantityAllowance: {}", configuration.InstanceQuantityAllowance),
      "Token: " + Masked(platform.Token()),
      "Swagger: " + SwaggerUrl()};
}

void DebugMenuController::LogTutorials() {
  auto now = tutorials.GetClearedStages();
  std::string more;
  for (auto stage : now) {
    // Stages missing from the previous snapshot are collected: with A and B known and A, B, C
    // cleared now, the line names C. Updates that clear no stage log nothing.
    if (std::ranges::find(clearedStages, stage) != clearedStages.end()) continue;
    more += (more.empty() ? "" : ", ") + std::string(name_of(stage));
  }
  clearedStages = std::move(now);
  if (!more.empty()) Log::Info("チュートリアルが進みました: " + more);
}

Task<> DebugMenuController::WatchMemory() {
  constexpr std::size_t Megabyte = 1048576;
  while (true) {
    // The loop keeps turning while the display is off, so switching it on takes effect at the next
    // half-second step.
    if (ShowsMemory.Value()) {
      // Blocks obtained by mmap (hblkhd) lie outside the arena, so they are added to both sums.
      // The division is in whole numbers: 1.9 MB reads "1.0 MB".
      auto used = mallinfo2();
      MemoryText = fmt::format(
          "Memory Usage:\n  Allocated:      {}.0 MB\n  Reserved:       {}.0 MB\n\nRender Info:\n  Draw Calls:     {}\n",
          (used.uordblks + used.hblkhd) / Megabyte, (used.arena + used.hblkhd) / Megabyte, DrawnItems());
    }
    co_await Delay(0.5, Showing());
  }
}

void RegisterDebugTools(Scope& root) {
  AddWindow<DebugMenuController, DebugMenuArgs>(root, "debug_tools/DebugMenu.qml");
  RegisterDebugWindows(root);
  RegisterExceptionLog(root);
  RegisterDebugViewers(root);
  RegisterDebugBattles(root);
}

void ShowDebugMenu(const Element& layer) { Templates::Make(DebugMenuArgs::Window, layer, true); }
