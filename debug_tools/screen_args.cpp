/*
 * Holds a table of the screens whose arguments can be typed as JSON, with the fields that may be
 * set for each. From one list of fields, Of derives both directions: the defaults as a value to
 * edit, and the reader that turns the edited value back into the screen's own argument struct.
 * FindScreenArgs looks an entry up by the screen's key.
 */
#include "debug_tools/screen_args.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "base/convert.h"
#include "game_ui/character/character.h"
#include "game_ui/event/event.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/gacha/gacha.h"
#include "game_ui/item_detail/item_detail.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/mission/mission.h"
#include "game_ui/party_memory/memory_detail.h"
#include "game_ui/profile/profile.h"
#include "game_ui/quest_preparation/quest_preparation.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/seven_days/seven_days.h"
#include "game_ui/shop/shop.h"
#include "game_ui/simulation/simulation.h"
#include "game_ui/spots/spots.h"
#include "game_ui/students/students.h"

namespace {

// Pairs a member with its JSON name. FIELD makes both from the same token, so renaming a member
// renames its key as well.
template <class T, class M>
struct Field {
  const char* Name;
  M T::*Member;
};

// T is deduced from the fields, so those of one call must belong to the same struct. The lambdas
// capture the fields by value because they outlive this call.
template <class T, class... M>
ScreenArgs Of(Field<T, M>... fields) {
  return {.Key = std::string(ViewOf<T>()),
          .Defaults =
              [=] {
                // The defaults are the struct's own initial values, taken from a fresh instance.
                T args;
                return Value(Value::Object{{fields.Name, ToValue(args.*fields.Member)}...});
              },
          .Read =
              [=](const Value& typed) {
                auto args = std::make_shared<T>();
                auto read = [&](auto& field) {
                  // Typing only PartyId for QuestPreparationArgs leaves QuestMasterId at its
                  // initial value. Names that are not among the listed fields are ignored.
                  if (typed.Has(field.Name)) FromValue(typed[field.Name], (*args).*field.Member);
                };
                (read(fields), ...);
                return ArgsPtr(args);
              }};
}
#define FIELD(Args, name) Field{#name, &Args::name}

const std::vector<ScreenArgs>& All() {
  // Built at the first call and kept until the program ends, so the pointers that FindScreenArgs
  // gives out stay valid.
  static const std::vector<ScreenArgs> all = {
      Of(FIELD(ShopArgs, CategoryType), FIELD(ShopArgs, ShopProductMasterId)),
      Of(FIELD(ExchangeArgs, IsEventExclusive), FIELD(ExchangeArgs, FirstExchangeMasterId),
         FIELD(ExchangeArgs, FirstExchangeType)),
      Of(FIELD(GachaArgs, GachaMasterId)),
      Of(FIELD(MainQuestArgs, EventMasterId)),
      Of(FIELD(RankingDetailsArgs, Category), FIELD(RankingDetailsArgs, RankingMasterId)),
      Of(FIELD(ChallengeStageArgs, EventMasterId)),
      Of(FIELD(ChallengeEventArgs, EventGroupMasterId)),
      Of(FIELD(NewStoryEventArgs, EventGroupMasterId)),
      Of(FIELD(SevenDaysMissionArgs, GradualMissionGroupsMasterId)),
      Of(FIELD(MissionArgs, Category)),
      Of(FIELD(EventMissionArgs, EventGroupMasterId)),
      Of(FIELD(CharacterListArgs, ShowAffection)),
      Of(FIELD(AffectionArgs, CharacterId)),
      Of(FIELD(CharacterDetailArgs, CharacterId), FIELD(CharacterDetailArgs, TabType)),
      Of(FIELD(MemoryDetailWindowArgs, MemoryMasterId)),
      Of(FIELD(UserProfileArgs, UserCode)),
      Of(FIELD(ItemDetailWindowArgs, ThingType), FIELD(ItemDetailWindowArgs, ThingId)),
      Of(FIELD(QuestPreparationArgs, QuestMasterId), FIELD(QuestPreparationArgs, PartyId)),
      Of(FIELD(ScenarioArgs, SceneMasterId)),
      Of(FIELD(SpotAreaArgs, AreaMasterId)),
      Of(FIELD(SimulateStageSelectionArgs, SimulateType)),
  };
  return all;
}

}  // namespace

const ScreenArgs* FindScreenArgs(std::string_view key) {
  auto found = std::ranges::find(All(), key, &ScreenArgs::Key);
  // Null tells the caller that the screen has no entry here.
  return found == All().end() ? nullptr : &*found;
}
