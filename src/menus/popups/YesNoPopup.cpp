#include "menus/popups/YesNoPopup.h"

#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"

FIELDS_OF(YesNoPopup, listTextTitle, yesTexts, noTexts, textDes, groupGreenRed, groupRedGreen)
METHODS_OF(YesNoPopup, OnYes, OnNo, OnClose)

void YesNoPopup::Show(const YesNoQuestion& question) {
  const auto& [title, text, yes, no, isYesGreen, onYes, onNo, onClose] = question;
  BaseMenu::Show(identifier, {title, text, isYesGreen, onYes, onNo, onClose, yes, no});
}

void YesNoPopup::Init(const MenuParams& initParams) {
  for (const Ref<Label>& label : listTextTitle) label->SetText(initParams.Get<std::string>(0));
  textDes->SetText(initParams.Get<std::string>(1));
  const YesNoQuestion usual;
  for (const Ref<Label>& label : yesTexts) label->SetTerm(initParams.Get(6, usual.yes));
  for (const Ref<Label>& label : noTexts) label->SetTerm(initParams.Get(7, usual.no));
  bool isGreenRed = initParams.Get(2, true);
  groupGreenRed->SetActive(isGreenRed);
  groupRedGreen->SetActive(!isGreenRed);
  yesCallback = initParams.Get<Action<>>(3);
  noCallback = initParams.Get<Action<>>(4);
  closeCallback = initParams.Get<Action<>>(5);
}

void YesNoPopup::Close(const Action<>& then) { BaseMenu::Hide(identifier, {.onComplete = then}); }
