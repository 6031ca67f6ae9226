/*
 * Offers the worlds of the master data as buttons in a multiple-choice window and turns the
 * pressed one into a WorldViewModel.
 */
#include "game_ui/title/world.h"

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_modal.h"

WorldViewModel WorldOf(const IMemoryDB& db, std::int64_t worldMasterId) {
  auto world = db.WorldsMaster[worldMasterId];
  return {world->Id, world->Name};
}

Task<WorldViewModel> ChooseWorld(IGameNavigator& navigator, IMemoryDB& db, IToastComponent& toast,
                                 WorldViewModel selected) {
  auto args = std::make_shared<MultipleChoicesArgs>();
  args->Title = "ワールド選択";
  for (auto world : db.WorldsMaster) {
    // The id doubles as the button's value, so it has to fit an int.
    args->ButtonArgs.push_back({static_cast<int>(world->Id), std::string(world->Name)});
  }
  int chosen = co_await OpenMultipleChoisesWindow(navigator, args);
  // A negative answer means no choice: the old world stays, without a toast.
  if (chosen < 0) co_return selected;
  auto world = WorldOf(db, chosen);
  toast.ThrowMessage("【" + world.Name + "】を選択しました");
  co_return world;
}
