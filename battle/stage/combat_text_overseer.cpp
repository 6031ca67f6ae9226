#include "battle/stage/combat_text_overseer.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>
#include <ranges>

#include <fmt/format.h>

#include "base/loop.h"
#include "base/motion/tween.h"
#include "base/random.h"
#include "base/text_format.h"
#include "engine/picture.h"

namespace {

constexpr const char *Text = "Battle/DamageText", *ShieldText = "Battle/ShieldDamageText";

// Below the point that was hit, so that faces can be seen, and how a text comes there and stays.
constexpr Vec3 PositionOffset{0, -2.4, 0};
constexpr double StartPositionYOffset = -1.6, Deviation = 1.6, MoveInSeconds = 0.14, StaySeconds = 0.85,
                 GoneInSeconds = 0.1;
constexpr double LabelPart = 0.4;
constexpr double WordPart = 0.68;  // words are wider than numbers, and often several students have one at once
constexpr double GoneAt = 0.4, WholeAt = 0.7;  // parts of the distance from which it was seen first

Vec3 Deviate(Vec3 position) {
  double angle = Random::Real(0, 2 * std::numbers::pi), distance = Deviation * std::sqrt(Random::Real(0, 1));
  return position + Vec3{std::cos(angle) * distance, std::sin(angle) * distance / 2, 0};
}

/// The template's letters are this many times as large, and it stands that much smaller in the world.
constexpr double Sharpness = 4;

}  // namespace

Task<Element> CombatTextOverseer::TakeText(std::string key, FontTypes font) {
  constexpr std::array Names{"normal", "critical", "resist", "weak", "miss", "heal", "resist"};
  auto text = co_await cache.TryAcquireSceneObject(std::move(key));
  auto number = static_cast<std::size_t>(font);
  text.Set("look", Names[number < Names.size() ? number : 0]);
  co_return text;
}

/// Lets a text fly to its place, where it stays for a moment until it is free for the next use.
void CombatTextOverseer::Fly(const Element& text, Vec3 position, MotionTypes motion) {
  auto node = stage.WorldOfTexts().PlaceOf(text);
  auto goal = Deviate(position + PositionOffset);
  std::erase_if(flying, [&](auto& other) { return other.Text == text || !other.Text.IsActiveSelf(); });
  flying.push_back({text, goal, Loop::Main().Time()});

  double from = motion == MotionTypes::Up ? StartPositionYOffset : -StartPositionYOffset;
  Tween::KillOf(node);
  node.SetPosition(goal + Vec3{0, from, 0});
  text.SetActive(true);
  Sequence().Wait(MoveInSeconds + StaySeconds).Then([text] { text.SetActive(false); }).Of(node);
  if (!gliding) gliding = Loop::Main().Every(Phase::Tween, [this] { Glide(); });
}

/// No text lies on another one, wherever the camera stands: the older ones move down below the new.
void CombatTextOverseer::MakeRoom() {
  struct Place {
    Vec2 Middle, Size;
  };
  std::vector<Place> taken;
  auto& camera = stage.Camera();
  auto canvas = stage.WorldOfTexts().Owner().Size();
  for (auto& [text, goal, since, seenFrom, wasClear, presence] : std::views::reverse(flying)) {
    auto seen = camera.ToCanvas(goal, canvas);
    if (!seen || !text.IsActiveSelf()) continue;
    double unit = camera.ScaleAt(camera.Depth(goal), canvas);
    Vec2 size{text.Get("wide").AsNumber(), text.Get("high").AsNumber()};
    Place place{*seen, size * (Stage::TextUnit * text.Scale().X * unit)};
    auto liesOn = [&place](const Place& other) {
      auto apart = place.Middle - other.Middle, least = (place.Size + other.Size) * 0.5;
      return std::abs(apart.X) < least.X && std::abs(apart.Y) < least.Y;
    };
    for (auto other = taken.begin(); (other = std::ranges::find_if(taken, liesOn)) != taken.end();) {
      place.Middle.Y = other->Middle.Y - (place.Size.Y + other->Size.Y) / 2 - 1;
    }
    goal.Y -= (seen->Y - place.Middle.Y) / unit;
    taken.push_back(place);
  }
}

