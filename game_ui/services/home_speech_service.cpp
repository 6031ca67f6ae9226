/*
 * Decides whether a speech fits the character, the background and the day on the home screen.
 * IsValidSpeech first uses GenerateTriggerFromHomeSpeechTypes to split speeches into animated and
 * standing ones, and only then looks at season and birthday.
 */
#include "game_ui/services/home_speech_service.h"

#include "api/connection/adjusted_time.h"
#include "api/connection/game_zone.h"
#include "api/records/account.h"
#include "api/records/home.h"
#include "api/store/memory_db.h"
#include "assets/figures/mecanim_controller.h"

namespace {

/// A day of any year, so that days can be compared.
int DayOfYear(const GameDate& date) { return date.Month * 100 + date.Day; }

// Both ends are included, and a missing one leaves that side open. From 1201 to 105 the season
// wraps: 1231 passes as it is at least 1201, and 103 as it is at most 105.
bool IsInSeason(Instant now, const HomeSpeechMaster& speech) {
  auto today = DayOfYear(GameDate::From(now));
  auto first = speech.OpenMonthDay ? DayOfYear(GameDate::From(*speech.OpenMonthDay)) : 0;
  auto last = speech.EndMonthDay ? DayOfYear(GameDate::From(*speech.EndMonthDay)) : 9999;
  return first <= last ? first <= today && today <= last : today >= first || today <= last;  // it may span New Year
}

}  // namespace

bool HomeSpeechService::IsValidSpeech(const HomeSpeechMaster& speech, i64 characterMasterId,
                                      HomeBackgroundTypes background) const {
  if (!speech.CharacterMasterId || *speech.CharacterMasterId != characterMasterId) return false;
  bool isAnimated = GenerateTriggerFromHomeSpeechTypes(speech.Type).has_value();
  // The two backgrounds share no speech: animated ones need the animation, the rest need the
  // standing figure, and any other background allows none.
  if (background == HomeBackgroundTypes::CharacterAnimation) return isAnimated;
  if (background != HomeBackgroundTypes::CharacterStand || isAnimated) return false;

  if (speech.Type == HomeSpeechTypes::Season) return IsInSeason(time.Now(), speech);
  if (speech.Type != HomeSpeechTypes::Birthday) return true;
  auto today = GameDate::From(time.Now());
  auto account = db.Accounts.First();
  return today.Month == account->BirthdayMonth && today.Day == account->BirthdayDay;
}

opt<MecanimTriggers> HomeSpeechService::GenerateTriggerFromHomeSpeechTypes(HomeSpeechTypes type) const {
  switch (type) {
    case HomeSpeechTypes::AnimationSpeech1: return MecanimTriggers::FirstCameraIn;
    case HomeSpeechTypes::AnimationSpeech2: return MecanimTriggers::SecondCameraIn;
    case HomeSpeechTypes::AnimationSpeech3: return MecanimTriggers::ThirdCameraIn;
    // Having no trigger is what marks a speech as not animated, so a type added above also changes
    // which background IsValidSpeech accepts.
    default: return {};
  }
}
