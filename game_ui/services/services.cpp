/*
 * Puts the services behind the game's screens into the scope that the caller passes in, with one
 * Single call for each concrete class. The classes meet through that scope: SoundService, for
 * example, takes an IBgmService reference in its constructor, and its Exposes alias names the
 * interface that it offers to others. The database and the clock that some constructors also take
 * are not among these calls. A new service needs its header above and its own call in the list.
 */
#include "game_ui/services/services.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/store/memory_db.h"
#include "app/application_configuration.h"
#include "app/local_settings.h"
#include "base/container.h"
#include "game_ui/kit/notices.h"
#include "game_ui/services/actuator_service.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/auto_party_service.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/banner_service.h"
#include "game_ui/services/battle_debug_service.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/character_limit_break_service.h"
#include "game_ui/services/character_operating_system_service.h"
#include "game_ui/services/character_skill_service.h"
#include "game_ui/services/connection_notices.h"
#include "game_ui/services/contact_service.h"
#include "game_ui/services/currency_service.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/event_service.h"
#include "game_ui/services/gear_custom_value_service.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/home_speech_service.h"
#include "game_ui/services/item_service.h"
#include "game_ui/services/level_bonus_service.h"
#include "game_ui/services/level_link_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/login_bonus_service.h"
#include "game_ui/services/maze_state_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/module_service.h"
#include "game_ui/services/notifications_broker.h"
#include "game_ui/services/party_buff_service.h"
#include "game_ui/services/perk_service.h"
#include "game_ui/services/realtime_service.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/services/scenario_service.h"
#include "game_ui/services/school_tactical_exercise_service.h"
#include "game_ui/services/sns_service.h"
#include "game_ui/services/sound_service.h"
#include "game_ui/services/status_service.h"
#include "game_ui/services/subscription_service.h"
#include "game_ui/services/thing_service.h"
#include "game_ui/services/throttled_api_service.h"
#include "game_ui/services/told_introductions.h"
#include "game_ui/services/trophy_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/services/type_equipment_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/services/volunteer_service.h"

// The template argument is the concrete class and not its interface, so this is where an
// implementation is chosen. Code that asks for ISnsService or IStatusService need not change when
// another class is named here.
void RegisterServices(Scope& root) {
  root.Single<ActuatorService>();
  root.Single<AssetIdService>();
  root.Single<AutoPartyService>();
  root.Single<BadgeService>();
  root.Single<BannerService>();
  root.Single<BattleDebugService>();
  root.Single<BgmService>();
  root.Single<CharacterLimitBreakService>();
  root.Single<CharacterOperatingSystemService>();
  root.Single<CharacterSkillService>();
  root.Single<ConnectionNotices>();
  root.Single<ContactService>();
  root.Single<CurrencyService>();
  root.Single<EpisodeService>();
  root.Single<EventService>();
  root.Single<GameNotificationsMessageBroker>();
  root.Single<GearCustomValueService>();
  root.Single<HomeSpeechService>();
  // ThingService takes the item service by reference, so it needs this entry too.
  root.Single<ItemService>();
  root.Single<LevelBonusService>();
  root.Single<LevelLinkService>();
  root.Single<LocationService>();
  root.Single<LoginBonusService>();
  // LoginStamps and MissedGains have no header of their own name among the includes; they come in
  // with another one. Check for such types before removing an include that seems to have no use.
  root.Single<LoginStamps>();
  root.Single<MissedGains>();
  root.Single<MazeStateService>();
  root.Single<MiningService>();
  root.Single<MissionService>();
  root.Single<ModuleService>();
  root.Single<PartyBuffService>();
  root.Single<PerkService>();
  root.Single<RealtimeService>();
  root.Single<RecordWrites>();
  root.Single<ScenarioService>();
  root.Single<SchoolTacticalExerciseService>();
  root.Single<SnsService>();
  root.Single<SoundService>();
  // StatusService takes the gear, type equipment and unlock function services, and two of these
  // stand further down. The list follows names, more or less, and not who needs whom.
  root.Single<StatusService>();
  // This one has no constructor parameters: its members are filled from Given(), so its needs show
  // in its fields.
  root.Single<SubscriptionService>();
  root.Single<ThingService>();
  root.Single<ThrottledApiService>();
  root.Single<ToldIntroductions>();
  root.Single<TrophyService>();
  root.Single<TutorialService>();
  root.Single<TypeEquipmentService>();
  root.Single<UnlockFunctionService>();
  root.Single<VolunteerService>();
}
