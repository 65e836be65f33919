// WeeklyContestPopups.h: a hand that points at the ranking as the weekly contest opens, and when it is over; and the contest below
// the popups of a level. How it works tells Popup/WeeklyContestTutorialPopup, a note without a class of its own.
#pragma once
#include "framework/ui/BaseUIMenu.h"
#include "menus/widgets/FriendScoreBoards.h"
#include "online/records/RankingRecords.h"

class Label;
class ScrollView;
class TimeBoardItem;

class WeeklyContestTutorialHandPopup : public BaseUIMenu {
  FIELDS(WeeklyContestTutorialHandPopup)
  static constexpr const char* identifier = "Popup/WeeklyContestTutorialHandPopup";
  Ref<Object> pivot;  // the lit place
  Ref<Label> text;

  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override;
  void OnRankingTab();
  // Once, to who has just reached the contest; and once a day when one is over, until he claims its chest.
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
