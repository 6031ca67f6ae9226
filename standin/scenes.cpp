#include "standin/scenes.h"

#include <map>
#include <sstream>

#include <fmt/core.h>

#include "api/records/all.h"
#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"

namespace standin {

namespace {

constexpr auto UserName = "%usernameusernameuserna%";
constexpr std::string_view Player = "あなた";
constexpr int Slots = 5, Black = 2, SomebodyElse = 1, Delighted = 20;

struct Mood {
  int face, mark;  // as the player of stories numbers them
  const char* voice;
};
const std::map<std::string_view, Mood> Moods{
    {"calm", {0, 0, "calm"}},          {"happy", {2, 1, "happy"}},      {"laugh", {2, 13, "happy"}},
    {"shy", {1, 0, "soft"}},           {"angry", {3, 3, "brave"}},      {"sad", {4, 10, "worried"}},
    {"surprised", {5, 4, "startled"}}, {"confused", {6, 8, "worried"}}, {"scared", {7, 5, "startled"}},
    {"proud", {8, 11, "brave"}},       {"quiet", {0, 12, "soft"}},      {"idea", {2, 15, "call"}}};

struct Phrase {
  std::string Text, SpeakerName, TeamName;
  std::vector<std::string> VoiceAssetIds;
  std::vector<int> Speakers;
  FIELDS(Text, SpeakerName, TeamName, VoiceAssetIds, Speakers)
};

struct Background {
  std::string AssetId, BgmAssetId, SoundEffect;
  int FadeType{}, FadeInDuration = 300, FadeWaitDuration = 200, FadeOutDuration = 400;
  FIELDS(AssetId, BgmAssetId, SoundEffect, FadeType, FadeInDuration, FadeWaitDuration, FadeOutDuration)
};

struct Actor {
  std::string AssetId;
  int Type{}, FacialType{}, EmotionType{}, FadeInType{}, FadeOutType{};
  FIELDS(AssetId, Type, FacialType, EmotionType, FadeInType, FadeOutType)
};

struct Frame {
  Phrase phrase;
  Background background;
  Actor hidden, actors[Slots];
  opt<i64> choice, answer;

  std::string Configuration() const {
    Value::Object all{{"Phrase", ToValue(phrase)}, {"Background", ToValue(background)}};
    if (hidden.Type) all.emplace_back("HiddenCharacter", ToValue(hidden));
    for (int slot = 0; slot < Slots; ++slot) {
      if (!actors[slot].AssetId.empty()) all.emplace_back(fmt::format("Character{}", slot + 1), ToValue(actors[slot]));
    }
    return WriteJson(all);
  }
};

std::string Trimmed(std::string_view text) {
  auto first = text.find_first_not_of(" \r"), last = text.find_last_not_of(" \r");
  return first == text.npos ? "" : std::string(text.substr(first, last - first + 1));
}

/// "a | b" in two halves; the second may be missing.
std::pair<std::string, std::string> Halves(std::string_view text, std::string_view mark) {
  auto at = text.find(mark);
  return {Trimmed(text.substr(0, at)), at == text.npos ? "" : Trimmed(text.substr(at + mark.size()))};
}

class SceneReader {
 public:
  SceneReader(const GameWorld& world, i64 id) : world(world), id(id) {}

  Scene Read(const std::string& script) {
    std::istringstream lines(script);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
      try {
        ReadLine(Trimmed(line));
      } catch (const Error& error) {
        throw Error(Error::Kinds::Format, fmt::format("scene {}, line {}: {}", id, number, error.what()));
      }
    }
    for (auto& frame : frames) {
      scene.frames.push_back(SceneFrameMaster{.Order = static_cast<i32>(scene.frames.size()) + 1,
                                              .SceneMasterId = id,
                                              .SceneBranchMasterId = frame.choice,
                                              .SelectedSceneBranchSelectionMasterId = frame.answer,
                                              .ConfigurationJson = frame.Configuration()});
    }
    return std::move(scene);
  }

 private:
  [[noreturn]] static void Fail(const std::string& what) { throw Error(Error::Kinds::Format, what); }

  void ReadLine(const std::string& line) {
    if (line.empty() || line[0] == '#') return;
    auto rest = Trimmed(std::string_view(line).substr(1));
    if (line[0] == '@') return Direct(rest);
    if (line[0] == '?') return Ask(rest);
    if (line[0] == '>') return Offer(rest);
    if (line[0] == '=') return static_cast<void>(now.answer = std::nullopt);
    Speak(line);
  }

  void Direct(const std::string& direction) {
    auto [name, value] = Halves(direction, " ");
    if (name == "place") {
      now.background.FadeType = now.background.AssetId.empty() ? 0 : Black;
      now.background.AssetId = value;
    } else if (name == "music") {
      now.background.BgmAssetId = value;
    } else if (name == "sound") {
      now.background.SoundEffect = value;
    } else if (name == "stage") {
      SetStage(value);
    } else {
      Fail("there is no direction @" + name);
    }
  }

