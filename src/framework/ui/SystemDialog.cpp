/*
 * Fills the dialog from parameters told apart by their position and count, then passes the
 * player's choice to the stored callbacks. Both buttons and HandleSafeChoice end in Answer.
 */
#include "framework/ui/SystemDialog.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/ui/SelfFade.h"

FIELDS_OF(SystemDialog, title, message, yesButton, noButton)
METHODS_OF(SystemDialog, OnTapYes, OnTapNo)

void SystemDialog::Init(const MenuParams& initParams) {
  // Four parameters make a notice, with its Action<> at index 3. Five make a question, with the
  // second button's text there.
  bool question = initParams.Count() > 4;
  title->SetText(initParams.Get<std::string>(0));
  message->SetText(initParams.Get<std::string>(1));
  yesButton->GetInChildren<Label>(true)->SetText(initParams.Get<std::string>(2));
  noButton->GetInChildren<Label>(true)->SetText(initParams.Get<std::string>(3));
  noButton->SetActive(question);
  dismissed = initParams.Get<Action<>>(3);
  answered = initParams.Get<Action<bool>>(4);
}

void SystemDialog::Answer(bool yes) {
  // A second tap while the dialog is fading mustn't answer again.
  if (IsClosing()) return;
  Action<> first = dismissed;
  Action<bool> second = answered;  // the callback may open this dialog again
  StartClosing();
  Get<SelfFade>()->Leave(Do(this, [this] { Pop(); }));
  first();
  second(yes);
}
