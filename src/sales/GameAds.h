// GameAds.h: decides when ads may appear: videos that the player watches for a reward, ads between levels, and the banner.
// How an ad is loaded and shown is the matter of AdsManager.
#pragma once
#include "sales/AdsBetweenLevels.h"
#include "services/ads/AdsManager.h"

class GameAds : public AdsManager, public AdsBetweenLevels {
  FIELDS(GameAds)
  static constexpr bool StatusAdsBanner = true;
  static constexpr double REWARD_INTERVAL = 3;  // seconds between two videos
  // A purchase, watched videos or the club have removed the ads, or the player has left the club. Nothing is raised when the
  // time without ads that watched videos bring is over.
  static inline constinit Event<> OnRemoveAdsChanged;
  static inline constinit Event<> OnWatchAdsSuccess;  // The player has watched a video for a reward to its end.

  // ---- A video for a reward
  // `callback` gets true if the player has watched the video to its end, and false if they have left it. It is never called
  // if no video could be shown, for instance without a network, so no screen may wait for it. On true, let the manager give
  // and count the goods at once: all is saved when the callback returns. Remember at the tap what the video is for, since
  // midnight may pass while it runs. `isShowNotify`: a popup tells the player if there is no video.
  static void ShowReward(const Action<bool>& callback, const std::string& location, const std::string& itemType,
                         bool isShowNotify = true);
  // Whether a video could be shown now. Some buttons are hidden otherwise.
  static bool CanShowReward();

  // ---- The banner
  // `checkRemote`: the server's settings must want banners. `checkInters`: ads between levels must be possible, too.
  static bool CanShowAdsBanner(bool checkRemote = true, bool checkInters = true);
  void ShowBanner() override;

  // True after a purchase that removes the ads, for a while after watched videos, and for members of the club. If it is true
  // when the game starts, the banner and the ads between levels stay away until the next start, even if it becomes false.
  bool IsAdsRemoved() const override;
  // True only after a purchase that removes the ads.
  static bool IsAdsRemovedSaveData() { return AdsManager::I->Data().RemoveAds; }

  void Start() override;
  void OnAllDataLoaded() override;
  void OnRewardAdsViewed(bool completed) override;

 private:
  void OnInternetChanged(bool online);
  void OnClubChanged();
  static inline double lastRewardTime = 0;     // When the last video for a reward ended, as Clock::RealTime().
  static inline bool isNetworkInited = false;  // The device has been online in this run of the game.
};
