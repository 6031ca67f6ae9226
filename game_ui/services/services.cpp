#include "game_ui/services/services.h"

#include "base/container.h"

void RegisterServices(Scope& root) {
  // Services that others need while they are made come first; the order of each group is that of the alphabet.
  (void)root;
}
