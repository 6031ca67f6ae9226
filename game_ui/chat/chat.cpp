/*
 * Runs the chat window: world, circle and friends' channels, with drafts, stamps, blocking and
 * reporting. Show or Return starts Begin, which readies the hub and goes on to Enter; that
 * registers for messages and calls GoTo, which joins the chosen channel. Arriving messages go into
 * a log for their channel, and those for the channel on show are gathered for a moment before Draw
 * turns the log into cells. Leave stops the waiting work and drops the handlers but keeps the
 * logs, so a later Return can go on from them. Two places are tracked: where the player talks, and
 * where they want to go.
 */
#include "game_ui/chat/chat.h"

#include <algorithm>
#include <map>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/circle.h"
#include "api/records/player.h"
#include "api/store/memory_db.h"
#include "assets/text_videos.h"
#include "assets/textures.h"
#include "base/json.h"
#include "base/loop.h"
#include "base/patience.h"
#include "base/same.h"
#include "engine/drafts.h"
#include "game_ui/chat/chat_cells.h"
#include "game_ui/chat/chat_log.h"
#include "game_ui/chat/chat_parts.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/profile/user_profile.h"
#include "game_ui/services/realtime_service.h"
#include "game_ui/sorting/social_sort_filter.h"

using enum ChatCategoryTypes;

namespace {

constexpr double RefreshDelaySeconds = 0.1;  // messages that come closer together are drawn at once,
constexpr double MostDelaySeconds = 0.5;     // but none of them waits longer than this
// While a channel is still loading, the first drawing waits this many frames instead of the delay
// above.
constexpr int FramesToOpen = 2;
constexpr int MostStamps = 1'000;

/// Stamps are numbered from 1.
struct StampSettings {
  int MaxStampId{};
  FIELDS(MaxStampId)
};
// Text that cannot be read leaves the count at 0, so no stamps are offered. Larger counts are cut:
// a MaxStampId of 5000 gives 1000.
int CountStamps(const std::string& text) {
  StampSettings settings;
  if (auto read = ReadJson(text)) FromValue(*read, settings);
  return std::min(settings.MaxStampId, MostStamps);
}

/// By channel: what has not been said yet.
std::string DraftIn(std::string_view channel) { return "Chat/" + std::string(channel); }

SortFilterBar::Kind RoomBar() {
  auto bar = ChatUserBar();
  bar.HasOrder = false;  // whoever has written stands first
  return bar;
}

class ChatWindowController : public Controller<> {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  IRealtimeService& realtime = Given();
  ITextAssetProvider& texts = Given();
  IToastComponent& toast = Given();

 public:
  ChatWindowController() {
    Bar.Changed.Subscribe(disposables, [this] { ShowRooms(); });
    realtime.FriendWrote().Subscribe(disposables, [this](auto& channel) { Notice(channel); });
  }

  /// The window stands at once; what is said comes when the hub answers.
  void Show(const ChatWindowArgs& args) {
    Bar.Restore();
    IsOpenStamp = false;
    // Compared before the next line overwrites where. If the window comes back to the same place
    // with cells still drawn, they stay on show; otherwise Await clears them and shows loading
    // until the hub answers.
    bool isThere = where == args && !Chat->empty();
    where = chosen = args;
    if (!isThere) Await(args.Type);
    stamps.Run([this] { return LoadStamps(); }).Forget();
    Return();
  }
  /// Who was away hears what has been said meanwhile.
  void Return() {
    ShowCategories();
    // Leave stopped the watch over the cooldown, though its end time was kept, so the watch starts
    // again here.
    cooling.Run([this] { return CoolDown(); }).Forget();
    opening.Run([this] { return Begin(); }).Forget();
  }
  /// Nobody waits for the hub, which may have fallen silent.
  void Leave() {
    opening.Stop(), joining.Stop(), drawing.Stop(), cooling.Stop(), listing.Stop();
    // Both handlers refer to this controller. Begin and Enter set them again, so nothing is lost
    // for the next Return.
    realtime.RegisterReconnectedHandler(nullptr);
    realtime.RegisterChatMessageHandler(nullptr).Forget();
    realtime.UnsubscribeAll().Forget();
  }

  // ---- Where to talk

