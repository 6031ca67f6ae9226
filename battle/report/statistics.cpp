/*
 * Replays a battle's events into one line per pawn and then picks the player's best from these
 * lines. Count takes the events in order and finds or creates lines through EntryOf. That reads
 * the master data, so an event carrying it has to precede the first one about a pawn.
 */
#include "battle/report/statistics.h"

#include <algorithm>

namespace {

class Count {
 public:
  BattleReport Report;

  void Add(const IBattleEngineEvent& event) {
    if (auto* news = event.As<MasterDataUpdatedEvent>()) masterData = news->MasterData;
    if (auto* turn = event.As<TurnStartedEvent>()) Report.TurnsPassed = turn->TurnNumber;
    // Called only to create the line, so a pawn that never acts is still listed, in order of
    // arrival.
    if (auto* spawned = event.As<PawnSpawnedEvent>()) EntryOf(*spawned->Pawn);
    if (auto* hit = event.As<PawnReceivedDamageEvent>()) Add(*hit);
    if (auto* healing = event.As<PawnReceivedHealingEvent>()) Add(*healing);
    if (auto* died = event.As<PawnDiedEvent>()) {
      if (auto* entry = EntryOf(*died->Pawn)) entry->HasDied = true;
    }
  }

 private:
  void Add(const PawnReceivedDamageEvent& hit) {
    auto* target = EntryOf(*hit.Pawn);
    // A hit on someone without a line is dropped entirely, for the attacker too.
    if (!target) return;
    if (target->IsEnemyPawn) Report.TotalDamageScore += hit.HpDamageAmount;
    target->DamageReceived += hit.HpDamageAmount;
    // Damage to oneself counts as received, and for an enemy in the total score, but not as
    // applied.
    if (hit.SourcePawn->Id == hit.Pawn->Id) return;
    // Looking up the source may add a line and move the vector's storage, so `target` must not be
    // used from here on.
    if (auto* source = EntryOf(*hit.SourcePawn)) source->DamageApplied += hit.HpDamageAmount;
  }
  void Add(const PawnReceivedHealingEvent& healing) {
    auto* source = EntryOf(*healing.SourcePawn);
    if (!source) return;
    // An enemy hit for 500 and healed by 200 leaves a score of 300.
    if (healing.Pawn->Team == Teams::Enemy) Report.TotalDamageScore -= healing.HealingAmount;
    source->HealApplied += healing.HealingAmount;
  }

  /// The pawn's own line. A dummy has none, nor has one of whom the battle has not told.
  BattleReportEntry* EntryOf(const PawnView& pawn) {
    auto& pawns = masterData->Pawns;
    auto view = std::ranges::find_if(pawns, [&](auto& listed) { return listed->Id && listed->Id == pawn.Id; });
    if (view == pawns.end() || Has((*view)->Flags, PawnMasterViewFlags::IsDummy)) return nullptr;

    auto& entries = Report.Entries;
    auto entry = std::ranges::find(entries, *pawn.Id, &BattleReportEntry::Id);
    if (entry != entries.end()) return &*entry;
    return &entries.emplace_back(BattleReportEntry{.Id = *pawn.Id, .IsEnemyPawn = pawn.Team == Teams::Enemy});
  }

  one<MasterDataView> masterData;
};

/// Whoever has most of a figure. Of equal ones, whoever came first.
opt<PawnId> BestOf(const BattleReport& report, i64 BattleReportEntry::* figure) {
  const BattleReportEntry* best = nullptr;
  for (auto& entry : report.Entries) {
    // Starting from 0 with a strict comparison leaves out whoever did nothing. Of 40, 70 and 70
    // the second wins.
    if (!entry.IsEnemyPawn && entry.*figure > (best ? best->*figure : 0)) best = &entry;
  }
  return best ? opt<PawnId>(best->Id) : opt<PawnId>();
}

}  // namespace

BattleReport CreateBattleReport(const std::vector<IBattleEngineEvent>& events) {
  Count count;
  for (auto& event : events) count.Add(event);
  // A member of a local isn't moved implicitly, so without std::move the entries would be copied.
  return std::move(count.Report);
}

BattleMvps MvpsOf(const BattleReport& report) {
  return {.Attacker = BestOf(report, &BattleReportEntry::DamageApplied),
          .Defender = BestOf(report, &BattleReportEntry::DamageReceived),
          .Healer = BestOf(report, &BattleReportEntry::HealApplied)};
}
