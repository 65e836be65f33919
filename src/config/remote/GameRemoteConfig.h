// GameRemoteConfig.h: settings that can be changed from outside while the game is in players' hands. They are saved, so that
// the game knows them before the server answers and without a network.
//
// Many of them travel as short texts of parts between ";". One .cpp for each job:
//
//   GameRemoteConfig.cpp  the record, and what new values from the server do
//   .Texts                the texts, with what holds when there is none, and what they set
//   .Queries              what the rest of the game asks
#pragma once
#include "collection/records/GunFragmentConfig.h"
#include "config/remote/EventCalendar.h"
#include "config/remote/RemoteConfigService.h"
#include "config/remote/RemoteRecords.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"
#include "shop/store/eSubScriptionType.h"

struct PackageInfo;
class SettingsText;  // the parts of a text

// Which ad comes when the player returns after an interruption.
enum class InterruptAdsType : int { None, OpenAds, Interstitial };

class GameRemoteConfig : public SingletonMono<GameRemoteConfig, RemoteConfigService>, public ISaveData {
  FIELDS(GameRemoteConfig)
  static constexpr bool IsGlobalRemoteService = true;
  static constexpr bool IsChinaRemoteService = false;
  static constexpr InterruptAdsType interruptAdsType = InterruptAdsType::Interstitial;

  // New values are coming in; they are all applied. False until the server's first answer of this run.
  static inline bool CanUpdateGameParams = false, IsValueUpdated = false;
  static inline constinit Event<> OnBallVersion, OnLevelPack;  // it is known, from the record or anew

  // What holds for these keys when the server does not supply them; set in the scene.
  int first_play_challenge_df = 0;
  ChallengeFromLevelConfigList level_challenge_config_df;
  bool show_open_ads_df = false, next_play_df = false;
  NewVersionAppInfo new_game_install_df;

  // As it is saved. The texts are explained in .Texts.
  struct SaveGameData {
    FIELDS(SaveGameData)
    std::string Piggy;
    bool UseVibration = true;
    std::string VibrationTypes;
    int LevelShowSub = -1;
    std::string SkipLevel, RemoveBall, ShowPopupMain, PackSortShop, HideShop, OfferAds, X2Reward;
    bool UseDailyOffer = false;
    float DailyOfferTime = 0;  // hours
    int OfferPrice = 0;        // ads
    std::string OfferTimeFrequency, RewardBonus, AdsInterControl, AdsInterOrder;
    bool NewBoosterUI = false;
    bool enablePower = true;
    std::string QuestTimeOpen, ChallengeTimeOpen, OutOfMove;
    bool NewLevel = false;
    std::string ComboPackDiscount;
    bool showBanner = false;
    std::string UnlockAdsIntern, AdsCampIAP, UnlockLevel;
    eSubScriptionType VipType = eSubScriptionType::Week;
    std::string AirBooster;
    bool forceUpdate = false;
    int loseOfferLoopTime = 0, loseOfferLoopTimePurchase = 0;
    bool isNewRewardsVip = false;
    int counterLevelDistanceShowPlayAds = -1;  // levels won since the last offer; -1 before the first
    bool isLevelBonusCoin = false;
    std::vector<int> levelMappingKey, levelMappingVal, levelMappingBallNumber;
    std::string ballVer = "ver1";
    bool showTargetIngame = true;
    std::string levelPack = "BaseLevels";
    std::string testGunDefault = "Mask_05";
    bool EnablePreplayAdsPowerButton = false;
    int PreplayPowerAdsCount = 0, RetryPowerAdsCount = 0;
    bool EnablePowerByCombo = false;
    bool IsForceInternet = false;
    std::shared_ptr<RemoveAdsByAdsConfig> RemoveAdsByAds;  // the one that counts is in GameData
    bool IsShowTutorialGunCollection = false;
    std::string FreeGunChestConfig, VipGunChestConfig;
    std::shared_ptr<DifficultyControlRemoteConfig> DifficultyConfig = std::make_shared<DifficultyControlRemoteConfig>();
    float BallSpeed = 0.7f;
    bool IsShowChangeBallPopup = true;
    int first_play_challenge = 0;
    std::shared_ptr<ChallengeFromLevelConfigList> level_challenge_config;
    bool show_open_ads = false, next_play = false;
    std::shared_ptr<NewVersionAppInfo> new_game_install;
  };
  const SaveGameData& Data() const { return saveData; }

