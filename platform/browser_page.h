#pragma once

#include <string>

#include "base/container.h"
#include "base/fields.h"
#include "base/task.h"

struct GetTokenResult {
  bool success = false;
  std::string data{}, nickname{}, birthday{}, message{};
  FIELDS(success, data, nickname, birthday, message)
};
struct GetConfigurationResult {
  std::string backendUrl{};
  FIELDS(backendUrl)
};

/// What the web page around the game offers, by the names that it knows. A build for browsers fills these in. Every
/// question has a number, and is answered once, by a call of `JSInterop::Callback` with that number and a JSON text.
struct PageFunctions {
  using Entry = void (*)(int number, const char* answer);
  using Question = void (*)(int number, Entry entry);
  Question GetToken{}, GetConfiguration{}, IsInsideIframe{}, IsAstcFormatIsSupported{};
  void (*GetVideoUri)(const char* request, int number, Entry entry){};
  void (*CopyToClipboard)(const char* text){};
  void (*ReloadLocation)(){};
};

class IJSInterop {
 public:
  virtual ~IJSInterop() = default;
  virtual Task<GetTokenResult> GetTokenAsync() = 0;
  virtual Task<GetConfigurationResult> GetConfigurationAsync() = 0;
  virtual Task<bool> IsInsideIframeAsync() = 0;
  virtual Task<bool> IsAstcFormatIsSupported() = 0;
  /// Where the page plays a film from that the game has stored.
  virtual Task<std::string> GetVideoUri(std::string file) = 0;
  virtual void TryCopyToClipboard(const std::string& text) = 0;
  virtual void Reload() = 0;
};

/// Outside a browser there is no page: files are played from where they are, and whoever asks for more fails.
class JSInterop : public IJSInterop {
 public:
  using Exposes = Interfaces<IJSInterop>;
  static inline PageFunctions Page;
  static void Callback(int number, const char* answer);

  Task<GetTokenResult> GetTokenAsync() override;
  Task<GetConfigurationResult> GetConfigurationAsync() override;
  Task<bool> IsInsideIframeAsync() override;
  Task<bool> IsAstcFormatIsSupported() override;
  Task<std::string> GetVideoUri(std::string file) override;
  void TryCopyToClipboard(const std::string& text) override;
  void Reload() override;
};
