#include "game_ui/event/event_rules.h"

#include <algorithm>
#include <regex>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/exchange.h"
#include "api/records/item.h"
#include "api/records/mission.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/unlock_function_service.h"

namespace {

std::string DayText(Instant date, const char* after) {
  auto day = GameDate::From(date);
  return fmt::format("{:04}/{:02}/{:02}{}", day.Year, day.Month, day.Day, after);
}
std::string MinuteText(Instant date) {
  auto day = GameDate::From(date);
  return fmt::format("{:04}/{:02}/{:02} {:02}:{:02}", day.Year, day.Month, day.Day, day.Hour, day.Minute);
}

std::string KeyOfScenery(const auto& row) {
  auto type = row.BackgroundAssetType ? *row.BackgroundAssetType : BackgroundAssetTypes::Adventure;
  return AcquireBackgroundAssetKeyByType(type, row.BackgroundAssetId);
}

std::string ProgressText(i64 reached, i64 all) { return fmt::format("<size=36>{}</size>/{}", reached, all); }

IconArgs FaceOf(const TrialPartyCharacterMaster& trial) {
  auto character = trial.CharacterMasterId.Find();
  return {.MainArgs = IconCharacterArgs{
              .MasterId = character->Id, .CharacterRarity = character->DefaultRarity, .AssetId = character->AssetId}};
}

}  // namespace

std::string SceneryKey(const EventMaster& event) { return KeyOfScenery(event); }
std::string SceneryKey(const LocationNodeMaster& stage) { return KeyOfScenery(stage); }

std::string UntilText(const std::string& words, opt<Instant> end) {
  return words + "：" + (end ? MinuteText(*end) : "") + "まで";
}

one<EventMaster> EventRules::FirstEventOf(i64 eventGroup) const {
  return db.EventsMaster.First(
      [&](auto& event) { return event.EventGroupMasterId == opt<ref<EventGroupMaster>>(eventGroup); });
}

EventProgress EventRules::ProgressOf(i64 event) const {
  EventProgress progress{.Place = db.LocationsMaster.Naming(ref<EventMaster>(event)).First()};
  auto own = db.Locations.Naming(progress.Place).First();
  progress.ClearedSequence = own->ClearedSequence;
  progress.TriesADay = progress.Place->DailyTryCount;
  if (progress.TriesADay) progress.TriesLeft = std::max(0, *progress.TriesADay - own->DailyTryCount);
  return progress;
}

std::vector<one<LocationNodeMaster>> EventRules::StagesOf(const EventProgress& progress) const {
  auto stages = db.LocationNodesMaster.GetByLocationMasterId[progress.Place->Id];
  return {stages.begin(), stages.end()};
}

one<ExchangeMaster> EventRules::ExchangeOf(i64 eventGroup) const {
  return db.ExchangesMaster.First(
      [&](auto& exchange) { return exchange.EventGroupMasterId == opt<ref<EventGroupMaster>>(eventGroup); });
}

i64 EventRules::PointItemOf(opt<i64> eventGroup) const {
  if (!eventGroup) return 0;
  auto item = db.ExchangeThingsMaster.Naming(ExchangeOf(*eventGroup)).First()->RequiredItemMasterId;
  return item ? i64(*item) : 0;
}

i64 EventRules::HeldUnlockPoints(i64 event) const {
  auto kind = db.LocationUnlockPointsMaster.Naming(ref<EventMaster>(event)).First();
  return db.LocationUnlockPoints.Naming(kind).First()->Quantity;
}

list<one<TrialPartyCharacterMaster>> EventRules::CharactersOf(opt<i64> quest) const {
  if (!quest) return {};
  auto party = db.QuestsMaster[*quest]->TrialPartyMasterId;
  if (!party) return {};
  auto members = db.TrialPartyCharactersMaster.Naming(*party);
  return {members.begin(), members.end()};
}

// ---- Challenges

std::vector<ChallengeEventCell> EventRules::ChallengeEvents(i64 eventGroup) const {
  std::vector<ChallengeEventCell> cells;
  for (auto event : db.EventsMaster) {
    if (event->EventGroupMasterId != opt<ref<EventGroupMaster>>(eventGroup)) continue;
    auto progress = ProgressOf(event->Id);
    auto access = events.CanAceessEvent(event->Id);
    ChallengeEventCell cell{.EventMasterId = event->Id,
                            .Name = event->Name,
                            .Picture = SceneryKey(*event),
                            .PeriodText = UntilText("開催期間", event->QuestCloseDate),
                            .CurrentHalfText = access.IsFirstHalf ? "FIRST" : "SECOND",
                            .LockText = access.LockText,
                            .WarningText = access.WarningText,
                            .IsChallenge = event->Type == EventTypes::Challenge,
                            .IsStoryQuest = event->Type == EventTypes::EventQuest,
                            .IsLock = !access.CanAccess};
    if (cell.IsChallenge) {
      cell.Cleared = locations.IsClearedAllEventChallengeQuest(event->Id);
      cell.HasBadge = access.CanAccess && progress.TriesLeft && progress.CanTry() &&
                      std::ranges::any_of(ChallengeStages(event->Id), &ChallengeStageCell::IsNew);
    } else if (cell.IsStoryQuest) {
      cell.Cleared = locations.IsClearedAllEventQuest(event->Id);
      cell.HasBadge = access.CanAccess && !locations.IsAllUnlockedEventLocationNodesCleared(event->Id);
    }
    auto first = db.LocationNodesMaster.GetByLocationMasterId[progress.Place->Id].First();
    auto quest = first->QuestMasterId ? opt<i64>(i64(*first->QuestMasterId)) : opt<i64>();
    for (auto& trial : CharactersOf(quest)) cell.Characters.push_back(FaceOf(*trial));
    cells.push_back(std::move(cell));
  }
  return cells;
}

