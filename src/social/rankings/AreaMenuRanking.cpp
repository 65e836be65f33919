#include "social/rankings/AreaMenuRanking.h"

#include "config/GlobalConstants.h"
#include "config/remote/RemoteGates.h"
#include "engine/core/Text.h"
#include "engine/data/Terms.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "menus/popups/BaseChestRewardPopup.h"
#include "menus/popups/InfoPopup.h"
#include "menus/widgets/TimeBoardItem.h"
#include "online/api/OnlineManager.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"
#include "services/analytics/GameTracking.h"
#include "services/analytics/TrackingEnums.h"
#include "social/rankings/RankingPage.h"
#include "social/rankings/RankingRows.h"
#include "social/rankings/ScrollRankingController.h"

using eScrollType = ScrollRankingController::eScrollType;

ENUM_NAMES(AreaMenuRanking::eTab)
FIELDS_OF(AreaMenuRanking, GroupRanking, ButtonWeeklyContest, ButtonTopPlayer, ButtonTopTeam, SubBoardTopPlayer, ButtonGlobal,
          ButtonLocal, ButtonHallOfFame, ContentWeeklyContest, ContentSeason, boardTime, TextSeason, LastSeasonButton,
          BackToCurrentSeasonButton, ButtonInfo, ScrollRanking, lockObject, lockText)
METHODS_OF(AreaMenuRanking, WeeklyContest, TopPlayer, TopTeam, Global, Local, HallOfFame, LastSeason, BackToCurrentSeason, Info)

static constexpr int64_t SEASON_SETTLES = 30;  // seconds after its end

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

// Each visit begins with the season that runs.
void AreaMenuRanking::OnChangeAreaMenu(eAreaMenu, eAreaMenu now) { isCurrentSeason |= now == eAreaMenu::Ranking; }

static bool IsUnlocked() { return GameData::I->MaxLevelPlayed() >= RemoteGates::Now().Unlock_Level_Ranking - 1; }

bool AreaMenuRanking::CanLook() const { return IsInFront() && IsNetworkAvailable() && IsUnlocked(); }

// ---- Tabs

void AreaMenuRanking::OpenTab(eTab tab) {
  CurrentTabId = tab;
  OpenSeason(true);
}
void AreaMenuRanking::OpenPlayerTab(ePlayerTab tab) {
  currentTabTopPlayer = tab;
  OpenSeason(tab != ePlayerTab::HallOfFame || isCurrentSeason);
}
void AreaMenuRanking::OpenSeason(bool isCurrent) {
  isCurrentSeason = isCurrent;
  UpdateUI(false);
}

void AreaMenuRanking::ShowWhereStarsCount() {
  CurrentTabId = eTab::TopPlayer;
  MainMenu::ChooseAreaMenu(eAreaMenu::Ranking);
  UpdateUI(false);  // he may be there already
}

void AreaMenuRanking::Info() { InfoPopup::Show(Terms::Get("TeamScoreDescription_Name")); }

// ---- Refreshing

void AreaMenuRanking::UpdateUI(bool isUpdateAll) {
  AreaMenuOnlineBase::UpdateUI(isUpdateAll);
  lockObject->SetActive(!IsUnlocked());
  GroupRanking->SetActive(IsUnlocked());
  if (!CanLook()) return;
  shownSeason = OnlineManager::I->EventRanking().eventStartTime;
  if (CurrentTabId == eTab::WeeklyContest && !ContentWeeklyContest->CanShow()) CurrentTabId = eTab::TopPlayer;
  UpdateNotify();
  UpdateTopPanelGroup();
  UpdateMiddleGroup();
  ShowChestRanking();
}

// The contest has begun, or is there no longer.
void AreaMenuRanking::OnContestChanged() {
  if (ContentWeeklyContest->CanShow() != ButtonWeeklyContest->object->ActiveSelf()) UpdateUI(false);
  else if (CanLook()) UpdateNotify();
}

void AreaMenuRanking::UpdateNotify() {
  if (CurrentTabId == eTab::WeeklyContest) ContentWeeklyContest->OnSeen();
  else OnlineManager::I->SetIsShowNotifyRanking(false);
}

void AreaMenuRanking::UpdateTopPanelGroup() {
  ButtonWeeklyContest->SetActive(ContentWeeklyContest->CanShow());
  ButtonWeeklyContest->Set(CurrentTabId == eTab::WeeklyContest, false);
  ButtonTopPlayer->Set(CurrentTabId == eTab::TopPlayer, false);
  ButtonTopTeam->Set(CurrentTabId == eTab::TopTeam, false);
  ButtonGlobal->Set(currentTabTopPlayer == ePlayerTab::Global, false);
  ButtonLocal->Set(currentTabTopPlayer == ePlayerTab::Local, false);
  ButtonHallOfFame->Set(currentTabTopPlayer == ePlayerTab::HallOfFame, false);
}

void AreaMenuRanking::UpdateMiddleGroup() {
  bool isContest = CurrentTabId == eTab::WeeklyContest;
  ContentWeeklyContest->SetActive(isContest);
  ContentSeason->SetActive(!isContest);
  if (isContest) ContentWeeklyContest->UpdateUI();
  else UpdateSeason(OnlineManager::I->EventRanking());
}

