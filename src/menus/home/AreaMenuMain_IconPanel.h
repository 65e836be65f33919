// AreaMenuMain_IconPanel.h: a column of buttons at one side of the home, as high as the screen has room. If there are many
// buttons, they shrink and move closer together. If even that isn't enough, the column is folded: it shows its first
// buttons, and one more below them that unfolds it. An unfolded column scrolls.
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
  static constexpr float SMALLEST = 0.8f;  // Buttons shrink to this part of their size at most.
  enum class EState : int {
    DISABLE,  // All buttons fit.
    EXPAND,   // unfolded
    SHRINK,   // folded
  };

  Ref<BaseButton> expandShrinkButton;
  Ref<Object> expandShrinkGroup, notifyGroup;
  Ref<ClipPlayer> animController;
  Ref<ScrollView> scroller;
  Ref<VerticalLayout> content;
  Ref<EffectScaleObj> objTextScroll;  // Tells a player who drags a folded column where the other buttons are.

  // Fits the column to its buttons and to the screen.
  void UpdateUI();
  int RowsThatFit() const;     // so many buttons are shown without folding
  int RowsWhenFolded() const;  // so many are in sight while it is folded
  // False if the screen has changed its size since UpdateUI.
  bool IsFitted() const { return fittedTo == Room(); }
  bool IsInView(const Object* button) const;
  // How far the last button reaches below the screen's upper edge, in units.
  float LowerEdge() const;
  void Expand();
  void Shrink();
  void Disable();
  // Unfolds the column, and scrolls to this button.
  void ForceExpandScroll(int siblingIndex);
  // When the home opens again: scrolls back to where the player has left the column, so that a whole button is at its top.
  void MoveToNearestIcon();
  // How far the column can scroll, in units.
  float GetMaxPosYContent() const;
  int StartIndexIcon() const;  // the first button in view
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
  float RowHeight() const;
  int iconCount = 0;
  float fittedTo = 0;  // the room for which UpdateUI has fitted the column
  EState curState = EState::DISABLE;
  float normalizedScrollPos = 1;       // where the player has left the column: 0 is its top, 1 its end
  bool isNeedUpdateScrollPos = false;  // The home has been closed since MoveToNearestIcon.
};
