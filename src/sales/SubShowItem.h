// SubShowItem.h: the picture of one thing that members of the club get, on the screens that sell the club.
#pragma once
#include "config/SubScriptionConfig.h"
#include "framework/ui/BaseUIComp.h"

class SubShowItem : public BaseUIComp {
  FIELDS(SubShowItem)
  eSubShowItemType itemType = eSubShowItemType::None;
};
