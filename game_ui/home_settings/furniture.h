#pragma once

#include <string>
#include <vector>

#include "game_ui/home_settings/room.h"
#include "game_ui/icons/icon_args.h"

class IMemoryDB;

enum class FurnitureLists { Students, Backgrounds, Memories, Animations, ExtraSkills };

/// Something with which a room can be furnished.
struct Furniture {
  i64 Id{};
  IconArgs Icon;
  bool IsOwned = false;
  opt<i32> UnlockPrice{};          // in gems
  i64 CostumeCharacterMasterId{};  // the style in which a student comes when the player lacks her first one
  std::string Price{};
  FIELDS(Icon, Price)
};

/// Owned things first. Backgrounds are all there, the others only with `showsUnowned`.
std::vector<Furniture> FurnitureFor(const Room& room, FurnitureLists list, bool showsUnowned, const IMemoryDB& db);
/// How such pictures come into a room.
HomeBackgroundTypes PictureTypeOf(FurnitureLists list);

IconArgs IconOf(const Room& room, const IMemoryDB& db);
/// Her face, in what she wears there.
IconArgs IconOf(const RoomStudent& student);
