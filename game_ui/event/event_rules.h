#pragma once

#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

class IAdjustedTime;
class IEventService;
class IIconArgsFromThing;
class ILocationService;
class IMemoryDB;
class IUnlockFunctionService;
struct EventMaster;
struct ExchangeMaster;
struct Location;
struct LocationMaster;
struct LocationNodeMaster;
struct TrialPartyCharacterMaster;

/// How far the player has come in an event.
struct EventProgress {
  one<LocationMaster> Place;
  i32 ClearedSequence{};
  opt<i32> TriesADay, TriesLeft;  // none where one may try as often as one likes
  bool CanTry() const { return !TriesLeft || *TriesLeft > 0; }
};

/// One event of a group, as the way into its quests or its challenge.
struct ChallengeEventCell {
  i64 EventMasterId{};
  std::string Name, Picture, PeriodText, CurrentHalfText;
  std::string LockText, WarningText;  // on it, and for who taps it all the same
  bool IsChallenge = false, IsStoryQuest = false, IsLock = false, HasBadge = false, Cleared = false;
  std::vector<IconArgs> Characters;  // who fights in it
  FIELDS(EventMasterId, Name, Picture, PeriodText, CurrentHalfText, LockText, IsChallenge, IsStoryQuest, IsLock,
         HasBadge, Cleared, Characters)
};

/// One stage of a challenge, fought at a level of its own.
struct ChallengeStageCell {
  i64 QuestMasterId{};
  std::string Name, LockText;
  i32 Sequence{}, FixedLevel{};
  bool IsNew = false;  // the next one
  bool IsUnlock = false, IsCleared = false, IsCovered = false;
  std::vector<IconArgs> Rewards;
  FIELDS(Name, LockText, Sequence, FixedLevel, IsNew, IsCleared, IsCovered, Rewards)
};

struct StoryChapterButton {
  i64 ChapterMasterId{};
  std::string Name, UnlockDescriptionText;
  bool IsLock = false;
  FIELDS(ChapterMasterId, Name, IsLock)
};

/// One stage of a story event: a part of the story, or a fight.
struct StoryStageCell {
  opt<i64> QuestMasterId, EpisodeMasterId;
  std::string ChapterText, TitleText, CategoryText;
  std::string LockText, UnlockDescriptionText;  // on it, and for who taps it all the same
  bool IsLock = false, HasBadge = false, Cleared = false, IsCurrent = false;
  bool IsStory = false;
  FIELDS(ChapterText, TitleText, CategoryText, LockText, IsLock, HasBadge, Cleared, IsCurrent, IsStory)
};

/// How far a story event is told, and what comes next.
struct EventStory {
  std::string ChapterText, TitleText, LockText;
  std::string ProgressText;
  double Progress{};
  bool ShowClearMark = false, HasBadge = false;
  std::vector<std::string> Figures;  // who is in it
  FIELDS(ChapterText, TitleText, LockText, ProgressText, Progress, ShowClearMark, HasBadge, Figures)
};

/// A feature that belongs to a story event while it lasts.
struct EventFeature {
  JumpTypes Jump{};
  std::string Name, Icon;
  std::string ProgressText;
  std::string TriggerDescriptionText;
  bool IsLock = false;
  FIELDS(Name, Icon, ProgressText, IsLock)
};

/// What is seen behind an event, or behind one of its stages.
std::string SceneryKey(const EventMaster& event);
std::string SceneryKey(const LocationNodeMaster& stage);

/// "開催期間：2026/12/22 15:00まで"; without a date the words alone.
std::string UntilText(const std::string& words, opt<Instant> end);

/// The rules by which events open, stage by stage.
class EventRules {
 public:
  one<EventMaster> FirstEventOf(i64 eventGroup) const;
  EventProgress ProgressOf(i64 event) const;
  std::vector<one<LocationNodeMaster>> StagesOf(const EventProgress& progress) const;
  one<ExchangeMaster> ExchangeOf(i64 eventGroup) const;
  /// What the event's exchange asks for.
  i64 PointItemOf(opt<i64> eventGroup) const;
  i64 HeldUnlockPoints(i64 event) const;
  list<one<TrialPartyCharacterMaster>> CharactersOf(opt<i64> quest) const;

  // ---- Challenges
  std::vector<ChallengeEventCell> ChallengeEvents(i64 eventGroup) const;
  std::vector<ChallengeStageCell> ChallengeStages(i64 event) const;

  // ---- Stories
  EventStory StoryOf(i64 event) const;
  EventFeature Feature(JumpTypes feature, i64 eventGroup, bool isInCircle) const;
  std::vector<StoryChapterButton> StoryChapters(i64 event) const;
  std::vector<StoryStageCell> StoryStages(i64 event, i64 chapter) const;
  /// The scenery of the furthest chapter that is open.
  std::string SceneryOf(i64 event) const;

 private:
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IEventService& events = Given();
  IIconArgsFromThing& icons = Given();
  ILocationService& locations = Given();
  IUnlockFunctionService& functions = Given();
};

/// "CHAPTER 3 SECTION 2", from "3章2節".
struct ChapterNumber {
  std::string Chapter, Section;
  static ChapterNumber Of(const std::string& title);
  std::string Heading() const;
};
