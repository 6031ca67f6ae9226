/*
 * Opens small windows that explain a character's attribute, type, role, position or team.
 * OpenCharacterTips picks the window from the kind of trait, and its arguments reach the Show
 * overload of a controller, which fills the properties that the QML draws. One list controller
 * serves three windows, and a single-tip controller serves both attributes and positions. The
 * windows with a component of their own can also start a tutorial guide, which finds the rows by
 * their place in the list, so the order of rows and of guide names has to agree.
 */
#include "game_ui/character_tips/character_tips.h"

#include <fmt/format.h>

#include "api/records/by_name.h"
#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "assets/enum_to_asset_id.h"
#include "assets/textures.h"
#include "base/loop.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/tutorial_guide/guided_window.h"

namespace {

// Serves attributes and positions alike. Type decides which of the two other fields is read for
// the text.
struct TipsArgs {
  static constexpr auto Window = "GameUi/TipsWindow";
  CharacterTips Type{};
  CharacterAttributes Attribute = CharacterAttributes::Aggressive;
  CharacterPositionTypes Position{};
  FIELDS(Type, Attribute, Position)
};
struct CharacterTypeTipsArgs {
  static constexpr auto Window = "GameUi/CharacterTypeTipsWindow";
  CharacterTypes SelectedCharacterType{};
  FIELDS(SelectedCharacterType)
};

std::string Name(CharacterAttributes attribute) { return std::string(TextDefinition::CharacterAttribute(attribute)); }

// Four attributes form a ring: Aggressive beats Shy, Shy beats Cute, Cute beats Smart and Smart
// beats Aggressive. Comical and Clever are each strong against the other, so their text names no
// weakness. A change to one case of the ring needs its neighbours changed too.
std::string DescriptionOf(CharacterAttributes attribute) {
  using enum CharacterAttributes;
  // The attribute that loses comes first, the one that wins second: in(Shy, Smart) for Aggressive
  // says strong against Shy, weak against Smart.
  auto in = [](CharacterAttributes beaten, CharacterAttributes beatenBy) {
    return Name(beaten) + "属性に有利、" + Name(beatenBy) + "属性に不利。";
  };
  switch (attribute) {
    case Aggressive: return in(Shy, Smart);
    case Smart: return in(Aggressive, Cute);
    case Shy: return in(Cute, Aggressive);
    case Cute: return in(Smart, Shy);
    case Comical: return Name(Clever) + "属性に有利。";
    case Clever: return Name(Comical) + "属性に有利。";
    default: return "";
  }
}

std::string DescriptionOf(CharacterPositionTypes position) {
  // Begins with the particle that follows the name of a row, so it can be joined to either the
  // front or the back row.
  auto loss = "に配置すると" + Colored(UiColor::Turquoise, "HP/攻撃力/防御力-5%");
  switch (position) {
    case CharacterPositionTypes::Front: return "前列：ステータス変動なし\n後列" + loss;
    case CharacterPositionTypes::Back: return "前列" + loss + "\n後列：ステータス変動なし";
    case CharacterPositionTypes::FrontBack: return "前後列のどちらに配置しても\nステータスの変動がない";
    default: return "";
  }
}

// Show for the types looks up a text here for each row it adds, so a type added to its list needs
// an entry as well.
constexpr Words<CharacterTypes> TypeDescriptions{{
    {CharacterTypes::Physical, "物理アタッカーやタンクの役割が多く\n前衛に適したポジション適性を持つ傾向。"},
    {CharacterTypes::Energy,
     "ENアタッカーやサポート、\nコントロールの役割が多く\n後衛に適したポジション適性を持つ傾向。"},
    {CharacterTypes::Agility,
     "物理アタッカーやサポート、\nコントロールの役割が多く\n前衛／後衛どちらもポジション適性を持つ傾向。"},
}};
constexpr Words<CharacterRoleTypes> RoleDescriptions{{
    {CharacterRoleTypes::PhysicalAttacker, "物理攻撃を扱いダメージを出すことに特化したロール"},
    {CharacterRoleTypes::IntelligenceAttacker, "EN攻撃を扱いダメージを出すことに特化したロール"},
    {CharacterRoleTypes::Tank, "高い耐久力で攻撃を引き受け、味方を守ることに特化したロール"},
    {CharacterRoleTypes::Support, "味方の強化や回復などを行う、支援に特化したロール"},
    {CharacterRoleTypes::Control, "状態異常や妨害などを行う、行動阻害に特化したロール"},
}};

/// One explanation, with its sign.
struct TipModel {
  // Picture stays empty for a position, which is told in words alone.
  std::string Picture, Title, Description;
  bool IsSelected = false;
  FIELDS(Picture, Title, Description, IsSelected)
};

class TipsController : public ModalController<> {
 public:
  void Show(const TipsArgs& args) {
    // Settled here because TipsWindowComponent::Guide reads it to choose the guide. Every kind but
    // Attribute gets the other point.
    point = args.Type == CharacterTips::Attribute ? GuidePerformanceAt::CharacterAttribute
                                                  : GuidePerformanceAt::CharacterAppropriate;
    Frame = ClosingFrame("確認");
    // OpenCharacterTips passes all traits along, so a position may be filled in when the attribute
    // was asked for. It is dropped then, because the view tells the two cases apart by this
    // property.
    Position = args.Type == CharacterTips::Position ? args.Position : CharacterPositionTypes::Unknown;
    if (args.Type == CharacterTips::Position) {
      Tip = TipModel{.Title = std::string(TextDefinition::CharacterPositionType(args.Position)),
                     .Description = DescriptionOf(args.Position)};
    } else {
      Tip = TipModel{.Picture = LoadAttributeTexture(args.Attribute),
                     .Title = Name(args.Attribute),
                     .Description = DescriptionOf(args.Attribute)};
    }
  }
  // Left out of FIELDS_OF, as it is meant for the window component and not for the view.
  std::string point;

