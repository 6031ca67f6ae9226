/*
 * Runs the page before a battle: it shows a party beside the facts of the quest, lets the player
 * rearrange it, and sends it into battle or the maze. Show takes the args, loads the party and
 * starts the tasks that follow the end date, the ranking and the new day. An edit changes
 * characters or memories first, ShowParty redraws, and then a save goes out; if that fails,
 * FollowStore takes the party from the store again. The component turns the controller's signals
 * into guides and voices.
 */
#include "game_ui/quest_preparation/quest_preparation.h"

#include <algorithm>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/endpoints/circle.h"
#include "api/endpoints/home.h"
#include "api/endpoints/quest.h"
#include "api/records/character.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/random.h"
#include "base/text_format.h"
#include "game_ui/character/character.h"
#include "game_ui/flows/closed_features.h"
#include "game_ui/icons/icon_args_from_thing.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/maze/maze.h"
#include "game_ui/organization/organization.h"
#include "game_ui/page/arrival.h"
#include "game_ui/page/new_day.h"
#include "game_ui/party/auto_party.h"
#include "game_ui/party/formation_controller.h"
#include "game_ui/party/party_writer.h"
#include "game_ui/party_list/organization_list.h"
#include "game_ui/party_memory/memory_organization.h"
#include "game_ui/quest_preparation/clear_player.h"
#include "game_ui/quest_preparation/displaced_students.h"
#include "game_ui/quest_preparation/quest_lessons.h"
#include "game_ui/quest_preparation/quest_rules.h"
#include "game_ui/services/battles.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/tutorial_guide/guide.h"

namespace {

// ShowInformation builds this anew each time and replaces the whole, so nothing of an earlier
// quest stays. Empty texts and lists stand for what the quest doesn't have.
struct QuestInformation {
  std::string Name, Mode, TriesText, Place;
  std::vector<IconArgs> Rewards, Lent, BonusCharacters;
  std::string RankingText, RecordTitle, RecordValue;
  std::string FixedLevel, LimitedLevel, AttributePicture;
  bool HasRanking = false, IsMockBattle = false;
  FIELDS(Name, Mode, TriesText, Place, Rewards, Lent, BonusCharacters, RankingText, RecordTitle, RecordValue,
         FixedLevel, LimitedLevel, AttributePicture, HasRanking, IsMockBattle)
};

struct QuestTools {
  std::string TopIconText, BottomText, SortieText;
  opt<bool> HasClearParties;  // of others, to be taken over; none where nobody leaves any
  FIELDS(TopIconText, BottomText, SortieText, HasClearParties)
};

/// The feature that the server may have closed meanwhile.
std::optional<IFunctionBlocker::FeatureMaintenanceScopes> ScopeOf(opt<JumpTypes> from) {
  using Scopes = IFunctionBlocker::FeatureMaintenanceScopes;
  if (from == opt(JumpTypes::CircleBattle)) return Scopes::CircleBattle;
  if (from == opt(JumpTypes::SchoolTactic)) return Scopes::Tactics;
  if (from == opt(JumpTypes::Simulation)) return Scopes::Simulation;
  // No scope means that no feature is tied to the way here, and EnterBattle then doesn't ask
  // whether one is still open.
  return {};
}

class QuestPreparationController : public FormationController<QuestPreparationArgs> {
  IApiClient& api = Given();
  IAdjustedTime& time = Given();
  IAutoPartyService& autoParty = Given();
  IBattles& battles = Given();
  IFunctionBlocker& functionBlocker = Given();
  IGameNotificationsMessageBroker& notifications = Given();
  IIconArgsFromThing& icons = Given();
  IIconDetailNavigator& details = Given();
  ILocationService& locations = Given();
  IMazeStateService& maze = Given();
  ITutorialService& tutorials = Given();
  IUnlockFunctionService& unlockFunctions = Given();
  PartyWriter& writer = Given();
  DisplacedStudents displacedStudents;

