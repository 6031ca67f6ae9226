#include "game_ui/circle_battle/season_problem.h"

#include "base/words.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/home/home.h"
#include "game_ui/kit/text_modal.h"
#include "ui_framework/open.h"

namespace {

constexpr Words<SeasonProblems> Texts{{{SeasonProblems::OutOfPeriod, "サークル制圧戦は開催期間外です"},
                                       {SeasonProblems::NotJoinCircle, "サークルに参加していません"},
                                       {SeasonProblems::NotBattleResult, "サークル制圧戦の結果が取得できませんでした"},
                                       {SeasonProblems::InvalidMasterData, "マスターデータが無効です"}}};

}  // namespace

Task<> TellAndGoHome(IGameNavigator& navigator, SeasonProblems problem, bool announcesHome) {
  if (announcesHome) co_await Tell(navigator, Texts(problem) + "\nホームへ移動します", "確認", "OK");
  else co_await Tell(navigator, Texts(problem));
  MoveToHome(navigator).Forget();  // it outlasts the page that asks for it
}

Task<bool> CanFight(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker) {
  return IsQuestStillOpen(navigator, functionBlocker, IFunctionBlocker::FeatureMaintenanceScopes::CircleBattle);
}

Task<> MoveToCircleBattleLocation(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker) {
  if (co_await CanFight(navigator, functionBlocker)) co_await MoveTo(navigator, CircleBattleLocationArgs{});
}
