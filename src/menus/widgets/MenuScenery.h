// MenuScenery.h: small movements that make menus live.
#pragma once
#include "engine/animation/Tween.h"
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Image;
class Sprite;

// Shows itself by one clip, rests by another one, and begins again.
class LoopAnimationIntermittent : public BaseUIComp {
  FIELDS(LoopAnimationIntermittent)
  Ref<ClipPlayer> anim;
  std::string animationShowName, animationIdleName;
  float delayRunIdle = 0, delayContinueRunShow = 1;

  // Begins with the wait before the rest.
  void WaitRunAnimationIdle();
  void OnEnable() override;
  void OnDisable() override { StopAllRoutines(); }

 private:
  Routine CRLoop(bool withShow);
  bool hasWaitRunAnimationIdle = false;
};

// The glow between two areas of the main menu: there while they are dragged.
class MainGlowFadeController : public BaseUIComp {
  FIELDS(MainGlowFadeController)
  float fadeDuration = 0.3f;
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

class CloudMove : public BaseUIComp {
  FIELDS(CloudMove)
  Ref<Object> cloudRectTransform;
  Vec2 startPosition, endPosition;
  bool moveLoop = true, autoMove = true;
  float minSpeed = 20, maxSpeed = 40;  // units a second

  void CloudeMove();
  void Awake() override;
  void OnEnable() override;
  void Update() override;

 private:
  Vec2 defaultPosition;
  float currentSpeed = 0;
  bool inMove = false, isFirstShow = true;
};

// A layer behind a list, which moves more slowly.
class EffectParallaxScrolling : public BaseUIComp {
  FIELDS(EffectParallaxScrolling)
  float speed = 0.5f;
  bool isHorizontal = false;

  // `moved`: how far the list's content is from its start.
  void UpdatePos(Vec2 moved);
  void Awake() override { backupPos = object->AnchoredPosition(); }

 private:
  Vec2 backupPos;
};

// What looks different at night, as the player's setting has it.
class NightModeHandler : public BaseUIComp {
  FIELDS(NightModeHandler)
  bool hasShowNightMode = true;
  std::vector<Ref<Object>> dayObjects, nightObjects;
  std::vector<Ref<Image>> coloredImages, spriteImages;  // take the colour, and the picture
  Color dayColor, nightColor;
  Res<Sprite> daySprite, nightSprite;

  static void CheatNightMode(bool on);
  void OnEnable() override;

 private:
  void Apply(bool night);
};
