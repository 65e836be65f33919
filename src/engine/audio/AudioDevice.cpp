#include "engine/audio/AudioDevice.h"

#include <AL/al.h>

#include "engine/audio/AudioLog.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/Sound.h"
#include "engine/core/Engine.h"

namespace {
std::vector<Sound> sounds;  // all that play or are paused

// Its time is right for this frame. Null if it has ended.
Sound* FindSound(uint32_t id) {
  const auto found = std::ranges::find(sounds, id, &Sound::Id);
  if (found == sounds.end()) return nullptr;
  found->FollowClock();
  return &*found;
}

// When the player leaves the game, everything falls silent. Music waits, but effects are over.
void SilenceAll() {
  for (Sound& sound : sounds) sound.Silence();
  std::erase_if(sounds, [](const Sound& sound) { return sound.IsEffect() && !sound.IsPaused(); });
}

void StepSounds() {
  static bool wasGamePaused = false;
  const bool isGamePaused = Engine::Paused();
  if (isGamePaused && !wasGamePaused) SilenceAll();
  wasGamePaused = isGamePaused;
  for (Sound& sound : sounds) {
    if (isGamePaused) sound.FollowClock();
    else sound.Step(sounds);
  }
  std::erase_if(sounds, [](const Sound& sound) { return sound.HasEnded() && !sound.IsHeard(); });
}
Engine::Step stepSounds(ePhase::LateUpdate, &StepSounds);
}  // namespace

// ---- AudioDevice

Voice AudioDevice::Play(const Res<AudioClip>& clip, const Options& options) {
  if (!clip) return {};
  static uint32_t lastId = 0;
  const Voice voice(++lastId);
  sounds.emplace_back(lastId, clip, options);
  sounds.back().MakeHeard(sounds);
  AudioLog::OnStart(*clip, options);
  return voice;
}

void AudioDevice::SetVolume(float volume) {
  if (AudioOutput::Open()) alListenerf(AL_GAIN, volume);
}

void AudioDevice::UseNone() { AudioOutput::SetListener(AudioOutput::eListener::Nobody); }

// ---- Voice

bool Voice::Playing() const {
  const Sound* sound = FindSound(id);
  return sound && !sound->IsPaused() && !sound->HasEnded();
}

bool Voice::Paused() const {
  const Sound* sound = FindSound(id);
  return sound && sound->IsPaused();
}

void Voice::Stop() {
  Sound* sound = FindSound(id);
  if (!sound) return;
  const double secondsLeft = sound->SecondsLeft();
  if (secondsLeft > 0) AudioLog::OnCut(sound->Clip(), float(secondsLeft));
  sound->Silence();
  std::erase_if(sounds, [this](const Sound& each) { return each.Id() == id; });
}

void Voice::Pause(float fadeSeconds) {
  Sound* sound = FindSound(id);
  if (sound && !sound->IsPaused()) sound->Pause(fadeSeconds);
}

void Voice::Resume() {
  Sound* sound = FindSound(id);
  if (!sound || !sound->IsPaused()) return;
  sound->Resume();
  sound->MakeHeard(sounds);
}

void Voice::SetVolume(float volume) {
  if (Sound* sound = FindSound(id)) sound->SetVolume(volume);
}

void Voice::SetPitch(float pitch) {
  if (Sound* sound = FindSound(id)) sound->SetPitch(pitch);
}

float Voice::Time() const {
  const Sound* sound = FindSound(id);
  if (!sound || sound->Time() < 0) return 0;
  return float(std::fmod(sound->Time(), double(sound->Clip().Length())));
}
