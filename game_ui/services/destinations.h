#pragma once

#include <string>

#include "ui_framework/navigator.h"

/// Leads to screens and windows by their keys. What the server has closed says so instead.
class IDestinations {
 public:
  virtual ~IDestinations() = default;
  virtual Task<> MoveTo(std::string key, ArgsPtr args = nullptr) = 0;
  virtual Task<> Open(std::string key, ArgsPtr args = nullptr) = 0;
};

class IFunctionBlocker;

class Destinations : public Kept, public IDestinations {
 public:
  using Exposes = Interfaces<IDestinations>;
  Task<> MoveTo(std::string key, ArgsPtr args) override;
  Task<> Open(std::string key, ArgsPtr args) override;

 private:
  Task<bool> CanEnter(std::string key);

  IGameNavigator& navigator = Given();
  IFunctionBlocker& functionBlocker = Given();
};
