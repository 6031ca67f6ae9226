#pragma once

#include "api/records/enumerations.h"
#include "api/records/record.h"
#include "app/audio_manager.h"
#include "ui_framework/screen_component.h"

struct ArticleAnnouncementMaster;
struct ImageAnnouncementMaster;

// Where screens begin when something else leads to them. Without arguments each begins as usual.

// clang-format off
ENUMERATION(ShopCategoryTypes, None = 0, LimitedTime = 1, General = 2, MissionPass = 3, Subscription = 4, Gem = 5)
/// What `GameUi/ShopTopWindow` closes with.
ENUMERATION(ShopPageTypes, None = 0, Limited = 1, Gem = 2, Exchange = 3)
// clang-format on

/// `GameUi/Shop`
struct ShopArgs : ViewArgs {
  explicit ShopArgs(ShopCategoryTypes category = {}, opt<i64> product = {})
      : CategoryType(category), ShopProductMasterId(product) {}
  ShopCategoryTypes CategoryType;
  opt<i64> ShopProductMasterId;
};
/// `GameUi/Exchange`
struct ExchangeArgs : ViewArgs {
  explicit ExchangeArgs(opt<i64> exchange) : FirstExchangeMasterId(exchange) {}
  explicit ExchangeArgs(ExchangeTypes type) : IsEventExclusive(type == ExchangeTypes::Event), FirstExchangeType(type) {}
  bool IsEventExclusive = false;
  opt<i64> FirstExchangeMasterId;
  opt<ExchangeTypes> FirstExchangeType;
};
/// `GameUi/Gacha`
struct GachaArgs : ViewArgs {
  explicit GachaArgs(opt<i64> gacha) : GachaMasterId(gacha) {}
  opt<i64> GachaMasterId;
};

/// Screens of one event, or of a group of events: `GameUi/MainQuest`, `GameUi/ChallengeStage`.
struct EventArgs : ViewArgs {
  explicit EventArgs(i64 event) : EventMasterId(event) {}
  i64 EventMasterId;
};
/// `GameUi/ChallengeEvent`, `GameUi/NewStoryEvent`, `GameUi/EventMission`
struct EventGroupArgs : ViewArgs {
  explicit EventGroupArgs(i64 group) : EventGroupMasterId(group) {}
  i64 EventGroupMasterId;
};
/// `GameUi/SevenDaysMission`
struct SevenDaysMissionArgs : ViewArgs {
  explicit SevenDaysMissionArgs(i64 group) : GradualMissionGroupsMasterId(group) {}
  i64 GradualMissionGroupsMasterId;
};

/// `GameUi/CharacterList`
struct CharacterListArgs : ViewArgs {
  explicit CharacterListArgs(bool showAffection) : ShowAffection(showAffection) {}
  bool ShowAffection;
};
/// `GameUi/Affection`, with a student of the player
struct AffectionArgs : ViewArgs {
  explicit AffectionArgs(i64 character) : CharacterId(character) {}
  i64 CharacterId;
};
/// `GameUi/CharacterDetail`, with a student of the player and the music that plays on
struct CharacterDetailArgs : ViewArgs {
  CharacterDetailArgs(i64 character, BgmArgs music) : CharacterId(character), Bgm(std::move(music)) {}
  i64 CharacterId;
  BgmArgs Bgm;
};
/// Screens that know where the player came from, and how many of a thing they came for: `GameUi/CharacterTopWindow`,
/// `GameUi/LevelLink`, `GameUi/SmartDeviceWindow`.
struct OriginArgs : ViewArgs {
  explicit OriginArgs(opt<JumpTypes> from, i32 returnQuantity = 0) : JumpFrom(from), ReturnQuantity(returnQuantity) {}
  opt<JumpTypes> JumpFrom;
  i32 ReturnQuantity;
};

/// `GameUi/News`, which closes with a `JumpViewModel`. Without articles it fetches them.
struct NewsArgs : ViewArgs {
  explicit NewsArgs(list<one<ArticleAnnouncementMaster>> articles) : ArticleAnnouncementMasters(std::move(articles)) {}
  list<one<ArticleAnnouncementMaster>> ArticleAnnouncementMasters;
};
/// `GameUi/NewsPopWindow`
struct NewsPopArgs : ViewArgs {
  explicit NewsPopArgs(list<one<ImageAnnouncementMaster>> images) : ImageAnnouncementMasters(std::move(images)) {}
  list<one<ImageAnnouncementMaster>> ImageAnnouncementMasters;
};
/// The windows of login bonuses: `GameUi/MonthlyLoginBonusWindow` and its like.
struct LoginBonusWindowArgs : ViewArgs {
  explicit LoginBonusWindowArgs(i64 bonus) : LoginBonusId(bonus) {}
  i64 LoginBonusId;  // the player's
  bool EnableStampAnimation = true;
};
/// `GameUi/SevenDaysMissionListWindow`, which closes with the chosen group.
struct SevenDaysMissionListArgs : ViewArgs {
  explicit SevenDaysMissionListArgs(std::vector<i64> groups) : GradualMissionGroupsMasterIds(std::move(groups)) {}
  std::vector<i64> GradualMissionGroupsMasterIds;
};
