#pragma once

#include <optional>
#include <string>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IAdjustedTime;
class IMemoryDB;
struct Character;
struct CharacterEpisodeUnlockConditionMaster;
struct CharacterMaster;
struct Location;
struct LocationNodeMaster;
struct RewardMaster;
struct SimulationMaster;

/// Whether the player may go somewhere, and what opens a place that is closed.
struct LocationAccess {
  bool CanAccess = false;
  std::string UnlockDescription;
};

struct CharacterEpisodeAccess {
  bool CanAccess = false;
  i32 UnlockConditionAffectionLevel{};
};

struct SimulationAccess {
  bool CanAccess = false;
  bool AllClear = false;
  i32 NextSequence = 1;
  i32 MaxSequence{};  // of the player's present stage
  ::DayOfWeekFlags DayOfWeekFlags{};
  bool CannotProceedToNextStage = false;
};

/// How far the player can go on one map.
struct AccessibleLocationNode {
  one<LocationNodeMaster> Node;  // none on a map without nodes
  one<LocationNodeMaster> OneEarlier;
  one<::Location> Location;
  bool AllCleared = false;
};

struct GemRewardCondition {
  one<LocationNodeMaster> Node;
  one<RewardMaster> Reward;
};

/// How far the player has come on the maps of quests and stories, and which places are open.
class ILocationService {
 public:
  virtual ~ILocationService() = default;
  /// The description is the name of what must be cleared before.
  virtual LocationAccess CanAceessEpisode(i64 episodeMasterId, opt<i64> eventGroupMasterId = {}) const = 0;
  virtual LocationAccess CanAceessChapter(i64 chapterMasterId, opt<i64> eventGroupMasterId = {}) const = 0;
  virtual CharacterEpisodeAccess CanAceessCharacterEpisode(i64 episodeMasterId, i64 characterMasterId) const = 0;
  virtual bool CanAccessQuest(i64 questMasterId) const = 0;
  virtual bool CanAccessEvent(i64 eventMasterId) const = 0;
  virtual LocationAccess CanAccessEventHardFirstNode(i64 eventMasterId) const = 0;
  virtual SimulationAccess CanAceessSimulate(const SimulationMaster& simulation) const = 0;

  virtual AccessibleLocationNode MaxAccessibleLocationNode(i64 locationMasterId) const = 0;
  /// What the player's decisions in the story make of a node where the way branches.
  virtual one<LocationNodeMaster> OverrideIfNecessary(const one<LocationNodeMaster>& node) const = 0;
  virtual LocationAccess IsClearedPreviousLocationNode(i64 locationNodeMasterId) const = 0;
  /// The next node that pays gems when it is cleared for the first time.
  virtual std::optional<GemRewardCondition> TryGetNextGemRewardCondition(i64 locationMasterId) const = 0;

  virtual bool IsClearedAllNormalMainQuest() const = 0;
  virtual bool IsClearedAllNormalEventQuest(i64 eventMasterId) const = 0;
  virtual bool IsClearedAllEventQuest(i64 eventMasterId) const = 0;
  virtual bool IsClearedAllEventChallengeQuest(i64 eventMasterId) const = 0;
  /// What opens later does not count.
  virtual bool IsAllUnlockedEventLocationNodesCleared(i64 eventMasterId) const = 0;

  /// The chapter that takes the place of this one on the player's branch of the story.
  virtual i64 GetOverrideChapterMasterIdIfNeeded(i64 chapterMasterId, opt<i64> eventGroupMasterId = {}) const = 0;
  virtual bool IsBranchChapter(i64 chapterMasterId) const = 0;
  virtual bool IsBranchNode(i64 locationNodeMasterId) const = 0;
};

/// Two styles of the same student.
bool IsSameStudent(ref<CharacterMaster> one, ref<CharacterMaster> other);
/// The style of hers that knows the player best; none who has none. `besides` is left out.
one<Character> ClosestStyle(const IMemoryDB& db, ref<CharacterMaster> student, i64 besides = 0);
/// When she tells her own story, which any style of hers can open. None where she has none.
one<CharacterEpisodeUnlockConditionMaster> OwnStoryOf(const IMemoryDB& db, ref<CharacterMaster> student);

/// What comes next on the main story's map of this kind, whether it is open or not. None where all is cleared.
one<LocationNodeMaster> NextPlaceOn(const IMemoryDB& db, LocationTypes type);
/// A place can wait for a day on which it opens, and for one on which it is unlocked: both must have come.
opt<Instant> OpeningOf(const LocationNodeMaster& node);
/// What clearing a node for the first time brings. A story that the player has read elsewhere, or in an earlier season of
/// its event, brings nothing again.
list<one<RewardMaster>> FirstRewardsOf(const IMemoryDB& db, const one<LocationNodeMaster>& node);

class LocationService : public ILocationService {
 public:
  using Exposes = Interfaces<ILocationService>;
  LocationService(IMemoryDB& db, IAdjustedTime& time) : db(db), time(time) {}

  LocationAccess CanAceessEpisode(i64 episodeMasterId, opt<i64> eventGroupMasterId) const override;
  LocationAccess CanAceessChapter(i64 chapterMasterId, opt<i64> eventGroupMasterId) const override;
  CharacterEpisodeAccess CanAceessCharacterEpisode(i64 episodeMasterId, i64 characterMasterId) const override;
  bool CanAccessQuest(i64 questMasterId) const override;
  bool CanAccessEvent(i64 eventMasterId) const override;
  LocationAccess CanAccessEventHardFirstNode(i64 eventMasterId) const override;
  SimulationAccess CanAceessSimulate(const SimulationMaster& simulation) const override;
  AccessibleLocationNode MaxAccessibleLocationNode(i64 locationMasterId) const override;
  one<LocationNodeMaster> OverrideIfNecessary(const one<LocationNodeMaster>& node) const override;
  LocationAccess IsClearedPreviousLocationNode(i64 locationNodeMasterId) const override;
  std::optional<GemRewardCondition> TryGetNextGemRewardCondition(i64 locationMasterId) const override;
  bool IsClearedAllNormalMainQuest() const override;
  bool IsClearedAllNormalEventQuest(i64 eventMasterId) const override;
  bool IsClearedAllEventQuest(i64 eventMasterId) const override;
  bool IsClearedAllEventChallengeQuest(i64 eventMasterId) const override;
  bool IsAllUnlockedEventLocationNodesCleared(i64 eventMasterId) const override;
  i64 GetOverrideChapterMasterIdIfNeeded(i64 chapterMasterId, opt<i64> eventGroupMasterId) const override;
  bool IsBranchChapter(i64 chapterMasterId) const override;
  bool IsBranchNode(i64 locationNodeMasterId) const override;

 private:
  IMemoryDB& db;
  IAdjustedTime& time;
};
