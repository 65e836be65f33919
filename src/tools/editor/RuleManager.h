// RuleManager.h: rulers along two edges of a view. A press on a ruler makes a guide line across the view. While G is held, the
// designer can drag a line. A line that is dragged out over the upper or the left edge is deleted.
#pragma once
#include "engine/input/Pointer.h"
#include "framework/core/Singleton.h"

class Label;

// RuleItem: one tick of a ruler. Every fifth tick has a number.
class RuleItem : public Component {
  FIELDS(RuleItem)
  Ref<Label> TextValue;
};

class RuleManager : public SingletonMono<RuleManager> {
  FIELDS(RuleManager)
  Ref<RuleItem> horTick, verTick;
  Ref<Object> line;                // The template of guide lines.
  Ref<Object> lineContainer;
  Ref<Object> top, left;  // A line that is dragged beyond these edges is deleted.
  float step = 100;       // Units between two numbers.

  void Awake() override;
  void Start() override;
  void UpdateRule();
  void CreateLine(bool isHorizontal, PointerEvent& event);

 private:
  static constexpr int TICKS = 49;  // On each side of 0.
  void Place(const Ref<RuleItem>& like, std::vector<Ref<RuleItem>>& list, bool isHorizontal);
  Routine CRToFront();
  std::vector<Ref<RuleItem>> horList, verList;
};

// VerticalRule: the strip of a ruler, which makes a line when it is pressed. Both rulers have one; `isHor` tells them apart.
class VerticalRule : public Component, public IPointerDown {
  FIELDS(VerticalRule)
  bool isHor = false;
  void OnPointerDown(PointerEvent& event) override { RuleManager::I->CreateLine(isHor, event); }
};

class RuleLine : public Component, public IPointerDown, public IPotentialDrag, public IDrag, public IEndDrag {
  FIELDS(RuleLine)
  bool isHorizontal = false;
  bool isDrag = false;
  void MoveTo(PointerEvent& event);
  void OnPointerDown(PointerEvent& event) override;
  void OnPotentialDrag(PointerEvent& event) override { event.DragAtOnce(); }
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
};
