// TagHintRewards.h: shows how much more the running events give for a level that is won at the first try: "x2", for
// instance. The harder the level is, the more they give.
#pragma once
#include "config/GlobalLooks.h"
#include "framework/ui/BaseUIComp.h"

class Label;

ENUM(eTagHintType, None = -1, UserLeague, CollectItem)

// TagHintInfo: the things of one event. Hidden if the event doesn't run.
class TagHintInfo : public BaseUIComp {
  FIELDS(TagHintInfo)
  eTagHintType tagHintType = eTagHintType::None;
  Ref<Image> imgReward;
  Ref<Label> textAmount;
  Ref<Object> plus;  // a "+" between this event and the one before

  void UpdateUI(const std::string& strAmount);
  void CheckETagHintType();
  void UpdatePlus(bool isActive);
};

class TagHintRewards : public BaseUIComp {
  FIELDS(TagHintRewards)
  std::vector<Ref<TagHintInfo>> listRewardItem;
  Ref<Label> textInfoHint;  // a sentence with the factor as {[x]}

  void UpdateUI(GlobalLooks::Banner banner);
};
