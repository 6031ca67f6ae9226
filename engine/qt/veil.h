#pragma once

#include <QQuickItem>

/// Lies between a window and what stands behind it. What is behind is drawn anew only while somebody plays.
class VeilItem : public QQuickItem {
  Q_OBJECT

 public:
  explicit VeilItem(QQuickItem* parent = nullptr);
  ~VeilItem() override;
};

/// Whether an item behind a veil rests just now.
bool RestsBehindVeil(const QQuickItem* item);
