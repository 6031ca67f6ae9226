#pragma once

#include <functional>

#include "engine/asset_files.h"
#include "engine/http.h"

/// Asks for a file a few times: a short gap in the connection, or a host that is busy, must not leave a hole on the
/// screen, nor end a download of thousands of files. On a slow line, what is needed later gives way to what is needed now.
Task<HttpResponse> SendPatiently(
    IHttp& http, HttpRequest request, std::function<AssetFiles::Need()> need = [] { return AssetFiles::Need::Now; });
