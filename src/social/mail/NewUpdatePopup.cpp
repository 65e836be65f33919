/*
 * Saying yes closes the popup, then opens the mailbox in the team area.
 */
#include "social/mail/NewUpdatePopup.h"

#include "menus/main/MainMenu.h"
#include "social/teams/AreaMenuTeam.h"

FIELDS_OF(NewUpdatePopup)

void NewUpdatePopup::OnYes() {
  CloseThen(Do(MainMenu::I.Get(), [] {
    MainMenu::ChooseAreaMenu(eAreaMenu::Team);
    AreaMenuTeam::I->Mail();
  }));
}
