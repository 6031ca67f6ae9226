#include "standin/answers.h"

namespace standin {

void AddAllAnswers(Routes& routes) {
  for (auto add : {AddPlainAnswers, AddAccountAnswers, AddCharacterAnswers, AddCircleAnswers, AddFriendAnswers,
                   AddGachaAnswers, AddHomeAnswers, AddItemAnswers, AddMazeAnswers, AddPartyAnswers, AddQuestAnswers,
                   AddRankingAnswers, AddRewardAnswers, AddSchoolAnswers, AddShopAnswers, AddStoryAnswers}) {
    add(routes);
  }
}

}  // namespace standin
