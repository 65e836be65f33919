/*
 * Leads from the offer to the sign-in, or back to the menu that opened it. Both ways out hide this
 * popup first and go on in onComplete, where the callback brings that menu back.
 */
#include "online/accounts/SocialLoginPopup.h"

#include "engine/net/Tunnel.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "menus/popups/ServerMaintainPopup.h"
#include "online/accounts/AuthenManager.h"
#include "services/server/ServerStatusChecker.h"
#include "startup/GameManager.h"

FIELDS_OF(SocialLoginPopup, ButtonQuit, ButtonGoogle, TextContent)

void SocialLoginPopup::Awake() {
  ButtonQuit->AddListener({this, &SocialLoginPopup::HandleSafeChoice}, true);
  ButtonGoogle->AddListener({this, &SocialLoginPopup::OnButtonSocialClicked}, true);
  const bool isServerOnOtherComputer = !Tunnel::Path().empty();
  if (isServerOnOtherComputer) TextContent->SetTerm("SocialLoginShared_Name");
}

void SocialLoginPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.onComplete = callback}); }

void SocialLoginPopup::OnButtonSocialClicked() {
  // Without a network the popup stays open, so the player can try again.
  if (!GameManager::CheckNetwork()) return ButtonGoogle->PlaySoundButton();
  BaseMenu::Hide(identifier, {.onComplete = Do(this, [this] {
    if (ServerStatusChecker::IsServerMaintain()) {
      // No login starts during maintenance. The callback is handed on to the maintenance popup
      // instead of being called here.
      ServerMaintainPopup::Show(callback);
    } else {
      callback();  // The menu that opened this one comes back behind the sheet for signing in.
      AuthenManager::I->LoginGoogle();
    }
  })});
}
