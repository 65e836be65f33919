// TabButtonItem.h: a tab that leads to one of several pages. While its page is shown the tab looks chosen: either a clip
// lets it grow, or it has other pictures.
#pragma once
#include "engine/tweens/Tween.h"
#include "framework/ui/BaseUIComp.h"

class BaseButton;
class ClipPlayer;
class Image;
class Sprite;

class TabButtonItem : public BaseUIComp {
  FIELDS(TabButtonItem)
  // The clips in which a tab is chosen, or isn't any more. They also change its width.
  static constexpr const char *CHOSEN = "TabButtonMain_DefaultToSelected", *LEFT = "TabButtonMain_SelectedToDefault";
  bool useAnim = false;  // The tab has clips. Only then Show(name) does something.
  Ref<Image> imgBtn;
  Ref<Object> selectedGO;
  Ref<Image> imgBg;
  std::vector<Res<Sprite>> spriteBtn, spriteBg;  // for a tab at the edge of the row, and for one within it
  Ref<BaseButton> btn;

  void AddListener(Action<> onClick);
  // Plays a clip.
  void Show(const std::string& name);
  void Show(const char* name) { Show(std::string(name)); }
  // Without clips: shows or hides `selectedGO`.
  void Show(bool isSelected);
  // Without clips: changes the pictures. `isEdge`: the tab stands at the edge of the row.
  void Show(bool isSelected, bool isEdge);

  void Awake() override;

 private:
  Ref<ClipPlayer> anim;
  Tween animTween;
};
