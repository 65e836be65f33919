// eDynamicEventType.h: the events and offers that the server schedules, by the names that it calls them.
#pragma once
#include "engine/core/Fields.h"

enum class eDynamicEventType : int {
  None,
  RemoteConfig,
  MissionPass,
  UserLeague,
  Endless,
  PickOne,
  PurchaseBonus,
  Festival,
  Challenge,
  Quest,
  WeekendPack,
  DiscountPack,
  TeamChest,
  DailyBonusAds,
  TeamGift,
  TopRacer,
  Pinatas,
  WelcomeBack,
  CollectItems,
  ComboPack,
  SpaceQuest,
  SuperSale,
  PromotionPack,
  Streak,
  Endless2,
  InstantShowdown,
  ChestChase,
  RemoveAds,
  PiggyBank,
  MaxedOut,
  StarterPack,
  Offer7DaysPack,
  OfferAllInOne,
  OfferProgress,
  LuckySpin,
  OfferLevelClear,
  OfferDontGiveUp,
  HardLevel,
  WeeklyContest,
  GameTheme,
  TeamChestLeague,
  LuckyDraw,
  OfferEnlessDeal,
  DecorationHalloween,
  DecorationAmerican,
  DecorationAmazon,
  DecorationChristmas,
  Ball1,
  Ball2,
  BallDragon,
  ArcheryArena,
  WinStreak,
  OfferTravelDeal
};
NAMES(eDynamicEventType)
static_assert(int(eDynamicEventType::OfferTravelDeal) == 52);

enum class eDynamicLiveOpsType : int { None, Default };
NAMES(eDynamicLiveOpsType)

// Kinds of trial that an event is part of; bits.
enum class eEventTagType : int { None, ABTest, Beta };
NAMES(eEventTagType)

enum class eEventStatus : int { Unknown, New, Updating, Running, Stopped, Closed, Error };
NAMES(eEventStatus)

// By how much a player's score counts more, in competitions.
enum class eMultiBonusScore : int { None = -1, x1 = 1, x2 = 2, x4 = 4, x6 = 6, x10 = 10 };
NAMES(eMultiBonusScore)

// What a row of wins makes grow: the powers of the next level, its shots, or the lift.
enum class eStreakType : int { None = -1, Crown, Move, Elevator };
NAMES(eStreakType)
