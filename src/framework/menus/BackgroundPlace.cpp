#include "framework/menus/BackgroundPlace.h"

#include "framework/menus/BGPopup.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/SelfFade.h"

static std::vector<std::string> listPopupId;  // the popups that want the background, the newest last. Some may have closed.

void BackgroundPlace::Add(const std::string& identifier) {
  Remove(identifier);
  listPopupId.push_back(identifier);
}

void BackgroundPlace::Remove(const std::string& identifier) { std::erase(listPopupId, identifier); }

void BackgroundPlace::Follow(const std::string& leaving) {
  for (size_t i = listPopupId.size(); i-- > 0;) {
    const BaseUIMenu* popup = listPopupId[i] == leaving ? nullptr : CanvasManager::IsSpecificUIShown(listPopupId[i]);
    if (!popup) continue;
    // First to the lowest place, so that the popup's index doesn't depend on where the background was.
    BGPopup::SetSiblingIndex(0);
    BGPopup::SetSiblingIndex(std::max(popup->object->SiblingIndex() - 1, 0));
    return;
  }
  BGPopup::Hide(true);
}

// ---- For menus that open and close

static void ShowFor(const BaseUIMenu& popup, const ShowOptions& options) {
  BackgroundPlace::Add(popup.UIIdentifier);
  BGPopup::Show();
  if (options.isForcePlayAnimBlackUI && BGPopup::I) BGPopup::I->PlayAnimShow();
  if (options.isUpdateSiblingBlackUI) BGPopup::SetSiblingIndex(popup.object->SiblingIndex() - 1);
}

static void LeaveOut(const BaseUIMenu& popup) {
  BackgroundPlace::Remove(popup.UIIdentifier);  // It may have wanted the background when it was opened before.
  // A popup with a dark cover of its own often has a hole in it for the object that the player has to tap. The background must
  // not lie over that object.
  const bool hasOwnCover = popup.Get<SelfFade>();
  if (hasOwnCover) BackgroundPlace::Follow();
}

void BackgroundPlace::OnShown(const BaseUIMenu& menu, const ShowOptions& options) {
  if (menu.UILayer == eUILayer::Popup) {
    if (options.isShowBlackUI) ShowFor(menu, options);
    else LeaveOut(menu);
    return;
  }
  // The menu may have opened a popup at once, which needs the background. Then it stays.
  const bool isAlone = menu.UILayer == eUILayer::Menu && !CanvasManager::IsPopupShown();
  if (isAlone) BGPopup::Hide(true);
}

void BackgroundPlace::OnHidden(const std::string& identifier, bool wasPopup, const HideOptions& options) {
  if (options.isForceHideBlackUI) BGPopup::Hide(true);
  else if (CanvasManager::IsPopupShown()) return Follow(identifier);
  // Without force the background stays for a moment by itself, in case another popup follows.
  const bool stepsBack = options.isUpdateSiblingBlackUI && wasPopup && BGPopup::I;
  if (stepsBack) BGPopup::SetSiblingIndex(std::max(BGPopup::I->object->SiblingIndex() - 2, 0));
}
