// GameData.h: the player's main record: coins, boosters, progress, days, guns. Change it only through the
// functions here: they mark the record for the next save. Those with an event raise it before they return:
//
//   GameData::I->CoinEarn(50, eTLocationType::progression, eTEarnLocation::level_coin);
//   GameData::OnCoinChanged.Add(this, &CoinBar::Refresh);
//
// GameData.cpp loads the record. Each other job has a section here and a .cpp file of its own:
//
//   .Coins      coins and stars                         .Days       new days, sessions, the daily bonus, the lucky spin
//   .Boosters   boosters and powers                     .Purchases  packs, videos, and the player's habits as a customer
//   .Levels     the highest level and the current one   .Prompts    questions and notices that are shown once
//   .Chests     the level chest and the star chest      .News       gifts and messages in the team that wait to be seen
//   .Guns       guns, their chests, and ball designs    .Avatars    name and picture before GameDataProfile existed
#pragma once
#include "engine/core/DateTime.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "player/GameDataSave.h"
#include "services/analytics/TrackSourceInfo.h"

enum class BoosterType : int;
enum class eTEarnLocation : int;
enum class eTLocationType : int;
enum class eTSpendReason : int;
enum class GunUnlockType : int;
struct AvatarConfigItem;
struct OnlineGiftInfo;
struct ResponseMsgInfo;

class GameData : public ManualSingletonMono<GameData>, public ISaveData {
  FIELDS(GameData)
  static constexpr int SAVE_GAME_VERSION = 4;
  GameDataSave Data;

  static inline bool IsAllDataLoaded = false;     // All records of the save file have been read.
  static inline constinit Event<> OnSaveUpdated;  // The record was written by an older game, and has been brought up to date.

  void Start() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { IsAllDataLoaded = true; }
  void RegisterSaveData() override;
  int currentSaveVersion() const { return Data.currentSaveVersion; }

  // ---- .Coins. CoinSpend takes more than the player has, and leaves a debt: ask IsEnoughCoin first.
  static inline constinit Event<int, int> OnCoinChanged;  // the old and the new balance
  int Coin() const { return Data.Coin; }
  bool IsEnoughCoin(int amount) const { return Data.Coin >= amount; }
  void CoinEarn(int amount, eTLocationType location, eTEarnLocation reason);
  void CoinEarn(int amount, const TrackSourceInfo& trackSourceInfo);
  void CoinSpend(int amount, eTLocationType location, eTSpendReason reason);
  void CoinSpend(int amount, const std::string& reason);
  void SetCoin(int amount, const TrackSourceInfo& trackSourceInfo);
  void SetCoin(int amount, eTLocationType location, eTEarnLocation reason);
  void OnCoinSpent(int spentAmount);  // Adds to TotalCoinSpend, and takes no coins.
  int TotalCoinSpend() const { return Data.TotalCoinSpend; }
  // How many of GameTracking::ARR_SPEND_COIN_MILESTONES have been reported to statistics.
  int SpentVirCoinMilestoneIndex() const { return Data.SpentVirCoinMilestoneIndex; }
  void SetTotalCoinSpend(int amount) { Change(Data.TotalCoinSpend, amount); }
  void SetSpentVirCoinMilestoneIndex(int index) { Change(Data.SpentVirCoinMilestoneIndex, index); }
  // Coins from won levels are owed at first. They join the balance when the home screen shows them flying in.
  int CollectCoinCount() const { return Data.collectCoinCount; }
  void SetCollectCoinCount(int count) { Store(Data.collectCoinCount, count); }
  void OweCoins(int more) { SetCollectCoinCount(Saturated(int64_t(Data.collectCoinCount) + more)); }
  void PayOwedCoins();
  static inline constinit Event<int> OnFreeJewelryTodayClaimCountChanged;
  int FreeJewelryClaimTodayCount() const { return Data.FreeJewelryTodayClaimCount; }
  void SetFreeJewelryClaimTodayCount(int count);

  static inline constinit Event<int> OnStarsEarned;  // the new balance
  int GetStar() const { return Data.Star; }
  void AddStar(int amount, eTLocationType location, eTEarnLocation reason);
  // Raises the balance to the sum of the stars of all levels, if it is lower.
  void ValidateStarSave();

