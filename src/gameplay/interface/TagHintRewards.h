// TagHintRewards.h: how much more a level that is won at the first try brings for the running events that collect things. The harder it
// is, the more.
#pragma once
#include "config/GlobalLooks.h"
#include "framework/ui/BaseUIComp.h"

class Label;

ENUM(eTagHintType, None = -1, UserLeague, CollectItem)

// One event's things, while it collects them.
class TagHintInfo : public BaseUIComp {
  FIELDS(TagHintInfo)
  eTagHintType tagHintType = eTagHintType::None;
  Ref<Image> imgReward;
  Ref<Label> textAmount;
  Ref<Object> plus;  // before it

  void UpdateUI(const std::string& strAmount);
  void CheckETagHintType();
  void UpdatePlus(bool isActive);
};

class TagHintRewards : public BaseUIComp {
  FIELDS(TagHintRewards)
  std::vector<Ref<TagHintInfo>> listRewardItem;
  Ref<Label> textInfoHint;  // its term shows {[x]}

  void UpdateUI(GlobalLooks::Banner banner);
};
