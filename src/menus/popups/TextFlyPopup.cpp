#include "menus/popups/TextFlyPopup.h"

#include <algorithm>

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
  BaseMenu::Show(identifier, initParams, {.isShowBlackUI = false});
}

// The player may open or close a popup, or begin a level, while a long line still floats.
void TextFlyPopup::Update() { anim->object->Parent()->SetAnchoredPosition({0, FreeHeight()}); }

// Things that fly over the screen for a moment don't count: the line stays in its place while coins fly.
static bool IsPopupOpen() {
  return std::ranges::any_of(CanvasManager::GetAllOpenedUI(), [](const BaseUIMenu* menu) {
    return menu->UILayer == eUILayer::Popup && !dynamic_cast<const IOverlay*>(menu);
  });
}

// Where the line covers nothing that the player can use, above the screen's lower edge.
float TextFlyPopup::FreeHeight() {
  constexpr float ON_TABS = 106, ABOVE_TABS = 262, ABOVE_PLAY_BUTTON = 480;
  // A popup may reach down to the tabs, and they can't be used meanwhile. In a level there are none, and the gun stands above.
  const bool areTabsUsed = !IsPopupOpen() && dynamic_cast<MainMenu*>(CanvasManager::GetCurrentMenuByLayer(eUILayer::Menu));
  if (!areTabsUsed) return ON_TABS;
  return MainMenu::IsHomeInFront() ? ABOVE_PLAY_BUTTON : ABOVE_TABS;
}

void TextFlyPopup::Init(const MenuParams& initParams) {
  std::string text = initParams.Get<std::string>(0);
  if (text.empty()) text = "Text is empty !!!";
  textContent->SetText(GlobalTexts::GetTranslation(text, initParams.Get<bool>(1)));
  constexpr int MOST_WORDS_AT_A_GLANCE = 4;
  const bool isLong = ReadingTime::Words(textContent->Shown()) > MOST_WORDS_AT_A_GLANCE;
  const std::string& clip = isLong ? nameAnimLong : nameAnim;
  Update();
  anim->Play(clip, true);
  crLeave.Stop();
  crLeave = StartRoutine(CRLeave(anim->LengthOf(clip)));
}

// Doesn't wait for a tween: if the player goes to another screen meanwhile, all tweens end.
Routine TextFlyPopup::CRLeave(double seconds) {
  co_await RealSeconds(seconds);
  BaseMenu::Hide(identifier, {.isPlaySound = false});
}
