#include "menus/main/AreaMenuMain.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Layouts.h"
#include "engine/data/Resources.h"
#include "engine/ui/Layout.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/EventRemoteConfigManager.h"
#include "liveops/eDynamicEventType.h"
#include "menus/main/AreaMenuMain_IconPanel.h"
#include "menus/main/QuickPlayButton.h"
#include "menus/popups/TextFlyPopup.h"
#include "menus/widgets/ButtonMainBase.h"
#include "online/transport/TimeOnline.h"
#include "player/GameData.h"

static constexpr const char* BUTTONS = "UI/HomeButtons/";

// Each file of the folder is a button. One with a slip is named in the log, and left out.
void AreaMenuMain::MakeButtons() {
  for (const std::string& name : Resources::Names(BUTTONS, ".xml")) Guarded(name.c_str(), [&] { AddButton(Layouts::Load(name)); });
}

void AreaMenuMain::AddButton(const Object* layout) {
  const auto* made = layout ? layout->Get<ButtonMainBase>() : nullptr;
  if (!made) throw std::runtime_error("this is no home button");
  Object* column = (made->isLeft ? LeftPanel : RightPanel)->content->object;
  auto* button = Instantiate(layout, made->place == eHomePlace::Side ? column : middlePlace.Get())->Get<ButtonMainBase>();
  button->SetActive(false);
  buttons.push_back(button);
}

ButtonMainBase* AreaMenuMain::GetButton(eButtonMainType type) const {
  for (const Ref<ButtonMainBase>& button : buttons)
    if (button && button->type == type) return button;
  return nullptr;
}

// ---- One button

void AreaMenuMain::UpdateButton(ButtonMainBase* button) {
  button->HasShowLock = false;
  bool shown = button->CanShow();
  if (!shown && CheckShowLockIcon(button->eventType())) {
    button->UpdateUIForShowLock();
    button->HasShowLock = true;
    button->SetActive(true);               // its clips play
    shown = button->CheckShowLockByDLC();  // else it comes with its pictures
  }
  button->SetActive(shown);
  if (shown && !button->HasShowLock) button->UpdateUI();
  button->SetButtonStatus(shown);
  isUpdateButtonPanels = true;
}

// One level a day is enough to get there. After a season the next one begins at once.
static bool LastsLongEnough(const BaseDynamicEvent& event, int missingLevels) {
  return event.EventType() == eDynamicEventType::MissionPass ||
         event.GetRemainTime() >= missingLevels * TimeOnline::allSecondsInADay;
}

bool AreaMenuMain::CheckShowLockIcon(eDynamicEventType type) {
  if (type == eDynamicEventType::None || !DeviceInfo::Online()) return false;
  EventGate gate = EventRemoteConfigManager::I->GateOf(type);
  BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  int next = GameData::I->MaxLevelPlayed(), missing = gate.unlock - 1 - next;
  return event && event->IsEventActive() && gate.notify >= 0 && !event->CheckUnlockCondition() && next >= gate.notify - 1 &&
         LastsLongEnough(*event, missing);
}

void AreaMenuMain::OnAvailableChanged(eDynamicEventType type, bool) {
  for (const Ref<ButtonMainBase>& button : buttons)
    if (button && button->eventType() == type) UpdateButton(button);
}

void AreaMenuMain::OnUpdateButton(eButtonMainType type) {
  for (const Ref<ButtonMainBase>& button : buttons)
    if (button && button->type == type) UpdateButton(button);
}

// ---- All of them

void AreaMenuMain::UpdateIcons() {
  if (!IsShowing()) return;
  for (const Ref<ButtonMainBase>& button : buttons) {
    if (!button) continue;
    Guarded(button->object->name.c_str(), [&] { UpdateButton(button); });
  }
  UpdateAllButtonsVisible();
  ButtonQuickPlay->UpdateStreakUI();
  for (const Ref<AreaMenuMain_IconPanel>& panel : {LeftPanel, RightPanel}) panel->MoveToNearestIcon();
  for (const Ref<ButtonMainBase>& button : buttons)
    if (auto* taker = button ? dynamic_cast<IButtonMainFlyItem*>(button.Get()) : nullptr; taker && button->ActiveInTree())
      Guarded("items on their way into a button", [&] { taker->UpdateUIFlyItem(); });
  if (!DeviceInfo::Online() && !hasToldOffline && !tellingOffline.Running()) tellingOffline = StartRoutine(CRTellOffline());
}

