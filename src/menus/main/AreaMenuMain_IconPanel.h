// AreaMenuMain_IconPanel.h: the column of features' buttons at one side of the home. More than fit on the screen are folded up;
// a button below them unfolds the column, which then scrolls.
#pragma once
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class Label;
class ScrollView;
class VerticalLayout;

class AreaMenuMain_IconPanel : public BaseUIComp {
  FIELDS(AreaMenuMain_IconPanel)
  static constexpr const char *SHOW_ANIM = "ButtonGroupFeature_Show", *HIDE_ANIM = "ButtonGroupFeature_Hide";
  static constexpr float ICON_HEIGHT = 210;
  static constexpr int MAX_ICON_PANEL = 5;  // seen at once
  enum class EState : int { DISABLE, EXPAND, SHRINK };

  Ref<BaseButton> expandShrinkButton;
  Ref<Object> expandShrinkGroup, notifyGroup;
  Ref<ClipPlayer> animController;
  Ref<ScrollView> scroller;
  Ref<VerticalLayout> content;

  void UpdateUI();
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
  void MoveTo(float y);
  void SetScrolls(bool scrolls);
  int iconCount = 0;
  EState curState = EState::DISABLE;
  float normalizedScrollPos = 1;
  bool isNeedUpdateScrollPos = false;
};
