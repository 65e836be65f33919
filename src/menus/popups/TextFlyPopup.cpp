#include "menus/popups/TextFlyPopup.h"

#include "config/GlobalTexts.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/util/ReadingTime.h"
#include "menus/main/MainMenu.h"

FIELDS_OF(TextFlyPopup, anim, nameAnim, nameAnimLong, textContent)

void TextFlyPopup::Show(const Line& line) {
  const bool isTerm = !line.term.empty();
  const MenuParams initParams = {isTerm ? line.term : line.text, isTerm};
  if (BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier)) return open->Init(initParams);
  const float height = FreeHeight();
  auto* opened = dynamic_cast<TextFlyPopup*>(BaseMenu::Show(identifier, initParams, {.isShowBlackUI = false}));
  if (opened) opened->anim->object->Parent()->SetAnchoredPosition({0, height});
}

// Where the line covers nothing that the player can use, above the screen's lower edge.
float TextFlyPopup::FreeHeight() {
  constexpr float ON_TABS = 106, ABOVE_TABS = 262, ABOVE_PLAY_BUTTON = 480;
  // The popup may reach down to the tabs, and they can't be used meanwhile.
  if (CanvasManager::IsPopupShown()) return ON_TABS;
  return MainMenu::IsHomeInFront() ? ABOVE_PLAY_BUTTON : ABOVE_TABS;
}

void TextFlyPopup::Init(const MenuParams& initParams) {
  std::string text = initParams.Get<std::string>(0);
  if (text.empty()) text = "Text is empty !!!";
  textContent->SetText(GlobalTexts::GetTranslation(text, initParams.Get<bool>(1)));
  constexpr int MOST_WORDS_AT_A_GLANCE = 4;
  const bool isLong = ReadingTime::Words(textContent->Shown()) > MOST_WORDS_AT_A_GLANCE;
  const std::string& clip = isLong ? nameAnimLong : nameAnim;
  anim->Play(clip, true);
  crLeave.Stop();
  crLeave = StartRoutine(CRLeave(anim->LengthOf(clip)));
}

// Doesn't wait for a tween: if the player goes to another screen meanwhile, all tweens end.
Routine TextFlyPopup::CRLeave(double seconds) {
  co_await RealSeconds(seconds);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
