// eDynamicEventType.h: the kinds of events and offers that the server schedules. Saved games and the server use their names
// and numbers, so a new kind comes last. Only .cpp files include this file. Headers only pass a kind on, and LiveOpsEnums.h
// declares it for them. So a new kind compiles little anew.
#pragma once
#include "config/LiveOpsEnums.h"

ENUM(eDynamicEventType, None, RemoteConfig, MissionPass, UserLeague, Endless, PickOne, PurchaseBonus, Festival, Challenge, Quest,
     WeekendPack, DiscountPack, TeamChest, DailyBonusAds, TeamGift, TopRacer, Pinatas, WelcomeBack, CollectItems, ComboPack,
     SpaceQuest, SuperSale, PromotionPack, Streak, Endless2, InstantShowdown, ChestChase, RemoveAds, PiggyBank, MaxedOut,
     StarterPack, Offer7DaysPack, OfferAllInOne, OfferProgress, LuckySpin, OfferLevelClear, OfferDontGiveUp, HardLevel,
     WeeklyContest, GameTheme, TeamChestLeague, LuckyDraw, OfferEnlessDeal, DecorationHalloween, DecorationAmerican,
     DecorationAmazon, DecorationChristmas, Ball1, Ball2, BallDragon, ArcheryArena, WinStreak, OfferTravelDeal)
static_assert(int(eDynamicEventType::OfferTravelDeal) == 52);
