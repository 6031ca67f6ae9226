/*
 * Three windows for looking through game content: one plays home music, one browses bundled assets
 * by kind, one shows enemies' battle figures. The music window addresses tracks by their position
 * in a sorted list and follows the playing position in a loop. The other two are built on
 * SearchedList, whose Picked callbacks pass a choice on; in the asset window a group fills the
 * keys, a key fills the shapes, and a shape makes the icon. The enemy window's component also
 * moves each new figure so that its face sits at the origin.
 */
#include "api/records/by_name.h"
#include "api/records/home.h"
#include "api/records/quest.h"
#include "app/audio_manager.h"
#include "assets/asset_bundles.h"
#include "assets/figures/figure_view.h"
#include "assets/keys.h"
#include "assets/textures.h"
#include "debug_tools/debug_tools.h"
#include "debug_tools/searched_list.h"
#include "game_ui/icons/icon_args.h"
#include "game_ui/services/sound_service.h"
#include "ui_framework/views.h"

namespace {

using Row = SearchedList::Row;

// ---- Music

/// "1時間2分5秒", "59秒"
std::string GetTimeText(i64 seconds) {
  // 3725 seconds give 1 hour, 62 % 60 = 2 minutes and 5 seconds. Exactly 60 gives "1分0秒".
  if (seconds >= 3600) return fmt::format("{}時間{}分{}秒", seconds / 3600, seconds / 60 % 60, seconds % 60);
  return seconds >= 60 ? fmt::format("{}分{}秒", seconds / 60, seconds % 60) : fmt::format("{}秒", seconds);
}

struct SoundCard {
  std::string AssetText, Name, Cover, TrackLengthText;
  bool IsSelected = false;
  FIELDS(AssetText, Name, Cover, TrackLengthText, IsSelected)
};
struct PlayingSound {
  std::string Name, Cover;
  i64 Length{};  // in samples, as its positions
  FIELDS(Name, Cover, Length)
};

// A card's place on screen is an index into Tracks(). ShowCards and Select both go through that
// method, so they agree on the order.
class DebugSoundWindowController : public Controller<> {
  IAudioManager& audio = Given();
  IMemoryDB& db = Given();
  ISoundService& sounds = Given();

 public:
  /// Begins in silence, so that the chosen music is the only one to be heard.
  void Show() {
    selected = {};
    Playing = PlayingSound();
    Stop();
    Position = 0;
    ShowCards();
    position.Run([this] { return Follow(); }).Forget();
  }
  void Close() { ControllerBase::Close(); }

  void Select(std::size_t place) {
    auto tracks = Tracks();
    if (place >= tracks.size()) return;
    // Stopping clears IsPlaying, which keeps Follow from overwriting the position that is reset
    // next.
    Stop();
    Position = 0;
    selected = tracks[place];
    // The length is the end of the loop in samples, the same unit as Position and as the start
    // given to Play.
    Playing = {std::string(selected->Name), LoadTrackTexture(selected->AssetId), selected->EndLoopPointSampleCounts};
    ShowCards();
  }
  // `from` is in samples. Before a track is selected this does nothing.
  void Play(i64 from) {
    if (!selected) return;
    audio.StopBgm();  // also the same music begins anew
    IsPlaying = true;
    audio.PlayBgm(sounds.GenerateBgmArgs(selected->Id, opt<i32>(i32(from)))).Forget();
  }
  void Stop() {
    audio.StopBgm();
    IsPlaying = false;
  }

  Property<std::vector<SoundCard>> Sounds;
  Property<PlayingSound> Playing;  // the chosen one; without a name there is none
  Property<i64> Position;
  Property<bool> IsPlaying;
  FIELDS(Sounds, Playing, Position, IsPlaying)
  ACTIONS(Close, Select, Play, Stop)

