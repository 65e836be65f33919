/*
 * Lists the names of the values of four enums and the fields of two records, as data for the
 * macros, with no logic of its own.
 */
#include "online/records/ServerRecords.h"

NAMES_OF(eRewardType, None, Coin, Bomb, Hammer, Clock, Tnt, Horseshoe, Rocketball, Colours, Doublecollect, Live, Shooter, Bronze, Silver,
         Gold, Diamond, Mystery)
NAMES_OF(eOnlineGiftType, None, LocalPlayer, GlobalPlayer, GlobalTeam, TeamHelp, TeamChest, LocalTeam, TeamMemberShareIAP, GiftCode,
         UpdateVersion, TeamMemberShareMissionPass, TeamMemberGiftSet, TeamChestLeague)
NAMES_OF(eUserAuthenType, Guest, Facebook, Apple, Google)
NAMES_OF(eUserTestType, None, Beta, Review)
FIELDS_OF(OnlineGiftInfo, giftId)
FIELDS_OF(OnlineProfileGame, userid)
