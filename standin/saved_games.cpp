#include "standin/saved_games.h"

#include <QDir>
#include <sstream>

#include <fmt/core.h>

#include "api/records/all.h"
#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"
#include "base/log.h"
#include "engine/files.h"
#include "standin/circle_life.h"

namespace standin {

namespace {

constexpr auto CirclesFile = "circles.json", SessionsFile = "sessions.json", TillFile = "till.json",
               SeasonFile = "/season", PortFile = "/port";

template <class T>
Value Read(const std::string& text, T& things) {
  auto read = ReadJson(text);
  if (!read) throw Error(Error::Kinds::Format, read.error());
  FromValue(*read, things);
  return std::move(*read);
}

/// Invitations that were saved as a mere list have no end yet.
void ReadCircles(const std::string& text, std::map<std::string, Circle>& circles, Instant now) {
  auto saved = Read(text, circles);
  for (auto& [code, circle] : circles) {
    for (auto& invited : saved[code]["Invited"].Items()) {
      circle.Invited[invited.AsText()] = (now + InvitationsLast).UnixSeconds();
    }
  }
}

Player ReadPlayer(const std::string& text, const std::string& name, Instant now) {
  Player player;
  player.FromJson(text, name, now);
  if (player.All<User>().empty()) throw Error(Error::Kinds::Format, "there is no user in it");
  // Games that were saved when everybody played in one world name no account.
  if (player.Remembered().Account.empty()) player.Remember().Account = std::string(player.Only<User>()->Code).substr(1);
  return player;
}

}  // namespace

Season SavedGames::CurrentSeason(Instant now) {
  if (folder.empty()) return {.begun = now};
  std::istringstream file(Files::Read(folder + SeasonFile).value_or(""));
  std::int64_t begun = 0, lastBegun = 0;
  file >> begun >> lastBegun;
  auto season = Instant::FromUnixSeconds(begun);
  if (now < season || season + SeasonLength <= now) {
    lastBegun = begun, begun = now.UnixSeconds();
    Files::Write(folder + SeasonFile, fmt::format("{} {}", begun, lastBegun));
  }
  return {Instant::FromUnixSeconds(begun), lastBegun ? opt(Instant::FromUnixSeconds(lastBegun)) : std::nullopt};
}

int SavedGames::Port() const {
  return folder.empty() ? 0 : std::atoi(Files::Read(folder + PortFile).value_or("").c_str());
}
void SavedGames::KeepPort(int port) {
  if (!folder.empty() && port != Port()) Files::Write(folder + PortFile, std::to_string(port));
}

void SavedGames::Load(Everyone& everyone, Sessions& sessions, Till& till, Instant now) {
  if (folder.empty()) return;
  QDir files(QString::fromStdString(folder));
  for (auto& name : files.entryList({"*.json"}, QDir::Files)) {
    QFile file(files.filePath(name));
    if (!file.open(QIODevice::ReadOnly)) continue;
    auto text = file.readAll().toStdString();
    file.close();
    try {
      if (name == CirclesFile) ReadCircles(text, everyone.Circles, now);
      else if (name == SessionsFile) Read(text, sessions.All);
      else if (name == TillFile) Read(text, till.Open);
      else everyone.Players.emplace(name.chopped(5).toStdString(), ReadPlayer(text, name.toStdString(), now));
    } catch (const std::exception& failure) {
      auto aside = files.filePath(name + ".damaged");
      QFile::remove(aside);
      file.rename(aside);
      Log::Warning("A saved game is damaged and was set aside as " + aside.toStdString() + ": " + failure.what());
    }
  }
}

/// Writes the players before the till. If this is cut off in between, the till tells a purchase once more that has been
/// credited; the other way round one could be lost.
bool SavedGames::Save(Everyone& everyone, const Sessions& signedIn, const Till& till) {
  if (folder.empty()) return true;
  bool isSaved = true;
  for (auto& [code, player] : everyone.Players) {
    if (player.isUnsaved) player.isUnsaved = !Files::Write(folder + "/" + code + ".json", player.ToJson());
    isSaved &= !player.isUnsaved;
  }
  isSaved &= SaveAll(CirclesFile, everyone.Circles, circles);
  isSaved &= SaveAll(SessionsFile, signedIn.All, sessions);
  return SaveAll(TillFile, till.Open, sales) && isSaved;
}

template <class T>
bool SavedGames::SaveAll(const char* file, const T& things, std::optional<T>& written) {
  if (things == written) return true;
  if (!Files::Write(folder + "/" + file, WriteJson(ToValue(things), 1))) return false;
  written = things;
  return true;
}

void SavedGames::Forget(const std::string& userCode) {
  if (!folder.empty()) QFile::remove(QString::fromStdString(folder + "/" + userCode + ".json"));
}

}  // namespace standin
