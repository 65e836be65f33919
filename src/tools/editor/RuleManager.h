// RuleManager.h: rulers along two edges of a view. A press on one makes a guide line from there across the view. It follows the
// mouse while G is held; one that is dragged out over the upper or left edge is gone.
#pragma once
#include "engine/ui/Pointer.h"
#include "framework/core/Singleton.h"

class Label;

// One tick. Every fifth has a number.
class RuleItem : public Component {
  FIELDS(RuleItem)
  Ref<Label> TextValue;
};

class RuleManager : public SingletonMono<RuleManager> {
  FIELDS(RuleManager)
  Ref<RuleItem> horTick, verTick;
  Ref<Object> line;                // template of guide lines
  Ref<Object> lineContainer;
  Ref<Object> top, left;  // beyond these edges lines end
  float step = 100;       // units between two numbers

  void Awake() override;
  void Start() override;
  void UpdateRule();
  void CreateLine(bool isHorizontal, PointerEvent& event);

 private:
  static constexpr int TICKS = 49;  // to each side of 0
  void Place(const Ref<RuleItem>& like, std::vector<Ref<RuleItem>>& list, bool isHorizontal);
  Routine CRToFront();
  std::vector<Ref<RuleItem>> horList, verList;
};

// The strip whose numbers a line goes through.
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
  void OnPotentialDrag(PointerEvent& event) override { event.useThreshold = false; }
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
};
