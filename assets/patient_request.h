#pragma once

#include "base/loop.h"
#include "engine/http.h"

/// Asks for a file a few times: a short gap in the connection, or a host that is busy, must not leave a hole on the
/// screen, nor end a download of thousands of files.
inline Task<HttpResponse> SendPatiently(IHttp& http, HttpRequest request) {
  auto response = co_await http.Send(request);
  for (double pause : {1.0, 3.0}) {
    if (response.State == HttpState::Finished && response.StatusCode < 500) break;
    co_await Delay(pause, TimeKind::Unscaled);
    response = co_await http.Send(request);
  }
  co_return response;
}
