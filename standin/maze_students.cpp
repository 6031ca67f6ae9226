#include "standin/maze_students.h"

#include <algorithm>

#include "api/records/all.h"
#include "standin/periods.h"
#include "standin/status.h"

namespace standin {

namespace {

struct Lent {
  std::string code;
  Player* lender;
  one<Character> student;
};

/// Whom the others in the player's circle have set to help, the strongest first.
std::vector<Lent> LentByCircle(Call& call) {
  std::vector<Lent> all;
  std::string own = call.player.Only<User>()->Code;
  auto* circle = call.everyone.CircleOf(own);
  if (!circle) return all;
  for (auto& member : circle->Members) {
    auto* lender = member.UserCode == own ? nullptr : call.everyone.Find(member.UserCode);
    if (!lender) continue;
    auto set = lender->Only<CircleSupportCharacterSet>();
    for (auto& id : {set->AttackerCharacterId, set->DefenderCharacterId, set->SupporterCharacterId}) {
      auto student = id ? lender->Find<Character>(*id) : one<Character>();
      if (student) all.push_back({member.UserCode, lender, student});
    }
  }
  std::ranges::stable_sort(all, std::greater(), [](auto& lent) { return lent.student->CombatPower; });
  return all;
}

i32 RankOf(Call& call) { return call.player.Only<User>()->PlayerRank; }

/// Somebody who has such a student, for those whom no friend has set.
std::string AnyLenderOf(Call& call, i64 style) {
  for (auto& [code, other] : call.everyone.Players) {
    if (&other != &call.player && other.With<&Character::CharacterMasterId>(style))
      return other.Only<User>()->Name.Raw();
  }
  return "番人";
}

}  // namespace

Character InMaze(Call& call, const Player& owner, const Character& character) {
  auto student = Linked(owner, character);
  student.Level = std::min(student.Level, RankOf(call));
  return student;
}

MazeStudent StudentOf(Call& call, const MazeMember& member) {
  static const Player Nobody;
  bool isOwn = member.CharacterId;
  auto* friendly = call.everyone.Find(member.LenderCode);
  auto& owner = isOwn ? call.player : friendly ? *friendly : Nobody;
  auto known = owner.With<&Character::CharacterMasterId>(member.CharacterMasterId);
  Character untrained{.CharacterMasterId = member.CharacterMasterId,
                      .CharacterRarity = call.world.Find<CharacterMaster>(member.CharacterMasterId)->DefaultRarity,
                      .AffectionLevel = 1};
  auto student = known ? *known : untrained;
  student.Level = member.Level;
  return {student, isOwn ? nullptr : &owner};
}

bool IsHelpByType(const MazeRun& run) { return run.Step % 2 == 0; }

std::vector<i64> HelpersOf(Call& call, i32 kind) {
  auto& run = call.player.Remembered().Maze;
  auto canHelp = [&](const CharacterMaster& style) {
    bool isHere = std::ranges::any_of(run.Members, [&](auto& m) { return m.CharacterMasterId == style.Id; });
    auto own = IsHelpByType(run) ? static_cast<i32>(style.Type) : static_cast<i32>(style.Attribute);
    return !isHere && own == kind;
  };
  std::vector<i64> helpers;
  for (auto& lent : LentByCircle(call)) {
    i64 style = lent.student->CharacterMasterId;
    bool isNew = std::ranges::find(helpers, style) == helpers.end();
    if (isNew && canHelp(*call.world.Find<CharacterMaster>(style))) helpers.push_back(style);
  }
  if (!helpers.empty()) return helpers;
  for (auto& style : call.world.All<CharacterMaster>()) {
    if (canHelp(*style)) helpers.push_back(style->Id);
  }
  return helpers;
}

MazeMember Helper(Call& call, i64 style) {
  for (auto& [code, lender, student] : LentByCircle(call)) {
    if (student->CharacterMasterId != style) continue;
    return {.Level = InMaze(call, *lender, *student).Level,
            .CharacterMasterId = style,
            .Helper = lender->Only<User>()->Name.Raw(),
            .LenderCode = code};
  }
  return {.Level = RankOf(call), .CharacterMasterId = style, .Helper = AnyLenderOf(call, style)};
}

bool IsRecommended(Call& call, i64 style) {
  auto current = call.world.First<MazeRecommendedPartyMaster>(
      [&](auto& party) { return IsBetween(call.now, party.StartDate, party.EndDate); });
  return std::ranges::find(current->CharacterMasterIds, style) != current->CharacterMasterIds.end();
}

}  // namespace standin
