#pragma once

#include <string>
#include <vector>

#include "api/records/chat.h"
#include "standin/routes.h"

namespace standin {

/// Everything that a new player begins with: the rows of a data file, and the first reward package.
void BeginPlayer(Call& call, const std::string& userCode, const std::string& startingRows);
/// Whatever has come into the world since a game was saved is there for its player, too.
void CatchUp(Call& call);
/// Marks all guides as seen, and the stories that belong to them as read.
void KnowTheGame(Call& call);

struct Remark {
  std::string UserCode, Message;
  FIELDS(UserCode, Message)
};

/// Players whom the server plays, so that nobody is alone here. Returns what they have said to all.
std::vector<Remark> MoveNeighboursIn(const GameWorld& world, Everyone& everyone, Instant now,
                                     const std::string& startingRows, const std::string& neighbours);

/// Whether the server plays this player.
inline bool IsNeighbour(const std::string& userCode) { return userCode.starts_with('N'); }

}  // namespace standin
