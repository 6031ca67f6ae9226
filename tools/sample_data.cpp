#include "tools/sample_data.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "base/json.h"

std::expected<Value, std::string> SampleDataOf(const std::string& templateFile) {
  auto path = std::filesystem::path(templateFile).replace_extension(".sample.json");
  std::ifstream file(path);
  if (!file) return Value(Value::Object{});
  auto data = ReadJson(std::string(std::istreambuf_iterator<char>(file), {}));
  if (!data) return std::unexpected(path.string() + ": " + data.error());
  return data;
}
