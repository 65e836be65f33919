// DynamicLiveOpsManager.h: content and offers that are set up for groups of players while the game is out.
//
//   .cpp     the server's list of live-ops; a handler for each type takes their content
//   .Offers  offers by rules: which one is on, and when it is triggered
//
// An offer by rules: a rule starts a run (EventSave), its manager gets the tables of the server's event, and CanTrigger
// shows it to the player at a fitting moment. The manager reports its end and its purchase.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/LiveOpsEventData.h"
#include "liveops/LiveOpsRecords.h"

struct ProfileStatDataInfo;

// Takes the content of one type of live-ops.
class IDynamicLiveOpsData {
 public:
  virtual ~IDynamicLiveOpsData() = default;
  // A new or newer one: its status becomes Updating while content is fetched, else Error.
  virtual void OnUpdateConfig(LocalDynamicLiveOpsInfo& info) = 0;
  // Reads the content that is on this device. `onlineData`: the server has just named it; `isOnlineDataUnchanged`: and it
  // is what was read before.
  virtual void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged) = 0;
  virtual void OnFailDownload() = 0;
  virtual void OnFailRequest() = 0;
  virtual void OnInactive() = 0;  // the server has it no more
};

class DynamicLiveOpsManager : public SingletonMono<DynamicLiveOpsManager>, public ISaveData {
  FIELDS(DynamicLiveOpsManager)
  static constexpr int64_t EventShowMinDuration = 900;  // seconds: with less left, an offer may be cut short
  DynamicLiveOpsDataSave Data;

  static inline constinit Event<eDynamicLiveOpsType, bool> OnLiveOpsUpdated;  // content was read; is it the server's newest?
  // The player's segments are known, or can't be had now.
  static inline constinit Event<> OnEventSegmentDataReady, OnEventSegmentDataFailed;

  // ---- The start
  // `configPw` opens protected archives.
  void Init(const std::string& configPw);
  void CheckRegisterLiveOpsList();
  void RegisterLiveOps(eDynamicLiveOpsType type, IDynamicLiveOpsData* handler) { registerLiveOpsDict.Set(type, handler); }
  void RefreshLocalData(bool onlineData, bool isOnlineDataUnchanged);

  // ---- The server's list, once after the sign-in
  Task<> UpdateDynamicLiveOps();
  void RestartDynamicLiveOps() { isFinishGetLiveOpsList = false; }
  void RefreshLiveOpsList(const std::vector<DynamicLiveOpsInfo>& list);
  void DownloadSuccessed(eDynamicLiveOpsType type, const std::string& id);
  void DownloadFailed(eDynamicLiveOpsType type);
  LocalDynamicLiveOpsInfo* FindLocal(eDynamicLiveOpsType type);  // none when there is none

  // ---- The player's habits
  LiveOpsUserProfile& SegData() { return Data.profileData; }
  void SetStatData(const ProfileStatDataInfo& profileStat);  // from the cloud
  void UpdateProfileData();                                  // he leaves now

  // ---- Offers by rules
  static bool IsLiveOpsEvent(eDynamicEventType type);
  // The server's events that hold their tables.
  void OnAllEventDownloaded(const std::vector<DynamicEventInfo>& eventList);
  void UpdateLiveOpsEvents();
  // What to show at this place ("enterMainMenu", "enterPopup/PrePlayPopup"), the most important first. A level index below
  // 0 stands for the newest level.
  std::vector<LiveOpsEventData> CanTrigger(const std::string& location, int levelIndex);
  // The time of one that begins with its popup.
  void Begin(eDynamicEventType type);
  void OnLiveOpsEventEnded(eDynamicEventType type, const std::string& eventName);
  void OnLiveOpsEventPurchase(eDynamicEventType type, const std::string& eventName);
  void OnLiveOpsEventShowStartup(eDynamicEventType type);  // not again today

  void RegisterSaveData() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;

 private:
  bool SetRules(const std::vector<GOfferSettings>& settings);
  void OnRulesUpdated(eDynamicLiveOpsType type, bool onlineData);
  void TryLoadSaveEvent();
  void ForgetOthers(eDynamicEventType type, const std::vector<DynamicEventInfo>& eventList);
  void OnNewDay();
  Map<eDynamicEventType, RulesInPlay> FindRulesInPlay() const;
  bool IsUsedUp(const LiveOpsEventData& rule) const;
  void CheckRun(EventSave& save, const RulesInPlay& rules);
  void StartRun(eDynamicEventType type, EventSave& save, const RulesInPlay& rules);
  void HandOver(eDynamicEventType type, EventSave& save);
  void Close(eDynamicEventType type);
  const LiveOpsEventData* FindRule(int eventId) const;
  const DynamicEventInfo* FindTables(const std::string& eventName) const;

  Map<eDynamicLiveOpsType, IDynamicLiveOpsData*> registerLiveOpsDict;
  bool isFinishGetLiveOpsList = false;
  std::vector<DynamicEventInfo> dynamicEventList;
  std::vector<LiveOpsEventData> liveopsEventList;
  bool knowsEvents = false, knowsRules = false;  // the server's, or those of the last run: a list may also be empty
  std::vector<int> listEventTriggeredInToday;
  bool isUpdating = false;
};