 public:
  Task<bool> Show(QuestPreparationArgs& next) {
    // Has to come before Begin, while args still hold those of the last visit.
    if (next.QuestMasterId != args.QuestMasterId) Tools = QuestTools();  // whoever comes back finds what was known
    if (!co_await Begin(next, {.WrongRow = PartyIconOptions::WrongRowMarks::Caution})) co_return false;
    quest = args.QuestMasterId ? ref<QuestMaster>(*args.QuestMasterId).Find() : one<QuestMaster>();
    IsOpen = !quest || IsCircleBattle() || locations.CanAccessQuest(quest->Id);
    // The way back is started as a task of its own and not awaited, so Show ends first. Nothing
    // below runs for a closed quest, neither the loading nor the saving of a party.
    if (!IsOpen.Value()) co_return tasks.Start(navigator.MoveBack()), true;

    canOrganize = true;
    // Set before LoadParty and ShowInformation, which read the levels. The whole rule is assigned
    // anew, so the maximum of a maze doesn't linger on a later visit without one.
    levels = {.FixedLevel = args.FixedLevel};
    if (args.Maze) levels.MaxCharacterLevel = args.Maze->MaxCharacterLevel;
    options.HidesLevelLink = levels.IsSet();
    auto header = FormationHeader();
    header.TitleText = "クエスト準備";
    header.GameGuideType = GameGuideTypes::BasicBattleRules;
    header.Guide = HeaderTitleGuide{.PerformAt = GuidePerformanceAt::QuestPreparation, .UiModel = GuideUi()};
    StandWith(std::move(header), args.BackgroundAssetKey);
    ShowEnemies();
    LoadParty();
    ShowInformation();
    if (quest) battles.LoadAhead(*quest, args.PartyId);
    tasks.Start(LookForClearParties(quest));
    // Show doesn't wait for these: one turns the sortie off when the end date passes, the other
    // fetches a newer ranking. The page can be used meanwhile.
    ending.Run([this] { return AwaitEnd(Showing()); }).Forget();
    ranking.Run([this] { return RenewRanking(); }).Forget();
    newDay.Follow(Showing(), [this] {  // which has tries again
      ShowInformation();
      ShowParty();
    });
    co_return true;
  }
  QuestPreparationController() {
    db.OnUpdated.Subscribe(disposables, [this] {
      // Updates are skipped while the page isn't showing; Show loads the party anyway when the
      // player comes back.
      if (!Showing().stop_requested()) following.Run([this] { return FollowStore(); }).Forget();
    });
  }
  /// What the guides find here; the view adds where it stands.
  QuestLessons Lessons() {
    // The party id and HasQuest are copied, so lessons taken before another Show still speak of
    // the former party. GuideHeader is empty until the view sets it.
    return {.db = db,
            .api = api,
            .writer = writer,
            .PartyId = args.PartyId,
            .HasQuest = bool(quest),
            .PartyChanged = [this] { LoadParty(); },
            .AllowOrganization = [this](bool on) { canOrganize = on; },
            .GuideHeader = {}};
  }

  // ---- The party

  void DropCharacter(int from, int to) {
    // The page shows the new order at once and the save follows. The guide point is passed along
    // because it counts as reached only when the save has succeeded.
    if (!Exchange(characters, from, to)) return;
    ShowParty();
    tasks.Start(SaveCharacters(GuidePerformanceAt::QuestPreparationPositionChangeEnd));
  }
  void DropMemory(int from, int to) {
    if (!Exchange(memories, from, to)) return;
    ShowParty();
    tasks.Start(SaveMemories());
  }
  Task<> MoveToOrganization(int slot) {
    // Ends without a message while a lesson has switched organization off, or before the Gacha
    // stage of the tutorial has been cleared.
    if (!canOrganize || !tutorials.HasCleared(TutorialStageTypes::Gacha)) co_return;
    co_await MoveTo(navigator, OrganizationArgs{.PartyId = args.PartyId,
                                                .QuestMasterId = EnemiesOfQuest(),
                                                .Levels = levels,
                                                .SpecifiedAttribute = args.SpecifiedAttribute,
                                                .SelectedSlotPosition = slot,
                                                .BonusCharacters = args.BonusCharacters,
                                                .BgmType = args.BgmType});
  }
  Task<> MoveToMemoryOrganization(int slot) {
    if (!IsSlot(slot)) co_return;
    // A locked slot tells what it is waiting for and doesn't open the page.
    if (auto& locked = Memories.Value()[slot].LockMessage; !locked.empty()) co_return toast.ThrowWarning(locked);
    co_await MoveTo(navigator, MemoryOrganizationArgs{.PartyId = args.PartyId,
                                                      .QuestMasterId = EnemiesOfQuest(),
                                                      .SelectedSlotPosition = slot,
                                                      .BonusCharacters = args.BonusCharacters,
                                                      .BgmType = args.BgmType});
  }
  Task<> FillAutomatically() {
    // Leaving the window without a choice changes nothing, yet the guide point below is reached
    // all the same, so a guide that waits for it can go on.
    if (auto setting = co_await Open(navigator, AutoPartyWindowArgs{})) {
      characters = AutomaticParty(*setting);
      ShowParty();
      // Members and memories go out in one write. If it fails, FollowStore takes back the party
      // that is already on the page.
      if (co_await writer.Copy(args.PartyId, characters, memories)) toast.ThrowMessage("部隊を自動で編成しました");
      else co_await FollowStore();
    }
    Reached(GuidePerformanceAt::QuestPreparationAutoEnd);
  }
  Task<> OpenSavedParties() { return OpenParties(OrganizationViewTypes::SavedParty); }
  Task<> OpenClearParties() {
    if (!*Tools->HasClearParties) co_return toast.ThrowWarning("クリアしたユーザーが居ない為、表示できません");
    co_await OpenParties(OrganizationViewTypes::ClearedParty);
  }

