// ReadyGoItem.h: what the level asks for, shown large at its start. Then it flies to its plate above, while the chains roll.
#pragma once
#include "engine/animation/Animator.h"

class ShowTargetCollect;

class ReadyGoItem : public Component {
  FIELDS(ReadyGoItem)
  Ref<Animator> animator;
  Ref<ShowTargetCollect> showTargetCollect;
  Ref<Object> targets;           // the part that flies
  Action<> actionAfterHide;

  void RunAnimationShow(Object* targetPlate);
  // Called by its clip: who reads slowly has a whole second, and nobody waits for him.
  void LetRoll();                // the chains, though it can still be read
  void HideItem();               // flies off
  void ForceHideItem() { SetActive(false); }

 private:
  Ref<Object> plate;
};
