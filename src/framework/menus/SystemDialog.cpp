/*
 * Fills the dialog from its parameters and passes the answer on. Init stores the one action that
 * fits the number of buttons, and both buttons and the safe choice end in Answer, which runs it
 * without waiting for the fade to end.
 */
#include "framework/menus/SystemDialog.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/menus/SelfFade.h"

FIELDS_OF(SystemDialog, title, message, yesButton, noButton)
METHODS_OF(SystemDialog, OnTapYes, OnTapNo)

void SystemDialog::Init(const MenuParams& initParams) {
  // One button comes with four parameters, so its action is at 3; two buttons come with five.
  const bool hasTwoButtons = initParams.Count() > 4;
  title->SetText(initParams.Get<std::string>(0));
  message->SetText(initParams.Get<std::string>(1));
  yesButton->GetInChildren<Label>(true)->SetText(initParams.Get<std::string>(2));
  noButton->SetActive(hasTwoButtons);
  dismissed = nullptr;
  answered = nullptr;
  if (hasTwoButtons) {
    noButton->GetInChildren<Label>(true)->SetText(initParams.Get<std::string>(3));
    answered = initParams.Get<Action<bool>>(4);
  } else {
    dismissed = initParams.Get<Action<>>(3);
  }
}

void SystemDialog::Answer(bool yes) {
  if (IsClosing()) return;
  // Copies, since the first action may open this dialog again, with other actions. Only one of the two was given.
  const Action<> onDismissed = dismissed;
  const Action<bool> onAnswered = answered;
  StartClosing();
  Get<SelfFade>()->Leave(Do(this, [this] { Pop(); }));
  onDismissed();
  onAnswered(yes);
}
