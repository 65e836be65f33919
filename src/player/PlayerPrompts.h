// PlayerPrompts.h: which questions and notices the player has seen. Some are no longer shown: their CanShow… always says no.
// It is a part of GameData.
#pragma once
#include "player/PlayerDays.h"

struct PromptRecord {
  bool IsRated = false;
  std::vector<int> ListShowRating;  // levels
  bool IsShowRatingAfterIAP = false;
  int NumShowRatingAfterIAP = 0;
  bool AttChecked = false;
  int IsPolicyAccepted = 0;                // 1: it is
  std::vector<int> IsShowAllowTracking;    // days on which the question was asked
  bool isClaimGiftUpdateVersion = false;   // a gift for the update waits
  int64_t timeShowNewVersionPopup = -1;
  bool isShowTutNightMode = true, isShowFollowUs = true;  // still to be shown
  std::vector<std::string> otherGamesRewarded;            // the titles of other games whose gift the player has
  int joinedEvents = 0;                                   // races, quests and catches that the player has joined, ever
};

class PlayerPrompts : RecordPart {
 public:
  PlayerPrompts(PromptRecord& record, const DayRecord& days, ISaveData& whole) : RecordPart(whole), record(record), days(days) {}

  bool IsRated() const { return record.IsRated; }
  void SetIsRated() { Store(record.IsRated, true); }
  bool CanShowRatingCompletePopup(int level) const { return false; }
  void SetShowRatingCompletePopup(int level) { AddOnce(record.ListShowRating, level); }
  bool CanShowRatingAfterIAP() const { return false; }
  void SetShowRatingAfterIAP();
  bool AttChecked() const { return record.AttChecked; }
  void SetAttChecked(bool checked);  // the phone's own question about tracking has been answered. Saved at once
  bool IsPolicyAccepted() const { return record.IsPolicyAccepted == 1; }
  void SetIsPolicyAccepted(bool accepted) { Store(record.IsPolicyAccepted, int(accepted)); }
  bool CanShowAllowTracking() const { return false; }
  void AddDayAllowTracking() { AddOnce(record.IsShowAllowTracking, days.DayPlayed); }
  // The player has updated a game whose saved record had an older form (GameData::SAVE_GAME_VERSION), and a gift for that
  // waits. Other updates bring none.
  bool isClaimGiftUpdateVersion() const { return record.isClaimGiftUpdateVersion; }
  void SetisClaimGiftUpdateVersion(bool waits) { Change(record.isClaimGiftUpdateVersion, waits); }
  // A gift for trying another game is given once. False if the player has it.
  [[nodiscard]] bool TakeGiftForOtherGame(const std::string& title);
  // When the popup about a newer game was last shown, in seconds of TimeOnline::WallClock.
  int64_t timeShowNewVersionPopup() const { return record.timeShowNewVersionPopup; }
  void SettimeShowNewVersionPopup(int64_t time) { Change(record.timeShowNewVersionPopup, time); }
  // The player has joined an event by a tap. Belongings::Begun tells why this is counted.
  void CountJoinedEvent() { Store(record.joinedEvents, record.joinedEvents + 1); }
  bool isShowTutNightMode() const { return record.isShowTutNightMode; }
  void SetisShowTutNightMode(bool show) { Store(record.isShowTutNightMode, show); }
  bool isShowFollowUs() const { return record.isShowFollowUs; }
  void SetisShowFollowUs(bool show) { Store(record.isShowFollowUs, show); }

 private:
  void AddOnce(std::vector<int>& list, int value);
  PromptRecord& record;
  const DayRecord& days;
};
