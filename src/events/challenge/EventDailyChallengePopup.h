// EventDailyChallengePopup.h: the month of the daily challenge: which days were won, and what so many of them bring.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class Button;
class Image;
class Label;
class PinatasRewardInfo;

class DailyChallengeCountDayItem : public BaseUIComp {
  FIELDS(DailyChallengeCountDayItem)
  Ref<Label> textCountDay;
  Ref<Object> imgBgDone, imgCoin, transDot;  // won; a Sunday's coins; today
  void UpdateUI(const struct SaveDataDateDailyChallenge& data, int today);
};

class EventDailyChallengePopup : public BaseUIMenu {
  FIELDS(EventDailyChallengePopup)
  static constexpr const char* identifier = "Popup/EventDailyChallengePopup";
  Ref<Label> textMonthYear, textProgress;
  std::vector<Ref<Label>> weekdays;  // above the columns
  Ref<Object> days;
  Ref<DailyChallengeCountDayItem> textCountDayPrefab;
  Ref<Image> imgFill;
  std::vector<Ref<PinatasRewardInfo>> listTagRewardNode;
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