std::vector<ChallengeStageCell> EventRules::ChallengeStages(i64 event) const {
  auto progress = ProgressOf(event);
  std::vector<ChallengeStageCell> cells;
  for (auto& stage : StagesOf(progress)) {
    if (!stage->QuestMasterId) continue;
    auto quest = db.QuestsMaster[*stage->QuestMasterId];
    bool isNext = stage->Sequence == progress.ClearedSequence + 1;
    auto opening = OpeningOf(*stage);
    ChallengeStageCell cell{.QuestMasterId = quest->Id,
                            .Name = quest->Name,
                            .Sequence = stage->Sequence,
                            .IsUnlock = !opening || time.Now() > *opening,
                            .IsCleared = progress.ClearedSequence >= stage->Sequence};
    cell.IsNew = cell.IsUnlock && isNext;
    cell.IsCovered = !cell.IsUnlock || cell.IsCleared || !progress.CanTry();
    if (!cell.IsUnlock) cell.LockText = MinuteText(*opening) + "に解放";
    else if (!cell.IsCleared && !(isNext && progress.CanTry()))
      cell.LockText = progress.CanTry() ? "前のステージクリアで解放" : "挑戦回数不足";
    if (auto trials = CharactersOf(quest->Id); !trials.empty()) cell.FixedLevel = trials.front()->Level;
    if (quest->FirstClearRewardPackageMasterId) {
      for (auto& reward : db.RewardsMaster.GetByRewardPackageMasterId[*quest->FirstClearRewardPackageMasterId]) {
        if (!HasIcon(reward->ThingType)) continue;
        auto icon = icons.From(*reward).Args;
        if (cell.IsCleared) icon.OverlayArgs.Flags = IconOverlayFlags::CheckMark;
        cell.Rewards.push_back(std::move(icon));
      }
    }
    cells.push_back(std::move(cell));
  }
  return cells;
}

// ---- Stories

EventStory EventRules::StoryOf(i64 event) const {
  auto progress = ProgressOf(event);
  auto furthest = locations.MaxAccessibleLocationNode(progress.Place->Id);
  auto& next = furthest.Node;
  auto all = std::ssize(StagesOf(progress));
  EventStory story{
      .TitleText = next->Name,
      .ProgressText = ProgressText(progress.ClearedSequence, all),
      .Progress = double(progress.ClearedSequence) / double(std::max<std::ptrdiff_t>(1, all)),
      .ShowClearMark = furthest.AllCleared,
      .HasBadge = HeldUnlockPoints(event) >= *next->RequiredUnlockPoint && next->Sequence > progress.ClearedSequence};
  for (auto* student : {&next->CharaStand1AssetId, &next->CharaStand2AssetId}) {
    if (!student->empty()) story.Figures.push_back(AcquireCharacterStandSpineKey(*student));
  }
  if (!next->ChapterMasterId) return story;
  story.ChapterText = (*next->ChapterMasterId)->Title;
  for (auto& stage : StoryStages(event, *next->ChapterMasterId)) {
    if (stage.IsCurrent && !stage.Cleared) story.LockText = stage.LockText;
  }
  return story;
}

EventFeature EventRules::Feature(JumpTypes feature, i64 eventGroup, bool isInCircle) const {
  auto access = functions.CanAccess(feature);
  auto mission = db.MissionsMaster.First([&](auto& mission) {
    return mission.EventGroupMasterId == opt<ref<EventGroupMaster>>(eventGroup) &&
           mission.JumpType == opt<JumpTypes>(feature);
  });
  i32 all = 0;
  for (auto& stage : db.MissionStagesMaster.Naming(mission)) all = std::max(all, stage->MissionStageOrder);
  EventFeature button{.Jump = feature,
                      .ProgressText = ProgressText(db.Missions.Naming(mission).First()->RewardReceivedStageOrder, all),
                      .TriggerDescriptionText = access.UnlockMessage,
                      .IsLock = !access.CanAccess};
  if (feature == JumpTypes::CircleBattle && access.CanAccess && !isInCircle) {
    button.IsLock = true;
    button.TriggerDescriptionText = "サークルに所属していません";
  }
  return button;
}