  // ---- .Boosters. Boosters and powers lie in two lists of the record; config/BoosterType.h tells them apart.
  static inline constinit Event<BoosterType> OnBoosterChanged;  // An amount has changed, of this type.
  static inline constinit Event<> EventOnBoosterChanged;        // The same, for listeners to which the type doesn't matter.
  static inline constinit Event<bool, BoosterType> EventOnUsingBooster;  // true: used in a level. false: given back unused
  int GetBoosterAmount(BoosterType type);  // only of boosters; for powers see GetRandomBoosterSave. Adds a missing entry, too
  // The entry of a booster, and that of a power. A missing entry is added; the wrong kind gives none.
  BoosterDataSave* GetBoosterDataSave(BoosterType type);
  RandomBoosterSave* GetRandomBoosterSave(BoosterType type);
  void AddBooster(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason);
  void AddBooster(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo);
  void MinusBooster(BoosterType type, int amount, const std::string& reason);
  void SetBoosterAmount(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo);
  void SetBoosterAmount(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason);
  void PlusBooster(BoosterType type, int value);  // without a word to statistics
  // Gives the player the first few of a booster or power that the highest level has unlocked. A second call gives nothing.
  void GiveUnlockGift(BoosterType type);
  // The unlocked booster that the player has fewest of.
  const BoosterDataSave* GetMinBoosterDataUnlocked();

  // ---- .Levels. Levels count from 0. MaxLevelPlayed is the highest open level: the one that the player has to win next.
  static inline constinit Event<int, int> OnMaxLevelChanged;  // the old and the new one
  int MaxLevelPlayed() const { return Data.MaxLevelPlayed; }
  void SetMaxLevelPlayed(int level);
  int GetLevelUnlocked() const { return Data.MaxLevelPlayed; }
  bool IsLevelUnlocked(int levelIndex) const { return Data.MaxLevelPlayed >= levelIndex; }
  bool GetLevelUnlock(int levelIndex) const { return IsLevelUnlocked(levelIndex); }
  bool IsMaxLevelPlayed(int levelIndex) const { return levelIndex == Data.MaxLevelPlayed; }
  // Called after a win. True if the player has won the highest level, and a new one opens.
  bool UnlockNextLevel(int currentLevel);
  int LastLevelPlayed() const { return Data.LastLevelPlayed; }
  void SetLastLevelPlayed(int level) { Data.LastLevelPlayed = level; }
  // 1 as a new level is unlocked. Each start of a normal level then adds 1.
  int LevelTryCount() const { return Data.LevelTryCount; }
  void SetLevelTryCount(int count) { Store(Data.LevelTryCount, count); }
  // How full the chest in CompletePopup is, from 0 to 1.
  float Exp() const { return Data.Exp; }
  void SetExp(float progress) { Store(Data.Exp, progress); }
  void UpdateStreakWinLose(int levelIndex, bool isWin);  // Only the highest level counts.
  int PvpHighScore() const { return Data.pvpHighScore; }
  void SetPvpHighScore(int score) { Store(Data.pvpHighScore, score); }
  bool IsFirstPlay() const { return Data.IsFirstPlay; }
  void SetIsFirstPlay(bool first);
  const std::string& FirstVersionInstall() const { return Data.firstVersionInstall; }
  void SetFirstVersionInstall(const std::string& version) { Store(Data.firstVersionInstall, version); }
  bool CheckLevelLoadTutorial(int level) const;
  // The current level is the one whose card is open, which is being played, or which was played last. It isn't saved.
  // GetLevelView is the number that players see, which counts from 1.
  void SetCurrentLevel(int index);
  void SetNextLevel();
  int GetCurrentLevel() const;
  int GetLevelView() const { return GetCurrentLevel() + 1; }
  static std::string dynamicLevelInfo();
  static void SetdynamicLevelInfo(const std::string& info);
  // Corrects MaxLevelPlayed if it doesn't fit the levels that LevelUnlockData holds.
  void ValidateLevelSave();

  // ---- .Chests. Won levels fill the level chest, and stars the star chest. When the player has opened a full chest,
  // ChestButtonMain starts the next one by SetNext….
  static inline constinit Event<bool> OnChestChanged;        // true: the level chest. false: the star chest
  static inline constinit Event<> OnChestReachEndContidion;  // The last chest of its kind has been opened.
  const ChestDataSave& LevelChest() const { return Data.LevelChest; }
  const ChestDataSave& StarChest() const { return Data.StarChest; }
  bool IsLevelChestAvailable() const;
  bool IsStarChestAvailable() const;
  void AddLevelChestProgress();
  void AddStarChestProgress(int value);
  void CheckResetStarChestProgess();  // Empties the star chest as long as the player's level hasn't unlocked it.
  void SetNextLevelChestProgress();
  void SetNextStarChestProgress(bool isFirstInit);
  // For progress that comes from the account's copy on the server.
  void OverrideLevelChestProgress(int currentValue);
  void OverrideStarChestProgress(int currentValue);

