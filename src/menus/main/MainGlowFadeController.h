// MainGlowFadeController.h: a glow between two areas of the main menu. It is seen while the player drags them.
#pragma once
#include "engine/tweens/Tween.h"
#include "framework/ui/BaseUIComp.h"

class Image;

class MainGlowFadeController : public BaseUIComp {
  FIELDS(MainGlowFadeController)
  float fadeDuration = 0.3f;  // seconds
  eEase fadeEase = eEase::Linear;

  void ForceHide();
  void ForceShow();
  void Awake() override;
  void OnEnable() override;

 private:
  void FadeIn() { Fade(defaultColor.a); }
  void FadeOut() { Fade(0); }
  void Fade(float alpha);
  Ref<Image> picture;
  Color defaultColor;
  Tween tween;
};
