// BoosterBombProgressController.h: stands on the bomb's button, and fills with the player's matches. When it is full, the
// gun gets a free bomb.
#pragma once
#include "engine/animation/ClipPlayer.h"

class Image;
class IngameMenu_BoosterButtonObj;

class BoosterBombProgressController : public Component {
  FIELDS(BoosterBombProgressController)
  Ref<Image> progress;
  Ref<ClipPlayer> fillAnimation;

  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnLevelLoaded();
  void OnBombActivationCounterChanged(float part);
  Routine CRLoad();
  Ref<IngameMenu_BoosterButtonObj> booster;  // the button
  bool isFilled = false;
  RoutineHandle load;  // CRLoad
};