  // ---- Levels
  float BallSpeed() const { return saveData.BallSpeed; }  // factor
  const std::string& BallVersion() const { return saveData.ballVer; }
  const std::string& TestGunDefault() const { return saveData.testGunDefault; }
  const std::string& LevelPack() const { return saveData.levelPack; }
  const std::shared_ptr<DifficultyControlRemoteConfig>& DifficultyConfig() const { return saveData.DifficultyConfig; }
  bool ShowTargetIngame() const { return saveData.showTargetIngame; }
  bool EnablePowerByCombo() const { return saveData.EnablePowerByCombo; }
  bool EnablePower() const { return saveData.enablePower; }
  bool isLevelBonusCoin() const { return saveData.isLevelBonusCoin; }
  bool UseNewLevel() const { return saveData.NewLevel; }
  bool NewBoosterUI() const { return saveData.NewBoosterUI; }
  int ForceMainLevel = 11;  // below it, a won level leads straight to the next one
  // How many levels a skilled player leaves out after this one.
  int GetSkipLevelNum(int levelView) const;
  // What a streak is worth in shots, at the player's newest level. No level asks: all have the shots that they were made with.
  int GetMoveLeftPlus(int curLevelIndex) const;

  // ---- Powers for an ad, once between two wins
  bool EnableAdsPreplayPowerButton() const { return saveData.EnablePreplayAdsPowerButton; }
  int PreplayPowerAdsCount() const { return saveData.PreplayPowerAdsCount; }
  int RetryPowerAdsCount() const { return saveData.RetryPowerAdsCount; }
  void SetPreplayPowerAdsCount(int count) { Change(saveData.PreplayPowerAdsCount, count); }
  void SetRetryPowerAdsCount(int count) { Change(saveData.RetryPowerAdsCount, count); }

  // ---- Guns
  ::GunFragmentConfig GunFragmentConfig;  // the chests as they are now
  const std::string& FreeGunChestConfig() const { return saveData.FreeGunChestConfig; }
  const std::string& VipGunChestConfig() const { return saveData.VipGunChestConfig; }
  bool IsShowTutorialGunCollection() const { return saveData.IsShowTutorialGunCollection; }

  // ---- The main menu
  bool IsForceInternet() const { return saveData.IsForceInternet; }
  bool forceUpdate() const { return saveData.forceUpdate; }
  bool IsShowChangeBallPopup() const { return saveData.IsShowChangeBallPopup; }
  const std::shared_ptr<NewVersionAppInfo>& new_game_install() const { return saveData.new_game_install; }
  std::vector<std::string> ShowPopupMainList;  // packs
  std::string GetPopupBundleInMain(int curIndex) const;  // in turn; "" when there are none
  int UnlockLevelChest = 0, EndLevelChest = 50;
  int UnlockStarChest = 0, EndStarChest = 7;
  bool UseAirBooster = false;
  int UnlockLevelAirBooster = 20;
  float TimeLoopAirBooster = 10;  // minutes

  // ---- Piggy bank
  std::array<int, 3> PiggyCoinReward = {10, 30, 50};  // for one to three stars
  int PiggyCoinMin() const { return piggyCoinMin ? piggyCoinMin : 1; }
  int PiggyCoinMax() const { return piggyCoinMax ? piggyCoinMax : 1; }
  static constexpr bool StatusPiggyBank = true;

  // ---- Shop and offers
  std::vector<std::string> PackSortShopList, HideShopList;  // packs
  Map<std::string, int> OfferAdsDict;                       // packs that ads can buy, and how many
  bool IsIAPOfferAds(const std::string& packName) const { return OfferAdsDict.Contains(packName); }
  int loseOfferLoopTime() const { return saveData.loseOfferLoopTime; }
  int loseOfferLoopTimePurchase() const { return saveData.loseOfferLoopTimePurchase; }
  int GetOutOfMoveNumAds(int num) const;
  bool IsShowPackDiscount = true;
  float PackDiscountTime = 7;

