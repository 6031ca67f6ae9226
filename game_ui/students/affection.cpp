/*
 * Lets the player choose presents for a student, send them and see what they do to her affection.
 * The controller holds the choice, while AffectionRules holds what is true of the student now. A
 * changed choice goes through ShowPresents, which builds the whole view anew. Enhance sends the
 * choice, and RefreshPresents then makes new rules from the updated records; turning to another
 * student takes the same way. The component answers the controller's Says signal with a voice and
 * a smile, and ties the tutorial's callbacks to the controller.
 */
#include <algorithm>

#include <fmt/format.h>

#include "api/endpoints/character.h"
#include "api/endpoints/home.h"
#include "api/records/character.h"
#include "api/records/home.h"
#include "api/records/item.h"
#include "api/records/sns.h"
#include "api/records/story.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/circular_data.h"
#include "base/json.h"
#include "base/text_format.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/growth/growth_parts.h"
#include "game_ui/growth/person.h"
#include "game_ui/home/home_background.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/icon_types.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/speaking.h"
#include "game_ui/kit/stepper.h"
#include "game_ui/kit/student_figure.h"
#include "game_ui/page/arrival.h"
#include "game_ui/phone/phone.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/students/affection_rules.h"
#include "game_ui/students/character_top.h"
#include "game_ui/students/students_parts.h"

namespace {

// Enhance waits this long after a new level while notifications are still paused.
constexpr double SecondsOfJoy = 1.2;
constexpr auto NoPresents = "プレゼントアイテムを所持していません";
constexpr auto NothingChosen = "プレゼントアイテムを選択してください";

struct StudentView {
  std::string Name, ShortName, Level, MaxLevel, RarityPicture;
  bool IsEpisodeLocked = false;
  FIELDS(Name, ShortName, Level, MaxLevel, RarityPicture, IsEpisodeLocked)
};
/// The gauge with what the chosen presents will add to it, and the presents.
struct PresentsView {
  std::string Level, LevelAfter;
  // Parts of one, made from percentages: 45 becomes 0.45.
  double Share{}, ShareAfter{};
  bool Gains = false, Rises = false, CanSend = false;
  std::vector<IconArgs> Items;
  i64 Quantity{}, Most{};  // of the one that was touched last
  FIELDS(Level, LevelAfter, Share, ShareAfter, Gains, Rises, CanSend, Items, Quantity, Most)
};

class AffectionController : public PageController {
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IIconArgsFromThing& icons = Given();
  ILevelLinkService& levels = Given();
  IRewardService& rewards = Given();
  RecordWrites& writes = Given();

 public:
  void Show(AffectionArgs& next) {
    // Kept as a pointer, since Turn and the check below write the student back into the page's own
    // arguments. They must live as long as the controller uses them.
    args = &next;
    order = next.OrderedCharacterIds;
    // Without a given order the player turns through all the students they own.
    if (order.empty()) {
      for (auto character : db.Characters) order.push_back(character->Id);
    }
    // An id that the player does not own falls back to the first in the order, because ShowStudent
    // dereferences the record.
    if (!db.Characters[next.CharacterId] && !order.empty()) next.CharacterId = order.front();
    CanTurn = order.size() > 1;
    using enum HeaderFlags;
    Stand({.Music = music.GetHomeBgmArgs(),
           .Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Footer,
                                .TitleText = "親愛度",
                                .Guide = HeaderTitleGuide{GuidePerformanceAt::Affection, GuideUi()},
                                .AtPresent = FooterButtonFlags::Style,
                                .EnabelButtonAtPresent = true,
                                .GameGuideType = GameGuideTypes::Affection}});
    // Cleared before ShowStudent, as RefreshPresents would otherwise carry the item from the last
    // visit over. Turn does not clear it, so there the item stays in hand.
    selected = {};
    ShowStudent();
  }

  /// To those after (1) and before (-1) her, round and round.
  void Turn(int by) {
    if (order.empty()) return;
    auto* next = Neighbour(order, args->CharacterId, by);
    // If Neighbour finds nothing, the round starts again at the front.
    args->CharacterId = next ? *next : order.front();
    ShowStudent();
  }

