/*
 * Leads a player without a circle to one: by invitation, recommendation, search or founding. Show
 * decides from the server's status between a single tab for an open request and three tabs for
 * looking around, then loads what they need into View, which the page reads. Requests to join and
 * their withdrawal run through CircleOperations and end in Changed, through which the owner learns
 * that the status may have moved. KeepTabIn must be called before Show, and Changed must be set
 * before an action can finish. The name of the circle last asked is kept on the device, so that a
 * refusal can be told later.
 */
#include "game_ui/circle/circle_recruiting.h"

#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/drafts.h"
#include "engine/preferences.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/badge_service.h"

using enum CircleCategoryTypes;

namespace {

constexpr auto MustWait = "脱退後、24時間サークルの設立・加入ができません";
// Drafts are stored under these keys, so a changed key no longer finds what was typed before.
constexpr auto NameDraft = "NewCircle/Name", IntroductionDraft = "NewCircle/Introduction";
// Told both when the list already shows a full circle and when the server finds it full.
constexpr auto IsFullText = "メンバー数が上限に達しているため、参加できません";

const char* NameOf(CircleCategoryTypes type) {
  return type == Recommendation ? "おすすめ" : type == Invitation ? "勧誘" : type == Establishment ? "設立" : "申請中";
}

bool HasAsked(CircleCurrentStatuses status) { return status == CircleCurrentStatuses::Pending; }

// Operations compare plain numbers, because each request has its own status enumeration.
template <class T>
constexpr i32 Number(T status) {
  return static_cast<i32>(status);
}

}  // namespace

// The player's code is part of the key, so accounts on one device don't share a remembered circle.
// The user record must be loaded by then.
std::string AskedCircle::Key() const { return "AskedCircle/" + std::string(db.Users.First()->Code); }
PlayerText AskedCircle::Name() const { return PlayerText(Preferences::Get(Key())); }
void AskedCircle::Remember(const PlayerText& name) {
  if (name.Empty()) Preferences::Remove(Key());
  else Preferences::Set(Key(), name.Raw());
}

Task<> CircleRecruiting::Show(const CircleCurrentStatusResult& status) {
  // Set before anything else, because the tabs and each circle cell copy it when they are built.
  isWaiting = status.Status == CircleCurrentStatuses::WaitingPeriod;
  if (status.Status == CircleCurrentStatuses::Pending) {
    ShowTabs({Pending});
    co_return co_await ShowPending(std::string(status.CircleCode));
  }
  // A name still remembered while no request is pending means that the request ended without the
  // player joining or taking it back. It is read before it is forgotten, so that it is reported
  // once.
  refusedBy = asked.Name();
  asked.Forget();
  // The tabs must exist before the invitations arrive, since LoadInvitations puts its badge on
  // them.
  ShowTabs({Recommendation, Invitation, Establishment});
  co_await WhenAll(LoadInvitations(), LoadRecommendations());
  // An icon id of zero means that the form was never begun. Otherwise it stays as the player left
  // it.
  if (!emblem.CircleThumbnailIconMasterId) BeginForm();
  View.Update([](auto& view) { view.SearchText = "", view.CanRefresh = true; });
}

void CircleRecruiting::ShowTabs(std::vector<CircleCategoryTypes> types) {
  View.Update([&](auto& view) {
    view.Tabs.clear();
    for (auto type : types) {
      std::string name = NameOf(type);
      if (type == Establishment && isWaiting) name = Colored(UiColor::WildBlueYonder, name);
      view.Tabs.push_back({type, std::move(name)});
    }
    // The kept tab is used only if it exists and is not the barred founding tab. With kept at 2,
    // both the single pending tab and a waiting player get tab 0. The kept value itself is not
    // changed, so it counts again later.
    bool isOpen = *kept < std::ssize(types) && !(isWaiting && types[std::size_t(*kept)] == Establishment);
    view.Current = isOpen ? *kept : 0;
    view.Category = types[std::size_t(view.Current)];
  });
}

void CircleRecruiting::SelectCategoryType(int tab) {
  // The index is checked against the tabs now shown, so that the kept value is always one that
  // existed.
  if (tab < 0 || tab >= std::ssize(View->Tabs)) return;
  auto type = View->Tabs[std::size_t(tab)].Type;
  if (type == Establishment && isWaiting) return toast.ThrowWarning(MustWait);
  *kept = tab;
  View.Update([&](auto& view) { view.Current = tab, view.Category = type; });
}

// ---- The circles that the player can join

std::vector<CircleCell> CircleRecruiting::CellsOf(const list<one<CircleResult>>& circles, bool isInvitation) const {
  std::vector<CircleCell> cells;
  for (auto& circle : circles) {
    if (!circle) continue;
    auto cell = CellOf(db, *circle);
    cell.IsInvate = isInvitation;
    cell.WaitingPeriod = isWaiting;
    cells.push_back(std::move(cell));
  }
  return cells;
}

