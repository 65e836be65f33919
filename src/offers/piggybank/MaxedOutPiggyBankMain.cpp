#include "offers/piggybank/MaxedOutPiggyBankMain.h"

#include "framework/ui/BaseMenu.h"
#include "offers/piggybank/MaxedOutPiggyBankPopup.h"

FIELDS_OF(MaxedOutPiggyBankMain)

void MaxedOutPiggyBankMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  BaseMenu::Show(MaxedOutPiggyBankPopup::identifier);
}
