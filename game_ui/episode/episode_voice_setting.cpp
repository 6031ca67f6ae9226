#include <algorithm>
#include <set>

#include "api/records/story.h"
#include "api/store/memory_db.h"
#include "app/local_settings.h"
#include "assets/downloader.h"
#include "base/log.h"
#include "base/text_format.h"
#include "game_ui/episode/episode.h"
#include "game_ui/kit/modal_controller.h"
#include "game_ui/scenario/frames/scenario_configuration.h"
#include "game_ui/services/episode_service.h"
#include "ui_framework/views.h"

namespace {

struct VoiceSettingModel {
  std::string Size, Trouble;  // of what is missing
  bool IsReady = false;       // the voices can be had
  float Share = -1;           // of what is being downloaded
  FIELDS(Size, Trouble, IsReady, Share)
};

/// With voices, or without? Those that are missing are fetched before the story begins.
class EpisodeVoiceSettingController : public ModalController<bool> {
 public:
  EpisodeVoiceSettingController(IMemoryDB& db, IEpisodeService& episodes, ILocalSettingsManager& settings,
                                IAddressablesAssetProvider& assets)
      : db(db), episodes(episodes), settings(settings), downloader(MakeKept<AddressablesDownloader>(assets)) {
    downloader->OnDownloadProgress.Subscribe(disposables, [this](const RemoteAssetLoadProgress& now) {
      Model.Update([&](auto& model) { model.Share = now.Max > 0 ? float(now.Current) / float(now.Max) : 1; });
    });
  }

  void Show(const EpisodeVoiceSettingArgs& args) {
    episode = args.EpisodeMasterId;
    DoNotShow = false;
    Model = VoiceSettingModel{};
    ShowFrame("ボイスあり");
  }
  void Begin() {
    work.Run([this] { return Measure(); }).Forget();
  }
  void SwitchDoNotShow() { DoNotShow = !*DoNotShow; }

  void Press(ModalFrameButtonTypes button) {
    using enum ModalFrameButtonTypes;
    if (button == Ok) return work.Run([this] { return TakeVoices(); }).Forget();
    work.Stop();
    if (button == CustomSecond) Decide(false);
    else Close(false);
  }

  Property<VoiceSettingModel> Model;
  Property<bool> DoNotShow;
  FIELDS_OF(ModalController, Model, DoNotShow)
  CHANGES(SwitchDoNotShow)

 private:
  void ShowFrame(std::string ok) {
    using Button = ModalFrameArgs::CustomButton;
    Frame = ModalFrameArgs{.LocalizationTableTitleKey = "確認",
                           .OkButton = Button{std::move(ok)},
                           .CancelButton = Button{"キャンセル"},
                           .CustomSecondButton = Button{"ボイスなし"}};
  }

  /// The keys of all scenes' voices, each once. There is no list when a script could not be had.
  Task<std::optional<std::vector<std::string>>> Voices() {
    std::set<std::string> keys;
    for (auto& scene : db.ScenesMaster.GetByEpisodeMasterId[episode]) {
      if (scene->IsAdult) continue;
      auto frames = co_await episodes.DownloadSceneFrameMasters(scene->Id);
      if (frames.empty()) co_return std::nullopt;
      for (auto& frame : frames) {
        if (std::string_view(frame->ConfigurationJson).empty()) continue;
        for (auto& voice : ScenarioConfiguration::Read(frame->ConfigurationJson).Phrase.VoiceAssetIds) {
          if (auto key = voice.empty() ? "" : episodes.ParseScenarioVoice(voice); !key.empty()) keys.insert(key);
        }
      }
    }
    co_return std::vector(keys.begin(), keys.end());
  }
  Task<> Measure() {
    Model = VoiceSettingModel{};
    missing.reset();
    auto voices = co_await Voices();
    if (!voices) co_return TellTrouble("ボイスの情報を取得できませんでした");
    missing = co_await downloader->CalculateDownloadSize(std::move(*voices));
    Model = VoiceSettingModel{.Size = GetFormattedByteSize(missing->Size), .IsReady = true};
    ShowFrame("ボイスあり");
  }
  void TellTrouble(std::string what) {
    Model = VoiceSettingModel{.Trouble = std::move(what), .IsReady = true};
    ShowFrame("もう一度試す");
  }

  Task<> TakeVoices() {
    if (!missing) co_return co_await Measure();
    bool hasRoom = downloader->GetFreeDiskSpace() >= missing->Size;  // without it they come while the player reads
    if (missing->Size > 0 && hasRoom) {
      Model = VoiceSettingModel{.Size = Model->Size, .Share = 0};
      if (!co_await downloader->Download(*missing)) {
        missing.reset();  // some of it has come
        co_return TellTrouble("ボイスをダウンロードできませんでした");
      }
    }
    Decide(true);
  }
  void Decide(bool withVoices) {
    auto all = settings.Load();
    all->Scenario.ScenarioVoiceDownload = withVoices;
    all->Scenario.DoNotShowVoiceDownload = *DoNotShow;
    settings.Save(all);
    Close(true);
  }

  IMemoryDB& db;
  IEpisodeService& episodes;
  ILocalSettingsManager& settings;
  std::shared_ptr<AddressablesDownloader> downloader;
  i64 episode{};
  std::optional<AddresssablesDownloaderViewModel> missing;
  Latest work;
};

/// A story can begin as soon as the window is there, and not before.
struct EpisodeVoiceSettingComponent : WindowComponent<EpisodeVoiceSettingController, EpisodeVoiceSettingArgs> {
  Task<> ProcessOnComplete() override {
    if (!Returns()) GetController().Begin();
    co_return;
  }
};

}  // namespace

void RegisterVoiceSetting(Scope& root) {
  AddView<EpisodeVoiceSettingComponent>(root, "game_ui/episode/EpisodeVoiceSetting.qml", {.EpisodeMasterId = 101});
}
