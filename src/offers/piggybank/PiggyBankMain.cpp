#include "offers/piggybank/PiggyBankMain.h"

#include "framework/ui/BaseMenu.h"
#include "offers/piggybank/PiggyBankManager.h"
#include "offers/piggybank/PiggyBankPopup.h"

FIELDS_OF(PiggyBankMain)
FIELDS_OF(HashTagsPiggyBank)

void PiggyBankMain::Awake() {
  EventMain::Awake();
  OnShown();
}

bool PiggyBankMain::CanShow() const { return PiggyBankManager::I->CanShowAtMain(); }
int PiggyBankMain::Gained() const { return PiggyBankManager::I->GetCoinPiggy() - lastAmount; }
void PiggyBankMain::OnShown() { lastAmount = PiggyBankManager::I->GetCoinPiggy(); }

void PiggyBankMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(PiggyBankPopup::identifier);
}

bool HashTagsPiggyBank::CanShow() const { return PiggyBankManager::I->CanShowAtMain(); }
void HashTagsPiggyBank::Open() { BaseMenu::Show(PiggyBankPopup::identifier); }
