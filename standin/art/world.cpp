#include "standin/art/families.h"

namespace art {

Catalog WholeWorld() {
  Catalog world;
  AddMarks(world);
  AddFrames(world);
  AddScenes(world);
  AddStudents(world);
  AddFigures(world);
  AddPlain(world);
  return world;
}

}  // namespace art
