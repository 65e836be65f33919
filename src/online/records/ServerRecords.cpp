#include "online/records/ServerRecords.h"

NAMES_OF(eRewardType, None, Coin, Bomb, Hammer, Clock, Tnt, Horseshoe, Rocketball, Colours, Doublecollect, Live, Shooter, Bronze, Silver,
         Gold, Diamond, Mystery)
FIELDS_OF(OnlineGiftInfo, giftId)
FIELDS_OF(OnlineProfileGame, userid)
