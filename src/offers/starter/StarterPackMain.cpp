// StarterPackMain.cpp: opens the popup of the starter pack.
#include "offers/starter/StarterPackMain.h"

#include "framework/menus/BaseMenu.h"
#include "offers/starter/SingleBundlePopup.h"
#include "offers/starter/StarterPackManager.h"

// Ties the button at home and the tag above the level popups to the starter pack's event. Both ask
// the manager the same question in CanShow and open the same popup, so one rule governs both.
FIELDS_OF(StarterPackMain)
FIELDS_OF(HashTagsOfferStarterPack)
eDynamicEventType StarterPackMain::eventType() const { return StarterPackManager::TYPE; }
eDynamicEventType HashTagsOfferStarterPack::eventType() const { return StarterPackManager::TYPE; }

// No second parameter is given, so nothing here is called back when the popup closes.
static void OpenPopup() { BaseMenu::Show(SingleBundlePopup::identifier, {std::string(StarterPackManager::SHOP_NAME)}); }

bool StarterPackMain::CanShow() const { return StarterPackManager::I->IsOfferedAtHome(); }
void StarterPackMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  OpenPopup();
}

bool HashTagsOfferStarterPack::CanShow() const { return StarterPackManager::I->IsOfferedAtHome(); }
void HashTagsOfferStarterPack::Open() { OpenPopup(); }
