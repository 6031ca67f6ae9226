/*
 * Lets the player fill the meet-up places with their own students and saves the list on the
 * server. The edits live in a local Meetups, seeded from the stored record whenever the page is
 * shown. SelectSlot, Choose and Reset change it and then rebuild both the slots and the student
 * list, since the marks in the list depend on the slots. The server hears of nothing before
 * Decide, so leaving the page another way drops the edits.
 */
#include <algorithm>

#include "api/connection/api_client.h"
#include "api/endpoints/story.h"
#include "api/records/character.h"
#include "api/records/spot.h"
#include "api/store/memory_db.h"
#include "game_ui/icons/student_icon.h"
#include "game_ui/kit/failure.h"
#include "game_ui/page/arrival.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/sorting/character_sort_filter.h"
#include "game_ui/spots/love_event_windows.h"
#include "game_ui/spots/spot_rules.h"
#include "game_ui/spots/spots.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

struct MeetupSlots {
  std::vector<IconArgs> Slots;
  bool CanReset{};
  FIELDS(Slots, CanReset)
};

class MeetupSelectorController : public PageController {
  IApiClient& api = Given();
  IBadgeService& badges = Given();
  ILevelLinkService& levelLinks = Given();

 public:
  MeetupSelectorController() {
    // Sorting and filtering touch only the list, so the slots are not rebuilt here.
    Bar.Changed.Subscribe(disposables, [this] { ShowList(); });
  }

  void Show(MeetupSelectorArgs& args) {
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu,
                                .TitleText = "学園スポット",
                                .Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::SpotCharacterSelection},
                                .GameGuideType = GameGuideTypes::SchoolSpots}});
    Bar.Restore(args.Tools);
    // Has to come before ShowAll, because IconOf reads the levels from it.
    links = levelLinks.RetrieveStatuses();
    meetups = {};
    auto& saved = db.SpotMeetings.First()->CharacterMasterIds;
    for (auto i = 0uz; i < std::min(saved.size(), meetups.CharacterMasterIds.size()); ++i) {
      // A stored student whom the player does not own leaves her place free, as ShowAll
      // dereferences OwnOf for each id that is not 0. The others keep their places: 7, nobody, 9
      // stays 7, 0, 9.
      if (saved[i] && OwnOf(*saved[i])) meetups.CharacterMasterIds[i] = *saved[i];
    }
    ShowAll();
  }

  void SelectSlot(int slot) {
    meetups.Selected = std::clamp(slot, 0, GameConst::SpotMeetupMaxCount - 1);
    ShowAll();
  }
  void Choose(std::size_t place) {
    if (place >= Characters->size()) return;
    meetups.Choose(Characters->at(place).Id);
    ShowAll();
  }
  void Reset() {
    if (meetups.IsEmpty()) return toast.ThrowWarning("待ち合わせキャラクターが選択されていません");
    // The selected place stays selected; only the students go.
    meetups.CharacterMasterIds = {};
    ShowAll();
  }
  Task<> Decide() {
    SpotMeetingParameterPayload chosen;
    // A free place is sent as an empty value rather than left out, so the position of each student
    // survives.
    for (auto id : meetups.CharacterMasterIds) chosen.CharacterMasterIds.push_back(id ? opt<i64>(id) : opt<i64>());
    // After a failure the page stays open with the edits, and the player can try again.
    if (HasFailed(toast, co_await api(PostApiSpotMeetingCharacter, chosen), "保存できませんでした")) co_return;
    co_await navigator.MoveBack();
  }

  SortFilterBarOf<CharacterSortFilterModel> Bar{CharacterSortFilter, CharacterBar(), Given(), Given()};
  Property<MeetupSlots> Meetup;
  Property<std::vector<IconArgs>> Characters;
  FIELDS(Bar, Meetup, Characters)
  ACTIONS(SelectSlot, Choose, Reset, Decide)

 private:
  // Searches by master id, which is what the places hold; the index of db.Characters takes the id
  // of the player's own record.
  one<Character> OwnOf(i64 characterMasterId) const {
    return db.Characters.First([&](auto& own) { return own.CharacterMasterId == characterMasterId; });
  }
  IconArgs IconOf(const Character& character) const {
    auto link = links.find(character.Id);
    return IconOfStudent(*character.CharacterMasterId,
                         {.CharacterRarity = character.CharacterRarity,
                          .Level = link == links.end() ? character.Level : link->second.Level,
                          .IsLevelLinked = link != links.end() && link->second.Type != LevelLinkTypes::None});
  }

  void ShowAll() {
    // Reset is offered only while at least one place is taken.
    MeetupSlots slots{.CanReset = !meetups.IsEmpty()};
    for (auto i = 0uz; i < meetups.CharacterMasterIds.size(); ++i) {
      auto id = meetups.CharacterMasterIds[i];
      // OwnOf finds somebody for each id here: Show drops those who are not owned, and Choose
      // takes its ids from the list of owned students.
      auto icon = id ? IconOf(*OwnOf(id)) : IconArgs{.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Plus}};
      if (int(i) == meetups.Selected) icon.OverlayArgs.Flags = IconOverlayFlags::Edit;
      slots.Slots.push_back(std::move(icon));
    }
    Meetup = std::move(slots);
    ShowList();
  }
  void ShowList() {
    std::vector<CharacterSortFilterModel> models;
    for (auto character : db.Characters) {
      auto& link = links[character->Id];
      models.emplace_back(*character, link.Level, link.Type != LevelLinkTypes::None);
    }
    std::vector<IconArgs> icons;
    // What the bar gives back decides who is listed and in which order; Choose counts its place in
    // that same order.
    for (auto& model : Bar.Acquire(std::move(models))) {
      auto character = db.Characters[model.Id];
      auto icon = IconOf(*character);
      auto& student = std::get<IconCharacterArgs>(icon.MainArgs);
      // The list is about affection, so the level that IconOf filled in is taken out again. The
      // slots keep it.
      student.Level = 0;
      student.AffectionLevel = character->AffectionLevel;
      if (!badges.IsMaxAffectionLevel(*character)) student.BadgeLabelType = IconPartBadgeLabelTypes::LevelUp;
      icon.OverlayArgs = OverlayOf(icon.Id);
      icons.push_back(std::move(icon));
    }
    Characters = std::move(icons);
  }
  // With 7 in place 0, 9 in place 1 and place 1 selected, 9 is marked as selected, 7 is greyed
  // with the text, and the others stay plain. A greyed student can still be touched: Choose then
  // frees her place.
  IconOverlayArgs OverlayOf(i64 characterMasterId) const {
    using enum IconOverlayFlags;
    auto& places = meetups.CharacterMasterIds;
    auto place = std::ranges::find(places, characterMasterId) - places.begin();
    if (place == std::ssize(places)) return {};
    if (place == meetups.Selected) return {.Flags = Select};
    return {.Flags = Edit | GrayOut, .Text = "予約中"};
  }

  Meetups meetups;
  // Keyed by the id of the player's own record, not by the master id.
  std::unordered_map<i64, LevelLinkStatus> links;
};

struct MeetupSelectorComponent : TellingPage<MeetupSelectorController, MeetupSelectorArgs> {
  Use<IGuideComponent> guide;

 private:
  Task<> Tell() override {
    // Not awaited, so Tell ends at once while the guide goes on.
    guide->PerformIfRequired(GuidePerformanceAt::SpotCharacterSelection, GuideUi()).Forget();
    co_return;
  }
};

}  // namespace

void RegisterMeetupSelector(Scope& root) { AddView<MeetupSelectorComponent>(root, "game_ui/spots/MeetupSelector.qml"); }
