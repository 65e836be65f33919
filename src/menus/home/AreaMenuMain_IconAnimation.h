// AreaMenuMain_IconAnimation.h: while the player does nothing, the home's buttons draw attention to themselves, one after
// another.
#pragma once
#include "framework/ui/BaseUIComp.h"

class Clip;
class ClipPlayer;

// AreaMenuMain_IconAnimation: plays the clip with which one button draws attention. It stands beside that button's clip
// player.
class AreaMenuMain_IconAnimation : public BaseUIComp {
  FIELDS(AreaMenuMain_IconAnimation)
  bool useAlternativeAnim = false;
  std::string showAnim = "ButtonMain_Show", alternativeShowAnim = "ButtonMain_Show";
  bool HasWifi = true, isHasDataDLC = true;  // The button rests while one of them is false.

  // Both return the length of the clip in seconds.
  float PlayShowAnim();
  float PlayDefaultAnim(bool isForced);
  void Awake() override;

 private:
  float Play(const std::string& name, bool isForced);
  Ref<ClipPlayer> anim;
};

// AreaMenuMain_IconAnimController: gives each button its turn, again and again.
class AreaMenuMain_IconAnimController : public BaseUIComp {
  FIELDS(AreaMenuMain_IconAnimController)
  std::vector<Ref<Object>> buttonParents;                // hold the buttons; if there are none, this object does
  float minTimeInterval = 0.5f, maxTimeInterval = 0.8f;  // seconds between two buttons

  // From now on the buttons take turns whenever they are in sight.
  void Play();
  void OnEnable() override;
  void OnDisable() override { crPlay.Stop(); }

 private:
  Routine CRPlay();
  RoutineHandle crPlay;
  bool isPlaying = false;
};
