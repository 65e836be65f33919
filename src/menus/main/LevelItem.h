// LevelItem.h: a level on the player's way: its number, the stars earned there, and what waits at it.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class Image;
class Label;
class Sprite;

class LevelItem : public BaseUIComp {
  FIELDS(LevelItem)
  NESTED_ENUM(eItemType, None = -1, ChestItem, ChestChase, KeyChestChase)

  Ref<BaseButton> button;
  Ref<Image> imgBall, imgIconBoss;
  Ref<Label> textLevelName;
  std::vector<Ref<Object>> starOff, starOn;  // one of each for every star
  Ref<Object> chestItem, chestChaseItem, keyChestChaseItem;
  Ref<Object> stageFirstTry;    // won at the first try
  Ref<ClipPlayer> animFirstTry;
  Ref<Object> avatarRegion;     // the player stands here
  Ref<Object> light;            // around him
  Ref<Object> companion;        // and somebody beside him, on the side where there is room
  Res<Sprite> current;
  int d = 0;                    // difficulty

  int LevelIndex() const { return levelIndex; }
  void SetLevelIndex(int level);  // from 0
  void SetUnlockedState(int starNum, bool isRewarded);
  void SetLockState(bool isRewarded);
  static inline int levelToStamp = -1;  // won at the first try: the stamp comes in a show of its own, which is still due
  void UpdateFirstTryUI(bool shown) { stageFirstTry->SetActive(shown); }
  void PlayFirstTryAnim();
  void ShowAvatarRegion(bool shown);
  // While the player watches: a star comes (from 0); the level opens.
  void GainStar(int star);
  void Open();

  void Start() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnClick();
  void ShowStars(int starNum);
  void CheckUpdateImgBoss();
  void UpdateGift(bool isRewarded);
  int levelIndex = -1;
};
