// RuleManager.cpp: draws the rulers, and makes and moves guide lines.
#include "tools/editor/RuleManager.h"

#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

// Draws two rows of ticks around a zero point, and lets guide lines be made and dragged. A press
// on a ruler's strip reaches CreateLine, which copies the template and has the new line place
// itself at the pointer. From then on the line handles its own pointer events, and asks the one
// RuleManager for the view's corner and for the edges beyond which it is deleted.
FIELDS_OF(RuleItem, TextValue)
FIELDS_OF(RuleManager, horTick, verTick, line, lineContainer, top, left, step)
FIELDS_OF(VerticalRule, isHor)
FIELDS_OF(RuleLine, isHorizontal)

void RuleManager::Awake() { UpdateRule(); }
void RuleManager::Start() { StartRoutine(CRToFront()); }

// Brings the rulers in front of the widgets that other tools create at their start.
Routine RuleManager::CRToFront() {
  co_await Seconds(0.1f);
  object->SetAsLast();
}

void RuleManager::UpdateRule() {
  Place(horTick, horList, true);
  Place(verTick, verList, false);
}

void RuleManager::Place(const Ref<RuleItem>& like, std::vector<Ref<RuleItem>>& list, bool isHorizontal) {
  constexpr float SHIFT = -25;          // Moves some ticks back, so that those with and without a number differ in length.
  constexpr int TICKS_TO_A_NUMBER = 5;
  like->SetActive(false);
  // Makes 2 * 49 + 1 = 99 ticks on the first call. Later calls find them in the list and just
  // place them anew.
  while (int(list.size()) <= 2 * TICKS) {
    list.push_back(Instantiate(like->object, like->object->Parent())->Get<RuleItem>());
    list.back()->SetActive(true);
  }
  for (int tick = -TICKS; tick <= TICKS; tick++) {
    RuleItem* item = list[size_t(tick + TICKS)];
    const bool isNumbered = tick % TICKS_TO_A_NUMBER == 0;
    // With a step of 100, ticks are 20 apart: tick 7 lies at 140 without a number, tick 10 at 200
    // with a "2".
    const float along = step / TICKS_TO_A_NUMBER * float(tick);
    const float across = isNumbered == isHorizontal ? SHIFT : 0;
    item->object->SetAnchoredPosition(isHorizontal ? Vec2(along, across) : Vec2(across, along));
    item->TextValue->SetText(isNumbered ? std::to_string(tick / TICKS_TO_A_NUMBER) : "");
  }
}

void RuleManager::CreateLine(bool isHorizontal, PointerEvent& event) {
  Object* made = Instantiate(line, lineContainer);
  auto* rule = made->Get<RuleLine>();
  rule->isHorizontal = isHorizontal;
  constexpr float LONG = 3000, THICK = 10;
  // A horizontal line hangs on the bottom edge and a vertical one on the left edge, so MoveTo can
  // set the distance from there and leave the other coordinate 0.
  made->SetAnchors(isHorizontal ? Vec2(0.5f, 0) : Vec2(0, 0.5f), isHorizontal ? Vec2(0.5f, 0) : Vec2(0, 0.5f));
  made->SetSizeDelta(isHorizontal ? Vec2(LONG, THICK) : Vec2(THICK, LONG));
  made->SetActive(true);
  rule->MoveTo(event);
}

void RuleLine::MoveTo(PointerEvent& event) {
  const Vec2 corner = RuleManager::I->object->OffsetMin();  // Panels lie between the edge of the window and the view.
  Vec2 at = event.position / Canvas::Of(object)->ScaleFactor() - corner;
  object->SetAnchoredPosition(isHorizontal ? Vec2(0, at.y) : Vec2(at.x, 0));
}

// G counts at the moment of the press: letting go of it later doesn't stop the drag, and pressing
// it later doesn't begin one.
void RuleLine::OnPointerDown(PointerEvent&) { isDrag = Input::KeyHeld(eKey::G); }
void RuleLine::OnDrag(PointerEvent& event) {
  if (isDrag) MoveTo(event);
}

void RuleLine::OnEndDrag(PointerEvent&) {
  const RuleManager& rulers = *RuleManager::I;
  Vec2 at = object->Position();
  bool isAway = isHorizontal ? at.y > rulers.top->Position().y : at.x < rulers.left->Position().x;
  if (isDrag && isAway) Destroy(object);
  isDrag = false;
}
