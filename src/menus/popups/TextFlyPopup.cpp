#include "menus/popups/TextFlyPopup.h"

#include "config/GlobalTexts.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "menus/main/MainMenu.h"

FIELDS_OF(TextFlyPopup, anim, nameAnim, textContent)

void TextFlyPopup::Show(const Line& line) {
  MenuParams initParams = {line.term.empty() ? line.text : line.term, !line.term.empty()};
  if (BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier)) return open->Init(initParams);
  // Above the tabs, and at home above the button to the next level; below a panel, which may reach down to them, it lies over the
  // tabs: they rest then.
  constexpr float ABOVE_TABS = 262, ABOVE_LEVEL = 480, ON_TABS = 106;
  float height = CanvasManager::IsPopupShown() ? ON_TABS : MainMenu::IsHomeInFront() ? ABOVE_LEVEL : ABOVE_TABS;
  if (auto* opened = dynamic_cast<TextFlyPopup*>(BaseMenu::Show(identifier, initParams, {.isShowBlackUI = false})))
    opened->anim->object->Parent()->SetAnchoredPosition({0, height});
}

void TextFlyPopup::Init(const MenuParams& initParams) {
  std::string text = initParams.Get<std::string>(0);
  if (text.empty()) text = "Text is empty !!!";
  textContent->SetText(GlobalTexts::GetTranslation(text, initParams.Get<bool>(1)));
  anim->Play(nameAnim, true);
  crLeave.Stop();
  crLeave = StartRoutine(CRLeave());
}

// Not by a tween: who goes to another screen meanwhile ends them all.
Routine TextFlyPopup::CRLeave() {
  co_await RealSeconds(anim->LengthOf(nameAnim));
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