  // ---- Windows that tell more

  Task<> OpenSlotDetail(int slot) {
    if (!IsSlot(slot) || !characters[slot]) co_return;
    CharacterDetailWindowArgs detail{.MaxCharacterLevel = levels.MaxCharacterLevel,
                                     .FixedCharacterLevel = levels.FixedLevel};
    for (auto& member : characters) {
      // The window gets only filled slots, so its index can differ from the slot. With slots 0 and
      // 2 filled and 1 empty, opening slot 2 finds one entity in the list and selects index 1.
      // This must stand before the push, and the loop must go by reference for the addresses to
      // match.
      if (&member == &characters[slot]) detail.SelectedIndex = i32(detail.Entities.size());
      if (!member) continue;
      detail.Entities.push_back(
          member->IsTrial() ? LentEntity(db, *member->TrialPartyCharacterMasterId)
                            : CharacterDetailEntity{.CharacterId = member->CharacterId, .Level = member->Level});
    }
    co_await windows.OpenCharacterDetail(std::move(detail));
    // LoadParty reads the store, so writes still on their way have to end first; otherwise the
    // page could fall back to the party before them.
    co_await writes.Over();
    LoadParty();
    Reached(GuidePerformanceAt::QuestPreparationCompleteCharacterLongTap);
  }
  /// A guide may wait until the roles have been explained.
  Task<> OpenTips() {
    co_await FormationController::OpenTips();
    if (options.TopIcon == TopIconSwitchTypes::Role) Reached(GuidePerformanceAt::QuestPreparationCompleteRole);
  }
  Task<> OpenReward(std::size_t place) {
    if (place < Information->Rewards.size()) co_await details.OpenDetailWindow(Information->Rewards[place]);
  }
  Task<> MoveToRanking() {
    if (args.RankingRecord && !args.RankingRecord->Page.empty())
      co_await navigator.MoveToComponent(args.RankingRecord->Page, args.RankingRecord->Args);
  }
  /// What the player should know before the story goes on, unless they have ticked that they know.
  Task<> WarnOfSpoiler() {
    if (!args.Spoiler) co_return;
    auto id = args.Spoiler->SpoilerAlertMasterId;
    // A row for this alert means that the player has already accepted it.
    if (db.SpoilerAlerts.First([&](auto& known) { return known.SpoilerAlertMasterId == id; })) co_return;
    auto frame = ClosingFrame(args.Spoiler->Title);
    auto question = std::make_shared<CheckBoxModalWindowArgs>(db.SpoilerAlertsMaster[id]->Text, std::move(frame));
    // Only a confirmed window is noted. Otherwise no acceptance is sent from here.
    if (co_await OpenTextWithCheckBoxModalWindow(navigator, std::move(question)))
      co_await api.Note(PostApiSpoilersAccept, id);
  }

  // ---- Off into battle

