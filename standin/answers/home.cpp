/*
 * Answers what the player does around the home screen: setting and unlocking backgrounds, reading
 * announcements, entering serial codes and marking tutorials and functions as seen. Lasting game
 * data goes into the player's rows, while the notes behind Remember hold what was read, which
 * pictures were told and which codes were tried. Reading an announcement tab writes a time that
 * Articles later uses to decide what is new. AddHomeAnswers binds all of this to its endpoints,
 * with the short answers written in place.
 */
#include "api/endpoints/home.h"

#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/income.h"
#include "standin/pages.h"
#include "standin/periods.h"
#include "standin/progress.h"

namespace standin {

namespace {

constexpr std::string_view CodePrefix = "AOBA-";
// Counted in a row: a right code sets the count back to zero, and so does the lock itself.
constexpr int MostWrongCodes = 5;

// ---- The picture at home

/// What stands at home must be the player's own.
void CheckOwned(Call& call, const HomeBackgroundConfigurationSlotParametersPayload& slot) {
  // The results of Known are dropped below; it is called for its check alone, before
  // SetBackgrounds writes the slot.
  auto& [world, player, now, everyone] = call;
  if (slot.HomeBackgroundMasterId) {
    auto place = Known(world.Find<HomeBackgroundMaster>(*slot.HomeBackgroundMasterId));
    // Only places with a price have a row once they are unlocked, so a free one must not be looked
    // for among the player's.
    if (*place->UnlockGemQuantity) Known(player.With<&HomeBackground::HomeBackgroundMasterId>(place->Id));
  }
  for (auto& student : {slot.CharacterMasterId1, slot.CharacterMasterId2}) {
    if (student) Known(player.With<&Character::CharacterMasterId>(*student));
  }
  if (slot.MemoryMasterId) Known(player.With<&Memory::MMemoryId>(*slot.MemoryMasterId));
}

one<BooleanResult> SetBackgrounds(Call& call, const HomeBackgroundConfigurationParameterPayload& payload) {
  for (auto& slot : payload.SlotParameters) {
    CheckOwned(call, *slot);
    // A slot is told apart by its number together with IsAdult, so the same number can have two
    // rows.
    auto row = call.player.First<HomeBackgroundConfigurationSlot>(
        [&](auto& known) { return known.Slot == slot->Slot && known.IsAdult == slot->IsAdult; });
    // An empty slot that was never set needs no row. One that has a row goes on to the edit, which
    // is how a slot is cleared.
    if (!row && !slot->Type) continue;
    if (!row) row = call.player.Add(HomeBackgroundConfigurationSlot{.Slot = slot->Slot, .IsAdult = slot->IsAdult});
    call.player.Edit(row, [&](HomeBackgroundConfigurationSlot& s) {
      s.Type = slot->Type;
      s.HomeBackgroundMasterId = LinkTo<HomeBackgroundMaster>(slot->HomeBackgroundMasterId);
      s.CharacterMasterId1 = LinkTo<CharacterMaster>(slot->CharacterMasterId1);
      s.CharacterMasterJson1 = slot->CharacterJson1;
      s.CharacterMasterId2 = LinkTo<CharacterMaster>(slot->CharacterMasterId2);
      s.CharacterMasterJson2 = slot->CharacterJson2;
      s.MemoryMasterId = LinkTo<MemoryMaster>(slot->MemoryMasterId);
      s.HomeScenarioMasterId = LinkTo<HomeScenarioMaster>(slot->HomeScenarioMasterId);
    });
  }
  // Counts once per request, however many slots it carried.
  Count(call, MissionConditionTypes::ChangeHomeSetting);
  return Done();
}

one<BooleanResult> UnlockBackground(Call& call, const UnlockHomeBackgroundParameterPayload& payload) {
  auto master = call.world.Find<HomeBackgroundMaster>(payload.homeBackgroundMasterId);
  // Asking for a place the player already has answers false before any payment, so repeating the
  // request costs nothing.
  if (call.player.With<&HomeBackground::HomeBackgroundMasterId>(master->Id)) return Done(false);
  // Paying comes before the row is made, so a payment that throws leaves the place locked.
  Pay(call, {.gems = *master->UnlockGemQuantity});
  // Called for the row it leaves behind, which is what CheckOwned looks for.
  call.player.For<&HomeBackground::HomeBackgroundMasterId>(master->Id);
  return Done();
}

// ---- News

/// Whether something leads to what has ended.
template <class T>
bool IsOutdated(Call& call, const T& news) {
  // Serves both the parts of an article and the pictures, as both have a JumpType and a
  // JumpTargetId. The moment of the end itself still counts as running.
  switch (news.JumpType) {
    case JumpTypes::EventTop: return call.now > call.world.Find<EventGroupMaster>(news.JumpTargetId)->EndDate;
    case JumpTypes::Gacha: {
      auto end = call.world.Find<GachaMaster>(news.JumpTargetId)->EndDate;
      // A gacha without an end date does not go out of date.
      return end && call.now > *end;
    }
    default: return false;
  }
}

/// One look counts for all tabs, and what is older than the player is no news.
std::int64_t LastLookAtNews(const Notes& notes) {
  // Begun is the floor for a player who has opened no tab. With Begun at 100 and tabs read at 250
  // and 180 the result is 250, so news changed at 200 is no longer new.
  auto last = notes.Begun;
  for (auto& [tab, at] : notes.NewsRead) last = std::max(last, at);
  return last;
}

list<one<ArticleAnnouncementMaster>> Articles(Call& call) {
  list<one<ArticleAnnouncementMaster>> articles;
  for (auto& known : call.world.All<ArticleAnnouncementMaster>()) {
    // One part that leads to something ended hides the whole article.
    bool isOutdated = std::ranges::any_of(known->Elements, [&](auto& part) { return IsOutdated(call, *part); });
    if (known->StartDate > call.now || isOutdated) continue;
    // The mark is this player's own, so it is set on a copy and not on the record that belongs to
    // the world.
    auto article = *known;
    article.Updated = article.LastModifiedAt.UnixSeconds() > LastLookAtNews(call.player.Remembered());
    articles.push_back(article);
  }
  return articles;
}

/// Each is told once in a season, but no film on a player's first day. Saved games keep all of them as `FilmsTold`.
list<one<ImageAnnouncementMaster>> Pictures(Call& call) {
  list<one<ImageAnnouncementMaster>> pictures;
  auto& notes = call.player.Remember();
  (void)IsFirstOn(notes.PicturesDays, DayOf(call.now));
  // Today has just been noted in PicturesDays, so a list with one day in it means that this is the
  // player's first.
  bool isNewHere = notes.PicturesDays.size() == 1;
  for (auto& known : call.world.All<ImageAnnouncementMaster>()) {
    if (IsOutdated(call, *known)) continue;
    auto picture = *known;
    // The path is what identifies a picture. Two records with the same path are told as one, even
    // within a single call, because the first adds it to the list.
    std::string path(picture.ImageStaticPath);
    bool isTold = std::ranges::count(notes.FilmsTold, path) > 0;
    // A film held back on the first day is not noted as told, so it still comes up as new on a
    // later day.
    picture.Updated = !isTold && !(isNewHere && picture.Type == ImageAnnouncementTypes::Movie);
    if (picture.Updated) notes.FilmsTold.push_back(path);
    pictures.push_back(picture);
  }
  return pictures;
}

// ---- What opens

Things ProgressTutorial(Call& call, opt<i64> id) {
  // A missing id becomes stage 0, which marks nothing. Stages that can be marked count from 1.
  auto stage = id ? static_cast<i32>(call.world.Find<TutorialMaster>(*id)->StageType) : 0;
  if (stage == 0) return {};
  if (stage == static_cast<i32>(TutorialStageTypes::ChapterRelease)) {
    call.player.Edit(call.player.Only<Account>(), [](Account& account) { account.IsPrologueCleared = true; });
  }
  bool isNew = false;
  call.player.Edit(call.player.Only<Tutorial>(), [&](Tutorial& tutorial) {
    // Each number holds 32 stages, one bit apiece: stage 1 is bit 0 of the first number, stage 32
    // its bit 31, and stage 33 bit 0 of the second. The shift is done unsigned because bit 31 does
    // not fit a positive i32.
    auto place = static_cast<std::size_t>(stage - 1) / 32;
    auto mark = static_cast<i32>(1u << ((stage - 1) % 32));
    if (tutorial.ClearedStages.size() <= place) tutorial.ClearedStages.resize(place + 1);
    // Has to be read before the bit is set, or no stage would ever look new and the gift below
    // would not be given.
    isNew = !(tutorial.ClearedStages[place] & mark);
    tutorial.ClearedStages[place] |= mark;
  });
  // Whoever is shown how to hurry the search on gets the first finds for nothing.
  bool isPaid = isNew && stage == static_cast<i32>(TutorialStageTypes::Mining);
  // Two hours of income, given only when the stage is cleared for the first time; repeating the
  // request gives nothing.
  return isPaid ? GiveIncome(call, std::chrono::hours(2)) : Things();
}

/// Who guesses wrong too often waits for a day; the next time it is for good.
one<SerialCodeResult> WrongCode(Call& call) {
  // The fifth wrong code in a row sets the lock but is still answered as invalid; the lock is felt
  // at the next try.
  if (++call.player.Remember().WrongCodes == MostWrongCodes) {
    call.player.Remember().WrongCodes = 0;
    call.player.Edit(call.player.Only<SerialCodeStatus>(), [&](SerialCodeStatus& status) {
      // Must come before LockedAt is overwritten. At the first lock LockedAt is empty and the
      // result is false; at the second the old time is still there and makes it true.
      status.IsPermanentlyLocked = static_cast<bool>(status.LockedAt);
      status.LockedAt = call.now;
    });
  }
  return SerialCodeResult{SerialCodeUseResultStatuses::InvalidCode};
}

/// Codes are "AOBA-" and the number of a reward package, or one of these lots. Each works once.
constexpr std::pair<std::string_view, SerialCodeUseResultStatuses> Lots[] = {
    {"AOBA-KUJI-1", SerialCodeUseResultStatuses::LotteryWon},
    {"AOBA-KUJI-2", SerialCodeUseResultStatuses::LotteryLost},
};
one<SerialCodeResult> UseCode(Call& call, const text& written) {
  auto status = call.player.First<SerialCodeStatus>([](auto&) { return true; });
  // The lock ends exactly one day after LockedAt. Tries made during it are refused here and do not
  // add to the wrong codes.
  if (status->IsPermanentlyLocked || (status->LockedAt && call.now < *status->LockedAt + std::chrono::days(1))) {
    throw Refusal{"code", "コード入力が制限されています。"};
  }
  std::string code(written);
  // atoi stops at the first character that is no digit and yields 0 if there is none, so
  // "AOBA-101!" gives 101 and "AOBA-KUJI-1" gives 0.
  auto package = code.starts_with(CodePrefix) ? std::atoi(code.c_str() + CodePrefix.size()) : 0;
  // "AOBA-0101" and "AOBA-101!" are no further codes for the same things.
  bool isExact = code == std::string(CodePrefix) + std::to_string(package);
  auto lot = std::ranges::find(Lots, code, &std::pair<std::string_view, SerialCodeUseResultStatuses>::first);
  bool isLot = lot != std::end(Lots);
  // Lots are excused from both tests, since they name no package and their text does not match the
  // number read from it.
  if (!isLot && (!isExact || !call.world.Find<RewardPackageMaster>(package))) return WrongCode(call);
  // Done before the look at used codes, so entering an old but valid code also ends a run of wrong
  // ones.
  call.player.Remember().WrongCodes = 0;
  auto& used = call.player.Remember().CodesUsed;
  if (std::ranges::find(used, code) != used.end()) return SerialCodeResult{SerialCodeUseResultStatuses::AlreadyUsed};
  // The text itself is remembered, which is enough because isExact lets only one spelling of each
  // package through.
  used.push_back(code);
  if (isLot) return SerialCodeResult{lot->second};
  return SerialCodeResult{SerialCodeUseResultStatuses::Success, GivePackage(call, package)};
}

}  // namespace

void AddHomeAnswers(Routes& routes) {
  routes.On(PostApiHomeBackgroundConfiguration, SetBackgrounds);
  routes.On(PostApiHomeBackgroundUnlock, UnlockBackground);
  routes.On(PostApiHomeRandomConfiguration,
            [](Call& call, const HomeBackgroundConfigurationSettingParameterPayload& payload) {
              call.player.Edit(call.player.Only<HomeBackgroundConfiguration>(), [&](HomeBackgroundConfiguration& home) {
                home.IsRandom = payload.IsRandom;
                home.LastViewSlotNumber = payload.LastViewSlotNumber;
              });
              return Done();
            });
  routes.On(PostApiHomeSoundtrackConfiguration, [](Call& call, opt<i64> soundtrack) {
    auto master = Known(call.world.Find<HomeSoundtrackMaster>(*soundtrack));
    // Only soundtracks that need unlocking have to be among the player's; the others can be set at
    // once.
    if (master->IsRequiredUnlock) Known(call.player.With<&HomeSoundtrack::HomeSoundtrackMasterId>(master->Id));
    call.player.Edit(call.player.Only<HomeSoundtrackConfiguration>(),
                     [&](HomeSoundtrackConfiguration& home) { home.HomeSoundtrackMasterId = *soundtrack; });
    return Done();
  });

  routes.On(GetApiAnnouncementsArticles, Articles);
  routes.On(PostApiAnnouncementsArticleTabsRead, [](Call& call, AnnouncementTabCategories tab) {
    // Kept as seconds under the number of the tab, the form in which LastLookAtNews compares it
    // with an article's last change.
    call.player.Remember().NewsRead[static_cast<i32>(tab)] = call.now.UnixSeconds();
    return Done();
  });
  routes.On(PostApiAnnouncementsImages, Pictures);
  routes.On(GetApiAnnouncementsGameGuides, [](Call& call) {
    return one(GameGuideData{call.world.All<GameGuideGroupMaster>(), call.world.All<GameGuideMaster>()});
  });
  routes.On(PostApiSurveyOpen, [](Call& call) { return one(SurveyOpenResult{bool(OpenSurvey(call))}); });
  routes.On(PostApiSpoilersAccept, [](Call& call, i64 alert) {
    call.player.For<&SpoilerAlert::SpoilerAlertMasterId>(alert);
    return Done();
  });
  routes.On(PostApiSerialCodeUse, UseCode);

  routes.On(PostApiTutorialProgress, ProgressTutorial);
  routes.On(PostApiTutorialHelpView, [](Call& call, const TutorialHelpParameterPayload& payload) {
    auto type = static_cast<i64>(payload.Type);
    // Looked up first because Add would make another row each time the same help is viewed.
    if (!call.player.With<&TutorialHelp::Type>(type)) call.player.Add(TutorialHelp{.Type = payload.Type});
    return Done();
  });
  routes.On(PostApiUnlockFunctionOpenViewed, [](Call& call, i64 function) {
    call.player.Edit(Known(call.player.With<&UnlockFunction::UnlockFunctionMasterId>(function)),
                     [](UnlockFunction& f) { f.UnlockFunctionViewPhase = UnlockFunctionViewPhases::OpenViewed; });
    return Done();
  });
  routes.On(PostApiUnlockFunctionTutorialViewed, [](Call& call, i64 function) {
    // The function must be open to the player before its tutorial can be marked as viewed. For
    // then gives the row that holds the mark.
    Known(call.player.With<&UnlockFunction::UnlockFunctionMasterId>(function));
    call.player.For<&UnlockFunctionTutorial::UnlockFunctionMasterId>(function);
    return Done();
  });
}

}  // namespace standin
