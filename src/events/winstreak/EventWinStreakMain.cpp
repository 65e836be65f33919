#include "events/winstreak/EventWinStreakMain.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Label.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "events/winstreak/EventWinStreakPopup.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(EventWinStreakMain, textLevelName)

void EventWinStreakMain::Awake() {
  EventMain::Awake();
  OnShown();
}

int EventWinStreakMain::Gained() const { return EventWinStreakManager::I->score() - preScore; }
void EventWinStreakMain::OnShown() { preScore = EventWinStreakManager::I->score(); }

void EventWinStreakMain::ShowProgress(bool withGained, bool tweened) {
  int to = withGained ? EventWinStreakManager::I->score() : preScore;
  Tweens::Kill(textLevelName.Get());
  if (tweened) Tweens::Value(&*textLevelName, preScore, to, 0.2f, [text = textLevelName](int wins) { text->SetText(std::to_string(wins)); });
  else textLevelName->SetText(std::to_string(to));
}

void EventWinStreakMain::OnButtonClicked() {
  EventMain::OnButtonClicked();
  BaseMenu::Show(HasShowReach() ? "Popup/EventWinStreakLockPopup" : EventWinStreakPopup::identifier);
}

void EventWinStreakMain::UpdateUI() {
  EventMain::UpdateUI();
  EventWinStreakManager::I->ShowTimeOn(*timeBoard);
}

void EventWinStreakMain::UpdateUIForShowLock() {
  EventMain::UpdateUIForShowLock();
  textLevelName->SetText("0");
}
