// DynamicLiveOpsManager.h: offers and events that are set up for groups of players while the game is out.
#pragma once
#include "framework/core/Singleton.h"

class DynamicLiveOpsManager : public SingletonMono<DynamicLiveOpsManager> {
  FIELDS(DynamicLiveOpsManager)
  // `configPw` opens the configuration files.
  void Init(const std::string& configPw) {}
  void RegisterSaveData() {}
  void CheckRegisterLiveOpsList() {}
  // Takes what was downloaded last.
  void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) {}
  // The player leaves now.
  void UpdateProfileData() {}
};
