#include "standin/till.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QUuid>
#include <utility>

namespace standin {

namespace {

QString Signed(const QString& receipt) {
  return QCryptographicHash::hash("till " + receipt.toUtf8(), QCryptographicHash::Sha256).toHex();
}

}  // namespace

bool Till::IsGenuine(const std::string& receipt, const std::string& signature) {
  return Signed(QString::fromStdString(receipt)).toStdString() == signature;
}

std::optional<QJsonObject> Till::Answer(const QString& what, const QJsonObject& question) {
  auto buyer = question["openId"].toString();
  if (what == "start") {
    QJsonArray mine;
    for (auto& [transaction, sold] : open) {
      if (sold.buyer == buyer) mine.append(sold.purchase);
    }
    return QJsonObject{{"viewerId", buyer}, {"open", mine}};
  }
  if (what == "buy") {
    if (auto reason = std::exchange(failNext, -1); reason >= 0) return QJsonObject{{"failure", reason}};
    auto transaction = QUuid::createUuid().toString(QUuid::Id128);
    auto receipt = transaction + " " + question["productId"].toString();
    QJsonObject purchase{{"productId", question["productId"]},
                         {"transactionId", transaction},
                         {"receipt", receipt},
                         {"signature", Signed(receipt)}};
    open[transaction] = {buyer, purchase};
    return purchase;
  }
  if (what == "confirm") {
    open.erase(question["transactionId"].toString());
    return QJsonObject();
  }
  return std::nullopt;
}

}  // namespace standin
