#pragma once

#include <string>
#include <string_view>

#include "ui_framework/navigator.h"

/// Leads to screens and windows by their keys. What this build doesn't have yet is announced instead, and what the
/// server has closed says so.
class IDestinations {
 public:
  virtual ~IDestinations() = default;
  virtual bool Has(std::string_view key) const = 0;
  virtual Task<> MoveTo(std::string key, std::string_view name, ArgsPtr args = nullptr) = 0;
  virtual Task<> Open(std::string key, std::string_view name, ArgsPtr args = nullptr) = 0;
};

class IFunctionBlocker;
class IToastComponent;

class Destinations : public Kept, public IDestinations {
 public:
  using Exposes = Interfaces<IDestinations>;
  Destinations(IGameNavigator& navigator, IToastComponent& toast, IFunctionBlocker& functionBlocker)
      : navigator(navigator), toast(toast), functionBlocker(functionBlocker) {}
  bool Has(std::string_view key) const override;
  Task<> MoveTo(std::string key, std::string_view name, ArgsPtr args) override;
  Task<> Open(std::string key, std::string_view name, ArgsPtr args) override;

 private:
  Task<bool> CanEnter(std::string key, std::string_view name);

  IGameNavigator& navigator;
  IToastComponent& toast;
  IFunctionBlocker& functionBlocker;
};
