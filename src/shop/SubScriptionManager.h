// SubScriptionManager.h: does the player subscribe, and since when?
#pragma once
#include "framework/core/Singleton.h"

class SubScriptionManager : public SingletonMono<SubScriptionManager> {
  FIELDS(SubScriptionManager)
  static inline constinit Event<> EventOnUpdateUISubScription;

  bool IsHaveSubScription() const;
  int GetTotalPurchaseTime() const { return 0; }

  bool subscribed = false;
};
