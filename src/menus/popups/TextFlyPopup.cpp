/*
 * Shows a line of text and hides it after the length of its animation. Show reuses a popup that is
 * already open by calling its Init again, which restarts both the animation and the time until it
 * leaves.
 */
#include "menus/popups/TextFlyPopup.h"

#include "config/GlobalTexts.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "framework/util/ReadingTime.h"

FIELDS_OF(TextFlyPopup, anim, nameAnim, nameAnimLong, textContent)

void TextFlyPopup::Show(const Line& line) {
  const bool isTerm = !line.term.empty();
  // The second parameter tells Init whether the first one is a term to translate. If a line has
  // both, the term wins.
  const MenuParams initParams = {isTerm ? line.term : line.text, isTerm};
  if (BaseUIMenu* open = CanvasManager::IsSpecificUIShown(identifier)) return open->Init(initParams);
  BaseMenu::Show(identifier, initParams, {.isShowBlackUI = false});
}

void TextFlyPopup::Init(const MenuParams& initParams) {
  std::string text = initParams.Get<std::string>(0);
  if (text.empty()) text = "Text is empty !!!";
  textContent->SetText(GlobalTexts::GetTranslation(text, initParams.Get<bool>(1)));
  constexpr int MOST_WORDS_AT_A_GLANCE = 4;
  // Counts the words as shown, after translation: four words get the short clip, five the long
  // one.
  const bool isLong = ReadingTime::Words(textContent->Shown()) > MOST_WORDS_AT_A_GLANCE;
  const std::string& clip = isLong ? nameAnimLong : nameAnim;
  anim->Play(clip, true);
  // Otherwise the time of the previous line would run out first and hide the new line too early.
  crLeave.Stop();
  crLeave = StartRoutine(CRLeave(anim->LengthOf(clip)));
}

// Doesn't wait for a tween: if the player goes to another screen meanwhile, all tweens end.
Routine TextFlyPopup::CRLeave(double seconds) {
  co_await RealSeconds(seconds);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
