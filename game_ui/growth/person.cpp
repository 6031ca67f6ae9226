#include "game_ui/growth/person.h"

#include <fmt/format.h>

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/kit/ui_color.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/notifications_broker.h"

PersonView PersonOf(const CharacterBaseMaster& student, std::string withoutSchool) {
  auto orNone = [](const std::string& text) { return text.empty() ? std::string("--") : text; };
  std::string school = student.CharacterSchoolMasterId->Name;
  return {.Name = student.Name,
          .NameRuby = student.NameRuby,
          .Description = student.Description,
          .Rows = {{"学校", school.empty() ? std::move(withoutSchool) : school},
                   {"チーム", orNone(student.CharacterTeamMasterId->Name)},
                   {"出身地", orNone(student.BirthPlace)},
                   {"誕生日", fmt::format("{}/{}", student.BirthdayMonth, student.BirthdayDay)},
                   {"身長", orNone(student.Height)},
                   {"趣味", student.Hobby},
                   {"好きなもの", orNone(student.Favorite)}}};
}

std::string AffectionText(i32 level, i32 most) {
  return fmt::format("<size=40><color={}>{}</color></size>/<size=30>{}</size>", UiColor::Fukushia, level, most);
}

i32 MaxAffectionLevel(const IMemoryDB& db, const Character& student) {
  auto began = student.CharacterMasterId->DefaultRarity;
  return db.CharacterAffectionLimitsMaster
      .First([&](auto& row) { return row.DefaultRarity == began && row.Rarity == student.CharacterRarity; })
      ->MaxAffectionLevel;
}

Task<bool> TellOfOwnEpisode(IGameNavigator& navigator, const Character& student, bool canDecline) {
  auto style = student.CharacterMasterId.Find();
  auto body = fmt::format("<size=36>{}\n[{}]の\nキャラクターエピソードが開放されました</size>",
                          std::string_view(style->CharacterBaseMasterId->Name), std::string_view(style->Name));
  auto frame = canDecline ? QuestionFrame("確認", "エピソードへ") : AgreementFrame("確認", "エピソードへ");
  auto answer = co_await OpenCustomTextModalWindow(navigator, std::make_shared<TextModalWindowArgs>(body, frame));
  co_return answer == TextModalResult::Ok;
}

opt<i32> OwnEpisode::UnlockLevel(const Character& student) const {
  auto condition = OwnStoryOf(db, student.CharacterMasterId);
  return condition ? opt<i32>(condition->AffectionLevel) : opt<i32>();
}

bool OwnEpisode::IsLocked(const Character& student) const {
  auto level = UnlockLevel(student);
  return level && ClosestStyle(db, student.CharacterMasterId)->AffectionLevel < *level;
}

Task<> OwnEpisode::MoveTo(i64 characterId) {
  auto student = db.Characters[characterId];
  auto condition = OwnStoryOf(db, student->CharacterMasterId);
  if (!condition) co_return toast.ThrowWarning("閲覧できるエピソードがありません");
  if (IsLocked(*student)) {
    co_return toast.ThrowWarning(fmt::format("親愛度Lv.{}で解放されます", condition->AffectionLevel));
  }
  // Whoever has got there turns them on again.
  notifications.TurnOff();
  if (!co_await episodes.MoveToScenario(condition->EpisodeMasterId)) notifications.TurnOn();
}
