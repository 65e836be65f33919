#include "engine/audio/PlayingSound.h"

#include <AL/al.h>

#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundUnpacker.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"

static constexpr double JUST_BEGUN = 0.05;  // seconds

PlayingSound::PlayingSound(uint32_t id, const Res<AudioClip>& clip, const AudioDevice::Options& options)
    : id(id), clip(clip), options(options), time(-double(options.delay)), timeSet(Clock::RealTime()) {}

// While the game is paused music waits. Effects run on, else all that have begun meanwhile would burst out at once
// afterwards.
void PlayingSound::FollowClock() {
  const double now = Clock::RealTime();
  const bool standsStill = isPaused || (Engine::Paused() && !IsEffect());
  const bool isWaiting = time < 0;  // Its delay doesn't depend on its pitch.
  if (!standsStill) time += (now - timeSet) * (isWaiting ? 1 : double(options.pitch));
  timeSet = now;
}

void PlayingSound::Step(const std::vector<PlayingSound>& all) {
  FollowClock();
  Fade();
  if (!HasEnded()) MakeHeard(all);
  else if (!IsHeardToItsEnd()) Silence();
}

// ---- Pauses

void PlayingSound::Pause(float fadeSecondsOfPause) {
  isPaused = true;
  fadeSeconds = fadeSecondsOfPause;
}

void PlayingSound::Resume() {
  isPaused = false;
  fadeSeconds = Voice::FADE_SECONDS;
  const bool isInMiddle = time > 0;
  if (!IsHeard()) fadeLevel = isInMiddle ? 0 : 1;  // In the middle of a clip it begins softly.
}

void PlayingSound::Fade() {
  const bool isUsual = !isPaused && fadeLevel == 1;
  if (!IsHeard() || isUsual) return;
  if (isPaused && fadeLevel == 0) return Silence();
  const float step = Clock::RealDeltaTime() / fadeSeconds;
  fadeLevel = Clamp01(fadeLevel + (isPaused ? -step : step));
  alSourcef(source, AL_GAIN, Gain());
}

// ---- Loudness

float PlayingSound::Gain() const {
  constexpr float HEADROOM = 0.8f;
  return options.volume * share * fadeLevel * HEADROOM;
}

// Of several effects at once each later one is softer, so that a burst of them stays clear and below full loudness. Most
// effects fade soon after their beginning, so older ones hardly count. Music doesn't count: effects are heard above it.
float PlayingSound::ShareBeside(const std::vector<PlayingSound>& all) const {
  constexpr double FADING_SECONDS = 0.12;
  constexpr float WEIGHT = 0.6f;
  if (!IsEffect()) return 1;
  float others = 0;
  for (const PlayingSound& each : all) {
    const float volume = each.options.volume;
    if (each.IsHeard() && each.IsEffect()) others += volume * volume * float(std::exp(-each.time / FADING_SECONDS));
  }
  return 1 / std::sqrt(1 + WEIGHT * others);
}

void PlayingSound::SetVolume(float volume) {
  options.volume = volume;
  if (IsHeard()) alSourcef(source, AL_GAIN, Gain());
}

void PlayingSound::SetPitch(float pitch) {
  options.pitch = pitch;
  if (IsHeard()) alSourcef(source, AL_PITCH, pitch);
}

// ---- The mixer

// 0 if the mixer has no more places.
static ALuint MakeSource() {
  ALuint source = 0;
  alGetError();  // forgets earlier errors
  alGenSources(1, &source);
  return alGetError() == AL_NO_ERROR ? source : 0;
}

void PlayingSound::MakeHeard(const std::vector<PlayingSound>& all) {
  const bool isDue = !isPaused && !Engine::Paused() && time >= 0;
  if (IsHeard() || !isDue || !AudioOutput::Open()) return;
  const ALuint buffer = clip->IsShort() ? clip->BufferId() : 0;
  const bool isStillPacked = clip->IsShort() && buffer == 0;
  if (isStillPacked) return;
  if (time < JUST_BEGUN) share = ShareBeside(all);
  source = MakeSource();
  if (IsHeard()) PlayInMixer(buffer);
}

// Long clips have no buffer: they are unpacked while they play.
void PlayingSound::PlayInMixer(uint32_t buffer) {
  alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcef(source, AL_GAIN, Gain());
  alSourcef(source, AL_PITCH, options.pitch);
  double start = std::fmod(time, double(clip->Length()));
  if (start < JUST_BEGUN) start = 0;  // The moments that unpacking takes don't cut the beginning off.
  if (buffer == 0) return AudioOutput::Unpacker().Stream(source, clip.Shared(), options.loop, start);
  alSourcei(source, AL_BUFFER, ALint(buffer));
  alSourcei(source, AL_LOOPING, options.loop);
  if (start > 0) alSourcef(source, AL_SEC_OFFSET, float(start));
  alSourcePlay(source);
}

void PlayingSound::Silence() {
  if (!IsHeard() || !AudioOutput::IsOpen()) return;
  AudioOutput::Unpacker().StopStream(source);
  alSourceStop(source);
  alSourcei(source, AL_BUFFER, 0);
  alDeleteSources(1, &source);
  source = 0;
}

// The mixer is a little behind the clock: a sound that has ended may still be heard to its end.
bool PlayingSound::IsHeardToItsEnd() const {
  constexpr double MOST_DELAY = 0.5;  // seconds
  ALint state = 0;
  if (IsHeard() && AudioOutput::IsOpen()) alGetSourcei(source, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING && time < double(clip->Length()) + MOST_DELAY;
}
