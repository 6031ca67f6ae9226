/*
 * Supplies the guide with the steps it can call by name during the prologue. Ui binds each name to
 * a method here or to a move to another page. Welcome doesn't end until a birthday is registered,
 * and then opens the sound settings.
 */
#include "game_ui/title/first_steps.h"

#include "api/connection/api_client.h"
#include "api/endpoints/account.h"
#include "api/records/account.h"
#include "api/records/character.h"
#include "api/records/home.h"
#include "api/records/player.h"
#include "api/records/tutorial.h"
#include "api/store/memory_db.h"
#include "base/loop.h"
#include "game_ui/character/character.h"
#include "game_ui/kit/asset_ids.h"
#include "game_ui/kit/notices.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/services/bgm_service.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/tutorial_service.h"
#include "game_ui/settings/settings.h"
#include "game_ui/students/character_top.h"
#include "game_ui/title/birthday_input.h"
#include "ui_framework/open.h"

namespace {

/// The first student that everybody gets.
one<Character> Yorri(const IMemoryDB& db) {
  return db.Characters.First([](auto& character) { return character.CharacterMasterId->AssetId == AssetIds::Yorri; });
}

/// As she stands on the first home screen, maybe in another style.
one<Character> YorriAtHome(const IMemoryDB& db) {
  // Slot 1 is the first home screen. Without a student set there, the one from Yorri is taken.
  auto home = db.HomeBackgroundConfigurationSlots.First([](auto& slot) { return slot.Slot == 1; });
  if (!home->CharacterMasterId1) return Yorri(db);
  return db.Characters.Naming(*home->CharacterMasterId1).First();
}

one<Character> ClosestFriend(const IMemoryDB& db) {
  one<Character> closest;
  for (auto character : db.Characters) {
    // With >= the later of two equals wins: levels 3, 5, 5 give the third student.
    if (!closest || character->AffectionLevel >= closest->AffectionLevel) closest = character;
  }
  return closest;
}

}  // namespace

GuideUiViewModel FirstSteps::Ui() {
  using Detail = const GuideDetailViewModel&;
  // The callbacks hold a bare this, so they may run only while this object lives; Owner carries
  // the hold on it.
  GuideUiViewModel ui{.Owner = Hold()};
  ui.Callbacks = {
      {"GUIDE_Birthday", [this](Detail) { return Welcome(); }},
      {"GUIDE_MoveToScenario",
       [this](Detail guide) { return episodes.MoveToScenario(*guide.TutorialMaster->EpisodeMasterId, true); }},
      {"GUIDE_MoveToMainQuest", [this](Detail) { return Reach(navigator, MainQuestArgs{}); }},
      {"GUIDE_MoveToAffectionYorri", [this](Detail) { return MoveToAffection(YorriAtHome(db)); }},
      {"GUIDE_MoveToMaxAffectionCharacter", [this](Detail) { return MoveToAffection(ClosestFriend(db)); }},
      {"GUIDE_MoveToDetailYorri", [this](Detail) { return MoveToDetail(Yorri(db)); }},
      {"GUIDE_PostTutorialProgress", [this](Detail guide) { return PostTutorialProgress(api, guide.TutorialMaster); }},
  };
  return ui;
}

Task<> FirstSteps::Welcome() {
  toast.ThrowMessage(db.WorldsMaster[db.Users.First()->WorldMasterId]->Name + "に振り分けられました");
  co_await Delay(1.6);
  // A stored month above 0 means that the birthday was registered before, and the window is
  // skipped. Otherwise it opens again after each failed attempt.
  bool isKnown = db.Accounts.First()->BirthdayMonth > 0;  // since the game ended right after it
  while (!isKnown) isKnown = co_await RegisterBirthday();
  co_await OpenSystemSettingWindow(navigator, SystemViewFlags::Sound);
}

Task<bool> FirstSteps::RegisterBirthday() {
  auto birthday = co_await OpenBirthdayInputWindow(navigator);
  auto registered = co_await api(PostApiAccountBirthday, birthday.Day, birthday.Month);
  if (registered && registered->IsSuccess) co_return true;
  // Warns when the server answered without success, or when the call failed and nobody has told
  // the player yet. An error that was already told gets no second message.
  if (registered || !registered.Error().IsTold()) toast.ThrowWarning("誕生日の登録に失敗しました");
  co_return false;
}

Task<bool> FirstSteps::MoveToAffection(one<Character> character) {
  // Only the id is given, so the list of students to turn to stays empty.
  return Reach(navigator, AffectionArgs{character->Id});
}

Task<bool> FirstSteps::MoveToDetail(one<Character> character) {
  return Reach(navigator, CharacterDetailArgs{character->Id, bgm.GetHomeBgmArgs()});
}
