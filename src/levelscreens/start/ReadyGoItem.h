// ReadyGoItem.h: shows the level's goal large before play begins. Then the goal flies to its place at the top of the screen,
// while the chains roll in.
#pragma once
#include "engine/animation/Animator.h"

class ShowTargetCollect;

class ReadyGoItem : public Component {
  FIELDS(ReadyGoItem)
  Ref<Animator> animator;
  Ref<ShowTargetCollect> showTargetCollect;
  Ref<Object> targets;  // the part that flies
  Action<> actionAfterHide;  // lets the chains roll in. LetRoll calls it, before the goal has gone.

  void RunAnimationShow(Object* targetPlate);  // `targetPlate`: the goal's place at the top
  // The clip calls these two. Between them the goal can still be read for a second, though the chains roll in already.
  void LetRoll();
  void HideItem();
  void ForceHideItem() { SetActive(false); }

 private:
  Ref<Object> plate;  // the goal's place
};
