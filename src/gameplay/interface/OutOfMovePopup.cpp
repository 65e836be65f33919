/*
 * Fills a popup that offers to go on with a level, by more shots or by a revival, paid for with
 * coins or with a watched video. One flag from the parameters picks the title, the visible group,
 * the label of the video and the call on RollixController. Both ways to pay meet in ContinuePlay,
 * while closing leads to ShowLose.
 */
#include "gameplay/interface/OutOfMovePopup.h"

#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/interface/ShowPopupController.h"
#include "gameplay/session/RollixController.h"
#include "shop/GameAds.h"
#include "startup/records/GameData.h"

FIELDS_OF(OutOfMovePopup, titleText, costText, coinText, closeButton, replayButton, groupConentOutOfShotObject, groupConentReviveObject)
METHODS_OF(OutOfMovePopup, OnReplayButtonClicked, OnReplayByAdsButtonClicked, OnCloseButtonClicked)

void OutOfMovePopup::Init(const MenuParams& initParams) {
  if (initParams) showOutOfShot = initParams.Get<bool>(0);
  titleText->SetTerm(showOutOfShot ? "OutOfMove_Name" : "Revive_Name");
  groupConentOutOfShotObject->SetActive(showOutOfShot);
  groupConentReviveObject->SetActive(!showOutOfShot);
  costText->SetText(Text::Format("{0:N0}", COIN_COST));
  coinText->SetText(Text::Format("{0:N0}", GameData::I->Coin()));
  // Exactly COIN_COST is enough: with 900 coins the button works, with 899 it is off and the price
  // is tinted.
  bool enough = GameData::I->Coin() >= COIN_COST;
  replayButton->SetInteractable(enough);
  costText->color = enough ? Color() : Color::Hex(0xffa59a);
}

void OutOfMovePopup::OnReplayButtonClicked() {
  if (GameData::I->Coin() < COIN_COST) return;
  GameData::I->CoinSpend(COIN_COST, "revive");
  ContinuePlay();
}

void OutOfMovePopup::OnReplayByAdsButtonClicked() {
  auto answer = [this](bool watched) {
    // The answer comes after the video. By then the popup may be closing or out of the tree, and
    // nothing is resumed.
    if (watched && ActiveInTree() && !IsClosing()) ContinuePlay();
  };
  GameAds::ShowReward(Action<bool>(Do(this, answer)), showOutOfShot ? "AddShot" : "Revive", "");
}

void OutOfMovePopup::ContinuePlay() {
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] {
    if (showOutOfShot) RollixController::I->ContinuePlayWhenOutOfBall(MORE_SHOTS);
    else RollixController::I->Revive();
  })});
}

void OutOfMovePopup::OnCloseButtonClicked() {
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::I->ShowLose(); }});
}
