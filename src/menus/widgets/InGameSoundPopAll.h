// InGameSoundPopAll.h: sounds that clips call at certain moments.
#pragma once
#include "engine/scene/Component.h"

class InGameSoundPopAll : public Component {
  FIELDS(InGameSoundPopAll)
  void PlaySoundFrame4();
  void PlaySoundFrame90();
  void PlaySoundFrame165();
  void PlaySoundEffecFirework() {}
};
