// ChainCreatures.h: the two creatures of every chain: the head before its first ball, the bug behind its last.
#pragma once
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/render/SpriteRenderer.h"

class ParticleSystem;
class PathController;

class DragonHead : public Component {
  FIELDS(DragonHead)
  Ref<PathController> pathController;
  Ref<Animator> animator;
  Ref<SortingGroup> group;
  Ref<SpriteRenderer> stars;           // that it sees
  float offsetDistance = 0.4f;
  float distance = 0;  // along the path
  float size = 1;

  void SetLayer(int layer) { group->sortingOrder = layer; }
  void SetMask(eMaskInteraction interaction);
  // Pale while shots pass it, and blinking before it is itself again.
  void Fade(bool isPale);
  void Blink(float seconds);
  // Before the last balls of a chain it makes itself small, and lets shots pass, too.
  void Duck(bool on);
  // A dazed one has no other mind.
  void Play(std::string_view state);
  // Without one, shots fly through it.
  void SetCollider(bool on);
  bool LetsShotsPass() const;  // while it is dazed or hidden, or ducks: its last balls can't hide behind it

  void Awake() override;
  void OnEnable() override;

 private:
  std::vector<std::pair<Ref<SpriteRenderer>, Color>> renders;
  eMaskInteraction interaction = eMaskInteraction::None;
  bool isDucked = false;
};

struct TailInfo {
  FIELDS(TailInfo)
  int id = 0;
  Ref<Object> obj;
};

class BugBall : public Component {
  FIELDS(BugBall)
  Ref<Object> content;
  Ref<ClipPlayer> anim;
  Ref<SortingGroup> group;
  Ref<Object> normalFX, endGameFX;
  Ref<Object> destroyFx;
  std::vector<TailInfo> tails;  // one for each set of balls
  float offsetAngle = 0;
  float lastDistance = -100;    // along the path
  Vec2 MoveDirect;

  void SetTail(int indexTail);
  void RotateContent(float angle);
  void PlayAnim(float curveSpeed);
  void SetLayer(int layer) { group->sortingOrder = layer; }
  void SetFxNormal();
  void SetFxEndGame();
  void ShowEndSmokeFx();
  void HideSmokeFx();
  void ShowDestroyFx();
};