  // ---- .Days
  static inline constinit Event<int> OnUserSessionChanged, OnDayPlayedChanged;
  void CheckDay();             // Begins a new day if the last one is over.
  static std::string Today();  // "2026-05-31", in the device's time zone, by the server's clock once that is known
  int DayPlayed() const { return Data.DayPlayed; }  // days on which the player has played, before the present one
  void SetDayPlayed(int day);
  int UserSession() const { return Data.UserSession; }
  void SetUserSession(int session);
  DateTime FirstOpenTime() const;  // These two are in local time.
  void SetFirstOpenTime(DateTime time);
  DateTime LastCloseTime() const;
  void SetLastCloseTime(DateTime time);

  // The daily bonus is a calendar of gifts, whose days count from 0. Each day on which the player comes opens the next one.
  // If the player missed gifts, videos pay for them, from the newest to the oldest: events/dailybonus/DailyBonusHelper.h.
  void CheckDailyBonus();  // Opens the next day. CheckDay calls it.
  void StartDailyBonus();  // Starts the calendar with its first day, whatever was opened before.
  void SetDailyBonusSeen() { Change(Data.IsFirstDaily, false); }
  void SetDailyBonusClaimed() { Change(Data.IsDailyBonusReady, false); }  // until tomorrow
  int DailyBonusIndex() const;  // the opened day, or the missed one that was claimed last
  int DailyBonusMaxIndex() const { return Data.dailyBonusMaxIndex; }  // the opened day
  void SetDailyBonusMaxIndex(int index) { Store(Data.dailyBonusMaxIndex, index); }
  bool isMaxDailyBonus() const;           // The calendar is over.
  bool GetStatusReward(int index) const;  // Has this day's gift been claimed?
  void SetStatusReward(int index);        // It has.
  const std::deque<bool>& GetListCheckReward() const { return Data.CheckReward; }
  int GetReceivedDailyBonusNumber() const;
  void ResetDailyCheckRewardList();  // Makes room for days that the table has gained.
  void ResetStatusReward();          // No gift has been claimed.
  void CheatAddDailyBonus();         // For testers: opens the next day, but doesn't start over after the last one.

  // The lucky spin is called "casino" here, as in saved games.
  static inline constinit Event<> OnUseCasino;
  DateTime NextCasinoTime() const { return nextCasinoTime; }  // when a spin is free again, as UTC
  void SetNextCasinoTime(DateTime time) { nextCasinoTime = time; }
  bool IsUnlockCasino() const;
  bool CanUseCasino() const;
  void UseFreeCasino(int cooldownTime);  // The next free one comes so many seconds after midnight (UTC).
  bool TakeTripleSpin();                 // True once a day: the player may triple a prize.

  // ---- .Purchases
  void PurchasePackage(const std::string& packName);
  int GetPurchaseTime(const std::string& packName) const { return Data.PurchaseData.Get(packName); }
  bool IsFreeUser() const { return Data.PurchaseData.Empty(); }
  ::IapUnlockInfo* GetIapUnlockInfo(const std::string& key);
  // Some packs cost videos. VideosFor says how many the player has watched for a pack. CountVideoFor adds one, and returns
  // true if they have reached the price. (Packs of events are counted by their event.)
  int VideosFor(const std::string& packName);
  bool CountVideoFor(const std::string& packName, int price);
  void SetIsStarterPackBought() { Store(Data.IsStarterPackBought, true); }
  // The offer to remove ads has been shown; it comes back some levels later.
  void NoteRemoveAdsOffer() { Store(Data.lastMaxLevelPlayShowRemoveAdsPopup, Data.MaxLevelPlayed); }

