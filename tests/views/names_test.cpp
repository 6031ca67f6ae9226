/*
 * Reads the template of each registered view as text, follows the pieces it is built from, and
 * checks that the vm paths and act calls found there name something the view's Offer lists. Sample
 * data is held against the same field tables, from the root down. Missing and MissingIn call each
 * other along a dotted path, as CompareSample and CompareMembers do along nested data, so one of
 * each pair is declared before it is defined. Disagreements are collected as text in Faults, so
 * one run reports them together instead of stopping at the first.
 */
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>
#include <set>

#include <gmock/gmock.h>

#include "base/container.h"
#include "client/features.h"
#include "tests/stepped_engine.h"
#include "tools/sample_data.h"
#include "ui_framework/views.h"

// What a template asks for by name, its controller must offer: fields, operations, and what its sample data pretends.

namespace {

namespace fs = std::filesystem;
using Faults = std::vector<std::string>;

std::string TextOf(const fs::path& path) {
  std::ifstream file(path);
  return {std::istreambuf_iterator<char>(file), {}};
}

/// The view's own template and the pieces beside it of which it is made.
void Gather(const fs::path& file, std::map<std::string, std::string>& texts) {
  // The map doubles as the list of what has been visited: pieces that use each other end here
  // instead of recursing for ever. So do names without a file of their own beside the view.
  if (!fs::exists(file) || texts.contains(file)) return;
  static const std::regex Comment("//[^\n]*");
  // The entry stands in the map before the recursion below begins. References into a std::map
  // survive later inserts, so text and the iterators over it stay valid while pieces are added.
  auto& text = texts[file] = std::regex_replace(TextOf(file), Comment, "");
  static const std::regex Piece(R"(\b([A-Z]\w*)\s*\{)");
  for (std::sregex_iterator found(text.begin(), text.end(), Piece), end; found != end; ++found) {
    Gather(file.parent_path() / ((*found)[1].str() + ".qml"), texts);
  }
}

bool IsFieldName(std::string_view name) { return !name.empty() && name[0] >= 'A' && name[0] <= 'Z'; }

template <class What>
const What* Find(std::span<const Listed<What>> fields, std::string_view name) {
  const What* found = nullptr;
  EachListed(fields, [&](auto& field) {
    // Nothing stops at the first match, so of two fields with the same name the later one wins;
    // null means there is none.
    if (field.Name == name) found = field.Of;
  });
  return found;
}

/// What the template sees of lists and optional things: what they hold.
const Writer& Held(const Writer& type) { return type.Inner ? Held(*type.Inner) : type; }

/// The first name of a path that nobody offers, or none.
std::string Missing(const Writer& type, std::string_view path);
const Writer& TypeOf(const Writer& field) { return field; }
const Writer& TypeOf(const Published& field) { return *field.Type; }
template <class What>
std::string MissingIn(std::span<const Listed<What>> fields, std::string_view path) {
  // Without a dot, end is the whole length. "Rows.Name" gives "Rows" here and hands on "Name";
  // "Rows" alone hands on an empty path, which the check for a field name then accepts.
  auto end = std::min(path.find('.'), path.size());
  auto name = path.substr(0, end);
  if (!name.empty() && name.back() == '?') name.remove_suffix(1);
  if (!IsFieldName(name)) return "";  // a list's length and its like
  auto* field = Find(fields, name);
  return field ? Missing(TypeOf(*field), path.substr(std::min(end + 1, path.size()))) : std::string(name);
}
std::string Missing(const Writer& type, std::string_view path) {
  auto& held = Held(type);
  // An open type accepts whatever is asked of it, so the walk ends there without a fault.
  return held.IsOpen ? "" : MissingIn(held.Fields, path);
}

template <class What>
void CompareMembers(std::span<const Listed<What>> fields, const Value& data, const std::string& path, Faults& faults);
void CompareSample(const Writer& type, const Value& data, const std::string& path, Faults& faults) {
  auto& held = Held(type);
  if (held.IsOpen) return;
  // Items of a list share the path of the list, so a fault names the field but not the item.
  for (auto& item : data.Items()) CompareSample(held, item, path, faults);
  CompareMembers(held.Fields, data, path, faults);
}
template <class What>
void CompareMembers(std::span<const Listed<What>> fields, const Value& data, const std::string& path, Faults& faults) {
  for (auto& [name, member] : data.Members()) {
    // Only what the sample has too much is a fault; a published field that the sample leaves out
    // passes.
    if (auto* field = Find(fields, name)) CompareSample(TypeOf(*field), member, path + name + ".", faults);
    else faults.push_back("the sample data has " + path + name + ", which nobody publishes");
  }
}

/// What a template may call: "Press", or "Bar.Press" of a part.
std::set<std::string> OperationsOf(const Offer& offer) {
  std::set<std::string> names;
  auto add = [&](const std::string& prefix, auto& of) {
    for (auto table : {of.Actions, of.Changes, of.Writes}) {
      EachListed(table, [&](auto& operation) { names.insert(prefix + std::string(operation.Name)); });
    }
  };
  add("", offer);
  EachListed(offer.Fields, [&](auto& field) { add(std::string(field.Name) + ".", *field.Of); });
  return names;
}

Faults FaultsOf(const Views::Row& view) {
  Faults faults;
  auto& fields = view.Offers->Fields;
  auto operations = OperationsOf(*view.Offers);
  std::map<std::string, std::string> texts;
  Gather(fs::path(SOURCE) / view.File, texts);
  // From "vm.Rows?.length" the first pattern takes ".Rows?.length"; the question marks and the
  // leading dot are dropped below, and "Rows.length" is looked up. The second sees only names
  // written as literals in double quotes.
  static const std::regex Field(R"(\bvm((?:\??\.\w+)+))"), Operation(R"re(\bact\("([\w.]+)")re");
  for (auto& [file, text] : texts) {
    auto name = fs::path(file).filename().string();
    for (std::sregex_iterator found(text.begin(), text.end(), Field), end; found != end; ++found) {
      auto path = (*found)[1].str();
      std::erase(path, '?');
      auto missing = MissingIn(fields, std::string_view(path).substr(1));
      if (!missing.empty()) faults.push_back(name + " asks for vm" + path + ", but " + missing + " is not published");
    }
    for (std::sregex_iterator found(text.begin(), text.end(), Operation), end; found != end; ++found) {
      if (!operations.contains((*found)[1]))
        faults.push_back(name + " calls " + (*found)[1].str() + ", which nobody offers");
    }
  }
  if (auto samples = SamplesOf(std::string(SOURCE) + "/" + view.File)) {
    for (auto& [state, data] : *samples) CompareMembers(fields, data, "", faults);
  }
  return faults;
}

struct Row {
  std::string Name;
  FIELDS(Name)
};
// A list of records is enough to make a path pass through Held before it reaches Name.
struct Model {
  std::vector<Row> Rows;
  FIELDS(Rows)
};

}  // namespace

TEST(Views, TemplatesAndControllersAgreeOnNames) {
  SteppedEngine engine;
  Scope root;
  RegisterFeatures(root);
  // With a registry that is nearly empty the loop below would pass without having compared
  // anything.
  ASSERT_GT(Views::All().size(), 20u);
  for (auto& view : Views::All()) {
    for (auto& fault : FaultsOf(view)) ADD_FAILURE() << view.Key << ": " << fault;
  }
}

TEST(Views, AMisspeltNameIsFound) {
  EXPECT_EQ(Missing(Writer::Of<Model>, "Rows.length"), "");
  EXPECT_EQ(Missing(Writer::Of<Model>, "Rows.Name"), "");
  // Rows is found and its list opened, so the answer is the part that fails, not the whole path.
  EXPECT_EQ(Missing(Writer::Of<Model>, "Rows.Nmae"), "Nmae");
  EXPECT_EQ(Missing(Writer::Of<Model>, "Row"), "Row");
}
