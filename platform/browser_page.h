#pragma once

#include <string>

#include "base/container.h"
#include "base/error.h"
#include "base/task.h"

struct GetTokenResult {
  bool success = false;
  std::string data, nickname, birthday, message;
};
struct GetConfigurationResult {
  std::string backendUrl;
};

/// The web page that the game runs in.
class IJSInterop {
 public:
  virtual ~IJSInterop() = default;
  virtual Task<GetTokenResult> GetTokenAsync() = 0;
  virtual Task<GetConfigurationResult> GetConfigurationAsync() = 0;
  virtual Task<bool> IsInsideIframeAsync() = 0;
  virtual void TryCopyToClipboard(const std::string& text) = 0;
  virtual void Reload() = 0;
};

/// Outside the browser there is no page, and only editions for the browser ask it.
class JSInterop : public IJSInterop {
 public:
  using Exposes = Interfaces<IJSInterop>;
  Task<GetTokenResult> GetTokenAsync() override { throw NoPage(); }
  Task<GetConfigurationResult> GetConfigurationAsync() override { throw NoPage(); }
  Task<bool> IsInsideIframeAsync() override { throw NoPage(); }
  void TryCopyToClipboard(const std::string&) override {}
  void Reload() override {}

 private:
  static Error NoPage() { return {Error::Kinds::NotImplemented, "there is no page outside the browser"}; }
};
