/*
 * Shows rewards as a grid of named icons, either received or still to be won.
 * RewardModalWindowController takes the first list that isn't empty, turns it into icons with
 * RewardsOf, and adds a message and, if paid gems were received, a card with their count.
 * PointRewardWindowController shows a list of RewardMasters alone. Both fill the Model of
 * RewardListController, and RegisterReward registers them along with the other reward windows.
 */
#include "game_ui/reward/reward.h"

#include <algorithm>

#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "engine/templates.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/reward/reward_parts.h"
#include "game_ui/services/price.h"
#include "ui_framework/views.h"

namespace {

// GrantedThing gives the different kinds of records one Type and one Quantity, so a single
// template serves both lists of received things.
template <class Things>
i64 PaidGemsIn(const Things& things) {
  i64 sum = 0;
  for (auto& thing : things) {
    GrantedThing granted(*thing);
    if (granted.Type == ThingTypes::PaidGem) sum += granted.Quantity;
  }
  return sum;
}

template <class Things>
std::vector<RewardViewModel> RewardsOf(const IIconArgsFromThing& icons, const Things& things) {
  std::vector<RewardViewModel> rewards;
  for (auto& thing : things) {
    auto icon = icons.From(*thing);
    rewards.push_back({std::move(icon.Args), std::move(icon.Name)});
  }
  return rewards;
}

/// What the player's bag had no room for has gone to the presents.
std::string MessageOf(const RewardModalWindowArgs& args) {
  auto message = args.Message.value_or("以下の報酬を獲得しました");
  // One thing sent to the inbox is enough for the extra line. If the caller's message is empty,
  // that line stands alone, without a line break before it.
  if (std::ranges::none_of(args.ReceivedThings, [](auto& thing) { return thing->SentInbox; })) return message;
  return message + (message.empty() ? "" : "\n") + "持ちきれない分は、プレゼントBOXに届きます";
}

class RewardModalWindowController : public RewardListController {
 public:
  void Show(const RewardModalWindowArgs& args) {
    jumpFrom = args.From;
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = args.Title.value_or("確認"),
                           .OkButton = ModalFrameArgs::CustomButton{"OK"}};
    Model = RewardModalWindowViewModel{.Message = MessageOf(args),
                                       .PaidGem = PaidGemCard(args),
                                       .Rewards = !args.ReceivedThings.empty() ? RewardsOf(icons, args.ReceivedThings)
                                                  : !args.MazeReceivedThings.empty()
                                                      ? RewardsOf(icons, args.MazeReceivedThings)
                                                      : RewardsOf(icons, args.RewardMasters)};
  }

 private:
  /// The server's answer has put what was received into the store already. What can only be won isn't there yet.
  std::optional<CurrencyCard> PaidGemCard(const RewardModalWindowArgs& args) const {
    auto received = PaidGemsIn(args.ReceivedThings) + PaidGemsIn(args.MazeReceivedThings);
    if (received <= 0) return std::nullopt;
    auto held = PaidGemsOf(db);
    // The store holds the new count, so the old one is worked back: 500 now with 120 received
    // gives 380 before.
    return CardOf({"有償", AcquireGemIconKey(), held - received, held}, true);
  }

  IMemoryDB& db = Given();
  IIconArgsFromThing& icons = Given();
};

class PointRewardWindowController : public RewardListController {
  IIconArgsFromThing& icons = Given();

 public:
  void Show(const PointRewardWindowArgs& args) {
    Frame = ClosingFrame("");
    Model = RewardModalWindowViewModel{.Rewards = RewardsOf(icons, args.RewardMasters)};
  }
};

}  // namespace

void RegisterReward(Scope& root) {
  RegisterTitledReward(root);
  RegisterPresentDetail(root);
  // One QML file serves both windows, since their controllers share Model and SelectReward; a
  // change to RewardModalWindowViewModel reaches both.
  constexpr auto File = "game_ui/reward/RewardModalWindow.qml";
  AddWindow<RewardModalWindowController, RewardModalWindowArgs>(root, File);
  AddWindow<PointRewardWindowController, PointRewardWindowArgs>(root, File);
}
