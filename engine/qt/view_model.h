#pragma once

#include <QAbstractListModel>
#include <QJSValue>
#include <QQmlContext>
#include <QQmlPropertyMap>
#include <functional>
#include <map>

#include "engine/qt/element_body.h"
#include "engine/view_model.h"

/// A published list. Each row is one value, `row` in a delegate; rows that change keep their cells and the position.
/// Only rows that are looked at are handed over to the template.
class RowsModel : public QAbstractListModel {
  Q_OBJECT
  Q_PROPERTY(int count READ Count NOTIFY countChanged)
  /// As of any other list, so that templates count all of them alike.
  Q_PROPERTY(int length READ Count NOTIFY countChanged)
  /// A function: `vm.Cards.get(0)`. Whatever a template shows of a row follows its changes.
  Q_PROPERTY(QJSValue get READ Getter NOTIFY rowsChanged)
 public:
  explicit RowsModel(QObject* parent) : QAbstractListModel(parent) {}

  int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : Count(); }
  QVariant data(const QModelIndex& index, int) const override { return At(index.row()); }
  QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "row"}}; }
  int Count() const { return static_cast<int>(rows.size()); }
  Q_INVOKABLE QVariant At(int place) const {
    return place >= 0 && place < Count() ? ToQt(rows[static_cast<std::size_t>(place)]) : QVariant();
  }
  QJSValue Getter();

  void Replace(Value::List next);
  void ReplaceRow(std::size_t place, Value row);

 signals:
  void countChanged();
  void rowsChanged();

 private:
  void Resize(const Value::List& next);
  void Change(std::size_t place, Value row);

  Value::List rows;
  QJSValue getter;
};

/// While this stands, a template may ask for fields that its controller is about to publish.
class FieldsToCome {
 public:
  explicit FieldsToCome(bool areToCome) : before(std::exchange(now, areToCome)) {}
  ~FieldsToCome() { now = before; }
  static bool Excuse(const QString& fault) {
    return now && (fault.contains("of undefined") || fault.contains("assign [undefined]") ||
                   fault.contains("Value is undefined"));  // what Qt says from the second view of a template on
  }

 private:
  static inline bool now = false;
  bool before;
};

/// What a template sees as `vm`.
class PublishedFields : public QQmlPropertyMap {
  Q_OBJECT
 public:
  explicit PublishedFields(QObject* parent) : QQmlPropertyMap(this, parent) {}
  void Set(const std::string& name, const Value& value) {
    FieldsToCome others(!IsComplete);
    insert(QString::fromStdString(name), Published(name, value));
  }
  void SetRow(std::string_view list, std::size_t place, const Value& row);
  bool IsComplete = false;

 signals:
  void visited();

 private:
  /// Lists keep their row model for as long as the view lives; lists within rows are plain arrays.
  QVariant Published(const std::string& path, const Value& value);

  std::map<std::string, RowsModel*, std::less<>> lists;
};

class PublishedModel : public ViewModel {
 public:
  /// Gives a context its `vm` and `act`. The result puts the model on the view's root once that is there.
  static std::function<void(const Element&)> MakeFor(QQmlContext& context, const Value& published);

  explicit PublishedModel(PublishedFields* fields) : fields(fields) {}
  void Publish(std::string_view name, const Value& value) override;
  void Complete() override;
  void PublishRow(std::string_view list, std::size_t place, const Value& row) override;
  void Handle(std::string_view action, std::function<void(const Value::List&)> handler) override;
  void TellVisit() override;

  void Act(const QString& action, const Value::List& arguments);

 private:
  PublishedFields* fields;
  std::map<std::string, std::function<void(const Value::List&)>, std::less<>> handlers;
};
