// StandardReports.h: the reports on purchases, menus, levels and coins that every game makes in the same words. This is a part of
// TrackingManager. Each function takes more values that the report shall have.
#pragma once
#include "services/analytics/TrackingValues.h"

class StandardReports {
 public:
  // Preferences that hold the level and its mode of the last StandardLevelStart.
  static constexpr const char *LEVEL = "firebase_currentlevel", *MODE = "firebase_currentmode";

  // ---- Purchases and menus
  bool TrackCostCenter = false;  // Each purchase is also reported for the makers' accounts. Set in the scene
  void TrackIAPClick(const std::string& packageId, const std::string& location);
  void TrackIAPPurchase(const std::string& packageId, const std::string& transactionId, const std::string& location);
  // How long a menu was open, in seconds.
  void TrackMenuActiveTime(const std::string& menuName, float time, const TrackingValues& additionalParams = {});

  // ---- Levels. These two also tell AdsManager whether a level is being played.
  void StandardLevelStart(int currentLevel, const std::string& currentMode, const TrackingValues& additionalParams = {});
  void StandardLevelEnd(int currentLevel, const std::string& currentMode, bool success,
                        const TrackingValues& additionalParams = {});
  void StandardTutorialBegin(const TrackingValues& additionalParams = {});
  void StandardTutorialComplete(const TrackingValues& additionalParams = {});
  void StandardLevelUp(const std::string& character, int level, const TrackingValues& additionalParams = {});
  void StandardPostScore(const std::string& character, int level, int64_t score, const TrackingValues& additionalParams = {});
  void StandardSelectContent(const std::string& contentType, const std::string& itemId,
                             const TrackingValues& additionalParams = {});

  // ---- Coins and the like
  void StandardEarnVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                   const TrackingValues& additionalParams);
  void StandardSpendVirtualCurrency(const std::string& type, int amount, const std::string& reason,
                                    const TrackingValues& additionalParams);
};
