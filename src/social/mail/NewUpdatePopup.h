// NewUpdatePopup.h: thanks for the update; its gift waits in the mailbox. Greets with the other news (menus/main/NewsPopups.cpp).
#pragma once
#include "menus/main/NewsPopups.h"

class NewUpdatePopup : public NewsPopup {
  FIELDS(NewUpdatePopup)
  void OnYes() override;
};
