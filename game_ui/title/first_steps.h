#pragma once

#include "game_ui/tutorial_guide/guide.h"
#include "ui_framework/navigator.h"

class IApiClient;
class IBgmService;
class IEpisodeService;
class IMemoryDB;
class IToastComponent;
struct Character;

/// What the guide for new players calls while the title is shown: it asks for their birthday, and leads them from one
/// part of the prologue to the next.
class FirstSteps : public Kept {
 public:
  GuideUiViewModel Ui();

 private:
  Task<> Welcome();
  Task<bool> RegisterBirthday();
  Task<bool> MoveToAffection(one<Character> character);
  Task<bool> MoveToDetail(one<Character> character);

  IGameNavigator& navigator = Given();
  IToastComponent& toast = Given();
  IMemoryDB& db = Given();
  IApiClient& api = Given();
  IEpisodeService& episodes = Given();
  IBgmService& bgm = Given();
};
