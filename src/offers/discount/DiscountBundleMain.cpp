#include "offers/discount/DiscountBundleMain.h"

#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"
#include "offers/discount/DiscountBundlePopup.h"
#include "offers/discount/DiscountPackManager.h"

FIELDS_OF(DiscountBundleMain)
FIELDS_OF(HashTagsOfferDiscountPack)

static void OpenPopup() { BaseMenu::Show(DiscountBundlePopup::identifier, {false}); }

void DiscountBundleMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  OpenPopup();
}
void DiscountBundleMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  DiscountPackManager::I->ShowTimeOn(*timeBoard);
}

void HashTagsOfferDiscountPack::Open() { OpenPopup(); }
