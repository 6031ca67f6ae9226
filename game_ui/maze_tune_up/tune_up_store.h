#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "api/records/by_name.h"
#include "base/signal.h"
#include "game_ui/header/header.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/maze_tune_up/tune_up_plan.h"

class IGameNavigator;
class ILevelBonusService;
class IMazeStateService;
class IMemoryDB;
class IToastComponent;
class ITypeEquipmentService;

/// What the last press has done to a card. It is seen once.
struct TuneUpRise {
  struct Gain {
    std::string Text;
    double X{}, Y{}, Scale{};
    FIELDS(Text, X, Y, Scale)
  };
  int Number{};  // another one is another press
  int Laps{};    // levels gained
  double From{};
  std::vector<Gain> Gains;
  FIELDS(Number, Laps, From, Gains)
};

struct TuneUpCard {
  i64 Id{};
  Value Icon;  // drawn once, however often the card changes
  std::string Name, StatusText;
  bool IsAtEnd{}, ShowInfo{}, ShowUp{};
  opt<double> Progress;
  std::string ButtonText, Cost;
  ByName<TuneUpRefusals> Refusal;
  bool IsCalm{};  // it only adds to what is missing
  TuneUpRise Rise;
  FIELDS(Id, Icon, Name, StatusText, IsAtEnd, ShowInfo, ShowUp, Progress, ButtonText, Cost, Refusal, IsCalm, Rise)
};

struct TuneUpStoreView {
  struct Tab {
    std::string Text, Icon;
    FIELDS(Text, Icon)
  };
  struct Group {
    std::string Text;
    bool IsSelected{}, IsLocked{};
    FIELDS(Text, IsSelected, IsLocked)
  };
  std::vector<Tab> Tabs;  // those that offer something
  int Current{};
  std::vector<Group> Groups;  // types of students, or goods with a limit of their own
  std::string DailyLimit;     // what can still be bought today; empty where nothing limits it
  std::string MagnificationTitle, Magnification;
  std::string InfoName = "--", InfoText;
  std::optional<Value> InfoIcon;
  std::string Ore, OrePicture;
  FIELDS(Tabs, Current, Groups, DailyLimit, MagnificationTitle, Magnification, InfoName, InfoText, InfoIcon, Ore,
         OrePicture)
};

/// The store in which the ore of a search is spent.
class MazeTuneUpStore {
 public:
  enum class Categories { TypeEquipment, Mining, Artifact, Other, Daily };

  /// `cards` takes those of the category on the screen.
  explicit MazeTuneUpStore(Property<std::vector<TuneUpCard>>& cards) : cards(cards) {}

  void Show(const TuneupPhaseData& phase, i32 ore);
  void Clear();
  static HeaderArgs Header(GuideUiViewModel ui);
  /// For guides.
  void ShowDaily() { SelectCategory(Categories::Daily); }

  void SelectTab(std::size_t place);
  void SelectGroup(std::size_t place);
  void SwitchMagnification();
  void ShowInfo(i32 optionId);
  void Upgrade(i32 optionId);
  Task<> Leave();
  Task<> Pause();
  Task<> OpenDetail();
  Task<> OpenLimitWasIncreased();

  Property<TuneUpStoreView> View;
  ACTIONS(SelectTab, SelectGroup, SwitchMagnification, ShowInfo, Upgrade, Leave, Pause, OpenDetail)

 private:
  /// What doesn't change with the choices.
  struct Goods {
    i32 OptionId{};
    Categories Category{};
    opt<CharacterTypes> CharacterType;
    opt<i64> TypeEquipmentMasterId, MiningBonusMasterId, MazeBonusMasterId;
    std::string Name, Head, Description;
    Value Icon;
  };
  struct Exchange {
    i64 GroupId{};
    std::string Name;
    i32 RequiredLevel{};
    bool IsLocked{};
  };
  Goods GoodsOf(const ITuneUpOption& option) const;
  TuneUpItem ItemOf(const ITuneUpOption& option) const;
  void SelectCategory(Categories next);
  bool IsShown(const Goods& goods) const;
  std::vector<Categories> Offered() const;
  void Refresh();
  void ShowCards();
  TuneUpCard CardOf(const Goods& goods) const;
  std::vector<std::string> GainsOf(const Goods& goods, i32 from, i32 to) const;

  IMemoryDB& db = Given();
  IGameNavigator& navigator = Given();
  ILevelBonusService& bonuses = Given();
  IMazeStateService& maze = Given();
  IToastComponent& toast = Given();
  ITypeEquipmentService& equipments = Given();

  Property<std::vector<TuneUpCard>>& cards;
  TuneUpPlan plan;
  std::vector<Goods> goods;
  std::vector<Exchange> exchanges;
  std::map<i32, TuneUpRise> rises;
  int presses = 0;
  Categories category = Categories::Daily;
  CharacterTypes characterType = CharacterTypes::Physical;
  i64 exchange{};
  i32 told{};  // the option that the information is about
  Magnifications magnification{};
};
