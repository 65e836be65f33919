// BuildButton.cpp: the button that leads to the town, and the badge on it.
#include "town/BuildButton.h"

#include "engine/input/Pointer.h"
#include "engine/layouts/Layouts.h"
#include "engine/ui/FetchPictures.h"
#include "engine/ui/Label.h"
#include "framework/ui/BaseButton.h"
#include "town/DecorationData.h"
#include "town/DecorationManager.h"
#include "town/TownPictures.h"

// Shows the present town's number and the count of items with an affordable next step on the home
// button, and renews both when hammers change or the next town begins. A tap enters the town, then
// asks whether a celebration can begin. The other two components follow the same state: one
// switches an object or component with the town's mode, the other sets the glow and its number.
FIELDS_OF(BuildButton, textTown, textAmount, buildIcon, baseButton)
FIELDS_OF(DecorationTrigger, isDisableObject, Optional(disableComponent), isRevert)
FIELDS_OF(DecorationNotifyItem, Optional(canDecorationAmountText))

// ---- BuildButton

// Begins to unpack the town's pictures when the finger touches the button, since the tap itself ends a moment later.
struct TownAhead : Component, IPointerDown {
  FIELDS(TownAhead)
  void OnPointerDown(PointerEvent&) override {
    const DecorationConfigItem& town = DecorationConfigs::I->ItemAt(DecorationData::I->DecoIndex());
    if (TownPictures::AreHere(town)) FetchPictures(Layouts::Load(town.path));
  }
};
FIELDS_OF(TownAhead)

void BuildButton::Awake() {
  baseButton->object->Add<TownAhead>();
  baseButton->AddListener(Do(this, [] {
    DecorationManager::I->SetEditMode();
    DecorationManager::I->CheckComplete();
  }));
  DecorationData::EventHammerChanged.Add(this, &BuildButton::UpdateText);
  DecorationManager::EventNextDeco.Add(this, &BuildButton::UpdateText);
  UpdateText();
}
void BuildButton::UpdateText() {
  textTown->SetTerm("Town_Name", {{"Number", std::to_string(DecorationData::I->DecoIndex() + 1)}});
  int amount = DecorationData::I->GetAmountItemsCanUpgrade();
  textAmount->SetText(std::to_string(amount));
  // The label's parent is switched, so at 0 the whole badge goes, not just the number.
  textAmount->object->Parent()->SetActive(amount > 0);
}

// ---- DecorationTrigger

void DecorationTrigger::Awake() {
  DecorationManager::EventDecoModeChanged.Add(this, &DecorationTrigger::OnModeChanged);
  // The event only tells of later changes, so the present mode is applied here once.
  OnModeChanged(!DecorationManager::IsDecoEditMode());
}
void DecorationTrigger::OnModeChanged(bool isNormal) {
  // In the town isNormal is false: without isRevert that gives off, with it on.
  bool isOn = isNormal != isRevert;
  if (isDisableObject) object->SetActive(isOn);
  if (disableComponent) disableComponent->SetEnabled(isOn);
}

// ---- DecorationNotifyItem

void DecorationNotifyItem::Callback_UpdateUIIconNotify(bool isActive) {
  int amount = isActive ? DecorationManager::GetCanUpdateNumberOfCurrentTheme() : 0;
  IconNotifyItem::Callback_UpdateUIIconNotify(amount > 0);
  if (canDecorationAmountText) canDecorationAmountText->SetText(std::to_string(amount));
}
