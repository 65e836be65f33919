/*
 * Fills a popup with crests once, in Awake, by copying a template for each entry of the flag
 * configuration, and hides the popup when the close button is pressed.
 */
#include "social/teams/SelectBadgePopup.h"

#include "config/GameConfig.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "social/teams/FlagTeamItem.h"

FIELDS_OF(SelectBadgePopup, ButtonClose, FlagContainer, FlagTeamPrefab)

void SelectBadgePopup::Awake() {
  ButtonClose->AddListener({this, &SelectBadgePopup::HandleSafeChoice}, true);
  for (const FlagTeamConfigItem& item : GameConfig::I->flagTeamConfig->Data) {
    FlagTeamItem* flag = Instantiate(FlagTeamPrefab, FlagContainer);
    flag->SetData(item);
    flag->SetActive(true);
  }
}
void SelectBadgePopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
