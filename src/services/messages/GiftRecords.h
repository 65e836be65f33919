// GiftRecords.h: gifts that wait for the player on the game server: mail from the team, prizes, and the goods of gift codes.
#pragma once
#include "engine/core/DateTime.h"
#include "services/messages/ServerRecords.h"

struct PrimitiveRewardInfo;

// Where a gift comes from.
ENUM(eOnlineGiftType, None, LocalPlayer, GlobalPlayer, GlobalTeam, TeamHelp, TeamChest, LocalTeam, TeamMemberShareIAP, GiftCode,
     UpdateVersion, TeamMemberShareMissionPass, TeamMemberGiftSet, TeamChestLeague)

struct OnlineGiftItemInfo {
  FIELDS(OnlineGiftItemInfo)
  int addType = 0;  // what `amount` counts: 0 things, 1 seconds of free use, 2 packs of cards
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
  // A value that the gift has beside its goods, by its name in upper or lower case; "" if there is none.
  std::string GetInfo(const std::string& name) const;
  int GetRank() const;            // the place for which it is a prize; 0: none
  DateTime GetStartTime() const;  // when the season began for which it is a prize
  std::string GetStartTimeFormat() const { return GetStartTime().Format("MMMM yyyy"); }
  // False if only a newer version of the game knows some of what is in it. Then the whole gift waits for that version.
  bool CanBeGiven() const;
  std::vector<PrimitiveRewardInfo> GetPrimitiveRewardList() const;
  // Cards that the player gave for a pack from the team. They come back, since the request ended without one.
  std::vector<int> GetCards(const std::string& name = "cards") const;
};
struct OnlineGiftData : ServerResponseData {
  FIELDS(OnlineGiftData)
  std::vector<OnlineGiftInfo> data;

  std::vector<OnlineGiftInfo> GetGiftInbox() const;             // the mail of team mates
  std::vector<OnlineGiftInfo> GetGiftRankingsSortList() const;  // prizes of a season, and the gift of an update
};
struct GiftBodyData {
  FIELDS(GiftBodyData)
  std::vector<std::string> giftIds;
};
