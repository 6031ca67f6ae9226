/*
 * Shows rewards grouped in titled rows, each with icons and illustrations, and tells the view at
 * which row to open. Show copies the arguments into one model, and the two actions open the
 * details of the icon or illustration at a given row and place.
 */
#include <algorithm>

#include "engine/templates.h"
#include "game_ui/reward/reward.h"
#include "game_ui/reward/reward_parts.h"
#include "ui_framework/views.h"

namespace {

struct TitledRewardCellArgs {
  std::string TitleText;
  std::optional<std::string> MarkedText;
  std::vector<IconArgs> RewardItems, Illust300x188s;
  FIELDS(TitleText, MarkedText, RewardItems, Illust300x188s)
};

struct TitledRewardWindowViewModel {
  std::string Message;
  std::vector<TitledRewardCellArgs> Rewards;
  std::size_t ScrollTo{};
  FIELDS(Message, Rewards, ScrollTo)
};

class TitledRewardWindowController : public ModalController<> {
 public:
  void Show(const TitledRewardWindowArgs& args) {
    jumpFrom = args.JumpFrom;
    TitledRewardWindowViewModel model{.Message = args.Message};
    for (auto& row : args.Rewards) {
      // Illustrations alone don't keep a row.
      if (row.RewardItems.empty()) continue;
      model.Rewards.push_back({row.Title, row.MarkedText, row.RewardItems, row.Illust300x188s});
    }
    auto marked =
        std::ranges::find_if(model.Rewards, [](auto& row) { return row.MarkedText && !row.MarkedText->empty(); });
    // Counted among the rows that are left: if the first of three is dropped and the third is
    // marked, this is 1. Without a mark it stays 0.
    if (marked != model.Rewards.end()) model.ScrollTo = static_cast<std::size_t>(marked - model.Rewards.begin());
    Frame = ClosingFrame(args.Title);
    Model = std::move(model);
  }

  Task<> SelectItem(std::size_t row, std::size_t icon) { return Open(row, &TitledRewardCellArgs::RewardItems, icon); }
  Task<> SelectIllust(std::size_t row, std::size_t icon) {
    return Open(row, &TitledRewardCellArgs::Illust300x188s, icon);
  }

  Property<TitledRewardWindowViewModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, SelectItem, SelectIllust)

 private:
  // The pointer to member lets one check serve both lists. The row is tested first, as the second
  // test already reads it. Inside this class the name hides the free Open.
  Task<> Open(std::size_t row, std::vector<IconArgs> TitledRewardCellArgs::* icons, std::size_t icon) {
    if (row >= Model->Rewards.size() || icon >= (Model->Rewards[row].*icons).size()) co_return;
    co_await details.OpenDetailWindow((Model->Rewards[row].*icons)[icon], {.JumpFrom = jumpFrom});
  }

  IIconDetailNavigator& details = Given();
  JumpTypes jumpFrom{};
};

}  // namespace

void RegisterTitledReward(Scope& root) {
  AddWindow<TitledRewardWindowController, TitledRewardWindowArgs>(root, "game_ui/reward/TitledRewardWindow.qml");
}

Task<> OpenTitledRewardWindow(IGameNavigator& navigator, TitledRewardWindowArgs args) {
  return Open(navigator, std::move(args));
}
