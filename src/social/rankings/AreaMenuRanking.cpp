// AreaMenuRanking.cpp: shows the chosen ranking, watches the season, and hands out its prizes.
#include "social/rankings/AreaMenuRanking.h"

#include "config/remote/RemoteGates.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/InfoPopup.h"
#include "online/api/OnlineManager.h"
#include "player/GameData.h"
#include "services/server/TimeOnline.h"
#include "social/rankings/RankingPage.h"
#include "social/rankings/RankingRows.h"

using eScrollType = ScrollRankingController::eScrollType;

ENUM_NAMES(AreaMenuRanking::eTab)
FIELDS_OF(AreaMenuRanking, GroupRanking, ButtonWeeklyContest, ButtonTopPlayer, ButtonTopTeam, SubBoardTopPlayer, ButtonGlobal,
          ButtonLocal, ButtonHallOfFame, ContentWeeklyContest, ContentSeason, boardTime, TextSeason, LastSeasonButton,
          BackToCurrentSeasonButton, ButtonInfo, ScrollRanking, lockObject, lockText)
METHODS_OF(AreaMenuRanking, WeeklyContest, TopPlayer, TopTeam, Global, Local, HallOfFame, LastSeason, BackToCurrentSeason, Info)

static constexpr int64_t SEASON_SETTLES = 30;  // seconds that the server takes after a season's end until its result stands

// ---- Coming and going

void AreaMenuRanking::Awake() {
  lockText->SetValue("UnlockLevel", std::to_string(RemoteGates::Now().Unlock_Level_Ranking - 1));
  TopPanelMain::OnToRanking.Add(this, &AreaMenuRanking::ShowWhereStarsCount);
}
void AreaMenuRanking::OnEnable() {
  AreaMenuOnlineBase::OnEnable();
  Listen(RankingPage::OnChanged, &AreaMenuRanking::OnContestChanged);
  Listen(MainMenu::OnChangeAreaMenu, &AreaMenuRanking::OnChangeAreaMenu);
  StartRoutine(CRCheckEventRanking());
}

// Each visit begins with the current season.
void AreaMenuRanking::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) {
  if (now == eAreaMenu::Ranking) isCurrentSeason = true;
}

static bool IsUnlocked() { return GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_Ranking - 1; }

bool AreaMenuRanking::IsContentSeen() const { return IsInFront() && IsNetworkAvailable() && IsUnlocked(); }

// ---- Tabs

void AreaMenuRanking::OpenTab(eTab tab) {
  CurrentTabId = tab;
  OpenSeason(true);
}
void AreaMenuRanking::OpenPlayerTab(ePlayerTab tab) {
  currentTabTopPlayer = tab;
  // The hall of fame shows all past seasons, so it leaves this choice alone.
  OpenSeason(tab == ePlayerTab::HallOfFame ? isCurrentSeason : true);
}
void AreaMenuRanking::OpenSeason(bool isCurrent) {
  isCurrentSeason = isCurrent;
  UpdateUI(false);
}

void AreaMenuRanking::ShowWhereStarsCount() {
  CurrentTabId = eTab::TopPlayer;
  MainMenu::ChooseAreaMenu(eAreaMenu::Ranking);
  UpdateUI(false);  // If the player is in this area already, the line above has changed nothing.
}

void AreaMenuRanking::Info() { InfoPopup::Show(Terms::Get("TeamScoreDescription_Name")); }

// ---- Refreshing

void AreaMenuRanking::UpdateUI(bool isUpdateAll) {
  AreaMenuOnlineBase::UpdateUI(isUpdateAll);
  lockObject->SetActive(!IsUnlocked());
  GroupRanking->SetActive(IsUnlocked());
  if (!IsContentSeen()) return;
  shownSeason = OnlineManager::I->EventRanking().eventStartTime;
  if (CurrentTabId == eTab::WeeklyContest && !ContentWeeklyContest->CanShow()) CurrentTabId = eTab::TopPlayer;
  UpdateNotify();
  UpdateTopPanelGroup();
  UpdateMiddleGroup();
  ShowChestRanking();
}

void AreaMenuRanking::OnContestChanged() {
  const bool hasBegunOrEnded = ContentWeeklyContest->CanShow() != ButtonWeeklyContest->object->ActiveSelf();
  if (hasBegunOrEnded) UpdateUI(false);
  else if (IsContentSeen()) UpdateNotify();
}

// The player has seen what the open tab shows, so its badge goes.
void AreaMenuRanking::UpdateNotify() {
  if (CurrentTabId == eTab::WeeklyContest) ContentWeeklyContest->OnSeen();
  else OnlineManager::I->SetIsShowNotifyRanking(false);
}

void AreaMenuRanking::UpdateTopPanelGroup() {
  ButtonWeeklyContest->SetActive(ContentWeeklyContest->CanShow());
  ButtonWeeklyContest->SetQuietly(CurrentTabId == eTab::WeeklyContest);
  ButtonTopPlayer->SetQuietly(CurrentTabId == eTab::TopPlayer);
  ButtonTopTeam->SetQuietly(CurrentTabId == eTab::TopTeam);
  ButtonGlobal->SetQuietly(currentTabTopPlayer == ePlayerTab::Global);
  ButtonLocal->SetQuietly(currentTabTopPlayer == ePlayerTab::Local);
  ButtonHallOfFame->SetQuietly(currentTabTopPlayer == ePlayerTab::HallOfFame);
}

