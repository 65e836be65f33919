// DynamicLiveOpsManager.h: live-ops, which is content that the server sets up for groups of players, and offers by rules.
// For each type of live-ops a handler takes the content. Offers by rules stand in OfferRuns.h, and their rules in
// OfferRules.h.
//
// An offer by rules comes when it fits the player, such as before a hard level. It takes these steps:
//   1. A rule (LiveOpsEventData) begins a run, which is saved as EventSave. No more than one run of each kind is on.
//   2. The offer's manager (BaseLiveOpsEvent) gets the line of the server's calendar that holds the tables, and then goes
//      through the same steps as any event.
//   3. The home and the level popup ask CanTrigger at fitting moments. If the rule's conditions hold, the offer is shown.
//   4. The manager reports a purchase and the end.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/calendar/LatestCall.h"
#include "liveops/rules/LiveOpsRecords.h"
#include "liveops/rules/OfferRuns.h"

struct ProfileStatDataInfo;

// Takes the content of one type of live-ops.
class IDynamicLiveOpsData {
 public:
  virtual ~IDynamicLiveOpsData() = default;
  // The server has new content. The handler downloads it, or sets the status to Error.
  virtual void OnUpdateConfig(LocalDynamicLiveOpsInfo& info) = 0;
  // Reads the content that is on this device. `onlineData`: the server has just said that this is the newest.
  // `isOnlineDataUnchanged`: it is also the content that was read before.
  virtual void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) = 0;
  virtual void OnFailDownload() = 0;
  virtual void OnFailRequest() = 0;
  virtual void OnInactive() = 0;  // The server no longer has such content.
};

class DynamicLiveOpsManager : public SingletonMono<DynamicLiveOpsManager>, public ISaveData {
  FIELDS(DynamicLiveOpsManager)
  DynamicLiveOpsDataSave Data;

  // Content was read. The second argument is true if the server has just said that it is the newest.
  static inline constinit Event<eDynamicLiveOpsType, bool> OnLiveOpsUpdated;
  // It is known to which segments (groups of players) the player belongs, or that this can't be found out now.
  static inline constinit Event<> OnEventSegmentDataReady, OnEventSegmentDataFailed;

  // ---- The start
  // `configPw` is the password of protected archives.
  void Init(const std::string& configPw);
  void CheckRegisterLiveOpsList();
  void RegisterLiveOps(eDynamicLiveOpsType type, IDynamicLiveOpsData* handler) { registerLiveOpsDict.Set(type, handler); }
  void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged);

  // ---- The server's list
  // Downloads the list after the sign-in. Further calls do nothing until RestartDynamicLiveOps.
  Task<> UpdateDynamicLiveOps();
  void RestartDynamicLiveOps();
  void RefreshLiveOpsList(const std::vector<DynamicLiveOpsInfo>& list);
  void DownloadSuccessed(eDynamicLiveOpsType type, const std::string& id);
  void DownloadFailed(eDynamicLiveOpsType type);
  LocalDynamicLiveOpsInfo* FindLocal(eDynamicLiveOpsType type);  // None if this device has nothing of this type.

  // ---- The player's habits
  LiveOpsUserProfile& SegData() { return Data.profileData; }
  void SetStatData(const ProfileStatDataInfo& profileStat);  // Takes over the habits that the cloud has.
  void UpdateProfileData();                                  // Notes that the player leaves the game now.

  // ---- Offers by rules
  // True for kinds that come by rules. All other kinds follow the calendar alone.
  static bool IsLiveOpsEvent(eDynamicEventType type) { return OfferRules::TriggerPlaces().Contains(type); }
  // `eventList` holds the lines of the calendar that are for offers by rules. Their tables are on this device.
  void OnAllEventDownloaded(const std::vector<DynamicEventInfo>& eventList) { offers.TakeLines(eventList); }
  // Begins and ends runs, as the rules say now.
  void UpdateLiveOpsEvents() { offers.Update(); }
  // The offers to show at this place ("enterMainMenu", "enterPopup/PrePlayPopup"), the most important first. This begins
  // the time of those that are triggered now. `levelIndex` below 0 stands for the newest level.
  std::vector<LiveOpsEventData> CanTrigger(const std::string& location, int levelIndex) {
    return offers.Trigger(location, levelIndex);
  }
  // Begins the time of an offer whose popup opens now. See BaseLiveOpsEvent::BeginsWithPopup.
  void Begin(eDynamicEventType type) { offers.Begin(type); }
  // The present run of this kind has ended, or was bought. `eventName` is its window. It needn't be compared, since there is
  // never more than one run of a kind.
  void OnLiveOpsEventEnded(eDynamicEventType type, const std::string& eventName) { offers.OnEnded(type); }
  void OnLiveOpsEventPurchase(eDynamicEventType type, const std::string& eventName) { offers.OnBought(type); }
  // The offer was shown. Unless its rule says otherwise, it isn't triggered again today. That is forgotten when the game
  // restarts, but OfferTurn.h keeps a second popup from opening on this day.
  void OnLiveOpsEventShowStartup(eDynamicEventType type) { offers.OnShown(type); }

  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;

 private:
  void OnListed(eDynamicLiveOpsType type, IDynamicLiveOpsData& handler, const DynamicLiveOpsInfo& info);
  void OnMissing(eDynamicLiveOpsType type, IDynamicLiveOpsData& handler);
  void OnRulesUpdated(eDynamicLiveOpsType, bool onlineData) { offers.TakeNewRules(onlineData); }
  void OnNewDay() { offers.OnNewDay(); }

  Map<eDynamicLiveOpsType, IDynamicLiveOpsData*> registerLiveOpsDict;
  bool hasLiveOpsList = false;  // The server has answered since the last restart.
  LatestCall askingForList;

  OfferRuns offers{Data.liveopsEventData, *this};  // It reads and writes that part of the record.
};
