/*
 * Turns the timelines and posts in the store into cells for the phone. A thread is cut by the
 * player's answers: posts tied to an answer not chosen are left out, and reading stops at the
 * first open question. Company posts take a path of their own, with opening dates and pins instead
 * of questions. Nothing is cached, so each call reflects the store as it stands.
 */
#include "game_ui/phone/feed.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/character.h"
#include "api/records/sns.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/services/scenario_service.h"

namespace {

// A count of 0 or less gives an empty text, never "0".
std::string CountText(i64 count) { return count > 0 ? ToUiString(count) : ""; }
std::string PhotoOf(std::string_view id) { return id.empty() ? "" : LoadInformationPanelTexture(id); }

}  // namespace

std::vector<one<SnsTimeline>> Feed::Held(TimelineTypes type) const {
  std::vector<one<SnsTimeline>> held;
  for (auto timeline : db.SnsTimelines) {
    if (timeline->SnsTimelineMasterId->Type == type) held.push_back(timeline);
  }
  // Highest Order first; equal ones keep the order of the store, so 3, 7, 7 becomes 7, 7, 3 with
  // both sevens as they stood.
  std::ranges::stable_sort(held, std::greater(), [](auto& timeline) { return timeline->SnsTimelineMasterId->Order; });
  return held;
}

bool Feed::IsUnread(ref<SnsTimelineMaster> timeline) const {
  auto held = db.SnsTimelines.Naming(timeline).First();
  // A timeline that the player does not hold is not unread. Company posts treat a missing record
  // the other way round.
  return held && !held->IsFinished;
}

std::vector<i64> Feed::Unread(TimelineTypes type) const {
  std::vector<i64> unread;
  if (type == TimelineTypes::Company) {
    for (auto& post : CompanyPosts()) {
      // Several company posts can share a timeline, whose id is to be reported once.
      if (post.IsUnread && !std::ranges::count(unread, post.TimelineMasterId)) unread.push_back(post.TimelineMasterId);
    }
  } else {
    for (auto& timeline : Held(type)) {
      if (!timeline->IsFinished) unread.push_back(timeline->SnsTimelineMasterId);
    }
  }
  return unread;
}

// ---- Questions to the player

bool Feed::CanReply(ref<SnsTimelineMaster> timeline) const {
  // A question is open while the player's selections hold none for its branch. One open question
  // is enough, even when earlier ones are answered.
  return bool(db.SnsPostsMaster.GetBySnsTimelineMasterId[timeline].First([&](auto& post) {
    return post.SnsPostBranchMasterId && db.SnsPostBranchSelections.Naming(*post.SnsPostBranchMasterId).empty();
  }));
}

bool Feed::AwaitsFirstReply(i64 timelineMasterId) const {
  bool asks = false;
  for (auto& post : db.SnsPostsMaster.GetBySnsTimelineMasterId[timelineMasterId]) {
    if (!post->SnsPostBranchMasterId) continue;
    // A single answer anywhere settles it: with one question answered and a second open, CanReply
    // is true but this is false. A timeline without questions gives false as well.
    if (!db.SnsPostBranchSelections.Naming(*post->SnsPostBranchMasterId).empty()) return false;
    asks = true;
  }
  return asks;
}

/// What follows the other answer is never told.
bool Feed::IsOnChosenWay(const SnsPostMaster& post) const {
  // A post tied to no answer is on every way.
  return !post.SnsPostBranchSelectionMasterId ||
         !db.SnsPostBranchSelections.Naming(*post.SnsPostBranchSelectionMasterId).empty();
}

i32 Feed::ReplyCount(ref<SnsTimelineMaster> timeline) const {
  i32 count = 0;
  for (auto& post : db.SnsPostsMaster.GetBySnsTimelineMasterId[timeline]) {
    // Stops at the first open question, which is itself not counted. An opening post, a reply, a
    // reply to the answer not chosen and then an open question make 0 + 1 + 0 = 1.
    if (post->SnsPostBranchMasterId && db.SnsPostBranchSelections.Naming(*post->SnsPostBranchMasterId).empty()) break;
    count += post->IsReply && IsOnChosenWay(*post);
  }
  return count;
}

