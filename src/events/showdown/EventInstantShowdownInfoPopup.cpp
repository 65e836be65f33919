// EventInstantShowdownInfoPopup.cpp: the lobby of the duels and of the timed battle.
#include "events/showdown/EventInstantShowdownInfoPopup.h"

#include "config/BoosterConfig.h"
#include "engine/core/Text.h"
#include "engine/layouts/Layouts.h"
#include "engine/ui/Button.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "events/showdown/EventInstantShowdownManager.h"
#include "events/showdown/TimedBattlePopups.h"
#include "framework/menus/BaseMenu.h"
#include "levelscreens/duel/ModePVPSearchMenu.h"
#include "menus/eventbase/StreakNodeUIController.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/Home.h"
#include "menus/widgets/CoinShop.h"
#include "menus/widgets/PopInObjects.h"
#include "menus/widgets/PopupDetour.h"

// Fills the lobby from the state of the duels and leads on to a duel, the timed battle or the coin
// shop. UpdateUI draws the whole page and ends with ShowBattle, which also runs alone whenever the
// battle changes. For the home, PriorityAtHome and CRShowAtHome ask the same IsBattleNext, so that
// the popup that opens fits the priority that was given.
FIELDS_OF(EventInstantShowdownInfoPopup, txtBattleReward, txtBattleFee, txtFreeChance, freeChanceFill, btnPlayFree, btnPlayPaid,
          btnClaim, btnBattle, imgBattle, markBattle, timeBattle, btnShowRanking, btnCloseRanking, btnRankingRequirementFx)
METHODS_OF(EventInstantShowdownInfoPopup, OnRankingPressed, CloseRanking, OnPlay, OnBattle, ClaimReward)

BoardEvent& EventInstantShowdownInfoPopup::Board() const { return InstantShowdown(); }

void EventInstantShowdownInfoPopup::OnEnable() {
  BoardPopup::OnEnable();
  FetchPictures(
      Layouts::Load(ModePVPSearchMenu::identifier));  // The search for an opponent begins with a picture of a whole world.
  Listen(EventInstantShowdownManager::OnBattleChanged, &EventInstantShowdownInfoPopup::ShowBattle);
}

// After a win the player sees the own entry climb on the board.
bool EventInstantShowdownInfoPopup::OpensOnBoard() const { return InstantShowdown().Score() != InstantShowdown().ShownScore(); }

void EventInstantShowdownInfoPopup::UpdateUI() {
  const EventInstantShowdownManager& duels = InstantShowdown();
  constexpr int FREE_DUELS = EventInstantShowdownManager::TOTAL_FREE_CHANCE;
  const int usedFreeDuels = FREE_DUELS - duels.FreeChance();
  // The winner gets twice the stake. With a fee of 50 this shows 100, of which a paid duel gains
  // 50 and a free one all 100.
  txtBattleReward->SetText(std::to_string(2 * duels.BattleFee));
  txtBattleFee->SetText(std::to_string(duels.BattleFee));
  txtFreeChance->SetText(Text::Format("{0}/{1}", usedFreeDuels, FREE_DUELS));
  freeChanceFill->fillAmount = float(usedFreeDuels) / FREE_DUELS;
  BoardPopup::UpdateUI();
  // At most one of these two buttons is shown, and neither once the event isn't available.
  btnPlayFree->SetActive(duels.IsAvailable() && duels.FreeChance() > 0);
  btnPlayPaid->SetActive(duels.IsAvailable() && duels.FreeChance() < 1);
  btnClaim->SetActive(isOver);
  btnClaim->GetInChildren<Label>(true)->SetTerm(ClaimTerm());
  // The board now shows the last duel. While this flag is set, IsBattleNext holds back the news of
  // the timed battle at home.
  InstantShowdown().IsLeaderBoardChanged = false;
  ShowBattle();
}

void EventInstantShowdownInfoPopup::ShowBattle() {
  using eBattle = EventInstantShowdownManager::eBattleStatus;
  EventInstantShowdownManager& duels = InstantShowdown();
  // Comes before the status is read, since it can end a battle whose time is up. It may also call
  // OnBattleChanged, which runs ShowBattle again from within; the lines below then read the state
  // that this has left.
  duels.UpdateBattle();
  const bool isRunning = duels.canPlayBattle();
  // A battle that runs or whose result waits keeps the button, though no new one can start then.
  btnBattle->SetActive(duels.CanStartBattle() || duels.battleStatus() != eBattle::None);
  markBattle->SetActive(duels.battleStatus() == eBattle::EndBattle);
  timeBattle->SetActive(isRunning);
  if (isRunning) timeBattle->SetTimeOfStopwatch(duels.BattleEnd());
  if (const BoosterConfigItem* booster = duels.TargetBooster()) imgBattle->SetSprite(booster->UiIcon);
}

void EventInstantShowdownInfoPopup::OnBattle() {
  if (!IsClosing()) PopupDetour::Go(this, [] { BaseMenu::Show(EventInstantShowdownPopup::identifier); });
}

void EventInstantShowdownInfoPopup::ShowStart() {
  BoardPopup::ShowStart();
  btnShowRanking->SetActive(true);
  btnCloseRanking->SetActive(false);
}

void EventInstantShowdownInfoPopup::ShowRanking() {
  BoardPopup::ShowRanking();
  btnShowRanking->SetActive(false);
  // Once the event is over, the board offers no way back to the start page.
  btnCloseRanking->SetActive(!isOver);
}

void EventInstantShowdownInfoPopup::OnRankingPressed() {
  if (InstantShowdown().Score() > 0) Turn();
  else btnRankingRequirementFx->ShowEffect();
}

void EventInstantShowdownInfoPopup::OnPlay() {
  if (IsClosing()) return;
  // CanPay also holds while a free duel is left. Nothing is charged here: StartDuel takes the fee
  // once an opponent is found.
  if (!InstantShowdown().CanPay()) return CoinShop::Open(this);
  // The search opens only after the lobby has closed. The event may have ended by then, so it is
  // asked again.
  BaseMenu::Hide(identifier, {.onComplete = [] {
    if (InstantShowdown().IsAvailable()) InstantShowdown().Challenge();
  }});
}

// ---- At home

// After a duel the home shows the board first, and news of the timed battle later.
static bool IsBattleNext() { return EventInstantShowdownPopup::HasNews() && !InstantShowdown().IsLeaderBoardChanged; }

int EventInstantShowdownInfoPopup::PriorityAtHome() {
  // Stands before the test for 0, so that news of the battle shows even if the event itself has
  // nothing to tell. A won battle goes one step above a lost one.
  if (IsBattleNext()) return HomeStep::URGENT + (InstantShowdown().isPlayerWin() ? 1 : 0);
  const int priority = InstantShowdown().PriorityAtHome();
  if (priority == 0) return 0;
  if (InstantShowdown().IsLeaderBoardChanged) return HomeStep::NEXT_DUEL;
  const bool hasTakenPart = InstantShowdown().Score() > 0;
  // Raises the priority to at least URGENT for players with a score; others keep what the event
  // gave.
  return hasTakenPart ? std::max(priority, HomeStep::URGENT) : priority;
}

Routine EventInstantShowdownInfoPopup::CRShowAtHome() {
  return Home::CRWaitToShowCounted(IsBattleNext() ? EventInstantShowdownPopup::identifier : identifier);
}
