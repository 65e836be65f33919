// NewUpdatePopup.h: thanks the player for updating the game, and leads to the gift in the mailbox. It comes with the other
// news at home (menus/main/NewsPopups.cpp).
#pragma once
#include "menus/main/NewsPopups.h"

class NewUpdatePopup : public NewsPopup {
  FIELDS(NewUpdatePopup)
  void OnYes() override;
};
