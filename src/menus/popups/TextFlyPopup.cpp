#include "menus/popups/TextFlyPopup.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseMenu.h"
#include "framework/ui/CanvasManager.h"
#include "startup/config/GlobalInfo.h"

FIELDS_OF(TextFlyPopup, anim, nameAnim, textContent)

void TextFlyPopup::Show(const Line& line) {
  MenuParams initParams = {line.term.empty() ? line.text : line.term, !line.term.empty()};
  if (BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier)) open->Init(initParams);
  else BaseMenu::Show(identifier, initParams, {.isShowBlackUI = false});
}

void TextFlyPopup::Init(const MenuParams& initParams) {
  std::string text = initParams.Get<std::string>(0);
  if (text.empty()) text = "Text is empty !!!";
  textContent->SetText(GlobalInfo::GetTranslation(text, initParams.Get<bool>(1)));
  anim->Play(nameAnim, true);
  tweenDelayCall.Kill();
  tweenDelayCall = Tweens::DelayedCall(anim->LengthOf(nameAnim), Do(this, [] { BaseMenu::Hide(identifier, {.isPlaySound = false}); }));
}
