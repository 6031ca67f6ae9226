#pragma once

#include <optional>
#include <string_view>

/// How a value goes from its start to its end. The numbers stand in stored scenes; unset is the default, `OutQuad`.
enum class Ease {
  Unset,
  Linear,
  InSine,
  OutSine,
  InOutSine,
  InQuad,
  OutQuad,
  InOutQuad,
  InCubic,
  OutCubic,
  InOutCubic,
  InQuart,
  OutQuart,
  InOutQuart,
  InQuint,
  OutQuint,
  InOutQuint,
  InExpo,
  OutExpo,
  InOutExpo,
  InCirc,
  OutCirc,
  InOutCirc,
  InElastic,
  OutElastic,
  InOutElastic,
  InBack,
  OutBack,
  InOutBack,
  InBounce,
  OutBounce,
  InOutBounce,
  Flash,  // the four flashes go there and back
  InFlash,
  OutFlash,
  InOutFlash,
};

/// The part of the way at a part of the time, both from 0 to 1. Some curves swing beyond.
double Eased(Ease ease, double time);

/// "OutBack", as authored files may write it.
std::optional<Ease> EaseNamed(std::string_view name);
