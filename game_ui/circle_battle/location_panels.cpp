#include "game_ui/circle_battle/location_panels.h"

#include <charconv>

#include "api/records/circle.h"
#include "api/records/event.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/text_format.h"
#include "game_ui/icons/avatar_icon.h"

using enum CircleBattleModeTypes;

opt<int> EnemyInfoViewModel::NodeLevel() const {
  int level{};
  auto* end = NodeName.data() + NodeName.size();
  auto [last, error] = std::from_chars(NodeName.data(), end, level);
  return error == std::errc() && last == end ? std::optional(level) : std::nullopt;
}

float CircleBattleState::ControlRate() const { return Result->ControlRate ? *Result->ControlRate : 0; }

const one<LocationMaster>& CircleBattleState::Location() const {
  return Mode == FirstHalf ? Season.FirstHalf : Season.SecondHalf;
}

ProgressInfoViewModel CircleBattleState::Progress(Instant now) const {
  auto member = Result->CircleBattleId
                    ? db.CircleBattleMembers.Naming(ref<CircleBattle>(*Result->CircleBattleId)).First()
                    : one<CircleBattleMember>();
  ProgressInfoViewModel panel{.PreviousDifficulty = member->LastDifficult,
                              .PreviousDamage = ToUiString(member->LastAttackDamage)};
  if (Result->NowRank) {
    panel.CurrentRanking = ToUiString(*Result->NowRank, true);
    panel.RankingUnit = "位";
  } else if (Result->NowRange) {
    panel.CurrentRanking = fmt::format("上位{}", static_cast<int>(*Result->NowRange));
    panel.RankingUnit = "%";
  } else {
    panel.CurrentRanking = "  圏外";
  }
  if (Mode == FirstHalf || Mode == SecondHalfWaiting) {
    panel.Progress = BossName(db, Season.FirstHalf) + (Mode == FirstHalf ? "討伐で解放" : "討伐済 待機せよ");
    panel.ContriubteLabel = "貢献制圧率";
    panel.ContriubteValue = fmt::format("{:.2f}%", (member->ControlRate ? *member->ControlRate : 0) * 100);
    if (Season.IsNextBossComing(now)) panel.FirstHalfText = BossName(db, Season.SecondHalf) + "の襲来まで";
    return panel;
  }
  panel.ContriubteLabel = "総ダメージ";
  panel.ContriubteValue = ToUiString(member->SecondHalfTotalDamage);
  if (Mode == Ended) {
    panel.Progress = "殲滅が完了しました";
  } else {
    auto boss = BossName(db, Season.SecondHalf);
    panel.Progress = boss + "を殲滅せよ";
    panel.SecondHalfText = "<size=50>" + boss + "</size>\n襲来中";
  }
  return panel;
}

EnemyInfoViewModel CircleBattleState::Enemy() const {
  one<CircleBattleBossMaster> boss;
  if (Result->BossGroupId) {
    boss = db.CircleBattleBossesMaster.First([this](auto& row) { return row.GroupId == *Result->BossGroupId; });
  } else {
    boss = BossOf(db, *CurrentNode(db, Location()));
  }
  EnemyInfoViewModel panel{
      .Background = Location()->AssetId.empty() ? "" : AcquireAdventureBackgroundAssetKey(Location()->AssetId)};
  auto leader = LeaderOf(*boss->QuestMasterId->EnemyPartyMasterId);
  if (!leader.Enemy) return panel;

  auto& enemy = *leader.Enemy;
  panel.Figure = FigureOf(enemy);
  panel.Type = panel.NodeName = std::string(boss->Name);
  panel.Name = Mode == SecondHalfWaiting ? "？？？" : std::string(enemy.Name);
  panel.WeaknessAttribute = AcquireAttributeTextureKey(boss->WeaknessAttribute);
  if (Mode == FirstHalf) {
    panel.ContorlRate = fmt::format("<size=55>{:.2f}</size>%", ControlRate() * 100);
    panel.Beaten = ControlRate();
  } else {
    panel.Level = "Lv<size=90>" + panel.NodeName + "</size>";
  }
  auto most = leader.MaxHp();
  if (Mode == SecondHalf && most) {
    auto left = Result->SecondHalfCarryOverHp ? *Result->SecondHalfCarryOverHp : *most;
    panel.HpText = ToUiString(left, true) + " / " + ToUiString(*most, true);
    panel.Hp = *most > 0 ? static_cast<double>(left) / static_cast<double>(*most) : 0;
  }
  return panel;
}

RankingInfoViewModel CircleBattleState::Contributors(const list<one<CircleBattleUserDataResult>>& members) const {
  constexpr std::size_t Best = 3;
  bool showsRate = Mode == FirstHalf || Mode == SecondHalfWaiting;
  auto sorted = members;
  std::ranges::stable_sort(sorted, [showsRate](auto& a, auto& b) {
    return showsRate ? a->ContributeControlRate > b->ContributeControlRate : a->TotalDamage > b->TotalDamage;
  });
  RankingInfoViewModel panel{.ContributeRankingLabel =
                                 showsRate ? "サークルメンバー制圧率TOP3" : "サークルメンバー総ダメージTOP3"};
  for (std::size_t i = 0; i < std::min(Best, sorted.size()); ++i) {
    auto& member = *sorted[i];
    panel.CellArgs.push_back({.IsOwn = member.IsOwn,
                              .UserCode = std::string(member.UserCode),
                              .UserName = member.Name,
                              .ContributeValue = showsRate ? PercentText(member.ContributeControlRate) + "%"
                                                           : ToUiString(member.TotalDamage, true),
                              .Icon = AvatarIconArgsFactory::CreateFrom(member).Args});
  }
  return panel;
}
