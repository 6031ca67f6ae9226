/*
 * Shows one memory with its picture, its texts and the way to its story. The same controller
 * serves a page, which can turn through an ordered list, and a window, which shows a single
 * memory. Both ways lead through ShowMemory, which sets `shown`; Turn and MoveToEpisode start from
 * that id.
 */
#include "game_ui/party_memory/memory_detail.h"

#include <algorithm>

#include "api/records/item.h"
#include "api/records/party.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/circular_data.h"
#include "game_ui/episode/episode.h"
#include "game_ui/kit/icon_types.h"
#include "game_ui/kit/notices.h"
#include "game_ui/page/page.h"
#include "game_ui/party_memory/memory_preview.h"
#include "game_ui/party_memory/party_memory_parts.h"
#include "game_ui/services/episode_service.h"

namespace {

/// The story that belongs to the memory, or the one that comes with it.
one<EpisodeMaster> OwnEpisode(const IMemoryDB& db, i64 memory) {
  return db.EpisodesMaster.First([&](auto& episode) { return *episode.MemoryMasterId == memory; });
}
// Looks for the package whose first reward is this memory, then for an episode outside any chapter
// that gives this package. The first matching package decides: if no episode gives it, the answer
// is false and no later package is tried.
bool ComesWithEpisode(const IMemoryDB& db, i64 memory) {
  for (auto package : db.RewardPackagesMaster) {
    auto reward = db.RewardsMaster.GetByRewardPackageMasterId[package->Id].First();
    if (reward->ThingType != ThingTypes::Memory || reward->ThingId != memory) continue;
    return bool(db.EpisodesMaster.First(
        [&](auto& episode) { return !episode.ChapterMasterId && *episode.RewardPackageMasterId == package->Id; }));
  }
  return false;
}

struct MemoryDetailModel {
  std::string Name, Description, Picture, RarityPicture;
  bool HasEpisode = false, CanTurn = false;
  FIELDS(Name, Description, Picture, RarityPicture, HasEpisode, CanTurn)
};

class MemoryDetailController : public PageController {
 public:
  void Show(MemoryDetailArgs& args) {
    // Keeps the address and not a copy, because Turn writes the memory last shown back into the
    // page's arguments. They must outlive this controller's use of them.
    kept = &args;
    order = args.OrderedMemoryMasterIds;
    Stand({.Music = music.GetHomeBgmArgs()});
    ShowPictureAlone(false);
    ShowMemory(args.SelectedMemoryMasterId, false);
  }
  void Show(const MemoryDetailWindowArgs& args) {
    // Set before ShowMemory, which reads it to leave the background alone. `order` stays empty
    // here, so CanTurn is false.
    isWindow = true;
    ShowMemory(args.MemoryMasterId, false);
  }

  /// To the memories after (1) and before (-1) this one, round and round.
  void Turn(int by) {
    auto* next = Neighbour(order, shown, by);
    if (!next) return;
    // Null in a window, which has no page arguments to update.
    if (kept) kept->SelectedMemoryMasterId = *next;
    // Keeps the tab of the preview, unlike the first showing, so the player can compare the same
    // tab from memory to memory.
    ShowMemory(*next, true);
  }
  void ShowPictureAlone(bool on) {
    using enum HeaderFlags;
    IsPictureAlone = on;
    // The picture alone goes with default header arguments, which name no title and no buttons.
    Stand({.Header = on ? HeaderArgs()
                        : HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                     .TitleText = "メモリー詳細",
                                     .GameGuideType = GameGuideTypes::Memory}});
  }
  Task<> MoveToEpisode() {
    if (!Model->HasEpisode) co_return toast.ThrowWarning("閲覧できるエピソードがありません");
    // HasEpisode is true in two cases. A memory with a story of its own goes straight to the first
    // scene; one that comes with an episode opens the library with the memory's name.
    if (auto episode = OwnEpisode(db, shown)) {
      co_await episodes.MoveToFirstScene(episode->Id);
    } else {
      auto library = std::make_shared<EpisodeLibraryArgs>(EpisodeLibraryArgs{.MemoryName = Model->Name});
      co_await MoveTo(navigator, std::move(library));
    }
  }
  void CloseWindow() { Close(); }

  Property<MemoryDetailModel> Model;
  Property<bool> IsPictureAlone;
  MemoryPreview Preview;
  FIELDS(Model, IsPictureAlone, Preview)
  ACTIONS(MoveToEpisode, CloseWindow)
  CHANGES(Turn, ShowPictureAlone)

 private:
  void ShowMemory(i64 masterId, bool keepTab) {
    shown = masterId;
    auto master = ref<MemoryMaster>(masterId).Find();
    // Built whole and assigned once, so the view never sees the name of one memory with the
    // picture of another. CanTurn needs at least two memories in the order.
    Model = MemoryDetailModel{.Name = master->Name,
                              .Description = master->Description,
                              .Picture = AcquireMemoryBackgroundKey(master->AssetId),
                              .RarityPicture = AcquireRarityHorizontalTextureKey(EnumToAssetId::From(master->Rarity)),
                              .HasEpisode = OwnEpisode(db, masterId) || ComesWithEpisode(db, masterId),
                              .CanTurn = order.size() > 1};
    Preview.Show(masterId, keepTab);
    // Only the page sets the scenery; a window leaves that of the page behind it.
    if (!isWindow) Stand({.Background = Scenery(Model->Picture)});
  }

  IEpisodeService& episodes = Given();

  // Not owned, and null while this is a window.
  MemoryDetailArgs* kept{};
  bool isWindow = false;
  i64 shown{};
  std::vector<i64> order;
};

}  // namespace

void RegisterMemoryDetail(Scope& root) {
  // The type of the arguments picks the Show that runs, so one controller can be registered as
  // both page and window.
  AddPage<MemoryDetailController, MemoryDetailArgs>(root, "game_ui/party_memory/MemoryDetail.qml");
  AddWindow<MemoryDetailController, MemoryDetailWindowArgs>(root, "game_ui/party_memory/MemoryDetailWindow.qml");
}
