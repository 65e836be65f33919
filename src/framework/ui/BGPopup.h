// BGPopup.h: the dim background behind the popups. It lies among them, directly below the one on top, and fades by itself once none
// is left: those that follow one another share it.
#pragma once
#include "engine/animation/Ease.h"
#include "framework/core/Singleton.h"

class CanvasGroup;
class Image;

class BGPopup : public ManualSingletonMono<BGPopup> {
  FIELDS(BGPopup)
  Ref<Image> imgBg;  // takes touches while it is shown
  Ref<CanvasGroup> bg;
  float durationShow = 0.5f;
  float durationHide = 0.2666667f;
  eEase easeTypeShow = eEase::OutSine;
  eEase easeTypeHide = eEase::Linear;

  static inline bool isHoldBG = false;  // more popups will follow: it waits a moment for them, unless the hide is forced
  static inline bool isShow = false;

  static void Show();
  // A popup comes within a second.
  static void ShowAhead();
  static void Hide(bool isForceHide = false);
  // The popup that is closing leads back into play: it takes the dark along.
  static void Leave();
  // A level follows, which comes out of the dark.
  static void Deepen();
  static void SetSiblingIndex(int siblingIndex);
  // What lies below the popups is dim, and stays so.
  static bool Covers();
  // Fades in from nothing.
  void PlayAnimShow();
  void Pop();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void Turn(bool on);
  void FadeTo(float alpha, float seconds, eEase ease);
  void Fade();
  void Cross(int place);
  void ShadeFor(float alpha);
  void Dim(float to);
  struct {
    float from = 0, to = 0, seconds = 0;
    eEase ease = eEase::Linear;
    float passed = 0;
  } fade;
  float alone = 0;  // seconds without a popup
  float usual = 0;  // how dark it is
  bool isLeaving = false;
  // It moves over an open popup as another one opens above that, and back below it later. So that neither shows, `shade` stays in
  // its old place for a moment, and goes as it comes in the new one.
  struct Side {
    Ref<Object> popup;
    bool isBelow;
  };
  std::vector<Side> sides, sidesBefore;  // what is open, and was in the last frame
  Ref<Image> shade;
  float darkness = 0;  // of both together
};
