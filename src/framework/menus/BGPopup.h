// BGPopup.h: the dim background behind popups. It lies among them, directly below the top one: BackgroundPlace.h moves it.
// Popups that follow each other share it; when no other popup follows, it fades by itself.
#pragma once
#include "engine/tweens/Ease.h"
#include "framework/core/Singleton.h"
#include "framework/menus/BackgroundCross.h"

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
  // Is gone at once.
  void Pop();

  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;
  void LateUpdate() override;

 private:
  // This isn't a tween, since all tweens end when the player leaves a level.
  struct Fade {
    float from = 0, to = 0, seconds = 0;
    eEase ease = eEase::Linear;
    float passed = 0;  // seconds
    bool IsOver() const { return passed >= seconds; }
    float Next();  // Goes on by a frame.
  };
  void FadeTo(float alpha, float seconds, eEase ease);
  void DarkenTo(float alpha);
  void AdvanceFades();
  bool IsNextPopupMissing();

  std::optional<Fade> fade;       // of `bg`: the background comes or goes
  std::optional<Fade> darkening;  // of `imgBg`, which is usually as dark as in the layout
  float usualAlpha = 0;           // how dark that is
  float secondsWithoutPopup = 0;
  bool isPopupAnnounced = false;  // see ShowAhead
  bool isLeaving = false;         // see Leave
  BackgroundCross cross;          // hides that the background moves from one popup to another
};
