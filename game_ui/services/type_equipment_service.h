#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"

class IMemoryDB;
struct TypeEquipmentMaster;
struct TypeEquipmentStage;

struct TypeEquipmentStatus {
  i32 Hp{}, Attack{}, Defense{};
  TypeEquipmentStatus& operator+=(const TypeEquipmentStatus& more);
  bool operator==(const TypeEquipmentStatus&) const = default;
};

/// What the stage adds with so many of its levels.
TypeEquipmentStatus StatusOf(const TypeEquipmentStage& stage, i32 levels);

/// The player's piece of this kind for the characters of this type; 0 before its first level.
i32 TypeEquipmentLevelOf(const IMemoryDB& db, CharacterTypes characterType, TypeEquipmentTypes type);
one<TypeEquipmentMaster> TypeEquipmentOf(const IMemoryDB& db, CharacterTypes characterType, TypeEquipmentTypes type);

/// The four pieces that strengthen all characters of one type.
class ITypeEquipmentService {
 public:
  virtual ~ITypeEquipmentService() = default;

  struct Stage {
    one<TypeEquipmentMaster> Master;
    one<TypeEquipmentStage> Row;
  };
  /// The stage to which the next level belongs, or one that lies so many levels further on.
  virtual Stage GetStage(CharacterTypes characterType, TypeEquipmentTypes type, i32 additionalLevel) const = 0;
  virtual TypeEquipmentStatus GetTypeEquipmentStatus(CharacterTypes characterType, TypeEquipmentTypes type,
                                                     i32 level) const = 0;
  /// What all of the player's pieces add together, or four pieces of this level.
  virtual TypeEquipmentStatus GetTotalTypeEquipmentStatus(CharacterTypes characterType, opt<i32> level = {}) const = 0;
};

class TypeEquipmentService : public ITypeEquipmentService {
 public:
  using Exposes = Interfaces<ITypeEquipmentService>;
  explicit TypeEquipmentService(IMemoryDB& db) : db(db) {}

  Stage GetStage(CharacterTypes characterType, TypeEquipmentTypes type, i32 additionalLevel) const override;
  TypeEquipmentStatus GetTypeEquipmentStatus(CharacterTypes characterType, TypeEquipmentTypes type,
                                             i32 level) const override;
  TypeEquipmentStatus GetTotalTypeEquipmentStatus(CharacterTypes characterType, opt<i32> level = {}) const override;

 private:
  IMemoryDB& db;
};
