// EventFestivalManager.h: the festival: balls of one colour that burst in the newest level fill a track of prizes.
//
// A win is in the record at once. The bar on the home shows what it showed last (lastMilestone, lastScore) until it has filled before
// the player's eyes; the prizes are given as that begins, by ClaimCompleted.
#pragma once
#include "config/PrimitiveRewardInfo.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"
#include "player/Lasting.h"

struct EventSlip;

struct EventFestivalConfig {
  FIELDS(EventFestivalConfig)
  static constexpr bool IS_STEP = true;
  int milestone = 0;  // from 1, in their order
  int amount = 0;  // balls that fill it
  ePrimitiveRewardType reward1Type{};
  int reward1Amount = 0;
  ePrimitiveRewardAddType reward1AddType = ePrimitiveRewardAddType::Item;
  PrimitiveRewardInfo Reward1() const { return PrimitiveRewardInfo(reward1Type, reward1Amount, reward1AddType); }
  bool GivesAnything() const { return Reward1().GivesAnything(); }
};

// The bundle; of its table only the first row counts.
struct EventFestivalIAPConfig {
  FIELDS(EventFestivalIAPConfig)
  ePrimitiveRewardType reward1Type{}, reward2Type{};
  int reward1Amount = 0, reward2Amount = 0;
  ePrimitiveRewardAddType reward1AddType = ePrimitiveRewardAddType::Item, reward2AddType = ePrimitiveRewardAddType::Item;
  ePrimitiveRewardType reward2SecondRewardType{-1};  // none
  int chinaAdsCount = 0;  // videos that pay for it where money can't
  std::vector<PrimitiveRewardInfo> Rewards() const;
};

class EventFestivalManager : public DynamicEvent<EventFestivalManager> {
  FIELDS(EventFestivalManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "EventFestivalSave", *SHOP_NAME = "Festival Bundle";
  static constexpr const char *KEY_TYPE = "Type", *KEY_THEME_TYPE = "Theme_Type", *KEY_BG_TYPE = "BG_Type",
                              *KEY_PACKAGE_NAME = "packageName", *KEY_CONFIG_EVENT_URL = "ConfigEventURL",
                              *KEY_CONFIG_PACK_URL = "ConfigPackURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    bool hasShowInfoPopupFirstTime = false;
    int numBuyIAP = 0;
    int64_t doubleFestivalTime = 0;  // the end of double balls, on the player's clock. What is over stays noted; 0: none
    int64_t doubleLength = 0;  // from their last reward to that
    Lasting::Former formerDoubles;  // before that
    bool lastX2Status = false;  // the last win counted twice
    std::vector<int> claimedMilestones;  // so many are his
    int currentMilestone = 0, currentScore = 0;  // being filled
    int lastMilestone = 0, lastScore = 0;  // as the bar has shown it
    eThemeEventFestivalType themeType = eThemeEventFestivalType::Laser;
    eBgEventFestivalType bgType = eBgEventFestivalType::Laser;
    std::string packageName = SHOP_NAME;
    int watchedAdsCount = 0;
    int waitingDoubleTime = 0;  // seconds that have not begun: they need a festival with steps to fill, and the server's time
    bool hasShownBundle = false;  // the home has offered it
    bool isFinished = false;  // for older games: see DynamicEvent
  };
  SaveData saveData;
  std::vector<EventFestivalConfig> ConfigEvent;
  std::vector<int> LimitScore;
  EventFestivalIAPConfig ConfigIAP;
  Res<FestivalConfig> festivalConfig;

  EventFestivalManager();

