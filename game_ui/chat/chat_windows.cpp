/*
 * Runs two windows of the chat, one that lists blocked users and one that collects the reasons for
 * reporting a message. Neither sends anything itself: each closes with a result, and whoever
 * opened it has to act on that. In the report window the ticked reasons are the one source from
 * which the rows and HasReason are worked out.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/records/chat.h"
#include "game_ui/chat/chat.h"
#include "game_ui/chat/chat_parts.h"
#include "game_ui/icons/avatar_icon.h"
#include "game_ui/kit/game_const.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"

namespace {

struct ChatBlockUserCell {
  std::string UserCode{};
  PlayerText Name{};
  IconArgs Icon{};
  FIELDS(UserCode, Name, Icon)
};

struct ChatBlockUserWindowController : ModalController<std::string> {
  void Show(const ChatBlockUserWindowArgs& args) {
    Frame = ClosingFrame("ブロックリスト");
    std::vector<ChatBlockUserCell> cells;
    for (auto& user : args.BlockedUsers) {
      cells.push_back({std::string(user.UserCode), user.Username, AvatarIconArgsFactory::CreateFrom(user).Args});
    }
    CountText = fmt::format("{}/{}", cells.size(), GameConst::ChatMaxBlockUserCount);
    BlockUserCellArgs = std::move(cells);
  }
  void Unblock(std::string userCode) { Close(std::move(userCode)); }

  Property<std::vector<ChatBlockUserCell>> BlockUserCellArgs;
  Property<std::string> CountText;
  FIELDS_OF(ModalController, BlockUserCellArgs, CountText)
  ACTIONS_OF(ModalController, Unblock)
};

struct ReportReason {
  ReportReasons Reason{};
  std::string Text{};
  bool IsOn = false;
  FIELDS(Reason, Text, IsOn)
};

class ChatReportWindowController : public ModalController<std::vector<ReportReasons>> {
  IToastComponent& toast = Given();

 public:
  void Show(const ChatReportWindowArgs& args) {
    Frame = QuestionFrame("報告", "報告");
    UserName = args.Message->SenderName;
    Icon = AvatarIconArgsFactory::CreateFrom(*args.Message).Args;
    // Each showing starts with nothing ticked, and this must come before ShowReasons, which reads
    // the ticks.
    ticked.clear();
    ShowReasons();
  }
  void RefreshReasons(ReportReasons reason) {
    // std::erase returns how many it removed, so zero means that the reason was not ticked yet and
    // is added at the end. Ticking Spam, then AbusiveLanguage, then Spam again leaves
    // AbusiveLanguage alone.
    if (!std::erase(ticked, reason)) ticked.push_back(reason);
    ShowReasons();
  }
  void Press(ModalFrameButtonTypes button) {
    // Closing without Ok gives an empty list. Ok refuses to close while nothing is ticked, so an
    // empty result always means that no report was made.
    if (button != ModalFrameButtonTypes::Ok) return Close({});
    if (ticked.empty()) return toast.ThrowWarning("報告内容を選択してください");
    Close(ticked);
  }

  Property<PlayerText> UserName;
  Property<IconArgs> Icon;
  Property<std::vector<ReportReason>> Reasons;
  Property<bool> HasReason;
  FIELDS_OF(ModalController, UserName, Icon, Reasons, HasReason)
  ACTIONS_OF(ModalController, RefreshReasons)

 private:
  void ShowReasons() {
    std::vector<ReportReason> all{{ReportReasons::AbusiveLanguage, "暴言・誹謗中傷"},
                                  {ReportReasons::InappropriateLanguage, "不適切な発言"},
                                  {ReportReasons::Spam, "宣伝・スパム"}};
    // The count is 0 or 1, since RefreshReasons never adds a reason twice.
    for (auto& each : all) each.IsOn = std::ranges::count(ticked, each.Reason);
    Reasons = std::move(all);
    HasReason = !ticked.empty();
  }

  std::vector<ReportReasons> ticked;  // the first one is sent
};

}  // namespace

void RegisterChatWindows(Scope& root) {
  AddWindow<ChatBlockUserWindowController, ChatBlockUserWindowArgs>(root, "game_ui/chat/ChatBlockUserWindow.qml");
  AddWindow<ChatReportWindowController, ChatReportWindowArgs>(root, "game_ui/chat/ChatReportWindow.qml");
}
