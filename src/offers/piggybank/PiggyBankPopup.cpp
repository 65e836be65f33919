// PiggyBankPopup.cpp: fills the popup of the piggy bank, and greets at home.
#include "offers/piggybank/PiggyBankPopup.h"

#include "config/PiggyBankConfig.h"
#include "config/remote/GameRemoteConfig.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/greeting/OfferTurn.h"
#include "menus/home/Home.h"
#include "menus/main/MainMenu.h"
#include "offers/piggybank/PiggyBankManager.h"
#include "online/api/OnlineManager.h"
#include "shop/PackCard.h"
#include "shop/PackValue.h"

FIELDS_OF(PiggyBankPopup, ContentText, ProgressCoinAmount, ProgressImgFill, ProgressMinFill, progressRoom, pack, ButtonFeed, ObjTag,
          TextTagValue)
METHODS_OF(PiggyBankPopup, OnFeed)
eDynamicEventType PiggyBankPopup::eventType() const { return PiggyBankManager::TYPE; }

void PiggyBankPopup::Init(const MenuParams& initParams) {
  const bool tellsCloud = initParams.Get(0, false);
  callback = initParams.Get<Action<>>(1);
  PiggyBankManager& pig = *PiggyBankManager::I;
  if (pig.IsNew()) pig.ActiveEventPiggyBanks();  // The player sees the pig for the first time, so its days begin now.
  OfferPopup::Init(initParams);
  pack->onPaid = Do(this, [this] { Close(); });
  pack->SetOffer(pig.Offer());
  ShowPrice(pig.CanPushPiggyBankPopup());
  ShowTag();
  ShowText();
  ShowMark();
  ShowFill();
  if (tellsCloud) OnlineManager::I->PostProfileBackup();
}

void PiggyBankPopup::ShowText() {
  const PiggyBankManager& pig = *PiggyBankManager::I;
  const bool isLastDay = pig.GetRemainTime() < DateTime::SECONDS_PER_DAY;
  std::string text = "Piggy BankContent_Name";
  if (pig.CanPushPiggyBankPopup() && isLastDay) text = "Piggy BankLastDayContent_Name";
  else if (pig.IsFull()) text = "Piggy BankFullContent_Name";
  else if (pig.CanPushPiggyBankPopup()) text = "Piggy BankHalfContent_Name";
  ContentText->SetTerm(text, {{"ValueCoin", Text::Format("{0:N0}", GameRemoteConfig::I->PiggyCoinMin())}});
}

// The mark stands on the bar where the pig can be broken.
void PiggyBankPopup::ShowMark() {
  const GameRemoteConfig& config = *GameRemoteConfig::I;
  const float part = Clamp01(float(config.PiggyCoinMin()) / float(config.PiggyCoinMax()));
  ProgressMinFill->SetAnchoredPosition({part * progressRoom->Size().x, 0});
  ProgressMinFill->SetActive(!PiggyBankManager::I->IsFull());
}

void PiggyBankPopup::ShowFill() {
  constexpr float FILL_TIME = 0.8f;  // Seconds.
  const int coins = PiggyBankManager::I->GetCoinPiggy();
  const int most = GameRemoteConfig::I->PiggyCoinMax();
  Tweens::Kill(ProgressImgFill.Get());
  if (coins > 0) SoundController::I->PlaySound(eSoundInfoType::play_progress);
  Tweens::Value(ProgressImgFill.Get(), 0, coins, FILL_TIME, [this, most](int shown) {
    ProgressImgFill->SetFill(float(shown) / float(most));
    ProgressCoinAmount->SetText(Text::Format("{0:N0} / {1:N0}", shown, most));
  }).SetRealTime();
}

// While the pig can't be broken yet, its price is grey, and stands beside the button that leads to a level.
void PiggyBankPopup::ShowPrice(bool canBreak) {
  constexpr float BESIDE = 195;  // How far each of the two stands from the middle.
  const PiggyBankConfig& config = *PiggyBankConfig::I;
  for (const Ref<Button>& button : {pack->ButtonBuy, pack->ButtonCoin, pack->ButtonWatchAds}) {
    button->SetInteractable(canBreak);
    for (Image* image : button->object->GetAllInChildren<Image>()) image->material = canBreak ? Res<Material>() : config.grayMat;
  }
  for (const Ref<Label>& text : {pack->TextPrice, pack->TextCoin, pack->TextAmount})
    text->SetColor(canBreak ? config.ActiveOnColor : config.ActiveOffColor);
  pack->price->Get<ClipPlayer>()->SetEnabled(canBreak);
  pack->price->SetAnchoredPosition({canBreak ? 0 : -BESIDE, pack->price->AnchoredPosition().y});
  ButtonFeed->SetAnchoredPosition({BESIDE, ButtonFeed->AnchoredPosition().y});
  ButtonFeed->SetActive(!canBreak);
}

void PiggyBankPopup::ShowTag() {
  const PiggyBankConfig& config = *PiggyBankConfig::I;
  const PiggyBankManager& pig = *PiggyBankManager::I;
  // What the player gets for the money more than in the shop. A price in coins or videos can't be compared.
  const PackOffer& offer = pack->Offer();
  const int percentMore = offer.sale.priceType == ePriceType::IAP ? PackValue::PercentMore(offer) : 0;
  ObjTag->SetActive(pig.CanPushPiggyBankPopup() && percentMore > 0);
  TextTagValue->material = pig.IsFull() ? config.fullCoinTagMat : config.halfCoinTagMat;
  TextTagValue->SetValue("PERCENT", std::to_string(percentMore));
}

// Winning levels feeds the pig. At home this starts the next level. If the popup stands over that of a level, the player
// starts from there.
void PiggyBankPopup::OnFeed() {
  if (IsClosing()) return;
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] {
    callback();
    if (MainMenu::IsHomeInFront() && !CanvasManager::IsPopupShown()) Home::PlayNextLevel();
  })});
}

void PiggyBankPopup::Pop() {
  OfferPopup::Pop();
  PiggyBankManager::I->SetMet();
}

// ---- At home: when the player meets it, and when it has something to say

static int PriorityAtHome() {
  const PiggyBankManager& pig = *PiggyBankManager::I;
  if (!pig.HasNewsAtHome()) return 0;
  return pig.HasShownNotify() ? OfferTurn::SEEN : OfferTurn::NEW;
}

static Routine CRShowAtHome() {
  PiggyBankManager::I->NoteNewsShown();
  return Home::CRWaitToShowPopup(PiggyBankPopup::identifier, {true});
}

void PiggyBankPopup::HandInStep() {
  Home::SetStep(
      eHomeStep::OfferPiggyBank,
      {.run = &CRShowAtHome, .priority = &PriorityAtHome, .kind = eHomeKind::Offer, .offer = eDynamicEventType::PiggyBank});
}
