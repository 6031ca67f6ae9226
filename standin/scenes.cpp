/*
 * Reads a scene script line by line and turns it into frame rows and choice rows. The reader keeps
 * one frame in the making, `now`: directions change it, and a spoken line, a lone "-", a title or
 * a film pushes a copy of it and then strips what was meant for that frame only. Questions save
 * `now`, and each answer, like the "=" after them, starts again from that copy. Choice rows are
 * stored as they are read, but frames become rows only after the last line, because a question
 * still marks the frame pushed before it.
 */
#include "standin/scenes.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <sstream>

#include <fmt/core.h>

#include "api/records/all.h"
#include "base/convert.h"
#include "base/error.h"
#include "base/json.h"
#include "base/text_format.h"

namespace standin {

namespace {

constexpr auto UserName = "%usernameusernameuserna%";
constexpr std::string_view Player = "あなた";
// Slots is the size of the stage and also the offset for the speaker numbers of those who call.
// SomebodyElse is a type of hidden character. Delighted is the least number of points that makes
// an answer in town a success.
constexpr int Slots = 5, SomebodyElse = 1, Delighted = 20;
constexpr int InOutSine = 4;
/// The format counts in thousandths; a hundred units of the screen are one of the stage.
constexpr int StageUnit = 10, ScreenUnit = 1000;

struct Mood {
  int face, mark;  // as the player of stories numbers them
  const char* voice;
};
// "calm" has to stay in this table: SpeakAs looks it up when a line names no mood.
const std::map<std::string_view, Mood> Moods{
    {"calm", {0, 0, "calm"}},          {"happy", {2, 1, "happy"}},      {"laugh", {2, 13, "happy"}},
    {"shy", {1, 0, "soft"}},           {"angry", {3, 3, "brave"}},      {"sad", {4, 10, "worried"}},
    {"surprised", {5, 4, "startled"}}, {"confused", {6, 8, "worried"}}, {"scared", {7, 5, "startled"}},
    {"proud", {8, 11, "brave"}},       {"quiet", {0, 12, "soft"}},      {"idea", {2, 15, "call"}}};

/// Members of the frame's JSON by name. What is said once holds for one frame.
using Members = std::map<std::string, Value>;

// One slot of the stage; an empty asset means that it is free. A frame shows the way from x and
// size to nextX and nextSize, and Arrive makes the end of it the beginning of the next frame.
struct Actor {
  std::string asset;
  bool isBehind = false, isNew = true;
  double x = 0, size = 1, nextX = 0, nextSize = 1;  // where they stand, and where they go
  int face = 0, mark = 0;
  bool trembles = false;

  /// Whoever is larger stands nearer, with the eyes as high as before.
  static int HeightOf(double size) { return static_cast<int>(-1130 * StageUnit * (size - 1)); }

  Members Told() const {
    auto place = [](double x) { return static_cast<int>(x * StageUnit); };
    auto thousandths = [](double size) { return static_cast<int>(size * 1000); };
    Members told{{"AssetId", asset},   {"X", place(x)},       {"Y", HeightOf(size)}, {"Scale", thousandths(size)},
                 {"FacialType", face}, {"EmotionType", mark}, {"FadeOutType", 1},    {"FadeOutDuration", 250}};
    if (isBehind) told["IsBack"] = true;
    if (isNew) told["FadeInType"] = 1, told["FadeInDuration"] = 300;
    if (trembles) told["ShakeAxisFlags"] = 1, told["ShakeStrength"] = 120, told["ShakeOnce"] = true;
    // Exact comparison is enough, since Arrive copies the values. Path and scale are written
    // together even if only one changes: after @near the size goes from 1 to 1.35, which gives
    // MoveScale 1350 and a height of -3955, while the path's x stays where it was.
    if (x != nextX || size != nextSize) {
      told["HasMove"] = true;
      told["MoveScale"] = thousandths(nextSize);
      told["MovePathXs"] = Value::List{place(nextX)};
      told["MovePathYs"] = Value::List{HeightOf(nextSize)};
      told["MovePathDuration"] = told["MoveScaleDuration"] = 450;
      told["MovePathEase"] = told["MoveScaleEase"] = InOutSine;
    }
    return told;
  }
  // Runs after the frame has been pushed. The face stays as the last line left it; the mark, the
  // trembling and the fading in are over after one frame.
  void Arrive() {
    x = nextX, size = nextSize;
    isNew = trembles = false;
    mark = 0;
  }
};

struct View {
  double x = 0, y = 0, size = 1;
};

// Holds plain values, so that a copy is a full snapshot; Tell, Film and Ask rely on that. Empty
// members other than phrase and background are left out of the JSON.
struct Frame {
  Members phrase, background, hidden, item, camera;
  std::array<Actor, Slots> actors;
  std::vector<std::string> calls;
  bool callsAreNew = false;
  View view;
  // `choice` is the question that follows this frame, `answer` the one under which the frame is
  // told; without an answer it is for all.
  opt<i64> choice, answer;

