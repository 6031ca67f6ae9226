/*
 * Works out which things the world gives and where, then writes this down for items as rows that
 * players can read. Finder walks the tables of rewards and files a Source under each thing; boxes
 * come last and build on what was found before. WorthTelling cuts such a list down to one entry a
 * place and to what lasts longest. SourcesOf hands out the uncut list, including sources without a
 * place, which TellSources drops.
 */
#include "standin/sources.h"

#include <algorithm>

#include "api/records/all.h"
#include "standin/goods.h"
#include "standin/maze_run.h"

namespace standin {

namespace {

using enum Source::Times;

// The id of a reward package, which AddGrowth reads.
constexpr i64 FirstThings = 1;  // what everybody begins with

// Good for one run: All moves the collected map out, so a Finder is made anew for each call of
// SourcesOf.
class Finder {
 public:
  explicit Finder(const GameWorld& world) : world(world) {}

  std::map<ThingId, std::vector<Source>> All() {
    AddThings(world.All<MiningRewardMaster>(), {.place = "採掘", .page = JumpTypes::Mining});
    AddQuests();
    AddSchoolLife();
    AddMissions();
    AddLoginBonuses();
    AddExchanges();
    AddShop();
    AddGachas();
    AddCircles();
    AddGrowth();
    AddBoxes();  // last, since they come from where their boxes do
    return std::move(found);
  }

 private:
  // Doesn't look for duplicates. A thing given twice at one place has two entries here, which
  // WorthTelling merges later.
  void Add(ThingTypes type, i64 id, const Source& source) { found[{type, id}].push_back(source); }
  // Takes any range whose elements point to something with a ThingType and a ThingId, be it rows
  // of a table or a list held within one row.
  template <class Things>
  void AddThings(const Things& things, const Source& source) {
    for (auto& thing : things) Add(thing->ThingType, thing->ThingId, source);
  }
  void AddPackage(i64 package, const Source& source) {
    AddThings(world.AllWith<&RewardMaster::RewardPackageMasterId>(package), source);
  }

  Source InEvent(i64 group) const {
    return {.place = world.Find<EventGroupMaster>(group)->Name,
            .page = JumpTypes::EventTop,
            .target = group,
            .times = InSeason};
  }

  // The kinds of map with a page of their own are settled by type. The rest are told apart by
  // their event: one with a group belongs to that group's page, one without is the main quest.
  Source PlaceOf(const LocationMaster& map) const {
    using enum LocationTypes;
    switch (map.Type) {
      case Simulation: {
        // A course without an attribute leads to the plain simulation page; one with an attribute
        // sets target 1 on the same page.
        auto course = world.With<&SimulationMaster::LocationMasterId>(map.Id);
        if (!course->Attribute) return {.place = "バトルシミュレート", .page = JumpTypes::Simulation};
        return {.place = "属性シミュレート", .page = JumpTypes::Simulation, .target = 1};
      }
      case SchoolTactic: return {.place = "戦術演習", .page = JumpTypes::SchoolTactic};
      case CircleBattleFirstHalf:
      case CircleBattleSecondHalf:
      case CircleBattleMockBattle:
        return {.place = "サークル対抗制圧戦", .page = JumpTypes::CircleBattle, .times = InSeason};
      default: break;
    }
    auto group = world.Find<EventMaster>(map.EventMasterId)->EventGroupMasterId;
    return group ? InEvent(*group) : Source{.place = "メインクエスト", .page = JumpTypes::MainQuest};
  }

