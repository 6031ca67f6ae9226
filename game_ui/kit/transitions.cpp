#include "game_ui/kit/transitions.h"

#include "base/motion/moves.h"
#include "engine/templates.h"
#include "game_ui/kit/kit_parts.h"

namespace {

Task<> RunWith(StopSource& running, const std::function<Task<>(StopToken)>& work) {
  running.request_stop();
  running = StopSource();
  return work ? work(running.get_token()) : WhenAll(std::vector<Task<>>());
}

void PlaySound(Use<IAudioManager>& audio, const std::string& name) {
  if (audio && !name.empty()) audio->PlaySe(AcquireSoundEffectKey(name)).Forget();
}

}  // namespace

void CanvasGroupAlphaIn::Prepare() {
  Kill();
  Owner().SetOpacity(0);
}
Task<> CanvasGroupAlphaIn::Playback() { return (fade = FadeTo(Owner(), 1, Duration)).Await(); }
Task<> CanvasGroupAlphaOut::Playback() { return (fade = FadeTo(Owner(), 0, Duration)).Await(); }

Task<> ModalIn::Playback() {
  PlaySound(audio, SoundEffect);
  return CanvasGroupAlphaIn::Playback();
}
Task<> ModalOut::Playback() {
  PlaySound(audio, SoundEffect);
  return CanvasGroupAlphaOut::Playback();
}

void ModalBehaviorComponent::OnMade() {
  Owner().Add<ModalIn>();
  Owner().Add<ModalOut>();
}

Task<> CustomIn::Playback() { return RunWith(running, InFunc); }
Task<> CustomOut::Playback() { return RunWith(running, OutFunc); }

void RegisterTransitions() { Templates::Part<ModalBehaviorComponent>("ModalBehavior"); }
