#include "engine/templates.h"

#include <QQmlComponent>
#include <QQmlContext>
#include <QQmlIncubator>
#include <QQmlProperty>
#include <map>
#include <memory>

#include "base/log.h"
#include "engine/engine.h"
#include "engine/qt/element_body.h"
#include "engine/qt/engine_parts.h"
#include "engine/qt/view_model.h"

namespace {

struct Entry {
  std::string file;
  Templates::Attach attach;
};
std::map<std::string, Entry, std::less<>> views;
std::map<std::string, Templates::Attach, std::less<>> parts;
std::map<std::string, std::vector<std::string>, std::less<>> scenes;

#ifndef TEMPLATES
#define TEMPLATES ""
#endif

/// Where the templates lie. Empty when the program has them in itself.
QString& Folder() {
  static auto folder = qEnvironmentVariable("GAME_TEMPLATES", TEMPLATES);
  return folder;
}

QUrl UrlOf(std::string_view file) {
  auto& folder = Folder();
  auto name = QString::fromUtf8(file.data(), static_cast<qsizetype>(file.size()));
  return folder.isEmpty() ? QUrl("qrc:/" + name) : QUrl::fromLocalFile(folder + "/" + name);
}

/// The file whose names an item's name belongs to.
QUrl FileOf(QQuickItem* item) {
  auto* context = qmlContext(item);
  return context ? context->baseUrl() : QUrl();
}

/// The file whose names a component finds: the one that says `component`. That may be a file of its own, whose root
/// belongs to whoever uses it, and all else to the file.
QUrl FileOfComponent(QQuickItem* item) {
  auto* type = item->metaObject();
  auto said = type->indexOfProperty("component");
  if (said < 0) return FileOf(item);
  while (said < type->propertyOffset()) type = type->superClass();
  auto name = QString(type->className());
  auto end = name.indexOf("_QMLTYPE_");
  if (end < 0) return FileOf(item);
  name = name.left(end) + ".qml";
  std::vector<QQuickItem*> next{item};
  while (!next.empty()) {
    auto* one = next.back();
    next.pop_back();
    if (auto file = FileOf(one); file.fileName() == name) return file;
    for (auto* child : ChildrenOf(one)) next.push_back(child);
  }
  return FileOf(item);
}

class Reader : public TemplateReader {
 public:
  Reader(QQuickItem* root, std::string_view component) : root(root), file(FileOfComponent(root)), component(component) {
    Collect(root);
  }

  std::vector<Element> Named(std::string_view name) override {
    std::vector<Element> found;
    auto [first, last] = names.equal_range(std::string(name));
    for (auto it = first; it != last; ++it) found.push_back(ElementOf(it->second));
    return found;
  }
  void Missing(std::string_view field, std::string_view what) override {
    Log::Error(file.toString().toStdString() + " has no " + std::string(what) + " \"" + std::string(field) +
               "\", which " + std::string(component) + " needs");
    ++missing;
  }
  int missing = 0;

 private:
  // Items in another file's slot keep the names of the file that declares them, so the whole tree is walked.
  void Collect(QQuickItem* item) {
    auto name = item->objectName();
    if (!name.isEmpty() && (item == root || FileOf(item) == file)) names.emplace(name.toStdString(), item);
    for (auto* child : ChildrenOf(item)) Collect(child);
  }

