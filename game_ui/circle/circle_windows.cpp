#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/records/item.h"
#include "api/store/memory_db.h"
#include "game_ui/circle/circle_parts.h"
#include "game_ui/circle/circle_rules.h"
#include "game_ui/circle/member_cell.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/tutorial_guide/guided_window.h"
#include "platform/platform.h"
#include "ui_framework/views.h"

namespace {

// ---- What a circle tells of itself

class CircleInformationWindowController : public ModalController<opt<CircleInformation>> {
  IGameNavigator& navigator = Given();
  IPlatform& platform = Given();
  IToastComponent& toast = Given();

 public:
  void Show(const CircleInformationWindowArgs& args) {
    Frame = ClosingFrame("サークル情報");
    information = args.Information;
    isEdited = false;
    Circle = PanelOf(information, args.DisableEdit);
  }
  void Press(ModalFrameButtonTypes) {
    if (isEdited) Close(opt<CircleInformation>(information));
    else Close(opt<CircleInformation>());
  }

  void EditName(std::string text) {
    if (text == information.CircleName.Raw()) return;
    information.CircleName = PlayerText(std::move(text));
    Redraw();
  }
  void EditIntroduction(std::string text) {
    if (text == information.IntroductionMessage.Raw()) return;
    information.IntroductionMessage = PlayerText(std::move(text));
    Redraw();
  }
  void SwitchJoinType(ByName<CircleJoinTypes> joinType) {
    if (Circle->DisableEdit) return;
    information.JoinType = joinType;
    Redraw();
  }
  Task<> ChooseEmblem() {
    if (Circle->DisableEdit) co_return;
    auto chosen = co_await Open(navigator,
                                CircleIconSettingWindowArgs{.Icon = {information.CircleThumbnailIconMasterId,
                                                                     information.CircleThumbnailFrameMasterId}},
                                IGameNavigator::DoNotCloseExisting);
    if (!chosen) co_return;
    information.CircleThumbnailIconMasterId = chosen->CircleThumbnailIconMasterId;
    information.CircleThumbnailFrameMasterId = chosen->CircleThumbnailFrameMasterId;
    Redraw();
  }
  void CopyCircleId() {
    platform.CopyToClipboard(information.CircleCode);
    toast.ThrowMessage("IDをコピーしました");
  }

  Property<CirclePanel> Circle;
  FIELDS_OF(ModalController, Circle)
  ACTIONS_OF(ModalController, SwitchJoinType, ChooseEmblem, CopyCircleId)
  CHANGES(EditName, EditIntroduction)

 private:
  void Redraw() {
    isEdited = true;
    Circle = PanelOf(information, false);
  }

  CircleInformation information;
  bool isEdited = false;
};

// ---- Its emblem

class CircleIconSettingWindowController : public ModalController<opt<CircleIcon>> {
  IApiClient& api = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  Task<> Show(CircleIconSettingWindowArgs& args) {
    Frame = QuestionFrame("サークルアイコン設定");
    chosen = args.Icon;
    illustIds.clear(), frameIds.clear();
    Redraw();
    if (args.UseDefaultOnly) {
      for (auto icon : db.CircleThumbnailIconsMaster) {
        if (icon->IsDefault) illustIds.push_back(icon->Id);
      }
      for (auto frame : db.CircleThumbnailFramesMaster) {
        if (frame->IsDefault) frameIds.push_back(frame->Id);
      }
    } else {
      auto available = co_await api(GetApiCircleAvailableThumbnails);
      IsLost = HasFailed(toast, available);
      if (*available)
        illustIds = available->CircleThumbnailIconMasterIds, frameIds = available->CircleThumbnailFrameMasterIds;
    }
    Redraw();
  }
  void Press(ModalFrameButtonTypes button) {
    Close(button == ModalFrameButtonTypes::Ok ? opt<CircleIcon>(chosen) : opt<CircleIcon>());
  }

  void SelectIllust(std::size_t place) {
    if (place < illustIds.size()) chosen.CircleThumbnailIconMasterId = illustIds[place];
    Redraw();
  }
  void SelectFrame(std::size_t place) {
    if (place < frameIds.size()) chosen.CircleThumbnailFrameMasterId = frameIds[place];
    Redraw();
  }

  Property<IconArgs> Preview, IllustPreview, FramePreview;
  Property<std::vector<IconArgs>> Illusts, Frames;
  Property<bool> IsLost;
  FIELDS_OF(ModalController, Preview, IllustPreview, FramePreview, Illusts, Frames, IsLost)
  ACTIONS_OF(ModalController, SelectIllust, SelectFrame)

