#include <array>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/costume/costume.h"
#include "game_ui/currency/currency.h"
#include "game_ui/home/home_stage.h"
#include "game_ui/home_settings/furniture.h"
#include "game_ui/home_settings/home_settings.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/page/page.h"
#include "game_ui/services/home_speech_service.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/services/scenario_service.h"
#include "game_ui/shop/shop.h"

namespace {

using GameConst::HomeSettingGeneralSlotFirstIndex, GameConst::HomeSettingMaxSlotsCount;

struct FurnitureList {
  FurnitureLists Type;
  const char* Text;
};
struct FurnitureCategory {
  const char* Text;
  std::vector<FurnitureList> Lists;
};
const FurnitureCategory Categories[] = {
    {"キャラ・背景", {{FurnitureLists::Students, "キャラ"}, {FurnitureLists::Backgrounds, "背景"}}},
    {"イラスト", {{FurnitureLists::Memories, "メモリー"}}},
    {"アニメーション", {{FurnitureLists::Animations, "キャラ"}, {FurnitureLists::ExtraSkills, "EXスキル"}}}};

std::vector<std::string> TextsOf(const auto& rows) {
  std::vector<std::string> texts;
  for (auto& row : rows) texts.push_back(row.Text);
  return texts;
}

struct StudentInPreview {
  IconArgs Icon;
  int Position = 0;
  bool CanDress = false;
  FIELDS(Icon, Position, CanDress)
};

class DisplaySettingController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IHomeSpeechService& speeches = Given();
  IScenarioService& scenarios = Given();
  RecordWrites& writes = Given();

 public:
  /// The room that the stage shows, and its students who only take other places.
  Signal<HomeBackgroundView> Furnished;
  Signal<std::vector<HomeCharacter>> Placed;

  /// From what the server keeps: whatever has not been saved is gone.
  Task<bool> Show(HomeDisplaySettingArgs& args) {
    kept = &args;
    ShowsUnowned = args.ShowsUnowned;
    if (!co_await writes.HaveArrived(toast)) co_return false;
    rooms = {};
    shown.reset();
    for (auto slot : db.HomeBackgroundConfigurationSlots) {
      auto place = slot->Slot - HomeSettingGeneralSlotFirstIndex;
      if (!slot->IsAdult && place >= 0 && place < std::ssize(rooms)) rooms[std::size_t(place)] = RoomOf(*slot);
    }
    IsRandom = db.HomeBackgroundConfigurations.First()->IsRandom;
    auto now = GameDate::From(time.Now());
    Hour = now.Hour + now.Minute / 60.0;
    IsFullScreen = false;
    CategoryTexts = TextsOf(Categories);
    SwitchPreview(false);
    selected = std::size_t(args.Slot);
    auto list = args.List;
    PickCategory(std::size_t(args.Category));
    PickList(std::size_t(list));
    Refresh();
    co_return true;
  }

  void PickSlot(std::size_t slot) {
    if (slot >= rooms.size()) return;
    selected = slot;
    kept->Slot = int(slot);
    Refresh();
  }
  void PickCategory(std::size_t category) {
    if (category >= std::size(Categories)) return;
    Category = kept->Category = static_cast<int>(category);
    ListTexts = TextsOf(Categories[category].Lists);
    PickList(0);
  }
  void PickList(std::size_t list) {
    if (list >= Categories[Category.Value()].Lists.size()) return;
    List = kept->List = static_cast<int>(list);
    RefreshThings();
  }

  Task<> Choose(std::size_t place) {
    if (place >= Things->size()) co_return;
    auto thing = Things->at(place);
    if (thing.UnlockPrice) co_return co_await Unlock(thing.Id, *thing.UnlockPrice);
    if (!thing.IsOwned) co_return toast.ThrowWarning("未所持のため設定できません");
    switch (auto list = CurrentList()) {
      case FurnitureLists::Students:
        Invite(Selected(), thing.Id, thing.CostumeCharacterMasterId, FreeBackground());
        break;
      case FurnitureLists::Backgrounds: ChangeBackground(Selected(), thing.Id); break;
      default: HangUp(Selected(), {PictureTypeOf(list), thing.Id});
    }
    Refresh();
  }
  void ClearSlots() {
    if (!CanClear.Value()) return toast.ThrowWarning("設定されたスロットがありません");
    rooms = {};
    Refresh();
  }
  void SwitchRandom() { IsRandom = !IsRandom.Value(); }
  void SwitchUnowned() {
    ShowsUnowned = kept->ShowsUnowned = !ShowsUnowned.Value();
    RefreshThings();
  }

