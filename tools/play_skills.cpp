#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>

#include <fmt/format.h>

#include "battle/stage/combat_text_overseer.h"
#include "battle/stage/playground/playground.h"
#include "engine/engine.h"

namespace {

constexpr const char* Usage = R"(tools/skills [options]
Opens the skill playground, or with --pictures writes what it shows, without a display.
  --players A,B --enemies C,D   models, on the slots in their order; "A*5" is five times as large as drawn
  --set NAME=TEXT               of the skill: motionName, vfxAssetKey, extraSkillAssetKey…
  --enemy                       the first enemy uses it
  --speed 2                     of the battle
  --pictures FOLDER             one every --every seconds (0.1) for --for seconds (4), in a --size (960x540)
  --at SECONDS                  into the skill the pictures begin (0)
)";

struct Wish {
  std::map<std::string, std::string> texts{
      {"--players", "100101"}, {"--enemies", "100201"}, {"--every", "0.1"}, {"--for", "4"},
      {"--size", "960x540"},   {"--speed", "1"},        {"--at", "0"}};
  std::vector<std::string> settings;
  bool isEnemy = false;
  double Number(const char* name) const { return std::atof(texts.at(name).c_str()); }
};

std::vector<ActorData> ActorsOf(const std::string& text, int firstSlot) {
  std::vector<ActorData> actors;
  for (std::size_t from = 0; from <= text.size();) {
    auto to = std::min(text.find(',', from), text.size());
    auto one = text.substr(from, to - from);
    auto star = one.find('*');
    ActorData actor{.AssetKey = one.substr(0, star), .PositionIndex = firstSlot++};
    if (star != std::string::npos) actor.Scale = std::atof(one.c_str() + star + 1);
    actors.push_back(actor);
    from = to + 1;
  }
  return actors;
}

void Set(SkillSettings& settings, const std::string& text) {
  auto equal = text.find('=');
  SkillSettings::EachField(settings, [&](std::string_view name, std::string& value) {
    if (name == text.substr(0, equal)) value = text.substr(equal + 1);
  });
}

/// As the battle's directors answer a hit.
void ShowHit(Playground& playground, const SkillUse& use) {
  for (auto& target : use->Targets) {
    auto point = playground.Get<Stage>().BoneOf(target.Mecanim(), MecanimController::DamageBoneFollowerKey);
    playground.Get<CombatTextOverseer>()
        .FireDamageText(point.value_or(target.Place.Position()), "1,234", "", CombatTextOverseer::FontTypes::Normal, 25)
        .Forget();
    target.Mecanim().SetTrigger(MecanimTriggers::DamageIn);
  }
}

}  // namespace

int main(int count, char** words) {
  Wish wish;
  for (int i = 1; i < count; ++i) {
    std::string word = words[i];
    if (word == "--enemy") {
      wish.isEnemy = true;
    } else if (i + 1 == count) {
      return std::fputs(Usage, stderr), 2;
    } else if (word == "--set") {
      wish.settings.emplace_back(words[++i]);
    } else {
      wish.texts[word] = words[++i];
    }
  }
  bool takesPictures = wish.texts.contains("--pictures");
  EngineOptions options{.Title = "Skills", .Stepped = takesPictures};
  if (takesPictures) std::sscanf(wish.texts["--size"].c_str(), "%dx%d", &options.Width, &options.Height);
  Engine engine(count, words, options);
  Playground playground;
  auto& skills = playground.Get<SkillPlayground>();
  skills.players = ActorsOf(wish.texts["--players"], 0);
  skills.enemies = ActorsOf(wish.texts["--enemies"], 6);
  for (auto& text : wish.settings) Set(skills.settings, text);
  playground.Get<BattleDataStorageModel>().BattlePlaybackSpeed = wish.Number("--speed");
  playground.Start(!takesPictures).Forget();
  if (!takesPictures) return engine.Run();

  CompositeDisposable hits;
  skills.OnHit.Subscribe(hits, [&](const SkillUse& use) { ShowHit(playground, use); });
  engine.Pass(1);
  Loop::Main().TimeScale = wish.Number("--speed");
  (wish.isEnemy ? skills.triggerEnemySkill : skills.triggerPlayerSkill) = true;
  engine.Pass(wish.Number("--at"));
  double every = wish.Number("--every");
  for (int i = 0; i * every < wish.Number("--for"); ++i) {
    engine.Pass(every);
    if (!engine.SavePicture(fmt::format("{}/{:03}.png", wish.texts["--pictures"], i))) return 1;
  }
}
