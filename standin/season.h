#pragma once

#include "standin/routes.h"

namespace standin {

/// The story is told day by day in the first season, and has been there since.
void KeepStoryOpen(GameWorld& world);
/// Sends the player what they have reached in a season that is over, and not taken. `call` holds the world of that one.
void EndSeason(Call& call);
/// In a new season everybody begins its events, sales and campaigns anew.
void BeginSeason(Call& call);

}  // namespace standin
