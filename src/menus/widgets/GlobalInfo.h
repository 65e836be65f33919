// GlobalInfo.h: the looks, texts, prices and rules that many screens share, under one name. Each base class can also be used
// alone; a file that needs only one of them includes only that one.
#pragma once
#include "config/GlobalConstants.h"
#include "config/GlobalLooks.h"
#include "config/GlobalTexts.h"
#include "config/players/PlayerDevice.h"
#include "config/players/RandomPlayer.h"
#include "downloads/GlobalDownloads.h"
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"
#include "menus/rewards/GlobalRewards.h"
#include "sales/GlobalClub.h"
#include "sales/GlobalStore.h"

class GlobalInfo : public SingletonMono<GlobalInfo>,
                   public GlobalClub,
                   public GlobalConstants,
                   public GlobalDownloads,
                   public GlobalLooks,
                   public GlobalRewards,
                   public GlobalStore,
                   public GlobalTexts,
                   public PlayerDevice,
                   public RandomPlayer,
                   public TouchFeel {
  FIELDS(GlobalInfo)
  using SingletonMono<GlobalInfo>::I;
  using SingletonMono<GlobalInfo>::FindInstance;

  // Belongs to the booster button in a level, which alone sets, calls and clears it.
  static inline Action<> actionUseFillBooster;
};