 private:
  std::vector<one<HomeSoundtrackMaster>> Tracks() const {
    std::vector<one<HomeSoundtrackMaster>> tracks;
    for (auto track : db.HomeSoundtracksMaster) tracks.push_back(track);
    // Stable, so tracks with an equal Order keep the table's order, and a place means the same
    // track from one call to the next.
    std::ranges::stable_sort(tracks, {}, [](auto& track) { return track->Order; });
    return tracks;
  }
  void ShowCards() {
    std::vector<SoundCard> cards;
    for (auto& track : Tracks()) {
      cards.push_back({"アセットID: " + std::string(track->AssetId), std::string(track->Name),
                       LoadTrackTexture(track->AssetId), GetTimeText(track->LengthSeconds), track == selected});
    }
    Sounds = std::move(cards);
  }
  Task<> Follow() {
    while (true) {
      co_await Delay(0.1, Showing());
      // Position moves only during play. After Stop it keeps the last value, from which Play can
      // be asked to go on.
      if (auto samples = audio.GetCurrentBgmTimeSamples(); samples && *IsPlaying) Position = *samples;
    }
  }

  // Empty until Select, and emptied again by Show.
  one<HomeSoundtrackMaster> selected;
  Latest position;
};

// ---- What the bundles hold

struct AssetGroup {
  DebugAssetTypes Type;
  const char *Name, *Prefix;
};
// Prefix is the part of a key before its slash. ShowKeys adds the slash itself, so "TMC" would not
// match keys that begin with "TMCB/".
constexpr AssetGroup Groups[] = {
    {DebugAssetTypes::Ui, "ActorIcons", "TAI"},
    {DebugAssetTypes::Ui, "AdventureBackgrounds", "TAB"},
    {DebugAssetTypes::Ui, "AdventureIllustThumbnails", "TAIT"},
    {DebugAssetTypes::Ui, "CdCovers", "TCC"},
    {DebugAssetTypes::Ui, "CharacterNamePlates", "TCNP"},
    {DebugAssetTypes::Ui, "ExtraItemIcons", "TEII"},
    {DebugAssetTypes::Ui, "FunctionalBackgrounds", "TFB"},
    {DebugAssetTypes::Ui, "ItemIcons", "TII"},
    {DebugAssetTypes::Ui, "MainChapterBackgrounds", "TMCB"},
    {DebugAssetTypes::Ui, "MainChapterThumbnails", "TMCT"},
    {DebugAssetTypes::Ui, "MainEpisodeThumbnails", "TMET"},
    {DebugAssetTypes::Ui, "maZeEncountBackgrounds", "TZEB"},
    {DebugAssetTypes::Ui, "MazeGuarderIllustBackgrounds", "TMGIB"},
    {DebugAssetTypes::Ui, "MazeGuarderIllustThumbnails", "TMGIT"},
    {DebugAssetTypes::Ui, "MazeGuarderThumbnails", "TMGT"},
    {DebugAssetTypes::Ui, "maZeRouteThumbnails", "TZRT"},
    {DebugAssetTypes::Ui, "MemoryBackgrounds", "TMB"},
    {DebugAssetTypes::Ui, "MemoryThumbnails", "TMT"},
    {DebugAssetTypes::Ui, "ProfileIconFrames", "TPIF"},
    {DebugAssetTypes::Ui, "QueueIcons", "TQI"},
    {DebugAssetTypes::Ui, "RelicIcons", "TRI"},
    {DebugAssetTypes::Ui, "SchoolLogos", "TSL"},
    {DebugAssetTypes::Ui, "SnsPostImages", "TSPI"},
    {DebugAssetTypes::Ui, "StampIcons", "TSI"},
    {DebugAssetTypes::Ui, "TeamEmblems", "TTE"},
    {DebugAssetTypes::Ui, "TeamIcons", "TTI"},
    {DebugAssetTypes::Ui, "TeamLogos", "TTL"},
    {DebugAssetTypes::Ui, "TrophieThumbnails", "TTT"},
    {DebugAssetTypes::Ui, "VipIcons", "TVI"},
    {DebugAssetTypes::Illust, "CharacterSquare", "ICS"},
    {DebugAssetTypes::Illust, "CharacterVertical", "ICV"},
    {DebugAssetTypes::Illust, "MachineSquare", "IMS"},
    {DebugAssetTypes::Spine, "BackgroundCharacters", "SBC"},
    {DebugAssetTypes::Spine, "CharacterBackStands", "SCBS"},
    {DebugAssetTypes::Spine, "CharacterStands", "SCS"},
};
// Offered for illustrations whose key does not begin with "ICV/"; those that do get the vertical
// shapes.
constexpr IllustShapeTypes SquareShapes[] = {IllustShapeTypes::Size_188x188, IllustShapeTypes::Size_300x188,
                                             IllustShapeTypes::Size_188x240, IllustShapeTypes::Size_300x168};
constexpr IllustShapeTypes VerticalShapes[] = {IllustShapeTypes::Size_360x640, IllustShapeTypes::Size_180x512};
// What a figure does next at each touch of the button.
constexpr const char* Emotions[] = {"Normal",    "Shy",      "Delighted", "Angry", "Sad",
                                    "Surprised", "Confused", "Scared",    "Custom"};
// Used in place of the emotions for keys under "SBC/". Entry 0 of either table is what Display
// starts a new figure with.
constexpr const char* Cameras[] = {"IdlingLoop", "FirstCameraIn", "SecondCameraIn", "ThirdCameraIn"};

class DebugAssetViewWindowController : public Controller<> {
  IAddressablesAssetProvider& assets = Given();