void AreaMenuRanking::UpdateSeason(const OnlineEventInfo& season) {
  bool isTeam = CurrentTabId == eTab::TopTeam, isRunning = season.IsValid() && season.IsStart();
  bool isHallOfFame = !isTeam && currentTabTopPlayer == ePlayerTab::HallOfFame;
  bool hasSeasons = isRunning && (isTeam || currentTabTopPlayer == ePlayerTab::Global);
  SubBoardTopPlayer->SetActive(!isTeam);
  ButtonInfo->SetActive(isTeam);
  LastSeasonButton->SetActive(hasSeasons && isCurrentSeason);
  BackToCurrentSeasonButton->SetActive(hasSeasons && !isCurrentSeason);

  // It counts to the end of the season, or to the begin of the next one.
  boardTime->SetActive(season.IsValid() && isCurrentSeason && !isHallOfFame);
  if (boardTime->ActiveInTree())
    boardTime->SetTimeOnline(isRunning ? season.GetEventLockTime(SEASON_SETTLES) : season.GetEventEndTime(SEASON_SETTLES));
  TextSeason->SetActive(season.IsValid());
  constexpr float ALONE = 560, BESIDE_BUTTON = 312;
  TextSeason->object->SetWidth(LastSeasonButton->ActiveSelf() ? BESIDE_BUTTON : ALONE);
  if (!isRunning) TextSeason->SetTerm("SeasonOpens_Name");
  else if (isHallOfFame) TextSeason->SetTerm("HallOfFameText_Name");
  else if (isCurrentSeason) TextSeason->SetTerm("SeasonLeft_Name");
  else TextSeason->SetText(MonthAndYear(DateTime::FromSeconds(double(season.eventStartTime - 1))));

  if (isRunning)
    return ScrollRanking->Show({.type = isTeam         ? eScrollType::Team
                                        : isHallOfFame ? eScrollType::HallOfFame
                                                       : eScrollType::Player,
                                .isGlobal = currentTabTopPlayer == ePlayerTab::Global,
                                .isCurrentSeason = isCurrentSeason});
  ScrollRanking->ClearData();
  ScrollRanking->LoadingIcon->SetActive(!season.IsValid());  // it is being asked for
}

// ---- Seasons

void AreaMenuRanking::OnApplicationPause(bool paused) { hasSlept |= !paused; }

// Asks while no season is known, and when the one that is shown has ended. After a night in the background others may have heard of
// the next one first.
Routine AreaMenuRanking::CRCheckEventRanking() {
  while (true) {
    const OnlineEventInfo& season = OnlineManager::I->EventRanking();
    bool isKnown = season.IsValid() && (!season.IsStart() || season.GetEventLockTime(SEASON_SETTLES) >= TimeOnline::Now());
    bool isOther = !isKnown || season.eventStartTime != shownSeason;
    if (CanLook() && (isOther || hasSlept)) {
      hasSlept = false;
      if (!isKnown) co_await OnlineManager::I->UpdateEventRanking();
      if (isOther) co_await OnlineManager::I->UpdateGiftData();
      UpdateUI(true);
    }
    co_await RealSeconds(5);
  }
}

// One after another, but who comes back after months sees all from the third on together. One without goods is only taken off the list.
void AreaMenuRanking::ShowChestRanking() {
  constexpr int SINGLE = 2;
  const std::vector<OnlineGiftInfo>& gifts = OnlineManager::I->GiftRankings();
  const OnlineEventInfo& season = OnlineManager::I->EventRanking();
  if (gifts.empty()) shownPrizes = 0;
  if (gifts.empty() || !CanLook() || !season.IsValid() || !season.IsStart()) return;
  if (shownPrizes < SINGLE) ShowPrizes({gifts.front()});
  else ShowPrizes(gifts);
}

void AreaMenuRanking::ShowPrizes(const std::vector<OnlineGiftInfo>& gifts) {
  std::vector<std::string> ids;
  for (const OnlineGiftInfo& gift : gifts) {
    eOnlineGiftType type = gift.GetGiftType();
    GameTracking::TrackingRankingReward(type == eOnlineGiftType::LocalPlayer    ? "local"
                                        : type == eOnlineGiftType::GlobalPlayer ? "global"
                                                                                : "global_team",
                                        gift.GetRank());
    ids.push_back(gift.giftId);
    if (!gift.GetPrimitiveRewardList().empty()) shownPrizes++;
  }
  ChestReward look = {.chestType = eChestType::Chest03,
                      .locationType = eTLocationType::progression,
                      .claimReason = eTEarnLocation::ranking,
                      .onEnd = Do(this, [this] { ShowChestRanking(); })};
  if (const OnlineGiftInfo& gift = gifts.front(); gifts.size() == 1) {
    look.rank = gift.GetRank();
    look.textTitle = Text::Format(std::string(GlobalConstants::TermTitleRankingReward), NameOf(gift.GetGiftType()));
    if (look.rank > 0) look.textInfo = Terms::Get("SeasonDate_Name", {{"ValueDate", MonthAndYear(gift.GetStartTime())}});
    look.chestType = ChestConfig::GetRankingChestType(look.rank);
  } else {
    look.textInfo = "RankingPrizes_Name";
  }
  OnlineManager::I->ClaimGifts(ids, look);
}
