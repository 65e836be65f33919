// LevelItem.h: a level on the home's map: a ball with its number, the stars that the player has earned there, and what lies
// at it, such as a gift or an event's chest.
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
  std::vector<Ref<Object>> starOff, starOn;  // For each star both pictures: not earned, and earned.
  Ref<Object> chestItem, chestChaseItem, keyChestChaseItem;
  Ref<Object> stageFirstTry;  // a stamp: the player has won the level at the first try
  Ref<ClipPlayer> animFirstTry;
  Ref<Object> avatarRegion;  // what is shown while the player stands at this level
  Ref<Object> light;         // of avatarRegion: shines around the player's figure
  Ref<Object> companion;     // of avatarRegion: somebody who stands beside the player, on the side where there is room
  Res<Sprite> current;       // the ball's look while the player stands here
  int d = 0;                 // difficulty

  int LevelIndex() const { return levelIndex; }
  // Shows this level (from 0) as it is while the player stands at the level `next`.
  void Show(int level, int next);

  // ---- Its parts. `isRewarded`: the player has taken the gift of this level
  void SetLevelIndex(int level);
  void SetUnlockedState(int starNum, bool isRewarded);
  void SetLockState(bool isRewarded);
  void ShowAvatarRegion(bool shown);  // The player stands here.

  // A level that was won at the first try, whose stamp comes in a show of its own. Until then it is hidden. -1: none.
  static inline int levelToStamp = -1;
  void UpdateFirstTryUI(bool shown) { stageFirstTry->SetActive(shown); }
  void PlayFirstTryAnim();
  // ---- For the show after a level
  void GainStar(int star);  // from 0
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
