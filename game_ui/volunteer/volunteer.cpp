/*
 * Runs the window that lists volunteer jobs, begins them, collects their rewards and renews the
 * list, and the dialog that confirms a bulk start. Presses become API calls, after which Refresh()
 * rebuilds the properties from VolunteerJobs::Today() instead of patching single rows. The
 * component around the controller adds what needs the view: the voice, the templates and the
 * moment when the stamps fall.
 */
#include "game_ui/volunteer/volunteer.h"

#include "api/endpoints/quest.h"
#include "api/records/item.h"
#include "app/audio_manager.h"
#include "assets/keys.h"
#include "base/loop.h"
#include "engine/sound.h"
#include "game_ui/currency/currency.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/help/help.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/page/new_day.h"
#include "game_ui/page/ticker.h"
#include "game_ui/shop/shop.h"
#include "game_ui/tutorial_guide/guided_window.h"

namespace {

using enum VolunteerStatusTypes;

constexpr i64 RequiredGemCountToUpdateDaily = 100;
constexpr auto NothingToReceive = "受取可能な課外活動がありません", NotBegun = "課外活動を開始できませんでした";

struct DailyVolunteerCount {
  i32 Remaining{}, Maximum{};
  FIELDS(Remaining, Maximum)
};

class VolunteerWindowController : public ModalController<> {
  IApiClient& api = Given();
  IRewardService& rewards = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  VolunteerJobs jobs;

 public:
  void Show() {
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "課外活動",
                           .OkButton = ModalFrameArgs::CustomButton{"一括受取"},
                           .CancelButton = ModalFrameArgs::CustomButton{"閉じる"},
                           .CustomFirstButton = ModalFrameArgs::CustomButton{"一括活動"}};
    // Refresh() copies this into each row, so it has to be reset before.
    stamp = VolunteerStamps::None;  // they fall at every opening
    Refresh();
    // The minutes left are worked out only when the board is built; without the ticker they would
    // stand still, and no job would turn Done by the passing of time alone.
    clock.Follow(Showing(), [this] { Refresh(); }, 60);
    newDay.Follow(Showing(), [this] { Refresh(); });
  }
  void Return() { Refresh(); }
  /// The window is there: what is done is stamped.
  void Complete() {
    // Only the first call after Show() gets through. The member is Complete from here on while the
    // rows are set to Play, so the next Refresh() turns them to Complete and Play is not repeated.
    if (std::exchange(stamp, VolunteerStamps::Complete) == VolunteerStamps::Complete) return;
    Jobs.Update([](auto& rows) {
      for (auto& job : rows) job.Stamp = VolunteerStamps::Play;
    });
    if (CanReceive.Value()) tasks.Start(SoundStamp());
  }
  Signal<> PlayVoice;

  Task<> Press(ModalFrameButtonTypes button) {
    if (button == ModalFrameButtonTypes::Ok) co_await EndAll();
    else if (button == ModalFrameButtonTypes::CustomFirst) co_await BeginAll();
    else Close();
  }

  Task<> SelectVolunteer(std::size_t row) {
    if (row >= Jobs->size()) co_return;
    // A copy, because Begin() replaces Jobs while this still runs. Its status stays Unset, so a
    // job that has just begun doesn't go on to End(). For a job under way nothing happens.
    auto job = Jobs->at(row);
    if (job.Status == Unset) co_await Begin(job);
    if (job.Status == Done) co_await End(job);
  }

  /// Those that nobody has begun go, and others come.
  Task<> OpenVolunteerUpdateWindow() {
    if (!CanUpdate.Value()) co_return toast.ThrowWarning("更新可能な課外活動がありません");
    auto gems = [](GemTypes type) {
      return CurrencyCalculateArgs::Item{
          .Type = CurrencyTypes::Gem, .RequiredQuantity = RequiredGemCountToUpdateDaily, .GemType = type};
    };
    auto answer = co_await OpenCurrencyConsumptionWindow(
        navigator, {.HeadText = "以下のアイテムを使用して\n課外活動リストを更新しますか？\n"
                                "<size=30><color=red>※未活動のみ更新されます",
                    .OkButtonText = "更新",
                    .Items = {gems(GemTypes::Free), gems(GemTypes::Paid)}});
    // After the move to the shop the answer still isn't UseCurrency, so the next check ends the
    // task without renewing.
    if (answer == CurrencyConsumptionWindowReturnTypes::Shop) {
      Close();
      co_await MoveTo(navigator, ShopArgs{ShopCategoryTypes::Gem});
    }
    if (answer != CurrencyConsumptionWindowReturnTypes::UseCurrency) co_return;
    auto renewed = co_await api(PostApiVolunteersSelect);
    // Comes before the check for failure, so the list follows the database whatever the answer
    // was.
    Refresh();
    if (!HasFailed(toast, renewed, "更新できませんでした")) toast.ThrowMessage("課外活動リストを更新しました");
  }
  Task<> OpenHelp() { return OpenHelpWindow(navigator, GameGuideTypes::Volunteer); }

  Property<std::vector<VolunteerJob>> Jobs;
  Property<DailyVolunteerCount> DailyCount;
  Property<i64> GemCount{RequiredGemCountToUpdateDaily};
  Property<bool> CanReceive, CanBeginAll, CanUpdate;
  FIELDS_OF(ModalController, Jobs, DailyCount, GemCount, CanReceive, CanBeginAll, CanUpdate)
  ACTIONS_OF(ModalController, SelectVolunteer, OpenVolunteerUpdateWindow, OpenHelp)