  Property<TipModel> Tip;
  Property<ByName<CharacterPositionTypes>> Position;  // unknown: the attributes are told
  FIELDS_OF(ModalController, Tip, Position)
};

// Sets the frame and nothing else: no tip is handed to the view.
struct TipsTextureController : ModalController<> {
  void Show() { Frame = ClosingFrame("確認"); }
};

/// All values of a trait, one below the other.
class TipListController : public ModalController<> {
 public:
  // The order of these three is also the order of the guide names in TipListComponent. The row
  // equal to the selected type is marked; the others are still listed.
  void Show(const CharacterTypeTipsArgs& args) {
    using enum CharacterTypes;
    Begin();
    for (auto type : {Physical, Energy, Agility}) {
      Add(LoadCharacterTypeTexture(EnumToAssetId::From(type)), TextDefinition::CharacterType(type),
          TypeDescriptions(type), type == args.SelectedCharacterType);
    }
  }
  void Show(const CharacterRoleTipsArgs& args) {
    Begin();
    // This order is counted on by the guide as well: Tank stands at index 2 here and in the list
    // of role names there.
    ShowRoles({CharacterRoleTypes::PhysicalAttacker, CharacterRoleTypes::IntelligenceAttacker, CharacterRoleTypes::Tank,
               CharacterRoleTypes::Support, CharacterRoleTypes::Control},
              args.SelectedRole);
  }
  void Show(const TextureDetailInfoArgs& args) {
    Begin();
    // An empty selection is the enumeration's zero value, so the single row isn't marked unless
    // RoleType itself is zero.
    ShowRoles({args.RoleType}, {});
  }

  Property<std::vector<TipModel>> Tips;
  FIELDS_OF(ModalController, Tips)

 private:
  // Called before the first Add, since Add appends: without the emptying, a second Show would put
  // its rows below the old ones.
  void Begin() {
    Frame = ClosingFrame("確認");
    Tips = std::vector<TipModel>();
  }
  void ShowRoles(std::vector<CharacterRoleTypes> roles, CharacterRoleTypes selected) {
    for (auto role : roles) {
      Add(LoadRoleTexture(role), TextDefinition::CharacterRole(role), RoleDescriptions(role), role == selected);
    }
  }
  void Add(std::string picture, std::string_view title, std::string_view text, bool isSelected) {
    // Title and text come in as views and are copied into strings, so the model doesn't depend on
    // where they were kept.
    Tips.Update(
        [&](auto& tips) { tips.push_back({std::move(picture), std::string(title), std::string(text), isSelected}); });
  }
};

struct TeamInfoModel {
  std::string Picture, Name, Description;
  FIELDS(Picture, Name, Description)
};

class TeamInfoController : public ModalController<bool> {
  IMemoryDB& db = Given();

