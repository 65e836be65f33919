// GameRemoteConfig.h: settings that the server can change while players have the game. The last known values are saved, so
// that they hold before the server answers, and without a network:
//
//   if (GameRemoteConfig::I->IsShowVip()) …
//
// The server sends many settings as short texts such as "on;20;5". There is a .cpp file for each job:
//
//   GameRemoteConfig.cpp  the saved record, and what is done with new values from the server
//   .Texts                reads the short texts, and holds the usual ones
//   .Queries              answers for the rest of the game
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
class SettingsText;  // reads a short text

// Which ad comes when the player returns after an interruption.
enum class InterruptAdsType : int { None, OpenAds, Interstitial };

class GameRemoteConfig : public SingletonMono<GameRemoteConfig, RemoteConfigService>, public ISaveData {
  FIELDS(GameRemoteConfig)
  static constexpr bool IsGlobalRemoteService = true;
  static constexpr bool IsChinaRemoteService = false;
  static constexpr InterruptAdsType interruptAdsType = InterruptAdsType::Interstitial;

  // Both are false until the server's first answer after the start. CanUpdateGameParams turns true before its values are
  // applied, IsValueUpdated afterwards.
  static inline bool CanUpdateGameParams = false, IsValueUpdated = false;
  // The ball design or the pack of levels is known, from the saved record or from the server.
  static inline constinit Event<> OnBallVersion, OnLevelPack;

  // The values of these settings if the server doesn't send them. The scene sets them.
  int first_play_challenge_df = 0;
  ChallengeFromLevelConfigList level_challenge_config_df;
  bool show_open_ads_df = false, next_play_df = false;
  NewVersionAppInfo new_game_install_df;

  // The saved record. GameRemoteConfig.Texts.cpp explains the texts.
  struct SaveGameData {
    FIELDS(SaveGameData)
    std::string Piggy;
    bool UseVibration = true;
    std::string VibrationTypes;
    int LevelShowSub = -1;
    std::string SkipLevel, RemoveBall, ShowPopupMain, PackSortShop, HideShop, OfferAds, X2Reward;
    bool UseDailyOffer = false;
    float DailyOfferTime = 0;  // hours
    int OfferPrice = 0;        // videos to watch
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
    int counterLevelDistanceShowPlayAds = -1;  // levels won since the last offer of isShowPlayAds; -1 before the first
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
    std::shared_ptr<RemoveAdsByAdsConfig> RemoveAdsByAds;  // only in records of older games. GameData holds the present one.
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
  float BallSpeed() const { return saveData.BallSpeed; }  // All balls move so many times as fast.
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
  int ForceMainLevel = 11;  // Below this level, a win leads straight to the next level, and not to the home screen.
  // How many levels a skilled player leaves out behind this one.
  int GetSkipLevelNum(int levelView) const;
  // How many more shots the player gets at the newest level after several losses, or how many fewer (below 0) after several
  // wins. Nothing asks for it: each level has the shots with which it was made.
  int GetMoveLeftPlus(int curLevelIndex) const;

  // ---- Powers for a video. The counts say how many the player has taken since the last win.
  bool EnableAdsPreplayPowerButton() const { return saveData.EnablePreplayAdsPowerButton; }
  int PreplayPowerAdsCount() const { return saveData.PreplayPowerAdsCount; }
  int RetryPowerAdsCount() const { return saveData.RetryPowerAdsCount; }
  void SetPreplayPowerAdsCount(int count) { Change(saveData.PreplayPowerAdsCount, count); }
  void SetRetryPowerAdsCount(int count) { Change(saveData.RetryPowerAdsCount, count); }

  // ---- Guns
  ::GunFragmentConfig GunFragmentConfig;  // what gun chests hold now
  const std::string& FreeGunChestConfig() const { return saveData.FreeGunChestConfig; }
  const std::string& VipGunChestConfig() const { return saveData.VipGunChestConfig; }
  bool IsShowTutorialGunCollection() const { return saveData.IsShowTutorialGunCollection; }

  // ---- The main menu
  bool IsForceInternet() const { return saveData.IsForceInternet; }
  bool forceUpdate() const { return saveData.forceUpdate; }
  bool IsShowChangeBallPopup() const { return saveData.IsShowChangeBallPopup; }
  const std::shared_ptr<NewVersionAppInfo>& new_game_install() const { return saveData.new_game_install; }
  std::vector<std::string> ShowPopupMainList;            // packs that the home screen offers, one after the other
  std::string GetPopupBundleInMain(int curIndex) const;  // one of them, by a running number; "" if there are none
  int UnlockLevelChest = 0, EndLevelChest = 50;
  int UnlockStarChest = 0, EndStarChest = 7;
  bool UseAirBooster = false;
  int UnlockLevelAirBooster = 20;
  float TimeLoopAirBooster = 10;  // minutes

  // ---- Piggy bank
  std::array<int, 3> PiggyCoinReward = {10, 30, 50};  // coins for a win with one, two and three stars
  // With so many coins the player can buy the bank, and so many fit into it.
  int PiggyCoinMin() const { return piggyCoinMin ? piggyCoinMin : 1; }
  int PiggyCoinMax() const { return piggyCoinMax ? piggyCoinMax : 1; }
  static constexpr bool StatusPiggyBank = true;

