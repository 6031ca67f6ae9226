#include "standin/links.h"

#include <algorithm>
#include <cctype>
#include <string>

namespace standin {

namespace {

const records::Type* TypeCalled(std::string_view name) {
  bool isMaster = name.size() > 1 && (name[0] == 'm' || name[0] == 'M') && std::isupper(name[1]);
  if (isMaster) return records::FindType(std::string(name.substr(1)) + "Master");
  std::string capital(name);
  capital[0] = static_cast<char>(std::toupper(capital[0]));
  return records::FindType(capital);
}

}  // namespace

const records::Type* TargetOf(std::string_view name) {
  while (!name.empty() && std::isdigit(name.back())) name.remove_suffix(1);  // as in "uCharacterId1"
  if (name.ends_with("Ids")) name.remove_suffix(1);
  if (!name.ends_with("Id")) return nullptr;
  name.remove_suffix(2);
  while (!name.empty()) {
    if (auto* type = TypeCalled(name)) return type;
    auto next = std::ranges::find_if(name.substr(1), [](char c) { return std::isupper(c); });
    name = {next, name.end()};
  }
  return nullptr;
}

const records::Type* TargetOf(const records::Field& field) {
  if (!field.shape || field.shape->form != records::Form::Whole64) return nullptr;
  return field.shape->record ? field.shape->record : TargetOf(std::string_view(field.name));
}

}  // namespace standin
