// GameRemoteConfig.h: settings that the server can change while players have the game. The last known values are saved, so
// that they hold before the server answers, and without a network:
//
//   if (GameRemoteConfig::I->IsShowVip()) …
//
// Most of them are explained where they are used: AdSettings.h, OfferSettings.h and LevelSettings.h are parts of this class.
//
//   GameRemoteConfig.cpp  the saved record
//   .Texts                the list of settings that are short texts such as "on;20;5"
//   .Updates              what is done with new values from the server
//   .Queries              answers that need more than a saved value
#pragma once
#include "config/remote/AdSettings.h"
#include "config/remote/EventCalendar.h"
#include "config/remote/LevelSettings.h"
#include "config/remote/OfferSettings.h"
#include "config/remote/RemoteConfigService.h"
#include "config/remote/RemoteRecords.h"
#include "framework/core/ISaveData.h"
#include "framework/core/Singleton.h"
#include "framework/sound/Haptics.h"
#include "player/collection/GunFragmentConfig.h"
#include "services/store/eSubScriptionType.h"

struct PackageInfo;

// Which ad comes when the player returns after an interruption.
enum class InterruptAdsType : int { None, OpenAds, Interstitial };

class GameRemoteConfig : public SingletonMono<GameRemoteConfig, RemoteConfigService>,
                         public ISaveData,
                         public AdSettings,
                         public OfferSettings,
                         public LevelSettings {
  FIELDS(GameRemoteConfig)
  static constexpr bool IsGlobalRemoteService = true;
  static constexpr bool IsChinaRemoteService = false;
  static constexpr InterruptAdsType interruptAdsType = InterruptAdsType::Interstitial;

  // Both are false until the server's first answer after the start. CanUpdateGameParams turns true before its values are
  // applied, IsValueUpdated afterwards.
  static inline bool CanUpdateGameParams = false, IsValueUpdated = false;
  static inline constinit Event<> OnBallVersion;  // The ball design is known, from the saved record or from the server.
  static inline constinit Event<> OnLevelPack;    // The server has named a pack of levels.

  // The values of these settings if the server doesn't send them. The scene sets them.
  int first_play_challenge_df = 0;
  ChallengeFromLevelConfigList level_challenge_config_df;
  bool show_open_ads_df = false, next_play_df = false;
  NewVersionAppInfo new_game_install_df;

  // The saved record. The functions that read its texts explain them: Take… in the parts of this class.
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
    std::shared_ptr<RemoveAdsByAdsConfig> RemoveAdsByAds;  // only before 26 December 2026; GameData holds the present one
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

  // ---- Offers
  int loseOfferLoopTime() const { return saveData.loseOfferLoopTime; }
  int loseOfferLoopTimePurchase() const { return saveData.loseOfferLoopTimePurchase; }

  // ---- The daily offer for ads
  bool UseDailyOffer() const { return saveData.UseDailyOffer; }
  float DailyOfferTime() const { return saveData.DailyOfferTime; }  // hours
  int GetOfferPrice(int multiply) const { return multiply * saveData.OfferPrice; }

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
  bool UseAdsInterOrder() const { return !saveData.AdsInterOrder.empty(); }

  // ---- Coins for a video (PlayAds), meant as an offer every few won levels. The levels are counted, but no screen asks yet.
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
  // All settings are again as in a new game, so that one that the server no longer sends doesn't stay.
  void ForgetSettings();
  void UseUsualGunChests();
  // New values: of texts and switches, of all others, and of those for which the scene has usual values.
  void UpdateTexts();
  void UpdateSwitches();
  void UpdateOthers();
  void UpdateDeclaredKeys();
  void TellChanges(const SaveGameData& before) const;
  using Value = RemoteConfigDataHelper;
  // Settings that do more than fill a field.
  void TakeBallVersion(const std::string& version);
  void TakeLevelPack(const std::string& pack);
  void TakeTestGun(const std::string& codeName);
  void TakeFreeGunChest(const std::string& text);
  void TakeVipGunChest(const std::string& text);
  void TakePlayAds(const SettingsText& text);
  void TakeLevelMapping(const std::string& json);

  // ---- .Texts
  struct Setting;
  static const std::vector<Setting>& Settings();
  void FillTexts();  // Puts the usual texts in place of empty ones.
  void TakeTexts();  // Reads all texts of the saved record.
  void TakeVibrationTypes(const SettingsText& text);
  void TakeQuestTimeOpen(const SettingsText& text) { quest.TakeText(text); }
  void TakeChallengeTimeOpen(const SettingsText& text) { challenge.TakeText(text); }

  SaveGameData saveData;
  bool isLoaded = false;     // The saved record has been read.
  bool updateWaits = false;  // New values came before that, and are applied after it.
  std::array<eHaptic, 3> VibrationTypeList = {eHaptic::LightImpact, eHaptic::LightImpact, eHaptic::Failure};
  EventCalendar quest{{6, 0, 1, 2}, 96}, challenge{{3, 4, 5}, 72};
};
