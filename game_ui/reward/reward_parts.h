/*
 * Holds what the reward windows share: a model of message, paid gems and named icons, and a base
 * controller that opens the details of a chosen icon. A derived controller fills Model in its
 * Show, and sets jumpFrom if the details are to know where they were opened from.
 */
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game_ui/icons/icon_args.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/currency_card.h"
#include "game_ui/kit/modal_controller.h"

class Scope;

struct RewardViewModel {
  IconArgs Icon;
  std::string Name;
  FIELDS(Icon, Name)
};

struct RewardModalWindowViewModel {
  std::string Message;
  std::optional<CurrencyCard> PaidGem;  // when there are paid gems among the things
  std::vector<RewardViewModel> Rewards;
  FIELDS(Message, PaidGem, Rewards)
};

/// Icons in a grid, each of which tells about its thing.
class RewardListController : public ModalController<> {
 public:
  Task<> SelectReward(std::size_t reward) {
    // An index past the end does nothing, nor does a choice made before Model is filled.
    if (reward >= Model->Rewards.size()) co_return;
    co_await details.OpenDetailWindow(Model->Rewards[reward].Icon, {.JumpFrom = jumpFrom});
  }

  Property<RewardModalWindowViewModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, SelectReward)

 protected:
  JumpTypes jumpFrom{};

 private:
  IIconDetailNavigator& details = Given();
};

void RegisterTitledReward(Scope& root);
void RegisterPresentDetail(Scope& root);