// Expects a post with a branch. An answered question gets the chosen text as Reply, an open one
// gets its Choices; Posts takes filled Choices as the sign that the thread ends here.
void Feed::AddQuestion(TweetyCell& cell, const SnsPostMaster& post) const {
  cell.BranchMasterId = *post.SnsPostBranchMasterId;
  cell.Icon = AvatarIconArgsFactory::Create(db).Args;
  auto chosen = db.SnsPostBranchSelections.Naming(*post.SnsPostBranchMasterId).First();
  if (chosen) {
    cell.Reply = scenarios.ReplaceUsernamePlaceholder(std::string(chosen->SnsPostBranchSelectionMasterId->Message));
    return;
  }
  cell.Likes.clear();
  for (auto& choice : db.SnsPostBranchSelectionsMaster.Naming(*post.SnsPostBranchMasterId)) {
    cell.Choices.push_back({choice->Id, scenarios.ReplaceUsernamePlaceholder(std::string(choice->Message))});
  }
}

// ---- Posts

TweetyCell Feed::CellOf(const SnsPostMaster& post) const {
  auto& account = *post.SnsAccountMasterId;
  bool isPlayer = account.Type == SnsAccountTypes::User;
  TweetyCell cell{.TimelineMasterId = post.SnsTimelineMasterId,
                  .DisplayName = scenarios.ReplaceUsernamePlaceholder(std::string(account.DisplayName)),
                  .Name = std::string(account.Name),
                  .Message = scenarios.ReplaceUsernamePlaceholder(std::string(post.Message)),
                  .Photo = PhotoOf(post.PhotoAssetId),
                  .Likes = CountText(post.LikeCount)};
  // The player's own posts carry their current avatar, the others the picture of the account.
  cell.Icon = isPlayer ? AvatarIconArgsFactory::Create(db).Args
                       : IconArgs{.MainArgs = IconAvatarArgs{.IllustType = IconAvatarIllustAssetTypes::Character,
                                                             .IllustAssetId = std::string(account.AssetId)}};
  return cell;
}

// Needs a timeline with at least one post, since the first one lends its content to the cell.
TweetyCell Feed::FirstOf(ref<SnsTimelineMaster> timeline) const {
  auto cell = CellOf(*db.SnsPostsMaster.GetBySnsTimelineMasterId[timeline].First());
  auto replies = ReplyCount(timeline);
  cell.TimelineMasterId = timeline;
  cell.Replies = CountText(replies);
  cell.IsUnread = IsUnread(timeline);
  // A timeline whose opening post asks the player something has 0 replies yet must open, hence the
  // second test.
  cell.CanOpen = replies > 0 || CanReply(timeline);
  return cell;
}

std::vector<TweetyCell> Feed::Posts(i64 timelineMasterId) const {
  std::vector<TweetyCell> cells;
  if (ref<SnsTimelineMaster>(timelineMasterId)->Type == TimelineTypes::Company) {
    for (auto& post : db.SnsCompanyPostsMaster.GetBySnsTimelineMasterId[timelineMasterId])
      cells.push_back(CellOf(*post));
    return cells;
  }
  for (auto& post : db.SnsPostsMaster.GetBySnsTimelineMasterId[timelineMasterId]) {
    auto cell = CellOf(*post);
    // Only a post that is not a reply shows the count, which covers the whole timeline.
    if (!post->IsReply) cell.Replies = CountText(ReplyCount(post->SnsTimelineMasterId));
    if (post->SnsPostBranchMasterId) AddQuestion(cell, *post);
    bool asks = !cell.Choices.empty();
    if (asks || IsOnChosenWay(*post)) cells.push_back(std::move(cell));
    if (asks) break;  // the rest follows the answer
  }
  // Set after the selection above, so posts left out leave no loose ends. Of three cells the first
  // has a post below, the second both, the third one above.
  for (std::size_t i = 0; i < cells.size(); ++i) {
    cells[i].HasPostAbove = i > 0;
    cells[i].HasPostBelow = i + 1 < cells.size();
  }
  return cells;
}

