/*
 * Builds the complete catalog by passing one Catalog through the Add function of each family in
 * turn. A new family needs its call here to be part of what is returned.
 */
#include "standin/art/families.h"

namespace art {

Catalog WholeWorld() {
  Catalog world;
  AddMarks(world);
  AddFrames(world);
  AddItems(world);
  AddEmblems(world);
  AddScenes(world);
  AddTitle(world);
  AddStudents(world);
  AddFigures(world);
  AddFighters(world);
  AddBattleEffects(world);
  AddBattleFields(world);
  AddBattleCameras(world);
  AddBattleTitles(world);
  AddMaps(world);
  AddSparks(world);
  AddEmotions(world);
  AddMusic(world);
  AddSoundEffects(world);
  AddVoices(world);
  AddMemories(world);
  AddBanners(world);
  AddGoods(world);
  AddPhotos(world);
  AddLessons(world);
  return world;
}

}  // namespace art
