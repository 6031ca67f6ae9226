#include "standin/answers/answers.h"

namespace standin {

void AddAllAnswers(Routes& routes, const Switches& set, const Till& till) {
  for (auto add : {AddPlainAnswers, AddAccountAnswers, AddCharacterAnswers, AddCircleAnswers, AddCircleBattleAnswers,
                   AddDebugAnswers, AddFriendAnswers, AddHomeAnswers, AddItemAnswers, AddMazeAnswers, AddPartyAnswers,
                   AddQuestAnswers, AddRankingAnswers, AddRewardAnswers, AddSchoolAnswers, AddStoryAnswers}) {
    add(routes);
  }
  AddGachaAnswers(routes, set);
  AddShopAnswers(routes, till);
}

}  // namespace standin
