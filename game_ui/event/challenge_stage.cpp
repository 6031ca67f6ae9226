#include "api/connection/adjusted_time.h"
#include "api/records/character.h"
#include "api/records/event.h"
#include "api/records/party.h"
#include "api/records/quest.h"
#include "api/store/memory_db.h"
#include "assets/text_videos.h"
#include "assets/textures.h"
#include "game_ui/event/event.h"
#include "game_ui/event/event_hub.h"
#include "game_ui/icons/icon_detail_navigator.h"
#include "game_ui/kit/notices.h"
#include "game_ui/main_quest/main_quest.h"
#include "game_ui/page/new_day.h"
#include "game_ui/quest_preparation/quest_preparation.h"

namespace {

/// An event of several parts: two stories, each of which opens a challenge.
class ChallengeEventController : public EventHubController {
 public:
  void Show(const ChallengeEventArgs& args) { Arrive(args.EventGroupMasterId); }

  Task<> SelectCell(std::size_t index) {
    if (index >= Events->size()) co_return;
    auto cell = Events->at(index);
    if (cell.IsLock) co_return toast.ThrowWarning(cell.WarningText);
    if (cell.IsStoryQuest) co_await MoveTo(navigator, MainQuestArgs{.EventMasterId = cell.EventMasterId});
    else if (cell.IsChallenge) co_await MoveTo(navigator, ChallengeStageArgs{.EventMasterId = cell.EventMasterId});
  }

  Property<std::vector<ChallengeEventCell>> Events;
  FIELDS_OF(EventHubController, Events)
  ACTIONS_OF(EventHubController, SelectCell)

 private:
  Task<> Refresh() override {
    Events = rules.ChallengeEvents(eventGroup);
    co_return;
  }
  EventFace FaceOf(const EventGroupMaster& group) const override {
    auto face = EventHubController::FaceOf(group);
    auto event = rules.FirstEventOf(group.Id);
    if (!face.IsQuestClose) face.PeriodText = "イベント" + face.PeriodText;
    face.Frame = LoadEventFramePanelTexture(group.LogoFrameAssetId);
    face.Picture = SceneryKey(*event);
    return face;
  }
  const char* GuidedAt() const override {
    return rules.FirstEventOf(eventGroup)->Type == EventTypes::EventQuest ? GuidePerformanceAt::ChallengeEventQuest
                                                                          : nullptr;
  }
};

// ---- The stages of a challenge

struct ChallengeCharacter {
  std::string Name, Picture, AttributePicture;
  FIELDS(Name, Picture, AttributePicture)
};
struct ChallengeStageModel {
  std::string Name, DayTryText, PeriodText;
  bool CanTry = true;
  std::vector<ChallengeCharacter> Characters;
  FIELDS(Name, DayTryText, PeriodText, CanTry, Characters)
};

/// A challenge is fought by the event's own team, stage by stage, so many times a day.
class ChallengeStageController : public PageController {
  IIconDetailNavigator& details = Given();
  EventRules rules;

 public:
  void Show(const ChallengeStageArgs& args) {
    using enum HeaderFlags;
    event = db.EventsMaster[args.EventMasterId];
    auto group = event->EventGroupMasterId ? opt<i64>(i64(*event->EventGroupMasterId)) : opt<i64>();
    // The event's own place, also for who comes here by another way than through its hub.
    auto place = group ? rules.FirstEventOf(*group) : event;
    PageFrame frame{.Background = Scenery(SceneryKey(*place)),
                    .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu | Point,
                                         .TitleText = "チャレンジステージ",
                                         .PointMasterId = rules.PointItemOf(group),
                                         .ExchangeType = ExchangeTypes::Event}};
    if (auto own = std::string_view(event->BgmAssetId); !own.empty()) frame.Music = music.GetBgmArgsByAssetId(own);
    Stand(std::move(frame));
    Refresh();
    newDay.Follow(Showing(), [this] { Refresh(); });
  }

  Task<> SelectCell(std::size_t index) {
    if (index >= Stages->size()) co_return;
    auto stage = Stages->at(index);
    if (auto no = Refusal(stage); !no.empty()) co_return toast.ThrowWarning(no);
    auto party = db.Parties.First([](auto& party) { return party.Type == PartyTypes::Challenge; });
    if (!party) co_return toast.ThrowWarning("このステージに出撃できる部隊がありません");
    QuestPreparationArgs quest{.QuestMasterId = stage.QuestMasterId,
                               .PartyId = party->Id,
                               .HasClearParties = false,
                               .FixedLevel = stage.FixedLevel};
    if (auto alert = event->SpoilerAlertMasterId) {
      quest.Spoiler = {.SpoilerAlertMasterId = i64(*alert), .Title = "チャレンジクエスト詳細"};
    }
    co_await MoveTo(navigator, std::move(quest));
  }
  Task<> OpenReward(std::size_t stage, std::size_t icon) {
    if (stage >= Stages->size() || icon >= Stages->at(stage).Rewards.size()) co_return;
    co_await details.OpenDetailWindow(Stages->at(stage).Rewards[icon], {.JumpFrom = JumpTypes::Event});
  }

  Property<ChallengeStageModel> Model;
  Property<std::vector<ChallengeStageCell>> Stages;
  FIELDS(Model, Stages)
  ACTIONS(SelectCell, OpenReward)

 private:
  void Refresh() {
    auto progress = rules.ProgressOf(event->Id);
    Stages = rules.ChallengeStages(event->Id);
    ChallengeStageModel model{.Name = event->Name,
                              .DayTryText = progress.TriesADay
                                                ? "本日の挑戦回数：" + std::to_string(*progress.TriesLeft) + "/" +
                                                      std::to_string(*progress.TriesADay)
                                                : "無制限",
                              .PeriodText = UntilText("開催期間", event->QuestCloseDate),
                              .CanTry = progress.CanTry()};
    auto stages = rules.StagesOf(progress);
    auto quest =
        stages.empty() || !stages.front()->QuestMasterId ? opt<i64>() : opt<i64>(i64(*stages.front()->QuestMasterId));
    auto team = rules.CharactersOf(quest);
    for (auto& trial : team) {
      auto character = trial->CharacterMasterId.Find();
      auto picture = team.size() < 2 ? AcquireCharacterVerticalIllustAssetKey : AcquireCharacterSquareIllustAssetKey;
      model.Characters.push_back({.Name = character->CharacterBaseMasterId->Name,
                                  .Picture = picture(character->AssetId),
                                  .AttributePicture = AcquireAttributeTextureKey(character->Attribute)});
    }
    Model = std::move(model);
  }

  std::string Refusal(const ChallengeStageCell& stage) const {
    if (stage.IsCleared) return "クリア済みのステージです";
    if (!stage.IsUnlock) return stage.LockText + "されます";
    if (!stage.IsNew) {
      auto before = std::to_string(stage.Sequence - 1);
      return "ステージ" + std::string(before.size() < 2, '0') + before + "をクリアで解放されます";
    }
    return Model->CanTry ? "" : "挑戦回数が不足しています";
  }

  one<EventMaster> event;
  NewDay newDay;
};

}  // namespace

void RegisterChallengeEvent(Scope& root) {
  AddView<EventHubComponent<ChallengeEventController, ChallengeEventArgs>>(root, "game_ui/event/ChallengeEvent.qml",
                                                                           {.EventGroupMasterId = 3});
  AddPage<ChallengeStageController, ChallengeStageArgs>(root, "game_ui/event/ChallengeStage.qml",
                                                        {.EventMasterId = 302});
}
