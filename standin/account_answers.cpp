#include "api/endpoints/account.h"
#include "api/endpoints/home.h"
#include "api/records/all.h"
#include "standin/answers.h"

void BeginPlayer(Call& call) {
  auto& [world, player, now] = call;
  player.Add(User{.Id = 1,
                  .Name = PlayerText("新しい先生"),
                  .PlayerRank = 1,
                  .IsTutorialCompleted = true,
                  .WorldMasterId = world.All<WorldMaster>().at(0)->Id});
  player.Add(Account{.Id = 1});
  player.Add(Currency{.Id = 1, .Money = 10'000, .FreeGem = 3'000});
  player.Add(Tutorial{.Id = 1});
  player.Add(VipRank{.Id = 1});
  player.Add(UserThumbnail{.Id = 1, .ThumbnailFrameMasterId = 1, .CharacterMasterId = 100101});
  player.Add(HomeBackgroundConfiguration{.Id = 1, .LastViewSlotNumber = 6});
  player.Add(HomeBackgroundConfigurationSlot{
      .Id = 6, .Slot = 6, .Type = HomeBackgroundTypes::MemoryIllustration, .MemoryMasterId = 10001});
}

void AddAccountAnswers(Routes& routes) {
  routes.On(GetApiDataMaster, [](Call&) -> one<MasterDataManifest> {
    return MasterDataManifest{.Uri = "package.bin", .SasToken = "", .Version = "1"};
  });
  routes.On(GetApiDataUser, [](Call& call) { return call.player.Everything(); });
}