/// Moves all texts towards their places. One that the camera has come closer to fades: it tells of an earlier blow. So
/// does that of a student who now makes room for the camera, but not what happens to her while she does.
void CombatTextOverseer::Glide() {
  MakeRoom();
  for (auto& [text, goal, since, seenFrom, wasClear, presence] : flying) {
    auto node = stage.WorldOfTexts().PlaceOf(text);
    // Those that are there already make room also while time stands still after a great blow.
    bool hasArrived = Loop::Main().Time() > since + MoveInSeconds;
    double passed = Loop::Main().Delta(hasArrived ? TimeKind::Unscaled : TimeKind::Scaled);
    node.SetPosition(Between(node.Position(), goal, std::min(1.0, passed / MoveInSeconds * 2)));
    double depth = stage.Camera().Depth(goal);
    if (Loop::Main().Time() < since + 2 * MoveInSeconds) seenFrom = std::max(1.0, depth);
    bool isClear = depth >= effects.ClearUntil();
    wasClear |= isClear;
    double step = Loop::Main().Delta() / GoneInSeconds;
    presence = std::clamp(presence + (wasClear && !isClear ? -step : step), 0.0, 1.0);
    text.SetOpacity(std::clamp((depth / seenFrom - GoneAt) / (WholeAt - GoneAt), 0.0, presence));
  }
}

Task<> CombatTextOverseer::FireCombatText(Vec3 position, std::string text, FontTypes font, int fontSize,
                                          MotionTypes motion) {
  return Fire(position, std::move(text), font, WordPart * fontSize, motion);
}

Task<> CombatTextOverseer::FireDamageText(Vec3 position, std::string value, std::string label, FontTypes font,
                                          int fontSize) {
  double size = fontSize * Sharpness;
  if (label.find_first_not_of(' ') != label.npos) {
    value = fmt::format("<size={}>{}</size>\n<size={}>{}</size>", size * LabelPart, label, size, value);
  }
  return Fire(position, std::move(value), font, fontSize, MotionTypes::Up);
}

Task<> CombatTextOverseer::Fire(Vec3 position, std::string text, FontTypes font, double fontSize, MotionTypes motion) {
  auto item = co_await TakeText(Text, font);
  item.Set("text", text);
  item.Set("size", fontSize * Sharpness);
  Fly(item, position, motion);
}

Task<> CombatTextOverseer::FireMultipleDamageTexts(Vec3 position, int hitCount, i64 damage, std::string label,
                                                   FontTypes font, int fontSize) {
  if (hitCount > 1 && damage / hitCount == 0) hitCount = 1;
  for (int i = 0; i < hitCount; ++i) {
    co_await NextFrame();
    FireDamageText(position, ToUiString(damage / hitCount), label, font, fontSize).Forget();
  }
}

Task<> CombatTextOverseer::FireShieldDamageText(Vec3 position, std::string value, std::string shieldValue,
                                                std::string additionalValue, FontTypes font, SpriteTypes sprite,
                                                double scale) {
  auto picture = sprite == SpriteTypes::EnergyShield ? "Battle/energy_Shield" : "Battle/physical_Shield";
  co_await Pictures::Prepare(picture);
  auto item = co_await TakeText(ShieldText, font);
  item.Set("text", value);
  item.Set("shieldText", shieldValue);
  item.Set("additionalText", additionalValue);
  item.Set("shield", picture);
  item.SetScale({scale, scale});
  Fly(item, position);
}

void CombatTextOverseer::UpdateTotalDamage(PawnId source, i64 damage, int hitCount) {
  if (!recordTotalDamage) return;
  if (damageSource != source) {
    damageSource = source;
    ResetTotalDamage();
  }
  OnTotalDamage({damage, hitCount});
}
