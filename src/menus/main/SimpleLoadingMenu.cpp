/*
 * Lets ServerWait decide in each Update whether the button for leaving is active, and animates the
 * loading text.
 */
#include "menus/main/SimpleLoadingMenu.h"

#include "engine/ui/Label.h"
#include "online/accounts/ServerWait.h"

FIELDS_OF(SimpleLoadingMenu, ButtonLeave)
METHODS_OF(SimpleLoadingMenu, HandleSafeChoice)
FIELDS_OF(RunLoadingText, loadingText, waitStepLoadText)

void SimpleLoadingMenu::Update() {
  ServerWait::LeaveUnasked();
  ButtonLeave->SetActive(ServerWait::CanLeave());
}
void SimpleLoadingMenu::HandleSafeChoice() { ServerWait::Leave(); }

// The bare word stands for one step at the start. The loop has no end of its own: OnDisable stops
// it.
Routine RunLoadingText::CRRun() {
  std::string text = Terms::Get("Loading_Name");
  loadingText->SetText(text);
  co_await RealSeconds(double(waitStepLoadText));
  while (true) {
    for (const char* dots : {".", "..", "..."}) {
      loadingText->SetText(text + dots);
      co_await RealSeconds(double(waitStepLoadText));
    }
  }
}
