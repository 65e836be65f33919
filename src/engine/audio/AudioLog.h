// AudioLog.h: tells tools without ears what is heard.
#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/core/Event.h"

namespace AudioLog {
struct Start {
  float volume = 1, pitch = 1, delay = 0;
  bool loop = false;
};
inline constinit Event<const AudioClip&, const Start&> OnStart;
// A sound that would have ended by itself is stopped, so many seconds before.
inline constinit Event<const AudioClip&, float> OnCut;
}  // namespace AudioLog