  /// For what is held up: the middle, or beside whoever stands there, so that no face is hidden.
  double FreePlace() const {
    constexpr double Beside = 720, Near = 400;
    // Judged by where they will stand: two people at -330 and 330 are both nearer than 400, so the
    // item goes to 720. One who walks from 0 to -500 leaves the middle free.
    auto isInTheMiddle = [](auto& actor) { return !actor.asset.empty() && std::abs(actor.nextX) < Near; };
    return std::ranges::any_of(actors, isInTheMiddle) ? Beside : 0;
  }

  /// For who calls: between those who stand there, or beside them, as near to the middle as there is room.
  struct Gap {
    double x = 0, width = 0;
  };
  // Returns at most `count` gaps from left to right, and fewer if there is no room; the caller has
  // to compare the number.
  std::vector<Gap> FreeGaps(std::size_t count) const {
    constexpr double Face = 350, Edge = 940, Least = 190, Lean = 20;  // whoever thinks leans to the right
    // Two pretended faces just outside the edges, at -1115 and 1115, let the space beside the
    // outermost people be measured like the space between two of them.
    std::vector<double> faces{-Edge - Face / 2, Edge + Face / 2};
    for (auto& actor : actors) {
      if (!actor.asset.empty()) faces.push_back(actor.nextX);
    }
    std::ranges::sort(faces);
    std::vector<Gap> gaps;
    for (std::size_t i = 1; i < faces.size(); ++i) {
      // With one person at 0 the left gap is 1115 - 350 = 765 wide with its middle at -537.5, the
      // right one as wide at 577.5. People who overlap give a negative width, which the next line
      // drops.
      Gap gap{(faces[i - 1] + faces[i]) / 2 + Lean, faces[i] - faces[i - 1] - Face};
      if (gap.width >= Least) gaps.push_back(gap);
    }
    // Sorted twice: first by distance from the middle, to choose the nearest gaps, then by x, so
    // that the calls keep their order from left to right.
    std::ranges::stable_sort(gaps, {}, [](auto& gap) { return std::abs(gap.x); });
    gaps.resize(std::min(gaps.size(), count));
    std::ranges::sort(gaps, {}, &Gap::x);
    return gaps;
  }

