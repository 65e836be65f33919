// AdService.h: the platform that brings ads. A desktop has none, so the videos are the game's own: they count down, and can be
// skipped. Scripts and testers change how well it works: `set AdService.hasAds false`.
#pragma once
#include "engine/data/Layouts.h"
#include "framework/core/Singleton.h"
#include "services/ads/AdsType.h"

enum class eAdEvent : int { Started, Loaded, LoadFailed, Displayed, DisplayFailed, Hidden, Clicked, Rewarded, RevenuePaid };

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
  float loadTime = 1;        // seconds
  int failures = 0;          // so many loads fail next
  float lateReward = 0;      // seconds between the end of a video and the word that it was watched
  bool isShown = true;       // else an ad that is asked for never appears, and nobody tells
  float length = 5;          // of a video
  bool needsConsent = false; // of the player, as where ads are chosen for him; these aren't

  static inline Action<const AdEvent&> OnEvent;
  static constexpr const char* Network = "Rollix";

  void StartUp(const std::string& key);
  void Load(AdsType type, const std::string& id);
  bool IsReady(AdsType type, const std::string& id) const { return hasAds && ready.Get(std::string(NameOf(type)) + id); }
  void Show(AdsType type, const std::string& id);
  // Called by the sheet that shows it.
  void End(AdsType type, const std::string& id, bool watched);

  // The player has tapped it: its page comes over the game.
  void Click(AdsType type, const std::string& id);

  void CreateBanner(const std::string& id, BannerPosition position);
  void SetBannerVisible(bool visible);

  // ---- May ads be chosen for this player? He is asked once.
  enum class eConsent : int { Fine = 0, Failed = 1, Offline = 2 };
  eConsent UpdateConsentInfo() const;
  Task<eConsent> LoadAndShowFormIfRequired();
  bool CanRequestAds() const;

 private:
  void OnBannerTapped();
  Routine CRLoad(AdsType type, std::string id);
  Routine CREnd(AdsType type, std::string id, bool watched);
  bool IsConsentMissing() const;

  Map<std::string, bool> ready;
  Ref<Object> banner;
  std::string bannerId;
};
