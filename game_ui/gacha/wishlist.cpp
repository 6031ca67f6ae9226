/*
 * Lets the player fill a gacha's wishlist, sixteen places with four for each attribute, and sends
 * it to the server. The first window keeps a working copy of the whole list. Choosing a place
 * there opens the second window for that attribute, and the four ids it returns are written over
 * the row. Nothing is sent until the first window is closed with Ok, and then only if the list is
 * complete and a row has changed. WishSlots carries the rule by which students enter and leave a
 * row.
 */
#include "game_ui/gacha/wishlist.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/goods.h"
#include "api/records/character.h"
#include "api/records/gacha.h"
#include "api/records/response.h"
#include "api/store/memory_db.h"
#include "assets/textures.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/gacha/offers.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/record_writes.h"
#include "ui_framework/views.h"

// With places {5, 0, 7, 0} and place 2 selected, choosing 9 gives {5, 9, 7, 0} and selects place
// 4. Choosing 5 after that gives {0, 9, 7, 0} and leaves place 4 selected. As a known id is taken
// out and not added, no student can stand in a row twice.
void WishSlots::Choose(i64 character) {
  auto& places = CharacterMasterIds;
  if (auto known = std::ranges::find(places, character); known != places.end()) return void(*known = 0);
  // Selected may hold a number that nobody has checked, so it is clamped to 1 to 4 before it
  // becomes an index.
  places[static_cast<std::size_t>(std::clamp(Selected, 1, 4) - 1)] = character;
  auto empty = std::ranges::find(places, 0);
  // In a full row the selection stays where it is, so the next student replaces the one just
  // placed.
  if (empty != places.end()) Selected = static_cast<i32>(empty - places.begin()) + 1;
}

namespace {

constexpr std::size_t Places = 4;

// An empty place and an id without a master record both become the plus icon.
IconArgs IconOf(const IMemoryDB& db, i64 character) {
  auto student = character ? db.CharactersMaster[character] : nullptr;
  if (!student) return {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Plus}};
  return IconWithoutRole(*student);
}

struct WishlistRow {
  std::string Attribute, Picture;
  std::vector<IconArgs> Icons;
  FIELDS(Attribute, Picture, Icons)
};

// ---- The whole list

class WishlistWindowController : public ModalController<bool> {
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  RecordWrites& writes = Given();

 public:
  Task<bool> Show(const WishlistWindowArgs& args) {
    if (!co_await writes.HaveArrived(toast)) co_return false;
    gacha = args.GachaMasterId;
    auto wish = db.GachaWishes.Naming(ref<GachaMaster>(gacha)).First();
    wishes = WishesOf(*wish);
    needsPostToUpdate = false;
    Frame = QuestionFrame("ウィッシュリスト");
    Refresh();
    co_return true;
  }
  // Row 2 and place 1 lead to the ids at 8 to 11, opened with slot 2, since slots count from 1.
  // The iterator is kept across the wait, so the list must not be resized or reassigned while the
  // second window is open.
  Task<> Choose(std::size_t row, std::size_t place) {
    if (row >= WishedAttributes.size() || place >= Places) co_return;
    auto first = wishes.begin() + static_cast<std::ptrdiff_t>(row * Places);
    auto chosen = co_await Open(navigator,
                                WishlistCharacterSelectWindowArgs{.GachaMasterId = gacha,
                                                                  .SlotPosition = static_cast<i32>(place) + 1,
                                                                  .Attribute = WishedAttributes[row],
                                                                  .CharacterMasterIds = {first, first + Places}},
                                IGameNavigator::DoNotCloseExisting);
    // Leaving the second window without Ok returns an empty vector, which the size check drops. An
    // unchanged row is dropped too, so that it causes no post.
    if (chosen.size() != Places || std::ranges::equal(chosen, std::span(first, Places))) co_return;
    std::ranges::copy(chosen, first);
    needsPostToUpdate = true;
    Refresh();
  }
  void Press(ModalFrameButtonTypes button) { tasks.Start(ProcessClose(button == ModalFrameButtonTypes::Ok)); }

  Property<std::vector<WishlistRow>> Rows;
  Property<bool> IsComplete, IsSaving;
  FIELDS_OF(ModalController, Rows, IsComplete, IsSaving)
  ACTIONS_OF(ModalController, Choose)

 private:
  void Refresh() {
    std::vector<WishlistRow> rows;
    for (std::size_t row = 0; row < WishedAttributes.size(); ++row) {
      auto attribute = WishedAttributes[row];
      WishlistRow next{TextDefinition::CharacterAttribute(attribute), LoadAttributeTexture(attribute), {}};
      for (std::size_t i = 0; i < Places; ++i) next.Icons.push_back(IconOf(db, wishes[row * Places + i]));
      rows.push_back(std::move(next));
    }
    Rows = std::move(rows);
    // Counted over all sixteen places, so one empty place in any row keeps the list incomplete.
    IsComplete = !std::ranges::count(wishes, 0);
  }

