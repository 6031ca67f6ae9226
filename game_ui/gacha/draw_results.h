#pragma once

#include <utility>
#include <vector>

#include "api/records/gacha.h"
#include "game_ui/gacha_draw/draw_result.h"

class IGachaService;
class IMemoryDB;

/// Whom a draw features, and which of its cards could be nothing but one of the highest rarity, counted from 1.
struct ProbabilityInfo {
  std::vector<i64> PickUpCharacterMasterIds;
  std::vector<i32> SsrOnlyPrizeCounts;
};
ProbabilityInfo GenerateProbabilityInfo(const GachaLineup& lineup);

/// Makes ready to be shown what the server's answer to a draw brings.
class DrawResults {
  IMemoryDB& db = Given();
  IGachaService& gacha = Given();

 public:
  Task<DrawResult> Of(const GachaDetailMaster& detail, list<one<ReceivedThing>> things, GachaBackground background);

 private:
  Task<std::optional<DrawnStudent>> StudentOf(one<ReceivedThing> thing, GachaBackground background);
};