  QQuickItem* root;
  QUrl file;
  std::string component;
  std::multimap<std::string, QQuickItem*> names;
};

int AttachTo(QQuickItem* item, std::string_view name, Templates::Attach attach) {
  Reader reader(item, name);
  attach(ElementOf(item), reader);
  return reader.missing;
}

/// The innermost parts come first, so that the outer ones find them. What a loader brings later gets its parts then.
int AttachParts(QQuickItem* item) {
  int missing = 0;
  for (auto* child : ChildrenOf(item)) missing += AttachParts(child);
  auto name = item->property("component").toString().toStdString();
  bool isLoader = item->inherits("QQuickLoader");
  if ((name.empty() && !isLoader) || item->property("attached").toBool()) return missing;
  if (isLoader) {
    item->setProperty("attached", true);
    (void)ElementOf(item).On("loaded", [item](const Value::List&) { AttachParts(item); });
  }
  if (name.empty()) return missing;
  auto part = parts.find(name);
  if (part == parts.end()) {
    Log::Error(FileOf(item).toString().toStdString() + " names the unknown component " + name);
    return missing + 1;
  }
  item->setProperty("attached", true);
  return missing + AttachTo(item, name, part->second);
}

QQuickItem* Create(const QUrl& url, QQuickItem* parent, bool active, const Value& published = {}) {
  auto& qml = EngineParts::Qml(Engine::Main());
  auto& component = EngineParts::Compiled(Engine::Main())[url.toString().toStdString()];
  if (!component) component = std::make_shared<QQmlComponent>(&qml, url);
  auto complain = [&] {
    for (auto& error : component->errors()) Log::Error(error.toString().toStdString());
    component.reset();
    return nullptr;
  };
  if (!component->isReady()) return complain();

  FieldsToCome fields(!published.IsObject());
  auto* context = new QQmlContext(qml.rootContext());
  auto model = PublishedModel::MakeFor(*context, published);
  auto* object = component->beginCreate(context);
  auto* item = qobject_cast<QQuickItem*>(object);
  if (!item) {
    delete object;
    delete context;
    return complain();
  }
  context->setParent(item);
  QQmlEngine::setObjectOwnership(item, QQmlEngine::CppOwnership);
  item->setVisible(active);
  ElementOf(item).SetParent(ElementOf(parent));
  component->completeCreate();
  model(ElementOf(item));
  return item;
}

}  // namespace

void Templates::Register(std::string_view key, std::string_view file, Attach attach) {
  views[std::string(key)] = {std::string(file), attach};
}
void Templates::RegisterPart(std::string_view name, Attach attach) { parts[std::string(name)] = attach; }

void Templates::ReadFrom(std::string_view folder) {
  Folder() = QString::fromUtf8(folder.data(), static_cast<qsizetype>(folder.size()));
}

Element Templates::Make(std::string_view key, const Element& parent, bool active) {
  auto view = views.find(key);
  if (view == views.end()) {
    Log::Error("there is no view " + std::string(key));
    return {};
  }
  auto* item = Create(UrlOf(view->second.file), ItemOf(parent), active);
  if (!item) return {};
  auto element = ElementOf(item);
  if (AttachParts(item) + AttachTo(item, key, view->second.attach) > 0) {
    element.Destroy();
    return {};
  }
  return element;
}

void Templates::Scene(std::string_view key, std::vector<std::string> views) {
  scenes[std::string(key)] = std::move(views);
}

Element Templates::MakeScene(std::string_view key, const Element& parent) {
  auto scene = scenes.find(key);
  if (scene == scenes.end()) {
    Log::Error("there is no scene " + std::string(key));
    return {};
  }
  auto* layer = ItemOf(parent);
  auto* item = new QQuickItem;
  item->setVisible(false);
  ElementOf(item).SetParent(parent);
  auto fit = [item, layer] { item->setSize(layer->size()); };
  QObject::connect(layer, &QQuickItem::widthChanged, item, fit);
  QObject::connect(layer, &QQuickItem::heightChanged, item, fit);
  fit();
  auto root = ElementOf(item);
  for (auto& view : scene->second) {
    if (Make(view, root, true)) continue;
    root.Destroy();
    return {};
  }
  return root;
}

Element Templates::MakeFile(std::string_view file, const Element& parent, bool active, const Value& published) {
  auto* item = Create(UrlOf(file), ItemOf(parent), active, published);
  if (item) AttachParts(item);
  return ElementOf(item);
}

void Templates::Adopt(const Element& element) {
  if (auto* item = ItemOf(element)) AttachParts(item);
}