  // ---- The daily offer for ads
  bool UseDailyOffer() const { return saveData.UseDailyOffer; }
  float DailyOfferTime() const { return saveData.DailyOfferTime; }  // hours
  int GetOfferPrice(int multiply) const { return multiply * saveData.OfferPrice; }
  float GetOfferTimeFrequency(bool isBuyIAP) const { return OfferTimeFrequency[isBuyIAP ? 0 : 1]; }  // hours
  float DayToChangeOfferTimeFrequency = 7;
  int NumToGetRewardBonus = 5, AmountRewardBonus = 2;

  // ---- More for winning, for players who do not watch ads
  float GetTimeCheckNotWatchAds(bool isFirst) const { return TimeCheckNotWatchAds[isFirst ? 0 : 1]; }  // hours
  int GetMultipleRewardWin(bool isFirst) const { return MultiplyRewardWin[isFirst ? 0 : 1]; }
  int MultiplyRewardWinForever = 2;

  // ---- Subscriptions
  eSubScriptionType vipType() const { return saveData.VipType; }
  bool IsShowVip() const { return vipType() != eSubScriptionType::None; }
  bool IsShowVipInShopArea() const { return IsShowVip(); }
  std::string GetVipType() const;                               // "week", "month" or "year"
  const PackageInfo* GetVipPackInfo(bool useDefaultPack) const;  // or none
  bool isNewRewardsVip() const { return saveData.isNewRewardsVip; }
  int LevelShowSub() const { return saveData.LevelShowSub; }

  // ---- Ads between levels
  bool ShowBanner() const { return saveData.showBanner; }
  bool IsShowAdsBackToMain() const { return IsShowAds(LevelCheckShowAdsBackToMain, IsShowAdsBackToMainUntil); }
  bool IsShowAdsInterrupt() const { return IsShowAds(LevelCheckShowAdsInterrupt, IsShowAdsInterruptUntil); }
  struct AdsInterStep {
    int level = -1;
    int value = -1;       // one ad in so many chances, or seconds between two
    bool isTime = false;
  };
  bool UseAdsInterOrder() const { return !saveData.AdsInterOrder.empty(); }
  int GetAdsInterStart() const;
  AdsInterStep GetAdsInterStep(int levelView) const;
  bool GetUnlockAdsInternActive() const { return UnlockAdsInternActive; }
  // These differ for players who came through one of the listed campaigns.
  int GetUnlockAdsInternDay() { return InterRule().day; }
  int GetUnlockAdsInternLevelStart() { return InterRule().levelStart; }
  int GetUnlockAdsInternLevelStep() { return InterRule().levelStep; }
  float GetUnlockAdsInternTime() { return InterRule().time; }
  const std::string& CurEventCampId();  // "" when unknown

  // ---- Coins for an ad, offered every few levels
  bool playAdsStatus = true;
  int levelUnlockPlayAds = 20, leveldistanceShowPlayAds = 5;
  bool isUnlockPlayAds() const;
  bool isShowPlayAds() const;
  bool isResetCounterLevelDistancePlayAds() const;
  void SetCounterLevelDistanceShowPlayAds();
  void OnPreWin();  // a level is as good as won

  // ---- Weekly events; none while they are closed
  const EventDateTimeInfo* GetQuestEventDateTimeInfo() const { return quest.Current(); }
  const EventDateTimeInfo* GetChallengeEventDateTimeInfo() const { return challenge.Current(); }

  // ---- Vibration: when the player wants it, and not on tablets
  void UseVibration(eHaptic haptic);
  // 1 and 2: small ones, 3: a failure.
  void UseVibration(int vibrationCase);

  // ---- Declared for the server, and asked by nobody yet
  int first_play_challenge() const { return saveData.first_play_challenge; }
  const std::shared_ptr<ChallengeFromLevelConfigList>& level_challenge_config() const { return saveData.level_challenge_config; }
  bool show_open_ads() const { return saveData.show_open_ads; }
  bool next_play() const { return saveData.next_play; }

  void Awake() override;
  std::string GetData() override;
  void SetData(const std::string& data) override;
  void OnAllDataLoaded() override;
  void RegisterSaveData() override;

 protected:
  void SetupDefaultConfig(Map<std::string, std::string>& defaults) override;
  void UpdateGameParams() override;