void AreaMenuMain::UpdateAllButtonsVisible() {
  if (!std::exchange(isUpdateButtonPanels, false) && LeftPanel->IsFitted()) return;
  UpdateSide(true);
  UpdateSide(false);
  for (const Ref<AreaMenuMain_IconPanel>& panel : {LeftPanel, RightPanel}) panel->UpdateUI();  // a button may have changed sides
  std::vector<ButtonMainBase*> middle = SortShown(eHomePlace::Middle, true);
  for (size_t i = 0; i < middle.size(); i++) middle[i]->SetActive(i == 0);
}

// Without a network only the chests stay.
static bool NeedsNetwork(const ButtonMainBase* button) {
  return button->type != eButtonMainType::LevelChest && button->type != eButtonMainType::StarChest;
}

// Why the home is emptier than before. After all that greets: it would lie over a lesson's words.
Routine AreaMenuMain::CRTellOffline() {
  co_await NextFrame();  // they are about to begin
  co_await Until([this] { return !IsShowingPopups() && !InWaitShowNextPopup(); });
  auto isMissing = [](const Ref<ButtonMainBase>& button) { return button && button->ButtonStatus() && NeedsNetwork(button); };
  if (DeviceInfo::Online() || std::ranges::none_of(buttons, isMissing)) co_return;
  hasToldOffline = true;
  TextFlyPopup::Show({.term = "EventsNeedInternet_Name"});
}

std::vector<ButtonMainBase*> AreaMenuMain::SortShown(eHomePlace place, bool isLeft) {
  bool online = DeviceInfo::Online();
  std::vector<ButtonMainBase*> shown;
  for (const Ref<ButtonMainBase>& button : buttons) {
    if (!button || button->place != place || (place == eHomePlace::Side && button->isLeft != isLeft)) continue;
    if (button->ButtonStatus() && (online || !NeedsNetwork(button))) shown.push_back(button);
    else button->SetActive(false);
  }
  std::ranges::stable_sort(shown, {}, &ButtonMainBase::GetButtonPriority);
  return shown;
}

// What one column has no room for stands in the other one.
static void Share(std::vector<ButtonMainBase*>& full, std::vector<ButtonMainBase*>& free, int most) {
  for (; int(full.size()) > most && int(free.size()) < most; full.pop_back()) free.push_back(full.back());
}

// Of more than fit into a folded column the urgent ones stay in sight. Above and below the fold the usual order holds.
static void KeepUrgentInSight(std::vector<ButtonMainBase*>& shown, int rows) {
  auto fold = shown.begin() + rows;
  std::ranges::stable_partition(shown, &ButtonMainBase::IsUrgent);
  std::ranges::stable_sort(shown.begin(), fold, {}, &ButtonMainBase::GetButtonPriority);
  std::ranges::stable_sort(fold, shown.end(), {}, &ButtonMainBase::GetButtonPriority);
}

void AreaMenuMain::UpdateSide(bool isLeft) {
  AreaMenuMain_IconPanel& panel = isLeft ? *LeftPanel : *RightPanel;
  std::vector<ButtonMainBase*> shown = SortShown(eHomePlace::Side, isLeft), others = SortShown(eHomePlace::Side, !isLeft);
  Share(shown, others, panel.MostRows());
  Share(others, shown, panel.MostRows());
  if (int(shown.size()) > panel.MostRows()) KeepUrgentInSight(shown, panel.Rows());
  for (size_t i = 0; i < shown.size(); i++) {
    if (shown[i]->object->Parent() != panel.content->object) shown[i]->object->SetParent(panel.content->object, false);
    shown[i]->object->SetSiblingIndex(int(i));
    shown[i]->SetActive(int(i) < maxVisibleIconAmount);
  }
}
