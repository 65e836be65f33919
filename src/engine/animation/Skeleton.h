// Skeleton.h: a figure made of parts. Its parts, the bones, are child objects with sprites. Clips move them, and skins change
// their sprites.
#pragma once
#include "engine/animation/MotionPlayer.h"

class Skeleton : public MotionPlayer {
  FIELDS(Skeleton)
  std::string skin;
  std::string animation;  // is played whenever the figure is switched on
  bool loop = true;       // plays that over and over

  void Awake() override;
  void OnEnable() override;

  // Several clips can run at once, each on a track of its own.
  Playing Play(std::string_view name, bool loop = false, int track = 0);
  // What runs on a track. It has ended at once if that is nothing.
  Playing Current(int track = 0) const { return RunningOn(track) ? PlayingOn(track) : Playing(); }
  // Stops what runs. The figure stays as it stands.
  void Clear(int track);
  void ClearAll();

  void SetSkin(std::string_view name);
  // Puts all bones back as they were when the figure woke, and dresses it in its skin.
  void SetToSetupPose();

 private:
  struct Bone;
  void RememberBones(Object* parent);
  std::vector<Bone> setup;  // as the bones were when the figure woke
};
