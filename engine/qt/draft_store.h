/*
 * Gives templates the words held under a name, empty when there are none, until the callback of
 * SamePlayer::WhenOver clears them all.
 */
#pragma once

#include <QHash>
#include <QObject>

#include "base/same.h"

/// What `engine/drafts.h` keeps.
class DraftStore : public QObject {
  Q_OBJECT

 public:
  Q_INVOKABLE QString of(const QString& name) const { return drafts.value(name); }
  Q_INVOKABLE void keep(const QString& name, const QString& words);

 private:
  QHash<QString, QString> drafts;
  CompositeDisposable forgetting = SamePlayer::WhenOver([this] { drafts.clear(); });
};
