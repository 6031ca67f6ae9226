/*
 * Shows the places where students can be met, first all areas and then one of them as a map with
 * pins, and starts an outing with the student who is picked. Each controller builds a complete
 * view from the records in its Refresh and puts it into a single property. That happens when the
 * page is shown, through newDay, and after Outings::Begin has returned true. The indexes that the
 * pages hand back count within the view that was built last.
 */
#include "game_ui/spots/spots.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/character.h"
#include "api/records/spot.h"
#include "api/store/memory_db.h"
#include "assets/figures/functional_background.h"
#include "assets/textures.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/failure.h"
#include "game_ui/page/arrival.h"
#include "game_ui/page/new_day.h"
#include "game_ui/spots/love_event_windows.h"
#include "game_ui/spots/spot_rules.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

// ---- All places

struct SpotAreaCell {
  i64 AreaMasterId{};
  bool IsLocked{};
  std::string Name, UnlockDescription, Picture;
  std::vector<IconArgs> Characters;
  SpotMemories Memories;
  FIELDS(AreaMasterId, IsLocked, Name, UnlockDescription, Picture, Characters, Memories)
};
struct SpotView {
  SpotDay Day;
  std::string MeetupCount, Figure;
  std::vector<SpotAreaCell> Areas;
  std::vector<IconArgs> Meetups;  // those who are out today
  FIELDS(Day, MeetupCount, Figure, Areas, Meetups)
};

// Zero reads as not set. The colour changes once the count reaches the maximum.
std::string MeetupText(int count) {
  constexpr int Most = GameConst::SpotMeetupMaxCount;
  return fmt::format("{} <color={}>{}</color>/{}", count ? "設定済み" : "未設定",
                     count >= Most ? UiColor::Arsenic : UiColor::RedRyb, count, Most);
}

class SpotController : public PageController {
  IAdjustedTime& time = Given();
  IApiClient& api = Given();
  Outings outings;

 public:
  void Show() {
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Spot),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "学園スポット",
                                .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::Spot, .UiModel = GuideUi()},
                                .AtPresent = FooterButtonFlags::Style,
                                .EnabelButtonAtPresent = true,
                                .JumpFrom = JumpTypes::Spot,
                                .GameGuideType = GameGuideTypes::SchoolSpots}});
    Refresh();
    // The outings left and those who are out belong to a day, so the same Refresh is handed to
    // newDay.
    newDay.Follow(Showing(), [this] { Refresh(); });
  }
  /// Places that have opened since the player was here last.
  Task<> TellOfNewAreas() {
    SpotOpenAreaPayload seen;
    for (auto area : db.SpotAreaOpens) {
      // Opened areas whose first view is not recorded yet; the request below reports them as seen.
      if (!area->IsFirstView) seen.SpotAreaOpenIds.push_back(area->Id);
    }
    // Without news there is neither a message nor a request.
    if (seen.SpotAreaOpenIds.empty()) co_return;
    toast.ThrowMessage("新しいエリアが解放されました");
    co_await api.Note(PostApiSpotAreaFirstView, seen);  // where that fails they are told of once more
  }

  Task<> SelectArea(std::size_t place) {
    // Counts in the sorted order that Refresh has made, not in that of the master table.
    if (place >= Spot->Areas.size()) co_return;
    auto area = Spot->Areas[place];
    // Locked areas stay in the list, so a touch has to be answered with the reason.
    if (area.IsLocked) co_return toast.ThrowWarning("エリアが未開放のため移動できません");
    co_await MoveTo(navigator, SpotAreaArgs{area.AreaMasterId});
  }
  Task<> SelectMeetupCharacter(std::size_t place) {
    // Only an outing that is over already changes what this page shows. When Begin returns false
    // the view is left alone.
    if (place < Spot->Meetups.size() && co_await outings.Begin(Spot->Meetups[place].Id)) Refresh();
  }
  Task<> MoveToMeetupSelector() { return MoveTo(navigator, MeetupSelectorArgs()); }

  Property<SpotView> Spot;
  FIELDS(Spot)
  ACTIONS(SelectArea, SelectMeetupCharacter, MoveToMeetupSelector)

 private:
  void Refresh() {
    // Read once and used for all areas as well as for the meet-ups.
    auto met = MetToday(db);
    SpotView view{.Day = SpotDayOf(db, time.Now()), .Figure = AcquireCharacterStandSpineKey(AssetIds::Lumo)};
    for (auto area : db.SpotAreasMaster) {
      SpotAreaCell cell{.AreaMasterId = area->Id,
                        .IsLocked = db.SpotAreaOpens.Naming(area).empty(),
                        .Name = area->Name,
                        .UnlockDescription = fmt::format("所属が「{}」のキャラ所持で解放",
                                                         std::string_view(area->CharacterSchoolMasterId->Name)),
                        .Picture = LoadSpotAreaThumbnailTexture(area->AssetId),
                        .Memories = MemoriesOf(db, area->Id)};
      for (auto& character : met) {
        // Leads from the character over her point to the area, so an area gathers those from all
        // its points.
        if (character->SpotCharacterMasterId->SpotAreaPointMasterId->SpotAreaMasterId == area->Id)
          cell.Characters.push_back(IconOfSpotCharacter(db, *character, MeetupFrame(db, *character)));
      }
      view.Areas.push_back(std::move(cell));
    }
    // False sorts before true, so open areas come first. Being stable, the sort keeps the table's
    // order within both groups: A locked, B open, C open becomes B, C, A.
    std::ranges::stable_sort(view.Areas, {}, &SpotAreaCell::IsLocked);
    // Only those who are both wanted and out today. The count below is of all who are wanted, so
    // it can say 3 while a single icon is shown.
    for (auto& character : met) {
      if (IsMeetup(db, character->SpotCharacterMasterId->CharacterMasterId))
        view.Meetups.push_back(IconOfSpotCharacter(db, *character, AvatarIconFrameTextureTypes::LoveEvent));
    }
    auto& wanted = db.SpotMeetings.First()->CharacterMasterIds;
    view.MeetupCount = MeetupText(int(std::ranges::count_if(wanted, [](auto& id) { return bool(id); })));
    Spot = std::move(view);
  }

  NewDay newDay;
};

