// GameData.h: the player's main record: riches, boosters, progress, days, guns. Others follow it by its events, which come
// inside the call that changes something.
//
//   GameData::I->CoinEarn(50, eTLocationType::progression, eTEarnLocation::level_coin);
//   GameData::OnCoinChanged.Add(this, &CoinBar::Refresh);
//
// One section here and one .cpp for each job; GameData.cpp loads the record:
//
//   .Coins      also stars                                   .Days       sessions, the daily bonus, the lucky spin
//   .Boosters   also powers                                  .Purchases  packs, videos, and what he is like as a customer
//   .Levels     how far he has come, and the current level   .Prompts    what he is asked and told once
//   .Chests     for levels and for stars                     .News       of the team, not seen yet
//   .Guns       also their chests, and balls                 .Avatars    of players without a profile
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

  static inline bool IsAllDataLoaded = false;
  static inline constinit Event<> OnSaveUpdated;  // the record is one of an older game

  void Start() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override { IsAllDataLoaded = true; }
  void RegisterSaveData() override;
  int currentSaveVersion() const { return Data.currentSaveVersion; }

  // ---- .Coins. Spending may lead below 0: ask first.
  static inline constinit Event<int, int> OnCoinChanged;  // the old and the new balance
  int Coin() const { return Data.Coin; }
  bool IsEnoughCoin(int amount) const { return Data.Coin >= amount; }
  void CoinEarn(int amount, eTLocationType location, eTEarnLocation reason);
  void CoinEarn(int amount, const TrackSourceInfo& trackSourceInfo);
  void CoinSpend(int amount, eTLocationType location, eTSpendReason reason);
  void CoinSpend(int amount, const std::string& reason);
  void SetCoin(int amount, const TrackSourceInfo& trackSourceInfo);
  void SetCoin(int amount, eTLocationType location, eTEarnLocation reason);
  void OnCoinSpent(int spentAmount);  // counts it, without taking coins
  int TotalCoinSpend() const { return Data.TotalCoinSpend; }
  int SpentVirCoinMilestoneIndex() const { return Data.SpentVirCoinMilestoneIndex; }
  void SetTotalCoinSpend(int amount) { Change(Data.TotalCoinSpend, amount); }
  void SetSpentVirCoinMilestoneIndex(int index) { Change(Data.SpentVirCoinMilestoneIndex, index); }
  // The coins of won levels are owed until they come home.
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
  // Whatever is missing of the levels' stars comes to the balance.
  void ValidateStarSave();

  // ---- .Boosters
  static inline constinit Event<BoosterType> OnBoosterChanged;  // with its kind; nobody listens yet
  static inline constinit Event<> EventOnBoosterChanged;
  static inline constinit Event<bool, BoosterType> EventOnUsingBooster;  // false: it comes back unused
  int GetBoosterAmount(BoosterType type);
  BoosterDataSave* GetBoosterDataSave(BoosterType type);      // for boosters; added when missing
  RandomBoosterSave* GetRandomBoosterSave(BoosterType type);  // for powers
  void AddBooster(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason);
  void AddBooster(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo);
  void MinusBooster(BoosterType type, int amount, const std::string& reason);
  void SetBoosterAmount(BoosterType type, int amount, const TrackSourceInfo& trackSourceInfo);
  void SetBoosterAmount(BoosterType type, int amount, eTLocationType locationType, eTEarnLocation reason);
  void PlusBooster(BoosterType type, int value);
  // For a booster or power that the highest level has opened: some of it, once.
  void GiveUnlockGift(BoosterType type);
  // The unlocked booster that the player has fewest of.
  const BoosterDataSave* GetMinBoosterDataUnlocked();

  // ---- .Levels. Levels count from 0; the highest one is the next to win.
  static inline constinit Event<int, int> OnMaxLevelChanged;  // the old and the new one
  int MaxLevelPlayed() const { return Data.MaxLevelPlayed; }
  void SetMaxLevelPlayed(int level);
  int GetLevelUnlocked() const { return Data.MaxLevelPlayed; }
  bool IsLevelUnlocked(int levelIndex) const { return Data.MaxLevelPlayed >= levelIndex; }
  bool GetLevelUnlock(int levelIndex) const { return IsLevelUnlocked(levelIndex); }
  bool IsMaxLevelPlayed(int levelIndex) const { return levelIndex == Data.MaxLevelPlayed; }
  // After a win; true when it was the highest level and a new one opens.
  bool UnlockNextLevel(int currentLevel);
  int LastLevelPlayed() const { return Data.LastLevelPlayed; }
  void SetLastLevelPlayed(int level) { Data.LastLevelPlayed = level; }
  int LevelTryCount() const { return Data.LevelTryCount; }
  void SetLevelTryCount(int count) { Store(Data.LevelTryCount, count); }
  float Exp() const { return Data.Exp; }
  void SetExp(float progress) { Store(Data.Exp, progress); }
  void UpdateStreakWinLose(int levelIndex, bool isWin);
  int PvpHighScore() const { return Data.pvpHighScore; }
  void SetPvpHighScore(int score) { Store(Data.pvpHighScore, score); }
  bool IsFirstPlay() const { return Data.IsFirstPlay; }
  void SetIsFirstPlay(bool first);
  const std::string& FirstVersionInstall() const { return Data.firstVersionInstall; }
  void SetFirstVersionInstall(const std::string& version) { Store(Data.firstVersionInstall, version); }
  bool CheckLevelLoadTutorial(int level) const;
  // The level whose card is open, that is played, or was played last: its index, from 0, and the number that players see. It
  // is not part of the record.
  void SetCurrentLevel(int index);
  void SetNextLevel();
  int GetCurrentLevel() const;
  int GetLevelView() const { return GetCurrentLevel() + 1; }
  static std::string dynamicLevelInfo();
  static void SetdynamicLevelInfo(const std::string& info);
  void ValidateLevelSave();

  // ---- .Chests
  static inline constinit Event<bool> OnChestChanged;        // the level chest? Else the star chest
  static inline constinit Event<> OnChestReachEndContidion;  // no new one follows
  const ChestDataSave& LevelChest() const { return Data.LevelChest; }
  const ChestDataSave& StarChest() const { return Data.StarChest; }
  bool IsLevelChestAvailable() const;
  bool IsStarChestAvailable() const;
  void AddLevelChestProgress();
  void AddStarChestProgress(int value);
  void CheckResetStarChestProgess();
  void SetNextLevelChestProgress();
  void SetNextStarChestProgress(bool isFirstInit);
  void OverrideLevelChestProgress(int currentValue);
  void OverrideStarChestProgress(int currentValue);

  // ---- .Days
  static inline constinit Event<int> OnUserSessionChanged, OnDayPlayedChanged;
  void CheckDay();
  static std::string Today();  // in the device's time zone, by the server's clock once that is known
  int DayPlayed() const { return Data.DayPlayed; }
  void SetDayPlayed(int day);
  int UserSession() const { return Data.UserSession; }
  void SetUserSession(int session);
  DateTime FirstOpenTime() const;  // local
  void SetFirstOpenTime(DateTime time);
  DateTime LastCloseTime() const;
  void SetLastCloseTime(DateTime time);

  void CheckDailyBonus();
  void StartDailyBonus();  // the days that have passed before do not count
  void SetDailyBonusSeen() { Change(Data.IsFirstDaily, false); }
  void SetDailyBonusClaimed() { Change(Data.IsDailyBonusReady, false); }  // until tomorrow
  int DailyBonusIndex() const;  // within the days that there are
  int DailyBonusMaxIndex() const { return Data.dailyBonusMaxIndex; }
  void SetDailyBonusMaxIndex(int index) { Store(Data.dailyBonusMaxIndex, index); }
  bool isMaxDailyBonus() const;
  bool GetStatusReward(int index) const;
  void SetStatusReward(int index);
  const std::deque<bool>& GetListCheckReward() const { return Data.CheckReward; }
  int GetReceivedDailyBonusNumber() const;
  void ResetDailyCheckRewardList();
  void ResetStatusReward();
  void CheatAddDailyBonus();

  static inline constinit Event<> OnUseCasino;
  DateTime NextCasinoTime() const { return nextCasinoTime; }
  void SetNextCasinoTime(DateTime time) { nextCasinoTime = time; }
  bool IsUnlockCasino() const;
  bool CanUseCasino() const;
  void UseFreeCasino(int cooldownTime);
  bool TakeTripleSpin();  // once a day

  // ---- .Purchases
  void PurchasePackage(const std::string& packName);
  int GetPurchaseTime(const std::string& packName) const { return Data.PurchaseData.Get(packName); }
  bool IsFreeUser() const { return Data.PurchaseData.Empty(); }
  ::IapUnlockInfo* GetIapUnlockInfo(const std::string& key);
  // Videos that pay for a pack which no event sells: those watched, and one more. True when they are enough.
  int VideosFor(const std::string& packName);
  bool CountVideoFor(const std::string& packName, int price);
  void SetIsStarterPackBought() { Store(Data.IsStarterPackBought, true); }
  void NoteRemoveAdsOffer() { Store(Data.lastMaxLevelPlayShowRemoveAdsPopup, Data.MaxLevelPlayed); }

  // Videos that pay coins: one more today, and days on which there were none.
  void CountCoinAd();
  void SetDayNotWatchFreeCoin(int days) { Change(Data.DayNotWatchFreeCoin, days); }
  int NumLevelNotShowAdsInter() const { return Data.numLevelNotShowAdsInter; }
  void SetNumLevelNotShowAdsInter(int value, bool forceUpdate);
  int64_t FreeAdsTime() const { return Data.FreeAdsTime; }  // no interstitials until this second of the online clock
  void SetFreeAdsTime(int64_t time) { Change(Data.FreeAdsTime, time); }
  int PaidFeeRemoveAdsInter() const { return Data.PaidFeeRemoveAdsInter; }
  void SetPaidFeeRemoveAdsInter(int count) { Change(Data.PaidFeeRemoveAdsInter, count); }
  const std::shared_ptr<::RemoveAdsByAdsConfig>& RemoveAdsByAdsConfig() const { return Data.RemoveAdsByAdsConfig; }
  void SetRemoveAdsByAdsConfig(std::shared_ptr<::RemoveAdsByAdsConfig> config) { Change(Data.RemoveAdsByAdsConfig, config); }
  bool CanShowRemoveAdsByAdsPopup() const;
  bool CanRemoveAdsByAds() const;
  void BeginRemoveAdsByAds();

  // What he is like, for who chooses offers.
  static constexpr int MONTH = 30;  // days
  int GetTotalPurchaseTime() const;
  int GetPayIapLastMonth() const;          // in cents
  float PayIapPerDay();
  int PayIapPerMonth();                    // in cents
  int TotalDayPlayed();                    // since the first opening; 1 on that day
  int GetAveragePlayTimeLastMonth() const; // minutes a day
  int GetAverageSessionNumDaily();
  int GetAverageTimeSession() const;       // minutes

  // ---- .Prompts
  bool IsRated() const { return Data.IsRated; }
  void SetIsRated() { Store(Data.IsRated, true); }
  bool CanShowRatingCompletePopup(int level) const { return false; }
  void SetShowRatingCompletePopup(int level) { AddOnce(Data.ListShowRating, level); }
  bool CanShowRatingAfterIAP() const { return false; }
  void SetShowRatingAfterIAP();
  bool AttChecked() const { return Data.AttChecked; }
  void SetAttChecked(bool checked);  // saved at once
  bool IsPolicyAccepted() const { return Data.IsPolicyAccepted == 1; }
  void SetIsPolicyAccepted(bool accepted) { Store(Data.IsPolicyAccepted, int(accepted)); }
  bool CanShowAllowTracking() const { return false; }
  void AddDayAllowTracking() { AddOnce(Data.IsShowAllowTracking, Data.DayPlayed); }
  bool isClaimGiftUpdateVersion() const { return Data.isClaimGiftUpdateVersion; }
  void SetisClaimGiftUpdateVersion(bool waits) { Change(Data.isClaimGiftUpdateVersion, waits); }
  int64_t timeShowNewVersionPopup() const { return Data.timeShowNewVersionPopup; }
  void SettimeShowNewVersionPopup(int64_t time) { Change(Data.timeShowNewVersionPopup, time); }
  bool isShowTutNightMode() const { return Data.isShowTutNightMode; }
  void SetisShowTutNightMode(bool show) { Store(Data.isShowTutNightMode, show); }
  bool isShowFollowUs() const { return Data.isShowFollowUs; }
  void SetisShowFollowUs(bool show) { Store(Data.isShowFollowUs, show); }

  // ---- .Guns
  static inline constinit Event<> OnGunFragAmountChange;
  int GunIndex() const { return Data.gunIndex; }
  void SetGunIndex(int index) { Store(Data.gunIndex, index); }
  int BallGroupIndex() const { return Data.ballGroupIndex; }
  void SetBallGroupIndex(int group) { Store(Data.ballGroupIndex, group); }
  int Gem() const { return Data.Gem; }
  void UnlockGun(int gunIndex, bool changeCurrentGunIndex, GunUnlockType unlockType);
  bool IsUnlockGun(int gunIndex) const;
  int GetGunFragAmount(int gunIndex) const;  // -1 when there is no such gun
  void SetGunFragAmount(int gunIndex, int gunFragAmount);
  void AddGunFragAmount(int gunIndex, int addGunFragAmount);
  // Of a gun chest. What a gun can't take becomes gems.
  void AddMultilGunFragAmount(const Map<int, int>& gunFragDatas);
  int FreeGunChestOpenCount() const { return Data.FreeGunChestOpenCount; }
  void SetFreeGunChestOpenCount(int count) { Change(Data.FreeGunChestOpenCount, count); }
  int VipGunChestOpenCount() const { return Data.VipGunChestOpenCount; }
  void SetVipGunChestOpenCount(int count) { Change(Data.VipGunChestOpenCount, count); }
  int FreeChestAdWatched() const { return Data.FreeChestAdWatched; }
  void SetFreeChestAdWatched(int count) { Change(Data.FreeChestAdWatched, count); }

  // ---- .Avatars. Of players without a profile; GameDataProfile has taken their place.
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

  // ---- .News. Marks for gifts and messages that wait to be seen. Nobody sets one: the team's badge goes by what the server says.
  static constexpr size_t limitLenghtNotify = 100;
  static inline bool isNotifyGiftBox = false, isNotifyChat = false;
  static inline constinit Event<bool> OnTeamNewsChanged;  // has the player seen all?
  const Map<std::string, bool>& notifyGiftBox() const { return Data.notifyGiftBox; }
  const Map<int, bool>& notifyChat() const { return Data.notifyChat; }
  void AddNotifyGiftBox(const std::vector<OnlineGiftInfo>& giftDatas);
  void CheckHasNotifyGift();
  void DisableNotifyGiftBox();
  void ClearNotifyGiftBox();
  void AddNotifyChat(const std::vector<ResponseMsgInfo>& msgs);
  void CheckHasNotifyChat();
  void DisableNotifyChat();
  void ClearNotifyChat();
  void UpdateNotifyIcon();

 private:
  template <class T>
  void Store(T& field, const T& value) {
    field = value;
    SetDataChanged();
  }
  // Marks the record only when the value is another one.
  template <class T>
  void Change(T& field, const T& value) {
    if (field != value) Store(field, value);
  }

  // Each load ends with repairs, since the configuration may have changed; they stand with their job.
  void Migrate();
  void CheckUpdateGift();
  // .Coins
  void ChangeCoin(int64_t change);
  // .Boosters
  void RepairBoosters();
  int* BoosterAmount(BoosterType type);  // none when there is no entry
  bool ChangeBooster(BoosterType type, int64_t change);
  // .Chests
  void RepairChests();
  static int LevelChestStep();
  static int StarChestStep();
  void StartLevelChest(int current, int start, int end);
  void StartStarChest(int current);
  // .Days
  void RepairDays();
  void OpenDailyBonus(bool wraps);
  void FreeCasinoFrom(DateTime utc);
  DateTime nextCasinoTime;  // UTC; the record keeps it as text
  // .Purchases
  void RepairPacks();
  void CheckCoinAdsDay();
  bool isSetNumLevelNotShowAdsInter = false;
  // .Prompts
  void AddOnce(std::vector<int>& list, int value);
  // .Guns
  void RepairGun();
};