 private:
  void Redraw() {
    auto icon = chosen.CircleThumbnailIconMasterId, frame = chosen.CircleThumbnailFrameMasterId;
    Preview = CircleEmblem(icon, frame);
    IllustPreview = CircleEmblem(icon, 0);
    FramePreview = FrameOf(frame);
    Illusts = IconsOf(illustIds, icon, [](i64 id) { return CircleEmblem(id, 0); });
    Frames = IconsOf(frameIds, frame, &FrameOf);
  }
  static IconArgs FrameOf(i64 frame) {
    auto icon = CircleEmblem(0, frame);
    std::get<IconAvatarArgs>(icon.MainArgs).IllustType = IconAvatarIllustAssetTypes::None;
    return icon;
  }
  template <class Draw>
  static std::vector<IconArgs> IconsOf(const list<i64>& ids, i64 selected, Draw draw) {
    std::vector<IconArgs> icons;
    for (auto id : ids) {
      icons.push_back(draw(id));
      icons.back().Id = id;
      if (id == selected) icons.back().OverlayArgs.Flags = IconOverlayFlags::Select;
    }
    return icons;
  }

  CircleIcon chosen;
  list<i64> illustIds, frameIds;
};

// ---- Invitations

class CircleInvitationWindowController : public ModalController<> {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  IBadgeService& badges = Given();
  IGameNavigator& navigator = Given();
  IMemoryDB& db = Given();
  IToastComponent& toast = Given();

 public:
  Task<> Show() {
    Frame = ClosingFrame("勧誘");
    Invitations = std::vector<CircleCell>();
    auto circles = co_await api(GetApiCircleInvitations);
    IsLost = !circles;
    if (HasFailed(toast, circles)) co_return;
    badges.UpdateReceivedCircleInvitation(false);  // members have been told, and cannot accept
    std::vector<CircleCell> cells;
    for (auto& circle : *circles) {
      cells.push_back(CellOf(db, *circle));
      cells.back().ExpiredText = InvitedAgo(time.Now(), circle->InviteExpiredAt);
    }
    Invitations = std::move(cells);
  }
  Task<> OpenJoiningProcedure() {
    return Open(navigator, CircleJoiningProcedureWindowArgs{}, IGameNavigator::DoNotCloseExisting);
  }

  Property<std::vector<CircleCell>> Invitations;
  Property<bool> IsLost;
  FIELDS_OF(ModalController, Invitations, IsLost)
  ACTIONS_OF(ModalController, OpenJoiningProcedure)
};

struct CircleJoiningProcedureWindowController : ModalController<> {
  void Show() { Frame = ClosingFrame("加入手順"); }
};

// ---- Help among members

class CircleHelpPointsReceiveWindowController : public ModalController<> {
  IIconArgsFromThing& icons = Given();
  IMemoryDB& db = Given();

 public:
  void Show(const CircleHelpPointsReceiveWindowArgs& args) {
    Frame = ClosingFrame("サークルポイント受取");
    std::vector<MemberCell> cells;
    for (auto& helper : args.Helpers) {
      auto cell = CellOf(db, *helper);
      if (auto& points = helper->ReceivedSupportPoints) cell.Rewards = {icons.From(*points).Args};
      cells.push_back(std::move(cell));
    }
    Helpers = std::move(cells);
  }

  Property<std::vector<MemberCell>> Helpers;
  FIELDS_OF(ModalController, Helpers)
};

struct CircleSupportCharacterInformationWindowController : ModalController<> {
  void Show() { Frame = ClosingFrame("サポート生徒"); }
};

struct CircleSupportCharacterInformationWindowComponent
    : GuidedWindow<CircleSupportCharacterInformationWindowController, CircleSupportCharacterInformationWindowArgs> {
  void Guide(IGuideComponent& guide) override {
    guide
        .PerformIfRequired(GuidePerformanceAt::CircleSupportInformation,
                           {.Screen = Owner(), .Holes = {{"guideCloseHole", "CancelButton"}}})
        .Forget();
  }
};

}  // namespace

void RegisterCircleWindows(Scope& root) {
  AddWindow<CircleInformationWindowController, CircleInformationWindowArgs>(
      root, "game_ui/circle/CircleInformationWindow.qml");
  AddWindow<CircleIconSettingWindowController, CircleIconSettingWindowArgs>(
      root, "game_ui/circle/CircleIconSettingWindow.qml");
  AddWindow<CircleInvitationWindowController, CircleInvitationWindowArgs>(root,
                                                                          "game_ui/circle/CircleInvitationWindow.qml");
  AddWindow<CircleJoiningProcedureWindowController, CircleJoiningProcedureWindowArgs>(
      root, "game_ui/circle/CircleJoiningProcedureWindow.qml");
  AddWindow<CircleHelpPointsReceiveWindowController, CircleHelpPointsReceiveWindowArgs>(
      root, "game_ui/circle/CircleHelpPointsReceiveWindow.qml");
  AddView<CircleSupportCharacterInformationWindowComponent>(
      root, "game_ui/circle/CircleSupportCharacterInformationWindow.qml");
}
