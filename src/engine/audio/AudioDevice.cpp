#include "engine/audio/AudioDevice.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

struct VoiceAccess {
  static Voice Make(uint32_t id) {
    Voice voice;
    voice.id = id;
    return voice;
  }
};

namespace {
struct Sound {
  uint32_t id;
  Res<AudioClip> clip;
  float volume, pitch;
  bool loop;
  bool paused = false;
  double time;         // into the clip; below 0 while it is delayed
  double updated;      // when `time` was right
  ALuint source = 0;
};
std::vector<Sound> sounds;
uint32_t nextId = 1;
bool wanted = true, opened = false, suspended = false;
ALCdevice* device = nullptr;
ALCcontext* context = nullptr;

bool Open() {
  if (opened || !wanted) return context != nullptr;
  opened = true;
  device = alcOpenDevice(nullptr);
  context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (context) alcMakeContextCurrent(context);
  else Log::Info("no sound device: the game plays silently");
  return context != nullptr;
}

Sound* Find(uint32_t id) {
  for (Sound& sound : sounds)
    if (sound.id == id) return &sound;
  return nullptr;
}

void Advance(Sound& sound) {
  double now = Clock::RealTime();
  if (!sound.paused) sound.time += (now - sound.updated) * (sound.time < 0 ? 1 : double(sound.pitch));
  sound.updated = now;
}

bool Ended(const Sound& sound) { return !sound.loop && sound.time >= double(sound.clip->Length()); }

void Silence(Sound& sound) {
  if (!sound.source) return;
  alSourceStop(sound.source);
  alSourcei(sound.source, AL_BUFFER, 0);
  alDeleteSources(1, &sound.source);
  sound.source = 0;
}

// Gives a voice its place on the device as soon as its delay is over and its clip is decoded.
void Hear(Sound& sound) {
  if (sound.source || sound.paused || suspended || sound.time < 0 || !sound.clip->Ready() || !Open()) return;
  const AudioClip& clip = *sound.clip;
  if (!clip.buffer) {
    alGenBuffers(1, &clip.buffer);
    alBufferData(clip.buffer, clip.channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, clip.samples.data(),
                 ALsizei(clip.samples.size() * 2), clip.rate);
  }
  alGetError();
  alGenSources(1, &sound.source);
  if (alGetError() != AL_NO_ERROR) {
    sound.source = 0;  // all voices of the device are in use: this one stays silent for now
    return;
  }
  alSourcei(sound.source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcei(sound.source, AL_BUFFER, ALint(clip.buffer));
  alSourcei(sound.source, AL_LOOPING, sound.loop);
  alSourcef(sound.source, AL_GAIN, sound.volume);
  alSourcef(sound.source, AL_PITCH, sound.pitch);
  float into = float(std::fmod(sound.time, double(clip.Length())));
  if (into > 0.05f) alSourcef(sound.source, AL_SEC_OFFSET, into);
  alSourcePlay(sound.source);
}

void StepSounds() {
  // A phone that leaves the game hears nothing of it.
  if (Engine::Paused() != suspended) {
    suspended = Engine::Paused();
    if (suspended)
      for (Sound& sound : sounds) Silence(sound);
  }
  for (size_t i = 0; i < sounds.size(); i++) {
    Sound& sound = sounds[i];
    if (suspended) {
      sound.updated = Clock::RealTime();
      continue;
    }
    Advance(sound);
    if (Ended(sound)) Silence(sound);
    else Hear(sound);
  }
  if (!suspended) std::erase_if(sounds, [](const Sound& sound) { return Ended(sound); });
}
Engine::Step stepSounds(ePhase::LateUpdate, &StepSounds);
}  // namespace

Voice AudioDevice::Play(const Res<AudioClip>& clip, float volume, float pitch, bool loop, float delay) {
  if (!clip) return {};
  sounds.push_back({nextId++, clip, volume, pitch, loop, false, -double(delay), Clock::RealTime()});
  Hear(sounds.back());
  return VoiceAccess::Make(sounds.back().id);
}

void AudioDevice::SetVolume(float volume) {
  if (Open()) alListenerf(AL_GAIN, volume);
}

void AudioDevice::UseNone() { wanted = false; }

void AudioDevice::Free(const AudioClip& clip) {
  if (clip.buffer && context) alDeleteBuffers(1, &clip.buffer);
}

bool Voice::Playing() const {
  Sound* sound = Find(id);
  if (!sound || sound->paused) return false;
  Advance(*sound);
  return !Ended(*sound);
}
bool Voice::Paused() const {
  Sound* sound = Find(id);
  return sound && sound->paused;
}
void Voice::Stop() {
  if (Sound* sound = Find(id)) {
    Silence(*sound);
    std::erase_if(sounds, [this](const Sound& each) { return each.id == id; });
  }
}
void Voice::Pause() {
  Sound* sound = Find(id);
  if (!sound || sound->paused) return;
  Advance(*sound);
  sound->paused = true;
  Silence(*sound);
}
void Voice::Resume() {
  Sound* sound = Find(id);
  if (!sound || !sound->paused) return;
  Advance(*sound);
  sound->paused = false;
  Hear(*sound);
}
void Voice::SetVolume(float volume) {
  if (Sound* sound = Find(id)) {
    sound->volume = volume;
    if (sound->source) alSourcef(sound->source, AL_GAIN, volume);
  }
}
void Voice::SetPitch(float pitch) {
  if (Sound* sound = Find(id)) {
    Advance(*sound);
    sound->pitch = pitch;
    if (sound->source) alSourcef(sound->source, AL_PITCH, pitch);
  }
}
float Voice::Time() const {
  Sound* sound = Find(id);
  if (!sound) return 0;
  Advance(*sound);
  return sound->time < 0 ? 0 : float(std::fmod(sound->time, double(sound->clip->Length())));
}
