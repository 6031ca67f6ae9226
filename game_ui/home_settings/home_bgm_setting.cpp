#include <algorithm>

#include <fmt/core.h>

#include "api/connection/api_client.h"
#include "api/endpoints/home.h"
#include "api/records/home.h"
#include "api/store/memory_db.h"
#include "assets/keys.h"
#include "base/circular_data.h"
#include "game_ui/home_settings/home_settings.h"
#include "game_ui/kit/failure.h"
#include "game_ui/page/page.h"
#include "game_ui/settings/settings.h"

namespace {

struct Track {
  i64 Id{};
  std::string Picture, Title, Length;
  bool IsSelected = false, IsPlaying = false, IsSetting = false;
  FIELDS(Picture, Title, Length, IsSelected, IsPlaying, IsSetting)
};

class BgmSettingController : public PageController {
  IApiClient& api = Given();
  IAudioManager& audio = Given();

 public:
  void Show() {
    using enum HeaderFlags;
    Stand({.Background = BuiltIn(BuiltInBackgroundTypes::Lobby),
           .Header = HeaderArgs{.EnableFlags = Title | Money | Gem | Menu, .TitleText = "BGM設定"}});
    tracks.clear();
    for (auto track : db.HomeSoundtracksMaster) tracks.push_back(track);
    std::ranges::stable_sort(tracks, {}, [](auto& track) { return track->Order; });
    Play(db.HomeSoundtrackConfigurations.First()->HomeSoundtrackMasterId);
  }

  void SelectTrack(std::size_t place) {
    if (place >= tracks.size()) return;
    if (IsPlaying.Value()) Play(tracks[place]->Id);
    else Select(tracks[place]->Id);
  }
  void PlayOrStopTrack() {
    if (!IsPlaying.Value()) return Play(selected);
    IsPlaying = false;
    audio.StopBgm();
    Select(selected);
  }
  /// To the next one (1) or the one before (-1), round and round.
  void Turn(int by) {
    auto* next = Neighbour(tracks, selected, by, [](auto& track) { return track->Id; });
    if (next) SelectTrack(std::size_t(next - tracks.data()));
  }
  void SelectInitialTrack() {
    auto initial = std::ranges::find_if(tracks, [](auto& track) { return track->IsDefault; });
    SelectTrack(std::size_t(initial - tracks.begin()));
  }

  Task<> Save() {
    if (!selected) co_return toast.ThrowWarning("BGMを選択してください");
    auto saved = co_await api(PostApiHomeSoundtrackConfiguration, selected);
    Select(selected);
    if (HasFailed(toast, saved, "BGMを設定できませんでした")) co_return;
    toast.ThrowMessage("ホーム画面のBGMを設定しました");
    co_await navigator.MoveBack();
  }
  Task<> OpenSystemSetting() { return OpenSystemSettingWindow(navigator, SystemViewFlags::Sound); }

  Property<std::vector<Track>> Tracks;
  Property<Track> Selected;
  Property<bool> IsPlaying;
  FIELDS(Tracks, Selected, IsPlaying)
  ACTIONS(SelectTrack, PlayOrStopTrack, Turn, SelectInitialTrack, Save, OpenSystemSetting)

 private:
  void Play(i64 id) {
    IsPlaying = db.HomeSoundtracksMaster.Contains(id);
    if (IsPlaying.Value()) audio.PlayBgm(music.GetBgmArgs(id)).Forget();
    Select(IsPlaying.Value() ? id : 0);
  }
  void Select(i64 id) {
    selected = id;
    i64 saved = db.HomeSoundtrackConfigurations.First()->HomeSoundtrackMasterId;
    std::vector<Track> rows;
    Track chosen;
    for (auto& track : tracks) {
      rows.push_back({.Id = track->Id,
                      .Picture = AcquireTrackTextureKey(track->AssetId),
                      .Title = track->Name,
                      .Length = fmt::format("{:02}:{:02}", track->LengthSeconds / 60, track->LengthSeconds % 60),
                      .IsSelected = track->Id == id,
                      .IsPlaying = track->Id == id && IsPlaying.Value(),
                      .IsSetting = track->Id == saved});
      if (rows.back().IsSelected) chosen = rows.back();
    }
    Selected = std::move(chosen);
    Tracks = std::move(rows);
  }

  std::vector<one<HomeSoundtrackMaster>> tracks;
  i64 selected{};
};

}  // namespace

void RegisterHomeBgmSetting(Scope& root) {
  AddPage<BgmSettingController, HomeBgmSettingArgs>(root, "game_ui/home_settings/HomeBgmSetting.qml");
}
