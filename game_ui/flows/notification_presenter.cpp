/*
 * Shows what the server tells by itself: rewards, rises in rank, calls, sales, missions,
 * affection. Present picks the window by the kind of content and opens it through UntilSeen, which
 * waits for a quiet moment and tries again if the window was never seen. Both Present methods
 * first store the broker, since the later waits read it. Mission achievements take another way:
 * they queue as toasts, and nobody waits for them. A rise in affection can lead on to posts and a
 * story.
 */
#include "game_ui/flows/notification_presenter.h"

#include <algorithm>

#include <fmt/format.h>

#include "api/endpoints/goods.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "game_ui/celebration/celebration.h"
#include "game_ui/growth/person.h"
#include "game_ui/kit/notices.h"
#include "game_ui/kit/sound_effects.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/phone/phone.h"
#include "game_ui/reward/reward.h"
#include "game_ui/services/asset_id_service.h"
#include "game_ui/services/episode_service.h"
#include "game_ui/services/location_service.h"
#include "game_ui/services/mining_service.h"
#include "game_ui/services/missing_data.h"
#include "game_ui/services/mission_service.h"
#include "game_ui/services/status_service.h"
#include "game_ui/services/subscription_service.h"
#include "game_ui/services/unlock_function_service.h"
#include "game_ui/shop/shop_flash_sale.h"
#include "game_ui/spots/love_event_result.h"
#include "game_ui/tutorial_guide/guide.h"
#include "ui_framework/takes_presses.h"

namespace {

LevelUpWindowArgs RiseOf(const PlayerRankUp& rank) {
  return {.Title = "指揮官ランク",
          .MainStatus = LevelUpStatus{"RANK", rank.BeforeRank, rank.AfterRank},
          .Rewards = rank.ReceivedThings,
          .SoundEffect = AudioSoundEffectTypes::EnhanceLevel};
}

// Both ranks stand in the title, so there is no MainStatus. The four placeholders take the old
// rank, the arrows, the colour and the new rank, in that order, and the colour covers the new rank
// alone.
LevelUpWindowArgs RiseOf(const VipRankUp& rank) {
  constexpr auto title =
      "<size=40>VIPランク  </size><size=75>{}</size>    <size=40>{}    <color={}></size><size=75>{}</size></color>";
  return {.Type = LevelUpWindowTypes::VipRank,
          .Title = fmt::format(title, rank.BeforeRank, RichTextSnippet::OrangeRightArrows(), UiColor::TropicalOrange,
                               rank.AfterRank),
          .SoundEffect = AudioSoundEffectTypes::EnhanceSkill};
}

/// What the mine yields at each of the two levels; what it yields every minute is counted by the minute.
LevelUpWindowArgs RiseOf(const MiningLevelUp& rise, const IMemoryDB& db, const IMiningService& mining,
                         const IAssetIdService& assetIds) {
  LevelUpWindowArgs args{.Title = "採掘",
                         .MainStatus = LevelUpStatus{"RANK", rise.BeforeLevel, rise.AfterLevel},
                         .Rewards = rise.ReceivedThings,
                         .SoundEffect = AudioSoundEffectTypes::EnhanceSkill};
  i64 mine = db.Minings.First()->MiningMasterId;
  // Both levels are reckoned with the same stage, so the difference shown comes from the level
  // alone.
  auto stage = db.MiningStagesMaster.GetByActivityMasterId[mine].First();
  for (auto& reward : db.MiningRewardsMaster.GetByActivityMasterId[mine]) {
    // With 0 or 1 required minutes the yield is shown per minute as /M; from 2 on it is shown per
    // hour as /H.
    bool byTheMinute = reward->RequiredMinutes < 2;
    auto income = [&](i32 level) {
      return byTheMinute ? mining.CalculateQuantityPerMinute(*reward, level, stage)
                         : mining.CalculateQuantityPerHour(*reward, level, stage);
    };
    args.StatusList.push_back({.PreviousValue = income(rise.BeforeLevel),
                               .CurrentValue = income(rise.AfterLevel),
                               .Unit = byTheMinute ? "/M" : "/H",
                               .ThingType = reward->ThingType,
                               .ThingAssetId = assetIds.Retrieve(reward->ThingType, reward->ThingId)});
  }
  return args;
}

ToastArgs AchievementOf(const MissionUpdate& told, const IMemoryDB& db, const IMissionService& missions) {
  auto mission = db.MissionsMaster[told.MissionMasterId];
  auto category = db.MissionCategoriesMaster.First([&](auto& row) { return row.Category == mission->Category; });
  auto title = fmt::format("<sprite name={}>{}を達成しました！", TextSpriteName::WingBlueLeft,
                           std::string_view(category->NotificationTitle));
  return {.TopArgs =
              ToastArgs::Top{title, missions.GetDescriptionText(*db.MissionStagesMaster[told.MissionStageMasterId])}};
}

}  // namespace

