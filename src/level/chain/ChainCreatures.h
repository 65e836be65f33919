// ChainCreatures.h: the two creatures of every chain: the head in front of its first ball, the bug behind its last.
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
  Ref<SpriteRenderer> stars;    // that a dazed head sees
  float offsetDistance = 0.4f;  // in front of the first ball
  float distance = 0;           // along the path

  void SetLayer(int layer) { group->sortingOrder = layer; }
  void SetMask(eMaskInteraction interaction);
  // To be called in each frame: the head moves toward this place on its path. Back it goes by at most `mostStepBack`.
  void Follow(float place, float mostStepBack);
  // The head is pale while shots pass it, and blinks before it can be hit again.
  void Fade(bool isPale);
  void Blink(float seconds);
  // Plays a state of the animator. While the head is dazed, only states that belong to that are played.
  void Play(std::string_view state);
  // Without its collider, shots fly through the head.
  void SetCollider(bool isOn);
  // True while the head is dazed or hidden, or ducks, so that the last balls of a chain can't hide behind it.
  bool LetsShotsPass() const;

  void Awake() override;
  void OnEnable() override;

 private:
  // Ducking, the head makes itself small, and lets shots pass.
  void Duck(bool shallDuck);

  std::vector<std::pair<Ref<SpriteRenderer>, Color>> renders;  // with the colors of the template
  eMaskInteraction interaction = eMaskInteraction::None;
  bool isDucked = false;
  float size = 1;  // less while it ducks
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

  // To be called in each frame: the bug runs after the last ball of this path, which is its own.
  void FollowTail(const PathController& path);
  void SetTail(int indexTail);
  void RotateContent(float angle);
  void PlayAnim(float curveSpeed);  // units a second: it stands, walks or runs
  void SetLayer(int layer) { group->sortingOrder = layer; }
  void SetFxNormal();
  void SetFxEndGame();
  void ShowEndSmokeFx();
  void HideSmokeFx();
  void ShowDestroyFx();
};
