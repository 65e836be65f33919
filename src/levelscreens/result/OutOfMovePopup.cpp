// OutOfMovePopup.cpp: sells more shots or a revival, or lets the level be lost.
#include "levelscreens/result/OutOfMovePopup.h"

#include "engine/core/DeviceInfo.h"
#include "engine/core/Text.h"
#include "engine/data/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/LateTaps.h"
#include "level/config/LevelLooks.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/EventCollectInfoUI.h"
#include "levelscreens/result/NearMiss.h"
#include "levelscreens/result/ShotsLeft.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/result/UndecidedLoss.h"
#include "liveops/LevelEventCollect.h"
#include "menus/widgets/CoinShop.h"
#include "menus/widgets/PopupDetour.h"
#include "player/GameData.h"
#include "sales/GameAds.h"
#include "services/analytics/TrackingEnums.h"
#include "startup/GameManager.h"

// Presents one of two offers, chosen by the flag given to `Show`, and passes the player's answer
// on. Coins and a watched video both lead to `ContinuePlay`, which books the payment, waits for
// the save and resumes the level once the popup is hidden. Refusing hands control back to
// `ShowPopupController`. What is at stake can change while the popup is open, so its height is
// worked out again each time.
FIELDS_OF(OutOfMovePopup, titleText, costText, coinText, nearText, shotsLeft, closeButton, replayButton, beastBack, beastFront,
          groupConentOutOfShotObject, groupConentReviveObject, eventCollectInfo, height)
METHODS_OF(OutOfMovePopup, OnReplayButtonClicked, OnReplayByAdsButtonClicked, OnCloseButtonClicked)

void OutOfMovePopup::OnEnable() { Listen(LevelEventCollect::OnStakesChanged, &OutOfMovePopup::ShowStakes); }

void OutOfMovePopup::Init(const MenuParams& initParams) {
  showOutOfShot = initParams.Get(0, showOutOfShot);
  titleText->SetTerm(showOutOfShot ? "OutOfMove_Name" : "Revive_Name");
  groupConentOutOfShotObject->SetActive(showOutOfShot);
  groupConentReviveObject->SetActive(!showOutOfShot);
  ShowBeast();
  shotsLeft->UpdateUI();
  ShowStakes();
  costText->SetText(Text::Format("{0:N0}", COIN_COST));
  coinText->SetText(Text::Format("{0:N0}", GameData::I->Coin()));
  constexpr Color TOO_EXPENSIVE = Color::Hex(0xffa59a);
  const bool hasEnoughCoins = GameData::I->IsEnoughCoin(COIN_COST);
  // The button also works for a player who can't pay, as long as there is a shop to send them to.
  // The price is tinted in either case.
  replayButton->SetInteractable(hasEnoughCoins || CoinShop::Exists());
  costText->color = hasEnoughCoins ? Color() : TOO_EXPENSIVE;
}

void OutOfMovePopup::ShowStakes() {
  eventCollectInfo->UpdateUI(eCollectView::AtStake);
  // `ShowHowNear` does more than measure: it also sets the text and resizes the contents, so it
  // has to run even if the total turns out unchanged.
  const float neededHeight = height + ShowHowNear() + eventCollectInfo->Room();
  if (object->Size().y == neededHeight) return;
  object->SetHeight(neededHeight);
  // The buttons have moved, so another one may lie below the player's finger now. A tap that comes at once isn't meant for
  // it.
  for (LateTaps* taps : object->GetAllInChildren<LateTaps>(true)) taps->Catch();
}

float OutOfMovePopup::ShowHowNear() {
  constexpr float HEIGHT_OF_CONTENT = 560, HEIGHT_OF_LINE = 72;
  const std::string missing = NearMiss::Words();
  nearText->SetActive(!missing.empty());
  nearText->SetText(missing);
  const float neededHeight = missing.empty() ? 0 : HEIGHT_OF_LINE;
  // Both contents get the same height, though only one is active: 560 + 72 = 632 with the line,
  // 560 without it.
  for (Object* content : {groupConentReviveObject.Get(), groupConentOutOfShotObject.Get()})
    content->SetHeight(HEIGHT_OF_CONTENT + neededHeight);
  return neededHeight;
}

void OutOfMovePopup::ShowBeast() {
  const auto level = RollixController::I->levelConfig;
  const GateConfigItem* gate = level ? GateConfigs::I->Find(level->customBg) : nullptr;
  // Without a level or a matching gate the pictures stay as they are.
  if (!gate) return;
  beastBack->SetSprite(gate->sprite1);
  beastFront->SetSprite(gate->sprite2);
  for (const Ref<Image>& part : {beastBack, beastFront}) {
    part->object->SetPivot(part->sprite->pivot);
    part->object->SetSize(part->sprite->size);
  }
}

void OutOfMovePopup::OnReplayButtonClicked() {
  if (IsClosing()) return;
  if (!GameData::I->IsEnoughCoin(COIN_COST)) return CoinShop::Open(this);
  GameData::I->CoinSpend(COIN_COST, eTLocationType::progression, eTSpendReason::revive);
  ContinuePlay(COIN_COST);
}

void OutOfMovePopup::OnReplayByAdsButtonClicked() {
  if (!DeviceInfo::Online()) return PopupDetour::Go(this, [] { GameManager::CheckNetwork(); });
  auto answer = [this](bool watched) {
    // The answer comes later, when the popup may already be closing or inactive. The level must
    // not be resumed then.
    if (watched && ActiveInTree() && !IsClosing()) ContinuePlay(0);
  };
  const char* reason = showOutOfShot ? "AddShot" : "Revive";
  GameAds::ShowReward(Action<bool>(Do(this, answer)), reason, "");
}

Task<> OutOfMovePopup::ContinuePlay(int coins) {
  // With 900 coins the record of the loss is kept until the next shot; with 0 it is cleared at
  // once. This comes before the save, so that the save includes it.
  UndecidedLoss::GoOn(coins);
  co_await SaveGameManager::I->SaveFirst();
  // The popup may have begun to close during the wait, and that closing has its own follow-up.
  if (IsClosing()) co_return;
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] {
    if (showOutOfShot) RollixController::I->ContinuePlayWhenOutOfBall(MORE_SHOTS);
    else RollixController::I->Revive();
  })});
}

void OutOfMovePopup::OnCloseButtonClicked() {
  if (IsClosing()) return;
  ShowPopupController::I->isLossTold = true;
  // The chance has been offered by now, so `ShowLose` goes on to the events' last offers and then
  // the loss.
  BaseMenu::Hide(identifier, {.onComplete = [] { ShowPopupController::I->ShowLose(); }});
}
