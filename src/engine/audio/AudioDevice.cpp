#include "engine/audio/AudioDevice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <SDL.h>
#include <alsa/asoundlib.h>

#include <cmath>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/audio/AudioLog.h"
#include "engine/audio/AudioMix.h"
#include "engine/audio/SoundReader.h"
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

// Short clips are unpacked once, when they are first heard; long ones while they play.
struct ClipAccess {
  static bool IsShort(const AudioClip& clip) { return clip.IsShort(); }
  static std::string Bytes(const AudioClip& clip) { return clip.Bytes(); }

  static void Unpack(AudioClip& clip) {
    {
      SoundReader reader(clip.bytes);
      clip.samples.resize(size_t(reader.Frames()) * 2);
      clip.samples.resize(size_t(reader.Read(clip.samples.data(), reader.Frames())) * 2);
    }
    std::string().swap(clip.bytes);  // "= {}" would keep its memory
    clip.state = AudioClip::Ready;
  }
  // The device's buffer; 0 while it is being unpacked, which begins with the first call.
  static ALuint Buffer(const std::shared_ptr<AudioClip>& clip);
};

namespace {
bool wanted = true, suspended = false;
bool isMixed = false;  // for AudioMix, in step with the frames

// Unpacks sounds beside the game, so that no frame waits for them and no stall of the game is heard.
class Unpacker {
 public:
  void Unpack(std::shared_ptr<AudioClip> clip) {
    std::lock_guard guard(lock);
    clips.push_back(std::move(clip));
    Wake();
  }
  // Plays a long clip on a source, from so many seconds on.
  void Start(ALuint source, std::shared_ptr<AudioClip> clip, bool loop, double from) {
    std::lock_guard guard(lock);
    streams.push_back(std::make_unique<Stream>(source, std::move(clip), loop, from));
    Wake();
  }
  // Leaves the source without buffers.
  void Stop(ALuint source) {
    std::lock_guard guard(lock);
    std::erase_if(streams, [source](const auto& stream) { return stream->source == source; });
  }
  // All that there is to do by now.
  void CatchUp() {
    std::unique_lock guard(lock);
    while (Work(guard)) {
    }
  }
  ~Unpacker() {
    {
      std::lock_guard guard(lock);
      ending = true;
      changed.notify_all();
    }
    if (thread.joinable()) thread.join();
  }

 private:
  struct Stream {
    static constexpr int BLOCKS_A_SECOND = 10, BLOCKS = 10;  // a second ahead

    ALuint source;
    std::shared_ptr<AudioClip> clip;
    bool loop, ended = false;
    std::string bytes;
    SoundReader reader;
    std::vector<int16_t> block;
    std::vector<ALuint> buffers, free;

    Stream(ALuint source, std::shared_ptr<AudioClip> from, bool loop, double seconds)
        : source(source), clip(std::move(from)), loop(loop), bytes(ClipAccess::Bytes(*clip)), reader(bytes) {
      block.resize(size_t(reader.Rate() / BLOCKS_A_SECOND) * 2);
      if (seconds > 0) reader.Seek(int64_t(seconds * reader.Rate()));
      buffers.resize(BLOCKS);
      alGenBuffers(BLOCKS, buffers.data());
      free = buffers;
    }
    ~Stream() {
      alSourceStop(source);
      alSourcei(source, AL_BUFFER, 0);
      alDeleteBuffers(BLOCKS, buffers.data());
    }

    // Adds one block; false when there is nothing to do for now.
    bool Feed() {
      ALint played = 0;
      alGetSourcei(source, AL_BUFFERS_PROCESSED, &played);
      for (; played > 0; played--) alSourceUnqueueBuffers(source, 1, &free.emplace_back());
      if (ended || free.empty()) return false;

      int64_t wanted = int64_t(block.size()) / 2, frames = reader.Read(block.data(), wanted);
      if (frames < wanted && loop) {
        reader.Seek(0);
        frames += reader.Read(block.data() + frames * 2, wanted - frames);
      }
      ended = frames == 0;
      if (ended) return false;
      alBufferData(free.back(), AL_FORMAT_STEREO16, block.data(), ALsizei(frames * 4), reader.Rate());
      alSourceQueueBuffers(source, 1, &free.back());
      free.pop_back();
      ALint state = 0;
      alGetSourcei(source, AL_SOURCE_STATE, &state);
      if (state != AL_PLAYING) alSourcePlay(source);
      return true;
    }
  };

