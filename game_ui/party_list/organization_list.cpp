/*
 * Lists parties that can be copied and asks before each copy. The list holds either the player's
 * saved parties, read from the store again at each Refresh, or parties that cleared a quest,
 * fetched once in Show. Save copies the present party into a listed one and Load does the reverse;
 * both check for a refusal, ask, write through PartyWriter and then refresh. `current` is a
 * snapshot of the present party, so it has to be read again whenever a copy may have changed it.
 */
#include "game_ui/party_list/organization_list.h"

#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/character.h"
#include "api/endpoints/quest.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/party/party_windows.h"
#include "game_ui/party/party_writer.h"
#include "game_ui/party_list/party_list.h"
#include "game_ui/services/record_writes.h"
#include "ui_framework/published_list.h"
#include "ui_framework/views.h"

namespace {

// ---- The questions before something is copied

struct PartySaveConfirmationArgs {
  static constexpr auto Window = "GameUi/PartySaveConfirmationWindow";
  using Result = bool;
  // The order matters: the cells are shown in it, and the controller marks the first as the
  // current party.
  ListedParty Before, After;
};
struct PartyLoadConfirmationArgs {
  static constexpr auto Window = "GameUi/PartyLoadConfirmationWindow";
  using Result = bool;
  ListedParty Party;
};

// What both questions share. The derived controllers only choose the words and the parties. The
// parties are kept beside their cells, because a cell doesn't hold the master ids that the buff
// window needs.
class PartyConfirmationController : public ModalController<bool> {
 public:
  // Every button but Ok answers false, and the caller then copies nothing.
  void Press(ModalFrameButtonTypes button) { Close(button == ModalFrameButtonTypes::Ok); }
  Task<> OpenBuffDetail(std::size_t place) {
    // The place comes from the view, so one beyond the list is ignored.
    if (place < parties.size()) co_await windows.OpenBuffDetail(CharacterMasterIdsOf(parties[place].Characters), false);
  }
  Property<std::string> Question;
  Property<std::vector<PartyCellView>> Parties;
  FIELDS_OF(ModalController, Question, Parties)
  ACTIONS_OF(ModalController, OpenBuffDetail)

 protected:
  void Ask(std::string title, std::string okText, std::string question, std::vector<ListedParty> shown) {
    Frame = QuestionFrame(std::move(title), std::move(okText));
    Question = std::move(question);
    parties = std::move(shown);
    std::vector<PartyCellView> cells;
    // The last argument greys out what the player doesn't own, since the copy will leave those
    // places empty.
    for (auto& party : parties) cells.push_back(CellOf(db, strength, party, true));
    Parties = std::move(cells);
  }

 private:
  IMemoryDB& db = Given();
  PartyStrength& strength = Given();
  PartyWindows& windows = Given();
  std::vector<ListedParty> parties;
};

struct PartySaveConfirmationController : PartyConfirmationController {
  void Show(const PartySaveConfirmationArgs& args) {
    Ask("編成保存", "決定", "表示中PTを「" + args.After.Name.Escaped() + "」に保存します", {args.Before, args.After});
    Parties.Update([](auto& cells) { cells.front().IsCurrent = true; });
  }
};
struct PartyLoadConfirmationController : PartyConfirmationController {
  void Show(const PartyLoadConfirmationArgs& args) { Ask("呼び出し", "呼び出し", "", {args.Party}); }
};

// ---- The list

class OrganizationListWindowController : public ModalController<> {
 public:
  Task<bool> Show(OrganizationListWindowArgs& next) {
    // Waits before anything is read, so that the snapshot below includes edits still on their way.
    // If they don't arrive, Show answers false and sets nothing up.
    if (!co_await writes.HaveArrived(toast)) co_return false;
    args = next;
    bool isSaved = args.Type == OrganizationViewTypes::SavedParty;
    Frame = ClosingFrame(isSaved ? "編成一覧" : "クリア編成一覧");
    // Has to be set before Refresh, which reads it to decide whether the list comes from the
    // store.
    IsSaved = isSaved;
    current = PartyOf(strength, args.CurrentPartyId);
    // Without a quest this stays false. With a quest that has a trial party, LoadRefusal turns
    // down every listed party.
    hasTrialParty = args.QuestMasterId && ref<QuestMaster>(*args.QuestMasterId)->TrialPartyMasterId;
    // A failed fetch doesn't keep the window shut: it opens with an empty list and IsLost set.
    if (!isSaved) co_await FetchCleared();
    Refresh();
    co_return true;
  }

