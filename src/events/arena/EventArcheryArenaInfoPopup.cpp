#include "events/arena/EventArcheryArenaInfoPopup.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "events/arena/PreserveStreakMultiplierPopup.h"
#include "framework/ui/BaseMenu.h"
#include "menus/main/AreaMenuMain.h"
#include "menus/widgets/RankList.h"
#include "menus/widgets/StreakNodeUIController.h"
#include "menus/widgets/TimeBoardItem.h"
#include "startup/config/ChestConfig.h"

FIELDS_OF(EventArcheryArenaInfoPopup, groupInfo, groupRanking, groupCongratulations, textResult, timeBoard, streakLine, ranks, play, btnShowTutorial)
METHODS_OF(EventArcheryArenaInfoPopup, OnShowTutorial, OnPlay)

void EventArcheryArenaInfoPopup::Awake() {
  ranks->prizesOf = [](int rank) { return EventArcheryArenaManager::I->GetListRewardConfigByRank(rank); };
  streakLine->UpdateStreakNodes(EventArcheryArenaManager::I->WinStreak());
}

void EventArcheryArenaInfoPopup::OnEnable() {
  EventArcheryArenaManager::OnBoardChanged.AddOnce(this, &EventArcheryArenaInfoPopup::ShowRows);
  BaseDynamicEvent::OnAvailableChanged.AddOnce(this, &EventArcheryArenaInfoPopup::OnAvailableChanged);
}
void EventArcheryArenaInfoPopup::OnDisable() {
  EventArcheryArenaManager::OnBoardChanged.Remove(this, &EventArcheryArenaInfoPopup::ShowRows);
  BaseDynamicEvent::OnAvailableChanged.Remove(this, &EventArcheryArenaInfoPopup::OnAvailableChanged);
}

void EventArcheryArenaInfoPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  EventArcheryArenaManager::I->UpdateBotScore();
  EventArcheryArenaManager::I->SetHasShownNotify(true);
  UpdateUI();
}

// ---- Pages

void EventArcheryArenaInfoPopup::OnAvailableChanged(eDynamicEventType type, bool isAvailable) {
  if (type == EventArcheryArenaManager::TYPE && isAvailable == isOver && !IsClosing()) UpdateUI();
}

void EventArcheryArenaInfoPopup::UpdateUI() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  isOver = !arena.IsAvailable();
  timeBoard->SetActive(!isOver);
  if (!isOver) arena.ShowTimeOn(*timeBoard);
  groupCongratulations->SetActive(isOver);
  streakLine->SetActive(!isOver);
  btnShowTutorial->SetActive(!isOver && arena.Score() > 0);
  play->GetInChildren<Label>()->SetTerm(isOver ? "Claim_Name" : "Play_Name");
  if (isOver || arena.Score() > 0) ShowRanking();
  else ShowStart();
}

void EventArcheryArenaInfoPopup::ShowStart() {
  groupInfo->SetActive(true);
  groupRanking->SetActive(false);
  streakLine->UpdateStreakNodes(EventArcheryArenaManager::I->WinStreak());
}

void EventArcheryArenaInfoPopup::ShowRanking() {
  groupInfo->SetActive(false);
  groupRanking->SetActive(true);
  EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  int rank = arena.PlayerRank(), score = arena.ShownScore();
  arena.UpdateCurrentPlayerScore();
  textResult->SetTerm("ArcheryArenaResult_Name", {{"Rank", std::to_string(arena.PlayerRank())}});
  ShowRows();
  ranks->Climb(rank, score, Do(this, [this] { streakLine->PlayAnimStreakChanged(EventArcheryArenaManager::I->WinStreak()); }));
}

void EventArcheryArenaInfoPopup::ShowRows() {
  if (!groupRanking->ActiveSelf()) return;
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  std::vector<RankPlace> places;
  for (const BotPlayerData& player : arena.ListPlayers()) {
    int rank = int(places.size()) + 1;
    places.push_back({.rank = rank, .score = player.Score, .isOwn = player.IsPlayer(), .chest = arena.GetChest(rank), .name = player.Name,
                      .avatarId = player.AvatarId});
  }
  ranks->Show(places);
}

void EventArcheryArenaInfoPopup::OnShowTutorial() {
  if (groupInfo->ActiveSelf()) ShowRanking();
  else if (!ranks->IsClimbing()) ShowStart();
}

// ---- Leaving

void EventArcheryArenaInfoPopup::HandleSafeChoice() {
  if (!ranks->IsClimbing()) BaseMenu::Hide(identifier);
}

void EventArcheryArenaInfoPopup::OnPlay() {
  if (isOver) BaseMenu::Hide(identifier, {.onComplete = [] { EventArcheryArenaManager::I->Claim(true); }});
  else BaseMenu::Hide(identifier, {.onComplete = [] { AreaMenuMain::OnMaxLevelPlayedItemClick(); }});
}

// ---- At home

static bool CanRescue() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  return arena.IsShowInMain() && arena.ShouldShowPreserveStreak;
}
static bool HasNewResult() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  return arena.HasResult() && arena.HasDataDLC() && arena.saveData.ShouldShowPopupOnEnd;
}

int EventArcheryArenaInfoPopup::PriorityAtHome() {
  constexpr int URGENT = 10;
  return CanRescue() || HasNewResult() ? URGENT : EventArcheryArenaManager::I->GetPopupPriority();
}

Routine EventArcheryArenaInfoPopup::CRShowAtHome() {
  EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  AreaMenuMain* home = AreaMenuMain::I;
  if (CanRescue()) {
    Action<> kept(&arena, &EventArcheryArenaManager::OnStreakPreservedSucceed), lost(&arena, &EventArcheryArenaManager::OnStreakPreservedFailed);
    MenuParams params = {arena.EventType(), kept, lost};
    co_await home->CRWaitToShowPopup(PreserveStreakMultiplierPopup::identifier, params, true, false, true);
    co_return;
  }
  bool isNew = arena.IsShowInMain() && arena.saveData.CanShowPopup;
  if (!isNew && !HasNewResult()) co_return;
  (isNew ? arena.saveData.CanShowPopup : arena.saveData.ShouldShowPopupOnEnd) = false;
  arena.SetDataChanged();
  MenuParams none;
  co_await home->CRWaitToShowPopup(identifier, none, true, false, true);
}
