#pragma once

#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/fields.h"
#include "game_ui/icons/icon_args.h"

class IAdjustedTime;
class IMemoryDB;
class IScenarioService;
struct SnsCompanyPostMaster;
struct SnsPostMaster;
struct SnsTimeline;
struct SnsTimelineMaster;

/// A post of the feed: one that stands for its timeline, one of the posts in it, or a student with timelines.
struct TweetyCell {
  i64 TimelineMasterId{}, CharacterMasterId{}, CompanyPostMasterId{};
  IconArgs Icon{};
  bool IsCompany = false;
  std::string DisplayName{}, Name{}, Message{}, Photo{};
  std::string Likes{}, Replies{}, AffectionLevel{};  // empty for none
  bool IsPinned = false;
  bool IsUnread = false;
  bool CanOpen = false;                             // there is more to read, or something to answer
  bool HasPostAbove = false, HasPostBelow = false;  // in the same thread

  /// What the player can answer, in their own words or with those that they have chosen.
  struct Choice {
    i64 SelectionMasterId{};
    std::string Text{};
    FIELDS(Text)
  };
  i64 BranchMasterId{};
  std::vector<Choice> Choices{};
  std::string Reply{};
  FIELDS(Icon, IsCompany, DisplayName, Name, Message, Photo, Likes, Replies, AffectionLevel, IsPinned, IsUnread,
         HasPostAbove, HasPostBelow, Choices, Reply)
};

/// The rules by which the phone shows posts. Which timelines a player has is up to the server.
class Feed {
 public:
  /// The newest first; of the students' timelines one for each student.
  std::vector<TweetyCell> Timelines(TimelineTypes type) const;
  std::vector<TweetyCell> TimelinesOf(i64 characterMasterId) const;
  /// All that the player may read of one, up to the next question to them.
  std::vector<TweetyCell> Posts(i64 timelineMasterId) const;

  bool HasUnread(TimelineTypes type) const { return !Unread(type).empty(); }
  /// The timelines that the server must be told of when the player looks at this category.
  std::vector<i64> Unread(TimelineTypes type) const;
  /// Whether a timeline asks the player something and has never got an answer.
  bool AwaitsFirstReply(i64 timelineMasterId) const;

 private:
  std::vector<one<SnsTimeline>> Held(TimelineTypes type) const;
  bool IsUnread(ref<SnsTimelineMaster> timeline) const;
  bool CanReply(ref<SnsTimelineMaster> timeline) const;
  bool IsOnChosenWay(const SnsPostMaster& post) const;
  i32 ReplyCount(ref<SnsTimelineMaster> timeline) const;
  TweetyCell CellOf(const SnsPostMaster& post) const;
  TweetyCell FirstOf(ref<SnsTimelineMaster> timeline) const;
  TweetyCell CellOf(const SnsCompanyPostMaster& post) const;
  std::vector<TweetyCell> Students() const;
  std::vector<TweetyCell> CompanyPosts() const;
  void AddQuestion(TweetyCell& cell, const SnsPostMaster& post) const;

  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
  IScenarioService& scenarios = Given();
};
