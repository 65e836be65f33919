// TapSound.h: chooses the sound of a tap. A tap may ask for several sounds, of its button and of menus that open or close, and it may
// start an effect of its own. Then only one is heard.
#pragma once
#include "framework/sound/SoundInfo.h"

class TapSound {
 public:
  // The tap asks for this sound. Of several ones the most important counts.
  void Ask(eSoundInfoType sound);
  // Called at the end of each frame: the sound that is to be heard now; None if there is none. `lastEffect`: the number of the
  // frame in which the newest effect began.
  eSoundInfoType Take(int64_t lastEffect);

 private:
  eSoundInfoType waiting = eSoundInfoType::None;
  int64_t frame = 0;  // the number of the frame in which it was asked for
};
