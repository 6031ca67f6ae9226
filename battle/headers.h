#pragma once

// What most of a battle includes, compiled once. A change to any of these builds the whole battle anew.

#include <set>

#include "api/records/battle.h"
#include "app/audio_manager.h"
#include "app/camera_manager.h"
#include "assets/effects/vfx_handler.h"
#include "assets/figures/figure_controller.h"
#include "base/log.h"
#include "base/world/cameras.h"
#include "battle/core/actor.h"
#include "battle/core/battle_data_storage_model.h"
#include "battle/core/constants.h"
#include "battle/stage/stage.h"
#include "engine/world.h"
#include "ui_framework/headers.h"