template <class Show>
std::invoke_result_t<Show> NotificationPresenter::UntilSeen(Show show) {
  // Ends in one of two ways: show completes and its result is returned, or it is cancelled. After
  // NeverSeen the loop starts over and calls show again, so show must be repeatable and mustn't
  // move out of what it captures.
  for (bool isSeen = false; !isSeen;) {
    // Waited for anew on each try, because the broker may have been turned off or a move may have
    // begun in the meantime.
    co_await Until([this] { return broker->Enabled() && !IsOnTheWay(); });
    try {
      co_return co_await show();
    } catch (const NeverSeen&) {
    } catch (const Cancelled&) {
      isSeen = true;  // and has led elsewhere, or nothing is shown any more
    }
    // Stands after the handlers, since co_await isn't allowed inside them. The pause also keeps a
    // window that fails at once from being retried without end in the same frame.
    co_await NextFrame();
  }
  // After a cancellation the caller gets a default value, such as false for a question.
  if constexpr (!std::same_as<std::invoke_result_t<Show>, Task<>>) co_return {};
}

Task<> NotificationPresenter::Present(INotificationContent told, IGameNotificationsMessageBroker& from) {
  broker = &from;
  if (auto* episode = told.As<ReceiveEpisodeReward>()) co_return co_await ShowRewards(episode->ReceivedThings);
  if (auto* mined = told.As<ReceiveMiningReward>()) co_return co_await ShowRewards(mined->ReceivedThings);
  if (auto* rank = told.As<PlayerRankUp>(); rank && rank->IsRankUp) {
    // Capturing by reference holds good here: Present keeps the content in its own frame and waits
    // until the window is done.
    co_return co_await UntilSeen([&] { return OpenLevelUpWindow(navigator, RiseOf(*rank)); });
  }
  if (auto* mine = told.As<MiningLevelUp>(); mine && mine->IsLevelUp) {
    co_return co_await UntilSeen([&] { return OpenLevelUpWindow(navigator, RiseOf(*mine, db, mining, assetIds)); });
  }
  if (auto* call = told.As<TalkCreate>()) co_return co_await TakeCall(call->TalkId);
  if (auto* rank = told.As<VipRankUp>()) {
    co_return co_await UntilSeen([&] { return OpenLevelUpWindow(navigator, RiseOf(*rank)); });
  }
  // An id of 0 or less opens no window.
  if (auto* sale = told.As<FlashInformation>(); sale && sale->FlashMasterId > 0) {
    co_return co_await UntilSeen([&] {
      return OpenShopFlashSaleWindow(navigator, {.FlashMasterId = sale->FlashMasterId, .ReturnQuantity = 1});
    });
  }
  if (auto* mission = told.As<MissionUpdate>()) {
    // The toast is built at once and copied into the task, since this call returns before the
    // toast is shown and takes its content with it.
    auto tell = [this, achievement = AchievementOf(*mission, db, missions)] { return TellOfAchievement(achievement); };
    co_return achievements.Run(std::move(tell)).Forget();  // nobody waits for it
  }
  if (auto* affection = told.As<AffectionLevelUp>()) co_return co_await ShowAffection(*affection);
  if (auto* feature = told.As<UnlockFunctionOpen>()) {
    co_await UntilSeen([&] { return unlockFunctions.OpenUnlockFunctionWindow(feature->UnlockFunctionMasterId); });
  }
  if (auto* bought = told.As<ActivatedSubscription>()) co_return co_await ShowSubscription(*bought);
}

