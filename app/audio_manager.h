#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/bgm_args.h"
#include "app/local_settings.h"
#include "app/voice_types.h"
#include "assets/asset_bundles.h"
#include "assets/keys.h"
#include "assets/owned_cache.h"
#include "base/container.h"
#include "base/motion/tween.h"
#include "base/signal.h"
#include "engine/sound.h"

/// A voice that moves a mouth: its loudness follows the sound.
struct SyncVoice {
  SoundSource* Source{};
  const Property<float>* Loudness{};  // none when there is nothing to hear
  bool Started = false;
  int Request = 0;  // tells whether it is still the one that its channel plays
};

/// Music, sound effects and voices. A sound that is missing is silent; nothing fails for it.
class IAudioManager {
 public:
  virtual ~IAudioManager() = default;

  /// Cross-fades to other music; the same music just goes on.
  virtual Task<> PlayBgm(BgmArgs args) = 0;
  virtual void StopBgm() = 0;
  virtual void PauseBgm() = 0;
  virtual void ResumeBgm() = 0;
  /// Where the music is, to go on from there later; none while nothing plays.
  virtual std::optional<std::int64_t> GetCurrentBgmTimeSamples(bool correctFrequency = true) const = 0;

  virtual Task<> PlaySe(std::string key) = 0;
  virtual Task<> StopSe(std::string key) = 0;
  virtual void StopSe() = 0;

  /// Ends when the voice has ended, or when the token stops it. Who spoke before falls silent.
  virtual Task<> PlayVoice(std::string key, StopToken stop = {}) = 0;
  /// The same, but all others go on: in battle.
  virtual Task<> PlayVoiceAmongOthers(std::string key) = 0;
  /// Up to five voices at once, in place of all others. None for those that others have replaced meanwhile.
  virtual Task<std::vector<SoundSource*>> PlayVoices(std::vector<std::string> keys) = 0;
  virtual Task<SyncVoice> StartSyncVoice(std::string key) = 0;
  virtual Task<std::vector<SyncVoice>> StartSyncVoices(std::vector<std::string> keys) = 0;
  virtual void StopVoice() = 0;
  /// Ends this one alone, and nobody who speaks in its place by now.
  virtual void StopVoice(const SyncVoice& voice) = 0;
  virtual Task<SoundSource*> PlayBackgroundVoice(std::string key) = 0;
  virtual Task<> PlayBackgroundVoice(std::string key, StopToken stop) = 0;
  virtual void StopBackgroundVoice() = 0;
  virtual bool AlreadyVoicePlaying(std::string_view assetId) const = 0;
  virtual bool IsVoicePlaying() const = 0;
  virtual Task<> WaitWhilePlaying(SoundSource* source) = 0;

  /// From 0 to 100.
  virtual void SetVoiceChannelVolume(int percentage) = 0;
  virtual void SetBgmChannelVolume(int percentage) = 0;
  virtual void SetSeChannelVolume(int percentage) = 0;
  virtual void SetBackgroundVoiceChannelVolume(int percentage) = 0;

  Task<> PlayCharacterVoice(std::string_view character, CharacterSystemVoiceTypes type, StopToken stop = {}) {
    return PlayVoice(AcquireCharacterSystemVoiceKey(character, name_of(type)), std::move(stop));
  }
  Task<> PlayCharacterVoice(std::string_view character, CharacterMiscellaneousVoiceTypes type, StopToken stop = {}) {
    return PlayVoice(AcquireCharacterMiscellaneousVoiceKey(character, name_of(type)), std::move(stop));
  }
  Task<> PlayCharacterVoice(std::string_view character, CharacterBattleVoiceTypes type, StopToken stop = {}) {
    return PlayVoice(AcquireCharacterBattleVoiceKey(character.empty() ? "TestVoice" : character, name_of(type)),
                     std::move(stop));
  }
};

/// The channels' gain in decibels, from -80 to 0.
float PercentageToDecibel(int percentage);

class AudioManager : public Kept, public IAudioManager, public IDisposable {
 public:
  using Exposes = Interfaces<IAudioManager>;

  AudioManager(IAddressablesAssetProvider& assets, ILocalSettingsManager& settings);
  void Dispose() override;

  Task<> PlayBgm(BgmArgs args) override;
  void StopBgm() override;
  void PauseBgm() override;
  void ResumeBgm() override;
  std::optional<std::int64_t> GetCurrentBgmTimeSamples(bool correctFrequency) const override;
  Task<> PlaySe(std::string key) override;
  Task<> StopSe(std::string key) override;
  void StopSe() override;
  Task<> PlayVoice(std::string key, StopToken stop) override;
  Task<> PlayVoiceAmongOthers(std::string key) override;
  Task<std::vector<SoundSource*>> PlayVoices(std::vector<std::string> keys) override;
  Task<SyncVoice> StartSyncVoice(std::string key) override;
  Task<std::vector<SyncVoice>> StartSyncVoices(std::vector<std::string> keys) override;
  void StopVoice() override;
  void StopVoice(const SyncVoice& voice) override;
  Task<SoundSource*> PlayBackgroundVoice(std::string key) override;
  Task<> PlayBackgroundVoice(std::string key, StopToken stop) override;
  void StopBackgroundVoice() override;
  bool AlreadyVoicePlaying(std::string_view assetId) const override;
  bool IsVoicePlaying() const override;
  Task<> WaitWhilePlaying(SoundSource* source) override;
  void SetVoiceChannelVolume(int percentage) override;
  void SetBgmChannelVolume(int percentage) override;
  void SetSeChannelVolume(int percentage) override;
  void SetBackgroundVoiceChannelVolume(int percentage) override;

 private:
  struct Channel {
    explicit Channel(SoundGroup group) : Source(group) {}
    SoundSource Source;
    TweenSlot Fade;
    Property<float> Loudness{0};
    bool IsSampled = false;
    int Request = 0;              // grows with everything that it is asked for: only the newest counts
    std::int64_t StartedIn = -1;  // the number of the frame

    void Play(SoundClipPtr clip);
    void Stop();
    void Hush();  // and its mouth closes
    void FadeTo(double volume, bool thenStops);
  };
  using Channels = std::vector<std::unique_ptr<Channel>>;

  Task<SoundClipPtr> Load(std::string key);
  Task<> AwaitLostMusic(BgmArgs args, std::string key);
  /// None when the channel has been asked for something newer meanwhile.
  Task<Channel*> StartVoice(std::string key, Channel& channel, StopToken stop);
  Channel& NextVoice() { return *voices[nextVoice++ % voices.size()]; }
  /// In place of everybody who speaks, or is about to.
  Task<Channel*> StartVoiceAlone(std::string key, StopToken stop);
  Task<> AwaitVoice(Channel* channel, StopToken stop);
  SyncVoice Sample(Channel* channel);
  void MeasureVoices();

  IAddressablesAssetProvider& assets;
  OwnedCache<SoundClip> clips;
  Channels music, effects, voices, backgroundVoices;
  std::size_t activeMusic = 0, nextEffect = 0, nextVoice = 0;
  int musicRequest = 0;
  bool isMusicPaused = false;
  Latest lostMusic;
  CompositeDisposable disposables;
};
