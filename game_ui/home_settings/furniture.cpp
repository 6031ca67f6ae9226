#include "game_ui/home_settings/furniture.h"

#include <algorithm>
#include <set>

#include "api/records/all.h"
#include "api/store/memory_db.h"
#include "base/text_format.h"
#include "game_ui/costume/costume.h"
#include "game_ui/services/asset_id_service.h"

using enum HomeBackgroundTypes;

namespace {

/// A plain picture, without what usually tells about the thing.
IconArgs PlainIcon(i64 id, IconMainArgs picture) {
  return {.Id = id, .MainArgs = std::move(picture), .DisableAutoGenerateParts = true};
}
IconArgs StudentIcon(i64 id, std::string asset) {
  return PlainIcon(id, IconCharacterArgs{.CharacterRarity = CharacterRarities::R, .AssetId = std::move(asset)});
}
IconArgs BackgroundIcon(const HomeBackgroundMaster& background) {
  return PlainIcon(background.Id, IconCharacterArgs{.CharacterRarity = CharacterRarities::R,
                                                    .MultipleCharacters = true,
                                                    .BackgroundAssetId = background.AssetId});
}
IconArgs PictureIcon(HomeBackgroundTypes type, i64 id) {
  switch (type) {
    case MemoryIllustration: {
      ref<MemoryMaster> memory(id);
      return PlainIcon(id, IconMemoryArgs{.MemoryRarity = memory->Rarity, .AssetId = memory->AssetId});
    }
    case ExSkillAnimation: return PlainIcon(id, IconExtraSkillArgs{ref<CharacterMaster>(id)->AssetId});
    case ScenarioIllustration:
    case ScenarioAnimation:
      return PlainIcon(id, IconEpisodeArgs{.AssetId = ref<HomeScenarioMaster>(id)->AssetId,
                                           .EpisodeType = type == ScenarioAnimation ? IconEpisodeAssetTypes::SceneX
                                                                                    : IconEpisodeAssetTypes::StillX});
    default: return StudentIcon(id, ref<CharacterMaster>(id)->AssetId);
  }
}

class Finder {
 public:
  Finder(const Room& room, const IMemoryDB& db) : room(room), db(db) {}

  std::vector<Furniture> Students() {
    std::vector<Furniture> found;
    auto* stand = std::get_if<StudentRoom>(&room);
    for (auto master : db.CharactersMaster) {
      if (!master->IsDefaultCharacter) continue;
      auto costumes = CostumesOf(db, master->CharacterBaseMasterId);
      bool isExact = Owns(master->Id);
      auto& shown = isExact || costumes.empty() ? master : costumes.front();
      Furniture student{.Id = master->Id,
                        .Icon = StudentIcon(master->Id, StandAssetIdOf(*shown)),
                        .IsOwned = !costumes.empty(),
                        .CostumeCharacterMasterId = shown == master ? 0 : shown->Id};
      if (costumes.size() > 1) student.Icon.PartsArgs = {{.Type = IconPartTypes::Costume, .Name = "衣装"}};
      std::string place;
      for (std::size_t i = 0; stand && i < stand->Students.size(); ++i) {
        if (stand->Students[i].CharacterMasterId == master->Id) place = std::to_string(i + 1);
      }
      Mark(student, !place.empty());
      if (student.IsOwned && !place.empty()) {
        student.Icon.OverlayArgs.TextType = IconOverlayTextType::Count;
        student.Icon.OverlayArgs.Text = place;
      }
      found.push_back(std::move(student));
    }
    return found;
  }

  std::vector<Furniture> Backgrounds() {
    std::vector<Furniture> found;
    auto* stand = std::get_if<StudentRoom>(&room);
    for (auto master : db.HomeBackgroundsMaster) {
      bool isOwned = !master->UnlockGemQuantity || !db.HomeBackgrounds.Naming(master).empty();
      Furniture background{.Id = master->Id, .Icon = BackgroundIcon(*master), .IsOwned = isOwned};
      if (!isOwned) {
        background.UnlockPrice = master->UnlockGemQuantity;
        background.Price = ToUiString(*master->UnlockGemQuantity);
      }
      Mark(background, stand && stand->HomeBackgroundMasterId == master->Id);
      if (!isOwned) background.Icon.OverlayArgs.Text = "";
      found.push_back(std::move(background));
    }
    return found;
  }

