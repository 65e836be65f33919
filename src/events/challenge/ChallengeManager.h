// ChallengeManager.h: the daily challenge: five levels a day, which the player wins one after the other. Days on which all
// five were won are marked in the month's calendar, and 7, 14 and all days of a month bring a bonus. On Sundays there are
// coins in the chains.
//
// A day is the player's own, by the device's time zone. If midnight passes between its levels, the player can still win the rest
// of them, and the next day begins afterwards.
#pragma once
#include "events/challenge/ChallengeCalendar.h"
#include "events/challenge/ChallengeDay.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/tables/EventItemInfo.h"

class PlayerPreference;
struct EventSlip;

class ChallengeManager : public DynamicEvent<ChallengeManager> {
  FIELDS(ChallengeManager)
  static const eDynamicEventType TYPE;
  static constexpr const char* SAVE_NAME = "ChallengeManager";
  static constexpr const char *ChallengeWin = "challenge_win", *BonusDay7 = "bonus_day7", *BonusDay14 = "bonus_day14",
                              *BonusLastDay = "bonus_last_day";
  static constexpr const char *KEY_LEVEL_FOLDER_URL = "LevelFolderURL", *KEY_LEVEL_COIN_FOLDER_URL = "LevelCoinFolderURL",
                              *KEY_CONFIG_REWARD_URL = "ConfigRewardURL", *KEY_COMBO_URL = "ComboURL",
                              *KEY_COMBO_COIN_URL = "ComboCoinURL";
  struct SaveData : BaseDynamicEventSaveData, ChallengeDay, ChallengeCalendar {
    FIELDS(SaveData)
    std::vector<int> cacheLevelPlayed;  // Levels whose plays and wins are counted: see Count.
    bool hasHelp = false;               // A video has paid for some power balls, until the end of the level that gets them.
    std::vector<std::string> owed;      // Won prizes. For GiveLate.
  };
  SaveData saveData;
  std::vector<EventItemInfoWithReward> listConfig;
  std::vector<ComboConfig> comboConfig, comboCoinConfig;

  ChallengeManager() {
    KeyDict = {{KEY_LEVEL_FOLDER_URL, ""}, {KEY_LEVEL_COIN_FOLDER_URL, ""}};
    KeyUrlDict = {{KEY_CONFIG_REWARD_URL, ""}, {KEY_COMBO_URL, ""}, {KEY_COMBO_COIN_URL, ""}};
  }

  // ---- Questions
  // The level that has to be won next, from 0; -1 if there is none.
  int GetCurrentChallengeIndex() const { return saveData.NextLevel(); }
  CHALLENGELEVEL_STATE GetChallengeLevelState(int challengeIndex) const { return saveData.StateOf(challengeIndex); }
  bool isClearMapChallenge() const { return saveData.isClearMapChallenge; }
  bool alreadyShowPopup() const { return HasShownNotify(); }
  bool isShowPopupEvent() const { return IsAvailable() && !alreadyShowPopup() && !isClearMapChallenge(); }
  bool isLevelCoinBonus() const { return curDate().Weekday() == 0; }
  DateTime curDate() const {
    return saveData.saveCurDay < 0 ? DateTime::Now() : DateTime::FromSeconds(double(saveData.saveCurDay));
  }
  int counterDayWinChallenge() const { return saveData.WonDays(); }
  // The bonuses: how many days have to be won in the month, and the bonus's name in the table. The third one takes the whole
  // month.
  std::vector<std::pair<int, std::string>> TargetDays() const;
  std::vector<PrimitiveRewardInfo> RewardsOf(const std::string& content) const;
  static bool IsPlaying();  // True from the start of a challenge level until the player is back on the map or at home.

  bool isAfterLoss = false;  // The player hasn't won a level since the last start: this is no moment for an invitation.

  // ---- Orders
  // Begins a new day if it is time, but not while a challenge level is played.
  void UpdateDate();
  // Draws today's levels, and fetches those that the device doesn't have.
  void CheckChallenge(Action<> onComplete, Action<> onFail) { StartRoutine(CRCheckChallenge(onComplete, onFail)); }
  void StartCurrentLevelChallenge();
  void PlayNext();  // The same, behind the curtain.
  void TakeHelp();  // The player has watched a video for help in the next level.
  // These two also leave a challenge level that is still loaded.
  void ShowMap();
  void GoHome();

  // ---- The life of the event
  void Awake() override;
  void SetData(const std::string& data) override;
  bool HandleConfig() override;
  EventSlip Problem() const;
  void TakeOver(const SaveData& last);
  void PrepareAvailable() override;
  void PayOwed(const std::string& window) override;
  void OnRunning() override;

 private:
  void OnLevelBegun() { isAfterLoss = true; }
  void OnCheered() { isAfterLoss = false; }  // The player has won a level, or a new day has begun.
  Routine CRCheckChallenge(Action<> onComplete, Action<> onFail);
  void BeginDay();
  void UpdateDateOnMap();
  void UseUpHelp();
  void HandleClearLevelChallenge();
  void ClearDay();
  void EndEvent();
  int Count(const PlayerPreference& key, int levelId);
  void Give(const std::string& content);
  void PayCoins();
  void OnChallengeEnd(bool isWon);
  Routine CREndLevel(bool isWon);
  void WarnQuitter();

  // What the level that was won last has brought.
  struct Result {
    bool hasClearedDay = false;                // It was the fifth one.
    std::vector<PrimitiveRewardInfo> rewards;  // Prizes of the day.
    int paidCoins = 0;                         // Coins that the player has got already.
  };
  Result result;
};

inline ChallengeManager& DailyChallenge() { return *ChallengeManager::I; }
