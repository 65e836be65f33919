#include "engine/audio/AudioOutput.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

#include <cstdlib>

#include "engine/audio/AudioMix.h"
#include "engine/audio/SoundUnpacker.h"
#include "engine/audio/Speakers.h"
#include "engine/core/Log.h"

namespace {
AudioOutput::eListener listener = AudioOutput::eListener::Speakers;

// OpenAL mixes, but plays nothing itself: it works as a "loopback" device, whose samples others take.
class Mixer {
 public:
  Mixer() {
    if (!context) {
      Log::Error("sounds can't be mixed");
      return;
    }
    alcMakeContextCurrent(context);
    if (listener == AudioOutput::eListener::Speakers) speakers = std::make_unique<Speakers>(device);
  }

  ~Mixer();

  static Mixer* open;  // none before it is needed, if it doesn't work, and when the program ends

  bool Works() const { return context; }
  SoundUnpacker& Unpacker() { return *unpacker; }
  void Take(float* to, int pairs) { alcRenderSamplesSOFT(device, to, pairs); }

 private:
  static ALCdevice* OpenDevice() {
    setenv("ALSOFT_DRIVERS", "null", 0);  // else it would look for speakers
    return alcLoopbackOpenDeviceSOFT(nullptr);
  }

  // With a limiter: what is too loud is turned down for a moment, not cut off.
  static constexpr ALCint FORMAT[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                      ALC_FLOAT_SOFT,           ALC_FREQUENCY,   AudioMix::RATE,
                                      ALC_OUTPUT_LIMITER_SOFT,  ALC_TRUE,        0};
  ALCdevice* device = OpenDevice();
  ALCcontext* context = device ? alcCreateContext(device, FORMAT) : nullptr;
  std::unique_ptr<SoundUnpacker> unpacker = std::make_unique<SoundUnpacker>(
      listener == AudioOutput::eListener::Tool ? SoundUnpacker::eWork::WhenAsked : SoundUnpacker::eWork::OnThread);
  std::unique_ptr<Speakers> speakers;
};
Mixer* Mixer::open = nullptr;

Mixer::~Mixer() {
  open = nullptr;
  const bool areSpeakersStuck = speakers && !speakers->End();
  if (areSpeakersStuck) {
    speakers.release();  // Their thread still needs them, and the mixer, until the program has ended.
    return;
  }
  unpacker.reset();
  alcMakeContextCurrent(nullptr);
  if (context) alcDestroyContext(context);
  if (device) alcCloseDevice(device);
}
}  // namespace

void AudioOutput::SetListener(eListener to) { listener = to; }

bool AudioOutput::Open() {
  if (listener == eListener::Nobody) return false;
  static Mixer mixer;  // ends with the program
  static bool isFirst = true;
  if (isFirst && mixer.Works()) Mixer::open = &mixer;
  isFirst = false;
  return IsOpen();
}

bool AudioOutput::IsOpen() { return Mixer::open; }
SoundUnpacker& AudioOutput::Unpacker() { return Mixer::open->Unpacker(); }

// ---- AudioMix

void AudioMix::Open() { AudioOutput::SetListener(AudioOutput::eListener::Tool); }

void AudioMix::Take(std::vector<float>& to, int pairs) {
  to.assign(size_t(pairs) * 2, 0);
  if (!AudioOutput::Open()) return;
  AudioOutput::Unpacker().CatchUp();
  Mixer::open->Take(to.data(), pairs);
}
