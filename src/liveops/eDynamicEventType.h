// eDynamicEventType.h: the events and offers that the server schedules, by the names that it calls them. A new one
// comes last. Only .cpp files include this: headers pass a kind on, and LiveOpsEnums.h declares it for them.
#pragma once
#include "config/LiveOpsEnums.h"

ENUM(eDynamicEventType, None, RemoteConfig, MissionPass, UserLeague, Endless, PickOne, PurchaseBonus, Festival, Challenge, Quest,
     WeekendPack, DiscountPack, TeamChest, DailyBonusAds, TeamGift, TopRacer, Pinatas, WelcomeBack, CollectItems, ComboPack,
     SpaceQuest, SuperSale, PromotionPack, Streak, Endless2, InstantShowdown, ChestChase, RemoveAds, PiggyBank, MaxedOut,
     StarterPack, Offer7DaysPack, OfferAllInOne, OfferProgress, LuckySpin, OfferLevelClear, OfferDontGiveUp, HardLevel,
     WeeklyContest, GameTheme, TeamChestLeague, LuckyDraw, OfferEnlessDeal, DecorationHalloween, DecorationAmerican,
     DecorationAmazon, DecorationChristmas, Ball1, Ball2, BallDragon, ArcheryArena, WinStreak, OfferTravelDeal)
static_assert(int(eDynamicEventType::OfferTravelDeal) == 52);
