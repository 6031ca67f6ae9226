#include "tools/sample_view.h"

#include <filesystem>
#include <fstream>
#include <iterator>

#include "base/json.h"
#include "engine/templates.h"
#include "engine/view_model.h"

std::expected<Value, std::string> SampleDataOf(const std::string& templateFile) {
  auto path = std::filesystem::path(templateFile).replace_extension(".sample.json");
  std::ifstream file(path);
  if (!file) return Value(Value::Object{});
  auto data = ReadJson(std::string(std::istreambuf_iterator<char>(file), {}));
  if (!data) return std::unexpected(path.string() + ": " + data.error());
  return data;
}

Element MakeSampleView(const std::string& file, const Value& data, const Element& parent) {
  auto view = Templates::MakeFile(file, parent, false);
  if (!view) return view;
  for (auto& [name, value] : data.Members()) view.Get<ViewModel>()->Publish(name, value);
  view.SetActive(true);
  return view;
}
