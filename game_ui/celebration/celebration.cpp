/*
 * Shows the window that celebrates a rise, in one of four looks that share a single template.
 * `OpenLevelUpWindow` picks the view key by the type in the arguments, and the controller turns
 * those arguments into one model of plain texts and keys for the template. The sound is held back
 * until the window is complete.
 */
#include "game_ui/celebration/celebration.h"

#include "api/records/character.h"
#include "api/records/party.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "assets/textures.h"
#include "base/text_format.h"
#include "engine/sound.h"
#include "engine/templates.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/services/asset_id_service.h"
#include "ui_framework/views.h"

namespace {

/// What each kind of window says, in the order of `LevelUpWindowTypes`.
constexpr struct {
  // `View` is the key under which the window is both registered and opened, so the two cannot
  // drift apart. The type is the index into this table: a new type needs its row at the same
  // place.
  const char *View, *Tone, *Sign;
} Looks[] = {
    {"GameUi/LevelUpWindow", "primary", "level"},
    {"GameUi/ResultRewardWindow", "accent", "medal"},
    {"GameUi/VipRankUpWindow", "warm", "crown"},
    {"GameUi/CircleBattleResultRewardWindow", "good", "flag"},
};

struct LevelUpStatusViewModel {
  std::string Text, Picture;  // one of them
  std::string PreviousText, CurrentText, DiffText;
  FIELDS(Text, Picture, PreviousText, CurrentText, DiffText)
};

struct LevelUpViewModel {
  std::string Title;
  std::string Tone, Sign;  // of the look
  std::string Figure;      // who rejoices
  std::optional<LevelUpStatusViewModel> MainStatus;
  std::vector<LevelUpStatusViewModel> StatusList;
  std::string Bonus;
  std::vector<IconArgs> Rewards;
  FIELDS(Title, Tone, Sign, Figure, MainStatus, StatusList, Bonus, Rewards)
};

// The sign is written by hand and the number without it: -5 becomes "(-5)" and 5 becomes "(+5)".
// No change would read "(+0)".
std::string DifferenceOf(i64 difference) {
  return (difference < 0 ? "(-" : "(+") + ToUiString(std::abs(difference)) + ")";
}

LevelUpStatusViewModel ModelOf(const LevelUpStatus& status) {
  // A status that names a kind of thing shows its picture and leaves the word empty; `Unknown`
  // shows the word. The unit stands behind both values but not behind the difference.
  bool hasPicture = status.ThingType != ThingTypes::Unknown;
  return {.Text = hasPicture ? "" : status.Head,
          .Picture = hasPicture ? LoadThingThumbnailTexture(status.ThingType, status.ThingAssetId) : "",
          .PreviousText = std::to_string(status.PreviousValue) + status.Unit,
          .CurrentText = std::to_string(status.CurrentValue) + status.Unit,
          .DiffText = DifferenceOf(status.CurrentValue - status.PreviousValue)};
}

/// Whose rise it is, or who stands first in a party.
one<CharacterMaster> WhoRejoices(const IMemoryDB& db, i64 characterMasterId) {
  // An id that has no row in the table leads on to the party.
  if (auto student = db.CharactersMaster[characterMasterId]) return student;
  // A place in the party may be empty, so its id is checked here before it is dereferenced below.
  auto leads = [](auto& place) { return place.Position == 1 && place.CharacterId; };
  auto leader = db.PartyCharacters.First(leads);
  // Without a leader the result is null, and `Show` takes the figure of `AssetIds::Lumo` instead.
  return leader ? (*leader->CharacterId)->CharacterMasterId.Find() : nullptr;
}

class LevelUpWindowController : public Controller<> {
 public:
  void Show(const LevelUpWindowArgs& args) {
    auto& look = Looks[static_cast<int>(args.Type)];
    auto student = WhoRejoices(db, args.CharacterMasterId);
    // Kept for `Celebrate`, which runs later and no longer sees the arguments.
    soundEffect = args.SoundEffect;
    LevelUpViewModel model{.Title = args.Title,
                           .Tone = look.Tone,
                           .Sign = look.Sign,
                           .Figure = AcquireCharacterStandSpineKey(student ? StandAssetIdOf(*student) : AssetIds::Lumo),
                           .Bonus = args.Bonus};
    // The main status is shown even when its value has stayed the same; the list below leaves out
    // such entries. From 10 to 10 is dropped, from 10 to 12 is kept.
    if (args.MainStatus) model.MainStatus = ModelOf(*args.MainStatus);
    for (auto& status : args.StatusList) {
      if (status.PreviousValue != status.CurrentValue) model.StatusList.push_back(ModelOf(status));
    }
    for (auto& thing : args.Rewards) model.Rewards.push_back(icons.From(*thing).Args);
    // The model is filled completely before it is assigned, so the template does not see half of
    // it.
    Model = std::move(model);
  }
  /// The window is there.
  void Celebrate() const {
    if (!soundEffect.empty()) Sound::Cues()(soundEffect);
  }
  void Close() { ControllerBase::Close(); }

  Property<LevelUpViewModel> Model;
  FIELDS(Model)
  ACTIONS(Close)

 private:
  IMemoryDB& db = Given();
  IIconArgsFromThing& icons = Given();
  std::string soundEffect;
};

struct LevelUpWindowComponent : WindowComponent<LevelUpWindowController, LevelUpWindowArgs> {
  Task<> ProcessOnComplete() override {
    GetController().Celebrate();
    co_return;
  }
};

}  // namespace

void RegisterCelebration(Scope& root) {
  // The same QML file is registered once for each key. What differs on the screen comes from
  // `Tone` and `Sign` in the model.
  for (auto& look : Looks) {
    AddView<LevelUpWindowComponent>(root, "game_ui/celebration/LevelUpWindow.qml", {}, look.View);
  }
}

Task<> OpenLevelUpWindow(IGameNavigator& navigator, LevelUpWindowArgs args) {
  // The key must be read before the arguments are moved into the shared pointer. It points into
  // the constant table and so outlives them.
  auto* view = Looks[static_cast<int>(args.Type)].View;
  return navigator.OpenWindow(view, std::make_shared<LevelUpWindowArgs>(std::move(args)),
                              IGameNavigator::DoNotCloseExisting);
}
