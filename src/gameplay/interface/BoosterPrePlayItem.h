// BoosterPrePlayItem.h: the powers that a level may begin with, on the cards before and after it.
#pragma once
#include "config/BoosterType.h"
#include "engine/core/Event.h"
#include "framework/ui/BaseUIComp.h"

class Button;
class Image;
class Label;
class Sprite;
struct BoosterConfigItem;

// One power: locked, chosen, free for a while, or so many in stock. Without any a tap leads to its sale.
class BoosterPrePlayItem : public BaseUIComp {
  FIELDS(BoosterPrePlayItem)
  static inline constinit Event<BoosterPrePlayItem*> OnNewPower;  // the card of the level that brings it has opened, the first time

  BoosterType boosterType = BoosterType::None;
  Ref<Button> buttonSelect;
  Ref<Image> imgBg, imgBooster;
  Res<Sprite> spriteActive, spriteUnlock, spriteLock;
  Ref<Object> objNumber, objPlus, objCheck, unlimitGroup, groupLock;
  Ref<Label> textNumber, textTimeCountdown, textLevel;

  void UpdateUI(bool isNewUpdate);
  void OnBoosterClick();
  void SetLearnt();  // he has chosen it in its lesson, or without
  bool IsUnlocked() const;
  bool IsFree() const;
  bool IsSelect() const { return isSelected && !IsFree(); }
  // Reserves it for the level that begins now, if it was chosen.
  void Use();

  void Awake() override;
  void OnEnable() override;

 private:
  void Show();
  Routine CRCountdown();
  bool isSelected = false;
  const BoosterConfigItem* config = nullptr;
};

// All of them in the order of their levels, and one more for a video.
class BoosterPrePlayRow : public BaseUIComp {
  FIELDS(BoosterPrePlayRow)
  std::vector<Ref<BoosterPrePlayItem>> boosters;
  Ref<Object> groupButtonAds, groupButtonPlayBig;  // the popup's buttons, with and without that video
  Ref<Image> imgAdsPower;

  // `levelView`: the level's number. Hidden while the player has no power yet.
  void UpdateUI(bool isNewUpdate, int levelView, bool offerVideo);
  // What was chosen comes into the level that begins now.
  void Use();
  // The one of the video, besides. It comes into the stock first, so that nothing can take it away.
  void UseAdsPower();

 private:
  BoosterType freeAdsPower = BoosterType::None;
};