  // ---- Shop and offers
  std::vector<std::string> PackSortShopList, HideShopList;  // packs
  Map<std::string, int> OfferAdsDict;                       // packs that cost videos, with the number of videos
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
  // The time until the next offer: in days for a player who has bought something lately (`isBuyIAP`), else in hours.
  float GetOfferTimeFrequency(bool isBuyIAP) const { return OfferTimeFrequency[isBuyIAP ? 0 : 1]; }
  float DayToChangeOfferTimeFrequency = 7;  // For so many days a purchase counts as one made lately.
  int NumToGetRewardBonus = 5, AmountRewardBonus = 2;

  // ---- More coins for a win, for players who have watched no video for some hours
  float GetTimeCheckNotWatchAds(bool isFirst) const { return TimeCheckNotWatchAds[isFirst ? 0 : 1]; }  // hours
  int GetMultipleRewardWin(bool isFirst) const { return MultiplyRewardWin[isFirst ? 0 : 1]; }
  int MultiplyRewardWinForever = 2;

  // ---- Subscriptions
  eSubScriptionType vipType() const { return saveData.VipType; }
  bool IsShowVip() const { return vipType() != eSubScriptionType::None; }
  bool IsShowVipInShopArea() const { return IsShowVip(); }
  std::string GetVipType() const;                                // "week", "month" or "year"
  const PackageInfo* GetVipPackInfo(bool useDefaultPack) const;  // null if there is none
  bool isNewRewardsVip() const { return saveData.isNewRewardsVip; }
  int LevelShowSub() const { return saveData.LevelShowSub; }

  // ---- Ads between levels
  bool ShowBanner() const { return saveData.showBanner; }
  bool IsShowAdsBackToMain() const { return IsShowAds(LevelCheckShowAdsBackToMain, IsShowAdsBackToMainUntil); }
  bool IsShowAdsInterrupt() const { return IsShowAds(LevelCheckShowAdsInterrupt, IsShowAdsInterruptUntil); }
  // From this level on, an ad comes at every so many levels, or if `isTime`, after so many seconds.
  struct AdsInterStep {
    int level = -1;
    int value = -1;
    bool isTime = false;
  };
  bool UseAdsInterOrder() const { return !saveData.AdsInterOrder.empty(); }
  int GetAdsInterStart() const;
  AdsInterStep GetAdsInterStep(int levelView) const;
  bool GetUnlockAdsInternActive() const { return UnlockAdsInternActive; }
  // The rule for interstitials. Another rule holds for players who found the game through one of certain ad campaigns.
  int GetUnlockAdsInternDay() { return InterRule().day; }
  int GetUnlockAdsInternLevelStart() { return InterRule().levelStart; }
  int GetUnlockAdsInternLevelStep() { return InterRule().levelStep; }
  float GetUnlockAdsInternTime() { return InterRule().time; }
  const std::string& CurEventCampId();  // the player's campaign, or "" if it is unknown

  // ---- Coins for a video (PlayAds), which the game offers every few won levels
  bool playAdsStatus = true;
  int levelUnlockPlayAds = 20, leveldistanceShowPlayAds = 5;
  bool isUnlockPlayAds() const;
  bool isShowPlayAds() const;
  bool isResetCounterLevelDistancePlayAds() const;
  void SetCounterLevelDistanceShowPlayAds();
  void OnPreWin();  // The level is won, though its end still has to be shown.

  // ---- The windows of weekly events, or null while the event is closed
  const EventDateTimeInfo* GetQuestEventDateTimeInfo() const { return quest.Current(); }
  const EventDateTimeInfo* GetChallengeEventDateTimeInfo() const { return challenge.Current(); }

  // ---- Vibration
  void UseVibration(eHaptic haptic);
  // 1 and 2 are small ones, 3 is that of a failure. A setting says how each feels.
  void UseVibration(int vibrationCase);

  // ---- The server can send these, but nothing uses them yet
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
  void FillTexts();  // Puts the usual texts in place of empty ones.
  void TakeTexts();  // Reads all texts of the saved record.
  // Saves a new text, and reads it. The functions below each read one text.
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
  // These two texts are not saved.
  void TakeUnlockPower(const SettingsText& text);
  void TakePlayAds(const SettingsText& text);
  void TakeLevelMapping(const std::string& json);

  // ---- .Queries
  struct InterstitialRule {
    int day = 0;         // from this day after the first start on
    int levelStart = 2;  // and from this highest level on
    int levelStep = 2;   // one ad in so many chances
    float time = 30;     // Nothing uses this yet.
    void Take(const SettingsText& text);
  };
  const InterstitialRule& InterRule();
  bool IsShowAds(int levelCheck, bool until) const;

  SaveGameData saveData;
  bool isLoaded = false;     // The saved record has been read.
  bool updateWaits = false;  // New values came before that, and are applied after it.
  int piggyCoinMin = 500, piggyCoinMax = 1000;
  std::array<eHaptic, 3> VibrationTypeList = {eHaptic::LightImpact, eHaptic::LightImpact, eHaptic::Failure};
  int StartLevelSkip = 21, SkipLevelHigh = 0, SkipLevelMid = 0;
  // `amount` shots for every `step` wins or losses in a row.
  struct StreakMoves {
    int amount = 0, step = 3;
    int For(int streak) const { return step > 0 ? amount * (streak / step) : 0; }
  };
  StreakMoves MinusBallStreakWin, PlusBallStreakLose;
  std::array<float, 2> TimeCheckNotWatchAds = {24, 24};
  std::array<int, 2> MultiplyRewardWin = {2, 2};
  std::array<float, 2> OfferTimeFrequency = {2, 8};  // days, hours: see GetOfferTimeFrequency
  // An ad comes at levels up to this one if `Until` is true, and else at those above it.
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
