// ServerRecords.h: records as the game server sends and takes them.
#pragma once
#include "engine/core/Fields.h"

enum class eRewardType : int {
  None = -1, Coin, Bomb, Hammer, Clock, Tnt, Horseshoe, Rocketball, Colours, Doublecollect, Live, Shooter, Bronze, Silver, Gold,
  Diamond, Mystery
};
NAMES(eRewardType)

enum class eOnlineGiftType : int {
  None, LocalPlayer, GlobalPlayer, GlobalTeam, TeamHelp, TeamChest, LocalTeam, TeamMemberShareIAP, GiftCode, UpdateVersion,
  TeamMemberShareMissionPass, TeamMemberGiftSet, TeamChestLeague
};
NAMES(eOnlineGiftType)

// How the player signed in, and whether he tries versions that are not out yet.
enum class eUserAuthenType : int { Guest, Facebook, Apple, Google };
NAMES(eUserAuthenType)
enum class eUserTestType : int { None, Beta, Review };
NAMES(eUserTestType)

struct OnlineGiftInfo {
  FIELDS(OnlineGiftInfo)
  std::string giftId;
};

// The player, as others see them.
struct OnlineProfileGame {
  FIELDS(OnlineProfileGame)
  std::string userid;
};
