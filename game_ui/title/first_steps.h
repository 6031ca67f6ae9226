#pragma once

#include "game_ui/guide/guide.h"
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
  FirstSteps(IGameNavigator& navigator, IToastComponent& toast, IMemoryDB& db, IApiClient& api,
             IEpisodeService& episodes, IBgmService& bgm)
      : navigator(navigator), toast(toast), db(db), api(api), episodes(episodes), bgm(bgm) {}

  GuideUiViewModel Ui();

 private:
  Task<> Welcome();
  Task<bool> RegisterBirthday();
  Task<> MoveToAffection(one<Character> character);
  Task<> MoveToDetail(one<Character> character);

  IGameNavigator& navigator;
  IToastComponent& toast;
  IMemoryDB& db;
  IApiClient& api;
  IEpisodeService& episodes;
  IBgmService& bgm;
};