  void SelectEnhanceItem(std::size_t place) {
    if (place >= rules->Items.size() || !rules->Items[place].CanGive()) return toast.ThrowWarning(NoPresents);
    selected = rules->Items[place].MasterId;
    // Gives Selected something to find. If the item was chosen before, say 3 of it, that older
    // entry stands further ahead and is still the one that is found, so its quantity is kept.
    presents.push_back({*selected, 0});
    ShowPresents();
  }
  void ChangeQuantity(i64 quantity) {
    if (!selected) return toast.ThrowWarning(NothingChosen);
    auto& present = Selected();
    // Warns only if the quantity is at the limit already and no less is asked for. With Most at 5,
    // a wish for 9 at quantity 3 is cut to 5 in silence, while the same wish at 5 brings the
    // warning.
    if (present.Quantity >= Presents->Most && quantity >= Presents->Most) return toast.ThrowWarning(NoFurther(1));
    present.Quantity = std::clamp<i64>(quantity, 0, Presents->Most);
    ShowPresents();
  }
  // For a step that the page knows to be impossible; by tells the direction for the text.
  void RefuseQuantity(int by) {
    if (!selected) return toast.ThrowWarning(NothingChosen);
    toast.ThrowWarning(NoFurther(by));
  }
  void ResetAll() {
    // Both go together: with an item still selected and no entry for it, Selected would
    // dereference the end of the list.
    selected = {};
    presents.clear();
    ShowPresents();
  }
  /// What it takes for one level more than is chosen already.
  void ChooseAutomatically() {
    // Counts from the level that the present choice would reach. At level 3 with presents enough
    // for 5, the rules are asked for level 6.
    auto after = rules->After(presents).Level;
    if (after >= rules->MaxLevel) return toast.ThrowWarning(NoFurther(1));
    auto chosen = rules->Choose(after + 1);
    if (chosen.empty()) return toast.ThrowWarning(NoPresents);
    // The answer replaces the old choice rather than adding to it.
    presents = std::move(chosen);
    // Takes an item that has an entry, as Selected requires. The check for an empty answer above
    // makes front valid.
    selected = presents.front().ItemMasterId;
    ShowPresents();
    toast.ThrowMessage("アイテムを自動選択しました");
  }

  Task<> Enhance() {
    // Tells a player who has nothing to give from one who has not chosen yet.
    if (std::ranges::none_of(rules->Items, &AffectionRules::Item::CanGive)) {
      co_return toast.ThrowWarning("選択できるプレゼントアイテムがありません");
    }
    if (!Presents->CanSend) co_return toast.ThrowWarning(NothingChosen);
    // Worked out before the request, because rules and presents can be rebuilt for somebody else
    // while it runs.
    bool rises = rules->After(presents).Level > rules->Now.Level;
    bool isFavorite = std::ranges::any_of(
        presents, [&](auto& present) { return present.Quantity > 0 && rules->Find(present.ItemMasterId).IsFavorite; });
    AffectionPresentPayload payload;
    for (auto& present : presents) {
      payload.Presents.push_back(
          AffectionItem{.ItemMasterId = present.ItemMasterId, .Quantity = static_cast<i32>(present.Quantity)});
    }
    // Held until Enhance ends, the delay at its end included.
    auto quiet = notifications.Pause();
    // Copied, since Turn may change the arguments during the request. The comparison afterwards
    // depends on it, or another student would give thanks for the present.
    auto student = args->CharacterId;
    auto given = co_await api(PostApiCharactersPresent, student, payload);
    // After a failure too the rules are read anew and the quantities cleared, so the page starts
    // again from the records.
    if (HasFailed(toast, given, "プレゼントできませんでした")) co_return RefreshPresents();
    if (args->CharacterId != student) co_return RefreshPresents();  // the player has turned to somebody else
    Gifts = *Gifts + 1;
    using enum CharacterSystemVoiceTypes;
    // A new level counts for more than a favourite: a favourite present that raises the level is
    // answered with EnhanceLikability.
    Says(rises ? EnhanceLikability : isFavorite ? FavoritePresent : Present);
    // Comes before the delay, so the new gauge is already visible during it.
    RefreshPresents();
    if (rises) co_await Delay(SecondsOfJoy);  // which the player sees before they are told of the new level
  }

