#pragma once

#include "api/records/maze.h"
#include "game_ui/icons/icon_args.h"

/// The stage to which a level belongs; beyond all of them the last one.
one<TypeEquipmentStage> StageOf(const TypeEquipmentMaster& equipment, i32 level);
/// As it looks at this level.
IconExtraItemArgs EquipmentIcon(const TypeEquipmentMaster& equipment, i32 level);
