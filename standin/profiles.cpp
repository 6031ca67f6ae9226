#include "standin/profiles.h"

#include "api/records/all.h"
#include "standin/status.h"

namespace standin {

std::vector<std::pair<i32, one<Character>>> PartyOf(Player& player, PartyTypes type) {
  std::vector<std::pair<i32, one<Character>>> members;
  auto party = player.With<&Party::Type>(static_cast<i64>(type));
  for (auto& place : player.AllWith<&PartyCharacter::PartyId>(party->Id)) {
    if (place->CharacterId) {
      members.emplace_back(place->Position, Linked(player, *player.Find<Character>(*place->CharacterId)));
    }
  }
  return members;
}

std::array<opt<i64>, 6> MemoriesIn(const Player& player, PartyTypes type) {
  std::array<opt<i64>, 6> memories;
  auto party = player.With<&Party::Type>(static_cast<i64>(type));
  for (auto& place : player.AllWith<&PartyMemory::PartyId>(party->Id)) {
    auto at = static_cast<std::size_t>(place->Position) - 1;
    if (place->MemoryId && at < memories.size()) memories[at] = i64(player.Find<Memory>(*place->MemoryId)->MMemoryId);
  }
  return memories;
}

Instant LastSeen(const Player& player) { return Instant::FromUnixSeconds(player.Remembered().LastSeen); }

bool IsProper(const PlayerText& written) {
  constexpr std::string_view Reserved[] = {"運営", "公式", "管理人", "admin"};
  return std::ranges::none_of(Reserved, [&](auto word) { return written.Raw().contains(word); });
}

std::string PrivateChannel(const std::string& userCode, const std::string& other) {
  return "p-" + std::min(userCode, other) + "-" + std::max(userCode, other);
}

one<UserProfile> ProfileOf(Call& call, const std::string& userCode) {
  auto* player = call.everyone.Find(userCode);
  if (!player) return {};
  auto user = player->Only<User>();
  auto world = call.world.Find<WorldMaster>(user->WorldMasterId);
  auto* circle = call.everyone.CircleOf(userCode);
  auto profile = WithFace(UserProfile{.UserCode = userCode,
                                      .WorldName = world->Name,
                                      .UserName = user->Name,
                                      .CircleName = PlayerText(circle ? circle->Name : ""),
                                      .Comment = user->Comment,
                                      .PlayerRank = user->PlayerRank,
                                      .RankPoint = user->RankPoint,
                                      .VipRank = player->Only<VipRank>()->Rank,
                                      .FriendMemoryMasterId = IdOf(user->FriendMemoryMasterId),
                                      .TrophyMasterId = IdOf(user->TrophyMasterId),
                                      .LastPlayedAt = LastSeen(*player),
                                      .AllCombatPower = user->TotalCombatPower,
                                      .ChatChannelId = PrivateChannel(call.player.Only<User>()->Code, userCode),
                                      .IsReceiveCircleInvitation = user->IsReceiveCircleInvitation},
                          *player);
  for (auto& [position, character] : PartyOf(*player, PartyTypes::ShowOff)) {
    profile.ShowOffCharacters.push_back(
        ShowOffCharacter{position, i64(character->CharacterMasterId), character->CharacterRarity, character->Level});
  }
  return profile;
}

}  // namespace standin
