// AnimationEventHelper.h: lets code hear what a clip calls. Clips of this object call the methods below at certain moments,
// and each raises its event. Some also play a sound of chests.
#pragma once
#include "engine/scene/Component.h"

class AnimationEventHelper : public Component {
  FIELDS(AnimationEventHelper)
  Event<> OnStart, OnChange, OnEnd, OnPlaySound, OnOpenChest;

  void DoStart() { OnStart(); }
  void DoChange() { OnChange(); }
  void DoEnd() { OnEnd(); }
  void DoPlaySound() { OnPlaySound(); }
  void DoOpenChest();
  void DoChestJumpBegin();
  void DoChestJumpEnd();
};
