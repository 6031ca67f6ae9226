/*
 * Offers read-only questions about the exercise, answered from the store. Callers use the
 * interface, and the class behind it only holds a reference to the store. An ExerciseReward is a
 * finished copy for display, so it does not follow later fights and has to be generated again.
 */
#pragma once

#include <string>
#include <vector>

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "base/container.h"
#include "base/instant.h"

class IMemoryDB;
struct RewardMaster;
struct TacticStageResult;

ENUMERATION(ExerciseDifficulties, None, Normal, Hard, Expert, Legend, Endless)

/// Until the last day on which its rewards can be had.
bool IsExerciseOpen(const IMemoryDB& db, Instant now);

/// A reward for the damage that a boss has taken in one fight.
struct ExerciseReward {
  // In percent, not as a share: 25 stands for a quarter. Empty where the reward has no such
  // threshold.
  opt<f32> MinDamagePercent;
  opt<i64> MinDamage;
  // The first reward of its package.
  one<RewardMaster> Reward;
  bool IsEarned = false;
};

class ISchoolTacticalExerciseService {
 public:
  virtual ~ISchoolTacticalExerciseService() = default;
  virtual std::vector<ExerciseReward> GenerateSchoolTacticalExerciseRewardArgs(i64 questMasterId) const = 0;
  virtual i32 GetAvailableTryCount() const = 0;
  /// Without a result: "--".
  virtual std::string GetDamageRewardText(ExerciseDifficulties difficulty,
                                          const one<TacticStageResult>& result) const = 0;
  virtual opt<i32> GetMaxTryCount() const = 0;
  // Judged within the quest's own group; false for an unknown quest.
  virtual bool IsMaxDifficulty(i64 questMasterId) const = 0;
};

class SchoolTacticalExerciseService : public ISchoolTacticalExerciseService {
 public:
  using Exposes = Interfaces<ISchoolTacticalExerciseService>;
  explicit SchoolTacticalExerciseService(IMemoryDB& db) : db(db) {}
  std::vector<ExerciseReward> GenerateSchoolTacticalExerciseRewardArgs(i64 questMasterId) const override;
  i32 GetAvailableTryCount() const override;
  std::string GetDamageRewardText(ExerciseDifficulties difficulty, const one<TacticStageResult>& result) const override;
  opt<i32> GetMaxTryCount() const override;
  bool IsMaxDifficulty(i64 questMasterId) const override;

 private:
  // Not owned, so the store must outlive the service.
  IMemoryDB& db;
};
