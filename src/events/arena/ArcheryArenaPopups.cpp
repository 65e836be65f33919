// ArcheryArenaPopups.cpp: the archery arena at the end of a level.
#include "events/arena/ArcheryArenaPopups.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/RollixController.h"
#include "levelscreens/result/ShotsLeft.h"
#include "levelscreens/result/UndecidedLoss.h"
#include "liveops/LevelEventCollect.h"
#include "menus/eventbase/StreakNodeUIController.h"
#include "menus/widgets/CoinShop.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(EventArcheryArenaRewardPopup, txtScoreReward, streakLine)
FIELDS_OF(EventArcheryArenaQuitPopup, txtAddScore, costText, shotsLeft, streakLine)
METHODS_OF(EventArcheryArenaRewardPopup, HandleSafeChoice)
METHODS_OF(EventArcheryArenaQuitPopup, OnPlayOn)

// ---- A win

void EventArcheryArenaRewardPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  txtScoreReward->SetText("+" + std::to_string(arena.lastGain));
  arena.lastGain = 0;
  streakLine->UpdateStreakNodes(arena.WinStreak() - 1);
  streakLine->PlayAnimStreakChanged(arena.WinStreak());
  StartRoutine(CRPlayArrow());
}

Routine EventArcheryArenaRewardPopup::CRPlayArrow() {
  co_await RealSeconds(0.4);  // Then the arrow flies in the popup's clip.
  CoreGameSoundExt::PlaySound("Arrow01");
}

void EventArcheryArenaRewardPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

Task<bool> EventArcheryArenaRewardPopup::ShowAfterWin() {
  const bool hasScored = EventArcheryArenaManager::I->lastGain > 0;
  if (hasScored) co_await BaseMenu::ShowAndWait(identifier);
  co_return false;
}

// ---- A loss that isn't final yet

void EventArcheryArenaQuitPopup::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &EventArcheryArenaQuitPopup::CloseWhenOver);
}

// If the event has ended, or another window has begun, there is no row of wins to save any more: the level is lost.
void EventArcheryArenaQuitPopup::CloseWhenOver() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  if (!arena.IsAvailable() || arena.WinStreak() == 0) Answer(eAnswer::GiveUp);
}

void EventArcheryArenaQuitPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  answer.reset();
  const int streak = EventArcheryArenaManager::I->WinStreak();
  txtAddScore->SetTerm("ArcheryArenaQuit_Name", {{"Points", std::to_string(StreakPoints(streak + 1))}});
  costText->SetText(Text::Format("{0:N0}", COIN_COST));
  shotsLeft->UpdateUI();
  streakLine->UpdateStreakNodes(streak);
  CloseWhenOver();  // The popup also opens when the player comes back from the shop, perhaps after the event's end.
}

void EventArcheryArenaQuitPopup::Answer(eAnswer chosen) {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this, chosen] { answer = chosen; })});
}

void EventArcheryArenaQuitPopup::OnPlayOn() {
  EventArcheryArenaManager::I->CheckEventAvailable();  // If the event has ended just now, this closes the popup.
  if (IsClosing()) return;
  if (!GameData::I->IsEnoughCoin(COIN_COST)) return CoinShop::Open(this);
  GameData::I->CoinSpend(COIN_COST, eTLocationType::progression, eTSpendReason::revive);
  UndecidedLoss::GoOn(COIN_COST);
  Answer(eAnswer::PlayOn);
}

Task<bool> EventArcheryArenaQuitPopup::AskBeforeLoss() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  const bool canPay = GameData::I->IsEnoughCoin(COIN_COST) || CoinShop::Exists();
  const bool isStreakAtStake = arena.IsAvailable() && arena.WinStreak() > 0 && LevelEventCollect::CanCollect();
  if (!isStreakAtStake || !canPay) co_return false;
  Ref<EventArcheryArenaQuitPopup> popup = dynamic_cast<EventArcheryArenaQuitPopup*>(BaseMenu::Show(identifier));
  co_await Until([popup] { return !popup || popup->answer; });
  if (!popup || *popup->answer != eAnswer::PlayOn) co_return false;
  RollixController* session = RollixController::I;
  if (session->LoseReason == eLoseReason::OutOfShoot) session->ContinuePlayWhenOutOfBall(MORE_SHOTS);
  else session->Revive();
  co_return true;
}
