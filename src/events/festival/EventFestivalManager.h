// EventFestivalManager.h: the festival. Balls of one colour that the player bursts in new levels fill a track of steps, and
// each full step gives a prize.
//
// A win is noted in the record at once. The bar on the home (EventFestivalMain) still shows the progress that it showed
// last, and then fills up before the player's eyes. The prizes are given as that begins, by ClaimCompleted.
//
// The player can win or buy a time in which each ball counts twice: see DoubleBalls.h.
#pragma once
#include "events/festival/DoubleBalls.h"
#include "events/festival/FestivalTrack.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventArtConfigs.h"

// The festival's bundle, a pack for sale. Only the first row of its table counts.
struct EventFestivalIAPConfig {
  FIELDS(EventFestivalIAPConfig)
  ePrimitiveRewardType reward1Type{}, reward2Type{};
  int reward1Amount = 0, reward2Amount = 0;
  ePrimitiveRewardAddType reward1AddType = ePrimitiveRewardAddType::Item, reward2AddType = ePrimitiveRewardAddType::Item;
  ePrimitiveRewardType reward2SecondRewardType{-1};  // -1: none.
  int chinaAdsCount = 0;                             // Its price in videos, in editions without payments.
  std::vector<PrimitiveRewardInfo> Rewards() const;
};

class EventFestivalManager : public DynamicEvent<EventFestivalManager> {
  FIELDS(EventFestivalManager)
  static const eDynamicEventType TYPE;
  static constexpr const char *SAVE_NAME = "EventFestivalSave", *SHOP_NAME = "Festival Bundle";
  static constexpr const char *KEY_TYPE = "Type", *KEY_THEME_TYPE = "Theme_Type", *KEY_BG_TYPE = "BG_Type",
                              *KEY_PACKAGE_NAME = "packageName", *KEY_CONFIG_EVENT_URL = "ConfigEventURL",
                              *KEY_CONFIG_PACK_URL = "ConfigPackURL";
  struct SaveData : BaseDynamicEventSaveData, FestivalTrack, DoubleBalls {
    FIELDS(SaveData)
    bool hasShowInfoPopupFirstTime = false;
    int numBuyIAP = 0;
    bool lastX2Status = false;  // The balls of the last win counted twice.
    eThemeEventFestivalType themeType = eThemeEventFestivalType::Laser;
    eBgEventFestivalType bgType = eBgEventFestivalType::Laser;
    std::string packageName = SHOP_NAME;
    int watchedAdsCount = 0;      // Videos watched for the bundle.
    bool hasShownBundle = false;  // The home has offered the bundle.
    bool isFinished = false;      // Only games from before 1 January 2027 read this: see DynamicEvent.
  };
  SaveData saveData;
  FestivalSteps ConfigEvent;
  EventFestivalIAPConfig ConfigIAP;
  Res<FestivalConfig> festivalConfig;

  EventFestivalManager();

  // ---- The track
  int CurrentMilestone() const { return saveData.currentMilestone; }
  int CurrentScore() const { return saveData.currentScore; }
  int LastMilestone() const { return saveData.lastMilestone; }
  int LastScore() const { return saveData.lastScore; }
  int GetLimitScore(int milestone) const { return ConfigEvent.LimitOf(milestone); }
  std::optional<PrimitiveRewardInfo> GetRewardMilestone(int milestone) const { return ConfigEvent.PrizeOf(milestone); }
  // The great prize.
  std::optional<PrimitiveRewardInfo> GetLastRewardMilestone() const { return ConfigEvent.PrizeOf(ConfigEvent.Last()); }
  eFestivalTrack Track() const { return saveData.State(ConfigEvent); }
  bool IsFinish() const { return Track() != eFestivalTrack::Filling; }     // The last step is full.
  bool IsComplete() const { return Track() == eFestivalTrack::Claimed; }  // And the player has its prize.
  bool IsFinished() const { return IsComplete(); }
  // Gives the prizes of all full steps that aren't claimed, and returns them, each kind once.
  GivenRewards ClaimCompleted();
  // The festival has ended before the home could show the last balls: their prizes aren't claimed yet.
  bool OwesAfterEnd() const;

  // ---- What the bar still has to show
  bool CanShowAnimMain() const;
  // Balls that were won since the bar was last shown.
  int CalculatePlusScore() const { return saveData.UnseenBalls(ConfigEvent); }
  // The bar has shown that this step is full: it goes on with the next one, or with the present progress.
  void FinishAnimMilestone(int milestone);
  void ForceFinishAnimMileston();  // The bar shows the present progress.
  // The bar has shown everything. If the track is full, the bar and the bundle leave the home.
  void TellTrackShown() { OnAvailableChanged(TYPE, IsAvailable()); }

  // ---- Double balls
  bool HasDoubleFestival() const { return GetRemainTimeDoubleFestival() > 0; }
  int64_t GetRemainTimeDoubleFestival() const { return saveData.RemainingSeconds(); }
  // Lets the waiting time begin, if there is a festival with steps to fill.
  void BeginWaitingDoubles();
  // Adds time. It waits until there is a festival with steps to fill. What is left when the last step is full waits for the
  // next festival.
  void AddTimeDoubleFestival(int seconds, eTLocationType location, eTEarnLocation reason);
  static inline constinit Event<> OnDoubleFestivalTimeChanged;

  // ---- What is shown
  bool CanShowInfoPopup() const { return IsAvailable() && IsEventReady(true) && !saveData.hasShowInfoPopupFirstTime; }
  bool CanShowBarUIMain() const { return IsAvailable() && IsEventReady(false); }
  bool CanShowButtonIAPMain() const;
  eEventFestivalType EventFestivalType() const { return type; }
  std::string GetEventFestivalType() const { return type < eEventFestivalType::Laser ? "color_pop" : "laser"; }  // For analytics.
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
  void OnLevelStart() override;
  void OnPreWin() override;
  void OnLevelWon(bool isFirstTry) override;
  void PayOwed(const std::string& window) override;
  void GoOnAfter(int64_t pause) override;
  void TakeOver(const SaveData& last);
  const std::string* OwnTheme() const override { return KeyDict.Find(KEY_BG_TYPE); }
  bool TakeReward(const PrimitiveRewardInfo& reward, eTLocationType locationType, eTEarnLocation reason) override;
  bool HandleConfig() override;
  void OnRunning() override;
  void CheckAvailable() override;
  std::string PackOf(const std::string& shopName) const override { return shopName == SHOP_NAME ? saveData.packageName : ""; }
  void OnPackBought(const PackSale& sale) override;
  int* AdsOf(const std::string&) override { return &saveData.watchedAdsCount; }

 private:
  void AddScore(int balls);
  void PauseDoubles();
  eEventFestivalType type = eEventFestivalType::Laser;
  bool wasDoubleAtStart = false;  // Balls counted twice when the present level began. Then they do so until its end.
};
