// SubShowItem.h: one of the things that subscribers get, on the screens that offer it.
#pragma once
#include "config/SubScriptionConfig.h"
#include "framework/ui/BaseUIComp.h"

class SubShowItem : public BaseUIComp {
  FIELDS(SubShowItem)
  eSubShowItemType itemType = eSubShowItemType::None;
};
