#include "tools/sample_data.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "base/json.h"

namespace {

Value Repeated(const Value& list, const Value& times, const Value& changes) {
  auto& rows = list.Items();
  auto count = rows.empty() ? 0 : times.IsNumber() ? static_cast<std::size_t>(times.AsWhole()) : rows.size();
  Value::List repeated;
  for (std::size_t i = 0; i < count; ++i) {
    auto& row = rows[i % rows.size()];
    repeated.push_back(changes.IsNothing() ? row : Changed(row, changes));
  }
  return repeated;
}

}  // namespace

Value Changed(const Value& object, const Value& changes) {
  if (object.IsList() && changes.IsNumber()) return Repeated(object, changes, {});
  if (object.IsList() && changes.IsObject()) return Repeated(object, changes["times"], changes["each"]);
  if (!object.IsObject() || !changes.IsObject()) return changes;
  Value::Object members;
  for (auto& [name, value] : object.Members()) {
    members.emplace_back(name, changes.Has(name) ? Changed(value, changes[name]) : value);
  }
  for (auto& member : changes.Members()) {
    if (!object.Has(member.first)) members.push_back(member);
  }
  return members;
}

namespace {

std::expected<Value, std::string> ReadFile(const std::filesystem::path& file) {
  std::ifstream stream(file);
  auto data = ReadJson(std::string(std::istreambuf_iterator<char>(stream), {}));
  if (!data) return std::unexpected(file.string() + ": " + data.error());
  return *data;
}

/// The icons that sample data names, from the project to which a template belongs.
Value NamedIcons(std::filesystem::path folder) {
  for (; folder.has_relative_path(); folder = folder.parent_path()) {
    auto file = folder / "game_ui/icons/named_icons.json";
    if (std::filesystem::exists(file)) return ReadFile(file).value_or(Value());
  }
  return {};
}

Value WithIcons(const Value& data, const Value& icons) {
  constexpr std::string_view Mark = "icon:";
  if (data.IsText() && data.AsText().starts_with(Mark))
    return icons[std::string_view(data.AsText()).substr(Mark.size())];
  if (data.IsList()) {
    Value::List items;
    for (auto& item : data.Items()) items.push_back(WithIcons(item, icons));
    return items;
  }
  if (data.IsObject()) {
    Value::Object members;
    for (auto& [name, member] : data.Members()) members.emplace_back(name, WithIcons(member, icons));
    return members;
  }
  return data;
}

}  // namespace

bool IsFullState(std::string_view state) { return state == "full" || state.ends_with(".full"); }

std::expected<Samples, std::string> SamplesOf(const std::string& templateFile) {
  constexpr std::string_view Ending = "sample.json";
  std::filesystem::path file(templateFile);
  auto start = file.stem().string() + ".";
  auto icons = NamedIcons(std::filesystem::absolute(file).parent_path());
  Samples read;
  for (auto& entry : std::filesystem::directory_iterator(file.parent_path())) {
    auto name = entry.path().filename().string();
    if (!name.starts_with(start) || !name.ends_with(Ending)) continue;
    auto data = ReadFile(entry.path());
    if (!data) return std::unexpected(data.error());
    auto state = name.substr(start.size(), name.size() - start.size() - Ending.size());
    if (!state.empty()) state.pop_back();  // the dot before the ending
    read[state] = *data;
  }
  Samples samples;
  for (auto& [state, changes] : read) {
    if (!IsFullState(state)) samples[state] = state.empty() ? changes : Changed(read[""], changes);
  }
  auto most = read.find("full");
  for (auto& [state, data] : Samples(samples)) {
    auto full = state.empty() ? "full" : state + ".full";
    if (most == read.end() && !read.contains(full)) continue;
    auto filled = most == read.end() ? data : Changed(data, most->second);
    samples[full] = !state.empty() && read.contains(full) ? Changed(filled, read[full]) : filled;
  }
  for (auto& [state, data] : samples) data = WithIcons(data, icons);
  return samples;
}