// ---- Lists of timelines

std::vector<TweetyCell> Feed::Timelines(TimelineTypes type) const {
  if (type == TimelineTypes::Company) return CompanyPosts();
  if (type == TimelineTypes::Character) return Students();
  std::vector<TweetyCell> cells;
  for (auto& timeline : Held(type)) cells.push_back(FirstOf(timeline->SnsTimelineMasterId));
  return cells;
}

std::vector<TweetyCell> Feed::TimelinesOf(i64 characterMasterId) const {
  std::vector<TweetyCell> cells;
  for (auto timeline : db.SnsTimelines) {
    auto master = timeline->SnsTimelineMasterId;
    // Timelines without a student are passed over. The result follows the store, not Order.
    if (master->CharacterMasterId && i64(*master->CharacterMasterId) == characterMasterId) {
      cells.push_back(FirstOf(master));
    }
  }
  return cells;
}

/// Each by the first that they ever wrote.
std::vector<TweetyCell> Feed::Students() const {
  std::vector<TweetyCell> students;
  for (auto& timeline : Held(TimelineTypes::Character)) {
    auto master = timeline->SnsTimelineMasterId;
    i64 student = master->CharacterMasterId ? i64(*master->CharacterMasterId) : 0;
    auto known = std::ranges::find(students, student, &TweetyCell::CharacterMasterId);
    // Carried over from the cell about to be replaced, so one unfinished timeline is enough to
    // mark the student.
    bool isUnread = !timeline->IsFinished || (known != students.end() && known->IsUnread);
    auto cell = CellOf(*db.SnsPostsMaster.GetBySnsTimelineMasterId[master].First());
    // The cell stands for a student who may have several timelines, so it is known by
    // CharacterMasterId instead.
    cell.TimelineMasterId = 0;
    cell.CharacterMasterId = student;
    cell.Name.clear(), cell.Photo.clear(), cell.Likes.clear();
    cell.IsUnread = isUnread;
    cell.CanOpen = true;
    // Students whom the player does not have keep an empty affection level.
    if (auto held = db.Characters.First([&](auto& character) { return i64(character.CharacterMasterId) == student; })) {
      cell.AffectionLevel = ToUiString(held->AffectionLevel);
    }
    // Replacing in place keeps the rank of the student's highest Order but shows the post of the
    // lowest. With orders A 9, B 7, A 4 the list is A, B, and A shows the post of 4.
    if (known == students.end()) students.push_back(std::move(cell));
    else *known = std::move(cell);
  }
  return students;
}

TweetyCell Feed::CellOf(const SnsCompanyPostMaster& post) const {
  auto& account = *post.SnsAccountMasterId;
  // Without a record the post counts as unread.
  auto read = db.SnsTimelines.Naming(post.SnsTimelineMasterId).First();
  return {.TimelineMasterId = post.SnsTimelineMasterId,
          .CompanyPostMasterId = post.Id,
          .IsCompany = true,
          .DisplayName = std::string(account.DisplayName),
          .Name = std::string(account.Name),
          .Message = std::string(post.Message),
          .Photo = PhotoOf(post.PhotoAssetId),
          .IsPinned = post.IsPinned,
          .IsUnread = !read || !read->IsFinished,
          .CanOpen = true};
}

std::vector<TweetyCell> Feed::CompanyPosts() const {
  std::vector<TweetyCell> cells;
  auto now = time.Now();
  for (auto post : db.SnsCompanyPostsMaster) {
    // A post without a date is open from the start; one with a date appears only once that moment
    // has passed.
    if (!post->OpenDate || *post->OpenDate < now) cells.push_back(CellOf(*post));
  }
  // Pinned posts move to the front, and both groups keep their order in the table.
  std::ranges::stable_partition(cells, &TweetyCell::IsPinned);
  return cells;
}
