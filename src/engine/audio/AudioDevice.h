// AudioDevice.h: plays sounds. Each is a voice, which runs by the game's clock whether or not anybody can hear it: without a
// sound device, and while all places of the mixer are taken, everything that waits for a sound goes on just the same.
#pragma once
#include "engine/types/Fields.h"

class AudioClip;

// One playing sound. It can be copied, and kept after the sound has ended: then all of this does nothing.
class Voice {
 public:
  Voice() = default;
  explicit Voice(uint32_t id) : id(id) {}

  bool Playing() const;  // also while it waits for its delay, but not while it is paused
  bool Paused() const;
  void Stop();
  // It fades for so many seconds, since a wave that breaks off would tick.
  void Pause(float fadeSeconds = FADE_SECONDS);
  void Resume();
  static constexpr float FADE_SECONDS = 0.05f;
  void SetVolume(float volume);
  void SetPitch(float pitch);  // and so its speed
  float Time() const;          // how far it has come, in seconds of the clip

 private:
  uint32_t id = 0;
};

namespace AudioDevice {
struct Options {
  float volume = 1;
  float pitch = 1;
  float delay = 0;  // in seconds
  bool loop = false;
};
// Does nothing without a clip.
Voice Play(const Res<AudioClip>& clip, const Options& options);
void SetVolume(float volume);  // of everything
// From now on nothing is heard, and no device is opened. For tests and tools.
void UseNone();
}  // namespace AudioDevice
