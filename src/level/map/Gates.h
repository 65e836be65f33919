// Gates.h: where a path begins and ends, and the holes between its curves.
#pragma once
#include "engine/animation/Animator.h"
#include "engine/animation/Skeleton.h"
#include "engine/render/SpriteRenderer.h"
#include "level/config/LevelConfig.h"

// StartGateController: the gate that the chain comes out of. Only a level that is being built may spawn it.
class StartGateController : public Component {
  FIELDS(StartGateController)
  Ref<Object> gate1, gate2, gateGalaxy;  // for one path, for two that begin here, and among the stars
  Ref<SpriteRenderer> gateRender;  // of `gate1`

  void OnEnable() override { SetGate1(); }
  void SetGate1();
  void SetGate2() { Show(gate2); }
  void SetGateGalaxy() { Show(gateGalaxy); }

 private:
  void Show(const Ref<Object>& gate);
};

// EndGate: the hole that the chain must not reach.
class EndGate : public Component {
  FIELDS(EndGate)
  Ref<Animator> animator;
  Ref<Object> flagGroup;                // In a match a flag shows whose hole it is.
  Ref<SpriteRenderer> gateRender, gateRender2;
  Ref<Object> bgHole1, bgHole2;         // for one path, and for two that end here
  Ref<Object> centerHole, rootFlag, rootHole, vfxGalaxy;
  Ref<Skeleton> flagSpine;
  float holeRotateOffset = 0;

  void OnEnable() override { SetHole1(); }
  void SetHole1() { ShowHole(false); }
  void SetHole2() { ShowHole(true); }
  void SetAngle(float angle);
  // Another path ends here, too, in this direction. The hole turns to the middle between both.
  void MeetAngle(float other);
  void SetPlayer();
  void SetOpponent();
  void Setup();             // for the level that begins
  void TriggerStartDone();  // The light that shows the way has reached the hole, so it opens.
  void PlayIdle();
  void HideFlag();
  Vec3 HolePosition() const { return centerHole ? centerHole->Position() : object->Position(); }

 private:
  void ShowHole(bool isForTwo);
  void ChooseArt();
  void PlayFlag(std::string_view animation);
  Routine CRFlagSound();
  bool isOpen = false;
};

// PortalHole: the chain goes into one of its holes and comes out of the other.
class PortalHole : public Component {
  FIELDS(PortalHole)
  Ref<Object> enterHole, exitHole;
  Ref<SpriteRenderer> enterHoleRend, exitHoleRend;
  std::vector<Res<Sprite>> holeSprites;

  void SetSprite(int index);
  // `angle`: the direction in which the holes look, away from their curves.
  void SetEnterTransform(Vec3 position, float angle);
  void SetExitTransform(Vec3 position, float angle);
};
