#include "standin/everyone.h"

#include "api/records/all.h"

namespace standin {

void Everyone::Forget(const std::string& userCode) {
  Players.erase(userCode);
  for (auto& [code, other] : Players) {
    auto& notes = other.Remember();
    std::erase(notes.Friends, userCode), std::erase(notes.RequestsSent, userCode);
    std::erase(notes.Blocked, userCode);
  }
  for (auto& [code, circle] : Circles) {
    std::erase_if(circle.Members, [&](auto& member) { return member.UserCode == userCode; });
    std::erase(circle.Requests, userCode), circle.Invited.erase(userCode);
  }
  std::erase_if(Circles, [](auto& circle) { return circle.second.Members.empty(); });
}

Transaction::~Transaction() {
  for (auto& [code, player] : everyone.Players) isKept ? player.Keep() : player.TakeBack();
  if (!isKept) everyone.Circles = std::move(circles);
}

}  // namespace standin
