// AudioDevice.h: voices. A voice runs by the clock, whether or not there is a device to hear it on.
#pragma once
#include "engine/core/Fields.h"

class AudioClip;

// One playing sound; can be copied and kept after its end.
class Voice {
 public:
  bool Playing() const;  // also while it waits for its delay; not while paused
  bool Paused() const;
  void Stop();
  // A wave that breaks off ticks: it fades for so many seconds, unless it is resumed meanwhile.
  void Pause(float fade = FADE);
  void Resume();
  static constexpr float FADE = 0.05f;
  void SetVolume(float volume);
  void SetPitch(float pitch);  // also its speed
  float Time() const;          // into the clip

 private:
  friend struct VoiceAccess;
  uint32_t id = 0;
};

namespace AudioDevice {
// Without a clip it does nothing.
Voice Play(const Res<AudioClip>& clip, float volume = 1, float pitch = 1, bool loop = false, float delay = 0);
void SetVolume(float volume);  // of everything
// No device is opened; for tests and tools.
void UseNone();
void Free(uint32_t buffer);
}  // namespace AudioDevice
