/*
 * Shows a text on a background fitted to it, and hides it after the time needed to read it, but
 * not before shortestTime.
 */
#include "menus/popups/InfoPopup.h"

#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/util/ReadingTime.h"

FIELDS_OF(InfoPopup, ContentText, bgRectTf, horizontalPadding, verticalPadding, widest, shortestTime)
METHODS_OF(InfoPopup, HandleSafeChoice)

void InfoPopup::Show(const std::string& text) { BaseMenu::Show(identifier, {text}, {.isShowBlackUI = false}); }

void InfoPopup::Init(const MenuParams& initParams) {
  ContentText->SetText(initParams.Get<std::string>(0));
  constexpr float SPARE_WIDTH = 2;
  const Vec2 size = ContentText->PreferredExtent(widest);
  // With widest 600 and horizontalPadding 40, a text 300 wide gets 342, and one of 599 gets 640.
  bgRectTf->SetSize({std::min(size.x + SPARE_WIDTH, widest) + horizontalPadding, size.y + verticalPadding});
  // An earlier countdown would otherwise hide the new text too soon.
  StopAllRoutines();
  StartRoutine(CRHide());
}
void InfoPopup::HandleSafeChoice() { BaseMenu::Hide(identifier, {.isPlaySound = false}); }

Routine InfoPopup::CRHide() {
  co_await RealSeconds(std::max(double(shortestTime), ReadingTime::Of(ContentText->Shown())));
  HandleSafeChoice();
}
