#pragma once

#include <array>

#include "api/records/player.h"
#include "standin/routes.h"

struct Character;

namespace standin {

/// Fills in the picture by which others know a player, however the record calls it.
template <class T>
T WithFace(T record, Player& player) {
  auto face = player.Only<UserThumbnail>();
  record.ThumbnailFrameMasterId = face->ThumbnailFrameMasterId;
  if constexpr (requires { record.ThumbnailCharacterMasterId; }) {
    record.ThumbnailCharacterMasterId = IdOf(face->CharacterMasterId);
    record.ThumbnailMemoryMasterId = IdOf(face->MemoryMasterId);
  } else {
    record.CharacterMasterId = IdOf(face->CharacterMasterId);
    record.MemoryMasterId = IdOf(face->MemoryMasterId);
  }
  return record;
}

/// Nobody may pass for those who run the game.
bool IsProper(const PlayerText& written);
/// Where two friends talk.
std::string PrivateChannel(const std::string& userCode, const std::string& other);
/// What the player of this call sees of another.
one<UserProfile> ProfileOf(Call& call, const std::string& userCode);

/// The students whom a player shows, in their order, at the levels at which they fight.
std::vector<std::pair<i32, one<Character>>> PartyOf(Player& player, PartyTypes type);
/// The memories of that party, by their places.
std::array<opt<i64>, 6> MemoriesIn(const Player& player, PartyTypes type);
Instant LastSeen(const Player& player);

}  // namespace standin
