// AnimationEventHelper.h: hands on what the clips of its object call, with the sounds of chests.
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