  void SelectCategory(std::size_t tab) {
    // Tab 0 becomes the value 1 and tab 2 the value 3, so the tabs built in ShowCategories have to
    // stand in the order of the enumeration. A tab beyond the list is ignored.
    if (tab < Categories->size()) GoTo({ChatCategoryTypes(tab + 1)});
  }
  void SelectRoom(std::string userCode) { GoTo({Private, std::move(userCode)}); }
  // Without a user code ChannelOf finds no room and leaves the channel id empty, which Join takes
  // as the list of friends.
  void BackToRooms() { GoTo({Private}); }

  // ---- What the player says

  void RefreshInputText(std::string text) {
    ReleaseSelectedChatCell();
    // Kept on every change and by channel, so that Take can put it back when the player returns.
    // It has to come before the text is moved away.
    Drafts::Keep(DraftIn(Channel->ChannelId), text);
    InputText = std::move(text);
    RefreshButtons();
  }
  /// While the hub takes its time, the player may go elsewhere.
  void SendMessage() {
    // Text and stamps share one sending, so a second press, or a stamp during a message, does
    // nothing until the first is answered.
    if (!sending.IsRunning()) sending.Run([this] { return SendText(); }).Forget();
  }
  void SendStamp(int stampId) {
    if (!sending.IsRunning()) sending.Run([=, this] { return SendPicture(stampId); }).Forget();
  }
  void SwitchStamps() {
    ReleaseSelectedChatCell();
    // Closing the stamps is always possible. Opening them needs a channel and a finished cooldown,
    // and CheckSendCooldown tells the player how long is left.
    if (*IsOpenStamp) IsOpenStamp = false;
    else if (!Channel->ChannelId.empty() && CheckSendCooldown()) IsOpenStamp = true;
  }

  // ---- Who has said something

  void SelectChatCell(std::string messageId) {
    auto& messages = logs[Channel->ChannelId].Messages();
    auto found = std::ranges::find(messages, messageId, [](auto& message) { return std::string(message.MessageId); });
    if (found == messages.end()) return;
    selected = *found;  // which newer ones may drive out of the log
    SelectedMessageId = std::move(messageId);
  }
  void ReleaseSelectedChatCell() {
    selected = {};
    SelectedMessageId = "";
  }
  Task<> OpenUserProfileWindow() {
    // Taken before the release below empties selected. The menu closes at once, while the rest
    // goes on with this message; BlockUser and OpenReportWindow do the same.
    auto message = selected;
    if (!message) co_return;
    ReleaseSelectedChatCell();
    co_await Open(navigator, UserProfileArgs{std::string(message->SenderCode)});
  }
  Task<> BlockUser() {
    auto message = selected;
    if (!message) co_return;
    ReleaseSelectedChatCell();
    auto answer = co_await realtime.ChatBlockUser({.UserCode = message->SenderCode,
                                                   .Username = message->SenderName,
                                                   .ThumbnailFrameMasterId = message->SenderThumbnailFrameMasterId,
                                                   .CharacterMasterId = message->SenderCharacterMasterId,
                                                   .MemoryMasterId = message->SenderMemoryMasterId});
    if (IsRefused(answer, "ブロックできませんでした")) co_return;
    toast.ThrowMessage(message->SenderName.Escaped() + "をブロックしました");
    // Has to come before Draw, which leaves out messages by comparing their senders with this
    // list.
    RefreshBlockUsers();
    Draw();
  }
  Task<> OpenReportWindow() {
    auto message = selected;
    if (!message) co_return;
    ReleaseSelectedChatCell();
    auto reasons = co_await Open(navigator, ChatReportWindowArgs{message}, IGameNavigator::DoNotCloseExisting);
    // An empty answer ends it without a report; otherwise only the first reason is sent.
    if (reasons.empty()) co_return;
    if (IsRefused(co_await realtime.ReportUser(*message, reasons.front()), "報告できませんでした")) co_return;
    co_await OpenCustomTextModalWindow(
        navigator,
        std::make_shared<TextModalWindowArgs>(
            "<size=36>ご報告いただきありがとうございます。\n運営チームが調査を開始いたします。</size>",
            ClosingFrame("受付")),
        IGameNavigator::DoNotCloseExisting);
  }
  Task<> OpenBlockUserWindow() {
    ReleaseSelectedChatCell();
    if (blockedUsers.empty()) co_return toast.ThrowWarning("ブロックリストはありません");
    auto code = co_await Open(navigator, ChatBlockUserWindowArgs{blockedUsers}, IGameNavigator::DoNotCloseExisting);
    // Looked up after the window has closed, because a new connection may have replaced the list
    // meanwhile. An empty code or a user no longer listed ends it here.
    auto user = std::ranges::find(blockedUsers, code, [](auto& blocked) { return std::string(blocked.UserCode); });
    if (code.empty() || user == blockedUsers.end()) co_return;
    // Copied before the wait below, during which blockedUsers may be filled anew and the iterator
    // lose its target.
    auto name = user->Username.Escaped();
    if (IsRefused(co_await realtime.ChatUnblockUser(*user), "ブロックを解除できませんでした")) co_return;
    toast.ThrowMessage(name + "のブロックを解除しました");
    RefreshBlockUsers();
    Draw();
  }
  void CloseWindow() { Close(); }

