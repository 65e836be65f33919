// BoosterUIManager.h: what boosters add to the screen of a level. While the player aims the hammer or the dynamite, the
// level is dark, and a note says what to do, or lets the player put the booster away. While a clock runs, the edges are
// covered with frost.
#pragma once
#include "config/BoosterType.h"
#include "engine/animation/Animator.h"
#include "framework/ui/BaseUIComp.h"

class CanvasGroup;
class IngameMenu_BoosterButtonObj;

class BoosterUIManager : public BaseUIComp {
  FIELDS(BoosterUIManager)
  Ref<Animator> BoosterClockFx;  // the frost
  Ref<Object> clockFace;  // A part of the frost: it lies over the clock's button, and runs down.
  Ref<CanvasGroup> boosterGroupCanvas;  // the bar of booster buttons
  Ref<CanvasGroup> boosterActive;  // the dark layer
  Ref<Object> drill, hammer;  // the notes for dynamite and for the hammer, on that layer
  Ref<Object> question, tooEarly;  // What the note for dynamite says: "Light it?", or that it would hit nothing yet.
  Ref<IngameMenu_BoosterButtonObj> boosterButton;  // a copy of the hammer's button, in front of the dark layer

  void OnActiveBooster(BoosterType type, bool isBot);
  void CancelBooster();  // The player puts the booster away.
  void ProcessBooster();  // The player lights the dynamite.

  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  void OnLevelLoaded();
  void OnEndLevel();
  void OnPreWin();
  void ShowGroup(BoosterType type);
  // ---- The notes stand where they cover nothing important
  void PlaceNote();
  void PlaceQuestion();
  void PlaceHammer();
  // ---- The end of aiming. Each of these events may come first
  void StopAiming();
  void OnShowBlackLayer(bool isBot);
  void OnHideBlackLayer(bool isBot);
  void OnProcessBooster(BoosterType, bool isBot) { OnHideBlackLayer(isBot); }
  void OnCancelBooster(BoosterType) { StopAiming(); }

  BoosterType aimed = BoosterType::None;  // The dark layer is shown for it, and waits for a tap.
  float noteHeight = 0;  // where the notes stand if nothing is in their way
};