struct SpotComponent : TellingPage<SpotController, SpotArgs> {
  Use<IGuideComponent> guide;

 private:
  Task<> Tell() override {
    // The guide is started without waiting for it; only the message about new areas is part of
    // Tell.
    guide->PerformIfRequired(GuidePerformanceAt::Spot, GuideUi()).Forget();
    return GetController().TellOfNewAreas();
  }
};

// ---- One of them

struct AreaPin {
  std::string Name, Picture;
  double X{}, Y{};  // on the map, from its middle
  std::vector<IconArgs> Characters;
  FIELDS(Name, Picture, X, Y, Characters)
};
struct SpotAreaView {
  SpotDay Day;
  std::string Name, Description;
  std::vector<AreaPin> Pins;
  FIELDS(Day, Name, Description, Pins)
};

/// Where a pin stands of which the map says nothing.
Vec2 PlaceInRow(std::size_t index, std::size_t count) {
  // Splits the width into equal cells and takes their middles, measured from the centre. Three
  // pins stand at about -467, 0 and 467, a single one at 0. The count must not be zero, which
  // holds as the caller asks from within its loop over the points.
  constexpr double Row = 1400;
  return {Row * ((double(index) + 0.5) / double(count) - 0.5), 0};
}

class SpotAreaController : public PageController {
  IAdjustedTime& time = Given();
  Outings outings;

 public:
  static constexpr double NearScale = 2;  // the player comes from above

