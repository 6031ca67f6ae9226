#pragma once

#include <string>

#include "base/container.h"
#include "game_ui/icons/icon_args.h"

class IItemService;
class IMemoryDB;

/// What is given, sold or won. Every record that names a thing is one.
struct GrantedThing {
  ThingTypes Type{};
  i64 Quantity{};
  opt<i64> Id{};

  GrantedThing(ThingTypes type, i64 quantity, opt<i64> id = {}) : Type(type), Quantity(quantity), Id(id) {}
  template <class R>
    requires requires(const R& record) { record.ThingType, record.ThingId; }
  GrantedThing(const R& record) : Type(record.ThingType), Id(record.ThingId) {
    if constexpr (requires { record.ThingQuantity; }) Quantity = record.ThingQuantity;
    else Quantity = record.Quantity;
  }
  template <class R>
    requires requires(const R& record) { record.Type, record.Id, record.Quantity; }
  GrantedThing(const R& record) : Type(record.Type), Quantity(record.Quantity), Id(record.Id) {}
};

/// Mining points are shown by the level of the mine alone.
constexpr bool HasIcon(ThingTypes type) { return type != ThingTypes::MiningLevelPoint; }

struct IconArgsFromThingResult {
  IconArgs Args;
  i64 Quantity{};
  std::string Name;
};

/// The icon of any thing: `icons.From(*reward).Args`.
class IIconArgsFromThing {
 public:
  virtual ~IIconArgsFromThing() = default;
  virtual IconArgsFromThingResult From(const GrantedThing& thing, bool disableAutoGenerateParts = false) const = 0;
};

class IconArgsFromThing : public IIconArgsFromThing {
 public:
  using Exposes = Interfaces<IIconArgsFromThing>;
  IconArgsFromThing(IMemoryDB& db, IItemService& items) : db(db), items(items) {}
  IconArgsFromThingResult From(const GrantedThing& thing, bool disableAutoGenerateParts = false) const override;

 private:
  IMemoryDB& db;
  IItemService& items;
};

/// All that is given together. Without a package nothing is.
std::vector<IconArgs> RewardIcons(const IMemoryDB& db, const IIconArgsFromThing& icons, opt<i64> rewardPackageMasterId);

/// What the skills of a memory do, in their order.
std::vector<SkillKinds> SkillKindsOf(const IMemoryDB& db, i64 memoryMasterId);
