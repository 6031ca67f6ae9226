/*
 * Brings a controller's values into QML and the template's calls back to the controller's
 * handlers. `MakeFor` puts `vm` and `act` into a QML context and returns a function that later
 * ties both to the root element. Lists become `RowsModel` objects that live on between
 * publications, so a new list is told to QML as the rows that differ; objects become maps and
 * other values are converted directly. A call of `act` goes through `Actor` to the
 * `PublishedModel` on the root and from there to the handler of that name.
 */
#include "engine/view_model.h"

#include <QJSEngine>
#include <QJSValue>
#include <QQmlEngine>

#include "base/log.h"
#include "engine/qt/element_body.h"
#include "engine/qt/view_model.h"

namespace {

/// The one function that templates call: `act("Claim", index)`.
class Actor : public QObject {
  Q_OBJECT
 public:
  using QObject::QObject;
  // Set by the function that `MakeFor` returns, once the root element exists.
  Element view;
  Q_INVOKABLE void act(const QString& action, const QJSValue& arguments) {
    auto* model = view.Get<PublishedModel>();
    if (!model) return;  // a view that has been taken down moves on until the end of its frame
    Value::List values;
    for (quint32 i = 0, count = arguments.property("length").toUInt(); i < count; ++i) {
      values.push_back(FromQt(arguments.property(i).toVariant()));
    }
    model->Act(action, values);
  }
};

}  // namespace

QJSValue RowsModel::Getter() {
  // The JavaScript function from a place to its row is built at the first request and then reused.
  if (getter.isUndefined()) {
    auto* engine = qjsEngine(this);
    getter = engine->evaluate("(rows => place => rows.At(place))").call({engine->newQObject(this)});
  }
  return getter;
}

void RowsModel::Replace(Value::List next) {
  bool isOther = next.size() != rows.size();
  if (isOther) Resize(next);
  // Only what changed is told, so that its neighbours are not drawn anew.
  for (std::size_t i = 0; i < next.size(); ++i) {
    // After `Resize` both lists have the same length, so the places match one to one. Rows that
    // `Resize` left different are put right here.
    if (next[i] == rows[i]) continue;
    Change(i, std::move(next[i]));
    isOther = true;
  }
  if (isOther) emit rowsChanged();
}

/// A few rows that come or go leave the others where they are. When most are others, the list is filled anew.
void RowsModel::Resize(const Value::List& next) {
  auto common = std::min(next.size(), rows.size()), more = std::max(next.size(), rows.size()) - common;
  // Counts equal rows from the front, then from the back, without letting the two runs overlap.
  // From A B C D to A B X C D, `before` is 2 and `behind` is 2, so `at` is 4 - 2 = 2 and one row
  // is inserted there.
  std::size_t before = 0, behind = 0;
  while (before < common && next[before] == rows[before]) ++before;
  while (behind < common - before && next[next.size() - 1 - behind] == rows[rows.size() - 1 - behind]) ++behind;
  auto at = common - behind;
  auto first = static_cast<int>(at), last = static_cast<int>(at + more) - 1;
  auto place = static_cast<std::ptrdiff_t>(at), end = static_cast<std::ptrdiff_t>(at + more);
  // At most half of the shorter list has stayed. That includes an empty list on either side, where
  // 0 <= 0 holds.
  if (2 * (before + behind) <= common) {
    beginResetModel();
    rows = next;
    endResetModel();
  } else if (next.size() > rows.size()) {
    beginInsertRows({}, first, last);
    rows.insert(rows.begin() + place, next.begin() + place, next.begin() + end);
    endInsertRows();
  } else {
    beginRemoveRows({}, first, last);
    rows.erase(rows.begin() + place, rows.begin() + end);
    endRemoveRows();
  }
  emit countChanged();
}

void RowsModel::ReplaceRow(std::size_t place, Value row) {
  if (place >= rows.size()) return;
  Change(place, std::move(row));
  emit rowsChanged();
}

void RowsModel::Change(std::size_t place, Value row) {
  rows[place] = std::move(row);
  auto changed = index(static_cast<int>(place));
  emit dataChanged(changed, changed);
}

QVariant PublishedFields::Published(const std::string& path, const Value& value) {
  if (value.IsList()) {
    // The path, such as "Model.Cards", is the list's identity: publishing it again updates the
    // same model, and views bound to it keep it.
    auto& list = lists[path];
    if (!list) list = new RowsModel(this);
    list->Replace(value.Items());
    return QVariant::fromValue(list);
  }
  if (!value.IsObject()) return ToQt(value);
  QVariantMap members;
  for (auto& [name, member] : value.Members()) {
    members.insert(QString::fromStdString(name), Published(path + "." + name, member));
  }
  return members;
}

void PublishedFields::SetRow(std::string_view list, std::size_t place, const Value& row) {
  auto found = lists.find(list);
  // A list that has not been published under this path yet is passed over.
  if (found != lists.end()) found->second->ReplaceRow(place, row);
}

std::function<void(const Element&)> PublishedModel::MakeFor(QQmlContext& context, const Value& published) {
  // The context is the parent of both objects, so they go when it goes.
  auto* fields = new PublishedFields(&context);
  for (auto& [name, value] : published.Members()) fields->Set(name, value);
  // Without an object to start from the fields come later, and `Complete` sets this then.
  fields->IsComplete = published.IsObject();
  auto* actor = new Actor(&context);
  context.setContextProperty("vm", fields);
  auto* engine = context.engine();
  // Gathers what follows the name into one array: `act("Claim", 1, 2)` reaches the actor as
  // "Claim" and [1, 2].
  auto wrap = engine->evaluate("(function(actor) { return function(name, ...rest) { actor.act(name, rest) } })");
  context.setContextProperty("act", QVariant::fromValue(wrap.call({engine->newQObject(actor)})));
  return [fields, actor](const Element& root) {
    root.Add<PublishedModel>(fields);
    actor->view = root;
  };
}

void PublishedModel::Publish(std::string_view name, const Value& value) {
  // The owner is asked before `fields` is touched, because the fields belong to the QML context
  // and not to this component. The other publishing methods do the same.
  if (Owner()) fields->Set(std::string(name), value);
}

void PublishedModel::Complete() {
  if (Owner()) fields->IsComplete = true;
}

void PublishedModel::PublishRow(std::string_view list, std::size_t place, const Value& row) {
  if (Owner()) fields->SetRow(list, place, row);
}

void PublishedModel::Handle(std::string_view action, std::function<void(const Value::List&)> handler) {
  handlers[std::string(action)] = std::move(handler);
}

void PublishedModel::TellVisit() {
  if (Owner()) emit fields->visited();
}

void PublishedModel::Act(const QString& action, const Value::List& arguments) {
  auto handler = handlers.find(action.toStdString());
  if (handler == handlers.end()) {
    return Log::Error(Owner().Name() + " has no operation " + action.toStdString());
  }
  // A copy is called, so that the function stays whole when the handler replaces its own entry or
  // takes down the view with this model.
  auto now = handler->second;
  now(arguments);
}

#include "view_model.moc"
