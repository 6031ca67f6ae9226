#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <utility>

#include "base/fields.h"

class QJsonObject;
class QString;

namespace standin {

/// The platform's store: sells everything to everybody, and tells a purchase again until it has been confirmed. Whoever
/// has missed its answer recalls the order, and hears what it has sold by it, or that it never will.
class Till {
 public:
  /// `what` is "start", "buy", "recall" or "confirm". None for everything else.
  std::optional<QJsonObject> Answer(const QString& what, const QJsonObject& question);
  /// Whether a receipt is one of its own.
  static bool IsGenuine(const std::string& receipt, const std::string& signature);

  struct Sale {
    std::string Buyer, Product, Order;  // the buyer's own number
    FIELDS(Buyer, Product, Order)
    bool operator==(const Sale&) const = default;
  };
  std::map<std::string, Sale> Open;  // by transaction
  static std::string ReceiptOf(const std::string& transaction, const Sale& sale) {
    return transaction + " " + sale.Product;
  }

  int failNext = -1;  // the reason with which the next purchase fails

 private:
  std::set<std::pair<std::string, std::string>> recalled;  // buyers and their orders
};

}  // namespace standin
