// PiggyBankMain.cpp: the button and the tag show how full the pig is.
#include "offers/piggybank/PiggyBankMain.h"

#include "config/remote/GameRemoteConfig.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "menus/home/MainFeatureProgress.h"
#include "offers/piggybank/PiggyBankManager.h"
#include "offers/piggybank/PiggyBankPopup.h"

// Draws the pig's coins on the button at home and on the tag above the popups of levels. The
// button remembers in lastAmount what it showed last: Gained compares the pig with it,
// ShowProgress counts up from it, and OnShown brings it up to date. The tag has no such memory and
// draws the present coins at each update.
FIELDS_OF(PiggyBankMain, AmountPiggyText, progress, Icon, IconFull)
FIELDS_OF(HashTagsPiggyBank, AmountPiggyText, Progress, Icon, IconFull)
eDynamicEventType PiggyBankMain::eventType() const { return PiggyBankManager::TYPE; }
eDynamicEventType HashTagsPiggyBank::eventType() const { return PiggyBankManager::TYPE; }

static const PiggyBankManager& Pig() { return *PiggyBankManager::I; }

void PiggyBankMain::Awake() {
  EventMain::Awake();
  // Coins from before the button woke don't count as gained.
  lastAmount = Pig().GetCoinPiggy();
}

bool PiggyBankMain::CanShow() const { return Pig().CanShowAtMain(); }
int PiggyBankMain::Gained() const { return Pig().GetCoinPiggy() - lastAmount; }

// The pig's days begin only when the player has seen it. Until then there is no time to show.
static void ShowTimeOn(TimeBoardItem& board) {
  if (Pig().IsNew()) board.SetActive(false);
  else Pig().ShowTimeOn(board);
}

void PiggyBankMain::UpdateUI() {
  EventMain::UpdateUI();
  // This runs after the base's update, so that it has the last word on the clock.
  ShowTimeOn(*timeBoard);
}

void PiggyBankMain::ShowProgress(eGain gain) {
  constexpr float COUNTING = 1;  // Seconds.
  const int from = lastAmount;
  // With 500 shown, 600 in the pig and a maximum of 1,000, Missing stays at 500, while Landing
  // counts from 500 to 600 and moves the bar from 0.5 to 0.6. Otherwise 600 appears at once.
  const int to = gain == eGain::Missing ? lastAmount : Pig().GetCoinPiggy();
  const int most = GameRemoteConfig::I->PiggyCoinMax();
  auto show = [this](int coins) { AmountPiggyText->SetText(Text::Format("{0:N0}", coins)); };
  // A count that is still running would go on writing over the new text.
  Tweens::Kill(AmountPiggyText.Get());
  if (gain == eGain::Landing) {
    Tweens::Value(AmountPiggyText.Get(), from, to, COUNTING, show);
    progress->FillTween(float(from) / float(most), float(to) / float(most));
  } else {
    show(to);
    progress->FillImmediate(float(to) / float(most));
  }
}

void PiggyBankMain::OnShown() {
  // From here on, Gained is 0 until the pig's coins change.
  lastAmount = Pig().GetCoinPiggy();
  Icon->SetActive(!Pig().IsFull());
  IconFull->SetActive(Pig().IsFull());
  PlayAnim(Pig().IsFull() ? eButtonAnimType::Full : eButtonAnimType::Default);
}

void PiggyBankMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(PiggyBankPopup::identifier);
}

bool HashTagsPiggyBank::CanShow() const { return PiggyBankManager::I->CanShowAtMain(); }
void HashTagsPiggyBank::UpdateUI() {
  HashTagsBase::UpdateUI();
  int coins = Pig().GetCoinPiggy();
  AmountPiggyText->SetText(Text::Format("{0:N0}", coins));
  // Without the casts, the division of whole numbers would give 0 until the pig is full.
  Progress->FillImmediate(float(coins) / float(GameRemoteConfig::I->PiggyCoinMax()));
  Icon->SetActive(!Pig().IsFull());
  IconFull->SetActive(Pig().IsFull());
}
void HashTagsPiggyBank::ShowClock() { ShowTimeOn(*timeBoard); }
void HashTagsPiggyBank::Open() { BaseMenu::Show(PiggyBankPopup::identifier); }
