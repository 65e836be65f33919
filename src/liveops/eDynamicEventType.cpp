#include "liveops/eDynamicEventType.h"

NAMES_OF(eDynamicEventType, None, RemoteConfig, MissionPass, UserLeague, Endless, PickOne, PurchaseBonus, Festival, Challenge,
         Quest, WeekendPack, DiscountPack, TeamChest, DailyBonusAds, TeamGift, TopRacer, Pinatas, WelcomeBack, CollectItems,
         ComboPack, SpaceQuest, SuperSale, PromotionPack, Streak, Endless2, InstantShowdown, ChestChase, RemoveAds, PiggyBank,
         MaxedOut, StarterPack, Offer7DaysPack, OfferAllInOne, OfferProgress, LuckySpin, OfferLevelClear, OfferDontGiveUp,
         HardLevel, WeeklyContest, GameTheme, TeamChestLeague, LuckyDraw, OfferEnlessDeal, DecorationHalloween, DecorationAmerican,
         DecorationAmazon, DecorationChristmas, Ball1, Ball2, BallDragon, ArcheryArena, WinStreak, OfferTravelDeal)
NAMES_OF(eDynamicLiveOpsType, None, Default)
NAMES_OF(eEventTagType, None, ABTest, Beta)
NAMES_OF(eEventStatus, Unknown, New, Updating, Running, Stopped, Closed, Error)
NAMES_OF(eMultiBonusScore, None, x1, x2, x4, x6, x10)
NAMES_OF(eStreakType, None, Crown, Move, Elevator)