  // Without Ok the window closes with false and the edits are lost. With Ok an incomplete list
  // only brings a warning, and a failed save leaves the window open with the change still marked,
  // so Ok can be pressed again. A complete list that was not changed closes with true and sends
  // nothing.
  Task<> ProcessClose(bool ok) {
    // A press during a save is ignored, which keeps the same list from being posted twice.
    if (IsSaving.Value()) co_return;
    constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Gacha;
    if (!co_await IsStillOpen(navigator, functionBlocker, Scope, [this] { Close(false); })) co_return;
    if (!ok) co_return Close(false);
    if (!IsComplete.Value()) co_return toast.ThrowWarning("ウィッシュリストを全て設定してください");
    if (needsPostToUpdate && !co_await Save()) co_return;
    Close(true);
  }
  Task<bool> Save() {
    IsSaving = true;
    // The request holds its own copy of the gacha's id and of the wishes. They go out in the order
    // of WishedAttributes, so w[4] to w[7] belong to the second attribute; reordering that array
    // would send students under the wrong one.
    auto saved = co_await writes.Run([&api = api, gacha = gacha, w = wishes] {
      return api(PostApiGachasWishList, gacha,
                 WishListParameterPayload{w[0], w[1], w[2], w[3], w[4], w[5], w[6], w[7], w[8], w[9], w[10], w[11],
                                          w[12], w[13], w[14], w[15]});
    });
    IsSaving = false;
    co_return !HasFailed(toast, saved, "保存できませんでした");
  }

  i64 gacha{};
  std::vector<i64> wishes;  // four for each attribute, 0 for an empty place
  // Set by the first changed row and cleared only by Show, so changing a row and then changing it
  // back still posts.
  bool needsPostToUpdate = false;
};

// ---- The four of one attribute

class WishlistCharacterSelectWindowController : public ModalController<std::vector<i64>> {
  IMemoryDB& db = Given();

 public:
  void Show(const WishlistCharacterSelectWindowArgs& args) {
    // Assigning the whole struct also empties the four places, so ids missing from the arguments
    // stay 0.
    slots = {.Selected = args.SlotPosition};
    for (std::size_t i = 0; i < Places && i < args.CharacterMasterIds.size(); ++i) {
      slots.CharacterMasterIds[i] = args.CharacterMasterIds[i];
    }
    auto label = TextDefinition::CharacterAttribute(args.Attribute);
    Frame = QuestionFrame(label + "ウィッシュリスト");
    HeadText = label + "属性のキャラクターを選択してください";
    candidates = CandidatesOf(args);
    Refresh();
  }
  void SelectSlot(std::size_t place) {
    slots.Selected = static_cast<i32>(place) + 1;
    Refresh();
  }
  void SelectCharacter(std::size_t row) {
    if (row >= candidates.size()) return;
    slots.Choose(candidates[row]);
    Refresh();
  }
  void Press(ModalFrameButtonTypes button) {
    auto& chosen = slots.CharacterMasterIds;
    // Ok returns all four places, with 0 for those still empty; whether the list is complete is
    // asked only in the first window.
    Close(button == ModalFrameButtonTypes::Ok ? std::vector<i64>(chosen.begin(), chosen.end()) : std::vector<i64>());
  }

  Property<std::string> HeadText;
  Property<std::vector<IconArgs>> Slots, Characters;
  FIELDS_OF(ModalController, HeadText, Slots, Characters)
  ACTIONS_OF(ModalController, SelectSlot, SelectCharacter)

 private:
  /// Each once, in the order in which the draws of this gacha name them.
  std::vector<i64> CandidatesOf(const WishlistCharacterSelectWindowArgs& args) const {
    std::vector<i64> found;
    auto add = [&](const list<one<GachaLineupBoxThing>>& things) {
      for (auto& thing : things) {
        if (!thing->CanSelectWish || std::ranges::count(found, thing->ThingId)) continue;
        if (db.CharactersMaster[thing->ThingId]->Attribute == args.Attribute) found.push_back(thing->ThingId);
      }
    };
    for (auto& detail : db.GachaDetailsMaster.GetByGachaMasterId[args.GachaMasterId]) {
      for (auto& box : db.GachaLineups.GetByGachaDetailMasterId[detail->Id]->Boxes) {
        // Pickups are added before the other things of the same box, so they stand ahead of them
        // in the list. A student named in both keeps the earlier place.
        add(box->PickupThingProbabilities);
        add(box->ThingProbabilities);
      }
    }
    return found;
  }
  void Refresh() {
    std::vector<IconArgs> places, students;
    for (std::size_t i = 0; i < Places; ++i) {
      auto icon = IconOf(db, slots.CharacterMasterIds[i]);
      // The icon's id is the place counted from 1, which makes it comparable with Selected.
      icon.Id = static_cast<i64>(i) + 1;
      if (slots.Selected == icon.Id) icon.OverlayArgs.Flags = IconOverlayFlags::Select;
      places.push_back(std::move(icon));
    }
    for (auto id : candidates) {
      auto icon = IconOf(db, id);
      if (db.Characters.Naming(ref<CharacterMaster>(id)).empty()) {
        // This needs an icon that holds a character. Candidates have a master record, since their
        // attribute was read from it, so IconOf does not give them the plus icon.
        std::get<IconCharacterArgs>(icon.MainArgs).TasukiType = IconPartTasukiTypes::Unowned;
      }
      // Students already in the row stay in the list, greyed, because pressing one again is how
      // she is taken out.
      if (std::ranges::count(slots.CharacterMasterIds, id)) {
        icon.OverlayArgs = {.Flags = IconOverlayFlags::Edit | IconOverlayFlags::GrayOut, .Text = "選択中"};
      }
      students.push_back(std::move(icon));
    }
    Slots = std::move(places);
    Characters = std::move(students);
  }

  WishSlots slots;
  std::vector<i64> candidates;
};

}  // namespace

void RegisterWishlist(Scope& root) {
  AddWindow<WishlistWindowController, WishlistWindowArgs>(root, "game_ui/gacha/WishlistWindow.qml", {3});
  AddWindow<WishlistCharacterSelectWindowController, WishlistCharacterSelectWindowArgs>(
      root, "game_ui/gacha/WishlistCharacterSelectWindow.qml",
      {.GachaMasterId = 3, .SlotPosition = 1, .Attribute = CharacterAttributes::Cute});
}
