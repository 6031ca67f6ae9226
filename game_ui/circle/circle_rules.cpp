/*
 * Turns circle records into what the pages show: emblems, information, list cells, panels, support
 * icons and phrases about time. The functions keep no state; they work from their arguments and
 * the master data. InformationOf is the common base: CellOf builds on it, and PanelOf takes its
 * result, so the member limit is looked up by rank in one place.
 */
#include "game_ui/circle/circle_rules.h"

#include <fmt/core.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/game_const.h"

namespace {

/// Where an emblem is chosen, its picture and its frame also stand alone.
template <class T>
std::string AssetOf(i64 id) {
  // An id of zero gives an empty asset id, which leaves that part out; any other id must exist in
  // the table.
  return id ? std::string(ref<T>(id)->AssetId) : "";
}

}  // namespace

IconArgs CircleEmblem(i64 iconMasterId, i64 frameMasterId) {
  return {.MainArgs = IconAvatarArgs{.IllustType = IconAvatarIllustAssetTypes::Circle,
                                     .IllustAssetId = AssetOf<CircleThumbnailIconMaster>(iconMasterId),
                                     .FrameAssetId = AssetOf<CircleThumbnailFrameMaster>(frameMasterId)}};
}

CircleIcon FirstEmblem(const IMemoryDB& db) {
  auto isDefault = [](auto& row) { return row.IsDefault; };
  // Each table needs at least one default row, since the result is used without a check.
  return {db.CircleThumbnailIconsMaster.First(isDefault)->Id, db.CircleThumbnailFramesMaster.First(isDefault)->Id};
}

CircleRankMaster RankOf(const IMemoryDB& db, i32 rank) {
  // The rank must have a row in the table; an unknown one is not caught.
  return *db.CircleRanksMaster.First([&](auto& row) { return row.Rank == rank; });
}

CircleInformation InformationOf(const IMemoryDB& db, const CircleResult& circle) {
  return {.JoinType = circle.JoinType,
          .CircleName = circle.Name,
          .IntroductionMessage = circle.Introduction,
          .CircleCode = std::string(circle.CircleCode),
          .Rank = circle.Rank,
          .MemberCount = circle.MemberCount,
          .MemberMaxCount = RankOf(db, circle.Rank).MaxMemberCount,
          .CircleThumbnailIconMasterId = circle.CircleThumbnailIconMasterId,
          .CircleThumbnailFrameMasterId = circle.CircleThumbnailFrameMasterId};
}

std::string InvitedAgo(Instant now, opt<Instant> expiry) {
  constexpr std::chrono::days Lasting{10};
  if (!expiry) return "";
  // The invitation began ten days before its expiry, so its age is now plus ten days minus the
  // expiry. With 8 days and 21 hours left that is 27 hours, shown as "1日3時間前". Parts of an hour
  // are dropped, so 59 minutes count as 0 and read "1時間以内".
  auto hours = std::chrono::duration_cast<std::chrono::hours>(now + Lasting - *expiry).count();
  if (hours >= 24) return fmt::format("{}日{}時間前", hours / 24, hours % 24);
  return hours > 0 ? fmt::format("{}時間前", hours) : "1時間以内";
}

std::string LastPlayedText(Instant now, opt<Instant> lastPlayed) {
  constexpr int MostDays = 30;
  // An unknown time reads like the longest absence, "30日前".
  if (!lastPlayed) return fmt::format("{}日前", MostDays);
  auto passed = now - *lastPlayed;
  // A time slightly ahead of the clock gives a negative span and so also counts as online.
  if (passed < std::chrono::minutes(GameConst::OnlineThresholdMinutes)) return GameConst::OnlineStatusText;
  return GetFormattedTime(passed, {.UnitCount = 1, .MostDays = MostDays}) + "前";
}

CircleCell CellOf(const IMemoryDB& db, const CircleResult& circle) {
  auto information = InformationOf(db, circle);
  // Members are initialized in order, so the information may be moved away at the end, after its
  // code and limit have been read. Invitation, expiry text and waiting period are left for the
  // caller to set.
  return {.CircleCode = information.CircleCode,
          .Name = circle.Name,
          .Introduction = circle.Introduction,
          .Rank = circle.Rank,
          .MemberCount = circle.MemberCount,
          .MaxMemberCount = information.MemberMaxCount,
          .IsFreeEntry = circle.JoinType == CircleJoinTypes::FreeEntry,
          .Icon = CircleEmblem(circle),
          .Information = std::move(information)};
}

// The typed texts start as the raw present ones, so an edit begins from what the circle already
// has.
CirclePanel PanelOf(const CircleInformation& information, bool disableEdit) {
  return {.JoinType = information.JoinType,
          .CircleName = information.CircleName,
          .CircleIntroductionMessage = information.IntroductionMessage,
          .TypedName = information.CircleName.Raw(),
          .TypedIntroduction = information.IntroductionMessage.Raw(),
          .CircleCode = information.CircleCode,
          .Rank = information.Rank,
          .MemberCount = information.MemberCount,
          .MemberMaxCount = information.MemberMaxCount,
          .DisableEdit = disableEdit,
          .Icon = CircleEmblem(information)};
}

SupportCharacters OwnSupport(const IMemoryDB& db) {
  auto set = db.CircleSupportCharacterSets.First();
  return {set->AttackerCharacterId, set->DefenderCharacterId, set->SupporterCharacterId};
}

IconArgs SupportIcon(opt<i64> characterId) {
  // No id and an id whose student is not found both end as a plus, which marks the place as free
  // to fill.
  auto character = characterId ? ref<Character>(*characterId).Find() : one<Character>();
  if (!character) return {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Plus}};
  return IconOfStudent(*character);
}
