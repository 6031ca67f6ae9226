#pragma once

#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;

enum class CurrencyTypes { Unknown, Item, Gem, Money };

/// The ways to pay one cost, in the order in which they are spent.
struct CurrencyCalculateArgs {
  struct Item {
    CurrencyTypes Type{};
    i64 RequiredQuantity{};  // pays the whole cost alone
    opt<i64> ItemMasterId{};
    opt<GemTypes> GemType{};
  };
  std::vector<Item> Items;
};

struct CurrencyCalculateResult {
  struct Item {
    CurrencyTypes Type{};
    opt<i64> ItemMasterId;
    opt<GemTypes> GemType;
    i64 BeforeQuantity{};
    i64 AfterQuantity{};  // below zero at the last one: what the player lacks
  };
  bool Enough = false;
  std::vector<Item> Items;
};

/// Foretells how the server takes a cost that may be paid in several currencies.
class ICurrencyService {
 public:
  virtual ~ICurrencyService() = default;
  virtual CurrencyCalculateResult Calculate(const CurrencyCalculateArgs& args) const = 0;
};

class CurrencyService : public ICurrencyService {
 public:
  using Exposes = Interfaces<ICurrencyService>;
  explicit CurrencyService(IMemoryDB& db) : db(db) {}
  CurrencyCalculateResult Calculate(const CurrencyCalculateArgs& args) const override;

 private:
  IMemoryDB& db;
};
