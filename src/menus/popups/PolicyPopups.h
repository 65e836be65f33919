// PolicyPopups.h: popups about the terms of use. Where HandleSafeChoice does nothing, the back key doesn't close them: the player
// has to choose.
#pragma once
#include "menus/popups/ChoicePopup.h"

class Label;

// UpdatePolicyPopup: tells that the terms have changed.
class UpdatePolicyPopup : public ChoicePopup {
  FIELDS(UpdatePolicyPopup)
  static constexpr const char* identifier = "Popup/UpdatePolicyPopup";
  void Init(const MenuParams& initParams) override;
};

// AllowPolicyPopup: asks the player to accept them.
class AllowPolicyPopup : public UpdatePolicyPopup {
  FIELDS(AllowPolicyPopup)
  static constexpr const char* identifier = "Popup/AllowPolicyPopup";
  Ref<Label> TextContent;
  void Init(const MenuParams& initParams) override;
  void HandleSafeChoice() override {}
};

// TutorialAllowPolicyPopup: tells that the choice can be changed in the settings, and opens them.
class TutorialAllowPolicyPopup : public ChoicePopup {
  FIELDS(TutorialAllowPolicyPopup)
  static constexpr const char* identifier = "Popup/TutorialAllowPolicyPopup";
  void HandleSafeChoice() override {}
  void OnYes() override;
};
