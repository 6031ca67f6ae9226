#include "engine/qt/drift.h"

#include "engine/drawing.h"
#include "engine/engine.h"
#include "engine/qt/engine_parts.h"

void Drift::Pass(double seconds) {
  constexpr double Pause = 1.0 / 31;  // frames of a sixtieth second are not quite equal
  waited += seconds;
  if (waited < Pause) return;
  time += waited;
  waited = 0;
  emit moved();
}

bool DriftsNow() { return EngineParts::Drifting(Engine::Main()).MovesNow(); }
