#include "game_ui/page/page.h"

#include "api/store/memory_db.h"
#include "base/patience.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/transitions.h"

class PageSurroundings::FrameIn : public InTransition {
 public:
  explicit FrameIn(PageSurroundings& around) : around(around) {}
  void Prepare() override { around.MakeWay(); }
  Task<> Playback() override { return around.Come(); }
  void Kill() override {}

 private:
  PageSurroundings& around;
};

PageController::PageController() = default;

void PageSurroundings::Follow(PageController& page, CompositeDisposable& owner) {
  page.Framed.Subscribe(owner, [this, &page](const PageFrame& frame) {
    if (!page.Showing().stop_requested()) Apply(frame);  // the next page has its own
  });
  // An answer may come when the view has gone.
  owner += Disposable::Create([&page] { page.GuideUi = [] { return GuideUiViewModel(); }; });
}

void PageSurroundings::ComeWith(const Element& view) {
  AddArrival(view);
  view.Add<FrameIn>(*this);
}

void PageSurroundings::Apply(const PageFrame& frame) {
  if (frame.Music) audio->PlayBgm(*frame.Music).Forget();  // it joins when it is there
  if (frame.Header) {
    if (isWaiting) held.Header = frame.Header;
    else header->Apply(*frame.Header).Forget();
  }
  if (frame.Background) {
    if (isWaiting) held.Background = frame.Background;
    auto scenery = isWaiting ? Prepare(*frame.Background) : background->TransitionTo(*frame.Background);
    bool isMap = frame.Background->Type == BackgroundTypes::FunctionalImage;  // on which the page's own things stand
    beginning.push_back(isMap ? scenery : EndWaitAfter(isWaiting ? 2 : 0.5, scenery));
  }
}

Task<> PageSurroundings::Ready() { return WhenAll(std::exchange(beginning, {})); }

Task<bool> PageSurroundings::ReadyAfter(Task<bool> arrival) {
  bool isReady = co_await std::move(arrival);
  co_await Ready();
  co_return isReady;
}

/// What the page won't have goes with the page before.
void PageSurroundings::MakeWay() {
  if (held.Header) header->MakeWayFor(*held.Header);
}

Task<> PageSurroundings::Come() {
  isWaiting = false;
  Apply(std::exchange(held, {}));
  return Ready();
}