Task<> NotificationPresenter::Present(NewsWindow news, IGameNotificationsMessageBroker& from) {
  broker = &from;
  co_await UntilSeen([&] { return news(navigator); });
}

/// Many can come at once. What is left of them when a battle begins comes after it.
Task<> NotificationPresenter::TellOfAchievement(ToastArgs achievement) {
  SamePlayer isTheirs;
  // The wait has two ends: the broker is on, or isTheirs has turned false, and then the toast is
  // dropped.
  co_await Until([&] { return broker->Enabled() || !isTheirs; });
  if (isTheirs) co_await toast.ThrowInQueue(std::move(achievement));
}

Task<> NotificationPresenter::ShowRewards(const list<one<ReceivedThing>>& things) {
  if (things.empty()) co_return;
  co_await UntilSeen([&] { return OpenRewardModalWindow(navigator, {.ReceivedThings = things}); });
}

Task<> NotificationPresenter::ShowSubscription(const ActivatedSubscription& bought) {
  std::string body;
  for (auto id : bought.SubscriptionMasterIds) {
    if (!body.empty()) body += "\n";
    body += db.SubscriptionsMaster[id]->Name + "を購入しました";
  }
  co_await UntilSeen([&] { return Tell(navigator, body); });
  // Asked for only after the purchase has been told, so the rewards window comes second.
  auto rewards = co_await subscriptions.Receive();
  if (rewards->empty()) co_return;  // home may have asked for them before
  co_await UntilSeen([&] {
    return OpenRewardModalWindow(navigator, {.Title = "サブスクリプション特典", .ReceivedThings = *rewards});
  });
}

/// The first call, and those of the tutorial, come at moments of their own.
Task<> NotificationPresenter::TakeCall(i64 talkId) {
  auto talk = db.Talks[talkId];
  // Fewer than two talks means that this one is the first.
  if (!talk || db.Talks.size() < 2) co_return;
  if (std::ranges::count(db.TutorialsMaster.TalkMasterIds(), i64(talk->TalkMasterId))) co_return;
  co_await UntilSeen([&] { return OpenTalkWindow(navigator, {.TalkMasterId = talk->TalkMasterId}); });
}

// ---- Affection

namespace {

/// The guides at these points tell the server when they are over.
GuideUiViewModel GuideUi(IApiClient& api) {
  auto postProgress = [&api](const GuideDetailViewModel& guide) {
    return PostTutorialProgress(api, guide.TutorialMaster);
  };
  return {.Callbacks = {{"GUIDE_PostTutorialProgress", postProgress}}};
}

}  // namespace

