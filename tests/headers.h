#pragma once

// What most tests include, compiled once.

#include <gmock/gmock.h>

#include "api/records/all.h"
#include "app/local_settings.h"
#include "base/log.h"
#include "engine/engine.h"
#include "engine/hand.h"
#include "ui_framework/headers.h"