  // ---- The track
  int CurrentMilestone() const { return saveData.currentMilestone; }
  int CurrentScore() const { return saveData.currentScore; }
  int LastMilestone() const { return saveData.lastMilestone; }
  int LastScore() const { return saveData.lastScore; }
  int GetLimitScore(int milestone) const;
  std::optional<PrimitiveRewardInfo> GetRewardMilestone(int milestone) const;
  std::optional<PrimitiveRewardInfo> GetLastRewardMilestone() const;  // the great prize
  bool IsFinish() const;  // the last one is full: nothing counts any more
  bool IsComplete() const;  // every prize is the player's
  bool IsFinished() const { return IsComplete(); }
  // Marks full milestones, gives their prizes, and tells them by kind.
  GivenRewards ClaimCompleted();
  bool OwesAfterEnd() const;  // it ended before the home could show the last balls

  // ---- What the bar still has to show
  bool CanShowAnimMain() const;
  int CalculatePlusScore() const;
  // The shown state moves on to the next milestone, or to the current state.
  void FinishAnimMilestone(int milestone);
  void ForceFinishAnimMileston();

  // ---- Double balls
  bool HasDoubleFestival() const { return GetRemainTimeDoubleFestival() > 0; }
  int64_t GetRemainTimeDoubleFestival() const;
  // Begins the time that waits for a festival with steps to fill, if there is one now.
  void BeginWaitingDoubles();
  // They begin as soon as there is a festival with steps to fill. What is left when its last one is full waits for the next.
  void AddTimeDoubleFestival(int seconds, eTLocationType location, eTEarnLocation reason);
  static inline constinit Event<> OnDoubleFestivalTimeChanged;

  // ---- What is shown
  bool CanShowInfoPopup() const { return IsAvailable() && IsEventReady(true) && !saveData.hasShowInfoPopupFirstTime; }
  bool CanShowBarUIMain() const { return IsAvailable() && IsEventReady(false); }
  bool CanShowButtonIAPMain() const;
  eEventFestivalType EventFestivalType() const { return type; }
  std::string GetEventFestivalType() const { return type < eEventFestivalType::Laser ? "color_pop" : "laser"; }  // for analytics
  Res<Sprite> GetFestivalSprite() const { return festivalConfig->GetSpriteFestival(type); }
  std::string GetLocalizeTextTitle() const;
  std::string GetLocalizeTextOutOfBubble() const { return "Festival" + NameOf(type) + "OutOfBubble_Name"; }
  std::string GetLocalizeTextDescription() const { return "Festival" + NameOf(type) + "Description_Name"; }

  // ---- The life of the event
  void Awake() override;
  EVENT_PROGRESSION_TYPE ProgressType() const override { return EVENT_PROGRESSION_TYPE::Milestone; }
  std::vector<float> GetEventProgress() const override;
  int GetPopupPriority() const override;
  std::vector<std::string> Atlases() const override;
  BallStyle GatheredBall() const override;
  bool IsAvailableToCollect() const override { return DynamicEvent::IsAvailableToCollect() && !IsComplete(); }
  eLevelLoss LostByLeaving() const override;
  LevelStake GetLevelStake(bool isWon) const override;
  void OnPreWin() override;
  void OnLevelWon(bool isFirstTry) override;
  bool CountsOfflineWins() const override { return true; }  // of balls that he has gathered with a network
  void PayOwed(const std::string& window) override;
  void TakeOver(const SaveData& last);
  const std::string* OwnTheme() const override { return KeyDict.Find(KEY_BG_TYPE); }
  bool TakeReward(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) override;
  bool HandleConfig() override;
  void OnRunning() override;
  EventSlip Problem() const;
  void CheckAvailable() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? saveData.packageName : ""; }
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string&) override { return &saveData.watchedAdsCount; }

 private:
  int FullSteps() const;
  // He stands beyond the last step: the table is cut short, and what he wins counts for when it is mended.
  bool IsBeyond() const { return !ConfigEvent.empty() && saveData.currentMilestone > int(ConfigEvent.size()); }
  void AddScore(int balls);
  void KeepDoubles();
  void SetSteps(std::vector<EventFestivalConfig> steps);
  void CheckInitMilestone();
  eEventFestivalType type = eEventFestivalType::Laser;
};