  // Videos that pay coins. CountCoinAd counts one more for today. DayNotWatchFreeCoin counts days without any.
  void CountCoinAd();
  void SetDayNotWatchFreeCoin(int days) { Change(Data.DayNotWatchFreeCoin, days); }
  // How many more levels end without an interstitial. Without `forceUpdate`, only the first call after the start sets it.
  int NumLevelNotShowAdsInter() const { return Data.numLevelNotShowAdsInter; }
  void SetNumLevelNotShowAdsInter(int value, bool forceUpdate);
  // "Remove ads by ads": the player watches some videos, and then sees no interstitials for a while.
  int64_t FreeAdsTime() const { return Data.FreeAdsTime; }  // the end of that while, in seconds of TimeOnline's clock
  void SetFreeAdsTime(int64_t time) { Change(Data.FreeAdsTime, time); }
  int PaidFeeRemoveAdsInter() const { return Data.PaidFeeRemoveAdsInter; }  // videos watched for it
  void SetPaidFeeRemoveAdsInter(int count) { Change(Data.PaidFeeRemoveAdsInter, count); }
  const std::shared_ptr<::RemoveAdsByAdsConfig>& RemoveAdsByAdsConfig() const { return Data.RemoveAdsByAdsConfig; }
  void SetRemoveAdsByAdsConfig(std::shared_ptr<::RemoveAdsByAdsConfig> config) { Change(Data.RemoveAdsByAdsConfig, config); }
  bool CanShowRemoveAdsByAdsPopup() const;
  bool CanRemoveAdsByAds() const;  // Enough videos have been watched.
  void BeginRemoveAdsByAds();

  // The player's habits, by which offers are chosen.
  static constexpr int MONTH = 30;  // days
  int GetTotalPurchaseTime() const;
  int GetPayIapLastMonth() const;  // in cents
  float PayIapPerDay();
  int PayIapPerMonth();                     // in cents
  int TotalDayPlayed();                     // days since FirstOpenTime, with that day. If it is missing, it becomes now.
  int GetAveragePlayTimeLastMonth() const;  // minutes a day
  int GetAverageSessionNumDaily();
  int GetAverageTimeSession() const;  // minutes

  // ---- .Prompts. Some questions are no longer asked: their CanShow… always says no.
  bool IsRated() const { return Data.IsRated; }
  void SetIsRated() { Store(Data.IsRated, true); }
  bool CanShowRatingCompletePopup(int level) const { return false; }
  void SetShowRatingCompletePopup(int level) { AddOnce(Data.ListShowRating, level); }
  bool CanShowRatingAfterIAP() const { return false; }
  void SetShowRatingAfterIAP();
  bool AttChecked() const { return Data.AttChecked; }
  void SetAttChecked(bool checked);  // the phone's own question about tracking has been answered. Saved at once
  bool IsPolicyAccepted() const { return Data.IsPolicyAccepted == 1; }
  void SetIsPolicyAccepted(bool accepted) { Store(Data.IsPolicyAccepted, int(accepted)); }
  bool CanShowAllowTracking() const { return false; }
  void AddDayAllowTracking() { AddOnce(Data.IsShowAllowTracking, Data.DayPlayed); }
  // The player has updated the game, and a gift for that waits.
  bool isClaimGiftUpdateVersion() const { return Data.isClaimGiftUpdateVersion; }
  void SetisClaimGiftUpdateVersion(bool waits) { Change(Data.isClaimGiftUpdateVersion, waits); }
  // When the popup about a newer game was last shown, in seconds of TimeOnline::WallClock.
  int64_t timeShowNewVersionPopup() const { return Data.timeShowNewVersionPopup; }
  void SettimeShowNewVersionPopup(int64_t time) { Change(Data.timeShowNewVersionPopup, time); }
  bool isShowTutNightMode() const { return Data.isShowTutNightMode; }
  void SetisShowTutNightMode(bool show) { Store(Data.isShowTutNightMode, show); }
  bool isShowFollowUs() const { return Data.isShowFollowUs; }
  void SetisShowFollowUs(bool show) { Store(Data.isShowFollowUs, show); }

  // ---- .Guns. A gun is unlocked when the player has all of its fragments.
  static inline constinit Event<> OnGunFragAmountChange;
  int GunIndex() const { return Data.gunIndex; }
  void SetGunIndex(int index) { Store(Data.gunIndex, index); }
  int BallGroupIndex() const { return Data.ballGroupIndex; }
  void SetBallGroupIndex(int group) { Store(Data.ballGroupIndex, group); }
  int Gem() const { return Data.Gem; }
  void UnlockGun(int gunIndex, bool changeCurrentGunIndex, GunUnlockType unlockType);
  bool IsUnlockGun(int gunIndex) const;
  int GetGunFragAmount(int gunIndex) const;  // -1 if there is no such gun
  void SetGunFragAmount(int gunIndex, int gunFragAmount);
  void AddGunFragAmount(int gunIndex, int addGunFragAmount);
  // Adds the contents of a gun chest, as fragments by gun. Fragments that a gun no longer needs become gems.
  void AddMultilGunFragAmount(const Map<int, int>& gunFragDatas);
  int FreeGunChestOpenCount() const { return Data.FreeGunChestOpenCount; }
  void SetFreeGunChestOpenCount(int count) { Change(Data.FreeGunChestOpenCount, count); }
  int VipGunChestOpenCount() const { return Data.VipGunChestOpenCount; }
  void SetVipGunChestOpenCount(int count) { Change(Data.VipGunChestOpenCount, count); }
  // Videos watched for the next gun chest.
  int FreeChestAdWatched() const { return Data.FreeChestAdWatched; }
  void SetFreeChestAdWatched(int count) { Change(Data.FreeChestAdWatched, count); }

