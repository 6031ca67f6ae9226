#include "assets/effects/vfx_handler.h"
#include "assets/figures/figure_view.h"
#include "engine/templates.h"
#include "game_ui/kit/kit.h"

void RegisterAssetViews() {
  Templates::Part<FigureView>("Figure");
  Templates::Part<VfxHandler>("Effect");
}
