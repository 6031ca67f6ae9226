/*
 * Gives the numeric codes of the records their C++ types, and keeps the source text of each member
 * list beside its type, so that names and numbers can be turned into one another at run time
 * without a second table. ENUMERATION makes the type and a MembersOf overload; name_of picks that
 * overload by type and hands its text with the number to records::NameOf. FLAGS adds | and Has,
 * which asks for all the given bits: DamageFlags Critical | Guarded is 1 | 8 = 9, so Has(9,
 * Guarded) holds, while Has(9, Critical | Miss) gives 9 & 17 = 1 and fails. Has with a zero member
 * such as None is true of every set.
 */
#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>

// The values are those of the server and of stored data: they are never renumbered. A field may hold a value that has
// no name here, and keeps it.

#define ENUMERATION(name, ...)                    \
  enum class name : std::int32_t { __VA_ARGS__ }; \
  constexpr std::string_view MembersOf(name) { return #__VA_ARGS__; }

/// An enumeration whose members are combined: `if (Has(enemy.EnemyFlags, EnemyFlags::Boss))`.
#define FLAGS(name, ...)                                                                                    \
  ENUMERATION(name, __VA_ARGS__)                                                                            \
  constexpr name operator|(name a, name b) { return static_cast<name>(std::int32_t(a) | std::int32_t(b)); } \
  constexpr bool Has(name set, name members) {                                                              \
    return (std::int32_t(set) & std::int32_t(members)) == std::int32_t(members);                            \
  }

namespace records {
// Takes the text of a member list and not a type, so one ordinary function serves all
// enumerations. The text is what the preprocessor makes of the list: "Buff = 1, Debuff = 2" for
// AuraTypes, with the line breaks of longer lists turned into single spaces. A number has to be
// matched with what stands after the equals sign, not with a position: LocationTypes has no 7, so
// Challenge, which is 8, stands at index 7, and RankingAttributes goes from 6 to 99. The views
// point into string literals, which live as long as the program.
std::string NameOf(std::string_view members, std::int32_t value);
/// Also of a number, which a value without a name has in its place.
std::optional<std::int32_t> ValueOf(std::string_view members, std::string_view name);
}  // namespace records

/// The name of an enumeration's value; its number where it has none.
template <class T>
std::string name_of(T value) {
  // MembersOf must be called without a namespace. The enumerations are declared below this
  // template, so their overloads are found only when it is instantiated, through the namespace of
  // the argument's type; an enumeration in another namespace needs its MembersOf there too. The
  // argument only selects the overload, its value is not looked at. The cast loses nothing, as
  // int32_t is the underlying type, and it also carries values that have no member:
  // EventTypes::MazeCampaign goes on as 6 and comes back as its name, while 1 in
  // CircleJoinRequestResultStatuses, which lies between Joined = 0 and Requested = 2, comes back
  // as a number.
  return records::NameOf(MembersOf(value), static_cast<std::int32_t>(value));
}

// clang-format off

ENUMERATION(AdditionalPerkTypes,
  CollectLoginBonusCount = 1, SkipCount = 2, MiningMoneyAcquisitionRate = 3, MiningItemAcquisitionRate = 4,
  VolunteerSlot = 5, AddTrophyOrFrame = 6)
FLAGS(AdditionalSkillKindFlags, None = 0, Attack = 1, Support = 2, Interference = 4, Recovery = 8)
ENUMERATION(AffectionActionType, None = 0, Present = 1, Episode = 2)
ENUMERATION(AnnouncementCategories,
  Unknown = 0, Information = 1, Update = 2, Campaign = 3, Event = 4, Gacha = 5, Bug = 6)
ENUMERATION(AnnouncementTabCategories, Unknown = 0, Update = 1, Important = 2, Bug = 3)
ENUMERATION(ArticleElementTypes,
  Unknown = 0, Introduction = 1, HeaderMedium = 2, HeaderSmall = 3, BodyTextLeftAligned = 4, BodyTextCentering = 5,
  BodyImage = 6, LinkText = 7, LinkImage = 8, Jump = 9)
ENUMERATION(AuraTypes, Buff = 1, Debuff = 2)
ENUMERATION(AuraUpdateTimings,
  EphemeralSkillEnd = 1, EphemeralManeuverEnd = 2, DurableSourceManeuverEnd = 3, DurableTargetManeuverEnd = 4,
  DurableWhenUsedOncePerSkill = 5, DurableWhenUsed = 6)
ENUMERATION(BackgroundAssetTypes, Adventure = 1, Memory = 2)
FLAGS(BattleFeatures, None = 0, CanSkip = 1)
ENUMERATION(BattleOutcome, Defeat = 0, Victory = 1)
ENUMERATION(CharacterAttributes, Unknown = 0, Aggressive = 1, Smart = 2, Shy = 3, Cute = 4, Comical = 5, Clever = 6)
ENUMERATION(CharacterDesignTypes, Character = 1, Machine = 2, CharacterIllustration = 3)
ENUMERATION(CharacterEmotionTypes,
  Normal = 1, Shy = 2, Smile = 3, Angry = 4, Sad = 5, Surprised = 6, Confusion = 7, Fear = 8, Custom = 9)
ENUMERATION(CharacterPositionTypes, Unknown = 0, Front = 1, Back = 2, FrontBack = 3)
ENUMERATION(CharacterRarities,
  Unknown = 0, R = 1, RPlus = 2, Sr = 3, SrPlus = 4, Ssr = 5, SsrPlus = 6, Ur = 7, UrPlus = 8, Lr = 9, LrPlus1 = 10,
  LrPlus2 = 11, LrPlus3 = 12, LrPlus4 = 13, LrPlus5 = 14)
ENUMERATION(CharacterRoleTypes,
  Unknown = 0, PhysicalAttacker = 1, IntelligenceAttacker = 2, Tank = 3, Support = 4, Control = 5)
ENUMERATION(CharacterTypes, Unknown = 0, Physical = 1, Energy = 2, Agility = 3)
ENUMERATION(CharacterVoiceCategories, SyctemVoice = 1, BattleVoice = 2)
ENUMERATION(CharacterVoiceTypes,
  Unknown = 0, Introduction = 1, HomeNormal1 = 2, HomeNormal2 = 3, HomeNormal3 = 4, LeaveAlone = 5, NewYear = 6,
  Valentine = 7, WhiteDay = 8, AprilFool = 9, JuneBride = 10, Tanabata = 11, Halloween = 12, Christmas = 13,
  CharacterBirthday = 14, EnhanceLevel = 15, LimitBreak1 = 16, LimitBreak2 = 17, EnhanceSkill = 18, EnhanceModule = 19,
  Present = 20, FavoritePresent = 21, EnhanceLikability = 22, QuestStart = 23, StartNormal = 24, StartBoss = 25,
  Victory = 26, Defeat = 27, ActiveSkill1 = 28, ActiveSkill2 = 29, PassiveSkill1 = 30, PassiveSkill2 = 31, EXSkill = 32,
  Hit1 = 33, Hit2 = 34, Hit3 = 35, Support = 36, Jamming = 37, Annihilated = 38, Defeated = 39, ActionSkip = 40)
ENUMERATION(CircleApproveRequestResultStatuses, Success = 0, Full = 1, NotFound = 2, Error = 3)
ENUMERATION(CircleBattleDifficultTypes, Easy = 1, Normal = 2, Hard = 3, SecondHalf = 4)
ENUMERATION(CircleCancelInviteResultStatuses, Success = 0, AlreadyJoined = 1, NotFound = 2, Error = 3)
ENUMERATION(CircleCancelJoinRequestResultStatuses, Success = 0, AlreadyJoined = 1, Error = 2)
ENUMERATION(CircleCurrentStatuses, None = 0, Joined = 1, Pending = 2, WaitingPeriod = 3, Expelled = 4, NewInvited = 5)
ENUMERATION(CircleDisbandResultStatuses, Success = 0, MembersRemaining = 1, BindingTime = 2, Error = 3)
ENUMERATION(CircleExpulsionResultStatuses, Success = 0, BindingTime = 1, NotFound = 2, Error = 3)
ENUMERATION(CircleInviteResultStatuses, Success = 0, Member = 1, AlreadyInvited = 2, Limit = 3, Error = 4)
ENUMERATION(CircleJoinRequestResultStatuses,
  Joined = 0, Requested = 2, AlreadyRequested = 3, Full = 4, NotFound = 5, Error = 6)
ENUMERATION(CircleJoinTypes, ApprovalRequired = 0, FreeEntry = 1)
ENUMERATION(CircleLeaveResultStatuses, Success = 0, BindingTime = 1, RollTypeLeader = 2, Error = 3)
ENUMERATION(CircleRoleTypes, None = 0, Leader = 1, Member = 2)
ENUMERATION(CircleTransferLeaderResultStatuses, Success = 0, NotFound = 1, Error = 2)
ENUMERATION(ConsumeTypes,
  None = 0, MiningBonus = 1, BundleBox = 2, SelectBox = 3, RandomBox = 4, CharacterRandomBox = 5)
ENUMERATION(CoolTimeUpdateTiming, TurnEnd = 1, ManeuverEnd = 2)
FLAGS(DamageFlags, None = 0, Critical = 1, Effective = 2, Ineffective = 4, Guarded = 8, Miss = 16)
ENUMERATION(DamageTypes, Physical = 1, Energy = 2)
FLAGS(DayOfWeekFlags,
  None = 0, Monday = 1, Tuesday = 2, Wednesday = 4, Thursday = 8, Friday = 16, Saturday = 32, Sunday = 64)
FLAGS(DeviceFlags, None = 0, Web = 1, Sp = 2, SpWeb = 4, Client = 8, AppStore = 16, GooglePlay = 32)
ENUMERATION(DisplayTargetPriorities, FrontLine = 1, BackLine = 2, LeftColumn = 3, CenterColumn = 4, RightColumn = 5)
ENUMERATION(DisplayTargetRanges,
  OnePawn = 1, TwoPawns = 2, ThreePawns = 3, FourPawns = 4, AllPawns = 5, Line = 6, Column = 7)
ENUMERATION(DisplayTargetTypes, Self = 1, SelfAndFriends = 2, Enemies = 3, Friends = 4, SelfAndFriendsAndEnemies = 5)
FLAGS(EnemyFlags, Normal = 0, Boss = 1, Unbeatable = 2, HpCarryOver = 4)
ENUMERATION(EpisodeSceneTypes, Unknown = 0, Adventure = 1, Still = 2)
ENUMERATION(EventActivateTypes, EventGroup = 1, CreatedUser = 2)
ENUMERATION(EventTypes,
  Unknown = 0, MainQuest = 1, Simulation = 2, SchoolTactic = 3, EventQuest = 4, MgBattle = 5, MazeCampaign = 6,
  Challenge = 7, CircleBattle = 8, NewStory = 9)
ENUMERATION(ExchangeAutoResetTimings, None = 0, Daily = 1, Weekly = 2, Monthly = 3)
ENUMERATION(ExchangeTypes, Daily = 1, Gacha = 2, Event = 3, Pvp = 4, Circle = 5, Tactical = 6, Subscription = 7)
ENUMERATION(FieldMapTypes, Unknown = 0, City = 1, Forest = 2, Mountain = 3)
ENUMERATION(FlashTypes, FlashTierSale = 1, FlashSegmentSale = 2, FlashRelay = 3)
ENUMERATION(FormationLines, Front = 1, Back = 2)
ENUMERATION(FormationSides, Player = 1, Enemy = 2)
ENUMERATION(FriendAcceptResultTypes, Success = 0, TooManyAcceptRequest = 1, TooManyMyFriend = 2, TooManyYourFriend = 3)
ENUMERATION(FriendCancelResultTypes, Success = 0, TooManyCancelRequest = 1)
ENUMERATION(FriendRejectResultTypes, Success = 0, TooManyRejectRequest = 1)
ENUMERATION(FriendRemoveResultTypes, Success = 0, TooManyRemoveRequest = 1)
ENUMERATION(FriendRequestResultTypes, Success = 0, TooManyMyFriend = 1, TooManyYourFriend = 2, AlreadyRequest = 3)
ENUMERATION(GachaAssetTypes, Image = 1, Movie = 2)
ENUMERATION(GachaRarities, R = 1, Sr = 2, Ssr = 3)
ENUMERATION(GachaTypes,
  Normal = 1, PickUp = 2, LimitedPickUp = 3, PaidPickup = 4, Friend = 5, Ticket = 6, Stepup = 7, Tutorial = 8,
  NotPossessionTicket = 9)
ENUMERATION(GameGuideTypes,
  Unknown = 0, Synopsis = 1, KorvathAcademy = 2, MG = 3, Maze = 4, BasicBattleRules = 5, TurnOrder = 6, Targeting = 7,
  ApPpExGauge = 8, Cooldown = 9, Traits = 10, AttributeCompatibility = 11, BuffDebuffStatus = 12, StatusStun = 13,
  FormationBonus = 14, PositionSuitability = 15, Memory = 16, Types = 17, Roles = 18, FrontBack = 19, Skills = 20,
  Modules = 21, GearCustom = 22, SchoolSpots = 23, LevelLink = 24, Affection = 25, Talk = 26, Tweety = 27,
  Actuator = 28, TypeSpecificEquipment = 29, Encyclopedia = 30, Vip = 31, Circle = 32, CircleBattle = 33,
  MainEpisode = 34, EventEpisode = 35, CharacterEpisode = 36, MemoryEpisode = 37, MainQuest = 38, MazeExploration = 39,
  BattleSimulation = 40, Tactic = 41, OfficialMgCompetition = 42, Mining = 43, Volunteer = 44, Gacha = 45,
  Wishlist = 46, GachaPoints = 47, Shop = 48, Exchange = 49, Notices = 50, LoginBonus = 51, Present = 52,
  StatusBurn = 53, StatusPoison = 54, StatusFreeze = 55, OS = 56, Mission = 57, Friend = 58, Item = 59)
ENUMERATION(GearEffectRanks, None = 0, S = 1, A = 2, B = 3, C = 4, D = 5)
ENUMERATION(GearEffectTypes,
  None = 1, AttributeDamageMultiplier = 2, HpRateMultiplier = 3, AttackMultiplier = 4, DefenseMultiplier = 5,
  SpeedMultiplier = 6, CriticalRateMultiplier = 7, CriticalDamageMultiplier = 8)
FLAGS(GemTypes, Free = 1, Paid = 2, All = 3)
FLAGS(HealingFlags, None = 0, Critical = 1)
ENUMERATION(HomeBackgroundTypes,
  CharacterStand = 1, MemoryIllustration = 2, ScenarioIllustration = 3, CharacterAnimation = 4, ExSkillAnimation = 5,
  ScenarioAnimation = 6)
ENUMERATION(HomeSpeechTypes,
  BaseSpeech = 1, AnimationSpeech1 = 2, AnimationSpeech2 = 3, AnimationSpeech3 = 4, Abandoned = 5, Birthday = 6,
  Season = 7)
ENUMERATION(ImageAnnouncementTypes, Unknown = 0, Image = 1, RoadMap = 2, Movie = 3)
ENUMERATION(InboxTypes, MasterSend = 1, ManualSend = 2, PreregSend = 3, SurveySend = 4)
ENUMERATION(ItemCategories,
  Unknown = 0, ActuatorUpgrade = 1, AffectionLevelUp = 2, CharacterLevelUp = 3, Exchange = 4, CharacterLimitBreak = 5,
  SkillLevelUp = 6, GearCustom = 7, ModuleUpgrade = 8, GachaPoint = 9, GachaTicket = 10, Consume = 11,
  OperatingSystemUpgrade = 12)
ENUMERATION(ItemRarities, R = 1, Sr = 2, Ssr = 3)
ENUMERATION(JumpTypes,
  Unknown = 0, Shop = 1, Gacha = 2, Story = 3, MainQuest = 4, Simulation = 5, SmartDevice = 6, StyleList = 7,
  QuestTop = 8, Maze = 9, SchoolTactic = 10, ItemList = 11, ShopTop = 12, GemShop = 13, LimitedTimeShop = 14,
  Exchange = 15, Mission = 16, Volunteer = 17, Mining = 18, LoginBonus = 19, SchoolLevel = 20, CharacterPortal = 21,
  Encyclopedia = 22, Spot = 23, Ranking = 24, Title = 25, Affection = 26, Circle = 27, CircleMission = 28,
  CircleExchange = 29, CircleBattle = 30, Event = 31, EventMission = 32, EventExchange = 33, Recollection = 34,
  GradualMission = 35, EventTop = 36, LevelLink = 37, CharacterTop = 38, Subscription = 39)
ENUMERATION(LocationTypes,
  Unknown = 0, Normal = 1, Hard = 2, Simulation = 3, SchoolTactic = 4, EventQuestNormal = 5, EventQuestHard = 6,
  Challenge = 8, CircleBattleFirstHalf = 9, CircleBattleSecondHalf = 10, CircleBattleMockBattle = 11)
ENUMERATION(LoginBonusTypes, Unknown = 0, Month = 1, Campaign = 2, Anniversary = 3, LoginPass = 4)
ENUMERATION(MazeBonusTypes,
  MaxHp = 1, Attack = 2, Defense = 3, Speed = 4, Critical = 5, CouncilRequestProbability = 6, OreIncome = 7,
  OreLossReduction = 8)
ENUMERATION(MazeGuarderIllustTypes, ThreeViewDiagram = 1, ADV = 2)
ENUMERATION(MazePhases,
  NoActiveMaze = 1, RouteSelection = 2, Battle = 3, RelicSelection = 4, Shop = 5, EncounterDecision = 6,
  EncounterOutcome = 7, ExtraSetConfirmation = 8, SearchResults = 9, TuneUp = 10, Ending = 11, HelpOption = 12,
  HelpDecision = 13, PartyFormation = 14)
ENUMERATION(MazeRouteTypes,
  Battle = 1, EliteBattle = 2, BossBattle = 3, Shop = 4, Event = 5, Random = 6, Rest = 7, Escape = 8, Help = 9)
ENUMERATION(MazeTuneUpOptionCategories, TypeEquipment = 1, Mining = 2, Artifact = 3, Other = 4, DailyExchange = 5)
ENUMERATION(MemoryRarities, Unknown = 0, Sr = 1, Ssr = 2, Ur = 3, Lr = 4)
ENUMERATION(MiningBonusTypes, Money = 1, Item = 2)
ENUMERATION(MissionCategories,
  Unknown = 0, Daily = 1, DailyMissionPoint = 2, Weekly = 3, WeeklyMissionPoint = 4, Goal = 5, EventDaily = 6,
  EventGoal = 7, QuestPass = 8, CircleDaily = 9, CircleWeekly = 10, EventGoalMissionPoint = 11, Gradual = 12,
  GradualMissionPoint = 13)
ENUMERATION(MissionConditionTypes,
  Unknown = 0, MissionPoint = 1, ClearedQuestCount = 2, PlayedQuestCount = 3, PlayerRank = 4,
  ReachedLevelThingsCount = 5, AcquiredThingTypeCount = 6, CharacterEnhancedItemCount = 7,
  CharacterSkillEnhancedItemCount = 8, LoggedInDaysCount = 9, LoggedInDaysContinueCount = 10, VolunteerCount = 11,
  ExchangedItemCount = 12, GachaCount = 13, PresentForCharacterCount = 14, OperatingSystemCount = 15,
  ReachedLevelOperatingSystemCount = 16, ReachedLevelLinkLevelCount = 17, ReachedLevelAffectionLevelCount = 18,
  OverLimitCount = 19, EnemyKilledCount = 20, LeavingTimeCount = 21, ReachedLevelSkillCount = 22,
  ReachedLevelEquipmentCount = 23, QuestReachedAttackDamage = 24, QuestPassiveSkillCount = 25,
  QuestActiveSkillCount = 26, QuestExtraSkillCount = 27, EventParticipate = 29, SpecificPlayedLocationCount = 30,
  SpecificClearedLocationCount = 31, SpecificEnemyKilledCount = 32, SpecificGachaCount = 33,
  SpecificReachedLevelThingsCount = 34, SpecificCharacterEnhancedItemCount = 35,
  SpecificCharacterSkillEnhancedItemCount = 36, SpecificReachedLevelSkillCount = 37, SpecificOverLimitCount = 38,
  SpecificReachedLevelAffectionLevelCount = 39, SpecificOperatingSystemCount = 40,
  SpecificReachedLevelOperatingSystemCount = 41, SpecificReachedLevelEquipmentCount = 42,
  SpecificPresentForCharacterCount = 43, SpecificVolunteerCount = 44, SpecificAcquiredItemCount = 45,
  SpecificQuestReachedAttackDamage = 46, SpecificQuestPassiveSkillCount = 47, SpecificQuestActiveSkillCount = 48,
  SpecificQuestExtraSkillCount = 49, SpecificEventParticipate = 51, SpecificTotalDamage = 52, MazeAreaCleared = 53,
  MazeSearchCount = 54, ReachedCharacterRarityup = 55, GetCharacterCount = 56, GetMemoryCount = 57, GetTrophyCount = 58,
  ModuleEnhanceCount = 59, ModuleRankupCount = 60, SchoolLevelEnhanceCount = 61, SpotDateCount = 62, BuyItemCount = 63,
  RegisterWishListCharacterCount = 64, JoinCircle = 65, SpecificLocationStageClear = 66, SpecificReachedRarityup = 67,
  SpecificGetCharacter = 68, SpecificGetMemory = 69, SpecificGetTrophy = 70, SpecificBuyItem = 71,
  SpecificPlayedQuestCount = 72, SpecificClearedQuestCount = 73, SpecificPlayedEventCount = 74,
  SpecificClearedEventCount = 75, BossKilledCount = 76, LevelLinkEnhanceCount = 77, LevelLinkCharacterSetCount = 78,
  GearCustomTryCount = 79, ConsumeItemCount = 80, MoveToCircle = 81, SendMessageCircleChat = 82,
  SupportCharacterSetCount = 83, SendFriendRequestToCircleMember = 84, ClearNthDayBeginnerMission = 85,
  SetFavoriteCharacter = 86, SetProfileIcon = 87, ChangeHomeSetting = 88, SetAnyTrophy = 89, ReachedTotalPower = 90,
  ReceiveVipWeeklyReward = 91, AcquireSpecificTeamCharacterCount = 92, EnhanceAnyTypeSchoolLevel = 93,
  EnhanceAnyAttributeSchoolLevel = 94, SpecificTeamReachedLevelAffectionLevelCount = 95, SpecificAnyQuestClear = 96,
  ReachedVipRankCount = 97)
ENUMERATION(MissionPointTypes,
  Unknown = 0, DailyMission = 1, WeeklyMission = 2, EventGoalMission = 3, GradualMission = 4)
ENUMERATION(ModuleTypes, Unknown = 0, Hp = 1, Attack = 2, Defense = 3)
ENUMERATION(PartyBonusTypes, Unknown = 0, AttributeOrTeam = 1, Clever = 2)
ENUMERATION(PartyBonusValueTypes,
  Unknown = 0, HpMultiplier = 1, AttackMultiplier = 2, DefenseMultiplier = 3, AdditionalAp = 4, AdditionalPp = 5,
  CriticalDamageMultiplier = 6, DamageMultiplier = 7)
ENUMERATION(PartyTypes,
  Unknown = 0, ShowOff = 1, General = 2, MainQuest = 3, SimulationAll = 4, SimulationAggressive = 5, SimulationCute = 6,
  SimulationSmart = 7, SimulationShy = 8, Tactic = 9, EventQuest = 10, Challenge = 12, CircleBattle = 13, Maze = 14,
  MgBattle = 15)
ENUMERATION(PawnDataSources, Character = 1, Enemy = 2)
ENUMERATION(PawnMasterSources, CharacterMaster = 1, EnemyMaster = 2)
FLAGS(PawnMasterViewFlags, None = 0, IsDummy = 1, IsBoss = 2)
ENUMERATION(PlatformProductTypes, Unknown = 0, Gacha = 1, Shop = 2, Flash = 3)
ENUMERATION(RankingAttributes, Aggressive = 1, Smart = 2, Shy = 3, Cute = 4, Comical = 5, Clever = 6, All = 99)
ENUMERATION(RankingGroupCategories,
  AllCombatPower = 1, MainQuest = 2, Maze = 3, AttributeCombatPower = 4, Simulation = 5, Tactical = 6, Unison = 7,
  CircleBattle = 8)
FLAGS(RatingFlags, None = 0, ShowNormal = 1, ShowAdult = 2)
ENUMERATION(RelicCategories,
  Unknown = 0, Attack = 1, Defense = 2, Support = 3, Heal = 4, Debuff = 5, Reward = 6, Other = 7)
ENUMERATION(RelicRarities, Unknown = 0, N = 1, R = 2, Sr = 3, Ssr = 4, Ur = 5, Lr = 6)
ENUMERATION(ReportReasons, AbusiveLanguage = 0, InappropriateLanguage = 1, Spam = 2)
ENUMERATION(SceneBranchTypes, Unknown = 0, Normal = 1, Important = 2, Spot = 3)
ENUMERATION(SerialCodeUseResultStatuses,
  Success = 0, AlreadyUsed = 1, InvalidCode = 2, NotStartedYet = 3, Expired = 4, LotteryWon = 5, LotteryLost = 6)
ENUMERATION(ShopProductCategories,
  Unknown = 0, None = 1, Beginner = 2, Event = 3, Daily = 4, Weekly = 5, Monthly = 6, QuestPass = 7, LoginPass = 8,
  Limitation = 9, Standard = 10, Gem = 11)
FLAGS(ShopProductFlags, None = 0, ShowHome = 1)
ENUMERATION(SignInProviders, VantorClient = 1, SignInWithApple = 2, SignInWithGoogle = 3)
ENUMERATION(SkillEffectTypes,
  Damage = 1, Heal = 2, StatusMaxHp = 3, StatusAttack = 4, StatusDefense = 5, StatusSpeed = 6, StatusCriticalChance = 7,
  StatusMaxAp = 8, StatusMaxPp = 9, ModifyAp = 10, ModifyPp = 11, Poison = 12, Conflagration = 13,
  CriticalBonusModification = 14, AttributeAttack = 15, AttributeDefense = 16, ReceivedDamage = 17, Guard = 18,
  RemoveAura = 19, Intercept = 20, Evade = 21, Shield = 22, DealtDamage = 23, ModifyEp = 24, HealOverTime = 25,
  ReceivedHealing = 26, DamageSpecial = 27, ServerScriptInstant = 28, ServerScriptAura = 29, CheatDeath = 30,
  SureHit = 31, Knockout = 32, Freeze = 33, EnchantDamage = 34, EnchantAttack = 35, PenetrateDefense = 36,
  BlockAuras = 37, BlockEvade = 38, BlockSpecificAura = 39, ModifySkillPower = 40, Mark = 41)
FLAGS(SkillFeatures,
  None = 0, DoesNotTriggerProtection = 1, IgnoresGuard = 2, HasExecutionRestriction = 4, PreemptiveAttack = 8,
  SureHit = 16, RequiresCharging = 32, PenetratesDefense = 64)
ENUMERATION(SkillKinds, Attack = 1, Support = 2, Interference = 3, Recovery = 4)
ENUMERATION(SkillTriggerTimings,
  BattleStart = 1, WaveStart = 2, WaveEnd = 3, TurnStart = 4, TurnEnd = 5, BeforeSkillUse = 6, AfterSkillUse = 7,
  BeforeSkillEffectsApply = 8, PawnDied = 9, PawnReceivedDamage = 10, BattleEnd = 11, PawnReceivedHealing = 12,
  PawnReceivedAura = 13, PawnCausedCritical = 14)
ENUMERATION(SkillTypes, Active = 1, Passive = 2, Extra = 3)
ENUMERATION(SnsAccountTypes, Character = 1, User = 2, Company = 3)
ENUMERATION(StatusGradeTypes, D = 1, C = 2, B = 3, A = 4, S = 5)
ENUMERATION(SubscriptionRewardTypes, None = 0, OnlyOnceReward = 1, DailyReward = 2, AdditionalPerks = 3)
ENUMERATION(TacticDifficultLevels, Normal = 1, Hard = 2, Expert = 3, Legend = 4, Endless = 5)
FLAGS(TacticDrawFlags,
  None = 0, RankIn = 1, EnemyLevelUpFirst = 2, EnemyLevelUpSecond = 4, EnemyLevelUpThird = 8, EnemyLevelUpFourth = 16)
ENUMERATION(TalkSpeakerTypes, Player = 1, Character = 2)
ENUMERATION(Teams, Player = 1, Enemy = 2)
ENUMERATION(ThingTypes,
  Unknown = 0, Item = 1, Character = 2, ThumbnailFrame = 3, Trophy = 4, Money = 5, FreeGem = 6, PlayerRankPoint = 7,
  Memory = 8, HomeSoundtrack = 9, MissionPoint = 10, MiningLevelPoint = 11, PaidGem = 12, CircleRankPoint = 13,
  CircleThumbnailIcon = 14, LocationUnlockPoint = 15)
ENUMERATION(TimelineTypes, MainQuest = 1, Event = 2, Company = 3, Character = 4)
ENUMERATION(TrophyIllustrationTypes, Default = 1, Character = 2, Item = 3, Attribute = 4)
ENUMERATION(TrophyTypes, Character = 1, Achievement = 2, Event = 3)
ENUMERATION(TutorialCategories,
  First = 1, Spot = 2, Maze = 3, Volunteer = 4, Simulation = 5, SchoolLevel = 6, Cirle = 7, SchoolTactic = 8,
  ModuleGear = 9, FreeTutorial = 10)
ENUMERATION(TutorialDetailClearConditions,
  BattleVictory = 1, BattleDefeat = 2, AffectionLevelUp = 3, LevelUp = 4, BulkLevelUp = 5, OverLimit = 6)
ENUMERATION(TutorialHelpTypes, Mining = 1, LEvelLink = 2)
ENUMERATION(TutorialStageTypes,
  Birthday = 1, Episode0_1 = 2, Episode0_2 = 3, BattleExSkill = 4, Episode0_3 = 5, BattlePositionChange = 6,
  Episode0_4 = 7, Episode0_5 = 8, Gacha = 9, BattlePassiveSkill = 10, Episode0_6 = 11, ChapterRelease = 12,
  AffectionIntro = 13, AffectionEnhance = 14, AffectionTweety = 15, EpisodeYorri = 16, AffectionTalk = 17,
  Episode1_1 = 18, Battle1_1 = 19, Battle1_2 = 20, MiningIntro = 21, StyleLevelUp = 22, StyleBulkLevelUp = 23,
  Battle1_3 = 24, Battle1_4 = 25, Battle1_5 = 26, BattleBoss = 27, CharacterLimitBreak = 28, BattleBossVictory = 29,
  ShopLimitedPoduct = 30, ShopDailyProduct = 31, BeginnerMissions = 32, QuserPreparation = 33, Mining = 34,
  LevelUp = 35, LimitBreak = 36, TuneUp = 37, CharaDetailLongTap = 38, MomeryRelease = 39, MemorySet = 40,
  BattleMaze = 41, Circle = 42, CircleBattle = 43, SchoolTactic = 44, BattleSimulate = 45, SchoolLevel = 46,
  LevelLink = 47, CircleJoined = 48, Challenge = 49, NewStory = 50, CharaDetailFeature = 51, Module = 52, Skill = 53,
  OverLimit = 54)
ENUMERATION(TypeEquipmentRarities, Unknown = 0, N = 1, R = 2, Sr = 3, Ssr = 4, Ur = 5, Lr = 6)
ENUMERATION(TypeEquipmentTypes, Generator = 1, Radiator = 2, Reactor = 3, Booster = 4)
ENUMERATION(UnlockFunctionTriggerType,
  ClearLocationNode = 1, ClearMazeFloor = 2, CharacterLevelOver = 3, UserRankUp = 4, GachaRollCount = 5, GetItem = 6,
  ClearNormalLocationNode = 7)
ENUMERATION(UnlockFunctionTypes,
  BattleSimulator = 1, AttributeBattleSimulator = 2, Maze = 3, Tactic = 4, Volunteer = 5, SchoolLevel = 6,
  DifficultTypeEquipment = 7, Circle = 8, OverLimit = 9, WishList = 10, GearCustom = 11, MainQuestHard = 12, Spot = 13,
  BattleSkip = 14, LevelLink = 15, Module = 16, QuestPreparation = 17, Formation = 18, Mining = 19, VipRank = 20,
  Detail = 21, RarityUp = 22, SkillEnhance = 23, Affection = 24, SevenDayMission = 25, CircleBattle = 26,
  PartyMemory1 = 27, PartyMemory2 = 28, PartyMemory3 = 29, PartyMemory4 = 30, PartyMemory5 = 31, PartyMemory6 = 32,
  BattleSpeed = 33, BattleCameraViewChange = 34, BattleCokpitViewChange = 35)
ENUMERATION(UnlockFunctionViewPhases, None = 0, Notification = 1, OpenViewed = 2)
ENUMERATION(ValueInterpolationModes, Fixed = 1, Linear = 2, Stepped = 3)
ENUMERATION(VantorProcessReceiptResults, Success = 1, TemporaryIssuesTryAgain = 2, Failed = 3, CouldNotConfirm = 4)
ENUMERATION(VictoryConditions, None = 0, EnemyAnnihilated = 1, PlayerAnnihilated = 2, PawnKilled = 3, TurnElapsed = 4)
ENUMERATION(WorldGroupViewTypes, New = 1, Belong = 2, All = 3)
ENUMERATION(WorldViewType, New = 1, Belong = 2, All = 3)

// clang-format on

using rarity_rates = std::map<GachaRarities, float>;