// The pointer leads into View and is good only until these lists are replaced, so callers must
// take what they need from it before they wait for anything.
const CircleCell* CircleRecruiting::Find(const std::string& circleCode) const {
  for (auto* list : {&View->Recommendations, &View->Invitations}) {
    auto found = std::ranges::find(*list, circleCode, &CircleCell::CircleCode);
    if (found != list->end()) return &*found;
  }
  return nullptr;
}

Task<> CircleRecruiting::LoadInvitations() {
  auto circles = co_await api(GetApiCircleInvitations);
  // Without an answer the badge elsewhere keeps its last state, while the list and the tab's own
  // mark are emptied.
  if (circles) badges.UpdateReceivedCircleInvitation(!circles->empty());
  View.Update([&](auto& view) {
    view.AreInvitationsLost = !circles;
    view.Invitations = circles ? CellsOf(*circles, true) : std::vector<CircleCell>();
    for (auto& tab : view.Tabs) {
      if (tab.Type == Invitation) tab.Badge = view.Invitations.empty() ? "" : "!";
    }
  });
}

Task<> CircleRecruiting::LoadRecommendations() {
  auto circles = co_await api(GetApiCircleRecommendations);
  // Kept apart from View, because a search replaces the list shown there and clearing the search
  // brings this one back.
  recommended = circles ? CellsOf(*circles) : std::vector<CircleCell>();
  View.Update([&](auto& view) {
    view.AreRecommendationsLost = !circles;
    view.Recommendations = recommended;
  });
}

Task<> CircleRecruiting::RefreshRecommendation() {
  if (!View->CanRefresh) co_return toast.ThrowWarning("連続して更新はできません");
  // Stopped first, so that a late search result does not replace the fresh list.
  searching.Stop();
  co_await LoadRecommendations();
  View.Update([](auto& view) { view.SearchText = ""; });
  // Not awaited: the action ends here while the pause runs on and blocks further refreshes.
  cooling.Run([this] { return CoolDown(); }).Forget();
}

Task<> CircleRecruiting::CoolDown() {
  View.Update([](auto& view) { view.CanRefresh = false; });
  co_await Delay(GameConst::CircleRecommendationRefreshCoolTimeSeconds, TimeKind::Unscaled);
  View.Update([](auto& view) { view.CanRefresh = true; });
}

Task<> CircleRecruiting::SearchCircle(std::string circleCode) {
  View.Update([&](auto& view) { view.SearchText = circleCode; });
  // The explicit object parameter copies the captures into the coroutine, so they outlive the
  // lambda. The field keeps the text as typed, but " AB12 " is searched as "AB12". A failure or an
  // unknown code leaves the list as it was.
  co_await searching.Run([this, code = std::string(Trimmed(circleCode))](this auto) -> Task<> {
    if (code.empty()) co_return View.Update([&](auto& view) { view.Recommendations = recommended; });
    auto circle = co_await api(GetApiCircleSearch, code);
    if (HasFailed(toast, circle)) co_return;
    if (!*circle) co_return toast.ThrowWarning("該当のサークルが存在しません");
    View.Update([&](auto& view) { view.Recommendations = CellsOf({*circle}); });
  });
}

Task<> CircleRecruiting::OpenInformation(std::string circleCode) {
  if (auto* cell = Find(circleCode))
    co_await Open(navigator, CircleInformationWindowArgs{.Information = cell->Information, .DisableEdit = true});
}

// ---- Joining

Task<> CircleRecruiting::AskToJoin(std::string circleCode) {
  using enum CircleJoinRequestResultStatuses;
  // May be null when the code is in neither list; then the server alone decides whether the circle
  // is full.
  auto* cell = Find(circleCode);
  // Requested has no text, so it counts as done without a word. There is no question either, so
  // the call follows directly once no refusal holds.
  auto status = co_await operations.Do({.Refusals = {{isWaiting, MustWait}, {cell && cell->IsFull(), IsFullText}},
                                        .Failed = "申請できませんでした",
                                        .Outcomes = {{Number(Requested)},
                                                     {Number(AlreadyRequested), "すでに申請しています"},
                                                     {Number(Full), IsFullText},
                                                     {Number(NotFound), "サークルが存在しません"}},
                                        .IsThere = [](auto now) { return HasAsked(now) || IsMember(now); }},
                                       [&] { return api(PostApiCircleJoinRequest, circleCode); });
  // A refusal on this side gives no status, which equals neither value, so nothing is reloaded.
  if (status == Number(Joined) || status == Number(Requested)) co_await Changed();
}