  void AddQuests() {
    for (auto& node : world.All<LocationNodeMaster>()) {
      if (!node->QuestMasterId) continue;
      auto quest = world.Find<QuestMaster>(*node->QuestMasterId);
      auto source = PlaceOf(*world.Find<LocationMaster>(node->LocationMasterId));
      // Must come before the next step, which changes the source: the repeatable rewards keep the
      // times of the place itself.
      AddPackage(*quest->RepeatableMRewardPackageId, source);
      // A first clear happens once, so Always becomes Once. A quest in an event stays InSeason for
      // both of its packages.
      if (source.times == Always) source.times = Once;
      AddPackage(*quest->FirstClearRewardPackageMasterId, source);
    }
    Source exercise{.place = "戦術演習", .page = JumpTypes::SchoolTactic};
    for (auto& reward : world.All<TacticDamageRankingRewardMaster>())
      AddPackage(reward->RewardPackageMasterId, exercise);
    Source maze{.place = "メイズ探索", .page = JumpTypes::Maze};
    for (auto& area : world.All<MazeLevelMaster>()) AddPackage(area->RewardPackageId, maze);
    for (auto item : ItemsForOre()) Add(ThingTypes::Item, item, maze);
  }

  void AddSchoolLife() {
    Source town{.place = "課外活動", .page = JumpTypes::Volunteer};
    for (auto& work : world.All<VolunteerMaster>()) AddPackage(work->RewardPackageMasterId, town);
    // Those who write to the player come back every few days; the others have written once.
    for (auto& present : world.All<InboxThingMaster>()) {
      bool isFromStudent = present->InboxMasterId >= FirstPresentOfStudents;
      Add(present->ThingType, present->ThingId,
          {.place = "生徒たちのプレゼント", .times = isFromStudent ? Always : Once});
    }
    // Episodes and posts give no place, so their rewards appear in SourcesOf but aren't told to
    // players.
    for (auto& episode : world.All<EpisodeMaster>()) AddPackage(*episode->RewardPackageMasterId, {.times = Once});
    for (auto& post : world.All<SnsCompanyPostMaster>()) AddPackage(*post->RewardPackageMasterId, {.times = Once});
  }

  // An event group outweighs the category. Daily, weekly and circle missions keep the default
  // times, Always; those of other categories count as Once, and as paid when they belong to a
  // quest pass.
  Source PlaceOf(const MissionMaster& mission) const {
    using enum MissionCategories;
    if (mission.EventGroupMasterId) return InEvent(*mission.EventGroupMasterId);
    switch (mission.Category) {
      case CircleDaily:
      case CircleWeekly: return {.place = "サークルミッション", .page = JumpTypes::CircleMission};
      case Daily:
      case DailyMissionPoint:
      case Weekly:
      case WeeklyMissionPoint: return {.place = "ミッション", .page = JumpTypes::Mission};
      default:
        return {.place = "ミッション",
                .page = JumpTypes::Mission,
                .times = Once,
                .isPaid = static_cast<bool>(mission.QuestPassMasterId)};
    }
  }
  void AddMissions() {
    for (auto& stage : world.All<MissionStageMaster>()) {
      AddPackage(stage->RewardPackageMasterId, PlaceOf(*world.Find<MissionMaster>(stage->MissionMasterId)));
    }
  }

  void AddLoginBonuses() {
    auto add = [&](i64 package, const LoginBonusMaster& bonus) {
      AddThings(world.AllWith<&LoginBonusThingMaster::LoginBonusThingPackageMasterId>(package),
                {.place = "ログインボーナス",
                 .page = JumpTypes::LoginBonus,
                 .times = bonus.EndDate ? InSeason : Always,
                 .isPaid = bonus.Type == LoginBonusTypes::LoginPass});
    };
    for (auto& bonus : world.All<LoginBonusMaster>()) {
      for (auto& day : world.AllWith<&LoginBonusDetailMaster::LoginBonusMasterId>(bonus->Id)) {
        add(day->LoginBonusThingPackageMasterId, *bonus);
      }
      // Days of an extra bonus are filed under the bonus that refers to them, and take over
      // whether that one ends and whether it is paid.
      if (!bonus->ExtraLoginBonusMasterId) continue;
      auto extra = i64(*bonus->ExtraLoginBonusMasterId);
      for (auto& day : world.AllWith<&ExtraLoginBonusDetailMaster::ExtraLoginBonusMasterId>(extra)) {
        add(day->LoginBonusThingPackageMasterId, *bonus);
      }
    }
  }

