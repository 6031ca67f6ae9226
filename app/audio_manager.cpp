#include "app/audio_manager.h"

#include <algorithm>
#include <cmath>

#include "base/ask_again.h"
#include "base/log.h"
#include "engine/scenes.h"

namespace {

constexpr std::int64_t CountingRate = 44'100;  // of all stored positions
constexpr double CrossfadeSeconds = 0.5;

std::int64_t ToClip(const SoundClip& clip, std::int64_t samples) { return samples * clip.Rate / CountingRate; }
std::int64_t FromClip(const SoundClip& clip, std::int64_t frames) { return frames * CountingRate / clip.Rate; }

std::optional<std::int64_t> ToClip(const SoundClip& clip, std::optional<std::int64_t> samples) {
  return samples ? std::optional(ToClip(clip, *samples)) : std::nullopt;
}

}  // namespace

float PercentageToDecibel(int percentage) {
  if (percentage < 0) return -80;
  if (percentage > 100) return 0;
  return 80 * std::pow(static_cast<float>(percentage) * 0.01f, 0.125f) - 80;
}

AudioManager::AudioManager(IAddressablesAssetProvider& assets, ILocalSettingsManager& settings) : assets(assets) {
  auto add = [](Channels& channels, int count, SoundGroup group, bool loops) {
    for (int i = 0; i < count; ++i) {
      channels.push_back(std::make_unique<Channel>(group));
      channels.back()->Source.SetLoop(loops);
    }
  };
  add(music, 2, SoundGroup::Bgm, true);
  add(voices, 5, SoundGroup::Voice, false);
  add(backgroundVoices, 1, SoundGroup::BackgroundVoice, true);
  add(effects, 5, SoundGroup::Se, false);

  auto& sound = settings.Load()->Sound;
  SetVoiceChannelVolume(sound.EnableVoice() ? sound.VoiceVolume : 0);
  SetBackgroundVoiceChannelVolume(sound.EnableVoice() ? sound.VoiceVolume : 0);
  SetBgmChannelVolume(sound.EnableBgm() ? sound.BgmVolume : 0);
  SetSeChannelVolume(sound.EnableSe() ? sound.SeVolume : 0);

  disposables += Loop::Main().Every(Phase::Update, [this] { MeasureVoices(); });
  Sound::Cues().Subscribe(disposables, [this](std::string name) { return PlaySe(AcquireSoundEffectKey(name)); });
  Scenes::WillUnload().Subscribe(disposables, [this](const Scene&) { clips.Age(); });
}

void AudioManager::Dispose() {
  disposables.Dispose();
  lostMusic.Stop();
  for (auto* channels : {&music, &effects, &voices}) {
    for (auto& channel : *channels) channel->Stop();
  }
}

Task<SoundClipPtr> AudioManager::Load(std::string key) {
  co_return co_await clips.Get(std::move(key), [this](this auto, std::string name) -> Task<SoundClipPtr> {
    auto bytes = co_await assets.Load(name);
    if (!bytes) {
      Log::Warning(bytes.error());
      co_return nullptr;
    }
    co_return co_await OpenSound(name, std::move(*bytes));
  });
}

void AudioManager::Channel::Play(SoundClipPtr clip) {
  Fade.Kill();
  Source.SetClip(std::move(clip));
  Source.SetVolume(1);
  Source.Play();
  StartedIn = Loop::Main().FrameCount();
}

void AudioManager::Channel::Stop() {
  ++Request;
  Fade.Kill();
  Source.SetVolume(0);
  Source.Stop();
}

void AudioManager::Channel::Hush() {
  Stop();
  IsSampled = false;
  Loudness.Set(0);
}

void AudioManager::Channel::FadeTo(double volume, bool thenStops) {
  auto fade = Tween(Source.Volume(), volume, CrossfadeSeconds, [this](double now) { Source.SetVolume(now); });
  if (thenStops) fade.OnComplete([this] { Source.Stop(); });
  Fade = std::move(fade);
}

// ---- Music and effects

Task<> AudioManager::PlayBgm(BgmArgs args) {
  int request = ++musicRequest;
  auto key = AcquireBgmKey(args.AssetId);
  (void)co_await assets.Fetch({key}, {});  // music gives way to what is seen
  if (request != musicRequest) co_return;
  auto clip = co_await Load(key);
  if (request != musicRequest) co_return;  // newer music has been asked for meanwhile
  if (!clip && assets.Exists(key)) lostMusic.Run([&] { return AwaitLostMusic(args, key); }).Forget();

  auto& old = *music[activeMusic];
  if (clip && old.Source.IsPlaying() && old.Source.Clip() == clip) co_return;

  activeMusic = 1 - activeMusic;
  auto& next = *music[activeMusic];
  if (old.Source.IsPlaying()) old.FadeTo(0, true);
  else old.Stop();  // one that was paused would come back with `ResumeBgm`
  next.Stop();
  next.Source.SetClip(clip);
  if (!clip) co_return;
  next.Source.SetLoopPoints(ToClip(*clip, args.LoopStartSampleCounts), ToClip(*clip, args.LoopEndSampleCounts));
  next.Source.Play();
  if (isMusicPaused) next.Source.Pause();
  if (args.StartSampleCounts) next.Source.SetPosition(ToClip(*clip, *args.StartSampleCounts));
  next.FadeTo(1, false);
}

