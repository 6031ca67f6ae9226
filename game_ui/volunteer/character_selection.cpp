/*
 * Lets the player staff a volunteer job with three students and closes with their ids, or with
 * nothing if the player declines. Show takes the slots from the job and fetches a proposal for
 * filling them all at once. Each choice changes the staffing, after which Refresh must run to
 * bring icons, candidates and the start button's state into line with it.
 */
#include "api/records/item.h"
#include "api/records/school.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/volunteer_service.h"
#include "game_ui/volunteer/staffing.h"
#include "game_ui/volunteer/volunteer.h"

namespace {

class VolunteerCharacterSelectionWindowController : public ModalController<opt<VolunteerStudents>> {
  IMemoryDB& db = Given();
  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IVolunteerService& volunteers = Given();

 public:
  void Show(const VolunteerCharacterSelectArgs& args) {
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "課外活動",
                           .OkButton = ModalFrameArgs::CustomButton{"活動"},
                           .CancelButton = ModalFrameArgs::CustomButton{"閉じる"},
                           .CustomFirstButton = ModalFrameArgs::CustomButton{"一括配置"}};
    job = args.Job;
    staffing = {.Slots = job.Slots, .Working = args.CharacterIdsInWorking};
    proposal = volunteers.SearchCharacter(job.Id).CharacterIds;
    // Decided once, from the proposal fetched for this job; later choices do not alter it.
    CanFill = Staffing::IsComplete(staffing.Slots, proposal);
    Refresh();
  }

  // Filling leaves the window open. OK closes only with a valid staffing and otherwise warns; any
  // remaining button closes with an empty result.
  void Press(ModalFrameButtonTypes button) {
    if (button == ModalFrameButtonTypes::CustomFirst) return Fill();
    if (button != ModalFrameButtonTypes::Ok) return Close(opt<VolunteerStudents>());
    if (!CanBegin.Value()) return toast.ThrowWarning("キャラクターが選択されていない為、活動できません");
    auto& slots = staffing.Slots;
    Close(opt<VolunteerStudents>({slots[0].CharacterId, slots[1].CharacterId, slots[2].CharacterId}));
  }

  void SelectSlot(std::size_t place) {
    staffing.Edit(place);
    Refresh();
  }
  void SelectCharacter(std::size_t candidate) {
    // Ignores an index beyond the candidates now on display, since at would throw for it.
    if (candidate >= Characters->size()) return;
    staffing.Choose(Characters->at(candidate).Id);
    Refresh();
  }
  Task<> OpenRewardDetail() {
    auto package = db.Volunteers[job.Id]->VolunteerMasterId->RewardPackageMasterId;
    auto reward = db.RewardsMaster.GetByRewardPackageMasterId[package].First();
    // A job whose package has no reward opens no window.
    if (!reward) co_return;
    co_await OpenItemDetailWindow(
        navigator, {.ThingType = reward->ThingType, .ThingId = reward->ThingId, .JumpFrom = JumpTypes::Volunteer},
        IGameNavigator::DoNotCloseExisting);
  }

  Property<VolunteerJob> Job;
  Property<std::vector<IconArgs>> Characters;  // who could take the place that is edited
  Property<bool> CanBegin, CanFill;
  FIELDS_OF(ModalController, Job, Characters, CanBegin, CanFill)
  ACTIONS_OF(ModalController, SelectSlot, SelectCharacter, OpenRewardDetail)

 private:
  // Changes the private copy of the job first and publishes it once at the end, so the view does
  // not see half of the icons renewed. Slots must have an entry for every icon.
  void Refresh() {
    for (std::size_t place = 0; place < job.Icons.size(); ++place) {
      auto mark = place == staffing.Editing ? IconOverlayFlags::Edit : IconOverlayFlags::None;
      job.Icons[place] = IconOf(db, staffing.Slots[place], {.Flags = mark});
    }
    Job = job;
    // Who is eligible depends on the place being edited and on the present slots, so this follows
    // every change to either.
    Characters = staffing.Candidates(db);
    CanBegin = IsStaffed(staffing.Slots);
  }
  // Puts the proposal fetched by Show into the slots, and refuses when that proposal was not
  // complete.
  void Fill() {
    if (!CanFill.Value()) return toast.ThrowWarning("活動条件に合うキャラクターが存在しないため配置できません");
    staffing.Fill(proposal);
    Refresh();
    toast.ThrowMessage("一括配置しました");
  }

  VolunteerJob job;
  Staffing staffing;
  std::array<opt<i64>, 3> proposal;
};

}  // namespace

void RegisterVolunteerCharacterSelection(Scope& root) {
  AddWindow<VolunteerCharacterSelectionWindowController, VolunteerCharacterSelectArgs>(
      root, "game_ui/volunteer/VolunteerCharacterSelectWindow.qml");
}
