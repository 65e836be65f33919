/*
 * Shows and hides the support page through BaseMenu, both under the same identifier.
 */
#include "online/api/CustomerSupportHandler.h"

#include "framework/menus/BaseMenu.h"

FIELDS_OF(CustomerSupportHandler)

void CustomerSupportHandler::ShowFAQ() { BaseMenu::Show(identifier); }
void CustomerSupportHandler::HandleSafeChoice() { BaseMenu::Hide(identifier); }