  void Wake() {
    if (isMixed) return;
    if (!thread.joinable()) thread = std::thread([this] { Run(); });
    changed.notify_all();
  }
  // One clip, and a block of each stream; false when there is nothing to do for now.
  bool Work(std::unique_lock<std::mutex>& guard) {
    bool busy = !clips.empty();
    if (busy) {
      std::shared_ptr<AudioClip> clip = std::move(clips.front());
      clips.pop_front();
      guard.unlock();
      ClipAccess::Unpack(*clip);
      clip.reset();
      guard.lock();
    }
    for (const auto& stream : streams) busy |= stream->Feed();
    return busy;
  }
  void Run() {
    std::unique_lock guard(lock);
    while (!ending) {
      if (Work(guard)) {
        guard.unlock();  // the game may want to stop one
        std::this_thread::yield();
        guard.lock();
      } else if (streams.empty()) {
        changed.wait(guard, [this] { return ending || !clips.empty() || !streams.empty(); });
      } else {
        changed.wait_for(guard, std::chrono::milliseconds(100));
      }
    }
    streams.clear();
  }

  std::mutex lock;
  std::condition_variable changed;
  std::deque<std::shared_ptr<AudioClip>> clips;
  std::vector<std::unique_ptr<Stream>> streams;
  bool ending = false;
  std::thread thread;
};

// Play the mix on the device that the system has chosen. A headset that is plugged in, or another choice, is followed by itself; where
// the device is lost, or there is none yet, they look for one now and then.
class Speakers {
 public:
  explicit Speakers(ALCdevice* mix) : mix(mix), keeper([this] { Keep(); }) {}

  // False when the sound server doesn't answer. Its thread then waits there until the program has ended, and needs this object and the
  // mix until then.
  bool End() {
    constexpr std::chrono::seconds PATIENCE(1);
    std::unique_lock guard(lock);
    isEnding = true;
    changed.notify_all();
    if (!changed.wait_for(guard, PATIENCE, [this] { return hasEnded; })) return false;
    guard.unlock();
    keeper.join();
    return true;
  }

 private:
  static void Play(void* mix, Uint8* to, int bytes) {
    alcRenderSamplesSOFT(static_cast<ALCdevice*>(mix), to, bytes / int(2 * sizeof(float)));
  }
  // Without a sound card the log says so in a line; this library would fill the terminal with a page.
  static void Unread(const char*, int, const char*, int, const char*, ...) {}

  void Open() {
    snd_lib_error_set_handler(Unread);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
    SDL_AudioSpec format{};
    format.freq = AudioMix::RATE;
    format.format = AUDIO_F32SYS;
    format.channels = 2;
    format.samples = 512;  // sounds begin on this grid: 12 ms
    format.callback = &Play;
    format.userdata = mix;
    device = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
    if (!device) return SDL_QuitSubSystem(SDL_INIT_AUDIO);  // the next time another way may lead to one
    SDL_PauseAudioDevice(device, 0);
  }
  void Close() {
    if (!device) return;
    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    device = 0;
  }
  // The sound server may take its time for each of these steps, so the lock is free meanwhile.
  void Keep() {
    Open();
    if (!device) Log::Info("no sound device: the game plays silently");
    while (!EndsSoon()) {
      if (device && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED) Close();
      if (!device) Open();
    }
    Close();
    std::lock_guard guard(lock);
    hasEnded = true;
    changed.notify_all();
  }
  // Waits until it is time to look at the device again, or to end.
  bool EndsSoon() {
    constexpr std::chrono::seconds EVERY(2);
    std::unique_lock guard(lock);
    return changed.wait_for(guard, EVERY, [this] { return isEnding; });
  }

  ALCdevice* mix;
  SDL_AudioDeviceID device = 0;
  std::mutex lock;
  std::condition_variable changed;
  bool isEnding = false, hasEnded = false;
  std::thread keeper;
};

// The mix, the thread that feeds it, and who plays it; they end with the program.
struct Output {
  // What is too loud all the same is turned down for a moment, not cut off.
  static constexpr ALCint FORMAT[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                      ALC_FLOAT_SOFT,           ALC_FREQUENCY,   AudioMix::RATE,
                                      ALC_OUTPUT_LIMITER_SOFT,  ALC_TRUE,        0};
  ALCdevice* device = OpenMix();
  ALCcontext* context = device ? alcCreateContext(device, FORMAT) : nullptr;
  std::unique_ptr<Unpacker> unpacker = std::make_unique<Unpacker>();
  std::unique_ptr<Speakers> speakers;

