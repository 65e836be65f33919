// AreaMenuMain_IconAnimation.h: the home's buttons draw attention to themselves, one after another.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Clip;
class ClipPlayer;

// Stands beside a button's clip player.
class AreaMenuMain_IconAnimation : public BaseUIComp {
  FIELDS(AreaMenuMain_IconAnimation)
  bool useAlternativeAnim = false;
  std::string showAnim = "ButtonMain_Show", alternativeShowAnim = "ButtonMain_Show";
  bool HasWifi = true, isHasDataDLC = true;  // without them it rests

  // Give the clip's length.
  float PlayShowAnim();
  float PlayDefaultAnim(bool isForced);
  void Awake() override;

 private:
  float Play(const std::string& name, bool isForced);
  Ref<ClipPlayer> anim;
};

class AreaMenuMain_IconAnimController : public BaseUIComp {
  FIELDS(AreaMenuMain_IconAnimController)
  std::vector<Ref<Object>> buttonParents;  // whose buttons; this object when none
  float minTimeInterval = 0.5f, maxTimeInterval = 0.8f;

  void Play();  // from now on, whenever they are seen
  void OnEnable() override;
  void OnDisable() override { crPlay.Stop(); }

 private:
  Routine CRPlay();
  RoutineHandle crPlay;
  bool isPlaying = false;
};
