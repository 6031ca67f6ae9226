#pragma once

#include "ui_framework/open.h"

/// The hall from which all quests begin
struct QuestTopArgs {
  static constexpr auto Page = "GameUi/QuestTop";
};
