#include "engine/element.h"

#include <QJSValue>
#include <QMetaMethod>
#include <QQmlProperty>
#include <QtMath>
#include <algorithm>
#include <unordered_map>

#include <private/qquickitem_p.h>

#include "base/log.h"
#include "base/task.h"
#include "engine/qt/element_body.h"

namespace {

std::unordered_map<QQuickItem*, std::shared_ptr<ElementBody>>& Bodies() {
  static std::unordered_map<QQuickItem*, std::shared_ptr<ElementBody>> bodies;
  return bodies;
}

std::vector<std::pair<std::weak_ptr<ElementBody>, std::weak_ptr<Component>>> toStart;

/// Receives any signal of an item, whatever its arguments are.
class SignalRelay : public QObject {
 public:
  SignalRelay(QObject* sender, QMetaMethod signal, std::function<void(const Value::List&)> tell)
      : QObject(sender), signal(signal), tell(std::move(tell)) {
    QMetaObject::connect(sender, signal.methodIndex(), this, QObject::staticMetaObject.methodCount());
  }
  int qt_metacall(QMetaObject::Call call, int id, void** arguments) override {
    id = QObject::qt_metacall(call, id, arguments);
    if (id != 0 || call != QMetaObject::InvokeMetaMethod) return id;
    Value::List values;
    for (int i = 0; i < signal.parameterCount(); ++i) {
      auto type = signal.parameterMetaType(i);
      bool isVariant = type == QMetaType::fromType<QVariant>();
      values.push_back(
          FromQt(isVariant ? *static_cast<QVariant*>(arguments[i + 1]) : QVariant(type, arguments[i + 1])));
    }
    auto told = tell;  // it may end this very subscription
    told(values);
    return -1;
  }

 private:
  QMetaMethod signal;
  std::function<void(const Value::List&)> tell;
};

QByteArray Name(std::string_view text) { return QByteArray(text.data(), static_cast<qsizetype>(text.size())); }

}  // namespace

void ElementTransform::applyTo(QMatrix4x4* matrix) const {
  auto pivot = item->transformOriginPoint();
  matrix->translate(static_cast<float>(pivot.x() + offset.X), static_cast<float>(pivot.y() - offset.Y));
  if (rotation != Vec3{}) {
    matrix->rotate(static_cast<float>(-rotation.Z), 0, 0, 1);
    if (rotation.X != 0 || rotation.Y != 0) {
      QMatrix4x4 turned;  // seen from the front, without perspective
      turned.rotate(static_cast<float>(rotation.Y), 0, 1, 0);
      turned.rotate(static_cast<float>(rotation.X), 1, 0, 0);
      turned.setRow(2, QVector4D(0, 0, 1, 0));
      turned.setColumn(2, QVector4D(0, 0, 1, 0));
      *matrix *= turned;
    }
  }
  matrix->scale(static_cast<float>(scale.X), static_cast<float>(scale.Y));
  matrix->translate(static_cast<float>(-pivot.x()), static_cast<float>(-pivot.y()));
}

std::shared_ptr<ElementBody> ElementBody::Of(QQuickItem* item) {
  auto& body = Bodies()[item];
  if (!body) {
    body = std::make_shared<ElementBody>();
    body->item = item;
    body->shown = item->isVisible();
    std::weak_ptr weak = body;  // a destroyed element is gone before its item is
    QObject::connect(item, &QQuickItem::visibleChanged, item, [weak] {
      if (auto alive = weak.lock()) alive->VisibilityChanged();
    });
    QObject::connect(item, &QObject::destroyed, [weak] {
      if (auto alive = weak.lock()) alive->Destroyed();
    });
  }
  return body;
}

ElementTransform& ElementBody::Transform() {
  if (!transform) {
    transform = new ElementTransform(item);
    auto all = item->transform();
    all.append(&all, transform);
  }
  return *transform;
}

