// InputPosition.cpp: shows the position of the chosen point in boxes, and moves the point as the designer types.
#include "tools/pathtool/InputPosition.h"

#include "engine/core/Text.h"
#include "engine/ui/InputField.h"
#include "tools/pathtool/EditPathManager.h"

FIELDS_OF(InputPosition, side, inputX, inputY, Optional(inputZ))
FIELDS_OF(InputPositionGroup, first, center, second)

void InputPosition::Awake() {
  for (InputField* box : {inputX.Get(), inputY.Get(), inputZ.Get()}) {
    if (!box) continue;
    box->onChanged.Add(this, &InputPosition::OnTyped);
    box->onEndEdit.Add(this, &InputPosition::OnEndEdit);
  }
}

void InputPosition::UpdateInput() {
  const NodeInfo* node = Tool().currentPoint ? Tool().currentPoint->Node(side) : nullptr;
  SetActive(node != nullptr);
  if (!node) return;
  auto show = [](InputField* box, float value) {
    if (box && !box->Focused()) box->SetText(Text::Number(value, "0.###"), false);
  };
  show(inputX, node->GetPosition().x);
  show(inputY, node->GetPosition().y);
  show(inputZ, float(node->layer));
}

void InputPosition::OnTyped() {
  PointControl* point = Tool().currentPoint;
  InputField* typed = InputField::Current();
  if (!point || !typed || !typed->object->IsChildOf(object) || !point->Node(side)) return;
  const std::optional<double> number = Text::ToFloat(typed->Text());
  if (!number) return;  // The designer has emptied the box to type another number.
  if (!hasStep) Tool().BackupPathData();
  hasStep = true;
  if (typed == inputZ.Get()) {
    point->Node(side)->layer = int(*number);
  } else {
    Vec2 place = point->Node(side)->GetPosition();
    if (typed == inputX.Get()) place.x = float(*number);
    if (typed == inputY.Get()) place.y = float(*number);
    if (side == 0) point->MoveTo(place);
    else point->MoveHand(side < 0, place - point->Place());
  }
  Tool().Redraw(point->curve);
}

// Typing may have ended because the designer clicked another point. Then the box has to show that one.
void InputPosition::OnEndEdit() {
  hasStep = false;
  UpdateInput();
}

void InputPositionGroup::Setup() {
  for (InputPosition* row : {first.Get(), center.Get(), second.Get()}) row->UpdateInput();
}
void InputPositionGroup::OnEnable() { Listen(EditPathManager::I->OnPointControlChanged, &InputPositionGroup::Setup); }
