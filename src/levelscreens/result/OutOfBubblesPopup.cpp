// OutOfBubblesPopup.cpp: the player pays with coins or with a video, and goes on in the level.
#include "levelscreens/result/OutOfBubblesPopup.h"

#include "config/BoosterType.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "levelscreens/hud/EventCollectInfoUI.h"
#include "menus/widgets/CoinShop.h"
#include "player/GameData.h"
#include "player/levels/PuzzleState.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"

// Offers more play for coins or a video and reports the choice through one of two callbacks. Show
// packs the sale into menu parameters, and Init takes them out again. Both ways of paying end in
// GoOn, which saves first and then hides the popup with the buy callback; leaving hides it with
// the quit callback.
FIELDS_OF(OutOfBubblesPopup, textInfoBonus, textPrice, itemReward, GroupContent, ButtonAds, eventCollectInfo, height)
METHODS_OF(OutOfBubblesPopup, OnButtonPlayOnClicked, OnButtonAdsClicked)

static bool IsChallengeMode() { return PuzzleState::PlayingMode == PuzzleState::ePlayingMode::Challenge; }

// Init reads these by position, so their order must stay: location 0, onBought 1, onQuit 2.
void OutOfBubblesPopup::Show(const Sale& sale) { BaseMenu::Show(identifier, {sale.location, sale.onBought, sale.onQuit}); }

void OutOfBubblesPopup::Init(const MenuParams& initParams) {
  InitAgain();
  buyCallback = initParams.Get<Action<>>(1);
  quitCallback = initParams.Get<Action<>>(2);
  const bool isLost = initParams.Get(0, ELocation::LOSE) == ELocation::LOSE;
  if (isLost) SoundController::I->PlaySound(eSoundInfoType::popup_outofmoves);
  if (isLost) eventCollectInfo->UpdateUI(eCollectView::AtStake);
  else eventCollectInfo->SetActive(false);
  // Room is asked after the row has been filled or hidden. `height` stays the bare height.
  object->SetHeight(height + eventCollectInfo->Room());
}

void OutOfBubblesPopup::InitAgain() {
  textInfoBonus->SetTerm(IsChallengeMode() ? "UI_challenge_add_5_move_desc" : "Add5Move_Name");
  // Matches OnButtonPlayOnClicked, which gives no dynamite in a challenge.
  itemReward->SetActive(!IsChallengeMode());
  textPrice->SetText(Text::Format("{0:N0}", COIN_COST));
  ButtonAds->SetActive(GameAds::CanShowReward());
}

Task<> OutOfBubblesPopup::GoOn() {
  co_await SaveGameManager::I->SaveFirst();  // with what the player has paid and got
  // The popup may have begun to close during the save, so this is checked again after the wait.
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = buyCallback});
}

void OutOfBubblesPopup::OnButtonPlayOnClicked() {
  if (IsClosing()) return;
  // With too few coins nothing is spent and the shop opens instead.
  if (!GameData::I->IsEnoughCoin(COIN_COST)) return CoinShop::Open(this);
  GameData::I->CoinSpend(COIN_COST, eTLocationType::progression, eTSpendReason::revive);
  // Booked before GoOn, so that the price and the dynamite are in the same save.
  if (!IsChallengeMode()) GameData::I->AddBooster(BoosterType::TNT, 1, eTLocationType::progression, eTEarnLocation::revive);
  GoOn();
}

void OutOfBubblesPopup::OnButtonAdsClicked() {
  auto answer = [this](bool watched) {
    // The video leads straight to GoOn, without the dynamite that coins buy.
    if (watched && ActiveInTree() && !IsClosing()) GoOn();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), "add_3_move", "move_left");
}

void OutOfBubblesPopup::HandleSafeChoice() {
  // The check keeps the quit callback from following a purchase that is already closing the popup.
  if (!IsClosing()) BaseMenu::Hide(identifier, {.onComplete = quitCallback});
}
