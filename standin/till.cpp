#include "standin/till.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonObject>
#include <QUuid>
#include <algorithm>
#include <utility>

namespace standin {

namespace {

constexpr int Unavailable = 0;  // as the purchase library of the stores counts its reasons

QString Signed(const QString& receipt) {
  return QCryptographicHash::hash("till " + receipt.toUtf8(), QCryptographicHash::Sha256).toHex();
}

QJsonObject Purchase(const std::string& transaction, const Till::Sale& sale) {
  auto receipt = QString::fromStdString(Till::ReceiptOf(transaction, sale));
  return {{"productId", QString::fromStdString(sale.Product)},
          {"transactionId", QString::fromStdString(transaction)},
          {"receipt", receipt},
          {"signature", Signed(receipt)}};
}

}  // namespace

bool Till::IsGenuine(const std::string& receipt, const std::string& signature) {
  return Signed(QString::fromStdString(receipt)).toStdString() == signature;
}

std::optional<QJsonObject> Till::Answer(const QString& what, const QJsonObject& question) {
  auto textOf = [&](const char* name) { return question[name].toString().toStdString(); };
  if (what == "start") {
    QJsonArray mine;
    for (auto& [transaction, sale] : Open) {
      if (sale.Buyer == textOf("openId")) mine.append(Purchase(transaction, sale));
    }
    return QJsonObject{{"viewerId", question["openId"]}, {"open", mine}};
  }
  std::pair order(textOf("openId"), textOf("order"));
  if (what == "buy") {
    if (auto reason = std::exchange(failNext, -1); reason >= 0) return QJsonObject{{"failure", reason}};
    if (recalled.contains(order)) return QJsonObject{{"failure", Unavailable}};
    auto transaction = QUuid::createUuid().toString(QUuid::Id128).toStdString();
    return Purchase(transaction, Open[transaction] = {order.first, textOf("productId"), order.second});
  }
  if (what == "recall") {
    auto sold = std::ranges::find_if(
        Open, [&](auto& open) { return std::pair(open.second.Buyer, open.second.Order) == order; });
    if (sold != Open.end()) return Purchase(sold->first, sold->second);
    recalled.insert(order);
    return QJsonObject{{"failure", Unavailable}};
  }
  if (what == "confirm") {
    Open.erase(textOf("transactionId"));
    return QJsonObject();
  }
  return std::nullopt;
}

}  // namespace standin
