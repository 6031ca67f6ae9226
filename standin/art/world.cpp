#include "standin/art/families.h"

namespace art {

Catalog WholeWorld() {
  Catalog world;
  AddMarks(world);
  AddFrames(world);
  AddPlain(world);
  return world;
}

}  // namespace art
