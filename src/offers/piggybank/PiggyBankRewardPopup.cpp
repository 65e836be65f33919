// PiggyBankRewardPopup.cpp: lets the coins fall, and then opens the pig's popup if that is due.
#include "offers/piggybank/PiggyBankRewardPopup.h"

#include "engine/core/Text.h"
#include "engine/pictures/Sprite.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "levelscreens/result/ShowPopupController.h"
#include "levelscreens/result/WonLevel.h"
#include "menus/greeting/OfferTurn.h"
#include "offers/piggybank/PiggyBankManager.h"
#include "offers/piggybank/PiggyBankPopup.h"
#include "player/GameData.h"

// ShowAfterWin takes the pending gain from the manager, then shows this popup and the pig's own
// one if they are due, waiting for each to close. The manager already holds the coins, so Init and
// CRFall only read its amounts. Init first undoes what an earlier fall has changed, because the
// coins end up at the slot and hidden, and then starts CRFall.
FIELDS_OF(PiggyBankRewardPopup, ImgPig, slot, full, IconFull, BCoin, AmountCoinText, PlusAmountCoinText)
METHODS_OF(PiggyBankRewardPopup, HandleSafeChoice)

void PiggyBankRewardPopup::Awake() {
  for (const Ref<Object>& coin : BCoin) places.push_back(coin->LocalPosition());
}

void PiggyBankRewardPopup::Init(const MenuParams& initParams) {
  BaseUIMenu::Init(initParams);
  const int coins = initParams.Get(0, 300);
  // With 0 stars one coin still falls. CRFall relies on this range for its index into BCoin and
  // its division by stars.
  const int stars = std::clamp(initParams.Get(1, 2), 1, int(BCoin.size()));
  AmountCoinText->SetText(Text::Format("{0:N0}", PiggyBankManager::I->GetCoinPiggyBefore(coins)));
  // Kept only once, since CRFall may have put IconFull in its place by the next opening.
  if (!icon) icon = ImgPig->sprite;
  ImgPig->SetSprite(icon);
  full->SetActive(false);
  // Counts what the held amount really rose by: from 950 to 1000 it shows +50, even if the win
  // brought 80.
  const int added = PiggyBankManager::I->GetCoinPiggy() - PiggyBankManager::I->GetCoinPiggyBefore(coins);
  PlusAmountCoinText->SetText(Text::Format("+{0:N0}", added));
  PlusAmountCoinText->SetActive(false);
  for (size_t i = 0; i < BCoin.size(); i++) {
    BCoin[i]->SetActive(int(i) < stars);
    BCoin[i]->SetLocalPosition(places[i]);
  }
  StartRoutine(CRFall(coins, stars));
}

Routine PiggyBankRewardPopup::CRFall(int coins, int stars) {
  constexpr float FALL = 0.38f, BETWEEN = 0.16f;  // Seconds.
  constexpr double SECONDS_BEFORE_FALL = 0.35, SECONDS_BEFORE_CLOSING = 0.5;
  const int now = PiggyBankManager::I->GetCoinPiggy();
  const int before = PiggyBankManager::I->GetCoinPiggyBefore(coins);
  const bool wasFull = before == now;
  co_await RealSeconds(SECONDS_BEFORE_FALL);
  for (int i = 0; i < stars; i++) {
    Ref<Object> coin = BCoin[size_t(i)];
    Tweens::Move(coin.Get(), slot->Position(), FALL).SetEase(eEase::InBack).SetRealTime();
    co_await RealSeconds(FALL);
    coin->SetActive(false);
    CoreGameSoundExt::PlayRising("PigCoin");
    Tweens::Kill(ImgPig->object);
    ImgPig->object->SetLocalScale({1.08f, 0.9f, 1});
    Tweens::Scale(ImgPig->object, 1, BETWEEN + 0.1f).SetEase(eEase::OutBack).SetRealTime();
    // Multiplying before dividing makes the last coin land exactly on the new amount: from 900 to
    // 1000 with 3 stars it shows 933, 966, 1000.
    AmountCoinText->SetText(Text::Format("{0:N0}", before + (now - before) * (i + 1) / stars));
    co_await RealSeconds(BETWEEN);
  }
  if (PiggyBankManager::I->IsFull()) ImgPig->SetSprite(IconFull);
  full->SetActive(wasFull);
  if (wasFull) co_return;
  PlusAmountCoinText->SetActive(true);
  co_await RealSeconds(SECONDS_BEFORE_CLOSING);
  HandleSafeChoice();
}

void PiggyBankRewardPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }

Task<bool> PiggyBankRewardPopup::ShowAfterWin() {
  PiggyBankManager& pig = *PiggyBankManager::I;
  const int stars = WonLevel::Latest().stars;
  // This uses up the gain even if no popup follows, so a second call for the same win stops at the
  // next line.
  const int coins = pig.TakeGain();
  if (coins <= 0) co_return false;
  MenuParams gained = {coins, stars};
  if (pig.TakeShowOf(coins)) co_await BaseMenu::ShowAndWait(identifier, gained);
  int level = GameData::I->MaxLevelPlayed() + 1;
  bool isDue = pig.CanPushPiggyBankPopup() && pig.WouldShowPopup(level, eShowPiggyBankPlace::InGame);
  // The order matters: WouldShowPopup notes nothing, the turn is taken only if the popup is due,
  // and CheckShowPopup counts the reminder only once the turn is won.
  if (!isDue || !OfferTurn::TakeAtLevel(PiggyBankManager::TYPE)) co_return false;
  pig.CheckShowPopup(level, eShowPiggyBankPlace::InGame);
  MenuParams tellsCloud = {true};
  co_await BaseMenu::ShowAndWait(PiggyBankPopup::identifier, tellsCloud);
  co_return false;
}

void PiggyBankRewardPopup::HandInShow() { ShowPopupController::SetShow(eLevelEnd::PiggyBank, &ShowAfterWin); }
