#include "engine/audio/Speakers.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/alc.h>
#include <AL/alext.h>
#include <SDL.h>
#include <alsa/asoundlib.h>

#include "engine/audio/AudioMix.h"
#include "engine/core/Log.h"

// SDL asks for each next portion of the mix.
static void FillPortion(void* mix, Uint8* to, int bytes) {
  constexpr int BYTES_OF_PAIR = 2 * sizeof(float);
  alcRenderSamplesSOFT(static_cast<ALCdevice*>(mix), to, bytes / BYTES_OF_PAIR);
}

// Without a sound card, the log says so in a line. ALSA would fill the terminal with a page.
static void IgnoreAlsaMessage(const char*, int, const char*, int, const char*, ...) {}

Speakers::Speakers(ALCdevice* mix) : mix(mix) {
  // PulseAudio keeps two portions ahead. With only one, the sound would break off on busy machines.
  setenv("PULSE_LATENCY_MSEC", "24", 0);
  thread = std::thread([this] { KeepDeviceOpen(); });
}

bool Speakers::End() {
  constexpr std::chrono::seconds PATIENCE(1);
  std::unique_lock guard(lock);
  isEnding = true;
  hasChanged.notify_all();
  const bool isAnswering = hasChanged.wait_for(guard, PATIENCE, [this] { return hasEnded; });
  if (!isAnswering) return false;
  guard.unlock();
  thread.join();
  return true;
}

void Speakers::KeepDeviceOpen() {
  OpenDevice();
  if (!device) Log::Info("no sound device: the game plays silently");
  while (!WaitForEnd()) {
    const bool isLost = device && SDL_GetAudioDeviceStatus(device) == SDL_AUDIO_STOPPED;
    if (isLost) CloseDevice();
    if (!device) OpenDevice();
  }
  CloseDevice();
  std::lock_guard guard(lock);
  hasEnded = true;
  hasChanged.notify_all();
}

bool Speakers::WaitForEnd() {
  constexpr std::chrono::seconds BETWEEN_LOOKS(2);
  std::unique_lock guard(lock);
  return hasChanged.wait_for(guard, BETWEEN_LOOKS, [this] { return isEnding; });
}

void Speakers::OpenDevice() {
  constexpr Uint16 PAIRS_OF_PORTION = 512;  // 12 ms. Sounds begin with a portion.
  snd_lib_error_set_handler(IgnoreAlsaMessage);
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return;
  SDL_AudioSpec format{};
  format.freq = AudioMix::RATE;
  format.format = AUDIO_F32SYS;
  format.channels = 2;
  format.samples = PAIRS_OF_PORTION;
  format.callback = &FillPortion;
  format.userdata = mix;
  device = SDL_OpenAudioDevice(nullptr, 0, &format, nullptr, 0);
  if (device) SDL_PauseAudioDevice(device, 0);  // It begins paused.
  else SDL_QuitSubSystem(SDL_INIT_AUDIO);       // The next time SDL may find a device in another way.
}

void Speakers::CloseDevice() {
  if (!device) return;
  SDL_CloseAudioDevice(device);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
  device = 0;
}
