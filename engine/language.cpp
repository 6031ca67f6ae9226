/*
 * Compares two UTF-8 texts by Japanese collation rules, so texts of different bytes may still come
 * out equivalent.
 */
#include "engine/language.h"

#include <QCollator>

std::weak_ordering CompareInLanguage(std::string_view a, std::string_view b) {
  static const QCollator order{QLocale(QLocale::Japanese)};
  auto text = [](std::string_view from) { return QString::fromUtf8(from.data(), static_cast<qsizetype>(from.size())); };
  return order.compare(text(a), text(b)) <=> 0;
}
