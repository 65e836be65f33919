// CustomerSupportHandler.h: answers to what players ask most.
#pragma once
#include "framework/ui/BaseUIMenu.h"

class CustomerSupportHandler : public BaseUIMenu {
  FIELDS(CustomerSupportHandler)
  static constexpr const char* identifier = "SupportPage";
  static void ShowFAQ();

  void HandleSafeChoice() override;
};