  std::string Configuration() const {
    Members all{{"Phrase", ToValue(phrase)}, {"Background", ToValue(background)}};
    if (!hidden.empty()) all["HiddenCharacter"] = ToValue(hidden);
    if (!item.empty()) {
      // The item lasts over many frames while people move, so its x is worked out for each frame
      // on a copy.
      auto held = item;
      held["X"] = static_cast<int>(FreePlace() * StageUnit);
      all["Item1"] = ToValue(held);
    }
    if (!camera.empty()) all["Camera"] = ToValue(camera);
    for (std::size_t slot = 0; slot < Slots; ++slot) {
      // The number in the name is the slot, not a running count, so whoever stays keeps the same
      // name when others leave.
      if (!actors[slot].asset.empty()) all[fmt::format("Character{}", slot + 1)] = ToValue(actors[slot].Told());
    }
    auto gaps = FreeGaps(calls.size());
    for (std::size_t i = 0; i < calls.size(); ++i) {
      constexpr double Side = 480, Width = 420, BesideFaces = 130;  // where it hides no shoulders
      // Without enough gaps the calls are spread evenly around the middle: one at 0, two at -240
      // and 240, three at -480, 0 and 480.
      Gap place{Side * (static_cast<double>(i) - (static_cast<double>(calls.size()) - 1) / 2), Width};
      // All calls go into gaps or none does; a mixture of both ways of placing could put two of
      // them on the same spot.
      if (gaps.size() == calls.size()) place = gaps[i];
      // A gap narrower than 420 makes the call smaller and moves it in Y. Between two people at
      // -330 and 330 the gap is 310 wide, which gives a scale of 738 and a Y of 1300.
      Members call{{"AssetId", calls[i]},
                   {"X", static_cast<int>(place.x * StageUnit)},
                   {"Y", static_cast<int>(place.width < Width ? BesideFaces * StageUnit : 0)},
                   {"Scale", static_cast<int>(1000 * std::min(1.0, place.width / Width))},
                   {"FadeOutType", 1}};
      if (callsAreNew) call["FadeInType"] = 1, call["FadeInDuration"] = 300;
      all[fmt::format("Cockpit{}", i + 1)] = ToValue(call);
    }
    return WriteJson(ToValue(all));
  }
};

/// "a | b" in two halves; the second may be missing.
std::pair<std::string, std::string> Halves(std::string_view text, std::string_view mark) {
  // Only the first mark divides. If there is none, `at` is npos, and substr then takes the whole
  // text as the first half.
  auto at = text.find(mark);
  return {std::string(Trimmed(text.substr(0, at))),
          at == text.npos ? "" : std::string(Trimmed(text.substr(at + mark.size())))};
}

std::vector<std::string> WordsOf(const std::string& text) {
  std::istringstream stream(text);
  std::vector<std::string> words;
  for (std::string word; stream >> word;) words.push_back(word);
  return words;
}

// One reader serves one script: its state runs from line to line, and Read moves the finished
// scene out at the end.
class SceneReader {
 public:
  SceneReader(const GameWorld& world, i64 id) : world(world), id(id) {}