  Task<> Sortie() {
    // Asked again at the touch, since CanSortie was worked out earlier and the end date may have
    // passed since.
    if (auto no = Refusal(); !no.empty()) co_return toast.ThrowWarning(no);
    // Battle and maze get only the id of the party, so the last edit must be stored before either
    // starts.
    if (!co_await writer.Settled(args.PartyId)) co_return;  // the player has been told
    if (IsCircleBattle() && !co_await CanStillFight()) co_return;
    Speaks(Speaker());
    if (args.Maze) co_await EnterMaze();
    else co_await EnterBattle();
  }

  Property<bool> IsOpen;
  Property<PartyLine> Party;
  Property<std::vector<PartySlotView>> Memories;
  Property<QuestInformation> Information;
  Property<QuestTools> Tools;
  Property<bool> CanSortie;
  FIELDS_OF(FormationController, IsOpen, Party, Memories, Information, Tools, CanSortie)
  ACTIONS_OF(FormationController, DropCharacter, DropMemory, MoveToOrganization, MoveToMemoryOrganization,
             FillAutomatically, OpenSavedParties, OpenClearParties, SwitchBottomText, OpenSlotDetail, OpenEnemyDetail,
             OpenReward, MoveToRanking, Sortie)

  /// A point at which a guide may go on.
  Signal<std::string> Reached;
  /// A student of the party says that she is off.
  Signal<std::string> Speaks;
  bool IsMaze() const { return args.Maze.has_value(); }

  const CharacterSlots& Team() const override { return characters; }
  // Redraws all that depends on the members or memories, but saves nothing. Whoever changes them
  // must call this, or the slots and CanSortie stay as they were.
  void ShowParty() override {
    Party = strength.LineOf(characters, options, {}, EnemyPower());
    Memories = ViewOf(db, memories, unlockFunctions);
    Tools.Update([this](auto& tools) {
      tools.TopIconText = TopIconText();
      tools.BottomText = BottomText();
      tools.SortieText = args.Maze ? "探索" : "出撃";
    });
    CanSortie = Refusal().empty();
  }

 private:
  // The leading colons are needed because the property Party hides the record type inside this
  // class.
  bool IsCircleBattle() const { return ref<::Party>(args.PartyId).Find()->Type == PartyTypes::CircleBattle; }
  /// The page of the maze shows its favourites where others show enemies.
  opt<i64> EnemiesOfQuest() const { return args.BonusCharacters ? opt<i64>() : args.QuestMasterId; }