  Output() {
    if (context) alcMakeContextCurrent(context);
    else Log::Error("sounds can't be mixed");
    if (!context || isMixed) return;
    setenv("PULSE_LATENCY_MSEC", "24", 0);  // the system keeps two portions ahead: with one, busy machines would break off
    speakers = std::make_unique<Speakers>(device);
  }
  ~Output();

 private:
  // It needs no speakers, so it looks for none.
  static ALCdevice* OpenMix() {
    setenv("ALSOFT_DRIVERS", "null", 0);
    return alcLoopbackOpenDeviceSOFT(nullptr);
  }
};
Output* output = nullptr;  // none before it is needed, without a device, and at the end

bool Open() {
  if (!wanted) return false;
  static Output opened;
  static bool first = true;
  if (std::exchange(first, false) && opened.context) output = &opened;
  return output != nullptr;
}

Output::~Output() {
  output = nullptr;
  if (speakers && !speakers->End()) {
    speakers.release();
    return;
  }
  unpacker.reset();
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
}
}  // namespace

ALuint ClipAccess::Buffer(const std::shared_ptr<AudioClip>& clip) {
  if (clip->buffer) return clip->buffer;
  if (clip->state == AudioClip::Packed) {
    clip->state = AudioClip::Unpacking;
    output->unpacker->Unpack(clip);
  }
  if (clip->state != AudioClip::Ready) return 0;
  alGenBuffers(1, &clip->buffer);
  alBufferData(clip->buffer, AL_FORMAT_STEREO16, clip->samples.data(), ALsizei(clip->samples.size() * 2), clip->rate);
  std::vector<int16_t>().swap(clip->samples);
  return clip->buffer;
}

namespace {
struct Sound {
  uint32_t id;
  Res<AudioClip> clip;
  float volume, pitch;
  bool loop;
  bool paused = false;
  double time;  // into the clip; below 0 while it is delayed
  double updated;  // when `time` was right
  ALuint source = 0;
  float room = 1;  // that others left when it began
  float shown = 1;  // less while it fades, around a pause
  float fade = Voice::FADE;
};
std::vector<Sound> sounds;
uint32_t nextId = 1;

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
  if (!sound.source || !output) return;
  output->unpacker->Stop(sound.source);
  alSourceStop(sound.source);
  alSourcei(sound.source, AL_BUFFER, 0);
  alDeleteSources(1, &sound.source);
  sound.source = 0;
}

// Of several sounds at once each later one is softer, so that a burst of them stays clear and below full loudness. Most fade
// soon after their beginning; long ones are music, which others are heard above.
float RoomFor(const Sound& newcomer) {
  constexpr double FADES = 0.12;  // seconds
  constexpr float SHARE = 0.6f;
  if (newcomer.loop || !ClipAccess::IsShort(*newcomer.clip)) return 1;
  float others = 0;
  for (const Sound& each : sounds)
    if (each.source && !each.loop && ClipAccess::IsShort(*each.clip))
      others += each.volume * each.volume * float(std::exp(-each.time / FADES));
  return 1 / std::sqrt(1 + SHARE * others);
}

float GainOf(const Sound& sound) {
  constexpr float HEADROOM = 0.8f;
  return sound.volume * sound.room * sound.shown * HEADROOM;
}

// The device is a little behind the clock: a sound that has ended may still be heard to its end.
bool IsHeard(const Sound& sound) {
  ALint state = 0;
  if (sound.source && output) alGetSourcei(sound.source, AL_SOURCE_STATE, &state);
  return state == AL_PLAYING && sound.time < double(sound.clip->Length()) + 0.5;
}

