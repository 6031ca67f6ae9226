#pragma once

/// What a screen says when its Stepper cannot go one further.
constexpr const char* NoFurther(int by) {
  return by > 0 ? "これ以上アイテムを増やせません" : "これ以上アイテムを減らせません";
}
