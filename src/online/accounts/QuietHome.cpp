// QuietHome.cpp: asks all that may keep the player busy at home.
#include "online/accounts/QuietHome.h"

#include "config/rewards/CoinsOnTheWay.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/main/MainMenu.h"
#include "menus/popups/LoadingMenu.h"
#include "menus/rewards/FlyPopup.h"
#include "online/accounts/DataConflict.h"
#include "services/ads/AdsManager.h"

// Judges by the state at the moment of the call and remembers nothing, so an answer holds only for
// that moment.
bool IsHomeQuiet() {
  const BaseUIMenu* menu = BaseMenu::GetCurrentMenuByLayer(eUILayer::Menu);
  const bool isAtHome = menu && menu->UIIdentifier == MainMenu::identifier && MainMenu::I->IsUncovered() &&
                        !BaseMenu::IsShow(LoadingMenu::identifier);
  if (!isAtHome) return false;
  const bool isSeeingNewGoods = CoinsOnTheWay::OfPlayersOwn() != 0 || FlyPopup::IsAnyShown();
  const bool isWatchingOrBuying = AdsManager::I->IsFullscreenAdShowing() || CanvasManager::IsSystemLoadingScreenShowing();
  return !isSeeingNewGoods && !isWatchingOrBuying && !DataConflict::IsAsking();
}
