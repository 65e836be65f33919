// GameAds.h: when ads may come. The game's own ads manager.
#pragma once
#include "services/ads/AdsManager.h"

class GameAds : public AdsManager {
  FIELDS(GameAds)
  static constexpr bool StatusPackRemoveAds = true, StatusAdsInter = true, StatusAdsBanner = true;
  static constexpr double REWARD_INTERVAL = 3;  // seconds between two videos
  static inline constinit Event<> OnRemoveAdsChanged;  // by a purchase, or by the club
  static inline constinit Event<> OnWatchAdsSuccess;  // a video, to its end
  static inline bool CanShowRemoveAdsPopup = false;   // the player has just met an ad after a win

  // ---- A video for a reward: true when it was watched to its end, false when the player has left it. No answer comes when
  // none could be shown, as without a network: that refuses nothing, so never wait for it. On true give the goods and count at
  // once, by the manager; all is saved when the callback returns. The tap settles for what: midnight may pass meanwhile.
  static void ShowReward(const Action<bool>& callback, const std::string& location, const std::string& itemType,
                         bool isShowNotify = true);
  // Would one come now? For buttons that are left out without.
  static bool CanShowReward();

  // ---- An ad where one level leads to the next. The callback always comes, when it has closed; go on whatever it says.
  static void ShowInterAds(const Action<bool>& callback, const std::string& location);
  static void ShowInterWithPopup(const Action<bool>& callback, const std::string& location, const std::string& placement = "");
  static bool CanShowAdsInter();
  static bool CanShowAdsInterByRemote();     // counts the chances
  static bool CanShowAdsInterByLastLogin();  // counts down those that are left out
  static bool IsUnlockedAdsIntern();

  // `checkRemote`: remote configuration must want banners; `checkInters`: the player must have come so far that ads between
  // levels are open.
  static bool CanShowAdsBanner(bool checkRemote = true, bool checkInters = true);
  void ShowBanner() override;

  // By purchase, for a while by watched ads, or as a subscriber.
  bool IsAdsRemoved() const override;
  static bool IsAdsRemovedSaveData() { return AdsManager::I->Data().RemoveAds; }

  void Start() override;
  void OnAllDataLoaded() override;
  void OnRewardAdsViewed(bool completed) override;

 private:
  static Task<> ShowAfterBreak(Action<bool> callback, std::string location, std::string placement);
  void OnInternetChanged(bool online);
  void OnClubChanged();
  static inline int sLevelCount = 0;
  static inline double lastRewardTime = 0;
  static inline bool isNetworkInited = false;
};