  // Only proposes members. The caller has to put them into the slots, show them and save them.
  CharacterSlots AutomaticParty(AutoPartySettingTypes type) const {
    return strength.MembersOf(autoParty.GenerateParty({.AutoPartyType = type,
                                                       .QuestMasterId = args.QuestMasterId,
                                                       .AllowedAttribute = args.SpecifiedAttribute,
                                                       .PreferredCharacterMasterIds = options.BonusCharacterMasterIds}),
                              levels);
  }
  // Places the guests of the quest into the stored party and saves only if that changed something.
  // FollowStore also reads the party but leaves the guests alone, so use this one where they may
  // have to be placed.
  void LoadParty() {
    characters = strength.CharactersOf(args.PartyId, levels);
    memories = strength.MemoriesOf(args.PartyId);
    std::vector<LentMember> lent;
    for (auto& row : LentByQuest()) lent.push_back({strength.MemberOf(*row), row->Position - 1});
    auto before = characters;
    bool hasChanged = PlaceLentMembers(characters, lent);
    FillGaps(before);
    // Noted after the gaps are filled, so a student who only moved to another slot isn't taken for
    // displaced. It needs the party from before the guests were placed, hence the copy.
    if (hasChanged) displacedStudents.Note(args.PartyId, before, characters);
    ShowParty();
    if (hasChanged) tasks.Start(SaveCharacters());
  }
  /// Guests leave none behind. Whose place they take moves to that of whom they replace, and otherwise returns after them.
  void FillGaps(const CharacterSlots& before) {
    // Compares anew at each call, because the steps below add members in between.
    auto hasGaps = [&] { return CountFilled(characters) < CountFilled(before); };
    auto students = before;
    // Guests already in the party are struck from the copy, so only own students can fill a gap
    // from it.
    for (auto& student : students) {
      if (student && student->IsTrial()) student.reset();
    }
    if (hasGaps()) FillUp(characters, students);
    // Return can bring back some and still answer false, so the gaps are counted once more. If
    // five stood here before, three are left and one returns, 4 is less than 5 and the automatic
    // party fills up the rest.
    if (!hasGaps() || displacedStudents.Return(args.PartyId, levels, characters) || !hasGaps()) return;
    FillUp(characters, AutomaticParty(AutoPartySettingTypes::Balance));
  }
  std::vector<one<TrialPartyCharacterMaster>> LentByQuest() const {
    std::vector<one<TrialPartyCharacterMaster>> lent;
    if (!quest->TrialPartyMasterId) return lent;
    for (auto& row : db.TrialPartyCharactersMaster.Naming(*quest->TrialPartyMasterId)) lent.push_back(row);
    return lent;
  }
  Task<> SaveCharacters(std::string reached = "") {
    // A failed save brings back the party of the store, and the guide point isn't reported.
    if (!co_await writer.Characters(args.PartyId, characters)) co_await FollowStore();
    else if (!reached.empty()) Reached(reached);
  }
  Task<> SaveMemories() {
    if (!co_await writer.Memories(args.PartyId, memories)) co_await FollowStore();
  }
  /// Once no change is on its way, the party on the page is the one that would fight.
  Task<> FollowStore() {
    // Waits first, or the store could still hold the party from before an edit and the page would
    // jump back to it. This only reads, so an update of the store doesn't lead to another save
    // from here.
    co_await writes.Over();
    characters = strength.CharactersOf(args.PartyId, levels);
    memories = strength.MemoriesOf(args.PartyId);
    ShowParty();
  }
  Task<> OpenParties(OrganizationViewTypes type) {
    co_await Open(navigator,
                  OrganizationListWindowArgs{.Type = type,
                                             .CurrentPartyId = args.PartyId,
                                             .QuestMasterId = args.QuestMasterId,
                                             .SpecifiedAttribute = args.SpecifiedAttribute,
                                             .OnLoaded = [this] { toast.ThrowMessage("編成を呼びだしました"); }});
  }
  Task<> LookForClearParties(one<QuestMaster> of) {
    bool canHaveAny = of && args.HasClearParties;
    Tools.Update([&](auto& tools) { tools.HasClearParties = canHaveAny ? opt(*tools.HasClearParties) : opt<bool>(); });
    if (!canHaveAny) co_return;
    auto parties = co_await api(GetApiQuestClearParties, of->Id);
    // The page may show another quest by the time the answer comes, and the answer is then
    // dropped. A failed request counts as if there were parties, so that the list can still be
    // opened.
    if (of == quest) Tools.Update([&](auto& tools) { tools.HasClearParties = !parties || !parties->empty(); });
  }

  void ShowInformation() {
    // What the args give comes first: the quest's own name is used only when theirs is empty. The
    // background stays too, unless the quest's location has an adventure picture.
    QuestInformation shown{.Name = args.QuestName, .Place = args.BackgroundAssetKey, .BonusCharacters = BonusIcons()};
    if (quest) {
      if (shown.Name.empty()) shown.Name = NameOf(db, *quest);
      if (args.HasRewards) shown.Rewards = RewardIcons(db, *quest, icons);
      // With 2 tries left the text reads 本日あと2回, with the number coloured. Where TriesLeft gives
      // no number, the text stays empty.
      if (auto left = TriesLeft(db, *quest))
        shown.TriesText = "本日あと" + Colored(UiColor::Azure, std::to_string(*left)) + "回";
      auto location = LocationOf(db, *quest);
      if (location->BackgroundAssetType == opt(BackgroundAssetTypes::Adventure) && !location->AssetId.empty())
        shown.Place = AcquireAdventureBackgroundAssetKey(location->AssetId);
      shown.IsMockBattle = location->Type == LocationTypes::CircleBattleMockBattle;
      if (IsCircleBattle()) shown.Mode = shown.IsMockBattle ? "模擬戦" : "本戦";
      CharacterSlots lent;
      for (auto& row : LentByQuest()) {
        // Positions count from 1 and slots from 0, so position 4 goes into slot 3. A position
        // outside the range is left out.
        if (IsPosition(row->Position)) lent[row->Position - 1] = strength.MemberOf(*row);
      }
      for (int slot = 0; slot < std::ssize(lent); ++slot) {
        if (lent[slot]) shown.Lent.push_back(IconOfSlot(lent, slot, {.BottomText = BottomTextSwitchTypes::Level}));
      }
    }
    if (args.RankingRecord) {
      shown.HasRanking = true;
      shown.RankingText = args.RankingRecord->RankingText;
      shown.RecordTitle = args.RankingRecord->RecordTitle;
      shown.RecordValue = args.RankingRecord->RecordValue;
    }
    if (levels.FixedLevel) shown.FixedLevel = ToUiString(*levels.FixedLevel);
    if (levels.MaxCharacterLevel) shown.LimitedLevel = ToUiString(*levels.MaxCharacterLevel);
    if (args.SpecifiedAttribute) shown.AttributePicture = AcquireAttributeTextureKey(*args.SpecifiedAttribute);
    Information = std::move(shown);
  }