  void AddExchanges() {
    for (auto& offer : world.All<ExchangeThingMaster>()) {
      auto exchange = world.Find<ExchangeMaster>(offer->ExchangeMasterId);
      std::string name(exchange->Name);
      // Avoids saying the word twice: a name that already ends in 交換所 is used as it is, while one
      // such as メダル becomes 交換所「メダル」.
      Source source{.place = name.ends_with("交換所") ? name : "交換所「" + name + "」",
                    .page = JumpTypes::Exchange,
                    .target = exchange->Id};
      // Replaces the whole source, so it has to come before the page, the payment and the times
      // are adjusted below.
      if (exchange->EventGroupMasterId) source = InEvent(*exchange->EventGroupMasterId);
      if (exchange->Type == ExchangeTypes::Circle) source.page = JumpTypes::CircleExchange;
      source.isPaid = exchange->Type == ExchangeTypes::Subscription;
      // An end date of either the exchange or the offer decides first. Without one, a limit that
      // isn't reset makes the offer a single chance, even in an event's exchange.
      if (exchange->EndDate || offer->CloseDate) source.times = InSeason;
      else if (offer->ExchangeLimit && !offer->AllowAutoReset) source.times = Once;
      Add(offer->ThingType, offer->ThingId, source);
    }
  }

  void AddShop() {
    for (auto& product : world.All<ShopProductMaster>()) {
      if (!product->ShopProductPackageMasterId) continue;
      auto package = i64(*product->ShopProductPackageMasterId);
      // The end date is asked before the limit, so a limited product that also ends is InSeason.
      // Either a platform product or a price in gems makes it paid.
      AddThings(world.AllWith<&ShopProductThingMaster::ShopProductPackageMasterId>(package),
                {.place = "ショップ",
                 .page = JumpTypes::Shop,
                 .times = product->EndDate        ? InSeason
                          : product->OverallLimit ? Once
                                                  : Always,
                 .isPaid = product->PlatformProductMasterId || product->PriceGem});
    }
  }

  /// Students who come again bring their cards.
  void AddGachas() {
    for (auto& detail : world.All<GachaDetailMaster>()) {
      auto gacha = world.Find<GachaMaster>(detail->GachaMasterId);
      Source source{.place = gacha->Name,
                    .page = JumpTypes::Gacha,
                    .target = gacha->Id,
                    .times = gacha->EndDate || gacha->Type == GachaTypes::Tutorial ? InSeason : Always};
      // Rewards for points and bonuses are filed under the name of this gacha, with a link to it.
      AddPackage(*detail->PointRewardPackageMasterId, source);
      AddPackage(*detail->BonusRewardPackageMasterId, source);
      // From here on the place is the same for all gachas and has no target. Somebody found in ten
      // of them thus gets one line when the list is cut down, not ten.
      source.place = "ガチャ", source.target = std::nullopt;
      for (auto& box : world.With<&GachaLineup::GachaDetailMasterId>(detail->Id)->Boxes) {
        for (auto* things : {&box->PickupThingProbabilities, &box->ThingProbabilities}) {
          AddThings(*things, source);
          for (auto& student : *things) {
            // Files the item tied to the student as well, under the same source. Every student in
            // a lineup needs a row that names this item.
            Add(ThingTypes::Item,
                world.With<&CharacterLimitBreakItemMaster::CharacterMasterId>(student->ThingId)->ItemMasterId, source);
          }
        }
      }
    }
  }