Task<> CircleRecruiting::CancelJoinRequest() {
  constexpr auto AlreadyJoined = Number(CircleCancelJoinRequestResultStatuses::AlreadyJoined);
  auto answer = co_await operations.Do(
      {.Title = "申請中の取消",
       .Question = "申請を取り消すと、新たに\nサークルの参加、申請ができます。\n現在の申請を解除しますか？",
       .Done = "申請を取り消しました",
       .Failed = "申請を取り消せませんでした",
       .Outcomes = {{AlreadyJoined, "すでに申請が受理されて\nサークルに所属しています。", true}},
       .IsThere = [](auto now) { return !HasAsked(now) && !IsMember(now); }},
      [this] { return api(PostApiCircleCancelJoinRequest); });
  // Forgotten before Changed, or the next Show would take the player's own withdrawal for a
  // refusal by the circle.
  if (answer == CircleOperations::Done) asked.Forget();
  // Even a failure (-1) reloads, since the request may have been decided meanwhile. Only a player
  // who declines the question gets no answer and stays where they are.
  if (answer) co_await Changed();
}

/// A circle that is gone meanwhile can still be given up.
Task<> CircleRecruiting::ShowPending(std::string circleCode) {
  auto circle = co_await api(GetApiCircleSearch, circleCode);
  // Remembered while the circle can still be found, because a later refusal comes without its
  // name.
  if (circle && *circle) asked.Remember((*circle)->Name);
  View.Update([&](auto& view) {
    view.Pending = circle && *circle ? PanelOf(InformationOf(db, **circle), true)
                                     : CirclePanel{.CircleCode = circleCode, .DisableEdit = true};
  });
}

// ---- Founding

void CircleRecruiting::BeginForm() {
  // Only the two texts have drafts; emblem and join type start from their defaults each time.
  emblem = FirstEmblem(db);
  View.Update([&](auto& view) {
    view.Establishment = {.JoinType = CircleJoinTypes::FreeEntry,
                          .TypedName = Drafts::Of(NameDraft),
                          .TypedIntroduction = Drafts::Of(IntroductionDraft),
                          .Icon = CircleEmblem(emblem)};
  });
}
void CircleRecruiting::Reset() {
  // The drafts are emptied first, because BeginForm reads them back into the form.
  for (auto* draft : {NameDraft, IntroductionDraft}) Drafts::Keep(draft, "");
  BeginForm();
}
void CircleRecruiting::EditName(std::string text) {
  // Stored before the text is moved into the view.
  Drafts::Keep(NameDraft, text);
  View.Update([&](auto& view) { view.Establishment.TypedName = std::move(text); });
}
void CircleRecruiting::EditIntroduction(std::string text) {
  Drafts::Keep(IntroductionDraft, text);
  View.Update([&](auto& view) { view.Establishment.TypedIntroduction = std::move(text); });
}
void CircleRecruiting::SwitchJoinType(ByName<CircleJoinTypes> joinType) {
  View.Update([&](auto& view) { view.Establishment.JoinType = joinType; });
}

Task<> CircleRecruiting::ChooseEmblem() {
  auto chosen = co_await Open(navigator, CircleIconSettingWindowArgs{.Icon = emblem, .UseDefaultOnly = true});
  // Closing the window without a choice keeps the present emblem.
  if (!chosen) co_return;
  emblem = *chosen;
  View.Update([&](auto& view) { view.Establishment.Icon = CircleEmblem(emblem); });
}

Task<> CircleRecruiting::Found() {
  // Refers into View, so it is read only up to the first wait; the payload holds its own copies.
  auto& form = View->Establishment;
  CirclePayload payload{.Name = PlayerText(std::string(Trimmed(form.TypedName))),
                        .Introduction = PlayerText(std::string(Trimmed(form.TypedIntroduction))),
                        .Message = std::nullopt,
                        .JoinType = form.JoinType,
                        .CircleThumbnailFrameMasterId = emblem.CircleThumbnailFrameMasterId,
                        .CircleThumbnailIconMasterId = emblem.CircleThumbnailIconMasterId};
  for (auto* written : {&payload.Name, &payload.Introduction}) {
    if (written->IsBlank())
      co_return toast.ThrowWarning(RefusalOfBlank(*written, "サークル名、紹介メッセージを入力してください"));
  }
  auto founded = co_await api(PostApiCircleCreate, payload);
  // The server is asked for the membership only without a plain yes, in case the circle was
  // founded but the answer got lost.
  bool isDone = (founded && *founded) || co_await operations.IsThere(IsMember);
  if (isDone) {
    Reset();
    co_return co_await Changed();
  }
  // A failed call is told here. What remains is an answer of no, which is put down to the wording.
  if (HasFailed(toast, founded)) co_return;
  toast.ThrowWarning("不適切な用語が含まれているため、サークルを設立できません");
}
