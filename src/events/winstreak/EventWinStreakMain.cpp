#include "events/winstreak/EventWinStreakMain.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Label.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "events/winstreak/EventWinStreakPopup.h"
#include "framework/ui/BaseMenu.h"
#include "menus/widgets/TimeBoardItem.h"

FIELDS_OF(EventWinStreakMain, textLevelName)
eDynamicEventType EventWinStreakMain::eventType() const { return EventWinStreakManager::TYPE; }

int EventWinStreakMain::Score() const { return EventWinStreakManager::I->score(); }

void EventWinStreakMain::ShowProgress(bool withGained, bool tweened) {
  int seen = Score() - Gained(), to = withGained ? Score() : seen;
  Tweens::Kill(textLevelName.Get());
  if (tweened)
    Tweens::Value(&*textLevelName, seen, to, 0.2f, [text = textLevelName](int wins) { text->SetText(std::to_string(wins)); });
  else textLevelName->SetText(std::to_string(to));
}

void EventWinStreakMain::OnButtonClicked() {
  ScoreMain::OnButtonClicked();
  BaseMenu::Show(HasShowReach() ? "Popup/EventWinStreakLockPopup" : EventWinStreakPopup::identifier);
}

void EventWinStreakMain::UpdateUI() {
  ScoreMain::UpdateUI();
  EventWinStreakManager::I->ShowTimeOn(*timeBoard);
}

void EventWinStreakMain::UpdateUIForShowLock() {
  ScoreMain::UpdateUIForShowLock();
  textLevelName->SetText("0");
}
