/*
 * Acts as a player who looks for something to tap. Bed::WhyNotTap decides throughout: an empty
 * answer means that a tap would get through. Tap asks it frame after frame and lets LookFor unfold
 * a column at home that hides the button, until the way is free or the patience ends. CanTouch
 * answers for an object or a whole menu without changing anything, and WhatIsThere describes the
 * screen in words.
 */
#include "support/Touching.h"

#include <algorithm>
#include <set>

#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "framework/menus/BaseMenu.h"
#include "framework/menus/CanvasManager.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/greeting/HomeGreeting.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/AreaMenuMain_IconPanel.h"
#include "menus/popups/LoadingMenu.h"
#include "support/Bed.h"

static constexpr double PATIENCE = 5;  // Seconds that a player waits for something to tap.

bool Touching::CanTouch(Object* object) {
  auto* menu = object->Get<BaseUIMenu>();
  // An object outside a canvas, or one that takes no clicks, counts as touchable, since there is
  // no tap that could be blocked.
  if (!menu) return !Canvas::Of(object) || !Pointer::FindTaker<IPointerClick>(object) || Bed::WhyNotTap(object).empty();
  // While the loading menu shows, it is the only menu that can be touched.
  if (menu->IsClosing() || (LoadingMenu::IsShowing() && menu->UIIdentifier != LoadingMenu::identifier)) return false;
  Bed::Look look;
  std::vector<Pressable*> buttons = object->GetAllInChildren<Pressable>();
  return buttons.empty() || std::ranges::any_of(buttons, [](Pressable* button) { return Bed::WhyNotTap(button->object).empty(); });
}

void Touching::LookFor(const Object* object) {
  static double lastLook = -1;
  const AreaMenuMain* home = AreaMenuMain::I;
  // The object may be a part inside the button, so climb to the button itself; its place among its
  // siblings is needed below.
  const Object* button = object;
  while (button && !button->Get<ButtonMainBase>()) button = button->Parent();
  // Unfolds at most once a second, and not while a greeting or a popup has the screen.
  if (!button || !home || home->greeting->IsRunning() || CanvasManager::IsPopupShown() || Clock::RealTime() < lastLook + 1) return;
  if (Bed::WhyNotTap(object).empty()) return;
  lastLook = Clock::RealTime();
  for (const Ref<AreaMenuMain_IconPanel>& panel : {home->LeftPanel, home->RightPanel})
    if (panel->State() != AreaMenuMain_IconPanel::EState::DISABLE && panel->content->object == button->Parent())
      panel->ForceExpandScroll(button->SiblingIndex());
}

void Touching::Tap(const std::string& path) {
  // At most 5 * 60 = 300 tries, with a frame after each that fails. When they are used up the tap
  // is made nevertheless, and Bed::Tap has to deal with it.
  for (int frames = int(PATIENCE * 60); frames-- > 0; Bed::Frames()) {
    Bed::Look look;
    Object* object = Bed::Find(path);
    if (object && Bed::WhyNotTap(object).empty()) break;
    LookFor(object);
  }
  Bed::Tap(path);
}

static const BaseUIMenu* MenuOf(const Object* object) {
  for (; object; object = object->Parent())
    if (auto* menu = object->Get<BaseUIMenu>()) return menu;
  return nullptr;
}

std::string Touching::WhatIsThere() {
  std::string text = "open:", buttons;
  for (BaseUIMenu* menu : CanvasManager::GetAllOpenedUI()) text += " " + menu->UIIdentifier;
  std::set<std::string> named;
  Bed::Look look;
  for (Pressable* button : FindAll<Pressable>()) {
    if (!Bed::WhyNotTap(button->object).empty()) continue;
    const BaseUIMenu* menu = MenuOf(button->object);
    std::string words = Bed::WordsOn(button->object), path = menu ? menu->object->name + "/" : "";
    path = Text::Replace(path + (words.empty() ? button->object->name : words), "(Clone)", "");
    // Buttons with the same menu and words are listed once.
    if (named.insert(path).second) buttons += (buttons.empty() ? " " : ", ") + path;
  }
  return text + "\n  to tap:" + (buttons.empty() ? " nothing" : buttons);
}