/// Music that was lost on its way begins when the connection is back, unless other music has been asked for.
Task<> AudioManager::AwaitLostMusic(BgmArgs args, std::string key) {
  int request = musicRequest;
  co_await AskAgainUntil(
      [&](this auto) -> Task<bool> { co_return request != musicRequest || co_await Load(key) != nullptr; });
  if (request == musicRequest) co_await PlayBgm(std::move(args));
}

void AudioManager::StopBgm() {
  ++musicRequest;
  for (auto& channel : music) channel->Stop();
}
void AudioManager::PauseBgm() {
  isMusicPaused = true;
  for (auto& channel : music) channel->Source.Pause();
}
void AudioManager::ResumeBgm() {
  isMusicPaused = false;
  for (auto& channel : music) channel->Source.Resume();
}

std::optional<std::int64_t> AudioManager::GetCurrentBgmTimeSamples(bool correctFrequency) const {
  auto& source = music[activeMusic]->Source;
  if (!source.IsPlaying()) return std::nullopt;
  return correctFrequency ? FromClip(*source.Clip(), source.Position()) : source.Position();
}

/// What a press sounds like is no use when it comes late: the player has pressed something else by then. After a freeze
/// many presses come at once, and are heard as one.
Task<> AudioManager::PlaySe(std::string key) {
  constexpr double Late = 0.3;
  bool isOfInterface = key.starts_with(AcquireSoundEffectKey.Prefix);
  auto now = [] { return Loop::Main().Time(TimeKind::Unscaled); };
  double asked = now();
  auto clip = co_await Load(std::move(key));
  if (!clip || (isOfInterface && now() - asked > Late)) co_return;
  auto startsNow = [&](auto& channel) {
    return channel->StartedIn == Loop::Main().FrameCount() && channel->Source.Clip() == clip;
  };
  if (isOfInterface && std::ranges::any_of(effects, startsNow)) co_return;
  effects[nextEffect++ % effects.size()]->Play(clip);  // strictly in turn, busy or not
}

Task<> AudioManager::StopSe(std::string key) {
  auto clip = co_await Load(std::move(key));
  auto found = std::ranges::find_if(effects, [&](auto& channel) { return clip && channel->Source.Clip() == clip; });
  if (found != effects.end()) (*found)->Source.Stop();
}

void AudioManager::StopSe() {
  for (auto& channel : effects) channel->Source.Stop();
}

// ---- Voices

Task<AudioManager::Channel*> AudioManager::StartVoice(std::string key, Channel& channel, StopToken stop) {
  int request = ++channel.Request;
  auto clip = co_await Load(std::move(key));
  if (request != channel.Request) co_return nullptr;
  if (stop.stop_requested()) clip = nullptr;
  if (clip) {
    channel.Play(clip);
  } else {
    channel.Source.SetClip(nullptr);
  }
  co_return &channel;
}

Task<AudioManager::Channel*> AudioManager::StartVoiceAlone(std::string key, StopToken stop) {
  auto& next = NextVoice();
  for (auto& other : voices) {
    if (!other->Source.IsPlaying()) ++other->Request;  // one that is still on its way comes too late
  }
  auto* channel = co_await StartVoice(std::move(key), next, std::move(stop));
  for (auto& other : voices) {
    if (channel && other.get() != channel) other->Hush();
  }
  co_return channel;
}

Task<> AudioManager::PlayVoice(std::string key, StopToken stop) {
  co_await AwaitVoice(co_await StartVoiceAlone(std::move(key), stop), stop);
}
Task<> AudioManager::PlayVoiceAmongOthers(std::string key) {
  co_await AwaitVoice(co_await StartVoice(std::move(key), NextVoice(), {}), {});
}

Task<> AudioManager::AwaitVoice(Channel* channel, StopToken stop) {
  if (!channel) co_return;
  int request = channel->Request;
  try {
    co_await EndWaitOn(stop, WaitWhilePlaying(&channel->Source));
  } catch (const Cancelled&) {
    if (request == channel->Request) channel->Source.Stop();
  }
}

