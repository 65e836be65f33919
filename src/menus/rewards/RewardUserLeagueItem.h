// RewardUserLeagueItem.h: shows how many times more a hard level counts for the league: "x3", with a skull.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Image;
class Label;

class RewardUserLeagueItem : public BaseUIComp {
  FIELDS(RewardUserLeagueItem)
  Ref<Object> icon;
  Ref<Image> imgBoss;
  Ref<Label> TextAmount;

  void UpdateUI(int difficulty);
};
