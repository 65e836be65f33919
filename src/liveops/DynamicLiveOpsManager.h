// DynamicLiveOpsManager.h: offers and events that are set up for groups of players while the game is out.
#pragma once
#include "framework/core/Singleton.h"
#include "liveops/DynamicEventInfo.h"

class DynamicLiveOpsManager : public SingletonMono<DynamicLiveOpsManager> {
  FIELDS(DynamicLiveOpsManager)
  // The player's segments are known, or can't be had now.
  static inline constinit Event<> OnEventSegmentDataReady, OnEventSegmentDataFailed;

  // `configPw` opens the configuration files.
  void Init(const std::string& configPw) {}
  void RegisterSaveData() {}
  void CheckRegisterLiveOpsList() {}
  // Takes what was downloaded last.
  void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) {}
  // Offers that need a trigger, and are not simply there while their time lasts.
  static bool IsLiveOpsEvent(eDynamicEventType type) {
    return type == eDynamicEventType::HardLevel || type == eDynamicEventType::RemoveAds || type == eDynamicEventType::OfferTravelDeal;
  }
  // Their descriptions, all tables being here.
  void OnAllEventDownloaded(const std::vector<DynamicEventInfo>& eventList) {}
  void OnLiveOpsEventEnded(eDynamicEventType type, const std::string& eventName) {}
  // The player leaves now.
  void UpdateProfileData() {}
};
