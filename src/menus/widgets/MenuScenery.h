// MenuScenery.h: small movements that bring menus to life: clouds, glows, and clips that repeat after a rest.
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Image;
class Sprite;

// LoopAnimationIntermittent: plays a clip, then another one in which it rests, and begins again.
class LoopAnimationIntermittent : public BaseUIComp {
  FIELDS(LoopAnimationIntermittent)
  Ref<ClipPlayer> anim;
  std::string animationShowName, animationIdleName;
  float delayRunIdle = 0;          // seconds between the first clip and the rest
  float delayContinueRunShow = 1;  // seconds of the rest

  // Begins at the end of the first clip, without playing it.
  void WaitRunAnimationIdle();
  void OnEnable() override;
  void OnDisable() override { StopAllRoutines(); }

 private:
  Routine CRLoop(bool withShow);
  bool hasWaitRunAnimationIdle = false;  // The first clip has ended, and the next one hasn't begun.
};

// MainGlowFadeController: a glow between two areas of the main menu. It is seen while the player drags them.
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

// CloudMove: a cloud that drifts to the right, and begins again at the left.
class CloudMove : public BaseUIComp {
  FIELDS(CloudMove)
  Ref<Object> cloudRectTransform;
  Vec2 startPosition, endPosition;
  bool moveLoop = true;                // begins again when it has arrived
  bool autoMove = true;                // moves as soon as it is switched on; else at the call of CloudeMove
  float minSpeed = 20, maxSpeed = 40;  // units a second

  // Starts the cloud, with a speed that is drawn at random.
  void CloudeMove();
  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  Vec2 defaultPosition;
  float currentSpeed = 0;
  bool inMove = false, isFirstShow = true;
};

// EffectParallaxScrolling: a layer behind a list. It scrolls along, but more slowly, as if it were far away.
class EffectParallaxScrolling : public BaseUIComp {
  FIELDS(EffectParallaxScrolling)
  float speed = 0.5f;  // of the list's movement
  bool isHorizontal = false;

  // `moved`: how far the list's content is from its start.
  void UpdatePos(Vec2 moved);
  void Awake() override { backupPos = object->AnchoredPosition(); }

 private:
  Vec2 backupPos;
};

// NightModeHandler: changes objects, colours and pictures for the night, if the player has switched on the night mode.
class NightModeHandler : public BaseUIComp {
  FIELDS(NightModeHandler)
  bool hasShowNightMode = true;
  std::vector<Ref<Object>> dayObjects, nightObjects;
  std::vector<Ref<Image>> coloredImages;  // take dayColor or nightColor
  std::vector<Ref<Image>> spriteImages;   // take daySprite or nightSprite
  Color dayColor, nightColor;
  Res<Sprite> daySprite, nightSprite;

  static void CheatNightMode(bool on);
  void OnEnable() override;

 private:
  void Apply(bool isNightMode);
};
