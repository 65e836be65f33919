// AudioLog.h: tells tools which sounds are played, since they have no ears.
#pragma once
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioDevice.h"
#include "engine/core/Event.h"

namespace AudioLog {
using Start = AudioDevice::Options;
inline constinit Event<const AudioClip&, const Start&> OnStart;
// A sound that would have ended by itself was stopped. The number says how many seconds of it were left.
inline constinit Event<const AudioClip&, float> OnCut;
}  // namespace AudioLog
