// AreaMenuMain.Icons.cpp: the buttons of events and offers. The home makes all of them once, then keeps deciding which are
// shown, and shares them out between the two columns.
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

// Each file of this folder is a button. If one can't be made, the log names it, and the others come all the same.
void AreaMenuMain::MakeButtons() {
  constexpr const char* FOLDER = "UI/HomeButtons/";
  for (const std::string& name : Resources::Names(FOLDER, ".xml")) Guarded(name.c_str(), [&] { AddButton(Layouts::Load(name)); });
}

void AreaMenuMain::AddButton(const Object* layout) {
  const auto* original = layout ? layout->Get<ButtonMainBase>() : nullptr;
  if (!original) throw std::runtime_error("this is no home button");
  Object* column = (original->isLeft ? LeftPanel : RightPanel)->content->object;
  Object* parent = original->place == eHomePlace::Side ? column : middlePlace.Get();
  auto* button = Instantiate(layout, parent)->Get<ButtonMainBase>();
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
  bool isShown = button->CanShow();
  const bool isAnnounced = !isShown && CheckShowLockIcon(button->eventType());
  if (isAnnounced) {
    button->UpdateUIForShowLock();
    button->HasShowLock = true;
    button->SetActive(true);  // Its clips only play while it is active.
    // If its pictures are missing, they are loaded now, and the button comes with them.
    isShown = button->CheckShowLockByDLC();
  }
  button->SetActive(isShown);
  if (isShown && !isAnnounced) button->UpdateUI();
  button->SetButtonStatus(isShown);
  isUpdateButtonPanels = true;
}

// Will a player who wins one level a day open the event before it ends? The next season of a pass follows at once, so that
// one does.
static bool LastsLongEnough(const BaseDynamicEvent& event, int missingLevels) {
  const bool hasNextSeason = event.EventType() == eDynamicEventType::MissionPass;
  return hasNextSeason || event.GetRemainTime() >= missingLevels * TimeOnline::allSecondsInADay;
}

bool AreaMenuMain::CheckShowLockIcon(eDynamicEventType type) {
  if (type == eDynamicEventType::None || !DeviceInfo::Online()) return false;
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  if (!event || !event->IsEventActive() || event->CheckUnlockCondition()) return false;
  const EventGate gate = EventRemoteConfigManager::I->GateOf(type);
  const int nextLevel = GameData::I->MaxLevelPlayed() + 1;
  const bool isNear = gate.notify >= 0 && nextLevel >= gate.notify;
  return isNear && LastsLongEnough(*event, gate.unlock - nextLevel);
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
  for (const Ref<ButtonMainBase>& button : buttons) {
    auto* target = dynamic_cast<IButtonMainFlyItem*>(button.Get());
    if (target && button->ActiveInTree()) Guarded("items on their way into a button", [&] { target->UpdateUIFlyItem(); });
  }
  if (!DeviceInfo::Online() && !hasToldOffline && !tellingOffline.Running()) tellingOffline = StartRoutine(CRTellOffline());
}

void AreaMenuMain::UpdateAllButtonsVisible() {
  const bool isUpToDate = !isUpdateButtonPanels && LeftPanel->IsFitted();
  if (isUpToDate) return;
  isUpdateButtonPanels = false;
  // A button may change sides, so both columns get their buttons before either is laid out.
  UpdateSide(true);
  UpdateSide(false);
  for (const Ref<AreaMenuMain_IconPanel>& panel : {LeftPanel, RightPanel}) panel->UpdateUI();

  const std::vector<ButtonMainBase*> middle = SortShown(eHomePlace::Middle, true);
  for (size_t i = 0; i < middle.size(); i++) middle[i]->SetActive(i == 0);  // There is room for one.
}

// Without a network only the buttons of the two chests are shown.
static bool NeedsNetwork(const ButtonMainBase* button) {
  return button->type != eButtonMainType::LevelChest && button->type != eButtonMainType::StarChest;
}

// Tells the player that buttons are missing because there is no network. This waits until the greeting has ended, since the
// text would lie over the words of a lesson.
Routine AreaMenuMain::CRTellOffline() {
  co_await NextFrame();  // The greeting may begin in this frame.
  co_await Until([this] { return !IsShowingPopups() && !InWaitShowNextPopup(); });
  auto isMissing = [](const Ref<ButtonMainBase>& button) { return button && button->ButtonStatus() && NeedsNetwork(button); };
  if (DeviceInfo::Online() || std::ranges::none_of(buttons, isMissing)) co_return;
  hasToldOffline = true;
  TextFlyPopup::Show({.term = "EventsNeedInternet_Name"});
}

// The buttons of one place that are to be shown now, in their order. Switches off the others. `isLeft` only matters for the
// columns.
std::vector<ButtonMainBase*> AreaMenuMain::SortShown(eHomePlace place, bool isLeft) {
  const bool isOnline = DeviceInfo::Online();
  std::vector<ButtonMainBase*> shown;
  for (const Ref<ButtonMainBase>& button : buttons) {
    if (!button || button->place != place) continue;
    const bool isInOtherColumn = place == eHomePlace::Side && button->isLeft != isLeft;
    if (isInOtherColumn) continue;
    if (button->ButtonStatus() && (isOnline || !NeedsNetwork(button))) shown.push_back(button);
    else button->SetActive(false);
  }
  std::ranges::stable_sort(shown, {}, &ButtonMainBase::GetButtonPriority);
  return shown;
}

// Buttons for which the full column has no room move to the other one, as long as that has room.
static void MoveSurplus(std::vector<ButtonMainBase*>& full, std::vector<ButtonMainBase*>& other, int mostRows) {
  while (int(full.size()) > mostRows && int(other.size()) < mostRows) {
    other.push_back(full.back());
    full.pop_back();
  }
}

// A folded column shows only its first rows. Urgent buttons move there; above and below the fold the usual order holds.
static void KeepUrgentInSight(std::vector<ButtonMainBase*>& shown, int visibleRows) {
  const auto fold = shown.begin() + visibleRows;
  std::ranges::stable_partition(shown, &ButtonMainBase::IsUrgent);
  std::ranges::stable_sort(shown.begin(), fold, {}, &ButtonMainBase::GetButtonPriority);
  std::ranges::stable_sort(fold, shown.end(), {}, &ButtonMainBase::GetButtonPriority);
}

void AreaMenuMain::UpdateSide(bool isLeft) {
  const AreaMenuMain_IconPanel& panel = isLeft ? *LeftPanel : *RightPanel;
  const int mostRows = panel.MostRows();
  std::vector<ButtonMainBase*> shown = SortShown(eHomePlace::Side, isLeft);
  std::vector<ButtonMainBase*> ofOtherSide = SortShown(eHomePlace::Side, !isLeft);
  MoveSurplus(shown, ofOtherSide, mostRows);
  MoveSurplus(ofOtherSide, shown, mostRows);
  const bool isFolded = int(shown.size()) > mostRows;
  if (isFolded) KeepUrgentInSight(shown, panel.Rows());

  Object* column = panel.content->object;
  for (size_t i = 0; i < shown.size(); i++) {
    Object* button = shown[i]->object;
    if (button->Parent() != column) button->SetParent(column, false);
    button->SetSiblingIndex(int(i));
    shown[i]->SetActive(int(i) < maxVisibleIconAmount);
  }
}
