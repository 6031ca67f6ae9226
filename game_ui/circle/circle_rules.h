#pragma once

#include <array>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "api/records/circle.h"
#include "base/fields.h"
#include "base/player_text.h"
#include "game_ui/circle/circle.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/services/circle_membership.h"

class IMemoryDB;

/// The emblem of a circle: `ThingIcon { icon: row.Icon }`.
IconArgs CircleEmblem(i64 iconMasterId, i64 frameMasterId);
template <class T>
IconArgs CircleEmblem(const T& circle) {
  return CircleEmblem(circle.CircleThumbnailIconMasterId, circle.CircleThumbnailFrameMasterId);
}
/// The first ones that every circle can have.
CircleIcon FirstEmblem(const IMemoryDB& db);

/// How a circle of this rank can grow.
CircleRankMaster RankOf(const IMemoryDB& db, i32 rank);

CircleInformation InformationOf(const IMemoryDB& db, const CircleResult& circle);

/// An edit sends everything: what the server had, with a change.
template <class Change>
CirclePayload Edited(const CircleResult& circle, Change change) {
  CirclePayload payload{.Name = circle.Name,
                        .Introduction = circle.Introduction,
                        .Message = circle.Message,
                        .JoinType = circle.JoinType,
                        .CircleThumbnailFrameMasterId = circle.CircleThumbnailFrameMasterId,
                        .CircleThumbnailIconMasterId = circle.CircleThumbnailIconMasterId};
  change(payload);
  return payload;
}

/// "1日3時間前": invitations last ten days, and the server only tells when they end.
std::string InvitedAgo(Instant now, opt<Instant> expiry);
/// "ONLINE", "5時間前"; at most a month.
std::string LastPlayedText(Instant now, opt<Instant> lastPlayed);

/// A circle in a list, for those who look for one.
struct CircleCell {
  std::string CircleCode{};
  PlayerText Name{}, Introduction{};
  std::string ExpiredText{};  // when it has invited the player
  i32 Rank{}, MemberCount{}, MaxMemberCount{};
  bool IsFreeEntry = false, IsInvate = false;
  bool WaitingPeriod = false;  // the player has just left another one
  IconArgs Icon{};
  CircleInformation Information{};
  FIELDS(CircleCode, Name, Introduction, ExpiredText, Rank, MemberCount, MaxMemberCount, IsFreeEntry, IsInvate,
         WaitingPeriod, Icon)

  bool IsFull() const { return MemberCount >= MaxMemberCount; }
};
CircleCell CellOf(const IMemoryDB& db, const CircleResult& circle);

/// What `CircleInformationPanel.qml` shows, and the texts that it edits.
struct CirclePanel {
  ByName<CircleJoinTypes> JoinType{};
  PlayerText CircleName{}, CircleIntroductionMessage{};
  std::string TypedName{}, TypedIntroduction{}, CircleCode{};
  i32 Rank{}, MemberCount{}, MemberMaxCount{};
  bool DisableEdit = false;
  IconArgs Icon{};
  FIELDS(JoinType, CircleName, CircleIntroductionMessage, TypedName, TypedIntroduction, CircleCode, Rank, MemberCount,
         MemberMaxCount, DisableEdit, Icon)
};
CirclePanel PanelOf(const CircleInformation& information, bool disableEdit);

/// The places of the students whom a member lends: each takes one type.
struct SupportPlace {
  CharacterTypes Type{};
  const char* Name;
  opt<i64> SupportCharacters::* Character;
};
inline constexpr std::array<SupportPlace, 3> SupportPlaces{
    {{CharacterTypes::Physical, "アタッカー", &SupportCharacters::AttackerCharacterId},
     {CharacterTypes::Energy, "ディフェンダー", &SupportCharacters::DefenderCharacterId},
     {CharacterTypes::Agility, "サポーター", &SupportCharacters::SupporterCharacterId}}};
SupportCharacters OwnSupport(const IMemoryDB& db);
/// The student of the player in such a place, or a plus.
IconArgs SupportIcon(opt<i64> characterId);
