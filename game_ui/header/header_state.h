#pragma once

#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "base/fields.h"
#include "base/instant.h"
#include "base/player_text.h"
#include "game_ui/header/header.h"
#include "game_ui/icons/icon_args.h"

class IBadgeService;
class IMemoryDB;
struct BannerArgs;

// What the header shows, as its templates read it.

struct HeaderModel {
  // Which parts are there.
  bool Title{}, Money{}, Gem{}, Menu{}, Home{}, Ticket{}, Point{}, Profile{}, Footer{}, GemDetail{}, VipRank{};
  std::string TitleText;
  bool IsOfMaze{}, CanBack{}, CanHelp{}, CanGuide{};
  FIELDS(Title, Money, Gem, Menu, Home, Ticket, Point, Profile, Footer, GemDetail, VipRank, TitleText, IsOfMaze,
         CanBack, CanHelp, CanGuide)

  static HeaderModel From(const HeaderArgs& args);
  void KeepOnlyPartsOf(const HeaderModel& other);
};

struct HeaderUserModel {
  std::string Money, Gems, PaidGems, Tickets, TicketPicture, Points, PointPicture, Rank, TotalPower, VipRank;
  PlayerText Name;
  IconArgs Icon;
  bool HasNews{};
  FIELDS(Money, Gems, PaidGems, Tickets, TicketPicture, Points, PointPicture, Rank, TotalPower, VipRank, Name, Icon,
         HasNews)

  static HeaderUserModel From(const IMemoryDB& db, const HeaderArgs& args);
};

/// A button of the footer or of the menu.
struct HeaderButton {
  int Key{};
  std::string Name;  // in English, for whoever looks for it
  std::string Text, Icon;
  bool IsPresent = false, IsLocked = false, IsUnlocking = false;
  bool HasBadge = false, IsDue = false;  // something waits there; it can be received at once
  std::string Note;                      // what is special there today
  FIELDS(Key, Name, Text, Icon, IsPresent, IsLocked, IsUnlocking, HasBadge, IsDue, Note)
};

struct HeaderBanner {
  std::string Picture, ExpireDate;
  FIELDS(Picture, ExpireDate)
};
/// The picture of a banner, empty where banners of its kind have none.
std::string PictureOf(const BannerArgs& banner);

ENUMERATION(MiningStates, None, Active, Slow, Stop)
/// How far the students have come who explore while the player is away.
struct MiningProgressModel {
  ByName<MiningStates> State{};
  std::string Time;
  FIELDS(State, Time)

  static MiningProgressModel From(const IMemoryDB& db, Instant now);
  bool operator==(const MiningProgressModel&) const = default;
};

/// Where something waits, by the buttons of the footer.
Task<FooterButtonFlags> GetBadgeFlag(IBadgeService& badges);
