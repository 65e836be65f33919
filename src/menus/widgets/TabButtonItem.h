// TabButtonItem.h: a tab of a row of pages: it grows by a clip, or changes its pictures, while its page is shown.
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class Image;
class Sprite;

class TabButtonItem : public BaseUIComp {
  FIELDS(TabButtonItem)
  bool useAnim = false;
  Ref<Image> imgBtn;
  Ref<Object> selectedGO;
  Ref<Image> imgBg;
  std::vector<Res<Sprite>> spriteBtn, spriteBg;  // at the edge of the row, and within it
  Ref<BaseButton> btn;

  void AddListener(Action<> onClick);
  // "TabButtonMain_DefaultToSelected" or "TabButtonMain_SelectedToDefault"; with it goes the tab's width.
  void Show(const std::string& name);
  void Show(const char* name) { Show(std::string(name)); }
  void Show(bool isSelected);
  void Show(bool isSelected, bool isEdge);

  void Awake() override;

 private:
  Ref<ClipPlayer> anim;
  Tween animTween;
};
