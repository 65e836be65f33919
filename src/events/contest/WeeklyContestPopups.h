// WeeklyContestPopups.h: a hand that points at the ranking area when the weekly contest opens and when it is over; and the
// contest below the popups of levels. The rules stand in Popup/WeeklyContestTutorialPopup, a layout without a class of its
// own.
#pragma once
#include "framework/menus/BaseUIMenu.h"
#include "menus/rankings/FriendScoreBoards.h"
#include "services/messages/RankingRecords.h"

class Label;
class ScrollView;
class TimeBoardItem;

class WeeklyContestTutorialHandPopup : public BaseUIMenu {
  FIELDS(WeeklyContestTutorialHandPopup)
  static constexpr const char* identifier = "Popup/WeeklyContestTutorialHandPopup";
  Ref<Object> pivot;  // The place at which the hand points. The rest of the screen is dark.
  Ref<Label> text;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnRankingTab();
  // For the home: the hand comes once when the player has reached the contest, and once a day while a prize waits.
  static int PriorityAtHome();
  static Routine CRShowAtHome();
};

class BoardWeeklyContest : public BoardEventBase {
  FIELDS(BoardWeeklyContest)
  std::vector<Ref<FriendScoreView>> itemList;
  Ref<ScrollView> scroller;
  Ref<TimeBoardItem> timeBoard;

  bool CanShow(const std::string& popup, bool isHardLevel) const override;
  void OnEnable() override;
  void UpdateUI() override;
};