  // ---- The preview
  void SwitchPreview(bool on) {
    using enum HeaderFlags;
    IsPreview = on;
    Stand({.Header =
               on ? HeaderArgs() : HeaderArgs{.EnableFlags = Title | Money | Gem | Menu, .TitleText = "ホーム設定"}});
    RefreshSlots();
  }
  void SwitchFullScreen(bool on) { IsFullScreen = on; }
  void MoveStudent(std::size_t student, int position) {
    auto* stand = std::get_if<StudentRoom>(&Selected());
    if (!stand || student >= stand->Students.size()) return;
    stand->Students[student].Setting.Position = position;
    PlaceStudents();
  }
  void SwapFrontAndBack() {
    auto* stand = std::get_if<StudentRoom>(&Selected());
    if (!stand || stand->Students.empty()) return;
    auto& isFront = stand->Students.front().Setting.IsFrontPosition;
    isFront = !isFront;
    PlaceStudents();
  }
  Task<> ChangeCostume(std::size_t place) {
    auto* stand = std::get_if<StudentRoom>(&Selected());
    if (!stand || place >= stand->Students.size()) co_return;
    auto& student = stand->Students[place];
    auto worn =
        student.Setting.CostumeCharacterMasterId ? student.Setting.CostumeCharacterMasterId : student.CharacterMasterId;
    auto chosen = co_await OpenCostumeWindow(
        navigator, {.CharacterBaseMasterId = ref<CharacterMaster>(student.CharacterMasterId)->CharacterBaseMasterId,
                    .SelectedCostumeCharacterMasterId = worn});
    if (!chosen) co_return;
    student.Setting.CostumeCharacterMasterId = *chosen;
    Refresh();
  }

  // ---- What the server keeps
  Task<> Save() {
    if (auto problem = ProblemOf(rooms); !problem.empty()) co_return toast.ThrowWarning(problem);
    auto saved = co_await writes.Run(
        [&api = api, home = Configuration()] { return api(PostApiHomeBackgroundConfiguration, home); });
    if (HasFailed(toast, saved, "設定を保存できませんでした")) co_return;
    toast.ThrowMessage("設定を更新しました");
    co_await navigator.MoveBack();
  }
  /// Whether home shows any of the rooms, or one after the other.
  void SaveRandom() {
    auto kept = db.HomeBackgroundConfigurations.First();
    if (!kept || kept->IsRandom == IsRandom.Value()) return;
    writes.BreakOffNote();
    auto save = [&db = db, &api = api, isRandom = IsRandom.Value()] {
      auto last = db.HomeBackgroundConfigurations.First()->LastViewSlotNumber;
      return api(PostApiHomeRandomConfiguration,
                 {.IsRandom = isRandom, .LastViewSlotNumber = std::max(last, HomeSettingGeneralSlotFirstIndex)});
    };
    writes.Keep(toast, "ランダム表示の設定を保存できませんでした", save).Forget();
  }

  Property<std::vector<std::string>> CategoryTexts, ListTexts;
  Property<int> Category, List;
  Property<std::vector<Furniture>> Things;
  Property<std::vector<IconArgs>> Slots;
  Property<std::vector<StudentInPreview>> Students;
  Property<bool> IsRandom, ShowsUnowned, IsPreview, IsFullScreen, CanClear, CanSave;
  Property<double> Hour;
  FIELDS(CategoryTexts, ListTexts, Category, List, Things, Slots, Students, IsRandom, ShowsUnowned, IsPreview,
         IsFullScreen, CanClear, CanSave, Hour)
  ACTIONS(PickSlot, PickCategory, PickList, Choose, ClearSlots, SwitchRandom, SwitchUnowned, SwitchPreview,
          SwitchFullScreen, SwapFrontAndBack, ChangeCostume, Save)
  CHANGES(MoveStudent)

 private:
  Room& Selected() { return rooms[selected]; }
  FurnitureLists CurrentList() const { return Categories[Category.Value()].Lists[std::size_t(List.Value())].Type; }
  i64 FreeBackground() const {
    return db.HomeBackgroundsMaster.First([](auto& background) { return !background.UnlockGemQuantity; })->Id;
  }

