#include "game_ui/services/jump_helper.h"

#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_definition.h"

Task<bool> JumpHelper::MoveTo(opt<JumpTypes> type, opt<i64>, opt<JumpTypes> jumpFrom, i32) {
  if (type == jumpFrom) co_return false;
  toast.ThrowWarning(AlphaVersion::Master((type ? name_of(*type) : "") + "へのジャンプ機能"));
  co_return true;
}
