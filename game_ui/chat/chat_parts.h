/*
 * Declares the call that adds the chat's windows to a scope.
 */
#pragma once

#include "game_ui/kit/modal_controller.h"
#include "ui_framework/views.h"

class Scope;

void RegisterChatWindows(Scope& root);
