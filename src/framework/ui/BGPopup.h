// BGPopup.h: the dim background behind popups. It lies among them, directly below the top one. Popups that follow each other
// share it; when no other popup follows, it fades by itself.
#pragma once
#include "engine/animation/Ease.h"
#include "framework/core/Singleton.h"

class CanvasGroup;
class Image;

class BGPopup : public ManualSingletonMono<BGPopup> {
  FIELDS(BGPopup)
  Ref<Image> imgBg;  // the dark picture, which takes all touches while it is shown
  Ref<CanvasGroup> bg;
  float durationShow = 0.5f;        // seconds
  float durationHide = 0.2666667f;  // seconds
  eEase easeTypeShow = eEase::OutSine;
  eEase easeTypeHide = eEase::Linear;

  // More popups will follow, for example in the home's greeting. Then the background waits longer for the next one, and Hide
  // does nothing unless it is forced.
  static inline bool isHoldBG = false;
  static inline bool isShow = false;

  static void Show();
  // Shows the background for a popup that will open within a second.
  static void ShowAhead();
  static void Hide(bool isForceHide = false);
  // The popup that is closing leads back into the level: the background fades together with it.
  static void Leave();
  // Becomes quite black, because a level follows that begins in the dark.
  static void Deepen();
  static void SetSiblingIndex(int siblingIndex);
  // Is the screen below the popups dim, and will it stay so?
  static bool Covers();
  // Fades in, even if the background was shown already.
  void PlayAnimShow();
  void Pop();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void LateUpdate() override;

 private:
  void Turn(bool on);

  // ---- The fade. It isn't a tween, since all tweens end when the player leaves a level.
  void FadeTo(float alpha, float seconds, eEase ease);
  void Fade();
  struct {
    float from = 0, to = 0, seconds = 0;
    eEase ease = eEase::Linear;
    float passed = 0;  // seconds
  } fade;
  void Dim(float to);
  float usual = 0;                // how dark the picture usually is
  float secondsWithoutPopup = 0;  // Below 0 the background waits longer: see ShowAhead.
  bool isLeaving = false;         // see Leave

  // ---- From one popup to the next
  // When a second popup opens above the first one, the background moves from below the first to above it, and later back.
  // That must not be seen. So a second picture, `shade`, stays in the old place for a moment, and fades while the background
  // comes in at the new one.
  void Cross(int place);
  void ShadeFor(float alpha);
  struct Side {
    Ref<Object> popup;
    bool isBelow;  // below the background
  };
  std::vector<Side> sides, sidesBefore;  // where the open popups lie now, and where they lay in the last frame
  Ref<Image> shade;
  float darkness = 0;  // of the background and `shade` together, while one replaces the other
};
