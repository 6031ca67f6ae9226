#include "game_ui/services/maintenance_gate.h"

#include "base/words.h"
#include "game_ui/kit/text_modal.h"

using Scopes = IFunctionBlocker::FeatureMaintenanceScopes;

std::string GetFunctionMaintenanceMessage(Scopes functionScope) {
  static constexpr Words<Scopes> Names{{
                                           {Scopes::Gacha, "ガチャ"},
                                           {Scopes::Shop, "ショップ"},
                                           {Scopes::Exchange, "交換所"},
                                           {Scopes::Maze, "メイズ探索"},
                                           {Scopes::Simulation, "バトルシミュレート"},
                                           {Scopes::Tactics, "戦術演習"},
                                           {Scopes::CircleBattle, "サークル対抗制圧戦"},
                                           {Scopes::MgBattle, "MG公式戦"},
                                       },
                                       "この機能"};
  return "現在" + Names(functionScope) + "は、メンテナンス中になります。\n完了まで今しばらくお待ちください。";
}

Task<bool> ValidateMaintenance(IGameNavigator& navigator, const IFunctionBlocker& functionBlocker, Scopes functionScope,
                               std::string okButtonLabel) {
  if (!functionBlocker.IsUnderMaintenance(functionScope)) co_return true;
  ModalFrameArgs frame{.LocalizationTableTitleKey = "機能メンテナンス"};
  if (okButtonLabel.empty()) frame.CancelButton = {"閉じる"};
  else frame.OkButton = {std::move(okButtonLabel)};
  co_await OpenCustomTextModalWindow(
      navigator, std::make_shared<TextModalWindowArgs>(GetFunctionMaintenanceMessage(functionScope), std::move(frame)));
  co_return false;
}
