#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "base/fields.h"
#include "engine/element.h"

/// A field that a template may leave out.
template <class T>
struct Opt : std::optional<T> {
  using std::optional<T>::optional;
};

/// Fills a component's fields from the items of its template. A name belongs to the file that declares it.
class TemplateReader {
 public:
  virtual ~TemplateReader() = default;
  virtual std::vector<Element> Named(std::string_view name) = 0;
  virtual void Missing(std::string_view field, std::string_view what) = 0;

  template <class T>
  void Fill(std::string_view name, T& field) {
    if (!Take(name, field)) Missing(name, "item");
  }
  template <class T>
  void Fill(std::string_view name, Opt<T>& field) {
    T found{};
    if (Take(name, found)) field = Opt<T>(std::move(found));
  }
  template <class T>
  void Fill(std::string_view name, std::vector<T>& field) {
    for (auto& element : Named(name)) {
      T one{};
      if (As(element, one)) field.push_back(std::move(one));
    }
    if (field.empty()) Missing(name, "items");
  }

 private:
  template <class T>
  bool Take(std::string_view name, T& field) {
    auto found = Named(name);
    return !found.empty() && As(found.front(), field);
  }
  template <class T>
  static bool As(const Element& element, T& field) {
    if constexpr (std::is_pointer_v<T>) {  // a component of our own on that item
      return (field = element.Get<std::remove_pointer_t<T>>()) != nullptr;
    } else {
      field = T(element);
      return static_cast<bool>(field);
    }
  }
};

/// The one list of view templates: a key, a QML file and the component class that drives it.
namespace Templates {

using Attach = void (*)(const Element& root, TemplateReader& reader);

template <class C>
void AttachComponent(const Element& root, TemplateReader& reader) {
  auto& component = root.Add<C>();
  if constexpr (HasFields<C>) {
    C::EachField(component, [&](std::string_view name, auto& field) { reader.Fill(name, field); });
  }
}

void Register(std::string_view key, std::string_view file, Attach attach);
/// `Templates::View<HomeComponent>("GameUi/Home", "game_ui/home/Home.qml")`
template <class C>
void View(std::string_view key, std::string_view file) {
  Register(key, file, &AttachComponent<C>);
}
/// A component for each item whose template says `component: "Name"`.
void RegisterPart(std::string_view name, Attach attach);
template <class C>
void Part(std::string_view name) {
  RegisterPart(name, &AttachComponent<C>);
}

/// Templates are shipped inside the client. Tests and developers have them read from a folder instead; so does the
/// environment variable GAME_TEMPLATES.
void ReadFrom(std::string_view folder);

/// Makes the view of this key under `parent`. None when there is no such template or when it has a fault, which the
/// log names with file, component and field.
Element Make(std::string_view key, const Element& parent, bool active);
/// A scene is the views that it begins with: `Templates::Scene("Start", {"GameUi/Start", "GameUi/Title"})`
void Scene(std::string_view key, std::vector<std::string> views);
/// Inactive, with its views as children.
Element MakeScene(std::string_view key, const Element& parent);
/// A file without a key; its items get their parts. What is known of its fields can be given at once.
Element MakeFile(std::string_view file, const Element& parent, bool active, const Value& published = {});
/// Attaches the parts of items that came later: rows of a list.
void Adopt(const Element& element);

}  // namespace Templates
