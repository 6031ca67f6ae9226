/*
 * Shows a feed of posts in tabs and leads from a category to its timelines, for students through a
 * list of their own, and on to the posts of one timeline. What is chosen sits in category, student
 * and timeline, and Redraw rebuilds the visible lists from these three, also whenever the stored
 * records change. A window opened for one certain timeline holds the player through NeedsSelection
 * until ReadTimeline finds no first reply outstanding or an answer has been sent. Reading is
 * reported to the server along the way.
 */
#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/item.h"
#include "api/records/sns.h"
#include "api/store/memory_db.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/failure.h"
#include "game_ui/phone/feed.h"
#include "game_ui/phone/phone_page.h"

namespace {

constexpr auto AnswerFirst = "コメントを選択してください";

// Type is not among the fields for the view; SelectCategoryType uses it to turn a tab's place back
// into a category.
struct FeedCategory {
  TimelineTypes Type{};
  std::string Text, Badge;
  FIELDS(Text, Badge)
};

/// How deep the player has gone into the feed.
ENUMERATION(TweetyViews, Timelines, Student, Posts)

/// What students and others post. The player reads on from timelines to posts, and answers some of them.
class TweetyWindowController : public PhoneController {
  IApiClient& api = Given();
  IRewardService& rewards = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  Feed feed;

 public:
  TweetyWindowController() {
    db.OnUpdated.Subscribe(disposables, [this] {
      if (!Showing().stop_requested()) Redraw();
    });
  }
  Task<> Show(const TweetyArgs& args) {
    way = args.Way;
    StartClock();
    NeedsSelection = false;
    bool isDirect = args.SnsTimelineMasterId > 0;
    ShowShortcuts(!isDirect);
    if (!isDirect) co_return co_await ShowCategory(TimelineTypes::MainQuest);
    // The category has to be set before the timeline opens, as ReadTimeline and Back both decide
    // by it.
    co_await ShowCategory(args.CategoryType);
    NeedsSelection = true;  // until it has been read, and answered
    if (args.CategoryType == TimelineTypes::Character) {
      auto student = ref<SnsTimelineMaster>(args.SnsTimelineMasterId)->CharacterMasterId;
      if (student) ShowStudent(*student);
    }
    co_await OpenTimeline(args.SnsTimelineMasterId);
  }

  Task<> SelectCategoryType(std::size_t tab) {
    if (MustAnswer() || tab >= Categories->size()) co_return;
    co_await ShowCategory((*Categories)[tab].Type);
  }
  Task<> SelectTimeline(std::size_t place) {
    if (MustAnswer() || place >= Timelines->size()) co_return;
    // A copy, because Redraw may replace Timelines while the reward is being fetched, and the cell
    // is needed again afterwards.
    auto cell = (*Timelines)[place];
    if (cell.CharacterMasterId) co_return ShowStudent(cell.CharacterMasterId);
    if (cell.CompanyPostMasterId) co_await ReceiveReward(cell.CompanyPostMasterId);
    if (cell.CanOpen) co_await OpenTimeline(cell.TimelineMasterId);
  }
  Task<> SelectStudentTimeline(std::size_t place) {
    if (place < StudentTimelines->size() && (*StudentTimelines)[place].CanOpen) {
      co_await OpenTimeline((*StudentTimelines)[place].TimelineMasterId);
    }
  }

  /// The story goes on with what the player has said.
  Task<> SelectUserReply(std::size_t place, std::size_t choice) {
    if (place >= Posts->size() || choice >= (*Posts)[place].Choices.size()) co_return;
    auto post = (*Posts)[place];
    auto said = co_await api(PostApiSnsPostsBranchesBranchSelection, post.BranchMasterId,
                             post.Choices[choice].SelectionMasterId);
    NeedsSelection = false;  // nobody is held here by a server that does not listen
    if (!HasFailed(toast, said, "送信できませんでした")) co_await ReadTimeline();
  }

  void Back() {
    if (MustAnswer()) return;
    bool isStudents = category == TimelineTypes::Character;
    // Posts of a student lead back to that student and from there to the timelines; in the other
    // categories posts lead straight to the timelines.
    Shown = Shown.Value() == TweetyViews::Posts && isStudents ? TweetyViews::Student : TweetyViews::Timelines;
  }
  void OpenWindow(ByName<DeviceShortcutTypes> type) {
    // The type is tested first, so choosing the window that is already open brings up no warning.
    if (type != DeviceShortcutTypes::Tweety && !MustAnswer()) GoOn(type);
  }
  void CloseWindow() override {
    if (!MustAnswer()) Close(DeviceShortcutTypes::None);
  }

