#include "api/endpoints/account.h"

#include <chrono>

#include "api/records/all.h"
#include "standin/answers/answers.h"
#include "standin/goods.h"
#include "standin/periods.h"
#include "standin/profiles.h"
#include "standin/progress.h"

namespace standin {

namespace {

/// The worlds where the player has begun come first, under a heading of their own.
one<WorldResult> Worlds(Call& call) {
  constexpr i64 NewestWorld = 4;
  WorldResult result;
  std::int64_t lastBegun = 0;
  WorldGroup mine{.Order = 1, .ViewType = WorldGroupViewTypes::Belong, .Name = "あなたのワールド"};
  for (auto& group : call.world.All<WorldGroupMaster>()) {
    WorldGroup all{.Order = group->Order + 1,
                   .ViewType = WorldGroupViewTypes::All,
                   .Name = group->Name,
                   .LogoAssetId = group->LogoAssetId};
    for (auto& master : call.world.AllWith<&WorldMaster::WorldGroupMasterId>(group->Id)) {
      World world{.Order = master->Order,
                  .ViewType = master->Id == NewestWorld ? WorldViewType::New : WorldViewType::All,
                  .WorldMasterId = master->Id,
                  .Name = master->Name,
                  .LogoAssetId = master->LogoAssetId};
      for (auto& [code, player] : call.everyone.Players) {
        auto user = player.Only<User>();
        if (player.Remembered().Account != call.player.Remembered().Account || user->WorldMasterId != master->Id)
          continue;
        world.ViewType = WorldViewType::Belong;
        lastBegun = std::max(lastBegun, player.Remembered().Begun);
        world.User = WithFace(OwnUser{.Name = user->Name, .PlayerRank = user->PlayerRank}, player);
        mine.Worlds.push_back(world);
      }
      all.Worlds.push_back(world);
    }
    result.WorldGroups.push_back(all);
  }
  if (lastBegun) result.LastJoinedAt = Instant::FromUnixSeconds(lastBegun);
  result.JoinedWorldCount = static_cast<i32>(mine.Worlds.size());
  result.WorldGroups.insert(result.WorldGroups.begin(), mine);
  return result;
}

one<BooleanResult> EditProfile(Call& call, const UserProfileParameterPayload& payload) {
  if (payload.Name && payload.Name->Empty()) throw Refusal{"name", "名前を入力してください。"};
  if ((payload.Name && !IsProper(*payload.Name)) || (payload.Comment && !IsProper(*payload.Comment)))
    return Done(false);
  call.player.Edit(call.player.Only<User>(), [&](User& user) {
    if (payload.Name) user.Name = *payload.Name;
    if (payload.Comment) user.Comment = *payload.Comment;
    if (payload.IsReceiveCircleInvitation) user.IsReceiveCircleInvitation = *payload.IsReceiveCircleInvitation;
  });
  return Done();
}

one<BooleanResult> SetFace(Call& call, opt<i64> frame, opt<i64> character, opt<i64> memory) {
  if (frame) Known(call.player.With<&ThumbnailFrame::ThumbnailFrameMasterId>(*frame));
  if (character) Known(call.player.With<&Character::CharacterMasterId>(*character));
  if (memory) Known(call.player.With<&Memory::MMemoryId>(*memory));
  call.player.Edit(call.player.Only<UserThumbnail>(), [&](UserThumbnail& face) {
    if (frame) face.ThumbnailFrameMasterId = *frame;
    face.CharacterMasterId = LinkTo<CharacterMaster>(character);
    face.MemoryMasterId = LinkTo<MemoryMaster>(memory);
  });
  Count(call, MissionConditionTypes::SetProfileIcon);
  return Done();
}

one<BooleanResult> SetBirthday(Call& call, opt<i32> day, opt<i32> month) {
  using namespace std::chrono;
  constexpr year LeapYear{2000};  // somebody is born on February 29
  bool exists = *day > 0 && *month > 0 &&
                year_month_day(LeapYear, std::chrono::month(static_cast<unsigned>(*month)),
                               std::chrono::day(static_cast<unsigned>(*day)))
                    .ok();
  if (!exists) throw Refusal{"birthday", "誕生日の入力が不正です"};
  auto known = call.player.Only<Account>();
  bool isOther = known->BirthdayDay != day || known->BirthdayMonth != month;
  if (known->BirthdayDay && isOther) throw Refusal{"birthday", "誕生日は変更できません。"};
  call.player.Edit(known, [&](Account& account) {
    account.BirthdayDay = *day;
    account.BirthdayMonth = *month;
  });
  return Done();
}

}  // namespace

void AddAccountAnswers(Routes& routes) {
  routes.On(GetApiDataUser, [](Call& call) { return call.player.Everything(); });
  routes.On(GetApiWorlds, Worlds);
  routes.On(GetApiAccountUsers, [](Call& call, const text& code) { return ProfileOf(call, code); });
  routes.On(PostApiAccountUserProfile, EditProfile);
  routes.On(PostApiAccountUserTrophy, [](Call& call, opt<i64> trophy) {
    if (trophy) Known(call.player.With<&Trophy::TrophyMasterId>(*trophy));
    call.player.Edit(call.player.Only<User>(), [&](User& user) { user.TrophyMasterId = LinkTo<TrophyMaster>(trophy); });
    Count(call, MissionConditionTypes::SetAnyTrophy);
    return Done();
  });
  routes.On(PostApiAccountUserTrophiesViewed, [](Call& call, i64 trophy) {
    call.player.Edit(Known(call.player.With<&Trophy::TrophyMasterId>(trophy)), [](Trophy& t) { t.IsNew = false; });
    return Done();
  });
  routes.On(PostApiAccountUserFriendMemory, [](Call& call, opt<i64> memory) {
    if (memory) Known(call.player.With<&Memory::MMemoryId>(*memory));
    call.player.Edit(call.player.Only<User>(),
                     [&](User& user) { user.FriendMemoryMasterId = LinkTo<MemoryMaster>(memory); });
    return Done();
  });
  routes.On(PostApiAccountUserCharacterThumbnail,
            [](Call& call, opt<i64> frame, opt<i64> character) { return SetFace(call, frame, character, {}); });
  routes.On(PostApiAccountUserMemoryThumbnail,
            [](Call& call, opt<i64> frame, opt<i64> memory) { return SetFace(call, frame, {}, memory); });
  routes.On(PostApiAccountBirthday, SetBirthday);
}

}  // namespace standin