Task<> NotificationPresenter::ShowAffection(const AffectionLevelUp& rise) {
  auto character = db.Characters[rise.UCharacterId];
  if (!character) co_return TellMissing("character " + std::to_string(rise.UCharacterId));
  auto student = character->CharacterMasterId.Find();

  if (rise.AffectionActionType == AffectionActionType::Episode) {
    // The limit depends on two rarities, the one she started with and the one she has now, so both
    // must match.
    auto limit = db.CharacterAffectionLimitsMaster.First([&](auto& row) {
      return row.DefaultRarity == student->DefaultRarity && row.Rarity == character->CharacterRarity;
    });
    LoveEventResultWindowArgs result{.CharacterId = character->Id,
                                     .BeforeLevel = rise.BeforeLevel,
                                     .AfterLevel = rise.AfterLevel,
                                     .MaxLevel = limit->MaxAffectionLevel,
                                     .AddedPoint = rise.AddPoint,
                                     .IsSelectSuccess = *rise.IsSelectSuccess};
    co_await UntilSeen([&] { return OpenLoveEventResultWindow(navigator, result); });
  }
  // An episode may add points without a new level; its result has been shown by then, and nothing
  // more follows.
  if (rise.AfterLevel <= rise.BeforeLevel) co_return;

  // What another style of hers has opened is nothing new.
  auto known = std::max(rise.BeforeLevel, ClosestStyle(db, student->Id, character->Id)->AffectionLevel);
  // Counts a level as reached if it lies above known and not above AfterLevel. With BeforeLevel 3,
  // another style at 5 and AfterLevel 7, known is 5, so 6 and 7 are reached but 4 and 5 aren't.
  auto isReached = [&](i32 level) { return known < level && level <= rise.AfterLevel; };
  auto episode = OwnStoryOf(db, student->Id);
  bool opensEpisode = episode && isReached(episode->AffectionLevel);
  auto args = StatusArgsOf(db, *character, character->Level);
  // Calculated before the affection level is set back, then once more after it. Her other
  // arguments stay the same, so the three status rows show what affection alone has changed.
  auto after = statuses.Calculate(args);
  args.AffectionLevel = rise.BeforeLevel;
  auto before = statuses.Calculate(args);
  LevelUpWindowArgs level{.Title = "親愛度",
                          .MainStatus = LevelUpStatus{"親愛度", rise.BeforeLevel, character->AffectionLevel},
                          .StatusList = {{"HP", before.Hp, after.Hp},
                                         {"ATK", before.Attack, after.Attack},
                                         {"DEF", before.Defence, after.Defence}},
                          .Bonus = opensEpisode ? student->CharacterBaseMasterId->Name + "のシナリオ解放！" : "",
                          .Rewards = rise.Things,
                          .SoundEffect = AudioSoundEffectTypes::EnhanceLevel,
                          .CharacterMasterId = student->Id};
  co_await UntilSeen([&] { return OpenLevelUpWindow(navigator, level); });

  // Takes the first character timeline of the same student, whichever of her styles it belongs to,
  // whose level has just been reached. The check for CharacterMasterId comes first because it can
  // be empty.
  auto posts = db.SnsTimelinesMaster.GetByType[TimelineTypes::Character].First([&](auto& timeline) {
    return timeline.CharacterMasterId && IsSameStudent(*timeline.CharacterMasterId, student->Id) &&
           isReached(*timeline.AffectionLevel);
  });
  if (posts) co_await ShowPosts(posts->Id);
  if (opensEpisode) co_await OfferEpisode(*character, episode->EpisodeMasterId);
}

Task<> NotificationPresenter::ShowPosts(i64 snsTimelineMasterId) {
  co_await guide.PerformIfRequired(GuidePerformanceAt::GameNotificationOpenTweety, GuideUi(api));
  // The window's answer is handed on to the phone that opens after it.
  auto next = co_await UntilSeen([&] {
    return OpenTweetyWindow(navigator,
                            {.SnsTimelineMasterId = snsTimelineMasterId, .CategoryType = TimelineTypes::Character});
  });
  co_await OpenDevice(navigator, std::make_shared<SmartDeviceArgs>(), next);
}

Task<> NotificationPresenter::OfferEpisode(const Character& character, i64 episodeMasterId) {
  // Whether a guide ran shapes the rest: it is passed reversed to the offer and as it is to
  // MoveToScenario.
  bool isGuided =
      co_await guide.PerformIfRequired(GuidePerformanceAt::GameNotificationOpenEpisode, GuideUi(api), {}, true);
  // A refusal and a cancelled window both come out as false, and the broker is left as it is.
  if (!co_await UntilSeen([&] { return TellOfOwnEpisode(navigator, character, !isGuided); })) co_return;

  // The rest waits until the player comes back from the story, which then turns the broker on.
  broker->TurnOff();
  // If the story doesn't start, nobody comes back from it to turn the broker on, and UntilSeen and
  // the achievements would go on waiting.
  if (!co_await episodes.MoveToScenario(episodeMasterId, isGuided)) broker->TurnOn();
}
