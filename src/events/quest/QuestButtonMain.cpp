// QuestButtonMain.cpp: the button and the tag of the quests.
#include "events/quest/QuestButtonMain.h"

#include "engine/ui/Graphic.h"
#include "events/quest/QuestManager.h"
#include "events/quest/QuestPopup.h"
#include "framework/menus/BaseMenu.h"
#include "menus/eventbase/TimeBoardItem.h"
#include "startup/GameManager.h"

// Leads from the home and from the popups of levels to the quests. Both classes take their
// pictures from QuestManager and open nothing without a network. The button also remembers the
// count that it showed last, so that it can tell how many balls are new.
FIELDS_OF(QuestButtonMain, icon, item)
FIELDS_OF(HashTagsEventQuest, icon)
eDynamicEventType QuestButtonMain::eventType() const { return QuestManager::TYPE; }
eDynamicEventType HashTagsEventQuest::eventType() const { return QuestManager::TYPE; }

void QuestButtonMain::Awake() {
  EventMain::Awake();
  // Balls that were gathered before the button existed thus don't count as new.
  OnShown();
}

// With 12 balls shown last and 20 now, 8 are new. A claim takes balls away, so this can fall below
// zero until OnShown is called again.
int QuestButtonMain::Gained() const { return QuestManager::I->CollectAmount() - lastScore; }
void QuestButtonMain::OnShown() { lastScore = QuestManager::I->CollectAmount(); }

void QuestButtonMain::UpdateUI() {
  const QuestManager& quest = *QuestManager::I;
  icon->SetSprite(quest.questConfig->GetEmblem(quest.CurrentQuest()));
  item->SetSprite(quest.GetQuestSprite());
  EventMain::UpdateUI();
  quest.ShowTimeOn(*timeBoard);
}

// If the present quest is done, its chest opens first.
void QuestButtonMain::OnButtonClicked() {
  ButtonMainBase::OnButtonClicked();
  if (!GameManager::CheckNetwork()) return;
  constexpr bool ALL_QUESTS = true;
  if (QuestManager::I->HasReward()) QuestPopup::ShowReward();
  else BaseMenu::Show(QuestPopup::identifier, {ALL_QUESTS});
}

void HashTagsEventQuest::UpdateUI() {
  const QuestManager& quest = *QuestManager::I;
  icon->SetSprite(quest.questConfig->GetEmblem(quest.CurrentQuest()));
  HashTagsBase::UpdateUI();
}
void HashTagsEventQuest::Open() {
  // The parameter asks for the view of all quests.
  if (GameManager::CheckNetwork()) BaseMenu::Show(QuestPopup::identifier, {true});
}
