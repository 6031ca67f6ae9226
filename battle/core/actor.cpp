#include "battle/core/actor.h"

void Actor::SetState(ActorStates states, bool on) {
  auto all = static_cast<i32>(State), some = static_cast<i32>(states);
  State = static_cast<ActorStates>(on ? all | some : all & ~some);
}

void Actor::UpdateHudEmergencyState(const StatusView& status) {
  float percentage = static_cast<float>(status.CurrentHp) / static_cast<float>(status.MaxHp) * 100;
  SetState(ActorStates::Emergency, !(percentage > 30));
}
