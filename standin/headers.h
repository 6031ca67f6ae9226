#pragma once

// What most of the server includes, compiled once. Only what seldom changes belongs here.

#include <algorithm>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "api/records/all.h"
#include "base/json.h"