std::vector<StoryChapterButton> EventRules::StoryChapters(i64 event) const {
  auto group = db.EventsMaster[event]->EventGroupMasterId;
  std::vector<StoryChapterButton> buttons;
  for (auto& stage : StagesOf(ProgressOf(event))) {
    if (!stage->ChapterMasterId) continue;
    i64 id = *stage->ChapterMasterId;
    if (std::ranges::count(buttons, id, &StoryChapterButton::ChapterMasterId)) continue;
    buttons.push_back(
        {.ChapterMasterId = id,
         .Name = db.ChaptersMaster[id]->Title,
         .UnlockDescriptionText = buttons.empty() ? "" : buttons.back().Name + "をクリアで解放されます",
         .IsLock = !locations.CanAceessChapter(id, group ? opt<i64>(i64(*group)) : opt<i64>()).CanAccess});
  }
  return buttons;
}

std::vector<StoryStageCell> EventRules::StoryStages(i64 event, i64 chapter) const {
  auto progress = ProgressOf(event);
  auto stages = StagesOf(progress);
  std::erase_if(stages, [&](auto& stage) { return stage->ChapterMasterId != opt<ref<ChapterMaster>>(chapter); });
  auto current = locations.MaxAccessibleLocationNode(progress.Place->Id).Node;
  auto section = ChapterNumber::Of(db.ChaptersMaster[chapter]->Title).Section;
  auto points = HeldUnlockPoints(event);
  // The event's very first stage is a prologue, and has no number.
  int number = std::ranges::any_of(stages, [](auto& stage) { return !stage->PreviousNodeId; }) ? 0 : 1;

  std::vector<StoryStageCell> cells;
  for (auto& stage : stages) {
    auto needed = *stage->RequiredUnlockPoint;
    auto opening = OpeningOf(*stage);
    bool isDue = !opening || time.Now() > *opening;
    StoryStageCell cell{.TitleText = stage->Name,
                        .CategoryText = stage->EpisodeMasterId ? "STORY TITLE" : "STORY QUEST",
                        .Cleared = progress.ClearedSequence >= stage->Sequence,
                        .IsCurrent = current && stage->Id == current->Id,
                        .IsStory = bool(stage->EpisodeMasterId)};
    if (stage->QuestMasterId) cell.QuestMasterId = i64(*stage->QuestMasterId);
    if (stage->EpisodeMasterId) cell.EpisodeMasterId = i64(*stage->EpisodeMasterId);
    if (stage->PreviousNodeId) cell.ChapterText = fmt::format("{}節{}話", section, number);
    ++number;

    if (!isDue) {
      cell.LockText = DayText(*opening, "開催予定\n");
      cell.UnlockDescriptionText = MinuteText(*opening) + "に解放されます";
    }
    if (points < needed) {
      cell.LockText += fmt::format("解放ポイントを{}獲得", needed);
      if (cell.UnlockDescriptionText.empty()) cell.UnlockDescriptionText = "解放条件を満たしていません";
    }
    if (isDue && points >= needed && !cell.IsCurrent && !cell.Cleared) {
      cell.UnlockDescriptionText = "前のステージをクリアで解放されます";
      cell.LockText = "前のステージクリアで解放";
    }
    if (cell.QuestMasterId && cell.Cleared && !db.QuestsMaster[*cell.QuestMasterId]->IsRepeatAllowed) {
      cell.UnlockDescriptionText = "クリア済みのステージです";
      cell.LockText = "クリア済み";
    }
    cell.IsLock = !cell.LockText.empty();
    cell.HasBadge = cell.IsCurrent && !cell.IsLock && !cell.Cleared;
    cells.push_back(std::move(cell));
  }
  return cells;
}

std::string EventRules::SceneryOf(i64 event) const {
  auto chapters = StoryChapters(event);
  std::ranges::stable_sort(chapters, {},
                           [this](auto& chapter) { return db.ChaptersMaster[chapter.ChapterMasterId]->Order; });
  if (chapters.empty()) return "";
  i64 furthest = chapters.front().ChapterMasterId;
  for (auto& chapter : chapters) {
    if (!chapter.IsLock) furthest = chapter.ChapterMasterId;
  }
  for (auto& stage : StagesOf(ProgressOf(event))) {
    if (stage->ChapterMasterId == opt<ref<ChapterMaster>>(furthest)) return SceneryKey(*stage);
  }
  return "";
}

ChapterNumber ChapterNumber::Of(const std::string& title) {
  static const std::regex Numbers("(\\d+)章(\\d+)節");
  std::smatch found;
  if (!std::regex_search(title, found, Numbers)) return {};
  return {found[1], found[2]};
}

std::string ChapterNumber::Heading() const {
  return "CHAPTER<size=64>" + Chapter + "</size> SECTION<size=64>" + Section + "</size>";
}
