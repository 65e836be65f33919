// ChallengeManager.h: the daily challenge: five levels a day, to be won in their order. Days that were won fill the month's
// calendar, and some of them bring a bonus. On Sundays there are coins in the chains.
//
// A day is the player's own. A level that was begun belongs to its day, also when it ends after midnight.
#pragma once
#include "config/GlobalLooks.h"
#include "engine/core/DateTime.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventItemInfo.h"

struct EventSlip;
ENUM(CHALLENGELEVEL_STATE, LOCK, UNLOCK, CLEAR)

// Five levels, in their order.
struct ComboConfig {
  FIELDS(ComboConfig)
  std::string packName;
  std::vector<int> levelList;
};

struct SaveDataDateDailyChallenge {
  FIELDS(SaveDataDateDailyChallenge)
  int year = 0, month = 0, day = 0, dayOfWeek = 0;  // from Sunday, 0
  bool isComplete = false;
  bool IsDate(DateTime date) const { return year == date.Year() && month == date.Month() && day == date.Day(); }
};

class ChallengeManager : public DynamicEvent<ChallengeManager> {
  FIELDS(ChallengeManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "ChallengeManager";
  static constexpr const char *ChallengeWin = "challenge_win", *BonusDay7 = "bonus_day7", *BonusDay14 = "bonus_day14",
                              *BonusLastDay = "bonus_last_day";
  static constexpr const char *KEY_LEVEL_FOLDER_URL = "LevelFolderURL", *KEY_LEVEL_COIN_FOLDER_URL = "LevelCoinFolderURL",
                              *KEY_CONFIG_REWARD_URL = "ConfigRewardURL", *KEY_COMBO_URL = "ComboURL",
                              *KEY_COMBO_COIN_URL = "ComboCoinURL";
  struct SaveData : BaseDynamicEventSaveData {
    FIELDS(SaveData)
    bool isFirstPlay = true;        // no levels have been drawn yet
    std::vector<int> levelIds;      // today's; none until they are drawn
    std::vector<CHALLENGELEVEL_STATE> levelStateList;
    eTitleBannerType titleBannerType = eTitleBannerType::Blue;        // of today's levels
    std::vector<SaveDataDateDailyChallenge> listDateDailyChallenge;   // each day of the month
    std::vector<SaveDataDateDailyChallenge> formerDays;  // those won in the months before, for a clock that was ahead
    int64_t saveCurDay = -1;  // when the day began, on the player's clock
    bool isClearMapChallenge = false;  // all five are won
    bool isCanClaimReward = true;  // the day's bonus was not given yet
    int counterPlay = 0;  // days on which one was begun
    bool canCounterPlay = true;
    std::vector<int> cacheLevelPlayed;  // levels whose plays and wins are counted
    bool hasHelp = false;  // a video has paid for some power balls in the next level that he begins
    std::vector<std::string> owed;  // what the table lacked as he won it
  };
  SaveData saveData;
  std::vector<EventItemInfoWithReward> listConfig;
  std::vector<ComboConfig> comboConfig, comboCoinConfig;

  ChallengeManager() {
    KeyDict = {{KEY_LEVEL_FOLDER_URL, ""}, {KEY_LEVEL_COIN_FOLDER_URL, ""}};
    KeyUrlDict = {{KEY_CONFIG_REWARD_URL, ""}, {KEY_COMBO_URL, ""}, {KEY_COMBO_COIN_URL, ""}};
  }

  // ---- Questions
  int GetCurrentChallengeIndex() const;  // the one to be won next; -1 when there is none
  CHALLENGELEVEL_STATE GetChallengeLevelState(int challengeIndex) const;
  bool isClearMapChallenge() const { return saveData.isClearMapChallenge; }
  bool alreadyShowPopup() const { return HasShownNotify(); }
  bool isShowPopupEvent() const { return IsAvailable() && !alreadyShowPopup() && !isClearMapChallenge(); }
  bool isLevelCoinBonus() const { return curDate().Weekday() == 0; }
  DateTime curDate() const {
    return saveData.saveCurDay < 0 ? DateTime::Now() : DateTime::FromSeconds(double(saveData.saveCurDay));
  }
  int counterDayWinChallenge() const;
  // The bonuses, each with the number of won days that brings it. The third one takes the whole month.
  std::vector<std::pair<int, std::string>> TargetDays() const;
  std::vector<PrimitiveRewardInfo> RewardsOf(const std::string& content) const;
  static bool IsPlaying();  // one of its levels, until the player has gone back

  bool isAfterLoss = false;    // or after a level that was left: no moment for an invitation

  // ---- Orders
  void UpdateDate();
  // Draws today's levels, and fetches those that are missing.
  void CheckChallenge(Action<> onComplete, Action<> onFail) { StartRoutine(CRCheckChallenge(onComplete, onFail)); }
  void StartCurrentLevelChallenge();
  void TakeHelp();  // a video was watched: saved with it
  void ShowMap();  // from wherever he is
  void GoHome();

  // ---- The life of the event
  void Awake() override;
  void SetData(const std::string& data) override;
  bool HandleConfig() override;
  EventSlip Problem() const;
  void TakeOver(const SaveData& last);
  void PrepareAvailable() override { UpdateDate(); }
  void OnRunning() override;

 private:
  void OnLevelBegun() { isAfterLoss = true; }
  void OnCheered() { isAfterLoss = false; }  // by a win, or by a night
  Routine CRCheckChallenge(Action<> onComplete, Action<> onFail);
  void BeginDay();
  void ChooseLevels();
  void HandleClearLevelChallenge();
  void ClearDay();
  void EndEvent();
  int Count(const char* key, int levelId);
  void Give(const std::string& content);
  void PayCoins();
  void OnChallengeEnd(bool isWon);
  Routine CREndLevel(bool isWon);  // what was won is safe before anything is shown
  void WarnQuitter();

  bool hasClearedDay = false;  // by the level that was won last
  std::vector<PrimitiveRewardInfo> rewards;  // of that day
  int paidCoins = 0;  // how many of the coins of this level he has already
};