Task<std::vector<SoundSource*>> AudioManager::PlayVoices(std::vector<std::string> keys) {
  StopVoice();
  if (keys.size() > voices.size()) throw Error(Error::Kinds::Argument, "at most five voices speak at once");
  std::vector<Task<Channel*>> starting;
  for (std::size_t i = 0; i < keys.size(); ++i) starting.push_back(StartVoice(keys[i], *voices[i], {}));
  std::vector<SoundSource*> sources;
  for (auto& one : starting) {
    auto* channel = co_await std::move(one);
    sources.push_back(channel ? &channel->Source : nullptr);
  }
  co_return sources;
}

SyncVoice AudioManager::Sample(Channel* channel) {
  if (!channel) return {};
  channel->Loudness.SetAndNotify(0);
  if (!channel->Source.Clip()) return {&channel->Source};
  channel->IsSampled = true;
  return {&channel->Source, &channel->Loudness, true, channel->Request};
}

Task<SyncVoice> AudioManager::StartSyncVoice(std::string key) {
  co_return Sample(co_await StartVoiceAlone(std::move(key), {}));
}

Task<std::vector<SyncVoice>> AudioManager::StartSyncVoices(std::vector<std::string> keys) {
  auto sources = co_await PlayVoices(std::move(keys));
  std::vector<SyncVoice> all;
  for (std::size_t i = 0; i < sources.size(); ++i) all.push_back(Sample(sources[i] ? voices[i].get() : nullptr));
  co_return all;
}

void AudioManager::MeasureVoices() {
  for (auto& channel : voices) {
    if (!channel->IsSampled) continue;
    float sum = 0;
    if (channel->Source.IsPlaying()) {
      for (float sample : channel->Source.LastSamples()) sum += std::abs(sample);
    }
    channel->Loudness.Set(sum / SoundSource::Window);
  }
}

void AudioManager::StopVoice() {
  for (auto& channel : voices) channel->Hush();
}

void AudioManager::StopVoice(const SyncVoice& voice) {
  for (auto& channel : voices) {
    if (&channel->Source == voice.Source && channel->Request == voice.Request) channel->Hush();
  }
}

Task<SoundSource*> AudioManager::PlayBackgroundVoice(std::string key) {
  auto& channel = *backgroundVoices.front();
  int request = ++channel.Request;
  auto clip = co_await Load(std::move(key));
  if (request != channel.Request) co_return nullptr;
  bool goesOn = channel.Source.IsPlaying() && channel.Source.Clip() == clip;
  if (clip && !goesOn) channel.Play(clip);
  co_return &channel.Source;
}

Task<> AudioManager::PlayBackgroundVoice(std::string key, StopToken stop) {
  auto* source = co_await PlayBackgroundVoice(std::move(key));
  if (!source) co_return;
  auto& channel = *backgroundVoices.front();
  std::stop_callback stopping(stop, [&channel, request = channel.Request] {
    if (request == channel.Request) channel.Source.Stop();
  });
  co_await EndWaitOn(stop, WaitWhilePlaying(source));
}

void AudioManager::StopBackgroundVoice() { backgroundVoices.front()->Stop(); }

bool AudioManager::AlreadyVoicePlaying(std::string_view assetId) const {
  return std::ranges::any_of(voices, [&](auto& channel) {
    return channel->Source.IsPlaying() && channel->Source.Clip()->Name.find(assetId) != std::string::npos;
  });
}

bool AudioManager::IsVoicePlaying() const {
  return std::ranges::any_of(voices, [](auto& channel) { return channel->Source.IsPlaying(); });
}

/// A little longer than the clip at the most, whatever the source does.
Task<> AudioManager::WaitWhilePlaying(SoundSource* source) {
  if (!source || !source->Clip()) co_return;
  double length = source->Clip()->Seconds();
  co_await Until([&] { return !source->IsPlaying(); }, length + std::clamp(length * 0.1, 0.02, 0.2));
}

// ---- Channels

void AudioManager::SetVoiceChannelVolume(int percentage) {
  Sound::SetGain(SoundGroup::Voice, PercentageToDecibel(percentage));
}
void AudioManager::SetSeChannelVolume(int percentage) {
  Sound::SetGain(SoundGroup::Se, PercentageToDecibel(percentage));
}
void AudioManager::SetBgmChannelVolume(int percentage) {  // music stays behind voices
  Sound::SetGain(SoundGroup::Bgm, PercentageToDecibel(static_cast<int>(static_cast<float>(percentage) * 0.6f)));
}
void AudioManager::SetBackgroundVoiceChannelVolume(int percentage) {
  Sound::SetGain(SoundGroup::BackgroundVoice,
                 PercentageToDecibel(static_cast<int>(static_cast<float>(percentage) * 0.24f)));
}
