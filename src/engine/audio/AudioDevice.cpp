#include "engine/audio/AudioDevice.h"

#include <AL/al.h>

#include "engine/audio/AudioLog.h"
#include "engine/audio/AudioMix.h"
#include "engine/audio/AudioOutput.h"
#include "engine/audio/SoundUnpacker.h"
#include "engine/core/Clock.h"
#include "engine/core/Engine.h"

namespace {
constexpr double JUST_BEGUN = 0.05;  // seconds

// A voice. It runs by the clock; `source` is its place in the mixer, as long as it is heard.
struct Sound {
  uint32_t id;
  Res<AudioClip> clip;
  AudioDevice::Options options;
  double time;          // how far it has come, in seconds of the clip; below 0 while it waits for its delay
  double timeSet;       // when `time` was right, by Clock::RealTime
  bool isPaused = false;
  ALuint source = 0;    // 0: it isn't heard
  float share = 1;      // how loud it may be beside others that began before it
  float fadeLevel = 1;  // goes to 0 when it is paused, and back to 1
  float fadeSeconds = Voice::FADE_SECONDS;

  double Length() const { return double(clip->Length()); }
  bool IsEffect() const { return !options.loop && clip->IsShort(); }
  bool HasEnded() const { return !options.loop && time >= Length(); }
  float Gain() const {
    constexpr float HEADROOM = 0.8f;
    return options.volume * share * fadeLevel * HEADROOM;
  }
  void BringUpToDate();
};
std::vector<Sound> sounds;
bool isGamePaused = false;  // Nobody hears anything then.

void Sound::BringUpToDate() {
  const double now = Clock::RealTime();
  const bool isWaiting = time < 0;  // Its delay doesn't depend on its pitch.
  if (!isPaused) time += (now - timeSet) * (isWaiting ? 1 : double(options.pitch));
  timeSet = now;
}

Sound* FindSound(uint32_t id) {
  for (Sound& sound : sounds)
    if (sound.id == id) return &sound;
  return nullptr;
}

// ---- The mixer

// Takes a sound from the mixer. It runs on unheard.
void Silence(Sound& sound) {
  if (!sound.source || !AudioOutput::IsOpen()) return;
  AudioOutput::Unpacker().StopStream(sound.source);
  alSourceStop(sound.source);
  alSourcei(sound.source, AL_BUFFER, 0);
  alDeleteSources(1, &sound.source);
  sound.source = 0;
}

// Of several effects at once each later one is softer, so that a burst of them stays clear and below full loudness. Most effects
// fade soon after their beginning, so older ones hardly count. Music doesn't count: effects are heard above it.
float ShareBeside(const Sound& newcomer) {
  constexpr double FADING_SECONDS = 0.12;
  constexpr float WEIGHT = 0.6f;
  if (!newcomer.IsEffect()) return 1;
  float others = 0;
  for (const Sound& each : sounds) {
    const float volume = each.options.volume;
    if (each.source && each.IsEffect()) others += volume * volume * float(std::exp(-each.time / FADING_SECONDS));
  }
  return 1 / std::sqrt(1 + WEIGHT * others);
}

// 0 if the mixer has no more places.
ALuint MakeSource() {
  ALuint source = 0;
  alGetError();  // forgets earlier errors
  alGenSources(1, &source);
  return alGetError() == AL_NO_ERROR ? source : 0;
}

// The buffer of a short clip; 0 until it is unpacked, which begins with the first call.
ALuint BufferOf(const Res<AudioClip>& clip) {
  if (clip->MarkForUnpacking()) AudioOutput::Unpacker().Unpack(clip.Shared());
  return clip->Buffer();
}

// Gives a sound its place in the mixer as soon as its delay is over and its clip is unpacked.
void MakeHeard(Sound& sound) {
  const bool isDue = !sound.isPaused && !isGamePaused && sound.time >= 0;
  if (sound.source || !isDue || !AudioOutput::Open()) return;
  const bool isShort = sound.clip->IsShort();
  const ALuint buffer = isShort ? BufferOf(sound.clip) : 0;
  if (isShort && !buffer) return;
  if (sound.time < JUST_BEGUN) sound.share = ShareBeside(sound);
  sound.source = MakeSource();
  if (!sound.source) return;

  alSourcei(sound.source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcef(sound.source, AL_GAIN, sound.Gain());
  alSourcef(sound.source, AL_PITCH, sound.options.pitch);
  double start = std::fmod(sound.time, sound.Length());
  if (start < JUST_BEGUN) start = 0;  // The moments that unpacking takes don't cut the beginning off.
  if (!isShort) return AudioOutput::Unpacker().Stream(sound.source, sound.clip.Shared(), sound.options.loop, start);
  alSourcei(sound.source, AL_BUFFER, ALint(buffer));
  alSourcei(sound.source, AL_LOOPING, sound.options.loop);
  if (start > 0) alSourcef(sound.source, AL_SEC_OFFSET, float(start));
  alSourcePlay(sound.source);
}

// The mixer is a little behind the clock: a sound that has ended may still be heard to its end.
bool IsStillHeard(const Sound& sound) {
  constexpr double MOST_DELAY = 0.5;  // seconds
  ALint state = 0;
  if (sound.source && AudioOutput::IsOpen()) alGetSourcei(sound.source, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING && sound.time < sound.Length() + MOST_DELAY;
}

// ---- Each frame

void Fade(Sound& sound) {
  const bool isUsual = !sound.isPaused && sound.fadeLevel == 1;
  if (!sound.source || isUsual) return;
  if (sound.isPaused && sound.fadeLevel == 0) return Silence(sound);
  const float step = Clock::RealDeltaTime() / sound.fadeSeconds;
  sound.fadeLevel = Clamp01(sound.fadeLevel + (sound.isPaused ? -step : step));
  alSourcef(sound.source, AL_GAIN, sound.Gain());
}

// When the player leaves the game, everything falls silent. Music waits, but effects are over.
void FollowPauseOfGame() {
  if (Engine::Paused() == isGamePaused) return;
  isGamePaused = Engine::Paused();
  if (!isGamePaused) return;
  for (Sound& sound : sounds) Silence(sound);
  std::erase_if(sounds, [](const Sound& sound) { return sound.IsEffect() && !sound.isPaused; });
}

// Effects that begin while the game is paused run on unheard, else all of them would burst out at once afterwards.
void StepWhilePaused(Sound& sound) {
  if (sound.IsEffect()) sound.BringUpToDate();
  else sound.timeSet = Clock::RealTime();
}

void StepSound(Sound& sound) {
  sound.BringUpToDate();
  Fade(sound);
  if (!sound.HasEnded()) MakeHeard(sound);
  else if (!IsStillHeard(sound)) Silence(sound);
}

void StepSounds() {
  FollowPauseOfGame();
  for (Sound& sound : sounds) {
    if (isGamePaused) StepWhilePaused(sound);
    else StepSound(sound);
  }
  std::erase_if(sounds, [](const Sound& sound) { return sound.HasEnded() && !sound.source; });
}
Engine::Step stepSounds(ePhase::LateUpdate, &StepSounds);
}  // namespace

// ---- AudioDevice

Voice AudioDevice::Play(const Res<AudioClip>& clip, const Options& options) {
  if (!clip) return {};
  static uint32_t lastId = 0;
  const Voice voice(++lastId);
  sounds.push_back({.id = lastId, .clip = clip, .options = options, .time = -double(options.delay), .timeSet = Clock::RealTime()});
  MakeHeard(sounds.back());
  AudioLog::OnStart(*clip, options);
  return voice;
}

void AudioDevice::SetVolume(float volume) {
  if (AudioOutput::Open()) alListenerf(AL_GAIN, volume);
}

void AudioDevice::UseNone() { AudioOutput::SetListener(AudioOutput::eListener::Nobody); }

void AudioMix::Open() { AudioOutput::SetListener(AudioOutput::eListener::Tool); }

void AudioMix::Take(std::vector<float>& to, int pairs) {
  to.assign(size_t(pairs) * 2, 0);
  if (AudioOutput::Open()) AudioOutput::TakeMix(to, pairs);
}

// ---- Voice

bool Voice::Playing() const {
  Sound* sound = FindSound(id);
  if (!sound || sound->isPaused) return false;
  sound->BringUpToDate();
  return !sound->HasEnded();
}

bool Voice::Paused() const {
  const Sound* sound = FindSound(id);
  return sound && sound->isPaused;
}

void Voice::Stop() {
  Sound* sound = FindSound(id);
  if (!sound) return;
  sound->BringUpToDate();
  const bool isCutOff = !sound->options.loop && !sound->HasEnded();
  if (isCutOff) AudioLog::OnCut(*sound->clip, sound->clip->Length() - float(sound->time));
  Silence(*sound);
  std::erase_if(sounds, [this](const Sound& each) { return each.id == id; });
}

void Voice::Pause(float fadeSeconds) {
  Sound* sound = FindSound(id);
  if (!sound || sound->isPaused) return;
  sound->BringUpToDate();
  sound->isPaused = true;
  sound->fadeSeconds = fadeSeconds;
}

void Voice::Resume() {
  Sound* sound = FindSound(id);
  if (!sound || !sound->isPaused) return;
  sound->BringUpToDate();
  sound->isPaused = false;
  sound->fadeSeconds = FADE_SECONDS;
  const bool isSilent = !sound->source;
  if (isSilent) sound->fadeLevel = sound->time > 0 ? 0 : 1;  // In the middle of a clip it begins softly.
  MakeHeard(*sound);
}

void Voice::SetVolume(float volume) {
  Sound* sound = FindSound(id);
  if (!sound) return;
  sound->options.volume = volume;
  if (sound->source) alSourcef(sound->source, AL_GAIN, sound->Gain());
}

void Voice::SetPitch(float pitch) {
  Sound* sound = FindSound(id);
  if (!sound) return;
  sound->BringUpToDate();
  sound->options.pitch = pitch;
  if (sound->source) alSourcef(sound->source, AL_PITCH, pitch);
}

float Voice::Time() const {
  Sound* sound = FindSound(id);
  if (!sound) return 0;
  sound->BringUpToDate();
  return sound->time < 0 ? 0 : float(std::fmod(sound->time, sound->Length()));
}
