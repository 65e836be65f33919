// NewUpdatePopup.h: thanks the player for updating the game, and leads to the gift in the mailbox. It comes with the other
// news at home (menus/greeting/NewsPopups.cpp).
#pragma once
#include "menus/popups/ChoicePopup.h"

class NewUpdatePopup : public ChoicePopup {
  FIELDS(NewUpdatePopup)
  void OnYes() override;
};
