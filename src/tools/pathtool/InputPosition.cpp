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
  auto number = [](InputField* box) { return float(Text::ToFloat(box->Text()).value_or(0)); };
  if (!std::exchange(isKept, true)) Tool().BackupPathData();
  if (typed == inputZ.Get()) point->Node(side)->layer = int(number(inputZ));
  Vec2 now = point->Node(side)->GetPosition();
  Vec2 place = {typed == inputX.Get() ? number(inputX) : now.x, typed == inputY.Get() ? number(inputY) : now.y};
  if (typed != inputZ.Get() && side == 0) point->MoveTo(place);
  else if (typed != inputZ.Get()) point->MoveHand(side < 0, place - point->Place());
  Tool().Redraw(point->curve);
}

// Perhaps another point was clicked, and the number is about that one now.
void InputPosition::OnEndEdit() {
  isKept = false;
  UpdateInput();
}

void InputPositionGroup::Setup() {
  for (InputPosition* row : {first.Get(), center.Get(), second.Get()}) row->UpdateInput();
}
void InputPositionGroup::OnEnable() { Listen(EditPathManager::I->OnPointControlChanged, &InputPositionGroup::Setup); }
