// BossLooks.h: lets the player see how things stand with a boss. A solid boss can be hit. One that is pale or blinks is
// protected. It is angry when it has few hearts left, and stands in a light if the others have fallen.
#pragma once
#include "engine/core/Ref.h"

class BaseBoss;
class Object;
class SortingGroup;

class BossLooks {
 public:
  explicit BossLooks(BaseBoss& boss) : boss(boss) {}
  void ShowSolid();
  void ShowPale(float opacity);
  void Blink(float delay = 0);  // begins after so many seconds
  void ShowMood();
  void HideAnger();   // while the boss is away
  void ShowAnger();   // again
  void End();

  // A boss that blinks fades out and in again in turn. Not faster: more than three flashes a second can cause seizures.
  static constexpr float SECONDS_OF_FADE = 0.18f;

 private:
  SortingGroup* Group() const;
  void SwitchFx(Ref<Object>& shown, const Ref<Object>& original, bool isOn);

  BaseBoss& boss;
  Ref<Object> anger, stageLight;  // effects that are shown now
};
