/*
 * Puts a crest's sprites on the item and keeps its config, so that a tap can close the badge popup
 * and hand that same config to the listeners of OnChooseFlag.
 */
#include "social/teams/FlagTeamItem.h"

#include "config/GameConfig.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "social/teams/SelectBadgePopup.h"

FIELDS_OF(FlagTeamItem, ImgFlag, Optional(ImgFlagIcon), Optional(ButtonFlag), UseButton)

void FlagTeamItem::Awake() {
  if (!ButtonFlag) return;
  ButtonFlag->getButton()->SetEnabled(UseButton);
  ButtonFlag->AddListener({this, &FlagTeamItem::Flag}, true);
}

void FlagTeamItem::SetData(int flagId) {
  // An id without a config leaves the former crest and config in place.
  if (const FlagTeamConfigItem* item = GameConfig::I->flagTeamConfig->GetConfig(flagId)) SetData(*item);
}
void FlagTeamItem::SetData(const FlagTeamConfigItem& data) {
  config = data;
  ImgFlag->sprite = data.Flag;
  if (ImgFlagIcon) ImgFlagIcon->sprite = data.FlagIcon;
}

void FlagTeamItem::Flag() {
  BaseMenu::Hide(SelectBadgePopup::identifier);
  OnChooseFlag(config);
}
