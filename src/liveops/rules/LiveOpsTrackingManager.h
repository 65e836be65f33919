// LiveOpsTrackingManager.h: writes reports for the live-ops server: who plays, who takes part in which event, how far the
// player comes, and who pays. ReportQueue sends them.
#pragma once
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "liveops/calendar/DynamicEventManager.h"
#include "liveops/rules/ReportQueue.h"

struct IapBuyLiveOpsInfo;

class LiveOpsTrackingManager : public SingletonMono<LiveOpsTrackingManager>, public ISaveData {
  FIELDS(LiveOpsTrackingManager)
  struct LiveOpsTrackingDataSave {
    FIELDS(LiveOpsTrackingDataSave)
    std::vector<UserLiveOpsLogBodyData> QueueLogs;  // The oldest comes first.
  };
  LiveOpsTrackingDataSave Data;

  // These return true if the report is in the queue, or isn't needed. False: the game isn't ready for reports yet.
  bool PostLog_LoginUser(const std::string& eventABTestIds);
  bool PostLog_EventUser(const std::string& eventId, const std::string& segment, const std::vector<std::string>& tags,
                         const std::string& lastEventId);
  bool PostLog_EventUser_ProgressionUpdate(const std::string& eventId, EVENT_PROGRESSION_TYPE progressionType,
                                           const std::string& progression, int activity);
  bool PostLog_Payment(const std::string& pack, float price, bool isFirstPay, const IapBuyLiveOpsInfo& info);

  // The player has bought a gift for the team. The server passes it on to all members.
  void PostLog_TeamGift(const std::string& eventId, const std::string& pack, const std::string& team);

  // Must be called when the network or the player is back.
  void SendWhatWaits() { queue.SendWhatWaits(); }
  // The player is about to sign in or out. What isn't sent now waits until the same player is back.
  Task<> SendBeforeLeaving();

  using Values = Map<std::string, std::string>;
  // Adds what several reports tell of the player. If asked for, this includes what the player has received, spent and still
  // holds, and the habits by which the player is sorted into segments.
  void GetLiveOps_TrackingInfo(Values& values, bool addResourceLog, bool addSegmentProfile) const;

  void Awake() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void RegisterSaveData() override;

 private:
  void OnEventChosen(eDynamicEventType type, const EventInfoData& data);
  void OnAllEventsChosen();
  void Store(const std::string& logName, const Values& values);

  ReportQueue queue{Data.QueueLogs, *this};
  std::vector<std::string> abTests;  // The A/B tests that the player's events belong to.
  bool isAlreadyTracking_Login = false;
};
