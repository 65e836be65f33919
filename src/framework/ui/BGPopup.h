// BGPopup.h: the dim background behind the popups. It lies among them, directly below the one on top.
#pragma once
#include "engine/animation/Ease.h"
#include "framework/core/Singleton.h"

class CanvasGroup;
class Image;

class BGPopup : public ManualSingletonMono<BGPopup> {
  FIELDS(BGPopup)
  Ref<Image> imgBg;       // takes touches while it is shown
  Ref<CanvasGroup> bg;
  float durationShow = 0.5f;
  float durationHide = 0.2666667f;
  eEase easeTypeShow = eEase::OutSine;
  eEase easeTypeHide = eEase::Linear;

  static inline bool isHoldBG = false;  // stays between popups that follow each other; only a forced hide ends it
  static inline bool isShow = false;

  static void Show();
  static void Hide(bool isForceHide = false);
  // The last popup is on its way out, and the background with it; the next one brings it back.
  static void Leave(float seconds);
  static void SetSiblingIndex(int siblingIndex);
  // What lies below the popups is dim, and stays so.
  static bool Covers();
  // Fades in from nothing.
  void PlayAnimShow();
  void Pop();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  Task<> Fade(bool show);
  bool leaving = false;
};
