/*
 * Holds the four windows of the level link: two for amplification, one that registers or removes a
 * character and one that selects a character. Each closes with true only after the server has
 * accepted the request, or, for the selection, after the registration on top of it has ended so;
 * the opener reloads on that answer. Press closes with false for the other buttons and leaves Ok
 * to an action of its own, which can await the server. If a request fails, the window stays open.
 */
#include "game_ui/level_link/level_link_windows.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "ui_framework/views.h"

namespace {

class StartAmplificationController : public ModalController<bool> {
  IApiClient& api = Given();
  IToastComponent& toast = Given();

 public:
  void Show() {
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "オーバーリミット",
                           .OkButton = ModalFrameArgs::CustomButton{"増幅を開始"}};
  }
  void Press(ModalFrameButtonTypes button) {
    // Closing on Ok here would answer false before StartAmplification has heard from the server.
    if (button != ModalFrameButtonTypes::Ok) Close(false);
  }
  Task<> StartAmplification() {
    // The page reloads its tables' view on true, so it may only be sent once the lock has been
    // accepted.
    if (!HasFailed(toast, co_await api(PostApiCharacterLevelLinksLock))) Close(true);
  }
  ACTIONS_OF(ModalController, StartAmplification)
};

struct AmplificationModel {
  std::string BeforeLevel, AfterLevel;
  std::vector<CurrencyCard> Costs;
  // Worked out when the window is shown; AmplifyLevel refuses by this value and doesn't count
  // again.
  bool Shortage = false;
  FIELDS(BeforeLevel, AfterLevel, Costs, Shortage)
};

class AmplificationController : public ModalController<bool> {
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  bool Show(const LevelLinkAmplificationArgs&) {
    Frame = QuestionFrame();
    auto link = db.LevelLinks.First();
    auto price = PriceOfAmplification(db, *link);
    // Without a price there is no step to offer, so the model isn't filled and the caller gets
    // false.
    if (!price) return false;
    // One step is one level: a MaxLevel of 100 is shown as 100 and 101.
    Model = AmplificationModel{.BeforeLevel = ToUiString(link->MaxLevel),
                               .AfterLevel = ToUiString(link->MaxLevel + 1),
                               .Costs = CardsOf(db, *price),
                               .Shortage = !CanPay(db, price)};
    return true;
  }
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) Close(false);
  }
  Task<> AmplifyLevel() {
    // A shortage is told before anything is sent, and the window stays open with its costs in
    // view.
    if (Model->Shortage) co_return toast.ThrowWarning("素材が足りません");
    if (!HasFailed(toast, co_await api(PostApiCharacterLevelLinkUnlock))) Close(true);
  }

  Property<AmplificationModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, AmplifyLevel)
};

struct RegistrationModel {
  IconArgs Before, After;
  std::string ConfirmationText;
  FIELDS(Before, After, ConfirmationText)
};

// Serves both directions, registering and removing, with the same two icons in opposite order.
class RegistrationController : public ModalController<bool> {
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const LevelLinkRegistrationArgs& args) {
    // Kept for RegisterOrUnregister, which runs when the player confirms and needs the position
    // and the direction.
    wanted = args;
    Frame = QuestionFrame();
    auto student = db.Characters[args.CharacterId];
    auto alone = IconOf(*student, student->Level, student->CharacterRarity);
    // Linking raises the level shown but never lowers it: with a linked level of 100, 80 becomes
    // 100 and 120 stays.
    auto linked = IconOf(*student, std::max(student->Level, args.LinkedLevel), student->CharacterRarity, true);
    // Removal goes from the linked icon to the character alone, registration the other way.
    Model = args.Unlink
                ? RegistrationModel{linked, alone,
                                    "レベルリンクからキャラを解除しますか？\nキャラクターレベルがもとに戻ります。\n" +
                                        Colored(UiColor::RedRyb, "※24時間の冷却期間後にキャラを再設定できます")}
                : RegistrationModel{alone, linked,
                                    "選択したキャラクターを登録しますか？\n既定のレベルまでレベルリンクされます"};
  }
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) Close(false);
  }
  Task<> RegisterOrUnregister() {
    // A removal is named by its position alone; a registration needs the character as well.
    auto answer = co_await (wanted.Unlink ? api(PostApiCharacterLevelLinksRemove, wanted.Position)
                                          : api(PostApiCharacterLevelLinksSet, wanted.Position, wanted.CharacterId));
    if (!HasFailed(toast, answer)) Close(true);
  }

  Property<RegistrationModel> Model;
  FIELDS_OF(ModalController, Model)
  ACTIONS_OF(ModalController, RegisterOrUnregister)

 private:
  LevelLinkRegistrationArgs wanted;
};

