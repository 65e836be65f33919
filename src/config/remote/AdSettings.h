// AdSettings.h: when interstitials come, the ads that cover the screen between levels. These settings are a part of GameRemoteConfig.
//
// The server sends them as short texts. Each function called Take… reads one of them, and the .cpp file shows an example.
#pragma once
#include <string>
#include <vector>

class SettingsText;

class AdSettings {
 public:
  // Does an ad come when the player goes back to the home screen, or returns after an interruption?
  bool IsShowAdsBackToMain() const { return IsShowAds(LevelCheckShowAdsBackToMain, IsShowAdsBackToMainUntil); }
  bool IsShowAdsInterrupt() const { return IsShowAds(LevelCheckShowAdsInterrupt, IsShowAdsInterruptUntil); }

  // Meant for ads that come from this level on at every so many levels, or if `isTime`, after so many seconds. Nothing asks for
  // these steps yet.
  struct AdsInterStep {
    int level = -1;
    int value = -1;
    bool isTime = false;
  };
  int GetAdsInterStart() const;
  AdsInterStep GetAdsInterStep(int levelView) const;

  // The rule for interstitials. Another rule holds for players who found the game through one of certain ad campaigns.
  bool GetUnlockAdsInternActive() const { return UnlockAdsInternActive; }
  int GetUnlockAdsInternDay() { return InterRule().day; }
  int GetUnlockAdsInternLevelStart() { return InterRule().levelStart; }
  int GetUnlockAdsInternLevelStep() { return InterRule().levelStep; }
  float GetUnlockAdsInternTime() { return InterRule().time; }
  const std::string& CurEventCampId();  // the player's campaign, or "" if it is unknown

 protected:
  void TakeAdsInterControl(const SettingsText& text);
  void TakeAdsInterOrder(const SettingsText& text);
  void TakeUnlockAdsIntern(const SettingsText& text);
  void TakeAdsCampIAP(const SettingsText& text);

 private:
  struct InterstitialRule {
    int day = 0;  // from this day after the first start on
    int levelStart = 2;  // and from this highest level on
    int levelStep = 2;  // one ad in so many chances
    float time = 30;  // Nothing uses this yet.
    void Take(const SettingsText& text);
  };
  static bool IsShowAds(int levelCheck, bool until);
  const InterstitialRule& InterRule();

  // An ad comes at levels up to this one if `Until` is true, and else at those above it.
  int LevelCheckShowAdsBackToMain = 0, LevelCheckShowAdsInterrupt = 0;
  bool IsShowAdsBackToMainUntil = false, IsShowAdsInterruptUntil = false;
  std::vector<AdsInterStep> AdsInterOrderDict;
  bool UnlockAdsInternActive = false;
  InterstitialRule UnlockAdsIntern, AdsCampIap;
  std::vector<std::string> AdsCampIapCampName = {"campaign_default"};
  std::string curEventCampId;
};