  Task<> RenewRanking() {
    // Works on a copy, so the page keeps the old record until the new one has come.
    if (!args.RankingRecord || !args.RankingRecord->Renew) co_return;
    auto record = *args.RankingRecord;
    co_await record.Renew(record);
    args.RankingRecord = std::move(record);
    ShowInformation();
  }

  // Gives the first reason against setting out, or an empty string if there is none. The moment of
  // EndAt itself still counts as open, which AwaitEnd relies on.
  std::string Refusal() const {
    if (args.EndAt && time.Now() > *args.EndAt) return "開催期間外です";
    if (!CountFilled(characters)) return "キャラクターが1名以上設定されていない為、出撃できません";
    auto left = quest ? TriesLeft(db, *quest) : std::nullopt;
    // 0 tries refuse, while no number at all means that nothing is limited.
    return left && *left <= 0 ? "本日はこれ以上挑戦できません" : "";
  }
  // Waits until Refusal would refuse by date, then sets CanSortie once more. The condition of the
  // loop is the exact opposite of the one there, so change both together. Without an end date it
  // falls through at once.
  Task<> AwaitEnd(StopToken stop) {
    while (args.EndAt && time.Now() <= *args.EndAt) co_await Delay(1, TimeKind::Unscaled, stop);
    CanSortie = Refusal().empty();
  }
  /// Other members of the circle may have won meanwhile.
  Task<bool> CanStillFight() {
    auto answer = co_await api(GetApiCircleBattleCheck, quest->Id);
    if (!answer) ShowFailure(toast, answer.Error());
    // Without an answer the player sees the failure and stays on the page; a success lets them go
    // on. In the remaining case the page tells them and goes back.
    if (!answer || answer->IsSuccess) co_return bool(answer);
    co_await Tell(navigator, Colored(UiColor::RedRyb, "挑戦回数を消費しませんでした") +
                                 "\nサークルメンバーによって討伐されました");
    co_await navigator.MoveBack();
    co_return false;
  }
  // Picks one member at random among those with an AssetId. If there is none the result is empty,
  // and the view then plays no voice.
  std::string Speaker() const {
    std::vector<std::string> students;
    for (auto id : CharacterMasterIdsOf(characters)) {
      if (auto& student = ref<CharacterMaster>(id)->AssetId; !student.empty()) students.push_back(student);
    }
    return students.empty() ? "" : students[Random::Index(students.size())];
  }
  Task<> EnterBattle() {
    auto feature = ScopeOf(args.MoveFrom);
    if (feature && !co_await IsQuestStillOpen(navigator, functionBlocker, *feature)) co_return;
    // Taking the closure itself by value copies it into the frame of the coroutine. Otherwise the
    // coroutine could reach for the captured this after the closure is gone.
    auto hideHeader = [this](this auto) -> Task<> {
      Stand({.Header = HeaderArgs()});
      co_return;
    };
    co_await battles.MoveToBattle({.QuestMaster = quest,
                                   .PartyId = args.PartyId,
                                   .WayBack = args.WayBack,
                                   .BattleType = args.BattleType,
                                   .Here = Showing(),
                                   .OnStarted = hideHeader});
  }
  Task<> EnterMaze() {
    constexpr auto Scope = IFunctionBlocker::FeatureMaintenanceScopes::Maze;
    if (!co_await IsQuestStillOpen(navigator, functionBlocker, Scope)) co_return;
    // Held until the coroutine ends, and thus over both the request and the move into the maze.
    auto quiet = notifications.Pause();
    if (co_await maze.PostStart(args.PartyId, args.Maze->LevelNumber)) co_await MoveTo(navigator, MazeArgs{});
  }

