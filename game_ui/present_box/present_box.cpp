/*
 * Lists the presents waiting for the player and, on a second tab, those already taken, and lets
 * the player take one or all of them. Refresh rebuilds the tabs and the whole list from the stored
 * records; it runs when a tab is picked and after each request to the server, before the outcome
 * is shown. The rows the view sends back are places in Model, whose cells carry the id of the
 * present. The chosen tab is also written into the page's arguments, which must outlive their use
 * here.
 */
#include "game_ui/present_box/present_box.h"

#include <algorithm>

#include <fmt/core.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "api/records/inbox.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/page/page.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/notifications_broker.h"

namespace {

// Id is left out of the fields for the view; it leads from a row back to the stored present.
struct PresentBoxListCell {
  i64 Id{};
  IconArgs Icon;
  std::string Message, DateText, RemainingTimeText;
  bool IsReceived = false;
  FIELDS(Icon, Message, DateText, RemainingTimeText, IsReceived)
};

struct PresentBoxViewModel {
  bool IsHistory = false;
  std::vector<PresentBoxListCell> Cells;
  std::string CautionText;
  FIELDS(IsHistory, Cells, CautionText)
};

struct PresentBoxCategory {
  std::string Text, Icon, Badge;
  FIELDS(Text, Icon, Badge)
};

std::string RemainingText(Instant::Duration span) {
  // Part hours are dropped and time already past counts as 0. So 23 hours 59 minutes read 23時間, 24
  // hours read 1日0時間, and 50 hours read 2日2時間.
  auto hours = std::max<i64>(std::chrono::floor<std::chrono::hours>(span).count(), 0);
  return hours < 24 ? fmt::format("{}時間", hours) : fmt::format("{}日{}時間", hours / 24, hours % 24);
}

/// Everything that is in it.
std::vector<GrantedThing> ThingsIn(const IMemoryDB& db, const Inbox& present) {
  std::vector<GrantedThing> things;
  if (present.InboxMasterId) {
    for (auto& thing : db.InboxThingsMaster.GetByInboxMasterId[*present.InboxMasterId]) things.push_back(*thing);
  }
  if (present.ThingType && *present.ThingType != ThingTypes::Unknown) {
    things.emplace_back(*present.ThingType, present.Quantity ? *present.Quantity : 0, present.ThingId);
  }
  return things;
}

// The present's own text goes before the text of its set, and that before a message named
// directly. With neither text nor set, InboxMessageMasterId has to be filled.
std::string MessageOf(const Inbox& present) {
  if (!present.Message.empty()) return std::string(present.Message);
  return std::string(present.InboxMasterId ? present.InboxMasterId->InboxMessageMasterId->Message
                                           : present.InboxMessageMasterId->Message);
}

class PresentBoxController : public PageController {
  IApiClient& api = Given();
  IAdjustedTime& time = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  IRewardService& rewards = Given();

 public:
  // The values are the places of the tabs in Categories, as Pick receives a plain number: 0 for
  // presents, 1 for the history. Reordering one means reordering the other.
  enum PresentBoxCategoryTypes { Presents, History };

