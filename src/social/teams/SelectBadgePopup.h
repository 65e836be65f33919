// SelectBadgePopup.h: the player chooses a crest for a new team. FlagTeamItem::OnChooseFlag tells which.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class BaseButton;
class FlagTeamItem;

class SelectBadgePopup : public BaseUIMenu {
  FIELDS(SelectBadgePopup)
  static constexpr const char* identifier = "Popup/SelectBadgePopup";
  Ref<BaseButton> ButtonClose;
  Ref<Object> FlagContainer;
  Ref<FlagTeamItem> FlagTeamPrefab;  // a template

  void Awake() override;
  void HandleSafeChoice() override;
};
