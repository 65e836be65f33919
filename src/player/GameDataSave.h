// GameDataSave.h: the player's main record, as it stands in the save file. The game reads and changes it through GameData.h,
// which also explains the fields that have no remark here.
#pragma once
#include <deque>

#include "config/remote/RemoteRecords.h"
#include "player/LevelScores.h"

enum class BoosterType : int;
NAMES(BoosterType)

// For sums of coins and the like: a sum that an int can't hold becomes the largest or smallest int.
constexpr int Saturated(int64_t sum) { return int(Clamp<int64_t>(sum, INT32_MIN, INT32_MAX)); }

struct BoosterDataSave {
  FIELDS(BoosterDataSave)
  BoosterType Type{-1};  // none
  int Amount = 0;
  bool isUnlocked = false;
};

struct RandomBoosterSave {
  FIELDS(RandomBoosterSave)
  BoosterType boosterType{-1};  // none
  int amount = 0;
  bool isAdded = false;
};

struct IapUnlockInfo {
  FIELDS(IapUnlockInfo)
  std::string Key;  // the pack's name
  bool IsUnlocked = false;
  int AdsCount = 0;  // videos that the player has watched for it
};

struct StatusAvatar {
  FIELDS(StatusAvatar)
  int ID = -1;
  bool IsLocked = false;
  int64_t UnlockAdsStartTime = 0;  // Unix seconds

  void UpdateLockStatus(bool isEpic, bool hasSub) { IsLocked = isEpic && !hasSub; }
  void WatchAdsUnlock();
};

// A chest that fills from Start to End, and is now at Current.
struct ChestDataSave {
  FIELDS(ChestDataSave)
  int Current = 0, Start = 0, End = 0;
};

struct GameDataSave {
  FIELDS(GameDataSave)
  int SAVE_VERSION = 4;
  int64_t lastCloseDay = 0;      // when the game was last left, as a file time
  std::vector<int> sessionTime;  // the lengths of sessions, in seconds
  bool isHasAvatarValentine = false;

  // Records of versions up to 3 use these. GameData::MigrateOldRecord empties them.
  std::vector<LevelSaveInfo> LevelProgress;
  int FreeJewelryTodayClaimCount = 0;
  int Jewelry = 0;
  int FireBooster = 0, BoomBooster = 0, RainbowBooster = 0, LightningBooster = 0;

  std::vector<int> LevelLoadTutorial;
  int currentSaveVersion = 0;               // the last one that was loaded here
  std::string firstVersionInstall;
  bool isClaimGiftUpdateVersion = false;    // a gift for the update waits
  int64_t timeShowNewVersionPopup = -1;
  bool AttChecked = false;
  int IsPolicyAccepted = 0;
  std::vector<int> IsShowAllowTracking;     // days on which the question was asked

  // Name and picture before GameDataProfile existed.
  std::string UserName;
  int CurrentAvatarID = -1;
  std::vector<StatusAvatar> StatusAvatars;

  int Coin = 0;
  float Exp = 0;                                // from 0 to 1: how full the chest in CompletePopup is
  int LastLevelPlayed = 0, MaxLevelPlayed = 0;  // levels count from 0; the highest one is the next to win
  int StreakWin = 0, StreakLose = 0;
  int DayPlayed = -1;                       // the first day is 0
  int DayPlayInYear = -1;
  int UserSession = -1;                     // the first one is 0
  bool IsFirstPlay = true;
  int64_t firstOpenDay = 0;                 // when the game was first opened, as a file time
  int numLevelNotShowAdsInter = 0;
  std::vector<float> totalIAPDaily;               // what was paid on each day
  std::vector<int> totalPlayTimeDaily;            // how long the game was played on each day, in seconds
  int collectCoinCount = 0;                       // won in levels, and not yet part of Coin
  std::vector<BoosterDataSave> Boosters;          // types 0 to 3
  std::vector<RandomBoosterSave> randomBoosters;  // powers, from 5
  bool IsFirstUseBombBooster = false, IsFirstUseLaserBooster = false;
  Map<std::string, int> PurchaseData;       // how often each pack was bought
  std::string LastTimePurchase;
  std::vector<::IapUnlockInfo> IapUnlockInfo;

  bool CanClaimX3LuckySpin = true;
  int RotateLuckySpinCount = 0;  // today
  std::string NextCasinoTime;    // UTC
  int DailyBonusIndex = -1, dailyBonusMaxIndex = -1;
  bool IsDailyBonusReady = false, isActiveDailyBonus = false;
  std::string DailyBonusTime;               // a date
  bool IsFirstDaily = false;
  std::deque<bool> CheckReward;  // for each day of the daily bonus: was it claimed?
  int NumCoinAds = 0;            // on the day of CoinAdsTime
  std::string CoinAdsTime;
  int DayNotWatchFreeCoin = -1;

  bool IsRated = false;
  std::vector<int> ListShowRating;
  bool IsShowRatingAfterIAP = false;
  int NumShowRatingAfterIAP = 0;
  bool IsStarterPackBought = false;
  int lastMaxLevelPlayShowRemoveAdsPopup = 0;
  ChestDataSave LevelChest, StarChest;
  int StarChestEndAccumulation = 0;   // how many star chests were opened
  int levelChestEndAccumulation = 0;  // the level at which the present one is full
  bool isShowTutNightMode = true, isShowFollowUs = true;
  bool isHasAvatarXmas = false, isHasAvatarNewYear = false;
  int pvpHighScore = 0;
  int LevelTryCount = 1;
  int ballGroupIndex = -1, gunIndex = -1;
  int SpentVirCoinMilestoneIndex = 0;
  int TotalCoinSpend = 0;
  std::vector<int> gunFragAmounts;          // fragments of each gun
  int FreeGunChestOpenCount = 0, VipGunChestOpenCount = 0, FreeChestAdWatched = 0;
  Map<std::string, bool> notifyGiftBox;     // true: this gift or message has not been seen yet
  Map<int, bool> notifyChat;
  int64_t FreeAdsTime = 0;
  int PaidFeeRemoveAdsInter = 0;
  std::shared_ptr<::RemoveAdsByAdsConfig> RemoveAdsByAdsConfig = std::make_shared<::RemoveAdsByAdsConfig>();
  int Star = 0;
  bool NeedUpdateStar = true;               // the stars of levels are still to be added
  int Gem = 0;
};
