// ReportQueue.h: reports that wait to be sent to the live-ops server. Each is sent only while the player whom it is about is
// signed in, since the server takes a report as one about the sender, and passes gifts on to the sender's team.
#pragma once
#include "engine/routines/Routine.h"
#include "framework/core/ISaveData.h"
#include "services/messages/LiveOpsRecords.h"

class ReportQueue : public Tracked {
 public:
  using Reports = std::vector<UserLiveOpsLogBodyData>;
  static constexpr size_t LIMIT_CACHE_TRACKING = 200;  // Beyond that, the oldest is dropped.
  static constexpr size_t LIMIT_CACHE_SEND_TRACKING = 20;

  // `reports` is a part of `record`. The oldest stands first.
  ReportQueue(Reports& reports, ISaveData& record) : reports(reports), record(record) {}

  void Add(UserLiveOpsLogBodyData report);
  // Begins to send, unless that is going on, or there is nothing to send for the present player, or no network.
  void SendWhatWaits();
  bool IsSending() const { return !sending.Done(); }
  bool HasReportOfPlayer() const;

 private:
  Task<> Send();
  Task<bool> SendOldest();
  Task<bool> WaitForMore();
  void Drop(const std::string& player, size_t count);

  // Both belong to the manager that this object is a part of.
  Reports& reports;
  ISaveData& record;
  Task<> sending;
  // While an answer is awaited: the player who sends, and how many of this player's oldest reports are on their way.
  std::string sender;
  size_t onTheirWay = 0;
  // The server couldn't read so many of the oldest reports together. They are sent one by one, so that only the damaged one
  // is lost.
  size_t toSendAlone = 0;
};
