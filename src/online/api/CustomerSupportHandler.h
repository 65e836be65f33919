// CustomerSupportHandler.h: a page with answers to the questions that players ask most.
#pragma once
#include "framework/menus/BaseUIMenu.h"

class CustomerSupportHandler : public BaseUIMenu {
  FIELDS(CustomerSupportHandler)
  static constexpr const char* identifier = "SupportPage";
  static void ShowFAQ();

  void HandleSafeChoice() override;
};
