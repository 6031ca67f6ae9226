#include "game_ui/school_level/school_level.h"

#include "api/endpoints/character.h"
#include "api/records/item.h"
#include "api/records/school.h"
#include "assets/textures.h"
#include "base/log.h"
#include "base/loop.h"
#include "base/text_format.h"
#include "engine/sound.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/page/arrival.h"
#include "game_ui/phone/phone.h"
#include "game_ui/services/actuator_service.h"

namespace {

/// The flag flies to its new height before anything covers it.
constexpr double RiseSeconds = 1.1;

/// A value before and after a rise.
struct StatusRow {
  std::string Head, BeforeText, AfterText;
  std::string DiffText;  // empty where nothing changes
  bool IsLess = false;
  FIELDS(Head, BeforeText, AfterText, DiffText, IsLess)
};
StatusRow RowOf(std::string head, i64 before, opt<i64> after) {
  StatusRow row{
      .Head = std::move(head), .BeforeText = ToUiString(before), .AfterText = after ? ToUiString(*after) : "-"};
  if (!after || *after == before) return row;
  row.IsLess = *after < before;
  row.DiffText = (row.IsLess ? "(-" : "(+") + ToUiString(std::abs(*after - before)) + ")";
  return row;
}
std::vector<StatusRow> RowsOf(const EnhanceDetail& detail) {
  auto &before = detail.BeforeStatus, &after = detail.AfterStatus;
  auto row = [&](const char* head, auto value) {
    return RowOf(head, value(*before), after ? opt<i64>(value(*after)) : opt<i64>());
  };
  return {row("レベル", [](auto& status) { return status.Level; }), row("HP", [](auto& status) { return status.Hp; }),
          row("攻撃力", [](auto& status) { return status.Attack; }),
          row("防御力", [](auto& status) { return status.Defence; })};
}

/// A flag in the school yard, which flies the higher the stronger its spirit is.
struct ActuatorViewModel {
  std::string Type, Name, Picture;
  i32 Level{};
  double Rise{};  // its share of the mast
  bool CanLevelUp = false;
  FIELDS(Type, Name, Picture, Level, Rise, CanLevelUp)

  EnhanceDetail Detail;
};
struct CategoryTab {
  std::string Text, Icon, Badge;
  FIELDS(Text, Icon, Badge)
};
struct DetailPanel {
  std::string Name, Description;
  std::vector<StatusRow> Rows;
  StatusRow Item;  // what it costs: the stock before and after
  IconArgs ItemIcon;
  bool HasItem = false, IsInvalid = false;
  FIELDS(Name, Description, Rows, Item, ItemIcon, HasItem, IsInvalid)
};

enum class SchoolLevelCategories { Form, Attribute };

class SchoolLevelController : public PageController {
  IActuatorService& actuators = Given();
  IApiClient& api = Given();

