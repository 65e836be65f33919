// ServerRecords.h: records as the game server sends and takes them.
#pragma once
#include "engine/core/Fields.h"

enum class eRewardType : int {
  None = -1, Coin, Bomb, Hammer, Clock, Tnt, Horseshoe, Rocketball, Colours, Doublecollect, Live, Shooter, Bronze, Silver, Gold,
  Diamond, Mystery
};
NAMES(eRewardType)

struct OnlineGiftInfo {
  FIELDS(OnlineGiftInfo)
  std::string giftId;
};

// The player, as others see them.
struct OnlineProfileGame {
  FIELDS(OnlineProfileGame)
  std::string userid;
};
