#include "config/remote/AdSettings.h"

#include <algorithm>

#include "config/remote/SettingsText.h"
#include "player/GameData.h"
#include "services/analytics/AttributionAnalytics.h"

bool AdSettings::IsShowAds(int levelCheck, bool until) {
  const int playersLevel = GameData::I->MaxLevelPlayed() + 1;
  return until ? playersLevel <= levelCheck : playersLevel > levelCheck;
}

// "back;on;10;interrupt;off;4": an ad comes when the player returns to the home screen from levels up to 10, and after
// interruptions from level 5 on.
void AdSettings::TakeAdsInterControl(const SettingsText& text) {
  if (text.Count() != 6) return;
  if (text[0] == "back") IsShowAdsBackToMainUntil = text[1] != "off";
  text.Take(2, LevelCheckShowAdsBackToMain);
  if (text[3] == "interrupt") IsShowAdsInterruptUntil = text[4] != "off";
  text.Take(5, LevelCheckShowAdsInterrupt);
}

// "5;2;10;time_30": from level 5 on an ad comes at every second chance, from level 10 on every 30 seconds.
void AdSettings::TakeAdsInterOrder(const SettingsText& text) {
  AdsInterOrderDict.clear();
  for (size_t i = 0; i + 1 < text.Count(); i += 2) {
    constexpr std::string_view TIME = "time_";
    AdsInterStep step;
    if (!text.Take(i, step.level)) return;
    std::string_view value = text[i + 1];
    step.isTime = Text::StartsWith(value, TIME);
    if (step.isTime) value.remove_prefix(TIME.size());
    if (SettingsText(value).Take(0, step.value)) AdsInterOrderDict.push_back(step);
  }
}

int AdSettings::GetAdsInterStart() const {
  constexpr int USUAL_LEVEL = 6;
  return AdsInterOrderDict.empty() ? USUAL_LEVEL : AdsInterOrderDict.front().level;
}

AdSettings::AdsInterStep AdSettings::GetAdsInterStep(int levelView) const {
  AdsInterStep step;
  for (const AdsInterStep& next : AdsInterOrderDict) {
    if (next.level > levelView) break;
    step = next;
  }
  return step;
}

// ---- The rule, and that for certain campaigns

// "off", or "0;2;2;30": the numbers of an InterstitialRule.
void AdSettings::TakeUnlockAdsIntern(const SettingsText& text) {
  const bool isOff = text.Count() == 1 && text[0] == "off";
  if (isOff) {
    UnlockAdsInternActive = false;
    return;
  }
  if (!text.Has(4)) return;
  UnlockAdsInternActive = true;
  UnlockAdsIntern.Take(text);
}

// "0;2;2;30;spring;summer": the rule for players who came through the ad campaigns "spring" and "summer".
void AdSettings::TakeAdsCampIAP(const SettingsText& text) {
  if (text.Count() < 4) return;
  AdsCampIap.Take(text);
  for (size_t i = 4; i < text.Count(); i++)
    if (std::ranges::count(AdsCampIapCampName, text[i]) == 0) AdsCampIapCampName.emplace_back(text[i]);
}

void AdSettings::InterstitialRule::Take(const SettingsText& text) {
  text.Take(0, day);
  text.Take(1, levelStart);
  text.Take(2, levelStep);
  text.Take(3, time);
}

const std::string& AdSettings::CurEventCampId() {
  if (curEventCampId.empty()) curEventCampId = AttributionAnalytics::Campaign();
  return curEventCampId;
}

const AdSettings::InterstitialRule& AdSettings::InterRule() {
  return std::ranges::count(AdsCampIapCampName, CurEventCampId()) ? AdsCampIap : UnlockAdsIntern;
}