  void Refresh() {
    RefreshSlots();
    RefreshThings();
    RefreshStudents();
    CanClear = std::ranges::any_of(rooms, [](auto& room) { return room.index() != 0; });
    CanSave = ProblemOf(rooms).empty();
    if (shown == Selected()) return;
    shown = Selected();
    Furnished(View());
  }
  void RefreshSlots() {
    std::vector<IconArgs> icons;
    for (auto& room : rooms) icons.push_back(IconOf(room, db));
    icons[selected].OverlayArgs.Flags = IsPreview.Value() ? IconOverlayFlags::Select : IconOverlayFlags::Edit;
    Slots = std::move(icons);
  }
  void RefreshThings() { Things = FurnitureFor(Selected(), CurrentList(), ShowsUnowned.Value(), db); }
  void RefreshStudents() {
    std::vector<StudentInPreview> students;
    if (auto* stand = std::get_if<StudentRoom>(&Selected())) {
      for (auto& student : stand->Students) {
        auto base = ref<CharacterMaster>(student.CharacterMasterId)->CharacterBaseMasterId;
        students.push_back({IconOf(student), student.Setting.Position, CostumesOf(db, base).size() > 1});
      }
    }
    Students = std::move(students);
  }
  void PlaceStudents() {
    RefreshStudents();
    Placed(View().Characters);
  }
  HomeBackgroundView View() {
    if (Selected().index() == 0) return {};
    return MakeHomeBackground(SlotOf(0, Selected()), db, speeches, scenarios);
  }

  Task<> Unlock(i64 background, i32 price) {
    auto answer = co_await OpenCurrencyConsumptionWindow(
        navigator,
        {.HeadText = "ジェムを消費して\n背景を解放しますか？",
         .OkButtonText = "購入",
         .Items = {{CurrencyTypes::Gem, price, {}, GemTypes::Free}, {CurrencyTypes::Gem, price, {}, GemTypes::Paid}}});
    if (answer == CurrencyConsumptionWindowReturnTypes::Shop) {
      co_return co_await MoveTo(navigator, ShopArgs{ShopCategoryTypes::Gem});
    }
    if (answer != CurrencyConsumptionWindowReturnTypes::UseCurrency) co_return;
    auto unlocked = co_await api(PostApiHomeBackgroundUnlock, {background});
    RefreshThings();
    HasFailed(toast, unlocked, "背景を解放できませんでした");
  }

  /// The server takes all slots. Those that this edition doesn't show go back as they came.
  HomeBackgroundConfigurationParameterPayload Configuration() const {
    HomeBackgroundConfigurationParameterPayload payload;
    for (i32 number = 1; number < HomeSettingGeneralSlotFirstIndex; ++number) {
      auto kept =
          db.HomeBackgroundConfigurationSlots.First([&](auto& slot) { return slot.IsAdult && slot.Slot == number; });
      auto slot = kept ? *kept : SlotOf(number, {});
      slot.IsAdult = true;
      payload.SlotParameters.push_back(ParametersOf(slot));
    }
    for (auto& room : rooms) {
      auto number = HomeSettingGeneralSlotFirstIndex + static_cast<i32>(&room - rooms.data());
      payload.SlotParameters.push_back(ParametersOf(SlotOf(number, room)));
    }
    return payload;
  }

  HomeDisplaySettingArgs* kept{};  // where the player is, for their return
  std::array<Room, HomeSettingMaxSlotsCount> rooms;
  std::size_t selected = 0;
  std::optional<Room> shown;
};

struct DisplaySettingComponent : PageComponent<DisplaySettingController, HomeDisplaySettingArgs> {
  HomeStage* stage{};
  FIELDS(stage)

  Task<bool> ProcessOnCreate(std::shared_ptr<HomeDisplaySettingArgs> args) override {
    auto& controller = GetController();
    controller.Furnished.Subscribe(
        bindings, [this](const HomeBackgroundView& room) { showing.Run([&] { return stage->Show(room); }).Forget(); });
    controller.Placed.Subscribe(bindings, [this](const auto& students) { stage->Place(students); });
    controller.IsPreview.Subscribe(bindings, [this](bool on) { stage->StandAside(!on); });
    Owner().Add<RoomIn>(*stage);
    stage->Wait();
    bool isReady = co_await PageComponent::ProcessOnCreate(std::move(args));
    co_await stage->Ready();
    co_return isReady;
  }
  Task<bool> ProcessOnRestore(std::shared_ptr<HomeDisplaySettingArgs> args) override {
    stage->Wait();
    stage->StandAside(true);  // the lists are back
    bool isReady = co_await PageComponent::ProcessOnRestore(std::move(args));
    co_await stage->Ready();
    co_return isReady;
  }
  Task<> ProcessOnSuspend() override {
    showing.Stop();
    stage->Leave();
    GetController().SaveRandom();
    co_return;
  }

 private:
  Latest showing;
};

}  // namespace

void RegisterHomeDisplaySetting(Scope& root) {
  AddView<DisplaySettingComponent>(root, "game_ui/home_settings/HomeDisplaySetting.qml");
}
