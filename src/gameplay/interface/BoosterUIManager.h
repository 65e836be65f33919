// BoosterUIManager.h: what a booster at work adds to the screen. The hammer and the dynamite darken the level while they are
// aimed, and can be put away again; a clock covers the edges with frost.
#pragma once
#include "config/BoosterType.h"
#include "engine/animation/Animator.h"
#include "framework/ui/BaseUIComp.h"

class CanvasGroup;
class IngameMenu_BoosterButtonObj;

class BoosterUIManager : public BaseUIComp {
  FIELDS(BoosterUIManager)
  Ref<Animator> BoosterClockFx;
  Ref<Object> clockFace;                // in it: lies over the clock's button, and runs down
  Ref<CanvasGroup> boosterGroupCanvas;  // of the booster bar
  Ref<CanvasGroup> boosterActive;       // the dark layer, with …
  Ref<Object> drill, hammer;            // … what one can do
  Ref<Object> question, tooEarly;       // of dynamite
  Ref<IngameMenu_BoosterButtonObj> boosterButton;  // the hammer's, in front of the dark

  void OnActiveBooster(BoosterType type, bool isBot);
  void CancelBooster();
  void ProcessBooster();

  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  void OnLevelLoaded();
  void OnEndLevel();
  void OnPreWin();
  void ShowGroup(BoosterType type);
  void PlaceNote();
  bool IsFree(const Object& note, float from, float room, float gate) const;
  void PlaceQuestion();
  void PlaceHammer();
  void HideGroup();
  void OnShowBlackLayer(bool isBot);
  void OnHideBlackLayer(bool isBot);
  void OnProcessBooster(BoosterType, bool isBot) { OnHideBlackLayer(isBot); }
  void OnCancelBooster(BoosterType) { OnHideBlackLayer(false); }
  bool isAiming = false;  // the dark layer waits for a tap
  float noteHeight = 0;    // of what they ask, where nothing is in its way
};
