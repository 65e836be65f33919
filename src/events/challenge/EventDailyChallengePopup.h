// EventDailyChallengePopup.h: the calendar of the daily challenge. It shows the won days of the month, and the bonuses that
// they bring.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class Button;
class Image;
class Label;
class PinatasRewardInfo;

// A day in the calendar.
class DailyChallengeCountDayItem : public BaseUIComp {
  FIELDS(DailyChallengeCountDayItem)
  Ref<Label> textCountDay;
  Ref<Object> imgBgDone, imgCoin, transDot;  // Shown on won days, on Sundays that aren't won, and today.
  void UpdateUI(const struct SaveDataDateDailyChallenge& data, int today);
};

class EventDailyChallengePopup : public BaseUIMenu {
  FIELDS(EventDailyChallengePopup)
  static constexpr const char* identifier = "Popup/EventDailyChallengePopup";
  Ref<Label> textMonthYear, textProgress;
  std::vector<Ref<Label>> weekdays;  // Stand above the columns.
  Ref<Object> days;
  Ref<DailyChallengeCountDayItem> textCountDayPrefab;
  Ref<Image> imgFill;
  std::vector<Ref<PinatasRewardInfo>> listTagRewardNode;  // The bonuses on the bar.
  Ref<Button> btnPlay;
  Ref<Object> textContentComplete;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnPlay();
  void OnMilestone(int index);
  void OnEnable() override;

 private:
  void OnNewDay() { Init(openedWith); }
  void CheckSpawnCalendar();
  std::vector<Ref<DailyChallengeCountDayItem>> items;
};