  // ---- .Avatars. GameDataProfile holds name and picture today. It takes these over from older records.
  static inline constinit Event<const AvatarConfigItem&> OnAvatarChanged;
  void UpdateListStatusAvatar();
  void CheckAvatarUnlockStatus();
  StatusAvatar* GetStatusAvatar(int id);
  std::vector<StatusAvatar> GetListAvatarUnlocked();
  void WatchAdsUnlockAvatar(int id);
  const AvatarConfigItem* CurrentAvatar();
  void SetCurrentAvatar(const AvatarConfigItem& item);
  void SetCurrentAvatarID(int newID);
  const std::string& UserName();
  void SetUserName(const std::string& name);
  bool isHasAvatarXmas() const { return Data.isHasAvatarXmas; }
  void SetisHasAvatarXmas(bool has) { Change(Data.isHasAvatarXmas, has); }
  bool isHasAvatarNewYear() const { return Data.isHasAvatarNewYear; }
  void SetisHasAvatarNewYear(bool has) { Change(Data.isHasAvatarNewYear, has); }

  // ---- .News. Marks for gifts and messages in the team, true until the player sees them. Nothing in the game adds marks
  // today: the badge of the team goes by what the server says.
  static constexpr size_t limitLenghtNotify = 100;
  static inline bool isNotifyGiftBox = false, isNotifyChat = false;
  static inline constinit Event<bool> OnTeamNewsChanged;  // true: the player has seen everything
  const Map<std::string, bool>& notifyGiftBox() const { return Data.notifyGiftBox; }
  const Map<int, bool>& notifyChat() const { return Data.notifyChat; }
  void AddNotifyGiftBox(const std::vector<OnlineGiftInfo>& giftDatas);
  void CheckHasNotifyGift();    // Works out isNotifyGiftBox.
  void DisableNotifyGiftBox();  // The player has seen all gifts; the marks stay, as seen.
  void ClearNotifyGiftBox();    // Forgets the marks.
  void AddNotifyChat(const std::vector<ResponseMsgInfo>& msgs);
  void CheckHasNotifyChat();
  void DisableNotifyChat();
  void ClearNotifyChat();
  void UpdateNotifyIcon();

 private:
  // Sets a field of the record, and marks the record for the next save.
  template <class T>
  void Store(T& field, const T& value) {
    field = value;
    SetDataChanged();
  }
  // The same, but an equal value doesn't mark the record for the next save.
  template <class T>
  void Change(T& field, const T& value) {
    if (field != value) Store(field, value);
  }

  // SetData calls these after it has read the record. The functions named Repair… adapt the record to the present
  // configuration, which may have more boosters, guns or days than yesterday.
  void MigrateOldRecord();
  void RestoreProgressOfLostRecord();
  void CheckUpdateGift();
  // .Coins
  void ChangeCoin(int64_t change);
  // .Boosters
  void RepairBoosters();
  int* FindBoosterAmount(BoosterType type);              // of a booster or power; null if it has no entry
  bool ChangeBooster(BoosterType type, int64_t change);  // false if it has no entry
  // .Chests
  void RepairChests();
  static int LevelChestStep();
  static int StarChestStep();
  void StartLevelChest(int current, int start, int end);
  void StartStarChest(int current);
  // .Days
  void RepairDays();
  enum class eAfterLastDay { StartOver, Stay };
  void OpenNextDailyBonus(eAfterLastDay afterLastDay);
  void FreeCasinoFrom(DateTime utc);
  DateTime nextCasinoTime;  // UTC; the record keeps it as text
  // .Purchases
  void RepairPacks();
  void CheckCoinAdsDay();
  bool isSetNumLevelNotShowAdsInter = false;  // since the start of the game
  // .Prompts
  void AddOnce(std::vector<int>& list, int value);
  // .Guns
  void RepairGun();
};
