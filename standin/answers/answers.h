#pragma once

#include "standin/routes.h"
#include "standin/switches.h"

struct GachaDetailMaster;

namespace standin {

class Till;

// What the server does, by subject. Each adds its operations; a later one replaces a plain answer.

void AddPlainAnswers(Routes& routes);
void AddAccountAnswers(Routes& routes);  // the player and their profile
void AddCharacterAnswers(Routes& routes);
void AddCircleAnswers(Routes& routes);
void AddCircleBattleAnswers(Routes& routes);
void AddDebugAnswers(Routes& routes);  // what development servers offer
void AddFriendAnswers(Routes& routes);
void AddGachaAnswers(Routes& routes, const Switches& set);
void AddHomeAnswers(Routes& routes);  // the home screen, news, and what opens
void AddItemAnswers(Routes& routes);  // exchanging and using things
void AddMazeAnswers(Routes& routes);
void AddPartyAnswers(Routes& routes);
void AddQuestAnswers(Routes& routes);
void AddRankingAnswers(Routes& routes);
void AddRewardAnswers(Routes& routes);  // missions, presents and login bonuses
void AddSchoolAnswers(Routes& routes);  // work, volunteers, meetings and the school's levels
void AddShopAnswers(Routes& routes, const Till& till);
void AddStoryAnswers(Routes& routes);

/// The switches and the store must live as long as the routes.
void AddAllAnswers(Routes& routes, const Switches& set, const Till& till);

/// What operations answer that only say whether they are done.
inline one<BooleanResult> Done(bool isSuccess = true) { return BooleanResult{isSuccess}; }

/// Why a draw cannot be made just now. One that was paid for in the store is made all the same.
std::optional<Refusal> ObstacleTo(Call& call, const GachaDetailMaster& draw);

}  // namespace standin