  Property<std::vector<ChatCategory>> Categories;
  Property<ChatChannel> Channel;
  Property<std::vector<ChatCell>> Chat;
  Property<std::vector<ChatRoomCell>> RoomArgs;
  Property<std::vector<std::string>> Stamps;
  Property<std::string> InputText, SelectedMessageId, Newest;
  Property<bool> ActiveSendButton, ActiveStampButton, ActiveMessageInput, IsOpenStamp, IsLoading, HasBlockedUsers;
  SortFilterBarOf<ChatRoomCell> Bar{ChatUserSortFilter<ChatRoomCell>, RoomBar(), Given(), Given()};
  FIELDS(Categories, Channel, Chat, RoomArgs, Stamps, InputText, SelectedMessageId, Newest, ActiveSendButton,
         ActiveStampButton, ActiveMessageInput, IsOpenStamp, IsLoading, HasBlockedUsers, Bar)
  ACTIONS(SelectCategory, SelectRoom, BackToRooms, OpenUserProfileWindow, BlockUser, OpenReportWindow,
          OpenBlockUserWindow)
  CHANGES(RefreshInputText, SendMessage, SendStamp, SwitchStamps, CloseWindow, SelectChatCell, ReleaseSelectedChatCell)

 private:
  // ---- Coming in

  /// Somebody else plays on this device now.
  void ForgetReader() {
    where = {};
    // With the logs go their last message ids, which Join would otherwise hand to the hub for the
    // next player.
    logs.clear(), rooms.clear();
    circleCode.clear();
    endCooldownTime = {};
    Chat = std::vector<ChatCell>();
    RoomArgs = std::vector<ChatRoomCell>();
    InputText = "";
  }
  Task<> Begin() {
    // Runs beside the connection, since the answer is needed for the circle's tab even if the
    // player talks elsewhere.
    tasks.Start(RefreshCircleCode());
    co_await realtime.InitializeRealtimeHubIfNeeded();
    realtime.RegisterReconnectedHandler([this] { return EnterAgain(); });  // also when there is no connection yet
    co_await Enter();
  }
  /// Unless the window closes meanwhile.
  Task<> EnterAgain() {
    // Runs under opening, which Leave stops, so a reconnection cannot bring a closed window back
    // into a channel.
    return opening.Run([this] { return Enter(); });
  }
  /// Into the channel where the player is, on a new connection.
  Task<> Enter() {
    // The blocked users come first, because Draw filters by them as soon as a channel is taken.
    RefreshBlockUsers();
    realtime.RegisterChatMessageHandler([this](ChatMessage message) { return ReceiveMessage(std::move(message)); })
        .Forget();
    // A friend's channel id is found in rooms, so for a private chat the list has to be there
    // before GoTo. World and circle don't need it, and it is fetched on the side.
    if (chosen.Type == Private) co_await RefreshRoomArgs();
    else ListFriends();
    // Goes to chosen and not to where: the player may have picked another place during the wait.
    GoTo(chosen);
  }
  Task<> LoadStamps() {
    auto settings = co_await texts.LoadStampSettingData();
    int count = settings ? CountStamps(*settings) : 0;
    std::vector<std::string> pictures;
    for (int id = 1; id <= count; ++id) pictures.push_back(AcquireStampKey(std::to_string(id)));
    Stamps = std::move(pictures);
  }
  /// A call that failed says nothing about the circle.
  Task<bool> RefreshCircleCode() {
    // Two answers are nested here. An empty outer one is a failed call and leaves circleCode as it
    // was; an empty inner one means the player has no circle and clears the code.
    auto circle = co_await api.Meanwhile(GetApiCircleMyCircle);
    if (!circle) co_return false;
    circleCode = *circle ? std::string((*circle)->CircleCode) : "";
    ShowCategories();
    co_return true;
  }
  /// Nobody waits for it.
  void ListFriends() {
    listing.Run([this] { return RefreshRoomArgs(false); }).Forget();
  }
  Task<> RefreshRoomArgs(bool isAwaited = true) {
    auto friends = co_await realtime.GetSortedPrivateChatArgs(isAwaited);
    // Without an answer the rooms known so far stay, and are shown again.
    if (!friends) co_return ShowRooms();
    rooms.clear();
    for (auto& [isUnread, hasMessage, profile] : *friends) rooms.push_back(RoomOf(*profile, hasMessage, isUnread));
    ShowRooms();
    ShowCategories();
  }
  // The bar picks from rooms without changing it, so a new filter can bring back those that were
  // left out.
  void ShowRooms() { RoomArgs = Bar.Acquire(rooms); }
  void ShowCategories() {
    auto mark = realtime.HasUnreadInPrivateChat(Channel->ChannelId) ? "•" : "";
    // SelectCategory counts on this order. The circle's flag follows circleCode, which is why
    // RefreshCircleCode calls this after an answer.
    Categories = std::vector<ChatCategory>{{"ワールド"}, {"サークル", "", circleCode.empty()}, {"フレンド", mark}};
  }
  /// A friend has written while the player looks elsewhere.
  void Notice(const std::string& channel) {
    if (channel == Channel->ChannelId) return;
    ShowCategories();
    // An active input means that a channel is open, so the list isn't on show and need not be
    // fetched; the same holds when the window is no longer showing.
    if (ActiveMessageInput.Value() || Showing().stop_requested()) return;
    ListFriends();  // this one stands first now
  }
  void RefreshBlockUsers() {
    blockedUsers = realtime.BlockedUsers();
    HasBlockedUsers = !blockedUsers.empty();
  }

