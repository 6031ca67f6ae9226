#pragma once

#include <string>

#include "base/container.h"

class IMemoryDB;

class IScenarioService {
 public:
  static constexpr const char* UsernamePlaceholder = "%usernameusernameuserna%";

  virtual ~IScenarioService() = default;
  /// A text of the game that may address the player; the name is shown as it was typed.
  virtual std::string ReplaceUsernamePlaceholder(std::string text) const = 0;
};

class ScenarioService : public IScenarioService {
 public:
  using Exposes = Interfaces<IScenarioService>;
  explicit ScenarioService(IMemoryDB& db) : db(db) {}
  std::string ReplaceUsernamePlaceholder(std::string text) const override;

 private:
  IMemoryDB& db;
};
