#include "framework/ui/BackgroundPlace.h"

#include "framework/ui/BGPopup.h"
#include "framework/ui/CanvasManager.h"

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

void BackgroundPlace::StepBack() {
  if (BGPopup::I) BGPopup::SetSiblingIndex(std::max(BGPopup::I->object->SiblingIndex() - 2, 0));
}