 public:
  // Links the three lists into a chain. The `this auto` parameter takes the closure by value, so
  // the coroutine's frame holds its own copy of the captured pointer and does not depend on the
  // closure staying alive.
  DebugAssetViewWindowController() {
    Places.Picked = [this](this auto, const Row& row) -> Task<> {
      ShowKeys(row.Value);
      co_return;
    };
    Keys.Picked = [this](this auto, const Row& row) -> Task<> {
      Display(row.Value, row.Text);
      co_return;
    };
    Shapes.Picked = [this](this auto, const Row& row) -> Task<> {
      shape = IllustShapeTypes(row.Number);
      ShowIcon();
      co_return;
    };
  }

  void Show(const DebugAssetViewArgs& args) {
    Type = args.AssetType;
    // The keys are fetched and sorted once per controller; a later Show with another kind reuses
    // them.
    if (names.empty()) {
      names = assets.Keys();
      std::ranges::sort(names);
    }
    std::vector<Row> groups;
    for (auto& group : Groups) {
      if (group.Type == args.AssetType) groups.push_back({group.Name, 0, group.Prefix});
    }
    Places.Set(std::move(groups));
    // An empty prefix matches no key, so this clears the key list, the shapes and the icon until a
    // group is picked.
    ShowKeys("");
    DisplayKey = "";
  }
  void Close() { ControllerBase::Close(); }
  void NextAnimation() {
    bool isBackground = DisplayKey->starts_with("SBC/");
    // Wraps at the end of the table in use: after the fourth camera, (3 + 1) % 4 leads back to
    // "IdlingLoop", while the emotions go round after nine.
    step = (step + 1) % (isBackground ? std::size(Cameras) : std::size(Emotions));
    Trigger = isBackground ? Cameras[step] : Emotions[step];
  }

  Property<ByName<DebugAssetTypes>> Type;
  SearchedList Places, Keys, Shapes;
  Property<std::string> DisplayKey, Trigger;
  Property<IconArgs> Icon;
  Property<bool> HasIcon;
  FIELDS(Type, Places, Keys, Shapes, DisplayKey, Trigger, Icon, HasIcon)
  ACTIONS(Close, NextAnimation)

 private:
  void ShowKeys(const std::string& prefix) {
    std::vector<Row> rows;
    for (auto& name : names) {
      bool isPart = name.find('.') != name.npos;  // a file of which another key is made
      if (!prefix.empty() && name.starts_with(prefix + "/") && !isPart) {
        // For prefix "TII", a key "TII/7" is listed as "7" and carries the full key as its value,
        // which Display needs.
        rows.push_back({name.substr(prefix.size() + 1), 0, name});
      }
    }
    Keys.Set(std::move(rows));
    Shapes.Set({});
    HasIcon = false;
  }
  void Display(const std::string& key, const std::string& id) {
    step = 0;
    Trigger = key.starts_with("SBC/") ? Cameras[0] : Emotions[0];
    DisplayKey = key;
    // Shapes and the icon are for illustrations; the other kinds end here with DisplayKey and
    // Trigger set.
    if (*Type != DebugAssetTypes::Illust) return;
    asset = id;
    std::vector<Row> shapes;
    auto add = [&](auto& all) {
      // The number is the enum value, from which Shapes.Picked restores the shape.
      for (auto each : all) shapes.push_back({std::string(name_of(each)), int(each), id});
    };
    if (key.starts_with("ICV/")) add(VerticalShapes);
    else add(SquareShapes);
    // The shape chosen last carries over to the next key if it is offered there too. After a
    // square shape, another square illustration shows at once, but a vertical one waits for a new
    // choice. This has to be worked out before `shapes` is moved away.
    bool isOffered = std::ranges::find(shapes, i64(shape), &Row::Number) != shapes.end();
    Shapes.Set(std::move(shapes));
    if (isOffered) ShowIcon();
    else HasIcon = false;
  }
  void ShowIcon() {
    // The rarity is fixed at R, so illustrations differ only by asset and shape.
    Icon = IconArgs{.MainArgs = IconCharacterArgs{.CharacterRarity = CharacterRarities::R, .AssetId = asset},
                    .Shape = shape};
    HasIcon = true;
  }

