#include "standin/till.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonObject>
#include <QUuid>
#include <utility>

namespace standin {

namespace {

QString Signed(const QString& receipt) {
  return QCryptographicHash::hash("till " + receipt.toUtf8(), QCryptographicHash::Sha256).toHex();
}

QJsonObject Purchase(const std::string& transaction, const Till::Sale& sale) {
  auto id = QString::fromStdString(transaction), product = QString::fromStdString(sale.Product);
  auto receipt = id + " " + product;
  return {{"productId", product}, {"transactionId", id}, {"receipt", receipt}, {"signature", Signed(receipt)}};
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
  if (what == "buy") {
    if (auto reason = std::exchange(failNext, -1); reason >= 0) return QJsonObject{{"failure", reason}};
    auto transaction = QUuid::createUuid().toString(QUuid::Id128).toStdString();
    return Purchase(transaction, Open[transaction] = {textOf("openId"), textOf("productId")});
  }
  if (what == "confirm") {
    Open.erase(textOf("transactionId"));
    return QJsonObject();
  }
  return std::nullopt;
}

}  // namespace standin
