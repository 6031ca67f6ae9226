#include "game_ui/character/profile_tab.h"

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "game_ui/character/illust_viewer.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/destination_args.h"
#include "game_ui/services/destinations.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/notifications_broker.h"

void ProfileTab::Show(i64 id, std::vector<i64> orderedIds) {
  characterId = id;
  order = std::move(orderedIds);
  auto student = db.Characters[id];
  auto style = student->CharacterMasterId.Find();
  auto base = style->CharacterBaseMasterId.Find();
  auto orNone = [](const std::string& text) { return text.empty() ? std::string("--") : text; };
  auto most = db.CharacterAffectionLimitsMaster.First([&](auto& row) {
    return row.DefaultRarity == style->DefaultRarity && row.Rarity == student->CharacterRarity;
  });
  auto condition = db.CharacterEpisodeUnlockConditionsMaster.GetByCharacterMasterId[style->Id].First();
  View = ProfileModel{
      .Name = base->Name,
      .NameRuby = base->NameRuby,
      .Description = base->Description,
      .Affection = fmt::format("<size=40><color={}>{}</color></size>/<size=30>{}</size>", UiColor::Fukushia,
                               student->AffectionLevel, most->MaxAffectionLevel),
      .Rows = {{"学校", orNone(base->CharacterSchoolMasterId->Name)},
               {"チーム", orNone(base->CharacterTeamMasterId->Name)},
               {"出身地", orNone(base->BirthPlace)},
               {"誕生日", fmt::format("{}/{}", base->BirthdayMonth, base->BirthdayDay)},
               {"身長", orNone(base->Height)},
               {"趣味", base->Hobby},
               {"好きなもの", orNone(base->Favorite)}},
      .IsEpisodeLocked = student->AffectionLevel < condition->AffectionLevel};
}

Task<> ProfileTab::MoveToAffection() {
  auto args = std::make_shared<AffectionArgs>(AffectionArgs{.CharacterId = characterId, .OrderedCharacterIds = order});
  return destinations.MoveTo(AffectionArgs::Page, "親愛度", std::move(args));
}

Task<> ProfileTab::MoveToScenario() {
  auto style = db.Characters[characterId]->CharacterMasterId;
  auto condition = db.CharacterEpisodeUnlockConditionsMaster.GetByCharacterMasterId[style].First();
  if (!condition) co_return toast.ThrowWarning("閲覧できるエピソードがありません");
  if (View->IsEpisodeLocked) {
    co_return toast.ThrowWarning(fmt::format("親愛度Lv.{}で解放されます", condition->AffectionLevel));
  }
  // Whoever has got there turns them on again.
  notifications.TurnOff();
  if (!co_await episodes.MoveToScenario(condition->EpisodeMasterId)) notifications.TurnOn();
}

Task<> ProfileTab::MoveToViewMode() {
  auto style = db.Characters[characterId]->CharacterMasterId;
  return destinations.MoveTo(CharacterIllustViewerArgs::Page, "キャラクタービュー",
                             std::make_shared<CharacterIllustViewerArgs>(style));
}
