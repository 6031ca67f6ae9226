#pragma once

#include <functional>

#include "engine/http.h"

/// Asks for a file a few times: a short gap in the connection, or a host that is busy, must not leave a hole on the
/// screen, nor end a download of thousands of files. On a slow line, what nobody needs now gives way to what is needed.
Task<HttpResponse> SendPatiently(
    IHttp& http, HttpRequest request, std::function<bool()> isNeeded = [] { return true; });
