/*
 * Opens the popups about the terms of use with their texts filled in, and leads from the
 * tutorial's one to the settings.
 */
#include "menus/popups/PolicyPopups.h"

#include "engine/core/DeviceInfo.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "menus/popups/SettingPopup.h"

FIELDS_OF(UpdatePolicyPopup)
FIELDS_OF(AllowPolicyPopup, TextContent)
FIELDS_OF(TutorialAllowPolicyPopup)

void UpdatePolicyPopup::Init(const MenuParams& initParams) {
  ChoicePopup::Init(initParams);
  // AllowPolicyPopup gets this place too, as its Init runs this one first.
  object->SetAsLast();
}

void AllowPolicyPopup::Init(const MenuParams& initParams) {
  UpdatePolicyPopup::Init(initParams);
  TextContent->SetTerm("AllowPolicyContent_Name", {{"AppName", DeviceInfo::AppName()}});
}

void TutorialAllowPolicyPopup::OnYes() {
  CloseThen(Action<>([] { BaseMenu::Show(SettingPopup::identifier); }));
}
