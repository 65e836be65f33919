// BoosterPrePlayItem.h: the button of one power that the player can choose for the next level. It shows that the power is
// locked, that the player has chosen it, that it is free for a while, or how many the player has. If there are none, a tap
// leads to the popup that sells it. BoosterPrePlayRow.h has a row of such buttons.
#pragma once
#include "config/BoosterType.h"
#include "engine/core/Event.h"
#include "framework/ui/BaseUIComp.h"

class Button;
class Image;
class Label;
class Sprite;
struct BoosterConfigItem;

class BoosterPrePlayItem : public BaseUIComp {
  FIELDS(BoosterPrePlayItem)
  // The card of the level that unlocks this power has opened for the first time, so a lesson is due.
  static inline constinit Event<BoosterPrePlayItem*> OnNewPower;

  BoosterType boosterType = BoosterType::None;
  Ref<Button> buttonSelect;
  Ref<Image> imgBg, imgBooster;
  Res<Sprite> spriteActive, spriteUnlock, spriteLock;  // backgrounds: chosen or free, unlocked, locked
  Ref<Object> objNumber, objPlus;  // how many there are; a sign that some can be bought
  Ref<Object> objCheck;  // chosen
  Ref<Object> unlimitGroup;  // free for a while
  Ref<Object> groupLock;
  Ref<Label> textNumber, textTimeCountdown, textLevel;

  void Open();  // The popup has just opened, so nothing is chosen yet.
  void Refresh();  // The player comes back to the popup, perhaps with more powers.
  void OnBoosterClick();
  void SetLearnt();  // The player knows this power now, so it needs no lesson any more.
  bool IsUnlocked() const;
  bool IsFree() const;  // for a while. Then each level begins with this power, and needn't be told.
  bool IsSelect() const { return isSelected && !IsFree(); }
  void Use();  // A level begins: reserves the power for it, if the player has chosen it.

  void Awake() override;
  void OnEnable() override;

 private:
  void Show();
  bool IsLessonDue() const;
  Routine CRCountdown();
  bool isSelected = false;
  const BoosterConfigItem* config = nullptr;
};