  Scene Read(const std::string& script) {
    std::istringstream lines(script);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
      // Methods below throw without knowing where they are; the number is added here. Empty lines
      // and remarks count too, so it matches what an editor shows.
      try {
        ReadLine(std::string(Trimmed(line)));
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
    // The line is trimmed and not empty, so its first character can be cut off. That character
    // alone decides what the line is, except for "-", which must stand alone; whatever is left
    // over is speech.
    auto rest = std::string(Trimmed(std::string_view(line).substr(1)));
    if (line[0] == '@') return Direct(rest);
    if (line[0] == '?') return Ask(rest);
    if (line[0] == '>') return Offer(rest);
    if (line[0] == '=') return Return();
    if (line == "-") return Tell({});
    Speak(line);
  }

  // ---- Directions

  void Direct(const std::string& direction) {
    using Order = void (SceneReader::*)(const std::vector<std::string>&);
    // Directions that take more than setting one member. Each gets the words after its name, even
    // those that ignore them, so that one type of pointer fits them all.
    static const std::map<std::string_view, Order> Orders{
        {"place", &SceneReader::GoTo},    {"memory", &SceneReader::Remember}, {"film", &SceneReader::Film},
        {"figure", &SceneReader::Figure}, {"plain", &SceneReader::Plain},     {"look", &SceneReader::Look},
        {"from", &SceneReader::From},     {"stage", &SceneReader::SetStage},  {"near", &SceneReader::Near},
        {"far", &SceneReader::Far},       {"walk", &SceneReader::Walk},       {"shake", &SceneReader::Shake},
        {"face", &SceneReader::Face},     {"call", &SceneReader::Call},       {"item", &SceneReader::Hold},
        {"effect", &SceneReader::Play},   {"title", &SceneReader::Title},     {"flash", &SceneReader::Flash},
    };
    auto words = WordsOf(direction);
    if (words.empty()) Fail("an empty direction");
    auto name = words.front();
    words.erase(words.begin());
    auto first = words.empty() ? "" : words.front();
    if (auto order = Orders.find(name); order != Orders.end()) return (this->*order->second)(words);
    // Music and ambience are among the members that Settle keeps; SoundEffect is not, and neither
    // is anything in the phrase, so these last for one frame.
    if (name == "music") now.background["BgmAssetId"] = first;
    else if (name == "ambience") now.background["VoiceAssetId"] = first;
    else if (name == "sound") now.background["SoundEffect"] = first;
    else if (name == "loud") now.phrase["TextSize"] = 1;
    else if (name == "louder") now.phrase["TextSize"] = 2;
    else if (name == "slow") now.phrase["TextSpeed"] = 1;
    else Fail("there is no direction @" + name);
  }

  /// Between two places the screen is covered.
  void ChangePlace(int type, const std::string& asset, const std::string& cover) {
    static const std::map<std::string_view, int> Covers{{"cut", 0},   {"white", 1},   {"", 2},
                                                        {"black", 2}, {"curtain", 3}, {"diagonal", 4}};
    auto fade = Covers.find(cover);
    if (fade == Covers.end()) Fail("nothing covers the screen like " + cover);
    // At the first place there is nothing to cover yet, so no fade is written; the name of the
    // cover is checked all the same.
    bool isFirst = !hasPlace;
    hasPlace = true;
    // Only a plain place with a picture keeps the people on the stage. @plain has type 0 too, but
    // its empty asset clears them.
    if (type != 0 || asset.empty()) {  // a picture of its own, without those who stand there
      now.actors = {};
      closeUp.clear();
    }
    now.background["Type"] = type;
    now.background["AssetId"] = asset;
    // A new place starts with the default view, so @from has to come after @place to have an
    // effect.
    Show(now.view = {});
    if (isFirst || fade->second == 0) return;
    now.background["FadeType"] = fade->second;
    now.background["FadeInDuration"] = 350;
    now.background["FadeWaitDuration"] = 250;
    now.background["FadeOutDuration"] = 450;
  }
  // A missing word counts as empty, which spares the directions with optional words a check of
  // their own.
  static std::string At(const std::vector<std::string>& words, std::size_t place) {
    return place < words.size() ? words[place] : "";
  }
  void GoTo(const std::vector<std::string>& words) { ChangePlace(0, At(words, 0), At(words, 1)); }
  void Remember(const std::vector<std::string>& words) { ChangePlace(4, At(words, 0), At(words, 1)); }
  void Figure(const std::vector<std::string>& words) {
    static const std::map<std::string, int> Clips{
        {"", 0}, {"FirstCameraIn", 1}, {"SecondCameraIn", 2}, {"ThirdCameraIn", 3}};
    if (!Clips.contains(At(words, 1))) Fail("no figure does " + At(words, 1));
    // The same figure again only changes its clip, without a blackout and without resetting the
    // view.
    if (now.background["AssetId"] != Value(At(words, 0))) ChangePlace(1, At(words, 0), "");
    now.background["SpineAnimationType"] = Clips.at(At(words, 1));
  }
  void Plain(const std::vector<std::string>& words) {
    ChangePlace(0, "", "cut");
    now.background["ColorType"] = At(words, 0) == "black" ? 1 : 0;
  }
  /// A film tells itself. What was there before is there after it.
  void Film(const std::vector<std::string>& words) {
    // Tell settles `now`, so all of it is copied first. Putting it back returns the people, calls
    // and item, and also a @sound given before the film, which then goes with the next line.
    auto before = now;
    now.actors = {};
    now.calls.clear();
    now.item.clear();
    // The new members are built before the old ones are replaced, so the music can still be read
    // here and plays on.
    now.background = {{"Type", 3}, {"AssetId", At(words, 0)}, {"BgmAssetId", now.background["BgmAssetId"]}};
    Tell({});
    now = before;
  }

  void Look(const std::vector<std::string>& words) {
    if (words.size() != 4) Fail("@look needs x, y, size and seconds");
    // A word that is no number counts as 0; only the number of words is checked.
    auto number = [&](std::size_t i) { return std::atof(words[i].c_str()); };
    auto time = static_cast<int>(number(3) * 1000);
    // The frame begins at `now.view` and ends at `next`. "@look 200 0 1.2 3" gives MoveX 200000,
    // MoveScale 1200 and a duration of 3000 milliseconds.
    View next{number(0), number(1), number(2)};
    now.background["HasMove"] = true;
    now.background["MoveX"] = static_cast<int>(next.x * ScreenUnit);
    now.background["MoveY"] = static_cast<int>(next.y * ScreenUnit);
    now.background["MoveScale"] = static_cast<int>(next.size * 1000);
    now.background["MoveDuration"] = now.background["MoveScaleDuration"] = time;
    now.background["MoveEase"] = now.background["MoveScaleEase"] = InOutSine;
    // Kept apart from `now.view` because this frame must still begin at the old view; Settle takes
    // it over for the next one.
    seen = next;
  }

  void From(const std::vector<std::string>& words) {
    if (words.size() != 3) Fail("@from needs x, y and size");
    now.view = {std::atof(words[0].c_str()), std::atof(words[1].c_str()), std::atof(words[2].c_str())};
    Show(now.view);
  }
  void Show(const View& view) {
    now.background["X"] = static_cast<int>(view.x * ScreenUnit);
    now.background["Y"] = static_cast<int>(view.y * ScreenUnit);
    now.background["Scale"] = static_cast<int>(view.size * 1000);
  }

  void Flash(const std::vector<std::string>&) {
    // These are the members that the cover of a new place uses, so before the same line the two
    // overwrite each other.
    now.background["FadeType"] = 1;
    now.background["FadeFlashCount"] = 2;
    now.background["FadeFlashDuration"] = 90;
    now.background["FadeInDuration"] = 90;
    now.background["FadeOutDuration"] = 350;
  }
  void Play(const std::vector<std::string>& words) {
    now.background["ScreenAssetIds"] = Value::List(words.begin(), words.end());
  }
  void Title(const std::vector<std::string>& words) {
    // A frame of its own at once: directions given before the title go with it and not with the
    // next spoken line.
    Tell({{"TitleAssetId", words.empty() ? "title" : words.front()}});
  }

  // ---- Who is there

  /// Whoever stays keeps their slot, and makes room for the others.
  void SetStage(const std::vector<std::string>& names) {
    // The row is the number of names, the column the place from the left. There must be a row for
    // every number up to Slots, and the check below has to come before it is used.
    static const std::vector<double> Places[] = {
        {}, {0}, {-330, 330}, {-560, 0, 560}, {-690, -230, 230, 690}, {-760, -380, 0, 380, 760}};
    if (names.size() > Slots) Fail("the stage is too small for so many");
    std::array<Actor, Slots> next;
    std::vector<std::pair<Actor, double>> coming;
    for (std::size_t i = 0; i < names.size(); ++i) {
      // The star counts as one character to cut off, since isBehind is 1 as a number.
      bool isBehind = names[i].ends_with('*');
      auto asset = std::string(Known(names[i].substr(0, names[i].size() - isBehind))->AssetId);
      auto x = Places[names.size()][i];
      // Whoever turns round is not the same actor: the one seen from the front leaves and one seen
      // from behind comes.
      auto same = std::ranges::find_if(now.actors,
                                       [&](auto& actor) { return actor.asset == asset && actor.isBehind == isBehind; });
      if (same == now.actors.end()) {
        coming.push_back({{.asset = asset, .isBehind = isBehind}, x});
      } else {
        auto& stays = next[static_cast<std::size_t>(same - now.actors.begin())];
        // Face and size come along, and only the goal changes. Somebody alone at 0 who gets
        // company walks to -330 with the next frame.
        stays = *same;
        stays.nextX = x;
      }
    }
    // Newcomers wait until all who stay have their slots; otherwise one of them could take a slot
    // that is still needed.
    for (auto& [actor, x] : coming) {
      // A place that somebody leaves is taken last, so that both can be seen for a moment.
      auto free = std::ranges::find_if(next, [&](auto& one) {
        // The same position in the old stage must be free as well; the difference of the pointers
        // gives the slot.
        return one.asset.empty() && now.actors[static_cast<std::size_t>(&one - next.data())].asset.empty();
      });
      // Some slot is always left here, because there are no more names than slots.
      if (free == next.end()) free = std::ranges::find(next, "", &Actor::asset);
      // Newcomers appear where they belong instead of walking there.
      actor.x = actor.nextX = x;
      *free = actor;
    }
    now.actors = next;
  }

  Actor& OnStage(const std::string& name) {
    auto actor = std::ranges::find(now.actors, std::string(Known(name)->AssetId), &Actor::asset);
    if (actor == now.actors.end()) Fail(name + " is not on the stage");
    return *actor;
  }
  void Near(const std::vector<std::string>& words) {
    // Only the goal is set. The size lasts after the move, also over a new @stage, until @far.
    for (auto& name : words) OnStage(name).nextSize = 1.35;
  }
  void Far(const std::vector<std::string>& words) {
    for (auto& name : words) OnStage(name).nextSize = 1;
  }
  // Counted from where they are going, so two walks before one line add up, and a walk after
  // @stage starts from the new place.
  void Walk(const std::vector<std::string>& words) { OnStage(At(words, 0)).nextX += std::atof(At(words, 1).c_str()); }
  void Shake(const std::vector<std::string>& words) {
    if (At(words, 0) == "screen") {
      now.camera["ShakeStrength"] = 1000;
    } else if (At(words, 0) == "place") {
      now.background["ShakeAxisFlags"] = 3;
      now.background["ShakeStrength"] = 14 * ScreenUnit;
      now.background["ShakeOnce"] = true;
    } else {
      OnStage(At(words, 0)).trembles = true;
    }
  }
  void Face(const std::vector<std::string>& words) {
    // The asset stays here from line to line, and Speak builds the hidden character from it each
    // time; faceIsNew lets only the frame right after @face fade in.
    closeUp = words.empty() ? "" : std::string(Known(words.front())->AssetId);
    faceIsNew = true;
  }
  void Call(const std::vector<std::string>& names) {
    now.calls.clear();
    for (auto& name : names) now.calls.emplace_back(Known(name)->AssetId);
    // Calls that were there before fade in again too, as the whole list is replaced.
    now.callsAreNew = true;
  }
  void Hold(const std::vector<std::string>& words) {
    now.item.clear();
    if (!words.empty())
      now.item = {{"AssetId", words.front()}, {"Y", 0}, {"FadeInDuration", 300}, {"FadeOutDuration", 250}};
  }

  // ---- Lines

  void Speak(const std::string& line) {
    // The first colon ends the speaker, so the text may contain more of them.
    auto [speaker, text] = Halves(line, ":");
    if (text.empty()) Fail("nobody says anything: " + line);
    ReplaceAll(text, "{name}", UserName);
    auto [name, mood] = Halves(speaker, " ");
    now.phrase["Text"] = text;
    now.phrase["SpeakerName"] = name == Player ? UserName : name;
    now.hidden = {};
    if (!closeUp.empty()) {
      now.hidden = {{"AssetId", closeUp}, {"Y", 1300}, {"Scale", 1900}, {"FadeOutType", 1}};
      if (faceIsNew) now.hidden["FadeInType"] = 1;
    }
    // Only students have a style. For everyone else a mood has no effect, and the type tells
    // nobody (3), the player (2) and other people (1) apart; with a close-up it is added to that
    // picture's members.
    if (auto style = StyleOf(name)) SpeakAs(*style, mood);
    else if (name.empty()) now.hidden["Type"] = 3;
    else now.hidden["Type"] = name == Player ? 2 : SomebodyElse;
    Tell(now.phrase);
  }

  void SpeakAs(const CharacterMaster& style, const std::string& moodName) {
    auto mood = Moods.find(moodName.empty() ? "calm" : std::string_view(moodName));
    if (mood == Moods.end()) Fail("there is no mood called " + moodName);
    auto student = world.Find<CharacterBaseMaster>(style.CharacterBaseMasterId);
    if (student->CharacterTeamMasterId) {
      now.phrase["TeamName"] = std::string(world.Find<CharacterTeamMaster>(*student->CharacterTeamMasterId)->Name);
    }
    std::string asset(style.AssetId);
    // Round brackets make a list of one element. Asset 100101 in the mood "laugh" gives
    // "c100101/happy".
    now.phrase["VoiceAssetIds"] = Value::List(1, "c" + asset + "/" + mood->second.voice);
    auto speaks = [&](std::ptrdiff_t slot) { now.phrase["Speakers"] = Value::List(1, Value(slot)); };
    auto actor = std::ranges::find(now.actors, asset, &Actor::asset);
    auto call = std::ranges::find(now.calls, asset);
    // Speakers are numbered 0 for the close-up, 1 to 5 for the stage and from 6 on for calls, so
    // the second caller is 7. The close-up is tested first, because the same student may stand on
    // the stage as well.
    if (closeUp == asset) {
      speaks(0);
      now.hidden["FacialType"] = mood->second.face;
    } else if (actor != now.actors.end()) {
      speaks(actor - now.actors.begin() + 1);
      actor->face = mood->second.face;
      actor->mark = mood->second.mark;
    } else if (call != now.calls.end()) {
      speaks(call - now.calls.begin() + Slots + 1);
    } else if (closeUp.empty()) {
      now.hidden = {{"AssetId", asset}, {"Deactivate", true}};  // unseen, but known
    } else {
      // Another face fills the screen, and its picture must stay, so the speaker only counts as
      // somebody else.
      now.hidden["Type"] = SomebodyElse;
    }
  }

  /// The frame is complete.
  void Tell(Members phrase) {
    now.phrase = std::move(phrase);
    frames.push_back(now);
    Settle();
  }

  /// What was only for one frame is over, and whoever walked has arrived.
  void Settle() {
    Members lasting;
    // Everything in the background that is not named here is gone after one frame. A direction
    // that should last needs its member in this list.
    for (auto name : {"Type", "AssetId", "ColorType", "BgmAssetId", "VoiceAssetId", "SpineAnimationType"}) {
      if (now.background.contains(name)) lasting[name] = now.background[name];
    }
    now.view = seen.value_or(now.view);
    seen.reset();
    now.background = lasting;
    // Position and scale are not in the list, so they are written again from the view, after the
    // background has been replaced.
    Show(now.view);
    now.phrase.clear();
    now.hidden.clear();
    now.camera.clear();
    now.callsAreNew = faceIsNew = false;
    for (auto& actor : now.actors) actor.Arrive();
  }

  // ---- Choices

  void Ask(const std::string& kind) {
    if (frames.empty()) Fail("somebody must say something before a choice");
    // Scene 12 numbers its second question 1202 and that question's third answer 12023. There is
    // room for ten answers: an eleventh would be 12031, the first answer to question 1203.
    choice = id * 100 + ++choices;
    answers = 0;
    frames.back().choice = choice;
    // This includes directions given since the last frame, so every answer starts with them.
    asked = now;
    isSpot = kind == "spot";
    // Any other word counts as a normal question and raises no error.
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
      // Without a number the points are 0. In town "ひなた 20" is a success and "ひなた 10" is not.
      auto points = std::atoi(worth.c_str());
      if (isSpot) answer.IsSelectSuccess = points >= Delighted;
      answer.SceneBranchSelectAffectionMasterId = answer.Id;
      scene.choices.push_back(SceneBranchSelectAffectionMaster{
          .Id = answer.Id, .CharacterMasterId = Known(name)->Id, .AffectionLevelPoint = points});
    }
    // Return clears the answer, so the new one has to be set after it.
    Return();
    now.answer = answer.Id;
    scene.choices.push_back(answer);
  }

