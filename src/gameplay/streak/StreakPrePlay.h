// StreakPrePlay.h: the crowns and the powers that they bring: on the card of a level, and where they are explained.
//
//   <StreakPrePlay name="streakProgress" use="Parts/CrownStrip" at="top" pos="0,-388"/>
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;

// One more crown, and the powers of a level that begins with so many.
class StreakPrePlayItem : public BaseUIComp {
  FIELDS(StreakPrePlayItem)
  int streakIndex = 0;                         // crowns, from 0 for the first
  Ref<Image> crown;
  std::vector<Ref<Image>> listImgBooster;      // one for each power
  Ref<Object> interactObject;                  // shown while the next level begins with these

  void SetEnable();
  void SetDisable();
  void Awake() override;
};

class StreakPrePlay : public BaseUIComp {
  FIELDS(StreakPrePlay)
  std::vector<Ref<StreakPrePlayItem>> streakPrePlayItems;
  Ref<Image> imgStreakProgress;        // a filled bar
  std::vector<float> progressPercent;  // of the bar, for no crown, one …

  void SetProgress(int count);
  void OnButtonInfoClick();
  void OnEnable() override;
};

// The same powers on the home's play button.
class StreakButtonPlayView : public BaseUIComp {
  FIELDS(StreakButtonPlayView)
  Ref<Object> content, colorBallObject, boomerangObject, rocketBallObject;

  // None, or below 1: it hides.
  void UpdateUI(int count);
};