 private:
  void Refresh() {
    auto board = jobs.Today();
    for (auto& job : board.Jobs) job.Stamp = stamp;
    CanReceive = std::ranges::any_of(board.Jobs, [](auto& job) { return job.Status == Done; });
    CanBeginAll = !board.Startable.empty();
    // Today() drops the unstarted jobs when Free is below 1, and then there is nothing to renew.
    CanUpdate = board.Free > 0;
    DailyCount = {board.Remaining, board.Maximum};
    Jobs = std::move(board.Jobs);
    startable = std::move(board.Startable);
  }
  Task<> SoundStamp() {
    co_await Delay(0.6);
    Sound::Cues()(AudioSoundEffectTypes::ActivityDone);
  }

  Task<> Begin(VolunteerJob job) {
    VolunteerCharacterSelectArgs args{.Job = job};
    // Done jobs are rows too until their rewards are collected, so their students still count as
    // working.
    for (auto& other : Jobs.Value()) {
      for (auto& slot : other.Slots) {
        if (slot.CharacterId) args.CharacterIdsInWorking.push_back(*slot.CharacterId);
      }
    }
    auto chosen = co_await Open(navigator, std::move(args));
    if (!chosen) co_return;
    auto begun = co_await Send(job, *chosen);
    Refresh();
    if (!HasFailed(toast, begun, NotBegun)) Cheer();
  }
  Task<> BeginAll() {
    if (startable.empty()) co_return toast.ThrowWarning("課外活動がありません");
    auto confirmed = startable;  // the list goes on while the player reads it
    if (!co_await Open(navigator, VolunteerBulkActivityArgs{.Jobs = confirmed})) {
      co_return;
    }
    int begun = 0;
    // The calls go one after the other, and a failure doesn't stop the rest: if 1 of 3 jobs is
    // refused, 2 begin, and Cheer() comes once at the end.
    for (auto& job : confirmed) {
      auto& slots = job.Slots;
      auto answer = co_await Send(job, {slots[0].CharacterId, slots[1].CharacterId, slots[2].CharacterId});
      Refresh();
      if (!HasFailed(toast, answer, NotBegun)) ++begun;
    }
    if (begun) Cheer();
  }
  // The index in the array is the place on the job, in the same order as its slots.
  Task<Result<one<BooleanResult>>> Send(const VolunteerJob& job, VolunteerStudents students) {
    return api(PostApiVolunteersBegin, job.Id, students[0], students[1], students[2]);
  }
  void Cheer() {
    PlayVoice();
    toast.ThrowMessage("課外活動を開始しました");
  }

  Task<> End(VolunteerJob job) { return Receive(api(PostApiVolunteersEnd, job.Id)); }
  Task<> EndAll() {
    if (!CanReceive.Value()) co_return toast.ThrowWarning(NothingToReceive);
    co_await Receive(api(PostApiVolunteersEndAll));
  }
  // Serves one job and all of them alike. The list is refreshed before the rewards are shown, and
  // an empty answer gives a warning instead of a reward window without content.
  Task<> Receive(Task<Result<list<one<ReceivedThing>>>> call) {
    auto received = co_await std::move(call);
    Refresh();
    if (HasFailed(toast, received)) co_return;
    if (received->empty()) co_return toast.ThrowWarning(NothingToReceive);
    co_await rewards.Show({.ReceivedThings = *received});
  }

  // Copies of unstarted jobs with the proposed students in their slots. Each Refresh() replaces
  // them, so no reference into this may be held across a co_await.
  std::vector<VolunteerJob> startable;
  VolunteerStamps stamp{};
  Ticker clock;
  NewDay newDay;
};

struct VolunteerWindowComponent : GuidedWindow<VolunteerWindowController, VolunteerWindowArgs> {
  Use<IAudioManager> audio;

  Task<bool> ProcessOnCreate(std::shared_ptr<VolunteerWindowArgs> args) override {
    // The controller only signals that a job has begun; the sound is played here, where the audio
    // manager is at hand.
    GetController().PlayVoice.Subscribe(
        bindings, [this] { return audio->PlayVoice(AcquireSystemVoiceKey(AssetIds::VolunteerNaviVoice)); });
    return GuidedWindow::ProcessOnCreate(std::move(args));
  }
  Task<> ProcessOnComplete() override {
    Templates::Adopt(Owner().Find("scrollView"));  // the stamps' sparks came with the rows
    GetController().Complete();
    return GuidedWindow::ProcessOnComplete();
  }
  Task<> ProcessOnSuspend() override {
    // Otherwise a voice begun by Cheer() could go on while the window is suspended.
    audio->StopVoice();
    return GuidedWindow::ProcessOnSuspend();
  }
};

class VolunteerBulkActivityWindowController : public ModalController<bool> {
 public:
  void Show(const VolunteerBulkActivityArgs& args) {
    Frame = QuestionFrame("課外一括活動", "OK", "閉じる");
    Jobs = args.Jobs;
  }
  // Every button but Ok closes with false, upon which BeginAll() sends nothing.
  void Press(ModalFrameButtonTypes button) { Close(button == ModalFrameButtonTypes::Ok); }
  Property<std::vector<VolunteerJob>> Jobs;
  FIELDS_OF(ModalController, Jobs)
};

}  // namespace

void RegisterVolunteer(Scope& root) {
  AddView<VolunteerWindowComponent>(root, "game_ui/volunteer/VolunteerWindow.qml");
  AddWindow<VolunteerBulkActivityWindowController, VolunteerBulkActivityArgs>(
      root, "game_ui/volunteer/VolunteerBulkActivityWindow.qml");
  // Begin() opens this window through its arguments, so it is registered along with the list.
  RegisterVolunteerCharacterSelection(root);
}
