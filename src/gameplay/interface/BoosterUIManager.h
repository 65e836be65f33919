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
  struct Road {
    float start;  // the part of each path from which on it must be seen: 0 for all of it, 0.5 for its second half
    float room;  // how far a note has to keep away from it, in world units
    float roomAtGates;  // how much farther at its ends
  };
  static bool IsFree(const Object& note, const Road& road);
  void HideGroup();
  void OnShowBlackLayer(bool isBot);
  void OnHideBlackLayer(bool isBot);
  void OnProcessBooster(BoosterType, bool isBot) { OnHideBlackLayer(isBot); }
  void OnCancelBooster(BoosterType) { OnHideBlackLayer(false); }
  bool isAiming = false;  // The dark layer is shown, and waits for a tap.
  float noteHeight = 0;  // where the notes stand if nothing is in their way
};