void AreaMenuRanking::UpdateMiddleGroup() {
  const bool isContest = CurrentTabId == eTab::WeeklyContest;
  ContentWeeklyContest->SetActive(isContest);
  ContentSeason->SetActive(!isContest);
  if (isContest) ContentWeeklyContest->UpdateUI();
  else UpdateSeason(OnlineManager::I->EventRanking());
}

// Which ranking the tabs choose, if the weekly contest isn't open.
ScrollRankingController::Which AreaMenuRanking::ChosenRanking() const {
  eScrollType type = eScrollType::Player;
  if (CurrentTabId == eTab::TopTeam) type = eScrollType::Team;
  else if (currentTabTopPlayer == ePlayerTab::HallOfFame) type = eScrollType::HallOfFame;
  return {.type = type, .isGlobal = currentTabTopPlayer == ePlayerTab::Global, .isCurrentSeason = isCurrentSeason};
}

static bool IsRunning(const OnlineEventInfo& season) { return season.IsValid() && season.IsStart(); }

void AreaMenuRanking::UpdateSeason(const OnlineEventInfo& season) {
  const ScrollRankingController::Which shown = ChosenRanking();
  const bool isTeam = shown.type == eScrollType::Team, isHallOfFame = shown.type == eScrollType::HallOfFame;
  const bool isRunning = IsRunning(season);
  const bool hasSeasons = isRunning && !isHallOfFame && (isTeam || shown.isGlobal);
  SubBoardTopPlayer->SetActive(!isTeam);
  ButtonInfo->SetActive(isTeam);
  LastSeasonButton->SetActive(hasSeasons && isCurrentSeason);
  BackToCurrentSeasonButton->SetActive(hasSeasons && !isCurrentSeason);

  boardTime->SetActive(season.IsValid() && isCurrentSeason && !isHallOfFame);
  if (boardTime->ActiveInTree()) {
    const int64_t endOfSeason = season.GetEventLockTime(SEASON_SETTLES), startOfNext = season.GetEventEndTime(SEASON_SETTLES);
    boardTime->SetTimeOnline(isRunning ? endOfSeason : startOfNext);
  }
  ShowSeasonText(season);
  ShowRows(season);
}

void AreaMenuRanking::ShowSeasonText(const OnlineEventInfo& season) {
  constexpr float WIDTH_ALONE = 560, WIDTH_BESIDE_BUTTON = 312;
  TextSeason->SetActive(season.IsValid());
  TextSeason->object->SetWidth(LastSeasonButton->ActiveSelf() ? WIDTH_BESIDE_BUTTON : WIDTH_ALONE);
  if (!IsRunning(season)) return TextSeason->SetTerm("SeasonOpens_Name");
  if (ChosenRanking().type == eScrollType::HallOfFame) return TextSeason->SetTerm("HallOfFameText_Name");
  if (isCurrentSeason) return TextSeason->SetTerm("SeasonLeft_Name");
  const DateTime endOfLastSeason = DateTime::FromSeconds(double(season.eventStartTime - 1));
  TextSeason->SetText(MonthAndYear(endOfLastSeason));
}

void AreaMenuRanking::ShowRows(const OnlineEventInfo& season) {
  if (!IsRunning(season)) {
    ScrollRanking->ClearData();
    ScrollRanking->LoadingIcon->SetActive(!season.IsValid());  // The server is being asked for the season.
    return;
  }
  ScrollRanking->Show(ChosenRanking());
}

// ---- Seasons

void AreaMenuRanking::OnApplicationPause(bool paused) {
  if (!paused) hasSlept = true;
}

// Keeps the area up to date while the player looks at it. The server is asked while no season is known, and when the current
// one has ended. Another part of the game may have heard of the next season first; then only the area is refreshed.
Routine AreaMenuRanking::CRCheckEventRanking() {
  constexpr double PAUSE = 5;  // seconds
  while (true) {
    const OnlineEventInfo& season = OnlineManager::I->EventRanking();
    const bool isOver = season.IsStart() && season.GetEventLockTime(SEASON_SETTLES) < TimeOnline::Now();
    const bool isKnown = season.IsValid() && !isOver;
    const bool isNewSeason = !isKnown || season.eventStartTime != shownSeason;
    if (IsContentSeen() && (isNewSeason || hasSlept)) {
      hasSlept = false;
      if (!isKnown) co_await OnlineManager::I->UpdateEventRanking();
      if (isNewSeason) co_await OnlineManager::I->UpdateGiftData();  // with the prizes of the season before
      UpdateUI(true);
    }
    co_await RealSeconds(PAUSE);
  }
}

// ---- Prizes

// The player gets them as long as this area is open. The next one comes when the one before is closed.
void AreaMenuRanking::ShowChestRanking() {
  const bool canGive = SeasonPrizes::AreWaiting() && IsContentSeen() && IsRunning(OnlineManager::I->EventRanking());
  if (canGive) prizes.GiveNext(Do(this, [this] { ShowChestRanking(); }));
}