void ElementBody::VisibilityChanged() {
  if (!item || shown == item->isVisible()) return;
  auto self = shared_from_this();
  shown = item->isVisible();
  for (auto& component : std::vector(components)) shown ? component->OnShown() : component->OnHidden();
}

void ElementBody::Destroyed() {
  auto* gone = std::exchange(item, nullptr);
  if (!gone) return;
  auto self = shared_from_this();
  Bodies().erase(gone);
  auto last = std::exchange(components, {});
  for (auto& component : last) component->OnDestroyed();
  for (auto& component : last) {
    if (component.use_count() > 1) Work::StopAllOf(*component);  // mostly its own work is what still holds it
  }
}

void ElementBody::RunStarts() {
  decltype(toStart) later;
  for (auto& [body, component] : std::exchange(toStart, {})) {
    auto aliveBody = body.lock();
    auto alive = component.lock();
    if (!aliveBody || !alive || !aliveBody->item) continue;
    if (aliveBody->shown) {
      alive->OnStart();
    } else {
      later.emplace_back(body, component);
    }
  }
  toStart.insert(toStart.begin(), later.begin(), later.end());
}

bool IsCulled(const QQuickItem* item) {
  for (; item; item = item->parentItem()) {
    if (QQuickItemPrivate::get(item)->culled) return true;
  }
  return false;
}

QQuickItem* ItemOf(const Element& element) { return ElementBody::ItemOf(element); }
QQuickItem* ElementBody::ItemOf(const Element& element) { return element.Alive() ? element.body->item : nullptr; }

ElementBody* Element::Alive() const { return body && body->item ? body.get() : nullptr; }

const std::vector<std::shared_ptr<Component>>& Element::Components() const {
  static const std::vector<std::shared_ptr<Component>> none;
  return Alive() ? body->components : none;
}

void Element::AddComponent(std::shared_ptr<Component> component) const {
  if (!Alive()) return;
  body->components.push_back(component);
  toStart.emplace_back(body, component);
  component->OnMade();
  if (Alive() && body->shown) component->OnShown();
}

std::string Element::Name() const { return Alive() ? body->item->objectName().toStdString() : ""; }
void Element::SetName(std::string_view name) const {
  if (Alive()) body->item->setObjectName(QString::fromUtf8(::Name(name)));
}

Element Element::Parent() const { return Alive() ? ElementOf(ParentOf(body->item)) : Element(); }

std::vector<Element> Element::Children() const {
  std::vector<Element> all;
  if (Alive()) {
    for (auto* child : ChildrenOf(body->item)) all.push_back(ElementOf(child));
  }
  return all;
}

void Element::SetParent(const Element& parent, bool keepPlaceOnScreen) const {
  auto* to = ItemOf(parent);
  if (!Alive() || !to || body->item->parentItem() == to) return;
  auto place = body->item->position();
  if (keepPlaceOnScreen && body->item->parentItem()) place = to->mapFromItem(body->item->parentItem(), place);
  bool isNew = !body->item->parentItem();
  body->item->setParentItem(to);
  if (keepPlaceOnScreen) body->item->setPosition(place);
  if (!isNew) return;
  // What code has made goes with its place, also when that is a row which its list takes away.
  QObject::connect(body->item, &QQuickItem::parentChanged, body->item, [element = *this](QQuickItem* now) {
    if (!now) element.Destroy();
  });
}

void Element::MoveLast() const {
  if (!Alive() || !body->item->parentItem()) return;
  auto* last = body->item->parentItem()->childItems().last();
  if (last != body->item) body->item->stackAfter(last);
}

void Element::EachBelow(const std::function<bool(const Element&)>& visit) const {
  if (!Alive()) return;
  std::function<bool(QQuickItem*)> walk = [&](QQuickItem* item) {
    if (!visit(ElementOf(item))) return false;
    for (auto* child : ChildrenOf(item)) {
      if (!walk(child)) return false;
    }
    return true;
  };
  walk(body->item);
}

