#include "standin/answers/answers.h"

namespace standin {

void AddAllAnswers(Routes& routes, const Switches& set) {
  for (auto add :
       {AddPlainAnswers, AddAccountAnswers, AddCharacterAnswers, AddCircleAnswers, AddCircleBattleAnswers,
        AddDebugAnswers, AddFriendAnswers, AddHomeAnswers, AddItemAnswers, AddMazeAnswers, AddPartyAnswers,
        AddQuestAnswers, AddRankingAnswers, AddRewardAnswers, AddSchoolAnswers, AddShopAnswers, AddStoryAnswers}) {
    add(routes);
  }
  AddGachaAnswers(routes, set);
}

}  // namespace standin
