// GiftRecords.h: what waits for the player on the game server.
#pragma once
#include "engine/core/DateTime.h"
#include "online/records/ServerRecords.h"

struct PrimitiveRewardInfo;

// Where a gift comes from.
ENUM(eOnlineGiftType, None, LocalPlayer, GlobalPlayer, GlobalTeam, TeamHelp, TeamChest, LocalTeam, TeamMemberShareIAP, GiftCode,
     UpdateVersion, TeamMemberShareMissionPass, TeamMemberGiftSet, TeamChestLeague)

struct OnlineGiftItemInfo {
  FIELDS(OnlineGiftItemInfo)
  int addType = 0;  // 0 things, 1 seconds of free use, 2 packs of cards
  int rewardType = 0, amount = 0;
};
struct OnlineGiftPlusInfo {
  FIELDS(OnlineGiftPlusInfo)
  std::string name, value;
};
struct OnlineGiftInfo {
  FIELDS(OnlineGiftInfo)
  std::string giftId;
  int sourceType = 0;
  std::string content;
  int64_t expireTime = 0;
  std::vector<OnlineGiftItemInfo> items;
  std::vector<OnlineGiftPlusInfo> info;

  eOnlineGiftType GetGiftType() const;
  // What the gift tells of itself; names in any case, "" when it doesn't.
  std::string GetInfo(const std::string& name) const;
  int GetRank() const;            // 0: none
  DateTime GetStartTime() const;  // of the season that it rewards
  std::string GetStartTimeFormat() const { return GetStartTime().Format("MMMM yyyy"); }
  std::vector<PrimitiveRewardInfo> GetPrimitiveRewardList() const;
  std::vector<int> GetCards(
      const std::string& name = "cards") const;  // the player's own, which come back from a request that ended without a pack
};
struct OnlineGiftData : ServerResponseData {
  FIELDS(OnlineGiftData)
  std::vector<OnlineGiftInfo> data;

  std::vector<OnlineGiftInfo> GetGiftInbox() const;             // from team mates
  std::vector<OnlineGiftInfo> GetGiftRankingsSortList() const;  // for places and updates
};
struct GiftBodyData {
  FIELDS(GiftBodyData)
  std::vector<std::string> giftIds;
};
