#include "api/endpoints/story.h"
#include "api/records/all.h"
#include "standin/answers.h"
#include "standin/goods.h"
#include "standin/progress.h"
#include "standin/spots.h"

namespace standin {

namespace {

one<BooleanResult> Choose(Call& call, i64, i64 selectionId) {
  auto& [world, player, now, everyone] = call;
  auto selection = Known(world.Find<SceneBranchSelectionMaster>(selectionId));
  auto earlier = player.With<&SceneBranch::SceneBranchMasterId>(selection->SceneBranchMasterId);
  auto type = world.Find<SceneBranchMaster>(selection->SceneBranchMasterId)->Type;
  bool isFinal = type == SceneBranchTypes::Important;
  if (earlier && isFinal) return Done(earlier->SceneBranchSelectionMasterId == selectionId);
  player.Edit(player.For<&SceneBranch::SceneBranchMasterId>(selection->SceneBranchMasterId), [&](SceneBranch& branch) {
    branch.UserCode = player.Only<User>()->Code;
    branch.SceneBranchMasterId = selection->SceneBranchMasterId;
    branch.SceneBranchSelectionMasterId = selectionId;
  });
  // An answer on which the way through the story depends has an ending factor of its own number.
  if (world.Find<EndingFactorMaster>(selectionId)) {
    player.Edit(player.For<&EndingFactor::EndingFactorMasterId>(selectionId), [&](EndingFactor& factor) {
      factor.UserCode = player.Only<User>()->Code;
      factor.Quantity = 1;
    });
  }
  auto affection = selection->SceneBranchSelectAffectionMasterId;
  if (earlier || !affection) return Done();  // people are pleased once
  auto pleased = world.Find<SceneBranchSelectAffectionMaster>(*affection);
  if (auto character = player.With<&Character::CharacterMasterId>(pleased->CharacterMasterId)) {
    // Only an afternoon out ends with a window about how it went.
    auto action = type == SceneBranchTypes::Spot ? AffectionActionType::Episode : AffectionActionType::None;
    AddAffection(call, character, pleased->AffectionLevelPoint, action, selection->IsSelectSuccess);
  }
  return Done();
}

one<BooleanResult> Read(Call& call, i64 episodeId) {
  auto episode = Known(call.world.Find<EpisodeMaster>(episodeId));
  if (episode->SpotCharacterMasterId) MeetAtSpot(call, *episode->SpotCharacterMasterId);
  auto row = call.player.For<&Episode::EpisodeMasterId>(episodeId);
  if (row->IsRead) return Done();
  call.player.Edit(row, [](Episode& e) { e.IsRead = true; });
  if (episode->RewardPackageMasterId) {
    call.player.Notify(ReceiveEpisodeReward{GivePackage(call, *episode->RewardPackageMasterId)});
  }
  return Done();
}

/// Also opens what comes after it on the map.
one<BooleanResult> ReadOnMap(Call& call, i64 location, i64 episode) {
  auto node = call.world.First<LocationNodeMaster>(
      [&](auto& n) { return n.LocationMasterId == location && n.EpisodeMasterId && *n.EpisodeMasterId == episode; });
  CheckOpen(call, *Known(node));
  auto done = Read(call, episode);
  Clear(call, *node);
  return done;
}

// ---- The phone

void ReadTimeline(Call& call, i64 timeline, i32 upTo, bool isAll) {
  call.player.Edit(call.player.For<&SnsTimeline::SnsTimelineMasterId>(timeline), [&](SnsTimeline& row) {
    row.Sequence = std::max<i32>(row.Sequence, upTo);
    row.IsFinished = row.IsFinished || isAll;
  });
}

void ReadWhole(Call& call, i64 timeline) {
  i32 last = 0;
  for (auto& post : call.world.AllWith<&SnsPostMaster::SnsTimelineMasterId>(timeline))
    last = std::max(last, post->Sequence);
  ReadTimeline(call, timeline, last, true);
}

one<BooleanResult> ReadPost(Call& call, i64 id) {
  auto post = Known(call.world.Find<SnsPostMaster>(id));
  auto posts = call.world.AllWith<&SnsPostMaster::SnsTimelineMasterId>(post->SnsTimelineMasterId);
  bool isLast = std::ranges::none_of(posts, [&](auto& other) { return other->Sequence > post->Sequence; });
  ReadTimeline(call, post->SnsTimelineMasterId, post->Sequence, isLast);
  return Done();
}

Things TakePostReward(Call& call, i64 id) {
  auto post = Known(call.world.Find<SnsCompanyPostMaster>(id));
  auto row = call.player.For<&SnsCompanyPost::SnsCompanyPostMasterId>(id);
  if (row->IsReceived || !post->RewardPackageMasterId) return {};
  call.player.Edit(row, [](SnsCompanyPost& p) { p.IsReceived = true; });
  return GivePackage(call, *post->RewardPackageMasterId);
}

}  // namespace

void AddStoryAnswers(Routes& routes) {
  routes.On(GetApiEpisodeScenesDataSource, [](Call& call, i64 scene) {
    return one(StringResult{"scenes/" + std::to_string(Known(call.world.Find<SceneMaster>(scene))->Id) + ".bin"});
  });
  routes.On(PostApiEpisodeScenesBranchSelection, Choose);
  routes.On(PostApiEpisodesReadPost, Read, ReadOnMap);
  routes.On(PostApiEpisodesSwitchFavorite, [](Call& call, i64 episode) {
    call.player.Edit(call.player.For<&FavoriteEpisode::EpisodeMasterId>(episode),
                     [](FavoriteEpisode& favorite) { favorite.IsFavorite = !favorite.IsFavorite; });
    return Done();
  });
  routes.On(GetApiEventSetFirstViewed, [](Call& call, i64 event) {
    call.player.Edit(call.player.For<&EventGroup::EventGroupMasetrId>(event),
                     [](EventGroup& group) { group.IsFirstViewed = true; });
    return Done();
  });

  routes.On(PostApiSnsCompanyPostsGetReward, TakePostReward);
  routes.On(PostApiSnsPostsBranchesBranchSelection, [](Call& call, i64 branch, i64 selection) {
    call.player.Edit(call.player.For<&SnsPostBranchSelection::SnsPostBranchMasterId>(branch),
                     [&](SnsPostBranchSelection& chosen) { chosen.SnsPostBranchSelectionMasterId = selection; });
    return Done();
  });
  routes.On(
      PostApiSnsTimeLinesReadsPost,
      [](Call& call, i64 timeline) {
        ReadWhole(call, timeline);
        return Done();
      },
      [](Call& call, const TimelineParametersPayload& payload) {
        for (auto timeline : payload.SnsTimelineMasterIds) ReadWhole(call, timeline);
        return Done();
      });
  routes.On(PostApiSnsPostsRead, ReadPost);
  routes.On(PostApiSnsPostsReads, [](Call& call, const list<i64>& posts) {
    for (auto post : posts) ReadPost(call, post);
    return Done();
  });
  routes.On(PostApiSnsTalksFinish, [](Call& call, i64 talk) {
    call.player.Edit(Known(call.player.With<&Talk::TalkMasterId>(talk)), [](Talk& t) { t.IsFinish = true; });
    return Done();
  });
}

}  // namespace standin
