// PinatasProgress.h: the bar of candies with a mark for each gift. A tap on a mark opens a bubble that shows what is in the
// gift.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "menus/rewards/GlobalRewards.h"

class Button;
class EventPinatasManager;
class Image;
class Label;

// A gift on the bar, with a bubble that lists what is in it.
class PinatasRewardInfo : public BaseUIComp {
  FIELDS(PinatasRewardInfo)
  Ref<Button> thisButton;
  Ref<Label> textNeed;  // The number of candies that the gift needs.
  Ref<Object> closed, claimed;
  Ref<Object> areaRewardInfo;  // The bubble.

  // `hookPoint` is the place on the bar, from 0 to 1, and `need` the number of candies.
  void SetData(float hookPoint, int need, bool isClaimed, const std::vector<PrimitiveRewardInfo>& rewards);
  // Lets the bubble grow or shrink; `callback` is called at the end of that.
  void ShowOrHideInfo(bool isShow, Action<> callback = {});
  void HideInfo();
  bool IsShown() const { return shown; }
  bool IsEmpty() const { return arrayRewardItem.empty(); }  // The table doesn't say what is in the gift.

 private:
  GlobalRewards::Items arrayRewardItem;
  bool shown = false;
};

class PinatasProgress : public BaseUIComp {
  FIELDS(PinatasProgress)
  Ref<PinatasRewardInfo> gift;  // The template that is copied for each gift.
  Ref<Image> imgProgress;
  Ref<Label> textCandy;

  void SetGifts(const EventPinatasManager& pinatas);
  void UpdateUI(float candy);
  // Fills the bar from what it shows to so many candies.
  Routine CRFill(int candy);
  // A gift was tapped: opens its bubble, or closes it. Another open bubble closes first.
  void OnMilestone(int index);

 private:
  std::vector<Ref<PinatasRewardInfo>> arrayMilestone;
  float shownCandy = 0;
};
