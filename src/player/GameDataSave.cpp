// GameDataSave.cpp: the fields of the main record, by the names that saved games use.
#include "player/GameDataSave.h"

// Spells out which members of each record take part in saving and loading, and under which names.
// The main record is put together from many base structs, yet all that it saves stands here in one
// flat list, so a member added to one of those bases must be named here as well to be part of it.
// A name is also the key in saved games: renaming a member cuts it off from what older games
// wrote. LevelProgress, Jewelry and the four single boosters stay listed although nothing new goes
// into them, because OldGameData::Migrate can only move what loading has filled in.
FIELDS_OF(BoosterDataSave, Type, Amount, isUnlocked)
FIELDS_OF(RandomBoosterSave, boosterType, amount, isAdded)
FIELDS_OF(IapUnlockInfo, Key, IsUnlocked, AdsCount)
FIELDS_OF(StatusAvatar, ID, IsLocked, UnlockAdsStartTime)
FIELDS_OF(ChestDataSave, Current, Start, End)
FIELDS_OF(GameDataSave, SAVE_VERSION, lastCloseDay, sessionTime, isHasAvatarValentine, LevelProgress, FreeJewelryTodayClaimCount,
          Jewelry, FireBooster, BoomBooster, RainbowBooster, LightningBooster, LevelLoadTutorial, currentSaveVersion,
          firstVersionInstall, otherGamesRewarded, joinedEvents, isClaimGiftUpdateVersion, timeShowNewVersionPopup, AttChecked,
          IsPolicyAccepted, IsShowAllowTracking, UserName, CurrentAvatarID, StatusAvatars, Coin, Exp, LastLevelPlayed,
          MaxLevelPlayed, StreakWin, StreakLose, DayPlayed, DayPlayInYear, UserSession, IsFirstPlay, firstOpenDay,
          numLevelNotShowAdsInter, totalIAPDaily, totalPlayTimeDaily, collectCoinCount, Boosters, randomBoosters,
          IsFirstUseBombBooster, IsFirstUseLaserBooster, PurchaseData, LastTimePurchase, IapUnlockInfo, CanClaimX3LuckySpin,
          RotateLuckySpinCount, NextCasinoTime, DailyBonusIndex, dailyBonusMaxIndex, IsDailyBonusReady, isActiveDailyBonus,
          DailyBonusTime, IsFirstDaily, CheckReward, NumCoinAds, CoinAdsTime, DayNotWatchFreeCoin, IsRated, ListShowRating,
          IsShowRatingAfterIAP, NumShowRatingAfterIAP, IsStarterPackBought, lastMaxLevelPlayShowRemoveAdsPopup, LevelChest,
          StarChest, StarChestEndAccumulation, levelChestEndAccumulation, isShowTutNightMode, isShowFollowUs, isHasAvatarXmas,
          isHasAvatarNewYear, pvpHighScore, LevelTryCount, ballGroupIndex, gunIndex, SpentVirCoinMilestoneIndex, TotalCoinSpend,
          gunFragAmounts, FreeGunChestOpenCount, VipGunChestOpenCount, FreeChestAdWatched, notifyGiftBox, notifyChat, FreeAdsTime,
          PaidFeeRemoveAdsInter, RemoveAdsByAdsConfig, Star, NeedUpdateStar, Gem)
