#include "framework/sound/TapSound.h"

#include "engine/core/Engine.h"
#include "engine/input/Input.h"

static int ImportanceOf(eSoundInfoType tapSound) {
  switch (tapSound) {
    case eSoundInfoType::None: return 0;
    case eSoundInfoType::common_button: return 1;
    case eSoundInfoType::popup_out: return 2;
    case eSoundInfoType::popup_in: return 3;
    default: return 4;
  }
}

void TapSound::Ask(eSoundInfoType sound) {
  if (ImportanceOf(sound) <= ImportanceOf(waiting)) return;
  waiting = sound;
  frame = Engine::FrameCount();
}

// If the game is just saving what the tap has bought or taken, the tap's effect may still come: it follows the save. So this waits
// some frames. A later click would seem to belong to nothing.
eSoundInfoType TapSound::Take(int64_t lastEffect) {
  constexpr int MOST_FRAMES_TO_WAIT = 6;
  const bool mayEffectFollow = Input::Held() && Engine::FrameCount() - frame < MOST_FRAMES_TO_WAIT;
  if (mayEffectFollow) return eSoundInfoType::None;
  const eSoundInfoType sound = waiting;
  waiting = eSoundInfoType::None;
  const bool hasEffectCome = lastEffect >= frame;
  return hasEffectCome ? eSoundInfoType::None : sound;
}