  std::vector<std::string> names;
  std::string asset;
  IllustShapeTypes shape{};
  std::size_t step{};
};

// ---- Enemies as they stand in battle

class DebugEnemyAssetViewWindowController : public Controller<> {
  IMemoryDB& db = Given();

 public:
  DebugEnemyAssetViewWindowController() {
    Enemies.Picked = [this](this auto, const Row& row) -> Task<> {
      AssetId = row.Value;
      // The figure's key is built from the asset id with "_F" behind it. Setting Figure also makes
      // the component centre the face.
      Figure = AcquireBattleMecanimKey(row.Value + "_F");
      co_return;
    };
  }
  void Show() {
    std::vector<Row> rows;
    for (auto enemy : db.EnemiesMaster) {
      // Without an asset id there is no figure to show, so such enemies are left out.
      if (enemy->AssetId.empty()) continue;
      // The text holds id and name, so the search field finds an enemy by either.
      rows.push_back(
          {fmt::format("{}:{}", enemy->Id, std::string_view(enemy->Name)), enemy->Id, std::string(enemy->AssetId)});
    }
    std::ranges::sort(rows, {}, &Row::Number);
    Enemies.Set(std::move(rows));
  }
  void Close() { ControllerBase::Close(); }

  SearchedList Enemies;
  Property<std::string> AssetId, Figure;
  FIELDS(Enemies, AssetId, Figure)
  ACTIONS(Close)
};

// Exists beside the controller because centring needs the figure's view itself, which the
// controller does not hold.
struct DebugEnemyAssetViewWindowComponent
    : WindowComponent<DebugEnemyAssetViewWindowController, DebugEnemyAssetViewArgs> {
  FigureView* spineParent;
  FIELDS(spineParent)

 private:
  Task<bool> ProcessOnCreate(std::shared_ptr<DebugEnemyAssetViewArgs> args) override {
    // A change of Figure starts CenterFace, which waits for the new body before it reads
    // positions.
    GetController().Figure.Subscribe(bindings,
                                     [this](auto&) { centering.Run([this] { return CenterFace(); }).Forget(); });
    return WindowComponent::ProcessOnCreate(std::move(args));
  }
  /// The face stays where it is while the figure grows. Some have only the point that the battle's camera looks at.
  Task<> CenterFace() {
    co_await NextFrame();  // by then the template shows the new one
    auto* body = co_await spineParent->Body();
    if (!body) co_return;
    // The order is the preference: the character's locator first, the camera's point as a
    // fallback. The first one found decides, and with neither the offset stays as it was.
    for (auto key : {MecanimController::CharacterLocatorBoneFollowerKey, MecanimController::CameraFocusFollowerKey}) {
      if (!body->TryGetBoneFollower(key)) continue;
      auto face = *body->GetBoneFollowersLocalPosition(key);
      // The offset is the point negated: a face at (3, 120) moves the figure by (-3, -120), which
      // brings it to the origin.
      co_return body->Owner().SetOffset({-face.X, -face.Y});
    }
  }
  Latest centering;
};

}  // namespace

void RegisterDebugViewers(Scope& root) {
  AddWindow<DebugSoundWindowController, DebugSoundArgs>(root, "debug_tools/DebugSoundWindow.qml");
  AddWindow<DebugAssetViewWindowController, DebugAssetViewArgs>(root, "debug_tools/DebugAssetViewWindow.qml");
  // Registered through its component, which names controller and arguments itself; the two windows
  // above need no component of their own.
  AddView<DebugEnemyAssetViewWindowComponent>(root, "debug_tools/DebugEnemyAssetViewWindow.qml");
}
