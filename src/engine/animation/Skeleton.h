// Skeleton.h: a figure. Its bones are child objects, drawn by their sprites; its clips move them, its skins dress them.
#pragma once
#include "engine/animation/MotionPlayer.h"

class Skeleton : public MotionPlayer {
  FIELDS(Skeleton)
  std::string skin;
  std::string animation;  // played whenever the figure is switched on
  bool loop = true;

  void Awake() override;
  void OnEnable() override;

  Playing Play(std::string_view name, bool loop = false, int track = 0);
  // What a track plays; ended at once when it is nothing.
  Playing Current(int track = 0) const { return RunningOn(track) ? PlayingOn(track) : Playing(); }
  // Stops what runs on a track, or everything.
  void Clear(int track);
  void ClearAll();

  void SetSkin(std::string_view name);
  // Every bone back to where, and how, it was drawn up.
  void SetToSetupPose();

 private:
  struct Bone;
  std::vector<Bone> setup;
};