  Task<> Show(SpotAreaArgs& args) {
    using enum HeaderFlags;
    // Stored before the wait below, because Refresh reads it.
    area = args.AreaMasterId;
    auto id = std::to_string(area);
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BackgroundManagerArgs{.Type = BackgroundTypes::FunctionalImage,
                                               .Key = id,
                                               .FunctionalType = BackgroundFunctionalTypes::Spot,
                                               .Zoom = ZoomArgs{.ScaleArgs = ZoomArgs::Scale{NearScale}}},
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "学園スポット",
                                .GameGuideType = GameGuideTypes::SchoolSpots}});
    // The page can be shown for another area, and each begins with its description closed.
    IsDescriptionOpen = false;
    // Awaited before Refresh, which takes the positions of the pins from this map.
    map = co_await LoadFunctionalBackground(AcquireFunctionalBackgroundSpotAreaImageKey(id),
                                            AcquireSpotAreaThumbnailKey(id));
    Refresh();
    // Followed only now, so that a change of day cannot build pins from a map that has not
    // arrived.
    newDay.Follow(Showing(), [this] { Refresh(); });
  }

  void ToggleDescriptionOpen() { IsDescriptionOpen = !IsDescriptionOpen.Value(); }
  Task<> SelectPin(std::size_t place) {
    if (place >= Area->Pins.size()) co_return;
    auto who = Area->Pins[place].Characters;
    if (who.empty()) co_return toast.ThrowWarning("出現キャラクターがいません");
    // Somebody who is alone at the pin is taken without a question.
    opt<i64> chosen = who.front().Id;
    if (who.size() > 1) {
      LoveEventSelectorArgs question;
      for (auto& icon : who) question.SpotCharacterIds.push_back(icon.Id);
      chosen = co_await Open(navigator, std::move(question));
    }
    // A selector that was closed without an answer leaves chosen empty, and nothing begins.
    if (chosen && co_await outings.Begin(*chosen)) Refresh();
  }

  Property<SpotAreaView> Area;
  Property<bool> IsDescriptionOpen;
  FIELDS(Area, IsDescriptionOpen)
  ACTIONS(ToggleDescriptionOpen, SelectPin)

 private:
  void Refresh() {
    auto master = db.SpotAreasMaster[area];
    SpotAreaView view{.Day = SpotDayOf(db, time.Now()), .Name = master->Name, .Description = master->Description};
    auto met = MetToday(db);
    auto points = db.SpotAreaPointsMaster.Naming(ref<SpotAreaMaster>(area));
    for (auto& point : points) {
      auto place = std::ranges::find(map.LocatorPoints, point->Id, &FunctionalBackground::LocatorPoint::Id);
      // Each point adds exactly one pin, so the number of pins so far is the index of this point.
      // Points that the map knows count as well: if only the last of three is missing there, it
      // stands at 467 and not in the middle.
      auto at = place == map.LocatorPoints.end() ? PlaceInRow(view.Pins.size(), points.size()) : place->LocalPosition;
      AreaPin pin{
          .Name = point->Name, .Picture = LoadSpotAreaPointThumbnailTexture(point->ImagePath), .X = at.X, .Y = at.Y};
      // A pin stays on the map even if nobody is there; SelectPin then answers with a warning.
      for (auto& character : met) {
        if (character->SpotCharacterMasterId->SpotAreaPointMasterId == point->Id)
          pin.Characters.push_back(IconOfSpotCharacter(db, *character, MeetupFrame(db, *character)));
      }
      view.Pins.push_back(std::move(pin));
    }
    Area = std::move(view);
  }

  i64 area{};
  // Belongs to the area above, and both are replaced in Show.
  FunctionalBackground map;
  NewDay newDay;
};

struct SpotAreaComponent : PageComponent<SpotAreaController, SpotAreaArgs> {
 private:
  Task<> ProcessOnComplete() override {
    // Show put the background at NearScale; this brings it from 2 down to 1. It is not awaited, so
    // the page counts as complete while the map still moves.
    around.background->Zoom({.ScaleArgs = ZoomArgs::Scale{1, 1.0 / 3, Ease::OutSine}}).Forget();
    co_return;
  }
};

}  // namespace

void RegisterSpots(Scope& root) {
  AddView<SpotComponent>(root, "game_ui/spots/Spot.qml");
  AddView<SpotAreaComponent>(root, "game_ui/spots/SpotArea.qml", {.AreaMasterId = 1});
  // The selector and the outing windows are registered from here, so one call sets up all that the
  // two pages open.
  RegisterMeetupSelector(root);
  RegisterOutingWindows(root);
}