Element Element::Find(std::string_view name) const {
  if (!Alive()) return {};
  auto wanted = QString::fromUtf8(::Name(name));
  std::function<QQuickItem*(QQuickItem*)> walk = [&](QQuickItem* item) -> QQuickItem* {
    if (item->objectName() == wanted) return item;
    for (auto* child : ChildrenOf(item)) {
      if (auto* found = walk(child)) return found;
    }
    return nullptr;
  };
  return ElementOf(walk(body->item));
}

bool Element::IsActiveSelf() const { return Alive() && QQuickItemPrivate::get(body->item)->explicitVisible; }
bool Element::IsActive() const { return Alive() && body->item->isVisible(); }
void Element::SetActive(bool active) const {
  if (Alive()) body->item->setVisible(active);
}

double Element::Opacity() const { return Alive() ? body->item->opacity() : 0; }
void Element::SetOpacity(double opacity) const {
  if (Alive()) body->item->setOpacity(opacity);
}

Vec2 Element::Offset() const { return Alive() && body->transform ? body->transform->offset : Vec2{}; }
void Element::SetOffset(Vec2 offset) const {
  if (!Alive() || Offset() == offset) return;
  body->Transform().offset = offset;
  body->transform->Changed();
}
Vec2 Element::Scale() const { return Alive() && body->transform ? body->transform->scale : Vec2{1, 1}; }
void Element::SetScale(Vec2 scale) const {
  if (!Alive() || Scale() == scale) return;
  body->Transform().scale = scale;
  body->transform->Changed();
}
Vec3 Element::Rotation() const { return Alive() && body->transform ? body->transform->rotation : Vec3{}; }
void Element::SetRotation(Vec3 rotation) const {
  if (!Alive() || Rotation() == rotation) return;
  body->Transform().rotation = rotation;
  body->transform->Changed();
}

Vec2 Element::Size() const { return Alive() ? Vec2{body->item->width(), body->item->height()} : Vec2{}; }

Rect Element::OnCanvas() const {
  if (!Alive()) return {};
  auto* canvas = body->item;
  while (canvas->parentItem() && canvas->objectName() != "canvas") canvas = canvas->parentItem();
  auto at = body->item->mapRectToItem(canvas, QRectF(0, 0, body->item->width(), body->item->height()));
  return {at.x(), canvas->height() - at.bottom(), at.width(), at.height()};
}

Value Element::Get(std::string_view property) const {
  return Alive() ? FromQt(QQmlProperty::read(body->item, QString::fromUtf8(::Name(property)))) : Value();
}

void Element::Set(std::string_view property, const Value& value) const {
  if (!Alive()) return;
  QQmlProperty field(body->item, QString::fromUtf8(::Name(property)));
  bool isColor = field.propertyType() == QMetaType::QColor && value.IsList();
  auto part = [&](std::size_t place) { return value[place].AsNumber(); };
  if (!field.write(isColor ? QVariant(ToQt(Color{part(0), part(1), part(2), part(3)})) : ToQt(value))) {
    Log::Warning(Name() + " has no property " + std::string(property) + " that takes this value");
  }
}

Value Element::Call(std::string_view method, const Value::List& arguments) const {
  if (!Alive()) return {};
  QVariantList values;
  for (auto& argument : arguments) values << ToQt(argument);
  values.resize(4);
  QVariant result;
  auto name = ::Name(method);
  auto* meta = body->item->metaObject();
  for (int i = meta->methodCount() - 1; i >= 0; --i) {
    auto found = meta->method(i);
    if (found.name() != name || found.parameterCount() != static_cast<int>(arguments.size())) continue;
    if (found.returnMetaType() == QMetaType::fromType<QVariant>()) {
      found.invoke(body->item, Qt::DirectConnection, Q_RETURN_ARG(QVariant, result), Q_ARG(QVariant, values[0]),
                   Q_ARG(QVariant, values[1]), Q_ARG(QVariant, values[2]), Q_ARG(QVariant, values[3]));
    } else {
      found.invoke(body->item, Qt::DirectConnection);
    }
    return FromQt(result);
  }
  Log::Warning(Name() + " has no method " + std::string(method));
  return {};
}

