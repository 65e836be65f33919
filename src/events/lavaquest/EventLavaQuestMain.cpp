// EventLavaQuestMain.cpp: the button and the tag of the lava quest, and the time that both show.
#include "events/lavaquest/EventLavaQuestMain.h"

#include "engine/core/DeviceInfo.h"
#include "events/lavaquest/EventLavaQuestManager.h"
#include "events/lavaquest/EventLavaQuestMenu.h"
#include "events/lavaquest/EventLavaQuestPopups.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "startup/GameManager.h"

// Leads to the quest from a button on the home and from a tag, which share ShowTime and OpenQuest
// and so agree on the time and the target. The tag redraws itself when the manager reports a
// change, while the manager's Tell asks the home to update the button.
FIELDS_OF(EventLavaQuestMain)
FIELDS_OF(HashTagsEventLavaQuest)
eDynamicEventType EventLavaQuestMain::eventType() const { return EventLavaQuestManager::TYPE; }
eDynamicEventType HashTagsEventLavaQuest::eventType() const { return EventLavaQuestManager::TYPE; }

static void ShowTime(TimeBoardItem& board) {
  if (Quest().IsRunning()) board.SetTimeOnline(Quest().RunEnd());
  else if (Quest().isHaveReward() || Quest().saveData.isWaitNextChallenge || Quest().IsNextRunTooLate()) board.SetFinished();
  else board.SetStart();
}

static void OpenQuest() {
  if (!GameManager::CheckNetwork()) return;
  // A run or news opens the quest's own menu, anything else the invitation.
  if (Quest().IsRunning() || Quest().HasNews()) EventLavaQuestMenu::Open();
  else BaseMenu::Show(EventLavaQuestInfoPopup::identifier);
}

void EventLavaQuestMain::UpdateUI() {
  ButtonMainBase::UpdateUI();
  ShowTime(*timeBoard);
}

void EventLavaQuestMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (!CheckPictures()) return;
  if (HasShowReach()) BaseMenu::Show("Popup/EventSpaceQuestLockPopup");
  else OpenQuest();
}

void HashTagsEventLavaQuest::OnEnable() { Listen(EventLavaQuestManager::OnUpdateLavaQuest, &HashTagsEventLavaQuest::UpdateUI); }
void HashTagsEventLavaQuest::UpdateUI() {
  HashTagsBase::UpdateUI();
  ShowTime(*timeBoard);
}
// Without a network no win counts for the quest.
bool HashTagsEventLavaQuest::CanShow() const { return HashTagsBase::CanShow() && DeviceInfo::Online(); }
void HashTagsEventLavaQuest::Open() { OpenQuest(); }
