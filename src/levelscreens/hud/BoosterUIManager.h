// BoosterUIManager.h: what boosters add to the screen of a level. While the player aims the hammer or the dynamite, the
// level is dark, and a note says what to do (BoosterNotes.h). While a clock runs, the edges are covered with frost.
#pragma once
#include "config/BoosterType.h"
#include "engine/animation/Animator.h"
#include "framework/ui/BaseUIComp.h"

class BoosterNotes;
class CanvasGroup;

class BoosterUIManager : public BaseUIComp {
  FIELDS(BoosterUIManager)
  Ref<Animator> BoosterClockFx;  // the frost
  Ref<Object> clockFace;  // A part of the frost: it lies over the clock's button, and runs down.
  Ref<CanvasGroup> boosterGroupCanvas;  // the bar of booster buttons
  Ref<CanvasGroup> boosterActive;  // the dark layer
  Ref<BoosterNotes> notes;  // on that layer. This is a component of this same object.

  void OnActiveBooster(BoosterType type, bool isBot);
  void CancelBooster();  // The player puts the booster away.
  void ProcessBooster();  // The player lights the dynamite.

  void OnEnable() override;
  void Update() override;

 private:
  void OnLevelLoaded();
  void OnEndLevel();
  void OnPreWin();
  void ShowGroup(BoosterType type);
  void OnScreenChanged();
  // ---- The end of aiming. Each of these events may come first
  void StopAiming();
  void OnShowBlackLayer(bool isBot);
  void OnHideBlackLayer(bool isBot);
  void OnProcessBooster(BoosterType, bool isBot) { OnHideBlackLayer(isBot); }
  void OnCancelBooster(BoosterType) { StopAiming(); }

  BoosterType aimed = BoosterType::None;  // The dark layer is shown for it, and waits for a tap.
};
