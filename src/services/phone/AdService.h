// AdService.h: the platform from which ads come. A desktop has none, so this class plays one: its videos count down, and can
// be skipped. Testers and scripts can make it fail by the fields below: `set AdService.hasAds false`.
#pragma once
#include "engine/layouts/Layouts.h"
#include "framework/core/Singleton.h"
#include "services/ads/AdsType.h"

enum class eAdEvent : int { Started, Loaded, LoadFailed, Displayed, DisplayFailed, Hidden, Clicked, Rewarded, RevenuePaid };

// What the platform reports about an ad.
struct AdEvent {
  eAdEvent event;
  AdsType type = AdsType::Banner;
  std::string id = {};
  std::string errorCode = {}, errorMessage = {};
  double revenue = 0;
};

class AdService : public SingletonMono<AdService> {
  FIELDS(AdService)
  bool hasAds = true;
  float loadTime = 1;         // seconds until an ad is loaded
  int failures = 0;           // The next so many ads can't be loaded.
  float lateReward = 0;       // seconds between the end of a video and the event that it was watched
  bool isShown = true;        // false: an ad never appears when it should, and no event says so.
  float length = 5;           // of a video, in seconds
  bool needsConsent = false;  // The player must be asked for consent, as with ads that are chosen by personal data.

  static inline Action<const AdEvent&> OnEvent;
  static constexpr const char* Network = "Rollix";

  void StartUp(const std::string& key);
  void Load(AdsType type, const std::string& id);
  bool IsReady(AdsType type, const std::string& id) const { return hasAds && ready.Get(std::string(NameOf(type)) + id); }
  void Show(AdsType type, const std::string& id);
  // VideoSheet, which shows the ad, calls this when it closes.
  void End(AdsType type, const std::string& id, bool watched);

  // The player has tapped the ad: its page opens over the game.
  void Click(AdsType type, const std::string& id);

  void CreateBanner(const std::string& id, BannerPosition position);
  void SetBannerVisible(bool visible);

  // ---- Consent. The player is asked once
  enum class eConsent : int { Fine = 0, Failed = 1, Offline = 2 };
  eConsent UpdateConsentInfo() const;
  Task<eConsent> LoadAndShowFormIfRequired();
  bool CanRequestAds() const;

 private:
  void OnBannerTapped();
  Routine CRLoad(AdsType type, std::string id);
  Routine CREnd(AdsType type, std::string id, bool watched);
  bool IsConsentMissing() const;

  Map<std::string, bool> ready;  // ads that are loaded, by kind and id together
  Ref<Object> banner;
  std::string bannerId;
};
