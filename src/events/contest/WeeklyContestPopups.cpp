// WeeklyContestPopups.cpp: leads the player to the weekly contest.
#include "events/contest/WeeklyContestPopups.h"

#include "engine/lists/ScrollView.h"
#include "engine/ui/Label.h"
#include "events/contest/WeeklyContestManager.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/HomeTurn.h"
#include "menus/home/Home.h"
#include "menus/main/BottomPanelMain.h"
#include "menus/main/MainMenu.h"
#include "menus/rankings/RankList.h"
#include "menus/widgets/PointsAt.h"
#include "menus/widgets/TabButtonItem.h"
#include "social/rankings/AreaMenuRanking.h"

// Leads the player from the home to the contest's tab, and draws the standings below the popups of
// levels. The home asks PriorityAtHome how urgent the hand is; CRShowAtHome shows it and notes
// that in the saved record, so that it isn't due again at once. Both classes read the state of the
// one WeeklyContestManager, but only the hand changes it.
FIELDS_OF(WeeklyContestTutorialHandPopup, pivot, text)
METHODS_OF(WeeklyContestTutorialHandPopup, OnRankingTab)
FIELDS_OF(BoardWeeklyContest, itemList, scroller, timeBoard)

// ---- The hand

void WeeklyContestTutorialHandPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  if (auto* tab = initParams.As<Object>(0)) PointsAt::Set(pivot, tab);
  text->SetTerm(WeeklyContestManager::I->IsEnded() ? "WeeklyContestOver_Name" : "WeeklyContestHand_Name");
}

void WeeklyContestTutorialHandPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.isDestroy = true}); }

void WeeklyContestTutorialHandPopup::OnRankingTab() {
  BaseMenu::Hide(identifier, {.isDestroy = true, .onComplete = [] {
    // Set before the area is chosen, so that the contest's tab is already the current one when the
    // area opens.
    AreaMenuRanking::CurrentTabId = AreaMenuRanking::eTab::WeeklyContest;
    MainMenu::ChooseAreaMenu(eAreaMenu::Ranking);
  }});
}

// A waiting prize goes before the lesson. The result is 0 if neither is due.
int WeeklyContestTutorialHandPopup::PriorityAtHome() {
  const WeeklyContestManager& contest = *WeeklyContestManager::I;
  if (contest.IsLeadDue()) return HomeStep::URGENT + 1;
  return contest.CanShowTutorial() ? HomeTurn::LESSON : 0;
}

Routine WeeklyContestTutorialHandPopup::CRShowAtHome() {
  WeeklyContestManager& contest = *WeeklyContestManager::I;
  const bool hasPrize = contest.IsLeadDue();
  co_await Home::CRWaitUntilFree();
  Ref<Object> tab = MainMenu::I->bottomPanel->GetButton(eAreaMenu::Ranking)->object;
  Home::SetShown(BaseMenu::Show(identifier, {tab}, {.isShowBlackUI = false, .isForceDisableBg = true}));
  // Without this note the hand would stay due. A prize is noted by day, so the hand returns on
  // another day if the prize still waits; the lesson is noted once and stays noted.
  if (hasPrize) contest.SetHasLed();
  else contest.SetIsShowTutorial();
}

// ---- Below the popups of a level

bool BoardWeeklyContest::CanShow(const std::string&, bool) const {
  return WeeklyContestManager::I->State() != eUserLeagueState::None;
}

void BoardWeeklyContest::OnEnable() { Listen(WeeklyContestManager::OnBoardChanged, &BoardWeeklyContest::UpdateUI); }

void BoardWeeklyContest::UpdateUI() {
  const WeeklyContestManager& contest = *WeeklyContestManager::I;
  const std::vector<BotPlayerData>& players = contest.Players();
  // Counted from 0, and turned into the scroll position below: with ten items, index 3 gives 3 /
  // 9, about a third of the way. Without an own entry it stays at the start.
  int ownPlace = 0;
  for (size_t i = 0; i < itemList.size(); i++) {
    itemList[i]->SetActive(i < players.size());
    if (i >= players.size()) continue;
    const BotPlayerData& player = players[i];
    const RankPlace shown = RankPlace::Of(player, int(i) + 1);
    LevelScoreInfo info;
    info.username = shown.name;
    info.avatarId = shown.avatarId;
    info.bestScore = player.Score;
    itemList[i]->SetData(info, int(i), player.IsPlayer());
    if (player.IsPlayer()) ownPlace = int(i);
  }
  // The player's own entry is in view.
  scroller->SetNormalizedPosition(float(ownPlace) / float(itemList.size() - 1), eAxis::Horizontal);
  // A contest that is over has no end time left to count down to: End has set it to -1.
  if (contest.IsEnded()) timeBoard->SetFinished();
  else timeBoard->SetTimeOfStopwatch(contest.EndOfContest());
}