  void AddCircles() {
    for (auto& reward : world.All<CircleMissionPointRewardMaster>()) {
      AddPackage(reward->RewardPackageMasterId, {.place = "サークルミッション", .page = JumpTypes::CircleMission});
    }
    Source battle{.place = "サークル対抗制圧戦", .page = JumpTypes::CircleBattle, .times = InSeason};
    for (auto& reward : world.All<CircleBattleControlRewardMaster>()) {
      AddPackage(reward->ControlRewardPackageMasterId, battle);
      AddPackage(*reward->DestroyRewardPackageMasterId, battle);
    }
    for (auto& reward : world.All<CircleBattleRankingRewardMaster>()) AddPackage(reward->RewardPackageMasterId, battle);
  }

  void AddGrowth() {
    // Neither these nor the rewards for ranks and the trophies name a place, so they count as
    // sources without being shown.
    AddPackage(FirstThings, {.times = Once});
    for (auto& rank : world.All<PlayerRankMaster>()) AddPackage(rank->RewardPackageMasterId, {.times = Once});
    for (auto& title : world.AllWith<&TrophyMaster::Type>(static_cast<i64>(TrophyTypes::Character))) {
      Add(ThingTypes::Trophy, title->Id, {.times = Once});
    }
  }

  void AddBoxes() {
    for (auto& box : world.All<ItemBundleMaster>()) {
      // A copy, because the place is rewritten for the contents while the box keeps its own
      // sources, and because AddThings appends to the lists in the same map.
      auto sources = found[{ThingTypes::Item, box->ItemMasterId}];
      for (auto& source : sources) {
        // Contents are said to come from the box by name, yet page, target, times and payment stay
        // those of wherever the box is found.
        source.place = world.Find<ItemMaster>(box->ItemMasterId)->Name;
        AddThings(box->Items, source);
      }
    }
  }

  const GameWorld& world;
  std::map<ThingId, std::vector<Source>> found;
};

/// What lasts is told before what comes once, and each place once.
std::vector<Source> WorthTelling(std::vector<Source> sources) {
  std::erase_if(sources, [](auto& source) { return source.place.empty(); });
  // Compares the times first, then prefers what is free. Always but paid is (2, false) and beats
  // InSeason and free, (1, true); among equal times the free one wins.
  auto rank = [](auto& source) { return std::pair(source.times, !source.isPaid); };
  std::vector<Source> told;
  for (auto& source : sources) {
    auto same = std::ranges::find(told, source.place, &Source::place);
    if (same == told.end()) told.push_back(source);
    else if (rank(source) > rank(*same)) *same = source;
  }
  auto best = Once;
  for (auto& source : told) best = std::max(best, source.times);
  // Leaves the longest-lasting kind alone: with one source that is Always, those InSeason or Once
  // go. If all are Once, all stay.
  std::erase_if(told, [&](auto& source) { return source.times < best; });
  return told;
}

}  // namespace

std::map<ThingId, std::vector<Source>> SourcesOf(const GameWorld& world) { return Finder(world).All(); }

// Gives each item a group with the item's own id and puts the places in it. SourcesOf has finished
// reading before the first row is written. An item whose sources all lack a place still gets its
// group, with no places in it.
void TellSources(GameWorld& world) {
  i64 lastId = 0;
  for (auto& [thing, sources] : SourcesOf(world)) {
    auto item = thing.first == ThingTypes::Item ? world.Find<ItemMaster>(thing.second) : one<ItemMaster>();
    if (!item) continue;
    auto told = *item;
    told.ItemAcquisitionLocationGroupMasterId = item->Id;
    world.Put(told);
    world.Put(ItemAcquisitionLocationGroupMaster{item->Id});
    i32 order = 0;
    for (auto& source : WorthTelling(sources)) {
      // The id runs on across all items, while the order starts at 1 for each.
      world.Put(ItemAcquisitionLocationMaster{.Id = ++lastId,
                                              .ItemAcquisitionLocationGroupMasterId = item->Id,
                                              .Order = ++order,
                                              .Location = source.place,
                                              .JumpType = source.page,
                                              .JumpTargetId = source.target});
    }
  }
}

}  // namespace standin
