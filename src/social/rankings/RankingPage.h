// RankingPage.h: a page of the ranking area that an event fills, while it has something to show.
#pragma once
#include "framework/ui/BaseUIComp.h"

class RankingPage : public BaseUIComp {
  FIELDS(RankingPage)
  virtual bool CanShow() const { return false; }
  virtual void UpdateUI() {}
  virtual void OnSeen() {}  // its news have been
  static inline constinit Event<> OnChanged;
};
