/*
 * Supplies the fixed names and descriptions of things that have no item row, chosen by their type.
 */
#include "game_ui/services/extra_item.h"

ExtraItemDefinition ExtraItemDefinition::Of(ExtraItemTypes type) {
  using enum ExtraItemTypes;
  switch (type) {
    case Money: return {"資金", "キャラクターの強化や交換所などで使用できるお金。"};
    case Gem:
    case PaidGem: return {"ジェム", "ガチャや交換所などで使用できる通貨。"};
    case Exp: return {"指揮官経験値", "指揮官ランクを上げる経験値。"};
    case MissionPoint: return {"ミッションポイント", "一定数溜めるとミッションの報酬を取得できる。"};
    case Ore: return {"鉱石", "メイズ内部で通貨として流通している鉱石。"};
    case CircleExp: return {"サークル経験値", "サークルランクを上げる経験値。"};
    case Trophy: return {"称号", "称号"};
    case LocationUnlockPoint: return {"解放ポイント", "章を解放するのに必要なポイント"};
    case ThumbnailFrame: return {"フレーム", "プロフィールアイコンで使用できるフレーム"};
    // None, Relic, TypeEquipment, MazeBonus and RelicCategory end up here and get two empty
    // strings, not null pointers.
    default: return {};
  }
}
