// RewardTypes.h: which kinds of rewards there are, and what they are called in other enumerations. ePrimitiveRewardType.h lists them.
#pragma once
#include "engine/types/Enum.h"

enum class BoosterType : int;
enum class ECollectionPack : int;
enum class eChestType : int;
enum class ePrimitiveRewardType : int;
enum class eRewardType : int;

NAMES(ePrimitiveRewardType)

// What the amount counts: things, seconds in which a booster is free, or packs of cards.
ENUM(ePrimitiveRewardAddType, Item, Time, CollectionPack)

bool IsCoinType(ePrimitiveRewardType type);
bool IsBoosterType(ePrimitiveRewardType type);  // a booster or a power
bool IsPowerupType(ePrimitiveRewardType type);  // a power, by one of the older names
bool IsDoubleFestivalType(ePrimitiveRewardType type);
bool IsCollectionPackType(ePrimitiveRewardType type);
bool IsChestType(ePrimitiveRewardType type);
bool IsCardType(ePrimitiveRewardType type);
// Guns and cards are single things. The amount of such a reward is the number of the gun or card, so it is never added up.
bool HasNumber(ePrimitiveRewardType type);
constexpr bool IsAddTime(ePrimitiveRewardAddType addType) { return addType == ePrimitiveRewardAddType::Time; }
constexpr bool IsAddItem(ePrimitiveRewardAddType addType) { return addType == ePrimitiveRewardAddType::Item; }

// These return None, and write a line into the log, if the other enumeration has no counterpart.
BoosterType ConvertToBoosterType(ePrimitiveRewardType type);
ECollectionPack ConvertToCollectionPackType(ePrimitiveRewardType type);
eChestType ConvertToChestType(ePrimitiveRewardType type);
ePrimitiveRewardType ConvertToPrimitiveType(BoosterType type);
ePrimitiveRewardType ConvertToPrimitiveType(ECollectionPack type);
ePrimitiveRewardType ConvertToPrimitiveType(eChestType type);
ePrimitiveRewardType ConvertRewardTypeToPrimitiveRewardType(eRewardType type);
