// StreakPrePlay.h: shows the player's crowns and the powers that they bring. The card of a level has such a strip, and so
// has the popup that explains crowns:
//
//   <StreakPrePlay name="streakProgress" use="Parts/CrownStrip" at="top" pos="0,-388"/>
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;

// StreakPrePlayItem: one crown of the strip, and the powers that a level begins with if the player has so many crowns.
class StreakPrePlayItem : public BaseUIComp {
  FIELDS(StreakPrePlayItem)
  int streakIndex = 0;  // 0 for the first crown
  Ref<Image> crown;
  std::vector<Ref<Image>> listImgBooster;  // one for each power
  Ref<Object> interactObject;  // marks the item if the next level begins with these powers

  void SetEnable();
  void SetDisable();
  void Awake() override;
};

class StreakPrePlay : public BaseUIComp {
  FIELDS(StreakPrePlay)
  std::vector<Ref<StreakPrePlayItem>> streakPrePlayItems;
  Ref<Image> imgStreakProgress;  // a bar that fills
  std::vector<float> progressPercent;  // how full it is for no crown, for one, and so on: from 0 to 1

  void SetProgress(int count);  // crowns
  void OnButtonInfoClick();
  void OnEnable() override;
};
