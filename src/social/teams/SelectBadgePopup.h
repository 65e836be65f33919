// SelectBadgePopup.h: the crests that a team can carry. A tap on one tells FlagTeamItem::OnChooseFlag.
#pragma once
#include "framework/ui/BaseUIMenu.h"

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
