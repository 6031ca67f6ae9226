#pragma once

// What nearly every screen includes, compiled once for all of them. Only what seldom changes belongs here.

#include <algorithm>
#include <chrono>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <ranges>
#include <string>
#include <variant>
#include <vector>

#include <fmt/core.h>

#include "api/connection/api_client.h"
#include "api/store/memory_db.h"
#include "ui_framework/views.h"
