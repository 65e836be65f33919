// SubscriptionHistory.h: all subscriptions that the player has bought on this device, and what was paid for them. Statistics
// and the account's copy need it. It is a part of SubScriptionManager's record.
#pragma once
#include "engine/core/DateTime.h"
#include "engine/types/Fields.h"

struct ProfileSubscriptionInfo;

// One subscription that was bought.
struct SubSaveInfo {
  FIELDS(SubSaveInfo)
  int Id = -1;
  std::string Name;                // The name of the pack.
  std::string StartDate, EndDate;  // In UTC. The end is "" while it isn't known.

  int GetTotalChargeNum() const;  // How often the player has been charged for it.
  int GetDayPassed() const;       // The days from its start to its end, even if that lies ahead. Without an end: until now.
  float Value() const;            // All charges together, in the reference currency.
};

struct SubscriptionHistory {
  std::vector<SubSaveInfo> SubSaveInfos;  // The newest is the last.
  int IdNewSub = 0;
  float totalPaidBefore = 0;  // For subscriptions that aren't listed, in the reference currency.

  // Adds a subscription that begins now. If the end of the one before isn't known, it ends now.
  void SaveSubInfo(const std::string& packName);
  void SetEnd(DateTime end);  // of the newest one
  int ChargeCount() const;
  float TotalValue() const;

  // The account's copy holds only the newest subscription, and a sum for all others.
  ProfileSubscriptionInfo ForCopy() const;
  void TakeOver(const ProfileSubscriptionInfo& fromCopy);
};
