/*
 * Fills two windows about party bonuses from the master tables. One lists the bonus details of two
 * types and marks those that IPartyBuffService says the given characters earn. The other lists the
 * buffs of a maze's recommended party, with as many active as there are favoured members present.
 * Both work everything out in Show and publish finished rows, so a change of party needs another
 * Show.
 */
#include "game_ui/party_bonus/party_bonus.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/records/maze.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/period.h"
#include "ui_framework/views.h"

namespace {

// ---- What members earn by what they have in common

struct PartyBuffRow {
  std::string Picture, Description, EffectText;
  bool Has = false;
  i32 MaxRequiredOverlapCount{};  // so many must have it in common
  // The overlap count stays out of the fields, as it only serves the sorting in RowsOf.
  FIELDS(Picture, Description, EffectText, Has)
};

class PartyBuffDetailController : public ModalController<> {
 public:
  void Show(const PartyBuffDetailArgs& args) {
    Frame = ClosingFrame(args.IsEnemy ? "エネミー編成ボーナス" : "編成ボーナス");
    auto earned = buffs.Retrieve(args.CharacterMasterIds, args.IsEnemy);
    // At most one detail of this type is earned, so one comparison settles it. Clever buffs come
    // as a list, which is searched for each detail.
    AttributeOrTeamBuffs = RowsOf(PartyBonusTypes::AttributeOrTeam, [&](i64 detail) {
      return earned.AttributeOrTeamBuffDetailMasterId == opt<i64>(detail);
    });
    CleverBuffs = RowsOf(PartyBonusTypes::Clever,
                         [&](i64 detail) { return std::ranges::count(earned.CleverBuffDetailMasterIds, detail) > 0; });
  }

  Property<std::vector<PartyBuffRow>> AttributeOrTeamBuffs, CleverBuffs;
  FIELDS_OF(ModalController, AttributeOrTeamBuffs, CleverBuffs)

 private:
  // Makes a row for each detail of the first bonus of this type. The caller's test decides only
  // the mark, so details that are not earned are listed as well.
  template <class Has>
  std::vector<PartyBuffRow> RowsOf(PartyBonusTypes type, Has has) const {
    auto bonus = db.PartyBonusesMaster.First([&](auto& bonus) { return bonus.Type == type; });
    std::vector<PartyBuffRow> rows;
    for (auto& detail : db.PartyBonusDetailsMaster.Naming(bonus)) {
      auto& row = rows.emplace_back(PartyBuffRow{.Picture = AcquirePartyBuffTextureKey(detail->AssetId),
                                                 .Description = detail->Description,
                                                 .EffectText = detail->EffectText,
                                                 .Has = has(detail->Id)});
      for (auto& pattern : db.PartyBonusPatternsMaster.Naming(detail)) {
        // Takes the largest overlap of any kind over all patterns of the detail. Patterns of 3, 0,
        // 0 and 2, 2, 0 give 3; a detail without patterns stays at 0 and comes first.
        row.MaxRequiredOverlapCount = std::max(
            {row.MaxRequiredOverlapCount, *pattern->AttributeOverlap, *pattern->TeamOverlap, *pattern->CleverOverlap});
      }
    }
    // The sort is stable, so rows that need equally many keep the order of the table.
    std::ranges::stable_sort(rows, {}, &PartyBuffRow::MaxRequiredOverlapCount);
    return rows;
  }

  IMemoryDB& db = Given();
  IPartyBuffService& buffs = Given();
};

// ---- What the maze gives to those whom it favours

struct PartyBonusRow {
  std::string HeadText, BodyText;
  bool IsActive = false;
  FIELDS(HeadText, BodyText, IsActive)
};

class PartyBonusController : public ModalController<> {
 public:
  void Show(const PartyBonusArgs& args) {
    Frame = ClosingFrame("特効ボーナス");
    // A maze can have several rows with different periods, so the row must be open now as well as
    // belong to the maze.
    auto party = db.MazeRecommendedPartiesMaster.First([&](auto& party) {
      return party.MazeMasterId == *args.MazeMasterId && IsOpen(party, time.Now(), Bounds::Both);
    });
    // Goes through the members, not the recommended ids, so an id listed twice in the arguments
    // counts twice.
    auto count = std::ranges::count_if(
        args.CharacterMasterIds, [&](i64 member) { return std::ranges::count(party->CharacterMasterIds, member) > 0; });
    std::vector<PartyBonusRow> rows;
    for (auto& buff : party->Buffs) {
      // Rows count from 1, and buff n is active from n favoured members on. With two of them, rows
      // 1 and 2 are active and row 3 is not.
      auto number = std::ssize(rows) + 1;
      rows.push_back({.HeadText = "編成数：" + std::to_string(number), .BodyText = buff, .IsActive = number <= count});
    }
    Bonuses = std::move(rows);
  }

  Property<std::vector<PartyBonusRow>> Bonuses;
  FIELDS_OF(ModalController, Bonuses)

 private:
  IMemoryDB& db = Given();
  IAdjustedTime& time = Given();
};

}  // namespace

void RegisterPartyBonus(Scope& root) {
  AddWindow<PartyBuffDetailController, PartyBuffDetailArgs>(root, "game_ui/party_bonus/PartyBuffDetailWindow.qml");
  AddWindow<PartyBonusController, PartyBonusArgs>(root, "game_ui/party_bonus/PartyBonusWindow.qml");
}
