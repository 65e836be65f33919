// RewardUserLeagueItem.h: how much more a hard level counts for the league.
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
