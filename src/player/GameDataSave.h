// GameDataSave.h: the player's main record, as it stands in the save file. GameData.h has what one does with it.
#pragma once
#include <deque>

#include "config/remote/RemoteRecords.h"
#include "player/LevelScores.h"

enum class BoosterType : int;
NAMES(BoosterType)

// Sums of riches stay within an int.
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
  int AdsCount = 0;  // watched for it
};

struct StatusAvatar {
  FIELDS(StatusAvatar)
  int ID = -1;
  bool IsLocked = false;
  int64_t UnlockAdsStartTime = 0;  // Unix seconds

  void UpdateLockStatus(bool isEpic, bool hasSub) { IsLocked = isEpic && !hasSub; }
  void WatchAdsUnlock();
};

// A chest that fills from Start to End.
struct ChestDataSave {
  FIELDS(ChestDataSave)
  int Current = 0, Start = 0, End = 0;
};

struct GameDataSave {
  FIELDS(GameDataSave)
  int SAVE_VERSION = 4;
  int64_t lastCloseDay = 0;                 // file times
  std::vector<int> sessionTime;             // seconds
  bool isHasAvatarValentine = false;

  // Of versions up to 3; emptied when they are loaded.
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

  // Of players without a profile.
  std::string UserName;
  int CurrentAvatarID = -1;
  std::vector<StatusAvatar> StatusAvatars;

  int Coin = 0;
  float Exp = 0;                            // 0 to 1: the chest of the level-complete popup
  int LastLevelPlayed = 0, MaxLevelPlayed = 0;  // levels count from 0; the highest one is the next to win
  int StreakWin = 0, StreakLose = 0;
  int DayPlayed = -1;                       // the first day is 0
  int DayPlayInYear = -1;
  int UserSession = -1;                     // the first one is 0
  bool IsFirstPlay = true;
  int64_t firstOpenDay = 0;
  int numLevelNotShowAdsInter = 0;
  std::vector<float> totalIAPDaily;
  std::vector<int> totalPlayTimeDaily;      // seconds
  int collectCoinCount = 0;                 // from levels, not yet part of Coin
  std::vector<BoosterDataSave> Boosters;          // types 0 to 3
  std::vector<RandomBoosterSave> randomBoosters;  // powers, from 5
  bool IsFirstUseBombBooster = false, IsFirstUseLaserBooster = false;
  Map<std::string, int> PurchaseData;       // how often each pack was bought
  std::string LastTimePurchase;
  std::vector<::IapUnlockInfo> IapUnlockInfo;

  bool CanClaimX3LuckySpin = true;
  int RotateLuckySpinCount = 0;             // today
  std::string NextCasinoTime;               // UTC
  int DailyBonusIndex = -1, dailyBonusMaxIndex = -1;
  bool IsDailyBonusReady = false, isActiveDailyBonus = false;
  std::string DailyBonusTime;               // a date
  bool IsFirstDaily = false;
  std::deque<bool> CheckReward;             // claimed days
  int NumCoinAds = 0;                       // on the day of CoinAdsTime
  std::string CoinAdsTime;
  int DayNotWatchFreeCoin = -1;

  bool IsRated = false;
  std::vector<int> ListShowRating;
  bool IsShowRatingAfterIAP = false;
  int NumShowRatingAfterIAP = 0;
  bool IsStarterPackBought = false;
  int lastMaxLevelPlayShowRemoveAdsPopup = 0;
  ChestDataSave LevelChest, StarChest;
  int StarChestEndAccumulation = 0;         // finished ones
  int levelChestEndAccumulation = 0;        // the level at which the present one is full
  bool isShowTutNightMode = true, isShowFollowUs = true;
  bool isHasAvatarXmas = false, isHasAvatarNewYear = false;
  int pvpHighScore = 0;
  int LevelTryCount = 1;
  int ballGroupIndex = -1, gunIndex = -1;
  int SpentVirCoinMilestoneIndex = 0;
  int TotalCoinSpend = 0;
  std::vector<int> gunFragAmounts;          // by gun
  int FreeGunChestOpenCount = 0, VipGunChestOpenCount = 0, FreeChestAdWatched = 0;
  Map<std::string, bool> notifyGiftBox;     // not seen yet
  Map<int, bool> notifyChat;
  int64_t FreeAdsTime = 0;
  int PaidFeeRemoveAdsInter = 0;
  std::shared_ptr<::RemoveAdsByAdsConfig> RemoveAdsByAdsConfig = std::make_shared<::RemoveAdsByAdsConfig>();
  int Star = 0;
  bool NeedUpdateStar = true;               // the stars of levels are still to be added
  int Gem = 0;
};