 public:
  void Show(SchoolLevelArgs& args) {
    using enum HeaderFlags;
    kept = &args;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Cyber),
           .Header =
               HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                          .TitleText = "学園レベル",
                          .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::SchoolLevel, .UiModel = GuideUi()},
                          .SmartDeviceFrom = SmartDeviceTypes::SchoolLevel,
                          .GameGuideType = GameGuideTypes::Actuator}});
    Begun = 0;
    Risen = 0;
    Current = args.Category;
    RefreshActuators();
  }

  void Pick(int category) {
    Current = kept->Category = std::clamp(category, 0, 1);
    ShowCategory();
  }
  void Select(int actuator) {
    if (actuator < 0 || actuator >= std::ssize(Actuators.Value())) return;
    kept->Selected[std::size_t(Current.Value())] = actuator;
    ShowDetail();
  }
  Task<> OpenItemDetail() {
    auto* actuator = Selected();
    if (!actuator || !actuator->Detail.ItemMasterId) co_return;
    co_await OpenItemDetailWindow(navigator, {.ThingType = ThingTypes::Item, .ThingId = actuator->Detail.ItemMasterId});
  }

  Task<> Enhance() {
    auto* actuator = Selected();
    if (!actuator) co_return;
    auto before = actuator->Detail;
    if (ShowInvalidToast(before.InvalidReasonType) || !before.AfterStatus) co_return;
    Sound::Cues()(AudioSoundEffectTypes::EnhanceSchool);
    Begun = *Begun + 1;
    auto raised = co_await api(PostApiActuatorsLevelUp, before.ActuatorMasterId);
    RefreshActuators();
    if (HasFailed(toast, raised, "強化できませんでした")) co_return;
    Risen = *Risen + 1;
    co_await Delay(RiseSeconds);
    // The server decides how many levels it rises.
    auto result = before;
    result.AfterStatus = Selected()->Detail.BeforeStatus;
    co_await Open(navigator, SchoolLevelEnhanceWindowArgs{.Result = std::move(result)});
  }

  Property<std::vector<CategoryTab>> Tabs;
  Property<int> Current;
  Property<std::vector<ActuatorViewModel>> Actuators;  // of the current category
  Property<int> SelectedActuator;
  Property<DetailPanel> Detail;
  Property<int> Begun, Risen;  // how many rises, for their effects
  FIELDS(Tabs, Current, Actuators, SelectedActuator, Detail, Begun, Risen)
  ACTIONS(Pick, Select, OpenItemDetail, Enhance)

 private:
  void RefreshActuators() {
    for (auto& category : all) category.clear();
    for (auto master : db.ActuatorsMaster) {
      using enum SchoolLevelCategories;
      if (!master->CharacterType && !master->CharacterAttribute) {
        Log::Error(fmt::format("the actuator {} is for nobody", master->Id));
        continue;
      }
      all[int(master->CharacterType ? Form : Attribute)].push_back(ViewOf(*master));
    }
    auto badge = [](auto& actuators) {
      return std::ranges::any_of(actuators, &ActuatorViewModel::CanLevelUp) ? "!" : "";
    };
    Tabs = std::vector<CategoryTab>{{"タイプ", "users", badge(all[0])}, {"属性", "flag", badge(all[1])}};
    ShowCategory();
  }
  ActuatorViewModel ViewOf(const ActuatorMaster& master) const {
    auto level = LevelOf(db, master);
    auto most = std::max(MaxLevelOf(db, master), level);
    ActuatorViewModel actuator{.Name = std::string(master.TabName),
                               .Level = level,
                               .Rise = most > 1 ? double(level - 1) / (most - 1) : 1,
                               .CanLevelUp = actuators.CanLevelUp(master, level),
                               .Detail = EnhanceDetailOf(db, master, level)};
    if (master.CharacterType) {
      actuator.Type = name_of(*master.CharacterType);
      actuator.Picture = LoadCharacterTypeTexture(EnumToAssetId::From(*master.CharacterType));
    } else {
      actuator.Type = name_of(*master.CharacterAttribute);
      actuator.Picture = LoadAttributeTexture(*master.CharacterAttribute);
    }
    return actuator;
  }
  void ShowCategory() {
    Actuators = all[Current.Value()];
    ShowDetail();
  }
  const ActuatorViewModel* Selected() const {
    auto& shown = Actuators.Value();
    return shown.empty() ? nullptr : &shown[std::size_t(kept->Selected[std::size_t(Current.Value())]) % shown.size()];
  }
  void ShowDetail() {
    SelectedActuator = kept->Selected[std::size_t(Current.Value())];
    auto* actuator = Selected();
    if (!actuator) return Detail.Set({});
    auto& detail = actuator->Detail;
    DetailPanel panel{.Name = detail.ActuatorName,
                      .Description = std::string(db.ActuatorsMaster[detail.ActuatorMasterId]->Description),
                      .Rows = RowsOf(detail),
                      .Item = RowOf(detail.ItemName, detail.BeforeItemCount, detail.AfterItemCount),
                      .HasItem = detail.ItemMasterId != 0,
                      .IsInvalid = detail.InvalidReasonType != InvalidReasonTypes::None};
    if (panel.HasItem) {
      panel.ItemIcon.MainArgs =
          IconItemArgs{.MasterId = detail.ItemMasterId, .ItemRarity = detail.ItemRarity, .AssetId = detail.ItemAssetId};
    } else {
      panel.ItemIcon.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Empty};
    }
    Detail = std::move(panel);
  }
  bool ShowInvalidToast(InvalidReasonTypes reason) {
    if (reason == InvalidReasonTypes::Item) toast.ThrowWarning("必要アイテムが不足している為、強化できません");
    if (reason == InvalidReasonTypes::MaxLevel) toast.ThrowWarning("これ以上強化できません");
    return reason != InvalidReasonTypes::None;
  }

  std::array<std::vector<ActuatorViewModel>, 2> all;  // by category
  SchoolLevelArgs* kept{};                            // where the player is, for their return
};

struct SchoolLevelComponent : TellingPage<SchoolLevelController, SchoolLevelArgs> {
  Use<IGuideComponent> guide;

 private:
  Task<> Tell() override {
    guide->PerformIfRequired(GuidePerformanceAt::SchoolLevel, GuideUi()).Forget();
    co_return;
  }
};

class SchoolLevelEnhanceWindowController : public ModalController<> {
 public:
  void Show(const SchoolLevelEnhanceWindowArgs& args) {
    Frame = ClosingFrame("強化完了");
    Title = args.Result.ActuatorName + "を強化しました";
    Rows = RowsOf(args.Result);
  }
  Property<std::string> Title;
  Property<std::vector<StatusRow>> Rows;
  FIELDS_OF(ModalController, Title, Rows)
};

}  // namespace

void RegisterSchoolLevel(Scope& root) {
  AddView<SchoolLevelComponent>(root, "game_ui/school_level/SchoolLevel.qml");
  AddWindow<SchoolLevelEnhanceWindowController, SchoolLevelEnhanceWindowArgs>(
      root, "game_ui/school_level/SchoolLevelEnhanceWindow.qml");
}
