// GlobalInfo.h: all that many screens share, under one name. Each base can be used alone, and is then all that a file includes.
#pragma once
#include "config/GlobalConstants.h"
#include "config/GlobalLooks.h"
#include "config/GlobalTexts.h"
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"
#include "menus/widgets/GlobalRewards.h"
#include "shop/sales/GlobalStore.h"

class GlobalInfo : public SingletonMono<GlobalInfo>,
                   public GlobalConstants,
                   public GlobalLooks,
                   public GlobalRewards,
                   public GlobalStore,
                   public GlobalTexts,
                   public TouchFeel {
  FIELDS(GlobalInfo)
  using SingletonMono<GlobalInfo>::I;
  using SingletonMono<GlobalInfo>::FindInstance;

  // Of the booster button in a level: set, called and cleared by it.
  static inline Action<> actionUseFillBooster;
};
