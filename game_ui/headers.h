#pragma once

// What many features include, compiled once for all of them. A change to any of these builds every feature anew, so no
// records: they gain fields.

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "base/text_format.h"
#include "base/words.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/page.h"
#include "game_ui/services/jump.h"
#include "ui_framework/headers.h"
