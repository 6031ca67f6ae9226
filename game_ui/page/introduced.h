#pragma once

#include <optional>

#include "game_ui/kit/notices.h"
#include "game_ui/page/arrival.h"
#include "game_ui/services/told_introductions.h"

/// A page that begins with a story, `Introduction()` of its controller, until that has been told. Nobody presses anything
/// there before:
///
///   struct SimulateComponent : Introduced<TellingPage, SimulateController, SimulateArgs> {
///     Task<> Tell() override {
///       if (co_await BeginsWithStory()) co_return;
template <template <class, class> class TPage, class TController, class TArgs>
class Introduced : public TPage<TController, TArgs> {
  using Page = TPage<TController, TArgs>;

 protected:
  /// False when there is none to tell, or it cannot be reached: the page goes on without it.
  Task<bool> BeginsWithStory() {
    auto story = DueStory();
    if (!story) co_return false;
    co_return co_await OnItsOwn(TellStory(*story, std::exchange(block, std::nullopt)));
  }

  Task<bool> ProcessOnCreate(std::shared_ptr<TArgs> args) override {
    return BlockAfter(Page::ProcessOnCreate(std::move(args)));
  }
  Task<bool> ProcessOnRestore(std::shared_ptr<TArgs> args) override {
    return BlockAfter(Page::ProcessOnRestore(std::move(args)));
  }
  Task<> ProcessOnComplete() override {
    co_await Page::ProcessOnComplete();
    block.reset();  // when something else is told first
  }
  Task<> ProcessOnSuspend() override {
    block.reset();
    return Page::ProcessOnSuspend();
  }

 private:
  using Block = std::optional<ITouchBlockComponent::Guard>;

  Task<bool> BlockAfter(Task<bool> arrival) {
    bool isReady = co_await std::move(arrival);
    if (isReady && DueStory()) block.emplace(touchBlock->Hold());
    co_return isReady;
  }
  opt<i64> DueStory() {
    opt<i64> story = this->GetController().Introduction();
    return story && introductions->IsTold(*story) ? opt<i64>() : story;
  }
  Task<bool> TellStory(i64 episode, [[maybe_unused]] Block held) { co_return co_await introductions->Tell(episode); }

  Use<ToldIntroductions> introductions;
  Use<ITouchBlockComponent> touchBlock;
  Block block;
};
