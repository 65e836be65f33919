// IngameMenu_BoosterButtonObj.h: a button of the booster bar below the gun. It is locked until the player's levels reach its
// booster, free on the level that brings it, shows the stock, or sells some when there are none.
#pragma once
#include "config/BoosterType.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Graphic.h"
#include "framework/ui/BaseUIComp.h"

class Button;
class Label;

class IngameMenu_BoosterButtonObj : public BaseUIComp {
  FIELDS(IngameMenu_BoosterButtonObj)
  BoosterType type = BoosterType::None;
  Ref<Button> boosterButton;
  Ref<Image> bgIcon, boosterIcon;
  Res<Sprite> spriteLockBooster, spriteUnlockBooster;
  Ref<Object> lockIcon;                 // what a locked one shows
  Ref<Label> unlockText;
  Ref<Object> numberTextContainer;
  Ref<Label> numberText;
  Ref<Object> endlessIcon, buyBoosterObject;
  Ref<Object> effectFillObject;         // glows while it is charged
  int levelTutorial = 1;                // the level that brings the booster

  void Init();                          // for the level that has just been loaded
  void UpdateBoosterAmount();
  void OnClick();
  // It has been earned by matches: the next use is free.
  void SetCharged(bool on);
  bool IsLocked() const;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool IsFree() const;                  // on its own level, charged, or for designers
  bool HasOne() const;
  void UseBooster();
  void UseBombBooster();
  Routine CRAwaitTurn();
  bool isCharged = false;
  RoutineHandle turn;                   // that it waits for
};

// BoosterBombProgressController: stands on the bomb's button. Matches fill it, and a full one loads a bomb by itself.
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
  Ref<IngameMenu_BoosterButtonObj> booster;
  bool isFilled = false;
  RoutineHandle load;
};