  Property<std::vector<FeedCategory>> Categories;
  Property<int> Current;
  Property<ByName<TweetyViews>> Shown;
  Property<std::vector<TweetyCell>> Timelines, StudentTimelines, Posts;
  Property<bool> NeedsSelection, IsEvent;
  FIELDS_OF(PhoneController, Categories, Current, Shown, Timelines, StudentTimelines, Posts, NeedsSelection, IsEvent)
  ACTIONS(SelectCategoryType, SelectTimeline, SelectStudentTimeline, SelectUserReply, Back, OpenWindow, CloseWindow)

 private:
  bool MustAnswer() {
    // Asking has an effect: the warning appears with each call that finds the player held, so
    // callers ask once per action.
    if (*NeedsSelection) toast.ThrowWarning(AnswerFirst);
    return *NeedsSelection;
  }

  /// Whoever looks at a category has seen what is new there.
  Task<> ShowCategory(TimelineTypes type) {
    category = type;
    Shown = TweetyViews::Timelines;
    IsEvent = type == TimelineTypes::Event;
    // Drawn before the unread timelines are reported, so the player still sees what was new on
    // arrival.
    Redraw();
    auto unread = feed.Unread(type);
    if (unread.empty()) co_return;
    co_await api.Note(PostApiSnsTimeLinesReadsPost.Second, {.SnsTimelineMasterIds = {unread.begin(), unread.end()}});
  }
  void ShowStudent(i64 characterMasterId) {
    student = characterMasterId;
    StudentTimelines = feed.TimelinesOf(student);
    Shown = TweetyViews::Student;
  }
  Task<> OpenTimeline(i64 snsTimelineMasterId) {
    timeline = snsTimelineMasterId;
    // Fills Posts for the new timeline before the view turns to them; the other way round the
    // posts of the previous one would show first.
    Redraw();
    Shown = TweetyViews::Posts;
    co_await ReadTimeline();
  }
  /// One that asks the player something has not been read before there is an answer.
  Task<> ReadTimeline() {
    // Leaving here keeps NeedsSelection as it was: true if Show set it, so the player stays held,
    // and false for a timeline opened by hand.
    if (category != TimelineTypes::Company && feed.AwaitsFirstReply(timeline)) co_return;
    // A stored record means the timeline has been reported before, so it is not sent again.
    if (db.SnsTimelines.Naming(ref<SnsTimelineMaster>(timeline)).empty()) {
      co_await api.Note(PostApiSnsTimeLinesReadsPost.First, timeline);
    }
    NeedsSelection = false;
  }

  void Redraw() {
    using enum TimelineTypes;
    constexpr std::pair<TimelineTypes, const char*> All[] = {
        {MainQuest, "ストーリー"}, {Event, "イベント"}, {Company, "公式"}, {Character, "生徒"}};
    std::vector<FeedCategory> tabs;
    for (auto& [type, name] : All) tabs.push_back({type, name, feed.HasUnread(type) ? "•" : ""});
    Categories = std::move(tabs);
    // Counts on the categories being numbered from 1 in the order of All: value 3 selects tab 2.
    // Before a category is chosen the value 0 would give -1, which is raised to 0.
    Current = std::max(0, static_cast<int>(category) - 1);
    Timelines = feed.Timelines(category);
    // The student is remembered when another category is shown and only the list is emptied, so a
    // return to the students fills it again.
    StudentTimelines = category == Character && student ? feed.TimelinesOf(student) : std::vector<TweetyCell>();
    Posts = timeline ? feed.Posts(timeline) : std::vector<TweetyCell>();
  }

  /// What comes with a post is given once.
  Task<> ReceiveReward(i64 companyPost) {
    bool isReceived = db.SnsCompanyPosts.Naming(ref<SnsCompanyPostMaster>(companyPost)).First()->IsReceived;
    // Posts without a reward, or with one already taken, cost no request.
    if (isReceived || !ref<SnsCompanyPostMaster>(companyPost)->RewardPackageMasterId) co_return;
    auto received = co_await api(PostApiSnsCompanyPostsGetReward, companyPost);
    if (HasFailed(toast, received) || received->empty()) co_return;
    co_await rewards.Show({.ReceivedThings = *received}, IGameNavigator::DoNotCloseExisting);
  }

  IMemoryDB& db = Given();
  TimelineTypes category{};
  i64 student{}, timeline{};
};

}  // namespace

void RegisterTweety(Scope& root) {
  AddWindow<TweetyWindowController, TweetyArgs>(root, "game_ui/phone/TweetyWindow.qml");
}
