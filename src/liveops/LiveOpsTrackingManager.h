// LiveOpsTrackingManager.h: reports to the live-ops server: who plays, who takes part in which event and how far he comes,
// and who pays. Reports wait in a queue that is saved, and are sent 20 at a time. Each goes out only while its player is
// here: the server takes it as that of who sends it, and passes gifts on to his team.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/DynamicEventManager.h"
#include "online/records/LiveOpsRecords.h"

struct IapBuyLiveOpsInfo;

class LiveOpsTrackingManager : public SingletonMono<LiveOpsTrackingManager>, public ISaveData {
  FIELDS(LiveOpsTrackingManager)
  static constexpr size_t LIMIT_CACHE_TRACKING = 200, LIMIT_CACHE_SEND_TRACKING = 20;
  struct LiveOpsTrackingDataSave {
    FIELDS(LiveOpsTrackingDataSave)
    std::vector<UserLiveOpsLogBodyData> QueueLogs;  // the oldest first
  };
  LiveOpsTrackingDataSave Data;

  // True when the report is in the queue, or none is needed.
  bool PostLog_LoginUser(const std::string& eventABTestIds);
  bool PostLog_EventUser(const std::string& eventId, const std::string& segment, const std::vector<std::string>& tags,
                         const std::string& lastEventId);
  bool PostLog_EventUser_ProgressionUpdate(const std::string& eventId, EVENT_PROGRESSION_TYPE progressionType,
                                           const std::string& progression, int activity);
  bool PostLog_Payment(const std::string& pack, float price, bool isFirstPay, const IapBuyLiveOpsInfo& info);

  // What the player has bought for his team: the server passes it on.
  void PostLog_TeamGift(const std::string& eventId, const std::string& pack);

  void SendWhatWaits();  // also when the network or the player is back
  Task<> SendBeforeLeaving();  // the player signs in or out: else it waits until he is back

  using Values = Map<std::string, std::string>;
  // What several reports tell of the player.
  void GetLiveOps_TrackingInfo(Values& values, bool addResourceLog, bool addSegmentProfile) const;

  void Awake() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  void OnEventChosen(eDynamicEventType type, const DynamicEventManager::EventInfoData& data);
  void OnAllEventsChosen();
  void Store(const std::string& logName, const Values& values);
  Task<> Send();
  bool HasOwn() const;
  void Remove(const std::string& player, size_t count);

  std::vector<std::string> abTests;  // that the player's events are part of
  bool isAlreadyTracking_Login = false;
  bool isSending = false;
};