 private:
  template <class T>
  void Change(T& field, const std::type_identity_t<T>& value) {
    field = value;
    SetDataChanged();
  }
  void UpdateDeclaredKeys();
  void TakeShowBanner(bool show);
  void TakeBallVersion(const std::string& version);
  void TakeLevelPack(const std::string& pack);
  void TakeTestGun(const std::string& codeName);
  void TakeFreeGunChest(const std::string& text);
  void TakeVipGunChest(const std::string& text);
  void TakeBallSpeed(const std::string& text);

  // ---- .Texts
  struct Setting;
  static const std::vector<Setting>& Settings();
  void FillTexts();  // puts the usual texts in place of empty ones
  void TakeTexts();  // sets what they say
  void TakeText(std::string SaveGameData::* field, const std::string& text);
  void TakePiggy(const SettingsText& text);
  void TakeVibrationTypes(const SettingsText& text);
  void TakeSkipLevel(const SettingsText& text);
  void TakeRemoveBall(const SettingsText& text);
  void TakeShowPopupMain(const SettingsText& text);
  void TakePackSortShop(const SettingsText& text);
  void TakeHideShop(const SettingsText& text);
  void TakeOfferAds(const SettingsText& text);
  void TakeX2Reward(const SettingsText& text);
  void TakeOfferTimeFrequency(const SettingsText& text);
  void TakeRewardBonus(const SettingsText& text);
  void TakeAdsInterControl(const SettingsText& text);
  void TakeAdsInterOrder(const SettingsText& text);
  void TakeQuestTimeOpen(const SettingsText& text) { quest.TakeText(text); }
  void TakeChallengeTimeOpen(const SettingsText& text) { challenge.TakeText(text); }
  void TakeOutOfMove(const SettingsText& text);
  void TakeComboPackDiscount(const SettingsText& text);
  void TakeUnlockAdsIntern(const SettingsText& text);
  void TakeAdsCampIAP(const SettingsText& text);
  void TakeUnlockLevel(const SettingsText& text);
  void TakeAirBooster(const SettingsText& text);
  // These two are not saved.
  void TakeUnlockPower(const SettingsText& text);
  void TakePlayAds(const SettingsText& text);
  void TakeLevelMapping(const std::string& json);

  // ---- .Queries
  struct InterstitialRule {
    int day = 0;         // since the first start
    int levelStart = 2;  // highest level played
    int levelStep = 2;   // one ad in so many chances
    float time = 30;
    void Take(const SettingsText& text);
  };
  const InterstitialRule& InterRule();
  bool IsShowAds(int levelCheck, bool until) const;

  SaveGameData saveData;
  bool isLoaded = false, updateWaits = false;
  int piggyCoinMin = 500, piggyCoinMax = 1000;
  std::array<eHaptic, 3> VibrationTypeList = {eHaptic::LightImpact, eHaptic::LightImpact, eHaptic::Failure};
  int StartLevelSkip = 21, SkipLevelHigh = 0, SkipLevelMid = 0;
  // So many shots for every so many wins or losses in a row.
  struct StreakMoves {
    int amount = 0, step = 3;
    int For(int streak) const { return step > 0 ? amount * (streak / step) : 0; }
  };
  StreakMoves MinusBallStreakWin, PlusBallStreakLose;
  std::array<float, 2> TimeCheckNotWatchAds = {24, 24};
  std::array<int, 2> MultiplyRewardWin = {2, 2};
  std::array<float, 2> OfferTimeFrequency = {2, 8};
  // An ad comes above this level, or (Until) up to it.
  bool IsShowAdsBackToMainUntil = false, IsShowAdsInterruptUntil = false;
  int LevelCheckShowAdsBackToMain = 0, LevelCheckShowAdsInterrupt = 0;
  std::vector<AdsInterStep> AdsInterOrderDict;
  std::array<int, 2> OutOfMoveNumAds = {3, 2};
  bool UnlockAdsInternActive = false;
  InterstitialRule UnlockAdsIntern, AdsCampIap;
  std::vector<std::string> AdsCampIapCampName = {"campaign_default"};
  std::string curEventCampId;
  EventCalendar quest{{6, 0, 1, 2}, 96}, challenge{{3, 4, 5}, 72};
};
