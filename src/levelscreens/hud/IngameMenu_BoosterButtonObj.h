// IngameMenu_BoosterButtonObj.h: a button of the booster bar below the gun. It shows how many of this booster the player
// has. A certain level unlocks the booster, and there it is free. If the player has none, a tap opens the popup that sells
// it.
#pragma once
#include "config/BoosterType.h"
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
  Ref<Object> lockIcon;
  Ref<Label> unlockText;  // the level that unlocks the booster
  Ref<Object> numberTextContainer;
  Ref<Label> numberText;
  Ref<Object> endlessIcon, buyBoosterObject;  // free on this level; none left
  Ref<Object> effectFillObject;  // a glow while the booster is charged
  int levelTutorial = 1;  // the number of the level that unlocks the booster

  void Init();  // for the level that has just been loaded
  void UpdateBoosterAmount();
  void OnClick();
  void SetCharged(bool on);  // Matches have charged the booster, so its next use is free.
  bool IsLocked() const;

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  bool IsFree() const;
  bool HasOne() const;  // The player can use it now without buying.
  void UseBooster();
  void UseBombBooster();
  Routine CRAwaitTurn();
  bool isCharged = false;
  RoutineHandle turn;  // CRAwaitTurn
};
