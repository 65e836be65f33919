// AdsBetweenLevels.h: decides whether an ad comes after a level, and shows it. Its callers reach it as a part of GameAds.
#pragma once
#include "engine/routines/Routine.h"

class AdsBetweenLevels {
 public:
  static constexpr bool StatusPackRemoveAds = true, StatusAdsInter = true;
  static inline bool CanShowRemoveAdsPopup = false;  // An ad has just followed a won level.

  // `callback` always comes: at once if there is no ad, else when the ad has closed. Go on, whatever it says.
  static void ShowInterAds(const Action<bool>& callback, const std::string& location);
  // The same without asking whether an ad may come now. A short notice announces it.
  static void ShowInterWithPopup(const Action<bool>& callback, const std::string& location, const std::string& placement = "");
  static bool CanShowAdsInter();
  // Despite their names, the next two also count. Call each once for each chance to show an ad.
  static bool CanShowAdsInterByRemote();     // The server may want an ad only at every n-th chance.
  static bool CanShowAdsInterByLastLogin();  // Some chances may be left out; GameData keeps how many.
  // Whether the player has come so far, and has played for so many days, that there are ads between levels.
  static bool IsUnlockedAdsIntern();

 private:
  static Task<> ShowAfterBreak(Action<bool> callback, std::string location, std::string placement);
  static inline int sLevelCount = 0;  // Chances for an ad in this run of the game.
};