 public:
  void Show(const TeamInfoQuickArgs& args) {
    Frame = QuestionFrame("確認", "キャラクターポータル", "閉じる");
    auto team = db.CharacterTeamsMaster[args.CharacterTeamMasterId];
    Team = TeamInfoModel{LoadTeamIconTexture(team->LogoAssetId), team->Name, team->Description};
  }
  // Ok answers true, which asks for the portal; every other button closes with false.
  void Press(ModalFrameButtonTypes button) { Close(button == ModalFrameButtonTypes::Ok); }
  Property<TeamInfoModel> Team;
  FIELDS_OF(ModalController, Team)
};

struct TipsWindowComponent : GuidedWindow<TipsController, TipsArgs> {
  void Guide(IGuideComponent& guide) override {
    // The task is let go, so the window doesn't wait for the guide to end.
    guide
        .PerformIfRequired(GetController().point,
                           {.Screen = Owner(), .Holes = {{"guideCloseButtonHole", "CancelButton"}}})
        .Forget();
  }
};

/// The rows have the names that the guides use for them.
template <class TArgs>
struct TipListComponent : GuidedWindow<TipListController, TArgs> {
  // Shared by the type and the role window, which differ in the point they report and in the names
  // of their rows.
  void Guide(IGuideComponent& guide) override {
    constexpr bool IsType = std::is_same_v<TArgs, CharacterTypeTipsArgs>;
    std::vector<std::string> names = IsType
                                         ? std::vector<std::string>{"guidePhysicsHole", "guideEnHole", "guideAgileHole"}
                                         : std::vector<std::string>{"guidePhysicsHole", "guideEnHole", "guideTankHole",
                                                                    "guideSupporterHole", "guideControlHole"};
    // The base class depends on TArgs, so Owner is found only through this.
    GuideUiViewModel ui{.Screen = this->Owner(),
                        .Holes = {{"guideCloseButtonHole", "CancelButton"}},
                        .Callbacks = {{"GUIDE_Wait2Seconds", [](auto&) -> Task<> { co_await Delay(2); }}}};
    // Ties each guide name to a row by number. For roles, names[2] is guideTankHole and becomes
    // tip2, the third row that Show adds; for types, tip2 is Agility. Moving a row without its
    // name would make the guide point at the wrong one.
    for (std::size_t i = 0; i < names.size(); ++i) ui.Holes[names[i]] = "tip" + std::to_string(i);
    guide
        .PerformIfRequired(IsType ? GuidePerformanceAt::CharacterType : GuidePerformanceAt::CharacterRole,
                           std::move(ui))
        .Forget();
  }
};

}  // namespace

// Type and role are shown as lists of all values with this character's marked. Attribute and
// position fall to the default and share TipsArgs, which carries the kind along.
Task<> OpenCharacterTips(IGameNavigator& navigator, CharacterTips kind, const CharacterTraits& traits) {
  constexpr auto Above = IGameNavigator::DoNotCloseExisting;
  switch (kind) {
    case CharacterTips::Type: return Open(navigator, CharacterTypeTipsArgs{traits.Type}, Above);
    case CharacterTips::Role: return Open(navigator, CharacterRoleTipsArgs{traits.Role}, Above);
    default: return Open(navigator, TipsArgs{kind, traits.Attribute, traits.Position}, Above);
  }
}

// Three windows draw the same list QML. The one for a single role is added without
// TipListComponent, so it starts no guide, whose names expect all five roles.
void RegisterCharacterTips(Scope& root) {
  AddView<TipsWindowComponent>(root, "game_ui/character_tips/TipsWindow.qml");
  AddWindow<TipsTextureController, TipsTextureArgs>(root, "game_ui/character_tips/TipsTextureWindow.qml");
  AddView<TipListComponent<CharacterTypeTipsArgs>>(root, "game_ui/character_tips/TipListWindow.qml");
  AddView<TipListComponent<CharacterRoleTipsArgs>>(root, "game_ui/character_tips/TipListWindow.qml");
  AddWindow<TipListController, TextureDetailInfoArgs>(root, "game_ui/character_tips/TipListWindow.qml");
  AddWindow<TeamInfoController, TeamInfoQuickArgs>(root, "game_ui/character_tips/TeamInfoQuickWindow.qml");
}
