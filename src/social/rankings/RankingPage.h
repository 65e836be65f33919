// RankingPage.h: a page of the ranking area that belongs to an event. The event overrides these functions.
#pragma once
#include "framework/ui/BaseUIComp.h"

class RankingPage : public BaseUIComp {
  FIELDS(RankingPage)
  virtual bool CanShow() const { return false; }
  virtual void UpdateUI() {}
  virtual void OnSeen() {}                    // The player has seen the page, and its badge may go.
  static inline constinit Event<> OnChanged;  // The event has begun or ended, or has news.
};
