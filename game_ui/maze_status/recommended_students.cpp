/*
 * Turns the students a maze favours into bonus icons: RecommendedInMaze gives the ids, and each id
 * yields one upright icon with the bonus frame, in that order.
 */
#include "game_ui/maze_status/recommended_students.h"

#include "api/records/character.h"
#include "api/store/memory_db.h"
#include "game_ui/services/maze_progress.h"

BonusCharacterArgs RecommendedStudents(const IMemoryDB& db, i64 maze, Instant now) {
  BonusCharacterArgs favoured{.MazeMasterId = maze};
  for (auto id : RecommendedInMaze(db, maze, now)) {
    ref<CharacterMaster> master = id;
    // Ownership is a search by master id among the player's characters. It decides the sash only,
    // so a student the player lacks still gets an icon.
    bool isOwn = bool(db.Characters.First([&](auto& character) { return character.CharacterMasterId == id; }));
    favoured.CharacterIcons.push_back(
        {.Id = id,
         .MainArgs =
             IconCharacterArgs{.MasterId = id,
                               .TasukiType = isOwn ? IconPartTasukiTypes::Possession : IconPartTasukiTypes::None,
                               .FrameShapeType = IconFrameShapeTypes::VerticalRectangle,
                               .AssetId = master->AssetId,
                               .FrameAssetId = EnumToAssetId::From(PartyFrameTypes::Bonus)}});
  }
  return favoured;
}
