#include "game_ui/services/destinations.h"

#include "engine/templates.h"
#include "game_ui/kit/notices.h"

bool Destinations::Has(std::string_view key) const { return Templates::Has(key); }

bool Destinations::IsThere(std::string_view key, std::string_view name) {
  if (Has(key)) return true;
  toast.ThrowWarning(std::string(name) + "はマスター版で実装予定です");
  return false;
}

Task<> Destinations::MoveTo(std::string key, std::string_view name, ArgsPtr args) {
  if (IsThere(key, name)) co_await navigator.MoveToComponent(std::move(key), std::move(args));
}

Task<> Destinations::Open(std::string key, std::string_view name, ArgsPtr args) {
  if (IsThere(key, name)) co_await navigator.OpenWindow(std::move(key), std::move(args));
}
