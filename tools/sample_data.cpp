#include "tools/sample_data.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "base/json.h"

Value Changed(const Value& object, const Value& changes) {
  auto members = changes.Members();
  for (auto& member : object.Members()) {
    if (!changes.Has(member.first)) members.push_back(member);
  }
  return members;
}

std::expected<Samples, std::string> SamplesOf(const std::string& templateFile) {
  constexpr std::string_view Ending = "sample.json";
  std::filesystem::path file(templateFile);
  auto start = file.stem().string() + ".";
  Samples samples;
  for (auto& entry : std::filesystem::directory_iterator(file.parent_path())) {
    auto name = entry.path().filename().string();
    if (!name.starts_with(start) || !name.ends_with(Ending)) continue;
    std::ifstream stream(entry.path());
    auto data = ReadJson(std::string(std::istreambuf_iterator<char>(stream), {}));
    if (!data) return std::unexpected(entry.path().string() + ": " + data.error());
    auto state = name.substr(start.size(), name.size() - start.size() - Ending.size());
    if (!state.empty()) state.pop_back();  // the dot before the ending
    samples[state] = *data;
  }
  for (auto& [state, data] : samples) {
    if (!state.empty()) data = Changed(samples[""], data);
  }
  return samples;
}