  one<QuestMaster> quest;
  LevelRule levels;
  CharacterSlots characters;
  MemorySlots memories;
  bool canOrganize = true;
  NewDay newDay;
  Latest ending, following, ranking;
};

struct QuestPreparationComponent : TellingPage<QuestPreparationController, QuestPreparationArgs> {
  Element memories;
  FIELDS(memories)
  Use<IGuideComponent> guide;
  Use<ITouchBlockComponent> touchBlock;
  Use<PartyWindows> windows;

  Task<bool> ProcessOnCreate(std::shared_ptr<QuestPreparationArgs> args) override {
    auto& controller = GetController();
    // Both signals are bound before the base creates the page, so nothing they send during that is
    // missed.
    controller.Reached.Subscribe(bindings, [this](const std::string& point) { Guide(point); });
    controller.Speaks.Subscribe(bindings, [this](const std::string& student) {
      auto line =
          GetController().IsMaze() ? CharacterSystemVoiceTypes::MazeStart : CharacterSystemVoiceTypes::QuestStart;
      if (!student.empty()) around.audio->PlayCharacterVoice(student, line).Forget();
    });
    return TellingPage::ProcessOnCreate(std::move(args));
  }

 private:
  Task<> Tell() override {
    auto& controller = GetController();
    // A closed quest is already on its way back, so nothing is told. Otherwise newly opened memory
    // slots come first, then the spoiler warning, and the guide of the page last, each waiting for
    // the one before.
    if (!controller.IsOpen.Value()) co_return;
    if (auto opened = JustOpened(controller.Memories.Value()); !opened.empty()) {
      co_await windows->TellOpened(std::move(opened), memories, *touchBlock, controller.Showing());
      // Builds the memory slots again now that their opening has been told.
      controller.ShowParty();
      Guide(GuidePerformanceAt::QuestPreparationCompleteMemoryUnlock);
    }
    co_await controller.WarnOfSpoiler();
    Guide(GuidePerformanceAt::QuestPreparation);
  }
  void Guide(const std::string& point) { guide->PerformIfRequired(point, GuideUi()).Forget(); }
  GuideUiViewModel GuideUi() override {
    GuideUiViewModel ui{.Screen = Owner(),
                        .Holes = {{"guideStartHole", "sortieButton"},
                                  {"guideDragFromHole", "ownTeam/party/slot#3"},
                                  {"guideDragToHole", "ownTeam/party/slot#0"},
                                  {"guideSlotsHole", "ownTeam/party"},
                                  {"guideAutoHole", "autoButton"},
                                  {"guidePartyList", "listButton"},
                                  {"guideMemoryHole", "memories"},
                                  {"guideSwitchFeatureButtonHole", "topSwitchButton"},
                                  {"guideRolesButtonHole", "infoButton"}},
                        .DragArrowRect = "ownTeam/party/firstColumn",
                        .Owner = Hold()};
    // Guides count the slots from 1 and the page from 0: guideSlot1Hole is slot#0, and
    // guideSlot6Hole is slot#5.
    for (int place = 0; place < 6; ++place) {
      ui.Holes[fmt::format("guideSlot{}Hole", place + 1)] = fmt::format("ownTeam/party/slot#{}", place);
    }
    auto lessons = GetController().Lessons();
    // Has to be set before AddTo, which copies the lessons into its callbacks; a later change
    // wouldn't reach them.
    lessons.GuideHeader = [this] { around.header->Guide(); };
    lessons.AddTo(ui);
    return ui;
  }
};

}  // namespace

// Registers the window of clear players along with the page, so one call sets up both.
void RegisterQuestPreparation(Scope& root) {
  AddView<QuestPreparationComponent>(root, "game_ui/quest_preparation/QuestPreparation.qml");
  RegisterClearPlayer(root);
}