Disposable Element::On(std::string_view signal, std::function<void(const Value::List&)> tell) const {
  if (!Alive()) return {};
  auto* meta = body->item->metaObject();
  auto name = ::Name(signal);
  for (int i = meta->methodCount() - 1; i >= 0; --i) {
    auto found = meta->method(i);
    if (found.methodType() != QMetaMethod::Signal || found.name() != name) continue;
    QPointer<QObject> relay = new SignalRelay(body->item, found, std::move(tell));
    return Disposable::Create([relay] {
      if (relay)
        relay->disconnect(), QObject::disconnect(relay->parent(), nullptr, relay, nullptr), relay->deleteLater();
    });
  }
  Log::Warning(Name() + " has no signal " + std::string(signal));
  return {};
}

void Element::Destroy() const {
  if (!Alive()) return;
  auto* item = body->item;
  item->setVisible(false);
  auto children = Children();
  body->Destroyed();
  item->deleteLater();  // goes before its children: a list takes its cells away itself
  for (auto& child : children) child.Destroy();
}

QVariant ToQt(const Value& value) {
  if (value.IsNothing()) return QVariant::fromValue(nullptr);
  if (value.IsBool()) return value.AsBool();
  if (value.IsWhole()) {
    // QML counts in doubles. An id too long for one travels as text, which reads as the same number on its way back.
    constexpr std::int64_t Exact = std::int64_t{1} << 53;
    auto whole = value.AsWhole();
    if (whole == static_cast<int>(whole)) return static_cast<int>(whole);
    if (whole > Exact || whole < -Exact) return QString::number(whole);
    return static_cast<double>(whole);
  }
  if (value.IsNumber()) return value.AsNumber();
  if (value.IsText()) return QString::fromStdString(value.AsText());
  if (value.IsList()) {
    QVariantList list;
    list.reserve(static_cast<qsizetype>(value.Items().size()));
    for (auto& item : value.Items()) list << ToQt(item);
    return list;
  }
  QVariantMap map;
  for (auto& [name, member] : value.Members()) map.insert(QString::fromStdString(name), ToQt(member));
  return map;
}

QColor ToQt(const Color& color) {
  auto part = [](double value) { return static_cast<float>(std::clamp(value, 0.0, 1.0)); };
  return QColor::fromRgbF(part(color.R), part(color.G), part(color.B), part(color.A));
}

Value FromQt(const QVariant& value) {
  switch (value.typeId()) {
    case QMetaType::Bool: return value.toBool();
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong: return static_cast<std::int64_t>(value.toLongLong());
    case QMetaType::Double:
    case QMetaType::Float: {
      double number = value.toDouble();
      if (std::abs(number) < 9e15 && number == std::trunc(number)) return static_cast<std::int64_t>(number);
      return number;
    }
    case QMetaType::QString: return value.toString().toStdString();
    case QMetaType::QVariantList: {
      Value::List list;
      for (auto& item : value.toList()) list.push_back(FromQt(item));
      return list;
    }
    case QMetaType::QVariantMap: {
      Value::Object members;
      auto map = value.toMap();
      for (auto it = map.cbegin(); it != map.cend(); ++it) members.emplace_back(it.key().toStdString(), FromQt(*it));
      return members;
    }
    default: break;
  }
  if (value.userType() == qMetaTypeId<QJSValue>()) return FromQt(value.value<QJSValue>().toVariant());
  if (value.metaType().flags() & QMetaType::IsEnumeration) return static_cast<std::int64_t>(value.toInt());
  return {};
}