  Task<> OpenBonusWindow() {
    auto style = Student()->CharacterMasterId.Find();
    // Can be empty; then no row gets a picture.
    auto condition = OwnStoryOf(db, style->Id);
    list<one<CharacterAffectionRewardMaster>> rewards;
    for (auto reward : db.CharacterAffectionRewardsMaster) {
      // Rewards that name no character are for everybody, the others only for the one they name.
      if (!reward->CharacterMasterId || *reward->CharacterMasterId == style->Id) rewards.push_back(reward);
    }
    // Stable, so that rewards of the same level keep the order of the table.
    std::ranges::stable_sort(rewards, {}, [](auto& reward) { return reward->AffectionLevel; });
    TitledRewardWindowArgs window{.Title = "親愛度ボーナス", .JumpFrom = JumpTypes::Affection};
    for (auto& reward : rewards) {
      // The reference holds only until the next row is added, so the picture has to be set within
      // the same round.
      auto& row = window.Rewards.emplace_back(
          TitledRewardWindowArgs::Row{.Title = fmt::format("Lv.{}", reward->AffectionLevel),
                                      .RewardItems = RewardIcons(db, icons, i64(reward->RewardPackageMasterId))});
      // Only rows at the level that opens her own story show its picture.
      if (!condition || reward->AffectionLevel != condition->AffectionLevel) continue;
      row.Illust300x188s = {{.MainArgs = IconEpisodeArgs{.EpisodeMasterId = condition->EpisodeMasterId,
                                                         .AssetId = condition->CharacterMasterId->AssetId,
                                                         .EpisodeType = IconEpisodeAssetTypes::Character}}};
    }
    co_await OpenTitledRewardWindow(navigator, std::move(window));
  }
  Task<> MoveToScenario() { return episode.MoveTo(args->CharacterId); }

  // ---- What guides do here

  /// She welcomes the player at home from now on, and they get what the tutorial gives.
  Task<> ReceiveTutorialItem(GuideDetailViewModel guide) {
    constexpr i32 GeneralSlot = 6;
    HomeBackgroundConfigurationSlotParametersPayload slot{
        .Slot = GeneralSlot,
        .Type = HomeBackgroundTypes::CharacterStand,
        .CharacterMasterId1 = i64(Student()->CharacterMasterId),
        .CharacterJson1 = WriteJson(ToValue(CharacterSpineSetting{.Position = 50, .IsFrontPosition = true}))};
    // The request describes the whole slot, so the background that is stored already is sent along
    // with the student.
    if (auto stored = db.HomeBackgroundConfigurationSlots.First(); stored->HomeBackgroundMasterId) {
      slot.HomeBackgroundMasterId = i64(*stored->HomeBackgroundMasterId);
    }
    (void)co_await writes.Run([&api = api, slot] {
      return api(PostApiHomeBackgroundConfiguration,
                 HomeBackgroundConfigurationParameterPayload{.SlotParameters = {slot}});
    });
    // Asked for whatever became of the slot above, whose result is dropped: a home screen that
    // could not be set does not cost the player the rewards.
    auto received = co_await ReceiveTutorialRewards(api, db, guide.TutorialMaster->Id);
    if (HasFailed(toast, received)) co_return;
    co_await rewards.Show({.ReceivedThings = *received, .From = JumpTypes::Affection});
    // Builds the page again from the same arguments: the student stays, the item in hand is
    // dropped, and the received things are counted.
    Show(*args);
  }
  Task<> EnableNotification() {
    notifications.TurnOn();
    co_return;
  }
  Task<GuideWay> ShowCharacterEpisode() {
    auto style = Student()->CharacterMasterId.Find();
    auto own = db.EpisodesMaster.First([&](auto& row) { return *row.CharacterMasterId == style->Id; });
    // Without an episode of her own the guide gets an empty way.
    if (!own) co_return {};
    (void)co_await TellOfOwnEpisode(navigator, *Student(), false);
    // Reached only after the window about the episode has been awaited.
    co_return episodes.MoveToScenario(own->Id, true);
  }
  Task<> OpenFirstTalk() {
    one<TalkMaster> first;
    for (auto talk : db.TalksMaster) {
      // Finds the lowest Order among her talks: of 3, 1 and 2 it keeps 1. Of two equal ones the
      // earlier in the table stays.
      if (*talk->CharacterMasterId == Student()->CharacterMasterId && (!first || talk->Order < first->Order))
        first = talk;
    }
    if (first) co_await OpenTalkWindow(navigator, {.TalkMasterId = first->Id});
  }

  // The component needs it to find the voice of the student who is shown.
  i64 StyleId() const { return Student()->CharacterMasterId; }

  // Sent by Enhance after a present has been accepted; the component subscribes to it.
  Signal<CharacterSystemVoiceTypes> Says;
  Property<StudentView> Person;
  Property<StudentFigure> Figure;
  Property<PresentsView> Presents;
  Property<int> Gifts;  // grows with each present
  Property<bool> CanTurn;
  FIELDS(Person, Figure, Presents, Gifts, CanTurn)
  ACTIONS(Enhance, OpenBonusWindow, MoveToScenario)
  CHANGES(Turn, SelectEnhanceItem, ChangeQuantity, RefuseQuantity, ResetAll, ChooseAutomatically)

