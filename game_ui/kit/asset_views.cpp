/*
 * Gives six component classes the names that templates use for them. Two names differ from their
 * class: `Figure` stands for FigureView and `Effect` for VfxHandler.
 */
#include "assets/effects/vfx_handler.h"
#include "assets/figures/figure_view.h"
#include "assets/ui_utilities.h"
#include "engine/templates.h"
#include "game_ui/kit/curtain.h"
#include "game_ui/kit/kit.h"
#include "game_ui/kit/navigator_character.h"

void RegisterAssetViews() {
  Templates::Part<FigureView>("Figure");
  Templates::Part<VfxHandler>("Effect");
  Templates::Part<FillGauge>("FillGauge");
  Templates::Part<TextCarousel>("TextCarousel");
  Templates::Part<Curtain>("Curtain");
  Templates::Part<NavigatorCharacter>("NavigatorCharacter");
}