  // ---- Channels

  /// The tab turns at once, and what is new there follows. Meanwhile the player may go on to another one.
  void GoTo(ChatWindowArgs place) {
    // Only the wish changes here. Join sets where once the hub has answered without refusing, so
    // StayOutside still knows the way back.
    chosen = std::move(place);
    ReleaseSelectedChatCell();
    IsOpenStamp = false;
    joining.Run([this] { return chosen.Type == Circle ? JoinCircle() : Join(chosen); }).Forget();
  }
  /// Others may have taken the player in, or sent them away.
  Task<> JoinCircle() {
    constexpr double Moment = 0.5;
    auto told = RefreshCircleCode();
    // A circle known from before is shown at once from its log, while the code is being asked for
    // again. If the answer takes longer than the moment below, the old code is used for joining.
    if (!circleCode.empty()) Take(ChannelOf(chosen));
    co_await EndWaitAfter(Moment, told);
    // Without a known code there is nothing to show, so loading stands until the call ends. A
    // failed call is reported as an error; a good one that found no circle goes on to Join, which
    // says that the player belongs to none.
    if (circleCode.empty() && !told.IsDone()) Await(Circle);
    if (circleCode.empty() && !co_await std::move(told)) {
      co_return co_await StayOutside("通信中にエラーが発生しました");
    }
    co_await Join(chosen);
  }
  Task<> Join(ChatWindowArgs place) {
    if (place.Type == Circle && circleCode.empty()) co_return co_await StayOutside("サークルに所属していません");
    Take(ChannelOf(place));
    auto channel = Channel->ChannelId;
    if (channel.empty()) {
      where = place;
      // Rooms that are already known stay visible while they are refreshed; loading is shown only
      // for an empty list.
      IsLoading = rooms.empty();
      co_await RefreshRoomArgs();
      IsLoading = false;
      co_return;
    }
    // The log outlives the visit, so its last id tells how far this player has got in the channel.
    auto answer = co_await OnItsOwn(realtime.SubscribeChannel(channel, logs[channel].LastMessageId()));
    using enum IRealtimeService::Result::Reasons;
    if (answer.Reason == Refused) co_return co_await StayOutside("入室できませんでした");
    where = place;
    // Needed even if nothing new came: DrawSoon is what ends the loading of a channel whose log is
    // empty.
    if (answer.Reason != NotConnected) RefreshChat();  // otherwise the next connection brings the player here
  }
  /// Back to where they talk.
  Task<> StayOutside(const char* reason) {
    toast.ThrowWarning(reason);
    IsLoading = false;
    // Keeps this from going round forever. With chosen Circle and where World, the exchange
    // returns Circle and World is joined again; should that be refused too, chosen already equals
    // where and it ends.
    if (std::exchange(chosen, where) != where) co_await Join(where);
  }
  /// Without an id it is the list of friends, or cannot be told yet.
  ChatChannel ChannelOf(const ChatWindowArgs& place) const {
    // A user code that isn't among the rooms leaves the id empty, so the caller gets the list of
    // friends rather than a wrong channel.
    auto room = std::ranges::find(rooms, place.UserCode, &ChatRoomCell::UserCode);
    ChatChannel channel{.Type = place.Type};
    if (place.Type == World) channel.ChannelId = IRealtimeService::WorldChannel(db.Users.First()->WorldMasterId);
    if (place.Type == Circle) channel.ChannelId = IRealtimeService::CircleChannel(circleCode);
    if (place.Type == Private && room != rooms.end())
      channel.ChannelId = room->ChannelId, channel.UserName = room->Name;
    return channel;
  }
  void Await(ChatCategoryTypes type) {
    Take({.Type = type});
    // Set after Take, which touches loading only when the channel id changes.
    IsLoading = true;
  }
  void Take(const ChatChannel& next) {
    // Has to be asked before Channel is overwritten. For the same channel the text, the cells and
    // a drawing on its way are left alone.
    bool isOther = next.ChannelId != Channel->ChannelId;
    Channel = next;
    ActiveMessageInput = !next.ChannelId.empty();
    ShowCategories();
    if (isOther) {
      // A drawing still waiting was meant for the former channel. Its deadline goes too, or the
      // first messages here would be measured against an old time.
      drawing.Stop();
      drawBy.reset();
      InputText = Drafts::Of(DraftIn(next.ChannelId));
      // A log with messages is drawn at once below; an empty one shows loading until DrawSoon has
      // run.
      IsLoading = logs[next.ChannelId].Messages().empty();
      Draw();
    }
    RefreshButtons();
  }