  std::vector<Furniture> Memories() {
    std::vector<Furniture> found;
    for (auto master : db.MemoriesMaster) {
      found.push_back(Picture(MemoryIllustration, master->Id, !db.Memories.Naming(master).empty()));
    }
    return found;
  }

  /// Those who are drawn in motion: the rarest ones, and their skills once they have grown.
  std::vector<Furniture> InMotion(HomeBackgroundTypes type) {
    constexpr int StepsToSkill = 3;
    std::vector<Furniture> found;
    for (auto master : db.CharactersMaster) {
      if (master->DefaultRarity < CharacterRarities::Ssr) continue;
      bool isOwned = std::ranges::any_of(db.Characters.Naming(master), [&](auto& own) {
        auto steps = static_cast<int>(own->CharacterRarity) - static_cast<int>(master->DefaultRarity);
        return type == CharacterAnimation || steps >= StepsToSkill;
      });
      found.push_back(Picture(type, master->Id, isOwned));
    }
    return found;
  }

 private:
  bool Owns(i64 style) const { return !db.Characters.Naming(ref<CharacterMaster>(style)).empty(); }

  Furniture Picture(HomeBackgroundTypes type, i64 id, bool isOwned) const {
    Furniture picture{.Id = id, .Icon = PictureIcon(type, id), .IsOwned = isOwned};
    Mark(picture, room == Room(PictureRoom{type, id}));
    return picture;
  }
  static void Mark(Furniture& thing, bool isInRoom) {
    if (!thing.IsOwned) thing.Icon.OverlayArgs = {.Flags = IconOverlayFlags::GrayOut, .Text = "未所持"};
    else if (isInRoom) thing.Icon.OverlayArgs = {.Flags = IconOverlayFlags::Select};
  }

  const Room& room;
  const IMemoryDB& db;
};

}  // namespace

std::vector<Furniture> FurnitureFor(const Room& room, FurnitureLists list, bool showsUnowned, const IMemoryDB& db) {
  Finder finder(room, db);
  std::vector<Furniture> things;
  switch (list) {
    case FurnitureLists::Students: things = finder.Students(); break;
    case FurnitureLists::Backgrounds: things = finder.Backgrounds(); break;
    case FurnitureLists::Memories: things = finder.Memories(); break;
    case FurnitureLists::Animations: things = finder.InMotion(CharacterAnimation); break;
    case FurnitureLists::ExtraSkills: things = finder.InMotion(ExSkillAnimation); break;
  }
  if (!showsUnowned && list != FurnitureLists::Backgrounds) std::erase_if(things, std::not_fn(&Furniture::IsOwned));
  std::ranges::stable_partition(things, &Furniture::IsOwned);
  return things;
}

HomeBackgroundTypes PictureTypeOf(FurnitureLists list) {
  switch (list) {
    case FurnitureLists::Memories: return MemoryIllustration;
    case FurnitureLists::Animations: return CharacterAnimation;
    case FurnitureLists::ExtraSkills: return ExSkillAnimation;
    default: return CharacterStand;
  }
}

IconArgs IconOf(const RoomStudent& student) {
  ref<CharacterMaster> own(student.CharacterMasterId);
  auto worn = ref<CharacterMaster>(student.Setting.CostumeCharacterMasterId).Find();
  return StudentIcon(own, StandAssetIdOf(worn ? *worn : *own));
}

IconArgs IconOf(const Room& room, const IMemoryDB& db) {
  if (auto* picture = std::get_if<PictureRoom>(&room)) return PictureIcon(picture->Type, picture->MasterId);
  auto* stand = std::get_if<StudentRoom>(&room);
  if (!stand) return {.MainArgs = IconEmptyArgs{.EmptyType = IconEmptyTypes::Plus}};
  auto icon = BackgroundIcon(*db.HomeBackgroundsMaster[stand->HomeBackgroundMasterId]);
  auto& students = std::get<IconCharacterArgs>(icon.MainArgs);
  std::string* places[] = {&students.AssetId, &students.CharacterAssetId2};
  for (std::size_t i = 0; i < std::min(stand->Students.size(), std::size(places)); ++i) {
    *places[i] = std::get<IconCharacterArgs>(IconOf(stand->Students[i]).MainArgs).AssetId;
  }
  if (stand->Students.empty()) {
    icon.PartsArgs = {{.Type = IconPartTypes::Blip, .BlipType = IconPartBlipTypes::Caution}};
  }
  return icon;
}
