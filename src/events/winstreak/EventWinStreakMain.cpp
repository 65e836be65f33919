// EventWinStreakMain.cpp: the button of the win streak ladder.
#include "events/winstreak/EventWinStreakMain.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "events/winstreak/EventWinStreakManager.h"
#include "events/winstreak/EventWinStreakPopup.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"

FIELDS_OF(EventWinStreakMain, textLevelName)
eDynamicEventType EventWinStreakMain::eventType() const { return EventWinStreakManager::TYPE; }

int EventWinStreakMain::Score() const { return EventWinStreakManager::I->score(); }

// With a score of 7 of which 2 are newly gained, Missing shows 5, Landing counts from 5 up to 7,
// and any other value shows 7 at once.
void EventWinStreakMain::ShowProgress(eGain gain) {
  const int seenWins = Score() - Gained(), shownWins = gain == eGain::Missing ? seenWins : Score();
  // A count still running would overwrite the text set below. It is found by the label, to which
  // the tween is bound.
  Tweens::Kill(textLevelName.Get());
  if (gain != eGain::Landing) return textLevelName->SetText(std::to_string(shownWins));
  constexpr float SECONDS = 0.2f;
  Tweens::Value(&*textLevelName, seenWins, shownWins, SECONDS,
                [text = textLevelName](int wins) { text->SetText(std::to_string(wins)); });
}

void EventWinStreakMain::OnButtonClicked() {
  ScoreMain::OnButtonClicked();
  // While HasShowReach holds, the tap explains the lock instead of opening the ladder.
  BaseMenu::Show(HasShowReach() ? "Popup/EventWinStreakLockPopup" : EventWinStreakPopup::identifier);
}

void EventWinStreakMain::UpdateUI() {
  ScoreMain::UpdateUI();
  EventWinStreakManager::I->ShowTimeOn(*timeBoard);
}

void EventWinStreakMain::UpdateUIForShowLock() {
  ScoreMain::UpdateUIForShowLock();
  // Replaces whatever number the base update has left.
  textLevelName->SetText("0");
}
