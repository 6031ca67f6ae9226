#pragma once

#include "battle/directors/director.h"
#include "battle/stage/field_overseer.h"

class FlowDirector;
class IBgmService;
class IUnlockFunctionService;
class LookAhead;

/// The curtain rises: the field, the music, the first words, and then the player's controls.
class BattleStartedDirector : public Director {
 public:
  Task<> Play(one<BattleStartedEvent> event, Release release);

 private:
  Task<> StartMusic();
  Task<> PlayStartVoices(Actors players, Actors enemies);
  Task<bool> LoadMemories();
  Task<> ShowMemories();
  void HandOver();

  FlowDirector& arrivals = Given();
  FieldOverseer& field = Given();
  LookAhead& ahead = Given();
  IBgmService& music = Given();
  IUnlockFunctionService& functions = Given();
};