  // ---- Messages

  Task<> ReceiveMessage(ChatMessage message) {
    // Copied now, because the message is moved into the log before the channel is compared.
    std::string channel(message.ChannelId);
    // What has arrived need not be said again, though the answer to it was lost.
    if (message.SenderCode == db.Users.First()->Code) Said(channel, message.Content.Raw());
    // Every channel's log is filled, but only a message that Add takes in for the channel on show
    // leads to a drawing.
    if (logs[channel].Add(std::move(message)) && channel == Channel->ChannelId) RefreshChat();
    co_return;
  }
  void RefreshChat() {
    // The deadline is set by the first message of a burst and kept by those that follow. If they
    // come every 0.05 seconds, each starts the short wait anew; at 0.45 seconds only 0.05 are
    // left, so the drawing comes at 0.5 all the same.
    if (!drawBy) drawBy = Loop::Main().Time() + MostDelaySeconds;
    drawing.Run([this] { return DrawSoon(); }).Forget();
  }
  Task<> DrawSoon() {
    auto left = *drawBy - Loop::Main().Time();
    if (*IsLoading) co_await Frames(FramesToOpen);
    else if (left > 0) co_await Delay(std::min(left, RefreshDelaySeconds));
    // Cleared before drawing, so that the next message begins a burst with a deadline of its own.
    drawBy.reset();
    IsLoading = false;
    Draw();
    auto& messages = logs[Channel->ChannelId].Messages();
    if (messages.empty()) co_return;
    // Takes the newest of the log, even if its sender is blocked and it isn't drawn. It runs apart
    // from drawing, so the next burst doesn't cut it off.
    tasks.Start(SayThatItWasRead(messages.back()));
  }
  Task<> SayThatItWasRead(ChatMessage newest) {
    (void)co_await realtime.ChatReadMessage(std::move(newest));
    ShowCategories();
  }
  /// Those who are blocked are left out, and come back to their places when they no longer are.
  void Draw() {
    auto me = db.Users.First()->Code;
    std::vector<ChatCell> cells;
    // Time and id of the last message drawn. It stays the same when a redraw adds nothing at the
    // end, which lets the view tell a new message from a mere redraw.
    std::string newest;
    for (auto& message : logs[Channel->ChannelId].Messages()) {
      if (std::ranges::count(blockedUsers, message.SenderCode, &BlockedUser::UserCode)) continue;
      cells.push_back(CellOf(message, message.SenderCode == me));
      newest = fmt::format("{} {}", message.DateTime.Ticks, cells.back().MessageId);
    }
    Chat = std::move(cells);
    Newest = newest;
  }

  // ---- Sending

