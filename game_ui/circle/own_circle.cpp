#include "game_ui/circle/own_circle.h"

#include <cmath>

#include <fmt/core.h>

#include "api/connection/adjusted_time.h"
#include "api/connection/api_client.h"
#include "api/connection/game_zone.h"
#include "api/endpoints/circle.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/circle_battle/circle_battle_top.h"
#include "game_ui/exchange/exchange.h"
#include "game_ui/flows/reward_service.h"
#include "game_ui/kit/failure.h"
#include "game_ui/kit/text_definition.h"
#include "game_ui/kit/text_modal.h"
#include "game_ui/mission/mission.h"
#include "game_ui/ranking/ranking.h"
#include "game_ui/services/badge_service.h"
#include "game_ui/services/circle_battle.h"
#include "game_ui/services/holdings.h"
#include "game_ui/services/record_writes.h"
#include "game_ui/services/throttled_api_service.h"

namespace {

std::vector<OwnCircleView::Support> SupportsOf(const SupportCharacters& lent) {
  std::vector<OwnCircleView::Support> supports;
  for (auto& place : SupportPlaces) {
    auto icon = SupportIcon(lent.*place.Character);
    auto* student = std::get_if<IconCharacterArgs>(&icon.MainArgs);
    supports.push_back({.Name = student ? "" : place.Name,
                        .Figure = student ? AcquireCharacterStandSpineKey(student->AssetId) : "",
                        .Icon = icon});
  }
  return supports;
}

/// "45.6"
std::string ShortPercent(float rate) { return fmt::format("{:g}", std::nearbyint(rate * 10'000) / 100); }

}  // namespace

Task<bool> OwnCircle::Load() {
  auto asked = api(GetApiCircleMembers);
  auto askedInvitations = api(GetApiCircleInvitations);
  auto mine = co_await api(GetApiCircleMyCircle);
  auto members = co_await std::move(asked);
  auto invitations = co_await std::move(askedInvitations);
  if (!mine || !*mine || !members || !invitations) co_return false;

  circle = **mine;
  auto rank = RankOf(db, circle.Rank);
  if (!RankOf(db, circle.Rank + 1).Id) rank.RequiredPoint = 0;
  auto own = std::ranges::find_if(*members, [](auto& member) { return member->IsOwn; });
  auto battle = co_await LoadBattle();
  View = OwnCircleView{
      .Circle = PanelOf(InformationOf(db, circle), true),
      .CircleMessage = circle.Message,
      .TypedMessage = circle.Message.Raw(),
      .IsLeader = own != members->end() && (*own)->RoleType == CircleRoleTypes::Leader,
      .Invited = !invitations->empty(),
      .RankPoint = circle.RankPoint,
      .RequiredPoint = rank.RequiredPoint,
      .RankRatio = rank.RequiredPoint > 0 ? static_cast<double>(circle.RankPoint) / rank.RequiredPoint : 1,
      .HelpPointsToReceive = db.CircleSupportCharacterSets.First()->HelpPointsToReceive,
      .CanReceiveMissionRewards = badges.CanReceiveCircleMissionRewards(),
      .Supports = SupportsOf(OwnSupport(db)),
      .Battle = std::move(battle)};
  co_return true;
}

Task<std::optional<CircleBattleSummary>> OwnCircle::LoadBattle() {
  auto now = time.Now();
  auto season = CurrentCircleBattle(db, now);
  if (!season) co_return std::nullopt;
  auto battle = co_await api(PostApiCircleBattleGet);
  if (!battle || !*battle) co_return std::nullopt;

  float rate = battle->ControlRate ? *battle->ControlRate : 0;
  bool isFirstHalf = rate < 1 || season.IsNextBossComing(now);
  auto defeats = battle->NumberOfRepulsions ? *battle->NumberOfRepulsions : 0;
  auto end = GameDate::From(*season.Event->EndDate);
  bool hasPlace = battle->NowRank || battle->NowRange;
  co_return CircleBattleSummary{
      .Period =
          fmt::format("{:04}年{:02}月{:02}日 {:02}:{:02}まで", end.Year, end.Month, end.Day, end.Hour, end.Minute),
      .CurrentRanking = CircleBattlePlace(**battle),
      .ProgressLabel = isFirstHalf ? "制圧率" : "討伐数",
      .Progress =
          isFirstHalf ? "<size=60>" + ShortPercent(rate) + "</size>%" : fmt::format("<size=60>{}</size>体", defeats),
      .IsReceivableReward = season.IsClosed(now) && hasPlace && !IsCircleBattlePaid(db, season)};
}

// ---- What the leader writes

Task<bool> OwnCircle::Save(std::function<void(CirclePayload&)> change) {
  return changes.Run([this, change](this auto) -> Task<bool> {
    auto saved = co_await api(PostApiCircleEditInformation, Edited(circle, change));
    bool isRefused = HasFailed(toast, saved, "不適切な用語が含まれているため、変更できません");
    co_return co_await Reload() && isRefused;
  });
}

Task<> OwnCircle::EditName(std::string text) {
  text = std::string(Trimmed(text));
  if (text == circle.Name.Raw()) co_return;
  if (PlayerText(text).IsBlank())
    co_return toast.ThrowWarning(RefusalOfBlank(PlayerText(text), "サークル名を入力してください"));
  co_await Save([text](auto& payload) { payload.Name = PlayerText(text); });
}

Task<> OwnCircle::EditMessage(std::string text) {
  if (text == circle.Message.Raw()) co_return;
  co_await Save([text](auto& payload) { payload.Message = PlayerText(text); });
}

Task<> OwnCircle::OpenInformation() {
  CircleInformationWindowArgs shown{.Information = InformationOf(db, circle), .DisableEdit = !View->IsLeader};
  while (auto edited = co_await Open(navigator, shown)) {
    PlayerText name(std::string(Trimmed(edited->CircleName.Raw())));
    if (name.IsBlank()) toast.ThrowWarning(RefusalOfBlank(name, "サークル名を入力してください"));  // it keeps its name
    bool isRefused = co_await Save([name, edited](auto& payload) {
      if (!name.IsBlank()) payload.Name = name;
      payload.Introduction = edited->IntroductionMessage;
      payload.JoinType = edited->JoinType;
      payload.CircleThumbnailIconMasterId = edited->CircleThumbnailIconMasterId;
      payload.CircleThumbnailFrameMasterId = edited->CircleThumbnailFrameMasterId;
    });
    if (!isRefused) co_return;
    shown.Information = *edited;
  }
}

Task<> OwnCircle::ChooseEmblem() {
  if (!View->IsLeader) co_return;
  auto chosen = co_await Open(navigator, CircleIconSettingWindowArgs{.Icon = {circle.CircleThumbnailIconMasterId,
                                                                              circle.CircleThumbnailFrameMasterId}});
  if (!chosen) co_return;
  co_await Save([chosen](auto& payload) {
    payload.CircleThumbnailIconMasterId = chosen->CircleThumbnailIconMasterId;
    payload.CircleThumbnailFrameMasterId = chosen->CircleThumbnailFrameMasterId;
  });
}

// ---- The students whom members lend each other

Task<> OwnCircle::ChooseSupport(std::size_t place) {
  if (place >= SupportPlaces.size()) co_return;
  if (!co_await writes.HaveArrived(toast)) co_return;
  auto chosen = co_await Open(navigator, CircleSelectionSupportCharacterWindowArgs{.Type = SupportPlaces[place].Type,
                                                                                   .Characters = OwnSupport(db)});
  if (!chosen) co_return;
  CircleSupportCharactersPayload lent{.AttackerCharacterId = chosen->AttackerCharacterId,
                                      .DefenderCharacterId = chosen->DefenderCharacterId,
                                      .SupporterCharacterId = chosen->SupporterCharacterId};
  auto saved = co_await writes.Run([&api = api, lent] { return api(PostApiCircleSetSupportCharacters, lent); });
  HasFailed(toast, saved, "サポート生徒を変更できませんでした");
  co_await Reload();
}

Task<> OwnCircle::OpenSupportInformation() {
  co_await Open(navigator, CircleSupportCharacterInformationWindowArgs{});
  Informed();
}

Task<> OwnCircle::ReceiveHelpPoints() {
  if (View->HelpPointsToReceive < 1) co_return toast.ThrowWarning("受け取れるサークルポイントがありません");
  Holdings before(db);
  auto helpers = co_await api(PostApiCircleHelpPointsReceive);
  if (!HasFailed(toast, helpers)) {
    auto gains = before.Gains();
    auto end = co_await EndOf(Open(navigator, CircleHelpPointsReceiveWindowArgs{*helpers}));
    if (end == Telling::Unseen) rewards.TellLater(std::move(gains));
    if (end != Telling::Read) co_return;
  }
  co_await Reload();
}

Task<> OwnCircle::OpenInvitations() {
  if (!View->Invited) co_return toast.ThrowWarning("現在勧誘はありません");
  co_await Open(navigator, CircleInvitationWindowArgs{});
}

// ---- Where the circle leads

/// After a change. Whose circle cannot be read any more may have lost it.
Task<bool> OwnCircle::Reload() { co_return co_await Load() || co_await IsStillMember(); }

/// The leader may have expelled the player while they were looking.
Task<bool> OwnCircle::IsStillMember() {
  auto status = co_await throttledApi.RenewCircleStatus();
  if (!status || !*status) {
    toast.ThrowWarning("サークル情報の取得に失敗しました");
    co_return false;
  }
  if (IsMember(status->Status)) co_return true;
  co_await Tell(navigator, "サークル\n" + circle.Name.Escaped() + "\nから除名されました。");
  co_await Changed();
  co_return false;
}

Task<> OwnCircle::MoveToManagement() {
  if (!co_await IsStillMember()) co_return;
  co_await MoveTo(
      navigator,
      CircleManagementArgs{.IsLeader = View->IsLeader, .CircleRank = circle.Rank, .MemberCount = circle.MemberCount});
}
Task<> OwnCircle::MoveToMembers() {
  if (co_await IsStillMember()) co_await MoveTo(navigator, CircleMemberListArgs{}, IGameNavigator::DoNotReturnTo);
}
Task<> OwnCircle::MoveToMission() {
  if (co_await IsStillMember()) co_await MoveTo(navigator, CircleMissionArgs{});
}
Task<> OwnCircle::MoveToExchange() { return MoveTo(navigator, ExchangeFor(ExchangeTypes::Circle)); }
Task<> OwnCircle::MoveToRanking() { return MoveTo(navigator, RankingArgs{.Type = RankingTypes::Circle}); }
Task<> OwnCircle::MoveToBattle() { return MoveTo(navigator, CircleBattleTopArgs{}); }
