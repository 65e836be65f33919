/*
 * Holds one switch and one background object for all popups. While the switch is on, opening a
 * popup hides the one below it, and closing it shows that one again; the background goes when the
 * last popup has closed.
 */
#include "framework/menus/OnlyTopPopup.h"

#include "engine/animation/Animator.h"
#include "framework/menus/BaseUIMenu.h"

static bool sOnlyShowTopPopup = false;
static Ref<Object> sPopupBG;

static void PlayOnBackground(const char* state) {
  Animator* animator = sPopupBG ? sPopupBG->Get<Animator>() : nullptr;
  if (animator) animator->Play(state);
}

void OnlyTopPopup::SwitchOn(bool isOn) { sOnlyShowTopPopup = isOn; }
void OnlyTopPopup::SetBackground(Object* object) { sPopupBG = object; }

void OnlyTopPopup::OnOpened(BaseUIMenu* below) {
  if (!sOnlyShowTopPopup) return;
  // Only a first popup brings the background in; later ones leave it as it is.
  if (below) return below->SetActive(false);
  if (sPopupBG) sPopupBG->SetActive(true);
  PlayOnBackground("BackgroundScale");
}

void OnlyTopPopup::OnTopCloses(BaseUIMenu* below) {
  if (sOnlyShowTopPopup && below) below->ShowWithoutInit();
}

void OnlyTopPopup::OnAllClosed() {
  if (sOnlyShowTopPopup && sPopupBG) sPopupBG->SetActive(false);
}

void OnlyTopPopup::OnTopBeginsToHide(BaseUIMenu* below) {
  OnTopCloses(below);
  if (!below) PlayOnBackground("BackgroundHide");
}
