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
/// Who has played before is not shown around, and has been through the stories that the guides tell.
void KnowTheGame(Call& call);

struct Remark {
  std::string UserCode, Message;
  FIELDS(UserCode, Message)
};

/// Players whom the server plays, so that nobody is alone here. Returns what they have said to all.
std::vector<Remark> MoveNeighboursIn(const GameWorld& world, Everyone& everyone, Instant now,
                                     const std::string& startingRows, const std::string& neighbours);

/// Nobody sits before a neighbour's screen: whatever is asked of them happens at once.
inline bool IsNeighbour(const std::string& userCode) { return userCode.starts_with('N'); }

}  // namespace standin
