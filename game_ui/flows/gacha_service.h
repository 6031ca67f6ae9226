#pragma once

#include "game_ui/gacha_draw/bio.h"

class IItemService;
class IMemoryDB;
class ISpineAssetProvider;
struct ReceivedThing;

class IGachaService {
 public:
  virtual ~IGachaService() = default;
  /// How a student whom the player has received is introduced; nothing for other things. A gacha also introduces those
  /// whom the player had already, and who came as style cards. `preload` begins to load her figures.
  virtual Task<std::optional<GachaBioResult>> GenerateBio(one<ReceivedThing> receivedThing,
                                                          GachaBackground reactiveBackground,
                                                          bool generateIfLimitBreakItem, bool preload) = 0;
};

class GachaService : public Kept, public IGachaService {
 public:
  using Exposes = Interfaces<IGachaService>;
  Task<std::optional<GachaBioResult>> GenerateBio(one<ReceivedThing> receivedThing, GachaBackground reactiveBackground,
                                                  bool generateIfLimitBreakItem, bool preload) override;

 private:
  IMemoryDB& db = Given();
  IItemService& items = Given();
  ISpineAssetProvider& figures = Given();
};