  void Show(PresentBoxArgs& args) {
    using enum HeaderFlags;
    // Has to be set before Pick, which writes the tab through this pointer.
    kept = &args;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "プレゼントBOX",
                                .AtPresent = FooterButtonFlags::Home,
                                .EnabelButtonAtPresent = true,
                                .ContentAtPresent = ContentButtonFlags::Present,
                                .GameGuideType = GameGuideTypes::Present}});
    Pick(args.IsHistory ? History : Presents);
  }
  void Pick(int category) {
    Current = category;
    kept->IsHistory = category == History;
    Refresh();
  }

  Task<> Receive(std::size_t row) {
    if (row >= Model->Cells.size() || Model->Cells[row].IsReceived) co_return;
    // Held until the coroutine ends, so notifications stay paused while the reward is on show as
    // well.
    auto quiet = notifications.Pause();
    auto received = co_await api(PostApiInboxesReceivePost, Model->Cells[row].Id);
    Refresh();
    co_await ShowReceived(received);
  }
  Task<> ReceiveAll() {
    if (Current.Value() != Presents) co_return;
    if (Model->Cells.empty()) co_return toast.ThrowWarning("受け取り可能なプレゼントがありません");
    // The same request as for a single present, but without an id.
    auto received = co_await api(PostApiInboxesReceivePost);
    Refresh();
    co_await ShowReceived(received);
  }
  Task<> OpenDetailWindow(std::size_t row) {
    if (row >= Model->Cells.size()) co_return;
    // Looked up again by id, since the record may have gone since the list was drawn; in that case
    // nothing opens.
    auto present = db.Inboxes[Model->Cells[row].Id];
    std::vector<IconArgs> inside;
    if (present) {
      for (auto& thing : ThingsIn(db, *present)) inside.push_back({.MainArgs = icons.From(thing).Args.MainArgs});
    }
    if (inside.size() == 1) co_await details.OpenDetailWindow(inside.front());
    if (inside.size() > 1) co_await OpenPresentDetailWindow(navigator, {std::move(inside)});
  }

  Property<std::vector<PresentBoxCategory>> Categories;
  Property<int> Current;
  Property<PresentBoxViewModel> Model;
  FIELDS(Categories, Current, Model)
  ACTIONS(Pick, Receive, ReceiveAll, OpenDetailWindow)

 private:
  PresentBoxArgs* kept{};

  Task<> ShowReceived(const Result<list<one<ReceivedThing>>>& received) {
    // An error the player has already been told of gets no second message. Other failures, and a
    // success that brought nothing, end in the warning below.
    if (!received && received.Error().IsTold()) co_return;
    if (!received || received->empty()) co_return toast.ThrowWarning("プレゼントの受け取りに失敗しました");
    co_await rewards.NavigateReward({{.ReceivedThings = *received}});
  }

  void Refresh() {
    // Needed on the history tab too, because the mark on the first tab depends on it.
    auto presents = Waiting();
    Categories = {{"プレゼント", "gift", presents.empty() ? "" : "!"}, {"受取履歴", "notebook", ""}};
    bool isHistory = Current.Value() == History;
    if (isHistory) presents = Received();
    PresentBoxViewModel model{.IsHistory = isHistory,
                              .CautionText = isHistory
                                                 ? "※受取履歴は200件を超えると古い順から削除されます。"
                                                 : "※保管期限は30日です。期限切れになったプレゼントは削除されます。"};
    for (auto& present : presents) model.Cells.push_back(CellOf(*present));
    Model = std::move(model);
  }
  std::vector<one<Inbox>> Waiting() const {
    std::vector<one<Inbox>> waiting;
    for (const auto& present : db.Inboxes) {
      // A present that runs out at this very moment still counts. The test is made when the list
      // is rebuilt, so one that expires while on show stays there until the next Refresh.
      if (!present->ReceivedAt && present->ExpiredAt >= time.Now()) waiting.push_back(present);
    }
    // Latest first; presents sent at the same moment keep the order of the records.
    std::ranges::stable_sort(waiting, std::ranges::greater(), [](auto& present) { return present->SentAt; });
    return waiting;
  }
  std::vector<one<Inbox>> Received() const {
    constexpr std::size_t MaxHistoryNumber = 200;
    std::vector<one<Inbox>> received;
    for (const auto& present : db.Inboxes) {
      if (present->ReceivedAt) received.push_back(present);
    }
    std::ranges::stable_sort(received, std::ranges::greater(), [](auto& present) { return *present->ReceivedAt; });
    // Cut only after sorting, so the oldest go: of 230 received presents the latest 200 remain.
    if (received.size() > MaxHistoryNumber) received.resize(MaxHistoryNumber);
    return received;
  }
  PresentBoxListCell CellOf(const Inbox& present) const {
    auto things = ThingsIn(db, present);
    return {.Id = present.Id,
            .Icon = things.empty() ? IconArgs() : IconArgs{.MainArgs = icons.From(things.front()).Args.MainArgs},
            .Message = MessageOf(present),
            .DateText = present.ReceivedAt ? "受取日：" + ToGameDay(*present.ReceivedAt)
                                           : "配布日：" + ToGameDay(present.SentAt),
            .RemainingTimeText = present.ReceivedAt ? "" : RemainingText(present.ExpiredAt - time.Now()),
            .IsReceived = bool(present.ReceivedAt)};
  }
};

}  // namespace

void RegisterPresentBox(Scope& root) {
  AddPage<PresentBoxController, PresentBoxArgs>(root, "game_ui/present_box/PresentBox.qml");
}
