#pragma once

#include "standin/routes.h"

namespace standin {

/// In a new season everybody begins its events, sales and campaigns anew.
void BeginSeason(Call& call);

}  // namespace standin