 private:
  one<Character> Student() const { return db.Characters[args->CharacterId]; }

  void ShowStudent() {
    auto student = Student();
    auto style = student->CharacterMasterId.Find();
    // Decided by the rarity that the style starts with, not by the one the player has raised her
    // to. The maximum level below goes by the raised one.
    bool isScene = style->DefaultRarity >= CharacterRarities::Ssr;
    Person =
        StudentView{.Name = style->CharacterBaseMasterId->Name,
                    .ShortName = style->Name,
                    .Level = std::to_string(levels.Retrieve(*student).Level),
                    .MaxLevel = fmt::format(
                        "/{}", db.CharacterLevelLimitsMaster.GetByCharacterRarity[student->CharacterRarity]->MaxLevel),
                    .RarityPicture = AcquireRarityHorizontalTextureKey(EnumToAssetId::From(student->CharacterRarity)),
                    .IsEpisodeLocked = episode.IsLocked(*student)};
    Figure = StudentFigure{.Key = isScene ? AcquireBackgoundCharacterSpineKey(style->AssetId)
                                          : AcquireCharacterStandSpineKey(StandAssetIdOf(*style)),
                           .IsScene = isScene};
    RefreshPresents();
  }
  /// After something was given, or for somebody else: nothing is chosen. The thing in hand stays there.
  void RefreshPresents() {
    // Built from the records as they are now, so this has to run after each present and for each
    // student; older rules would still count with the stock from before.
    rules.emplace(db, *Student());
    presents.clear();
    // Keeps the rule that a selected item has an entry, just after the list was emptied.
    if (selected) presents.push_back({*selected, 0});
    // ShowStudent has set this already, but a present can raise the affection that her episode
    // waits for.
    Person.Update([&](auto& person) { person.IsEpisodeLocked = episode.IsLocked(*Student()); });
    ShowPresents();
  }

  /// Of several entries for the same thing the first counts.
  AffectionPresent& Selected() { return *std::ranges::find(presents, *selected, &AffectionPresent::ItemMasterId); }

  void ShowPresents() {
    // Lets go of an item that can no longer be given, for example after a present or a turn. It
    // has to happen before the icons are made and the quantity is read.
    if (selected && !rules->Find(*selected).CanGive()) selected = {};
    auto after = rules->After(presents);
    auto cap = fmt::format("<size=24>/{}</size>", ToUiString(rules->MaxLevel));
    PresentsView view{.Level = ToUiString(rules->Now.Level),
                      .LevelAfter = ToUiString(after.Level) + cap,
                      .Share = rules->Percent(rules->Now) / 100.0,
                      .ShareAfter = rules->Percent(after) / 100.0,
                      .Gains = after != rules->Now,
                      .Rises = after.Level > rules->Now.Level,
                      .CanSend = std::ranges::any_of(presents, [](auto& present) { return present.Quantity > 0; })};
    // The maximum is written only once: after the current level while nothing is chosen, otherwise
    // after the level to come.
    if (!view.CanSend) view.Level += cap;
    for (auto& item : rules->Items) view.Items.push_back(IconOf(item));
    if (selected) {
      view.Quantity = Selected().Quantity;
      // Depends on all the chosen presents through after, so the limit of one item is worked out
      // again when another one changes. ChangeQuantity clamps to the value stored here.
      view.Most = rules->Most(rules->Find(*selected), after, view.Quantity);
    }
    Presents = std::move(view);
  }
  IconArgs IconOf(const AffectionRules::Item& item) const {
    auto master = db.ItemsMaster[item.MasterId];
    // Takes the first entry, as Selected does, so icon and stepper show the same quantity.
    auto entry = std::ranges::find(presents, item.MasterId, &AffectionPresent::ItemMasterId);
    IconArgs icon{
        .Id = item.MasterId,
        .MainArgs = IconItemArgs{.MasterId = item.MasterId, .ItemRarity = master->Rarity, .AssetId = master->AssetId},
        .PartsArgs = {{.Type = IconPartTypes::LowerRightText, .Name = ToUiString(item.Stock)}},
        .DisableAutoGenerateParts = true};
    if (item.IsFavorite) icon.PartsArgs.push_back({.Type = IconPartTypes::LeftBadge, .Name = "favorite"});
    // An item that was only touched has an entry with 0 and shows no count.
    if (entry != presents.end() && entry->Quantity > 0) {
      icon.PartsArgs.push_back({.Type = IconPartTypes::CountText, .Name = ToUiString(entry->Quantity)});
    }
    // Grey wins over the mark for the selected item.
    if (!item.CanGive()) icon.OverlayArgs.Flags = IconOverlayFlags::GrayOut;
    else if (selected == opt<i64>(item.MasterId)) icon.OverlayArgs.Flags = IconOverlayFlags::Select;
    return icon;
  }

