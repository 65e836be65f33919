// AdOnScreen.h: the ad that covers the whole screen, from the call that shows it until its end. There is only one at a time.
#pragma once
#include "services/ads/AdPlaces.h"

class AdOnScreen {
 public:
  // The callbacks get whether the ad was shown, or for a video, whether it was watched to its end.
  void Begin(AdPlaces::Place adPlace, Action<bool> callback);
  void AddCallback(Action<bool> callback);  // behind the others
  void Appear() { isShown = true; }
  // The ad is over, or has never appeared. A callback may show the next ad.
  void End(bool result);

  bool HasBegun() const { return place != nullptr; }  // It appears soon, or is there already.
  bool IsRunning() const { return isShown || HasBegun(); }
  bool IsRunningOrJustOver() const;

 private:
  AdPlaces::Place place;
  std::vector<Action<bool>> callbacks;
  bool isShown = false;
  std::optional<double> closedAt;  // in real seconds
};