  Task<> Rename(i64 id, std::string name) {
    auto* party = At(id);
    // An unchanged name or one of nothing but space ends here without a word, and no request is
    // made.
    if (!party || name == party->Name.Raw() || Trimmed(name).empty()) co_return;
    if (PlayerText(name).IsBlank()) co_return toast.ThrowWarning(RefusalOfBlank(PlayerText(name), ""));
    auto renamed = co_await api(PostApiPartyName, id, name);
    // Comes before the check for failure, so the list follows the store in both cases. It replaces
    // the parties, so the pointer from At must not be used after this.
    Refresh();
    if (HasFailed(toast, renamed, "編成名を変更できませんでした")) co_return;  // the player's words stay
    toast.ThrowMessage("編成名を変更しました");
  }
  /// The present party into a saved one.
  Task<> Save(i64 id) {
    auto* found = At(id);
    if (!found) co_return;
    // A copy, because the pointer from At leads into `parties`, which may be replaced while the
    // question is open.
    auto target = *found;
    if (auto no = SaveRefusal(current); !no.empty()) co_return toast.ThrowWarning(no);
    if (!co_await Open(navigator, PartySaveConfirmationArgs{current, target}, IGameNavigator::DoNotCloseExisting))
      co_return;
    (void)co_await Copy(target.Id, current);
    Refresh();
  }
  /// A listed party into the present one.
  Task<> Load(i64 id) {
    auto* found = At(id);
    if (!found) co_return;
    auto source = *found;
    // The same test that set CanLoad, made again here to get the words for the warning.
    auto no = LoadRefusal(db, source, args.SpecifiedAttribute, hasTrialParty);
    if (!no.empty()) co_return toast.ThrowWarning(no);
    if (!co_await Open(navigator, PartyLoadConfirmationArgs{source}, IGameNavigator::DoNotCloseExisting)) co_return;
    bool isLoaded = co_await Copy(current.Id, source);
    // Read again even after a failure, as the characters may have been saved without the memories.
    // It precedes Refresh, which derives CanSave from it.
    current = PartyOf(strength, current.Id);
    Refresh();
    // Called only when both halves were saved.
    if (isLoaded && args.OnLoaded) args.OnLoaded();
  }
  Task<> OpenProfile(i64 id) {
    if (auto* party = At(id)) co_await windows.OpenProfile(party->UserCode);
  }
  Task<> OpenBuffDetail(i64 id) {
    if (auto* party = At(id)) co_await windows.OpenBuffDetail(CharacterMasterIdsOf(party->Characters), false);
  }

  Property<bool> IsSaved;
  Property<bool> IsLost;  // those of others could not be loaded
  PublishedList<PartyCellView> Parties;
  FIELDS_OF(ModalController, IsSaved, IsLost, Parties)
  ACTIONS_OF(ModalController, Save, Load, OpenProfile, OpenBuffDetail)
  WRITES(Rename)

 private:
  Task<> FetchCleared() {
    // Emptied first, so that a failure leaves no parties of an earlier fetch behind.
    parties.clear();
    auto cleared = co_await api(GetApiQuestClearParties, *args.QuestMasterId);
    IsLost = !cleared;
    if (HasFailed(toast, cleared)) co_return;
    // The id is the place in the list, counted from 1: the first party is added while the size is
    // 0 and gets 1. It is no id of a `Party` row, so it serves At but must never be the target of
    // a copy.
    for (auto& result : *cleared) parties.push_back(ClearedParty(*result, i64(parties.size()) + 1));
  }
  /// It can fail halfway, with the characters saved and the memories not: what is shown follows the store either way.
  Task<bool> Copy(i64 target, const ListedParty& source) {
    // The source names masters, while the writer needs rows of the player. They are looked up at
    // the moment of copying, after the question has been answered.
    return writer.Copy(target, OwnCharacters(db, source.Characters),
                       OwnMemories(db, source.MemoryMasterIds, unlockFunctions));
  }
  void Refresh() {
    // Cleared parties are not fetched again; only their cells are rebuilt.
    if (IsSaved.Value()) parties = SavedParties(db, strength);
    std::vector<PartyCellView> cells;
    for (auto& party : parties) {
      auto& cell = cells.emplace_back(CellOf(db, strength, party));
      // Starts as the raw name, the form that Rename compares with, so handing it back unchanged
      // does nothing.
      cell.TypedName = party.Name.Raw();
      // Depends on the present party alone and is thus the same in every cell, while CanLoad
      // depends on the listed one.
      cell.CanSave = SaveRefusal(current).empty();
      cell.CanLoad = LoadRefusal(db, party, args.SpecifiedAttribute, hasTrialParty).empty();
    }
    Parties = std::move(cells);
  }
  // Null for an unknown id. The pointer holds only until `parties` is next changed.
  const ListedParty* At(i64 id) const {
    auto found = std::ranges::find(parties, id, &ListedParty::Id);
    return found == parties.end() ? nullptr : &*found;
  }

  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IUnlockFunctionService& unlockFunctions = Given();
  PartyStrength& strength = Given();
  PartyWriter& writer = Given();
  RecordWrites& writes = Given();
  PartyWindows& windows = Given();

  OrganizationListWindowArgs args;
  ListedParty current;
  std::vector<ListedParty> parties;
  bool hasTrialParty = false;
};

}  // namespace

void RegisterPartyList(Scope& root) {
  AddWindow<OrganizationListWindowController, OrganizationListWindowArgs>(
      root, "game_ui/party_list/OrganizationListWindow.qml");
  // Both questions share one QML file. They are registered apart because each has its own
  // arguments and controller.
  AddWindow<PartySaveConfirmationController, PartySaveConfirmationArgs>(
      root, "game_ui/party_list/PartyConfirmationWindow.qml");
  AddWindow<PartyLoadConfirmationController, PartyLoadConfirmationArgs>(
      root, "game_ui/party_list/PartyConfirmationWindow.qml");
}
