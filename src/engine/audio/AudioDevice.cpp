/*
 * Holds all sounds that play or are paused in one list, and lets a Voice reach its sound by id.
 * Play adds a sound, StepSounds moves all of them on in each LateUpdate, and a sound leaves the
 * list when it is stopped, when it has ended and is no longer heard, or, as an effect, when the
 * game is paused. A Voice whose id is no longer found does nothing.
 */
#include "engine/audio/AudioDevice.h"

#include <AL/al.h>

#include "engine/audio/AudioLog.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/PlayingSound.h"
#include "engine/core/Engine.h"

namespace {
std::vector<PlayingSound> sounds;  // all that play or are paused

// Its time is right for this frame. Null if it has ended.
PlayingSound* FindSound(uint32_t id) {
  // The pointer holds only until the list changes, so it is looked up anew in each call and never
  // kept.
  const auto found = std::ranges::find(sounds, id, &PlayingSound::Id);
  if (found == sounds.end()) return nullptr;
  found->FollowClock();
  return &*found;
}

// When the player leaves the game, everything falls silent. Music waits, but effects are over.
void SilenceAll() {
  for (PlayingSound& sound : sounds) sound.Silence();
  std::erase_if(sounds, [](const PlayingSound& sound) { return sound.IsEffect() && !sound.IsPaused(); });
}

void StepSounds() {
  static bool wasGamePaused = false;
  const bool isGamePaused = Engine::Paused();
  // Only at the change to paused, not in each paused frame.
  if (isGamePaused && !wasGamePaused) SilenceAll();
  wasGamePaused = isGamePaused;
  for (PlayingSound& sound : sounds) {
    if (isGamePaused) sound.FollowClock();
    else sound.Step(sounds);
  }
  std::erase_if(sounds, [](const PlayingSound& sound) { return sound.HasEnded() && !sound.IsHeard(); });
}
Engine::Step stepSounds(ePhase::LateUpdate, &StepSounds);
}  // namespace

// ---- AudioDevice

Voice AudioDevice::Play(const Res<AudioClip>& clip, const Options& options) {
  if (!clip) return {};
  static uint32_t lastId = 0;
  // Ids begin with 1, so a default Voice, with id 0, finds nothing.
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
  const PlayingSound* sound = FindSound(id);
  return sound && !sound->IsPaused() && !sound->HasEnded();
}

bool Voice::Paused() const {
  const PlayingSound* sound = FindSound(id);
  return sound && sound->IsPaused();
}

void Voice::Stop() {
  PlayingSound* sound = FindSound(id);
  if (!sound) return;
  // Read before the sound is silenced and erased, since OnCut needs its clip and the time left.
  // Zero means it had ended by itself, and nothing was cut.
  const double secondsLeft = sound->SecondsLeft();
  if (secondsLeft > 0) AudioLog::OnCut(sound->Clip(), float(secondsLeft));
  sound->Silence();
  std::erase_if(sounds, [this](const PlayingSound& each) { return each.Id() == id; });
}

void Voice::Pause(float fadeSeconds) {
  PlayingSound* sound = FindSound(id);
  if (sound && !sound->IsPaused()) sound->Pause(fadeSeconds);
}

void Voice::Resume() {
  PlayingSound* sound = FindSound(id);
  if (!sound || !sound->IsPaused()) return;
  sound->Resume();
  sound->MakeHeard(sounds);
}

void Voice::SetVolume(float volume) {
  if (PlayingSound* sound = FindSound(id)) sound->SetVolume(volume);
}

void Voice::SetPitch(float pitch) {
  if (PlayingSound* sound = FindSound(id)) sound->SetPitch(pitch);
}

float Voice::Time() const {
  const PlayingSound* sound = FindSound(id);
  // The time is below 0 while the sound waits for its delay. Otherwise whole runs are taken off:
  // 9.5 seconds with a clip of 4 seconds give 1.5.
  if (!sound || sound->Time() < 0) return 0;
  return float(std::fmod(sound->Time(), double(sound->Clip().Length())));
}
