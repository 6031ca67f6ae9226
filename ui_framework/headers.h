#pragma once

// What nearly every screen includes, compiled once for all of them. Only what seldom changes belongs here.

#include "api/connection/api_client.h"
#include "api/store/memory_db.h"
#include "base/headers.h"
#include "ui_framework/views.h"
