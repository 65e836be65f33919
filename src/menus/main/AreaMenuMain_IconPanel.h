// AreaMenuMain_IconPanel.h: the column of features' buttons at one side of the home, as high as the screen has room. Many move
// closer together; more than fit then are folded up, and a button below them unfolds the column, which then scrolls.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class EffectScaleObj;
class ScrollView;
class VerticalLayout;

class AreaMenuMain_IconPanel : public BaseUIComp {
  FIELDS(AreaMenuMain_IconPanel)
  static constexpr const char *SHOW_ANIM = "ButtonGroupFeature_Show", *HIDE_ANIM = "ButtonGroupFeature_Hide";
  static constexpr float ICON_HEIGHT = 210;
  static constexpr float SMALLEST = 0.8f;  // so much of their size they keep, and their times a little more
  enum class EState : int { DISABLE, EXPAND, SHRINK };

  Ref<BaseButton> expandShrinkButton;
  Ref<Object> expandShrinkGroup, notifyGroup;
  Ref<ClipPlayer> animController;
  Ref<ScrollView> scroller;
  Ref<VerticalLayout> content;
  Ref<EffectScaleObj> objTextScroll;  // where the rest is, for who drags a folded column

  void UpdateUI();
  int MostRows() const;  // that it shows without folding
  int Rows() const;      // seen at once when it is folded
  bool IsFitted() const { return fittedTo == Room(); }  // else the screen has changed
  bool IsInView(const Object* button) const;
  float LowerEdge() const;  // of its last button, below the screen's upper edge
  void Expand();
  void Shrink();
  void Disable();
  void ForceExpandScroll(int siblingIndex);
  // The place at which the player left it, at a whole button.
  void MoveToNearestIcon();
  float GetMaxPosYContent() const;
  int StartIndexIcon = 0;  // the first one in view
  EState State() const { return curState; }

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnMainMenuHide();
  void OnObjBeginDrag(Object* dragged);
  void OnObjEndDrag(Object* dragged);
  void MoveTo(float y);
  void SetScrolls(bool scrolls);
  float Room() const;
  int iconCount = 0;
  float fittedTo = 0;
  EState curState = EState::DISABLE;
  float normalizedScrollPos = 1;
  bool isNeedUpdateScrollPos = false;
};

// BelowIconPanel: a picture at the home's edge that is there while no buttons stand before it.
class BelowIconPanel : public Component {
  FIELDS(BelowIconPanel)
  void LateUpdate() override;
};
