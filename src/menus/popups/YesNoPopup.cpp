/*
 * Carries a question from the caller to the labels and buttons, and the answer back. Show packs
 * the question into parameters, Init unpacks them, and each answer closes the popup with its own
 * action.
 */
#include "menus/popups/YesNoPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"

FIELDS_OF(YesNoPopup, listTextTitle, yesTexts, noTexts, textDes, groupGreenRed, groupRedGreen)
METHODS_OF(YesNoPopup, OnYes, OnNo, OnClose)

void YesNoPopup::Show(const YesNoQuestion& question) {
  // The order must match the enum of places in the header, by which Init reads them.
  BaseMenu::Show(identifier, {question.title, question.text, question.isYesGreen, question.onYes, question.onNo, question.onClose,
                              question.yes, question.no});
}

void YesNoPopup::Init(const MenuParams& initParams) {
  const YesNoQuestion usual;  // Scripts may open the popup with fewer parameters.
  for (const Ref<Label>& label : listTextTitle) label->SetText(initParams.Get<std::string>(TITLE));
  textDes->SetText(initParams.Get<std::string>(TEXT));
  // The answers are terms to be translated, whereas title and text are shown as given.
  for (const Ref<Label>& label : yesTexts) label->SetTerm(initParams.Get(YES, usual.yes));
  for (const Ref<Label>& label : noTexts) label->SetTerm(initParams.Get(NO, usual.no));
  const bool isYesGreen = initParams.Get(IS_YES_GREEN, usual.isYesGreen);
  // Just one of the two groups is visible; the lists of labels let one pass fill several labels
  // with the same text.
  groupGreenRed->SetActive(isYesGreen);
  groupRedGreen->SetActive(!isYesGreen);
  yesCallback = initParams.Get<Action<>>(ON_YES);
  noCallback = initParams.Get<Action<>>(ON_NO);
  closeCallback = initParams.Get<Action<>>(ON_CLOSE);
}

// The action runs after closing, so it can open another popup.
void YesNoPopup::Close(const Action<>& then) { BaseMenu::Hide(identifier, {.onComplete = then}); }
