#include "liveops/eDynamicEventType.h"

NAMES_OF(eDynamicEventType, None, RemoteConfig, MissionPass, UserLeague, Endless, PickOne, PurchaseBonus, Festival, Challenge,
         Quest, WeekendPack, DiscountPack, TeamChest, DailyBonusAds, TeamGift, TopRacer, Pinatas, WelcomeBack, CollectItems,
         ComboPack, SpaceQuest, SuperSale, PromotionPack, Streak, Endless2, InstantShowdown, ChestChase, RemoveAds, PiggyBank,
         MaxedOut, StarterPack, Offer7DaysPack, OfferAllInOne, OfferProgress, LuckySpin, OfferLevelClear, OfferDontGiveUp,
         HardLevel, WeeklyContest, GameTheme, TeamChestLeague, LuckyDraw, OfferEnlessDeal, DecorationHalloween, DecorationAmerican,
         DecorationAmazon, DecorationChristmas, Ball1, Ball2, BallDragon, ArcheryArena, WinStreak, OfferTravelDeal)
