// NewsPopups.h: popups with news about the game itself that may greet the player.
#pragma once
#include "menus/popups/ChoicePopup.h"

// NewVersionPopup: tells that there is a newer version of the game, and leads to the store.
class NewVersionPopup : public ChoicePopup {
  FIELDS(NewVersionPopup)
  static constexpr const char* identifier = "Popup/NewVersionPopup";
  Ref<Object> yes;  // hidden where there is no store
  // Shows the popup, and waits until it has closed. Does nothing if the player has answered it today.
  static Task<> Ask();
  void Init(const MenuParams& initParams) override;
  void OnYes() override;
};

// AllowTrackingPopup: explains why the game asks for the permission to count what its players do.
class AllowTrackingPopup : public ChoicePopup {
  FIELDS(AllowTrackingPopup)
  static constexpr const char* identifier = "Popup/AllowTrackingPopup";
  void OnYes() override;
};

// FollowUsPopup: leads to the game's page in a social network.
class FollowUsPopup : public ChoicePopup {
  FIELDS(FollowUsPopup)
  static constexpr const char* identifier = "Popup/FollowUsPopup";
  void OnYes() override;
};

// Hands in the steps with which these popups greet the player: see HomeStep.h.
void SetNewsSteps();
