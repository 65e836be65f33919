// HomeButtons.cpp: decides which buttons are shown, and in which order they stand in the two columns.
#include "menus/home/HomeButtons.h"

#include "engine/core/DeviceInfo.h"
#include "engine/data/Resources.h"
#include "engine/layouts/Layouts.h"
#include "engine/ui/Layout.h"
#include "liveops/BaseDynamicEvent.h"
#include "liveops/calendar/EventRemoteConfigManager.h"
#include "liveops/calendar/eDynamicEventType.h"
#include "menus/eventbase/ButtonMainBase.h"
#include "menus/home/AreaMenuMain_IconPanel.h"
#include "player/GameData.h"
#include "services/server/TimeOnline.h"

// If one button can't be made, the log names it, and the others come all the same.
void HomeButtons::MakeAll(const Places& where) {
  places = where;
  constexpr const char* FOLDER = "UI/HomeButtons/";
  for (const std::string& name : Resources::Names(FOLDER, ".xml")) Guarded(name.c_str(), [&] { Add(Layouts::Load(name)); });
}

void HomeButtons::Add(const Object* layout) {
  const auto* original = layout ? layout->Get<ButtonMainBase>() : nullptr;
  if (!original) throw std::runtime_error("this is no home button");
  Object* column = (original->isLeft ? places.left : places.right)->content->object;
  Object* parent = original->place == eHomePlace::Side ? column : places.middle.Get();
  auto* button = Instantiate(layout, parent)->Get<ButtonMainBase>();
  button->SetActive(false);
  buttons.push_back(button);
}

std::vector<ButtonMainBase*> HomeButtons::All() const {
  std::vector<ButtonMainBase*> all;
  for (const Ref<ButtonMainBase>& button : buttons)
    if (button) all.push_back(button);
  return all;
}

ButtonMainBase* HomeButtons::Find(eButtonMainType type) const {
  for (const Ref<ButtonMainBase>& button : buttons)
    if (button && button->type == type) return button;
  return nullptr;
}

// ---- One button

void HomeButtons::Update(ButtonMainBase* button) {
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
  return hasNextSeason || event.GetRemainTime() >= missingLevels * DateTime::SECONDS_PER_DAY;
}

bool HomeButtons::CheckShowLockIcon(eDynamicEventType type) {
  if (type == eDynamicEventType::None || !DeviceInfo::Online()) return false;
  const BaseDynamicEvent* event = BaseDynamicEvent::Find(type);
  if (!event || !event->IsEventActive() || event->CheckUnlockCondition()) return false;
  const EventGate gate = EventRemoteConfigManager::I->GateOf(type);
  const int nextLevel = GameData::I->MaxLevelPlayed() + 1;
  const bool isNear = gate.notify >= 0 && nextLevel >= gate.notify;
  return isNear && LastsLongEnough(*event, gate.unlock - nextLevel);
}

void HomeButtons::Update(eDynamicEventType event) {
  for (ButtonMainBase* button : All())
    if (button->eventType() == event) Update(button);
}

void HomeButtons::Update(eButtonMainType type) {
  for (ButtonMainBase* button : All())
    if (button->type == type) Update(button);
}

// An error in one button doesn't keep the others from being updated.
void HomeButtons::UpdateAll() {
  for (ButtonMainBase* button : All()) Guarded(button->object->name.c_str(), [&] { Update(button); });
  UpdateAllButtonsVisible();
  places.left->MoveToNearestIcon();
  places.right->MoveToNearestIcon();
  for (ButtonMainBase* button : All()) {
    auto* target = dynamic_cast<IButtonMainFlyItem*>(button);
    if (target && button->ActiveInTree()) Guarded("items on their way into a button", [&] { target->UpdateUIFlyItem(); });
  }
}

// ---- Without a network

// Only the buttons of the two chests are shown then.
static bool NeedsNetwork(const ButtonMainBase* button) {
  return button->type != eButtonMainType::LevelChest && button->type != eButtonMainType::StarChest;
}

bool HomeButtons::IsAnyOutOfReach() const {
  auto isMissing = [](const ButtonMainBase* button) { return button->ButtonStatus() && NeedsNetwork(button); };
  return !DeviceInfo::Online() && std::ranges::any_of(All(), isMissing);
}

// ---- The columns

void HomeButtons::UpdateAllButtonsVisible() {
  const bool isUpToDate = !isUpdateButtonPanels && places.left->IsFitted();
  if (isUpToDate) return;
  isUpdateButtonPanels = false;
  Arrange();
}

// Buttons for which the full column has no room move to the other one, as long as that has room.
static void MoveSurplus(std::vector<ButtonMainBase*>& full, std::vector<ButtonMainBase*>& other, int mostRows) {
  while (int(full.size()) > mostRows && int(other.size()) < mostRows) {
    other.push_back(full.back());
    full.pop_back();
  }
}

void HomeButtons::Arrange() {
  const bool isOnline = DeviceInfo::Online();
  std::vector<ButtonMainBase*> left, right, middle;
  for (ButtonMainBase* button : All()) {
    const bool isShown = button->ButtonStatus() && (isOnline || !NeedsNetwork(button));
    if (!isShown) button->SetActive(false);
    else if (button->place == eHomePlace::Middle) middle.push_back(button);
    else if (button->isLeft) left.push_back(button);
    else right.push_back(button);
  }
  for (auto* group : {&left, &right, &middle}) std::ranges::stable_sort(*group, {}, &ButtonMainBase::GetButtonPriority);

  const int mostRows = places.left->RowsThatFit();  // Both columns are equally high.
  MoveSurplus(left, right, mostRows);
  MoveSurplus(right, left, mostRows);
  Fill(*places.left, std::move(left));
  Fill(*places.right, std::move(right));
  places.left->UpdateUI();
  places.right->UpdateUI();
  for (size_t i = 0; i < middle.size(); i++) middle[i]->SetActive(i == 0);  // There is room for one.
}

// A folded column shows only its first rows. Urgent buttons move there; above and below the fold the usual order holds.
static void KeepUrgentInSight(std::vector<ButtonMainBase*>& shown, int visibleRows) {
  const auto fold = shown.begin() + visibleRows;
  std::ranges::stable_partition(shown, &ButtonMainBase::IsUrgent);
  std::ranges::stable_sort(shown.begin(), fold, {}, &ButtonMainBase::GetButtonPriority);
  std::ranges::stable_sort(fold, shown.end(), {}, &ButtonMainBase::GetButtonPriority);
}

// A button may come from the other column.
void HomeButtons::Fill(const AreaMenuMain_IconPanel& column, std::vector<ButtonMainBase*> shown) {
  const bool isFolded = int(shown.size()) > column.RowsThatFit();
  if (isFolded) KeepUrgentInSight(shown, column.RowsWhenFolded());
  Object* parent = column.content->object;
  for (size_t i = 0; i < shown.size(); i++) {
    Object* button = shown[i]->object;
    if (button->Parent() != parent) button->SetParent(parent, eKeep::LocalPlace);
    button->SetSiblingIndex(int(i));
    shown[i]->SetActive(int(i) < places.maxVisibleIconAmount);
  }
}
