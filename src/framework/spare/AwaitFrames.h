// AwaitFrames.h: calls a function some frames later.
#pragma once
#include "engine/routines/Routine.h"

namespace SharedHelper {
// For 0 frames the function is called at once.
inline Task<> AwaitFrames(int frames, Action<> onComplete) {
  for (int i = 0; i < frames; i++) co_await NextFrame();
  onComplete();
}
inline Task<> AwaitOneFrame(Action<> onComplete) { return AwaitFrames(1, std::move(onComplete)); }
}  // namespace SharedHelper
