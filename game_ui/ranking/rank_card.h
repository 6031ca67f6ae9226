#pragma once

#include <string>
#include <vector>

#include "api/records/record.h"
#include "base/fields.h"
#include "base/player_text.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/trophy/trophy_args.h"

class IMemoryDB;

/// A place in a ranking, as `RankCard.qml` shows it: of a player, or of a circle.
struct RankCard {
  i32 Rank{};
  std::string UserCode{};
  PlayerText PlayerName{};
  std::string ScoreHead{}, Score{};
  std::string Note{};         // a second score
  std::string PlayerLevel{};  // empty where nobody asks for it
  bool IsOwn = false;
  IconArgs Icon{};
  std::optional<TrophyArgs> Trophy{};
  FIELDS(Rank, PlayerName, ScoreHead, Score, Note, PlayerLevel, IsOwn, Icon, Trophy)
};

/// A whole ranking, as `RankingBoard.qml` shows it.
struct RankingBoard {
  std::string RankingName{};
  std::string Figure{};  // who stands beside it
  std::vector<RankCard> Cards{};
  std::string Place{}, ScoreHead{}, Score{};  // the player's own
  int Own = -1;                               // their row
  bool IsLost = false;                        // it could not be loaded
  FIELDS(RankingName, Figure, Cards, Place, ScoreHead, Score, Own, IsLost)
};

/// "<size=46>3</size><size=30>位</size>"; a share where there is no rank, and words where there is neither.
std::string OwnPlaceText(opt<i32> rank, opt<f32> percent = {});
/// The figure of a student; that of the navigator for none.
std::string FigureOfLeader(const IMemoryDB& db, opt<i64> characterMasterId);
