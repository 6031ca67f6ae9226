#include "assets/authored_files.h"

#include <charconv>
#include <cmath>

#include "base/json.h"
#include "base/log.h"
#include "base/loop.h"
#include "engine/asset_files.h"

namespace {

constexpr std::size_t MostBytes = 32 << 20;

}  // namespace

void ComplainOfAuthored(const std::string& key, const std::string& fault) {
  Log::Warning("\"" + key + "\" cannot be shown: " + fault);
}

Task<std::optional<Value>> ReadAuthored(std::string key) {
  std::string fault;
  try {
    auto bytes = co_await AssetFiles::Read(key);
    if (bytes.size() > MostBytes) {
      fault = "it is too large";
    } else if (!bytes.empty()) {
      auto file = co_await InBackground([bytes = std::move(bytes)] { return ReadJson(bytes); });
      if (file) co_return std::move(*file);
      fault = file.error();
    } else {
      fault = "there is no such file";
    }
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& failure) {
    fault = failure.what();
  }
  ComplainOfAuthored(key, fault);
  co_return std::nullopt;
}

void ReadNumber(std::string_view text, double& number) {
  double read = 0;
  auto end = std::from_chars(text.data(), text.data() + text.size(), read);
  if (end.ec == std::errc() && std::isfinite(read)) number = read;
}
