// PinatasProgress.h: the bar of candies with a mark for each gift. A tap on one shows what is in it.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/widgets/GlobalRewards.h"

class Button;
class EventPinatasManager;
class Image;
class Label;

// A gift on the bar, with a bubble that lists what is in it.
class PinatasRewardInfo : public BaseUIComp {
  FIELDS(PinatasRewardInfo)
  Ref<Button> thisButton;
  Ref<Label> textNeed;         // candies
  Ref<Object> closed, claimed;
  Ref<Object> areaRewardInfo;  // the bubble

  void SetData(float hookPoint, int need, bool isClaimed, const std::vector<PrimitiveRewardInfo>& rewards);
  void ShowOrHideInfo(bool isShow, Action<> callback = {});
  void HideInfo();
  bool IsShown() const { return shown; }

 private:
  GlobalRewards::Items arrayRewardItem;
  bool shown = false;
};

class PinatasProgress : public BaseUIComp {
  FIELDS(PinatasProgress)
  Ref<PinatasRewardInfo> gift;  // the template of all
  Ref<Image> imgProgress;
  Ref<Label> textCandy;

  void SetGifts(const EventPinatasManager& pinatas);
  void UpdateUI(float candy);
  Routine CRFill(int candy);
  // One bubble at a time.
  void OnMilestone(int index);

 private:
  std::vector<Ref<PinatasRewardInfo>> arrayMilestone;
  float shownCandy = 0;
};
