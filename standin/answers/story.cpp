#include "api/endpoints/story.h"

#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/periods.h"
#include "standin/progress.h"
#include "standin/spots.h"

namespace standin {

namespace {

const Refusal TooEarly{"episode", "このエピソードはまだ読めません。"};

one<BooleanResult> Choose(Call& call, i64, i64 selectionId) {
  auto& [world, player, now, everyone] = call;
  auto selection = world.Find<SceneBranchSelectionMaster>(selectionId);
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
  if (earlier || !affection) return Done();  // only the first answer changes how close they are
  auto pleased = world.Find<SceneBranchSelectAffectionMaster>(*affection);
  if (auto character = player.With<&Character::CharacterMasterId>(pleased->CharacterMasterId)) {
    // Only an afternoon out ends with a window about how it went.
    auto action = type == SceneBranchTypes::Spot ? AffectionActionType::Episode : AffectionActionType::None;
    AddAffection(call, character, pleased->AffectionLevelPoint, action, selection->IsSelectSuccess);
  }
  return Done();
}

one<BooleanResult> Read(Call& call, const EpisodeMaster& episode) {
  if (episode.SpotCharacterMasterId) MeetAtSpot(call, *episode.SpotCharacterMasterId);
  auto row = call.player.For<&Episode::EpisodeMasterId>(episode.Id);
  if (row->IsRead) return Done();
  call.player.Edit(row, [](Episode& e) { e.IsRead = true; });
  std::erase(call.player.Remember().StoriesBegun, episode.Id);
  if (episode.RewardPackageMasterId) {
    call.player.Notify(ReceiveEpisodeReward{GivePackage(call, *episode.RewardPackageMasterId)});
  }
  return Done();
}

/// Some stories are told in place of another one, to those who have taken a way of their own.
one<OverrideLocationNodeMaster> OwnWayTo(Call& call, i64 episode) {
  return call.world.With<&OverrideLocationNodeMaster::EpisodeMasterId>(episode);
}
/// Where a story stands on a map, or on any.
one<LocationNodeMaster> PlaceOf(Call& call, i64 episode, opt<i64> location = {}) {
  auto place = call.world.First<LocationNodeMaster>([&](auto& node) {
    return node.EpisodeMasterId && *node.EpisodeMasterId == episode &&
           (!location || node.LocationMasterId == *location);
  });
  return place ? place : call.world.Find<LocationNodeMaster>(OwnWayTo(call, episode)->LocationNodeMasterId);
}

/// Stories that stand on no map belong to a student who must know the player well enough, or to a memory. Whoever thinks
/// about buying one may look into it, and has not read it by that.
one<BooleanResult> ReadElsewhere(Call& call, i64 id) {
  auto episode = call.world.Find<EpisodeMaster>(id);
  if (episode->MemoryMasterId) {
    return call.player.With<&Memory::MMemoryId>(*episode->MemoryMasterId) ? Read(call, *episode) : Done();
  }
  auto needed = call.world.With<&CharacterEpisodeUnlockConditionMaster::EpisodeMasterId>(id);
  bool isOpen = needed ? AffectionOf(call, needed->CharacterMasterId) >= needed->AffectionLevel : !PlaceOf(call, id);
  if (!isOpen) throw TooEarly;
  return Read(call, *episode);
}

/// A story counts that was begun in time, also where its event ends before its last line.
void Begin(Call& call, i64 scene) {
  i64 id = call.world.Find<SceneMaster>(scene)->EpisodeMasterId;
  auto& begun = call.player.Remembered().StoriesBegun;
  if (std::ranges::count(begun, id) || call.player.With<&Episode::EpisodeMasterId>(id)->IsRead) return;
  auto places = call.world.AllWith<&LocationNodeMaster::EpisodeMasterId>(id);
  if (std::ranges::all_of(places, [&](auto& node) { return bool(ObstacleTo(call, *node)); })) return;
  call.player.Remember().StoriesBegun.push_back(id);
}

/// Also opens what comes after it on the map, while that is there. What the player knows can be read again whenever they
/// like.
one<BooleanResult> ReadOnMap(Call& call, i64 location, i64 id) {
  auto node = Known(PlaceOf(call, id, location));
  auto closed = ObstacleTo(call, *node);
  bool isKnown = call.player.With<&Location::LocationMasterId>(location)->ClearedSequence >= node->Sequence ||
                 call.player.With<&Episode::EpisodeMasterId>(id)->IsRead ||
                 std::ranges::count(call.player.Remembered().StoriesBegun, id);
  if (closed && !isKnown) throw *closed;
  auto way = OwnWayTo(call, id);
  if (way &&
      call.player.With<&EndingFactor::EndingFactorMasterId>(way->EndingFactorMasterId)->Quantity < way->Quantity) {
    throw TooEarly;
  }
  auto done = Read(call, *call.world.Find<EpisodeMaster>(id));
  if (!closed) Clear(call, *node);
  return done;
}

// ---- The phone

/// The school's own posts are there for all, the others once they have been written.
void ReadTimeline(Call& call, i64 timeline, i32 upTo, bool isAll) {
  bool isForAll = call.world.Find<SnsTimelineMaster>(timeline)->Type == TimelineTypes::Company;
  if (!isForAll) Known(call.player.With<&SnsTimeline::SnsTimelineMasterId>(timeline));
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
  auto post = call.world.Find<SnsPostMaster>(id);
  auto posts = call.world.AllWith<&SnsPostMaster::SnsTimelineMasterId>(post->SnsTimelineMasterId);
  bool isLast = std::ranges::none_of(posts, [&](auto& other) { return other->Sequence > post->Sequence; });
  ReadTimeline(call, post->SnsTimelineMasterId, post->Sequence, isLast);
  return Done();
}

Things TakePostReward(Call& call, i64 id) {
  auto post = call.world.Find<SnsCompanyPostMaster>(id);
  auto row = call.player.For<&SnsCompanyPost::SnsCompanyPostMasterId>(id);
  if (row->IsReceived || !post->RewardPackageMasterId) return {};
  if (!IsBetween(call.now, post->OpenDate, post->CloseDate)) throw Refusal{"sns", "受取期間ではありません。"};
  call.player.Edit(row, [](SnsCompanyPost& p) { p.IsReceived = true; });
  return GivePackage(call, *post->RewardPackageMasterId);
}

}  // namespace

void AddStoryAnswers(Routes& routes) {
  routes.On(GetApiEpisodeScenesDataSource, [](Call& call, i64 scene) {
    Begin(call, scene);
    return one(StringResult{"scenes/" + std::to_string(scene) + ".bin"});
  });
  routes.On(PostApiEpisodeScenesBranchSelection, Choose);
  routes.On(PostApiEpisodesReadPost, ReadElsewhere, ReadOnMap);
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
    if (call.world.Find<SnsPostBranchSelectionMaster>(selection)->SnsPostBranchMasterId != branch) {
      throw Refusal{"sns", "この返事は選べません。"};
    }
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
