#pragma once

#include <QAbstractListModel>
#include <QQmlContext>
#include <QQmlPropertyMap>
#include <functional>
#include <map>

#include "engine/view_model.h"

/// A published list. Each row is one value, `row` in a delegate; rows that change keep their cells and the position.
class RowsModel : public QAbstractListModel {
  Q_OBJECT
  Q_PROPERTY(int count READ Count NOTIFY countChanged)
 public:
  explicit RowsModel(QObject* parent) : QAbstractListModel(parent) {}

  int rowCount(const QModelIndex& parent = {}) const override { return parent.isValid() ? 0 : Count(); }
  QVariant data(const QModelIndex& index, int) const override { return get(index.row()); }
  QHash<int, QByteArray> roleNames() const override { return {{Qt::UserRole, "row"}}; }
  int Count() const { return static_cast<int>(rows.size()); }
  Q_INVOKABLE QVariant get(int place) const { return rows.value(place); }

  void Replace(QVariantList next);
  void ReplaceRow(int place, QVariant row);

 signals:
  void countChanged();

 private:
  QVariantList rows;
};

class PublishedModel : public ViewModel {
 public:
  /// Gives a context its `vm` and `act`. The result puts the model on the view's root once that is there.
  static std::function<void(const Element&)> MakeFor(QQmlContext& context);

  explicit PublishedModel(QQmlPropertyMap* map) : map(map) {}
  void Publish(std::string_view name, const Value& value) override;
  void PublishRow(std::string_view list, std::size_t place, const Value& row) override;
  void Handle(std::string_view action, std::function<void(const Value::List&)> handler) override;

  void Act(const QString& action, const Value::List& arguments);

 private:
  /// Lists keep their row model for as long as the view lives; lists within rows are plain arrays.
  QVariant Published(const std::string& path, const Value& value);

  QQmlPropertyMap* map;
  std::map<std::string, RowsModel*, std::less<>> lists;
  std::map<std::string, std::function<void(const Value::List&)>, std::less<>> handlers;
};
