// SubShowItem.h: one of the things that subscribers get, on the screens that offer it.
#pragma once
#include "framework/ui/BaseUIComp.h"
#include "startup/config/SubScriptionConfig.h"

class SubShowItem : public BaseUIComp {
  FIELDS(SubShowItem)
  eSubShowItemType itemType = eSubShowItemType::None;
};
