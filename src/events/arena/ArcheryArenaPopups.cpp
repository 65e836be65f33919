#include "events/arena/ArcheryArenaPopups.h"

#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "events/arena/EventArcheryArenaManager.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/interface/ShotsLeft.h"
#include "gameplay/interface/UndecidedLoss.h"
#include "gameplay/session/RollixController.h"
#include "liveops/LevelEventCollect.h"
#include "menus/widgets/PopupDetour.h"
#include "menus/widgets/StreakNodeUIController.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"

FIELDS_OF(EventArcheryArenaRewardPopup, txtScoreReward, streakLine)
FIELDS_OF(EventArcheryArenaQuitPopup, txtAddScore, costText, shotsLeft, streakLine)
METHODS_OF(EventArcheryArenaRewardPopup, HandleSafeChoice)
METHODS_OF(EventArcheryArenaQuitPopup, OnPlayOn)

static constexpr const char* SHOP = "Popup/ShopPopup";

// ---- Won

void EventArcheryArenaRewardPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  txtScoreReward->SetText("+" + std::to_string(std::exchange(arena.lastGain, 0)));
  streakLine->UpdateStreakNodes(arena.WinStreak() - 1);
  streakLine->PlayAnimStreakChanged(arena.WinStreak());
  StartRoutine(CRHear());
}

Routine EventArcheryArenaRewardPopup::CRHear() {
  co_await RealSeconds(0.4);  // until the clip lets it fly
  CoreGameSoundExt::PlaySound("Arrow01");
}

void EventArcheryArenaRewardPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

Task<bool> EventArcheryArenaRewardPopup::ShowAfterWin() {
  if (EventArcheryArenaManager::I->lastGain > 0) co_await BaseMenu::ShowAndWait(identifier);
  co_return false;
}

// ---- About to be lost

void EventArcheryArenaQuitPopup::OnEnable() {
  Listen(BaseDynamicEvent::OnAvailableChanged, &EventArcheryArenaQuitPopup::CloseWhenOver);
}

// The level is lost then: his row of wins is worth nothing any more. The next event begins without one.
void EventArcheryArenaQuitPopup::CloseWhenOver() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  if (!arena.IsAvailable() || arena.WinStreak() == 0) Answer(false);
}

void EventArcheryArenaQuitPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  answer.reset();
  int streak = EventArcheryArenaManager::I->WinStreak();
  txtAddScore->SetTerm("ArcheryArenaQuit_Name", {{"Points", std::to_string(StreakPoints(streak + 1))}});
  costText->SetText(Text::Format("{0:N0}", COIN_COST));
  shotsLeft->UpdateUI();
  streakLine->UpdateStreakNodes(streak);
  CloseWhenOver();  // as he comes back from the shop
}

void EventArcheryArenaQuitPopup::Answer(bool playsOn) {
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = Do(this, [this, playsOn] { answer = playsOn; })});
}

void EventArcheryArenaQuitPopup::OnPlayOn() {
  EventArcheryArenaManager::I->CheckEventAvailable();  // it may have ended this very second
  if (IsClosing()) return;
  if (!GameData::I->IsEnoughCoin(COIN_COST)) return PopupDetour::Go(this, [] { BaseMenu::Show(SHOP); });
  GameData::I->CoinSpend(COIN_COST, eTLocationType::progression, eTSpendReason::revive);
  UndecidedLoss::GoOn(COIN_COST);
  Answer(true);
}

Task<bool> EventArcheryArenaQuitPopup::AskBeforeLoss() {
  const EventArcheryArenaManager& arena = *EventArcheryArenaManager::I;
  bool canPay = GameData::I->IsEnoughCoin(COIN_COST) || BaseMenu::Exists(SHOP);
  if (!arena.IsAvailable() || arena.WinStreak() < 1 || !LevelEventCollect::CanCollect() || !canPay) co_return false;
  Ref<EventArcheryArenaQuitPopup> asked = dynamic_cast<EventArcheryArenaQuitPopup*>(BaseMenu::Show(identifier));
  co_await Until([asked] { return !asked || asked->answer; });
  if (!asked || !*asked->answer) co_return false;
  RollixController* session = RollixController::I;
  if (session->LoseReason == eLoseReason::OutOfShoot) session->ContinuePlayWhenOutOfBall(MORE_SHOTS);
  else session->Revive();
  co_return true;
}
