/*
 * Holds asset keys from three sources against the list of files that Drawn reads once and shares
 * among the tests. The first source is program text, where NamedIn picks out quoted keys and sound
 * names by regular expressions. The second is the tables from enumeration members to ids, each id
 * being run through the function that builds its key. The third is the sample world's enemies with
 * a special skill. Lower bounds on the counts keep a test from passing because its search came up
 * empty.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>
#include <set>

#include <gmock/gmock.h>

#include "api/records/all.h"
#include "assets/keys.h"
#include "game_ui/kit/icon_types.h"
#include "standin/rows.h"

// Whatever templates and tables call by name is there in the sample world: pictures, figures, effects and sounds.

namespace {

namespace fs = std::filesystem;
using testing::IsEmpty;
using Names = std::set<std::string>;

/// By the keys under which clients ask for them. Most have no ending.
const Names& Drawn() {
  static const auto drawn = [] {
    constexpr std::string_view Bundles = "bundles/";
    Names keys;
    std::ifstream list(DRAWN);
    for (std::string line; std::getline(list, line);) {
      if (!line.starts_with(Bundles)) continue;
      auto key = line.substr(Bundles.size(), line.find('\t') - Bundles.size());
      // Both forms are kept: `bundles/Local/a.png` followed by a tab gives `Local/a` and
      // `Local/a.png`. The short one goes in first, because the next line moves `key` away.
      keys.insert(key.substr(0, key.rfind('.')));
      keys.insert(std::move(key));
    }
    return keys;
  }();
  return drawn;
}

/// What the expression finds in a text, by its last group.
Names Found(const std::string& text, const std::regex& expression) {
  Names found;
  // Each expression used here has a single capturing group, so the last one is the wanted word
  // without its quotes. The set drops repeats.
  for (std::sregex_iterator next(text.begin(), text.end(), expression), end; next != end; ++next)
    found.insert((*next)[next->size() - 1]);
  return found;
}

/// Sounds, which are called by their name alone, and whole keys. Those that end in "/" or "_" go on elsewhere.
Names NamedIn(const fs::path& file) {
  // The last character must be a letter or digit, which leaves out beginnings such as
  // `Local/icon_` that are completed at run time.
  static const std::regex Key(R"re("((?:[A-Z]{2,5}|Local)/[\w /.]*[A-Za-z0-9])")re");
  static const std::regex Sound(R"re(\b(?:s|hoverS)ound:([^;\n]*))re"), Compared(R"re([=!]==? *"\w*")re");
  static const std::regex SoundOfTable(R"re(constexpr auto \w+ = "(\w+)")re"), Word(R"re("(\w+)")re");
  std::ifstream stream(file);
  std::string text(std::istreambuf_iterator<char>(stream), {});

  auto names = Found(text, Key);
  Names sounds;
  if (file.filename() == "sound_effects.h") sounds = Found(text, SoundOfTable);
  // Strings that are only compared are removed first: `sound: kind === "Gold" ? "Win" : "Lose"`
  // yields `Win` and `Lose`, but not `Gold`.
  if (file.extension() == ".qml")
    for (auto& value : Found(text, Sound)) sounds.merge(Found(std::regex_replace(value, Compared, ""), Word));
  // Sounds are turned into full keys here, so callers can look up the whole result in Drawn alike.
  for (auto& sound : sounds) names.insert(AcquireSoundEffectKey(sound));
  return names;
}

template <class... E>
Names IdsOf() {
  Names ids;
  // Generic, so that it takes the table of each enumeration in turn; the ids of all of them end up
  // in one set.
  auto add = [&](auto& words) {
    for (auto& row : words.Rows) ids.insert(row.Text);
  };
  (add(EnumToAssetId::Ids<E>), ...);
  ids.erase("empty");  // a place that shows nothing
  return ids;
}

}  // namespace

TEST(Drawn, WhatTemplatesAndCodeCallByName) {
  // Stops the test at once, since with a missing or short list nearly every name would be reported
  // as a failure of its own.
  ASSERT_GT(Drawn().size(), 1000u);
  int named = 0;
  for (auto* folder : {"app", "battle", "debug_tools", "game_ui", "ui_framework"}) {
    for (auto& entry : fs::recursive_directory_iterator(fs::path(SOURCE) / folder)) {
      if (!entry.is_regular_file() || entry.path().extension() == ".json") continue;
      for (auto& key : NamedIn(entry.path())) {
        ++named;
        EXPECT_TRUE(Drawn().contains(key)) << entry.path().lexically_relative(SOURCE) << " names " << key;
      }
    }
  }
  // Guards the expressions in NamedIn: if they no longer matched the way keys are written, nothing
  // would be looked up and nothing would fail.
  EXPECT_GT(named, 100);
}

TEST(Drawn, WhatTablesOfIdsLeadTo) {
  // Pairs a key builder with the ids it must be able to serve.
  struct Table {
    Key KeyOf;
    Names Ids;
  };
  // Where one builder serves several enumerations, their ids are joined, and an id they share is
  // tried once.
  const Table Tables[] = {
      {AcquireRarityTextureKey, IdsOf<CharacterRarities, MemoryRarities>()},
      {AcquireRarityHorizontalTextureKey, IdsOf<CharacterRarities, MemoryRarities>()},
      {AcquireCharacterTypeTextureKey, IdsOf<CharacterTypes>()},
      {AcquireSkillTextureKey, IdsOf<SkillKinds>()},
      {AcquireKindIconTextureKey, IdsOf<SkillKinds>()},
      {AcquireStatusEffectTextureKey, IdsOf<StatusEffectTypes>()},
      {AcquireLoadEventIconPartTextureKey, IdsOf<EventIconPartTypes>()},
      {AcquireBadgeLabelTextureKey, IdsOf<IconPartBadgeLabelTypes>()},
      {AcquireBadgeTextureKey, IdsOf<IconPartTasukiTypes, QuestRewardIconTasukiTypes>()},
      {AcquireScenarioLogIconTextureKey, IdsOf<ScenarioLogIconTypes>()},
      {AcquireRelicCategoryTextureKey, IdsOf<RelicCategories>()},
      {AcquireToastTextImageKey, IdsOf<TextImageTypes>()},
      {AcquireModuleSlotTextureKey, IdsOf<GearEffectRanks>()},
      {AcquireCharacterEvaluationTextureKey, IdsOf<StatusGradeTypes>()},
      {AcquireStyleCardFrameTextureKey, IdsOf<CharacterAttributes>()},
      {AcquireBgIconKey, IdsOf<ItemRarities, SkillTypes>()},
      {AcquireIconFrameIconKey, IdsOf<AvatarIconFrameTextureTypes>()},
      {AcquireFrameIconKey,
       IdsOf<CharacterRarities, ItemRarities, PartyFrameTypes, IconEmptyTypes, IconEmptyStyleCardTypes>()},
  };
  for (auto& [key, ids] : Tables) {
    // An empty set would skip the inner loop and pass unnoticed.
    EXPECT_FALSE(ids.empty()) << key.Prefix;
    for (auto& id : ids) EXPECT_TRUE(Drawn().contains(key(id))) << "there is no " << key(id);
  }
  for (auto& id : IdsOf<CharacterAttributes>()) EXPECT_TRUE(Drawn().contains(AcquireAttributeTextureKey(id))) << id;
  for (auto& id : IdsOf<CharacterRoleTypes>()) EXPECT_TRUE(Drawn().contains(AcquireRoleTextureKey(id))) << id;
}

TEST(Drawn, WhoHasASpecialSkillHasTheScreenForIt) {
  auto world = standin::GameWorld::Read(WORLD);
  int special = 0;
  for (auto& enemy : world.All<EnemySkillMaster>()) {
    // The result of Find is used directly, so each row must point to a skill that exists in the
    // sample world, and below to an existing enemy.
    if (world.Find<SkillMaster>(enemy->SkillMasterId)->Type != SkillTypes::Extra) continue;
    ++special;
    // The key comes from the enemy's asset, not from the skill, so two special skills of one enemy
    // ask for the same screen.
    auto key = AcquireBattleExtraSkillSpineKey(world.Find<EnemyMaster>(enemy->EnemyMasterId)->AssetId);
    EXPECT_TRUE(Drawn().contains(key)) << "there is no " << key;
  }
  // At least one such row is needed, or the loop has checked nothing.
  EXPECT_GT(special, 0);
}