class SelectionController : public ModalController<bool> {
  IGameNavigator& navigator = Given();
  ILevelLinkService& levelLink = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  SelectionController() {
    // A change in the bar builds the list again with the same candidates and the same selection.
    Bar.Changed.Subscribe(disposables, [this] { Refresh(); });
  }
  void Show(const LevelLinkSelectionArgs& args) {
    wanted = args;
    Frame = QuestionFrame("レベルリンク選択", "選択");
    // A selection left from an earlier showing holds only if that character is offered again. 0
    // means that nobody is selected.
    if (std::ranges::find(wanted.CharacterIds, selected) == wanted.CharacterIds.end()) selected = 0;
    // Restored before Refresh, since the list is passed through the bar.
    Bar.Restore();
    Refresh();
  }
  void SelectCharacter(std::size_t index) {
    // An index beyond the list that is shown now is ignored.
    if (index >= Candidates->size()) return;
    // The index belongs to the sorted and filtered list, so the id is read from there and not from
    // wanted.CharacterIds, whose order can differ.
    selected = Candidates->at(index).Id;
    // Builds the icons again, which moves the selection mark to the new one.
    Refresh();
  }
  void Press(ModalFrameButtonTypes button) {
    if (button != ModalFrameButtonTypes::Ok) Close(false);
  }
  Task<> Confirm() {
    if (!selected) co_return toast.ThrowWarning("キャラクターが選択されていません");
    LevelLinkRegistrationArgs question{
        .CharacterId = selected, .Position = wanted.Position, .LinkedLevel = wanted.LinkedLevel};
    // The question opens above this window, which stays: after a refusal the player is back at the
    // list and can choose somebody else.
    if (co_await Open(navigator, std::move(question), IGameNavigator::DoNotCloseExisting)) Close(true);
  }

  SortFilterBarOf<CharacterSortFilterModel> Bar{CharacterSortFilter, CharacterBar(), Given(), Given()};
  Property<std::vector<IconArgs>> Candidates;
  Property<bool> CanDecide;
  FIELDS_OF(ModalController, Bar, Candidates, CanDecide)
  ACTIONS_OF(ModalController, SelectCharacter, Confirm)

 private:
  void Refresh() {
    auto levels = levelLink.RetrieveStatuses();
    std::vector<CharacterSortFilterModel> rows;
    for (auto id : wanted.CharacterIds) {
      auto student = db.Characters[id];
      auto& level = levels[id];
      // Rows are sorted and filtered by the level that the link service gives, while the icons
      // below show the character's own level.
      rows.emplace_back(*student, level.Level, level.Type != LevelLinkTypes::None);
    }
    std::vector<IconArgs> icons;
    for (auto& row : Bar.Acquire(std::move(rows))) {
      auto student = db.Characters[row.Id];
      auto icon = IconOf(*student, student->Level, student->CharacterRarity);
      // The mark is found by id, so it follows the character when the order changes.
      if (row.Id == selected) icon.OverlayArgs.Flags = IconOverlayFlags::Select;
      icons.push_back(std::move(icon));
    }
    Candidates = std::move(icons);
    CanDecide = selected != 0;
  }

  LevelLinkSelectionArgs wanted;
  i64 selected{};
};

}  // namespace

// Ties each controller to the arguments that open it and to its QML file, so a new window needs a
// line here too.
void RegisterLevelLinkWindows(Scope& root) {
  AddWindow<StartAmplificationController, LevelLinkStartAmplificationArgs>(
      root, "game_ui/level_link/LevelLinkAmplificationConfirmationWindow.qml");
  AddWindow<AmplificationController, LevelLinkAmplificationArgs>(root,
                                                                 "game_ui/level_link/LevelLinkAmplificationWindow.qml");
  AddWindow<RegistrationController, LevelLinkRegistrationArgs>(
      root, "game_ui/level_link/LevelLinkCharacterRegistrationWindow.qml");
  AddWindow<SelectionController, LevelLinkSelectionArgs>(root,
                                                         "game_ui/level_link/LevelLinkCharacterSelectionWindow.qml");
}