  Task<> SendText() {
    if (Channel->ChannelId.empty()) co_return toast.ThrowWarning("ユーザーを選択してください");
    if (!CheckSendCooldown()) co_return;
    if (PlayerText written(*InputText); written.IsBlank())
      co_return toast.ThrowWarning(RefusalOfBlank(written, "メッセージを入力してください"));
    // Both are copied, since the player may change the channel or the text while the hub is
    // answering.
    auto channel = Channel->ChannelId, words = *InputText;
    if (co_await Send({.ChannelId = channel, .Message = PlayerText(words)})) Said(channel, words);
  }
  /// By now the player may write the next one already, or elsewhere.
  void Said(const std::string& channel, const std::string& words) {
    // Clears only what was really sent. For a sent "hello", whichever comes first, the message
    // itself or the answer, empties the draft; the second finds it different and leaves it, as it
    // does a text the player has changed since.
    if (Drafts::Of(DraftIn(channel)) != words) return;
    Drafts::Keep(DraftIn(channel), "");
    if (channel == Channel->ChannelId) InputText = "";
    RefreshButtons();
  }
  Task<> SendPicture(int stampId) {
    if (Channel->ChannelId.empty() || !CheckSendCooldown()) co_return;
    // After a failure the stamps stay open for another try.
    if (co_await Send({.ChannelId = Channel->ChannelId, .StampId = stampId})) IsOpenStamp = false;
  }
  // Also tells the player, so callers only have to stop when it returns true.
  bool IsRefused(const HubResult& answer, const char* refusal) {
    if (!answer.Success) toast.ThrowWarning(refusal);
    return !answer.Success;
  }
  Task<bool> Send(SendChatMessageParameters said) {
    if (IsRefused(co_await realtime.SendChatMessage(std::move(said)), "送信できませんでした")) co_return false;
    // The cooldown begins with a successful sending; after a failure the player can try again at
    // once.
    endCooldownTime = time.Now() + std::chrono::seconds(GameConst::ChatSentCoolTimeSeconds);
    cooling.Run([this] { return CoolDown(); }).Forget();
    co_return true;
  }
  // The first refresh turns the buttons off, the last one on again. Between them the clock is
  // asked once a second, in unscaled time, so a slowed or paused game doesn't hold it up.
  Task<> CoolDown() {
    RefreshButtons();
    while (IsCooldown()) co_await Delay(1, TimeKind::Unscaled);
    RefreshButtons();
  }
  bool IsCooldown() const { return endCooldownTime > time.Now(); }
  bool CheckSendCooldown() {
    if (!IsCooldown()) return true;
    auto left = std::chrono::duration_cast<std::chrono::seconds>(endCooldownTime - time.Now());
    toast.ThrowWarning(fmt::format("{}秒後に送信可能になります", left.count()));
    return false;
  }
  void RefreshButtons() {
    ActiveStampButton = !Channel->ChannelId.empty() && !IsCooldown();
    // Builds on the line above: sending text needs all that a stamp needs, and words that aren't
    // blank.
    ActiveSendButton = *ActiveStampButton && !PlayerText(*InputText).IsBlank();
  }

  ChatWindowArgs where, chosen;         // they talk, and want to, which may still wait for the hub
  std::map<std::string, ChatLog> logs;  // by channel; one that is not on show goes on
  std::vector<ChatRoomCell> rooms;
  std::vector<BlockedUser> blockedUsers;
  one<ChatMessage> selected;  // whose menu is open
  std::string circleCode;
  Instant endCooldownTime;
  opt<double> drawBy;  // new messages wait for others that follow at once, but no longer than this
  // One for each kind of work, so that stopping one leaves the others running. Leave stops all but
  // stamps and sending, so a message on its way is still followed to its answer.
  Latest opening, joining, stamps, drawing, cooling, listing, sending;
  // Declared last, so it is made after the members that ForgetReader clears and destroyed before
  // them.
  CompositeDisposable forgetting = SamePlayer::WhenOver([this] { ForgetReader(); });
};

struct ChatWindowComponent : WindowComponent<ChatWindowController, ChatWindowArgs> {
  // Suspending the window stops listening but keeps the controller's logs and drafts for the way
  // back.
  Task<> ProcessOnSuspend() override {
    GetController().Leave();
    co_return;
  }
};

}  // namespace

void RegisterChat(Scope& root) {
  AddView<ChatWindowComponent>(root, "game_ui/chat/ChatWindow.qml");
  RegisterChatWindows(root);
}
