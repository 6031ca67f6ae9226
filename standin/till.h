#pragma once

#include <map>
#include <optional>
#include <string>

#include "base/fields.h"

class QJsonObject;
class QString;

namespace standin {

/// The platform's store: sells everything to everybody, and tells a purchase again until it has been confirmed.
class Till {
 public:
  /// `what` is "start", "buy" or "confirm". None for everything else.
  std::optional<QJsonObject> Answer(const QString& what, const QJsonObject& question);
  /// Whether a receipt is one of its own.
  static bool IsGenuine(const std::string& receipt, const std::string& signature);

  struct Sale {
    std::string Buyer, Product;
    FIELDS(Buyer, Product)
    bool operator==(const Sale&) const = default;
  };
  std::map<std::string, Sale> Open;  // by transaction

  int failNext = -1;  // the reason with which the next purchase fails
};

}  // namespace standin
