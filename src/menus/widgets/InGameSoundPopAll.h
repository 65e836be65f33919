// InGameSoundPopAll.h: plays sounds when clips call these methods. The numbers are the frames at which the clips do so.
#pragma once
#include "engine/scene/Component.h"

class InGameSoundPopAll : public Component {
  FIELDS(InGameSoundPopAll)
  void PlaySoundFrame4();
  void PlaySoundFrame90();
  void PlaySoundFrame165();
  void PlaySoundEffecFirework() {}
};