  void SetStage(const std::string& names) {
    static constexpr int Places[][Slots] = {{2}, {1, 3}, {0, 2, 4}, {0, 1, 3, 4}, {0, 1, 2, 3, 4}};
    std::vector<std::string> assets;
    std::istringstream words(names);
    for (std::string name; words >> name;) assets.push_back(Known(name)->AssetId);
    if (assets.size() > Slots) Fail("the stage is too small for so many");
    Actor next[Slots];
    for (std::size_t i = 0; i < assets.size(); ++i) {
      auto place = Places[assets.size() - 1][i];
      next[place] = {.AssetId = assets[i], .FadeInType = 1};
      if (now.actors[place].AssetId == assets[i]) next[place] = now.actors[place];
    }
    for (int slot = 0; slot < Slots; ++slot) {
      if (!frames.empty() && now.actors[slot].AssetId != next[slot].AssetId) frames.back().actors[slot].FadeOutType = 1;
      now.actors[slot] = next[slot];
    }
  }

  void Speak(const std::string& line) {
    auto [speaker, text] = Halves(line, ":");
    if (text.empty()) Fail("nobody says anything: " + line);
    auto [name, mood] = Halves(speaker, " ");
    auto style = StyleOf(name);
    now.phrase = {.Text = text, .SpeakerName = name == Player ? UserName : name};
    now.hidden = {};
    if (style) SpeakAs(*style, mood);
    else if (!name.empty() && name != Player) now.hidden.Type = SomebodyElse;
    frames.push_back(now);
    now.background.FadeType = 0;
    now.background.SoundEffect.clear();
    for (auto& actor : now.actors) actor.FadeInType = actor.EmotionType = 0;
  }

  void SpeakAs(const CharacterMaster& style, const std::string& moodName) {
    auto mood = Moods.find(moodName.empty() ? "calm" : std::string_view(moodName));
    if (mood == Moods.end()) Fail("there is no mood called " + moodName);
    auto student = world.Find<CharacterBaseMaster>(style.CharacterBaseMasterId);
    if (student->CharacterTeamMasterId) {
      now.phrase.TeamName = world.Find<CharacterTeamMaster>(*student->CharacterTeamMasterId)->Name;
    }
    now.phrase.VoiceAssetIds = {"c" + style.AssetId + "/" + mood->second.voice};
    auto actor = std::ranges::find(now.actors, std::string(style.AssetId), &Actor::AssetId);
    if (actor == std::end(now.actors)) return static_cast<void>(now.hidden.Type = SomebodyElse);
    now.phrase.Speakers = {static_cast<int>(actor - now.actors) + 1};
    actor->FacialType = mood->second.face;
    actor->EmotionType = mood->second.mark;
  }

  // ---- Choices

  void Ask(const std::string& kind) {
    if (frames.empty()) Fail("somebody must say something before a choice");
    choice = id * 100 + ++choices;
    answers = 0;
    frames.back().choice = choice;
    isSpot = kind == "spot";
    auto type = kind == "important" ? SceneBranchTypes::Important
                : isSpot            ? SceneBranchTypes::Spot
                                    : SceneBranchTypes::Normal;
    scene.choices.push_back(
        SceneBranchMaster{.Id = choice, .Type = type, .IsRequireSelection = type != SceneBranchTypes::Normal});
  }

  void Offer(const std::string& line) {
    if (choice == 0) Fail("an answer without a question");
    auto [text, pleased] = Halves(line, "|");
    SceneBranchSelectionMaster answer{.Id = choice * 10 + ++answers, .SceneBranchMasterId = choice, .Answer = text};
    if (!pleased.empty()) {
      auto [name, worth] = Halves(pleased, " ");
      auto points = std::atoi(worth.c_str());
      if (isSpot) answer.IsSelectSuccess = points >= Delighted;
      answer.SceneBranchSelectAffectionMasterId = answer.Id;
      scene.choices.push_back(SceneBranchSelectAffectionMaster{
          .Id = answer.Id, .CharacterMasterId = Known(name)->Id, .AffectionLevelPoint = points});
    }
    now.answer = answer.Id;
    scene.choices.push_back(answer);
  }

  // ---- Students

  /// By their given names: "ひなた" is 朝比奈 ひなた.
  one<CharacterMaster> StyleOf(const std::string& name) const {
    auto student = world.First<CharacterBaseMaster>([&](auto& row) { return Halves(row.Name, " ").second == name; });
    if (name.empty() || !student) return {};
    return world.First<CharacterMaster>(
        [&](auto& row) { return row.CharacterBaseMasterId == student->Id && row.IsDefaultCharacter; });
  }
  one<CharacterMaster> Known(const std::string& name) const {
    auto style = StyleOf(name);
    if (!style) Fail("there is no student called " + name);
    return style;
  }

  const GameWorld& world;
  i64 id;
  Scene scene;
  std::vector<Frame> frames;
  Frame now;
  i64 choice{};
  int choices{}, answers{};
  bool isSpot{};
};

}  // namespace

Scene ReadScene(const GameWorld& world, const std::string& script, i64 sceneId) {
  return SceneReader(world, sceneId).Read(script);
}

}  // namespace standin
