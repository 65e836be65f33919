// GameAds.h: when ads may come. The game's own ads manager.
#pragma once
#include "services/ads/AdsManager.h"

class GameAds : public AdsManager {
  FIELDS(GameAds)
  static inline constinit Event<> OnWatchAdsSuccess;  // a video, to its end
  // `checkRemote`: remote configuration must want banners; `checkInters`: the player must have come so far that ads between
  // levels are open.
  static bool CanShowAdsBanner(bool checkRemote, bool checkInters);
  // The callback tells whether one was shown, when it has closed.
  // A video for a reward: true when it was watched to its end. No answer comes when there is none to show.
  static bool CanShowReward() { return false; }
  static void ShowReward(const Action<bool>& callback, const std::string& location, const std::string& itemType,
                         bool isShowNotify) {}
  static void ShowInterAds(const Action<bool>& callback, const std::string& location) { callback(false); }
};
