#include "social/mail/NewUpdatePopup.h"

#include "framework/ui/BaseMenu.h"
#include "menus/main/MainMenu.h"
#include "social/teams/AreaMenuTeam.h"

FIELDS_OF(NewUpdatePopup)

void NewUpdatePopup::OnYes() {
  Action<> after = callback;
  BaseMenu::Hide(UIIdentifier, {.onComplete = Do(MainMenu::I.Get(), [after] {
    after();
    MainMenu::ChooseAreaMenu(eAreaMenu::Team);
    AreaMenuTeam::I->Mail();
  })});
}
