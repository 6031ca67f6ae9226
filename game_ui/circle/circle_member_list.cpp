/*
 * Fills the page that lists the members of the player's own circle, and builds the cell that
 * stands for a player in such lists. Show asks for the members and the circle, turns each member
 * into a cell and publishes cells and counts through the properties. Both CellOf overloads start
 * from FaceOf, so a member and a plain profile share the same face; the overload for members then
 * adds role, contribution and lent students.
 */
#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/character.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/circle/circle_parts.h"
#include "game_ui/circle/member_cell.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/profile/user_profile.h"

namespace {

template <class Player>
MemberCell FaceOf(const IMemoryDB& db, const Player& player) {
  return {.UserCode = std::string(player.UserCode),
          .Name = player.UserName,
          .Rank = player.PlayerRank,
          .AllCombatPower = ToUiString(player.AllCombatPower),
          .ContributionPoint = "0",
          .Icon = AvatarIconArgsFactory::CreateFrom(player).Args,
          .Trophy = TrophyArgsFactory::Create(db, player.TrophyMasterId)};
}

// Once there is an id the rarity is read without a check, so the two must come together. A place
// where nobody is lent becomes a blank icon.
IconArgs LentIcon(opt<i64> characterMasterId, opt<CharacterRarities> rarity) {
  if (!characterMasterId) return {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Blank}};
  return IconOfStudent(*ref<CharacterMaster>(*characterMasterId), {.CharacterRarity = *rarity});
}

class CircleMemberListController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();

 public:
  Task<> Show() {
    Stand(CirclePage());
    Members = std::vector<MemberCell>();
    auto asked = api(GetApiCircleMembers);
    auto circle = co_await api(GetApiCircleMyCircle);
    auto members = co_await std::move(asked);
    // Judged when both answers are in, so that one missing answer is enough. An answer that holds
    // no circle is not lost: the list just stays empty and the counts keep their values.
    IsLost = !circle || !members;
    if (HasFailed(toast, circle)) co_return;
    if (HasFailed(toast, members)) co_return;
    if (!*circle) co_return;

    std::vector<MemberCell> cells;
    for (auto& member : *members) {
      cells.push_back(CellOf(db, *member));
      // CellOf has no clock, so the time since the last visit is added here.
      cells.back().LastPlayed = LastPlayedText(time.Now(), member->LastPlayedAt);
    }
    // The leader comes first and the others keep the server's order: A, B (leader), C becomes B,
    // A, C.
    std::ranges::stable_partition(cells, &MemberCell::IsLeader);
    MemberCount = i32(cells.size());
    MemberMaxCount = RankOf(db, circle->Rank).MaxMemberCount;
    Members = std::move(cells);
  }
  Task<> OpenProfile(std::string userCode) { return Open(navigator, UserProfileArgs{std::move(userCode)}); }

  Property<std::vector<MemberCell>> Members;
  Property<i32> MemberCount, MemberMaxCount;
  Property<bool> IsLost;
  FIELDS(Members, MemberCount, MemberMaxCount, IsLost)
  ACTIONS(OpenProfile)
};

}  // namespace

MemberCell CellOf(const IMemoryDB& db, const CircleMemberResult& member) {
  auto cell = FaceOf(db, member);
  if (member.CircleMemberId) cell.CircleMemberId = *member.CircleMemberId;
  // Replaces the "0" that FaceOf gives to players without a contribution.
  cell.ContributionPoint = ToUiString(member.ContributionPoint);
  cell.IsLeader = member.RoleType == CircleRoleTypes::Leader;
  cell.Supports = {LentIcon(member.AttackerCharacterMasterId, member.AttackerCharacterRarity),
                   LentIcon(member.DefenderCharacterMasterId, member.DefenderCharacterRarity),
                   LentIcon(member.SupporterCharacterMasterId, member.SupporterCharacterRarity)};
  return cell;
}
MemberCell CellOf(const IMemoryDB& db, const UserProfile& profile) { return FaceOf(db, profile); }

void RegisterCircleMembers(Scope& root) {
  AddPage<CircleMemberListController, CircleMemberListArgs>(root, "game_ui/circle/CircleMemberList.qml");
}
