#pragma once

#include <string>
#include <vector>

#include "engine/element.h"

/// What a player would frown at in a view as it stands: texts that lost their end or leave the screen, buttons that
/// nobody can press.
std::vector<std::string> Inspect(const Element& view);

/// Colours, sizes and times in a template's text that the theme should give.
std::vector<std::string> RawValuesIn(const std::string& text);