  /// Whatever an answer has led to, the story goes on as it was when the player was asked.
  void Return() {
    now = asked;
    now.answer = std::nullopt;
  }

  // ---- Students

  /// A student by her given name: "ひなた" is 朝比奈 ひなた. Whoever is met in town comes in the style of the meeting.
  one<CharacterMaster> StyleOf(const std::string& name) const {
    // The given name is what follows the first space. A row without a space has an empty one,
    // which an empty name would match; hence the check for it below.
    auto student = world.First<CharacterBaseMaster>([&](auto& row) { return Halves(row.Name, " ").second == name; });
    if (name.empty() || !student) return {};
    auto episode = world.Find<EpisodeMaster>(world.Find<SceneMaster>(id)->EpisodeMasterId);
    auto met = world.Find<SpotCharacterMaster>(*IdOf(episode->SpotCharacterMasterId))->CharacterMasterId;
    // The student met may be another than the one asked for, who then comes in her default style.
    if (auto style = world.Find<CharacterMaster>(met); style->CharacterBaseMasterId == student->Id) return style;
    return world.First<CharacterMaster>(
        [&](auto& row) { return row.CharacterBaseMasterId == student->Id && row.IsDefaultCharacter; });
  }
  // For directions and answers, where a name must be a student's. Speak uses StyleOf itself,
  // because there anyone may talk.
  one<CharacterMaster> Known(const std::string& name) const {
    auto style = StyleOf(name);
    if (!style) Fail("there is no student called " + name);
    return style;
  }

  const GameWorld& world;
  i64 id;
  Scene scene;
  std::vector<Frame> frames;
  Frame now, asked;
  bool hasPlace = false, faceIsNew = false;
  std::optional<View> seen;  // after the view has moved
  std::string closeUp;
  // 0 until the first question, which is how Offer notices an answer without one.
  i64 choice{};
  int choices{}, answers{};
  bool isSpot{};
};

}  // namespace

// The scene's row and its episode must already be in the world, since naming a student looks them
// up by this id.
Scene ReadScene(const GameWorld& world, const std::string& script, i64 sceneId) {
  return SceneReader(world, sceneId).Read(script);
}

}  // namespace standin
