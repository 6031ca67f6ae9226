#pragma once

#include <string>
#include <utility>
#include <vector>

#include "standin/routes.h"

struct SurveyMaster;

namespace standin {

/// What the game opens in a browser: where subscriptions are sold, questions asked, and things told. Whoever is there has
/// no name, so the pages ask for it.
class Pages {
 public:
  using Query = std::vector<std::pair<std::string, std::string>>;

  Pages(const GameWorld& world, const Everyone& everyone, const std::string& folder)
      : world(world), everyone(everyone), folder(folder + "/pages/") {}

  /// None where there is no such page.
  std::optional<std::string> Show(const std::string& name, const Query& query) const;
  /// What has come of a form.
  std::string Tell(const std::string& message) const;
  /// Does what somebody has filled in.
  static void Submit(Call& call, const std::string& name, const Query& query);

 private:
  std::string Read(const std::string& name) const;
  std::string Players() const;

  const GameWorld& world;
  const Everyone& everyone;
  std::string folder;
};

/// What this player is still to be asked.
one<SurveyMaster> OpenSurvey(const Call& call);

/// Pages of the world's own are called by their paths until their server has an address.
void LocatePages(GameWorld& world, const std::string& server);

}  // namespace standin