// Gives a voice its place on the device as soon as its delay is over and its clip is unpacked.
void Hear(Sound& sound) {
  if (sound.source || sound.paused || suspended || sound.time < 0 || !Open()) return;
  bool isShort = ClipAccess::IsShort(*sound.clip);
  ALuint buffer = isShort ? ClipAccess::Buffer(sound.clip.Shared()) : 0;
  if (isShort && !buffer) return;
  if (sound.time < 0.05) sound.room = RoomFor(sound);
  alGetError();
  alGenSources(1, &sound.source);
  if (alGetError() != AL_NO_ERROR) {
    sound.source = 0;  // all voices of the device are in use: this one stays silent for now
    return;
  }
  alSourcei(sound.source, AL_SOURCE_RELATIVE, AL_TRUE);
  alSourcef(sound.source, AL_GAIN, GainOf(sound));
  alSourcef(sound.source, AL_PITCH, sound.pitch);
  double into = std::fmod(sound.time, double(sound.clip->Length()));
  if (into < 0.05) into = 0;  // the moments that unpacking takes don't cut the beginning off
  if (isShort) {
    alSourcei(sound.source, AL_BUFFER, ALint(buffer));
    alSourcei(sound.source, AL_LOOPING, sound.loop);
    if (into > 0) alSourcef(sound.source, AL_SEC_OFFSET, float(into));
    alSourcePlay(sound.source);
  } else {
    output->unpacker->Start(sound.source, sound.clip.Shared(), sound.loop, into);
  }
}

void Fade(Sound& sound) {
  if (!sound.source || (!sound.paused && sound.shown == 1)) return;
  if (sound.paused && sound.shown == 0) return Silence(sound);
  float step = Clock::RealDeltaTime() / sound.fade;
  sound.shown = Clamp01(sound.shown + (sound.paused ? -step : step));
  alSourcef(sound.source, AL_GAIN, GainOf(sound));
}

void StepSounds() {
  // A phone that leaves the game hears nothing of it.
  if (Engine::Paused() != suspended) {
    suspended = Engine::Paused();
    if (suspended) {
      for (Sound& sound : sounds) Silence(sound);
      // Nor does a click go on after half an hour.
      std::erase_if(sounds, [](const Sound& sound) { return !sound.loop && !sound.paused && ClipAccess::IsShort(*sound.clip); });
    }
  }
  for (size_t i = 0; i < sounds.size(); i++) {
    Sound& sound = sounds[i];
    if (suspended) {
      // Music waits. Effects that began meanwhile run on unheard, else all of them would burst out at once afterwards.
      if (sound.loop || !ClipAccess::IsShort(*sound.clip)) sound.updated = Clock::RealTime();
      else Advance(sound);
      continue;
    }
    Advance(sound);
    Fade(sound);
    if (!Ended(sound)) Hear(sound);
    else if (!IsHeard(sound)) Silence(sound);
  }
  std::erase_if(sounds, [](const Sound& sound) { return Ended(sound) && !sound.source; });
}
Engine::Step stepSounds(ePhase::LateUpdate, &StepSounds);
}  // namespace

Voice AudioDevice::Play(const Res<AudioClip>& clip, float volume, float pitch, bool loop, float delay) {
  if (!clip) return {};
  sounds.push_back({nextId++, clip, volume, pitch, loop, false, -double(delay), Clock::RealTime()});
  Hear(sounds.back());
  AudioLog::OnStart(*clip, {.volume = volume, .pitch = pitch, .delay = delay, .loop = loop});
  return VoiceAccess::Make(sounds.back().id);
}

void AudioDevice::SetVolume(float volume) {
  if (Open()) alListenerf(AL_GAIN, volume);
}

void AudioDevice::UseNone() { wanted = false; }

void AudioMix::Open() { wanted = isMixed = true; }

void AudioMix::Take(std::vector<float>& to, int pairs) {
  to.assign(size_t(pairs) * 2, 0);
  if (!::Open()) return;
  output->unpacker->CatchUp();
  alcRenderSamplesSOFT(output->device, to.data(), pairs);
}

void AudioDevice::Free(uint32_t buffer) {
  if (buffer && output) alDeleteBuffers(1, &buffer);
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
    Advance(*sound);
    if (!sound->loop && !Ended(*sound)) AudioLog::OnCut(*sound->clip, sound->clip->Length() - float(sound->time));
    Silence(*sound);
    std::erase_if(sounds, [this](const Sound& each) { return each.id == id; });
  }
}
void Voice::Pause(float fade) {
  Sound* sound = Find(id);
  if (!sound || sound->paused) return;
  Advance(*sound);
  sound->paused = true;
  sound->fade = fade;
}
void Voice::Resume() {
  Sound* sound = Find(id);
  if (!sound || !sound->paused) return;
  Advance(*sound);
  sound->paused = false;
  sound->fade = FADE;
  if (!sound->source) sound->shown = sound->time > 0 ? 0 : 1;
  Hear(*sound);
}
void Voice::SetVolume(float volume) {
  if (Sound* sound = Find(id)) {
    sound->volume = volume;
    if (sound->source) alSourcef(sound->source, AL_GAIN, GainOf(*sound));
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
