/*
 * Signs accounts in and turns tokens back into user codes. Sessions are keyed by the SHA-256 of
 * the token, so a lookup hashes what it is given first. A new sign-in marks the account's former
 * sessions instead of erasing them, which lets IsReplaced tell them from unknown tokens until the
 * mark has aged out.
 */
#include "standin/sessions.h"

#include <QCryptographicHash>
#include <QUuid>

namespace standin {

namespace {

constexpr std::int64_t Remembered = 24 * 3600;  // for how long a device is told that another one plays

std::string Hash(const std::string& token) {
  return QCryptographicHash::hash(QByteArray::fromStdString(token), QCryptographicHash::Sha256).toHex().toStdString();
}

}  // namespace

std::string AccountOf(std::string_view name) {
  return QCryptographicHash::hash({name.data(), static_cast<qsizetype>(name.size())}, QCryptographicHash::Md5)
      .toHex()
      .left(9)
      .toUpper()
      .toStdString();
}

std::string Sessions::Open(const std::string& account, const std::string& userCode, Instant now) {
  auto time = now.UnixSeconds();
  for (auto& [token, session] : All) {
    if (session.Account == account && !session.ReplacedAt) session.ReplacedAt = time;
  }
  // This sweeps the sessions of all accounts at each sign-in. One replaced at 1000 stays up to
  // 87400 and goes at a later sign-in; one with ReplacedAt 0 stays.
  std::erase_if(
      All, [&](auto& session) { return session.second.ReplacedAt && session.second.ReplacedAt + Remembered < time; });
  auto token = QUuid::createUuid().toString(QUuid::Id128).toStdString();
  All[Hash(token)] = {account, userCode};
  return token;
}

std::string Sessions::UserOf(const std::string& token) const {
  auto session = All.find(Hash(token));
  return session == All.end() || session->second.ReplacedAt ? "" : session->second.UserCode;
}

bool Sessions::IsReplaced(const std::string& token) const {
  auto session = All.find(Hash(token));
  return session != All.end() && session->second.ReplacedAt;
}

void Sessions::Forget(const std::string& userCode) {
  std::erase_if(All, [&](auto& session) { return session.second.UserCode == userCode; });
}

}  // namespace standin