  AffectionArgs* args{};
  std::vector<i64> order;
  std::optional<AffectionRules> rules;  // of the one who is shown
  std::vector<AffectionPresent> presents;
  // While this is set, presents must hold an entry for it. SelectEnhanceItem, ChooseAutomatically
  // and RefreshPresents see to that, and ResetAll clears both.
  opt<i64> selected;
  OwnEpisode episode;
};

class AffectionComponent : public TellingPage<AffectionController, AffectionArgs> {
 public:
  Use<IApiClient> api;
  Use<IGuideComponent> guide;

 private:
  static constexpr double FaceDuration = 2;

  Task<bool> ProcessOnCreate(std::shared_ptr<AffectionArgs> args) override {
    auto& controller = GetController();
    // Subscribed before the base class goes on creating the page, so no line is said without a
    // listener.
    controller.Says.Subscribe(bindings, [this](CharacterSystemVoiceTypes line) {
      // Made when the line is said, so it belongs to the student shown at that moment. The name of
      // the enumerator is part of the key; renaming one would ask for another voice.
      auto key = AcquireCharacterSystemVoiceKey(std::to_string(GetController().StyleId()), name_of(line));
      speaking.Run([this, key] { return SpeakAloud(*around.audio, key, Owner().Find("figure")); }).Forget();
      smiling.Run([this] { return Smile(); }).Forget();
    });
    co_return co_await TellingPage::ProcessOnCreate(std::move(args));
  }
  Task<> Tell() override {
    guide->PerformIfRequired(GuidePerformanceAt::Affection, GuideUi()).Forget();
    co_return;
  }
  Task<> ProcessOnSuspend() override {
    // Voice and smile run on without being awaited, so they have to be stopped here or they would
    // outlast the visible page.
    speaking.Stop();
    smiling.Stop();
    return TellingPage::ProcessOnSuspend();
  }

  /// Lets the student look glad for a while.
  Task<> Smile() {
    auto& figure = GetController().Figure;
    auto play = [&](const char* trigger) { figure.Update([=](auto& shown) { shown.Trigger = trigger; }); };
    // Emptied first so that the same trigger is a change again. A scene is not set back to Normal
    // below, so ThirdCameraIn would still stand there at the second present.
    play("");
    play(figure->IsScene ? "ThirdCameraIn" : "Delighted");
    co_await Delay(FaceDuration);
    // Read again after the delay, because the player may have turned to a student with the other
    // kind of figure.
    if (!figure->IsScene) play("Normal");
  }

  GuideUiViewModel GuideUi() override {
    // Has to be a reference. The callbacks capture it with [&] and run after this method has
    // returned, when a local copy would be gone.
    auto& controller = GetController();
    // Wraps actions that have no use for the guide's details into the form that the callbacks
    // need.
    auto step = [](auto action) { return [=](const GuideDetailViewModel&) { return action(); }; };
    return {
        .Screen = Owner(),
        .Holes = {{"guideMaxHole", "MaxButton"}},
        .Callbacks = {{"GUIDE_ReceiveTutorialItem", [&](auto& guide) { return controller.ReceiveTutorialItem(guide); }},
                      {"GUIDE_EnableNotification", step([&] { return controller.EnableNotification(); })},
                      {"GUIDE_CharacterEpisode", step([&] { return controller.ShowCharacterEpisode(); })},
                      {"GUIDE_OpenFirstTalk", step([&] { return controller.OpenFirstTalk(); })},
                      {"GUIDE_TriggerHeaderGuide", [this](auto&) { around.header->Guide(); }},
                      {"GUIDE_PostTutorialProgress",
                       [this](auto& guide) { return PostTutorialProgress(*api, guide.TutorialMaster); }}},
        .Owner = controller.Hold()};
  }

  // Two of them, so that the voice and the face each run for their own time.
  Latest speaking, smiling;
};

}  // namespace

void RegisterAffection(Scope& root) { AddView<AffectionComponent>(root, "game_ui/students/Affection.qml"); }
