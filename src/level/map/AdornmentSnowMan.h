// AdornmentSnowMan.h: a snowman beside the paths. It grows with the snow that flies to it when covers of snow break. When it
// is full, it counts as collected.
#pragma once
#include "level/map/Adornments.h"
#include "level/session/LevelStop.h"

class Skeleton;

class AdornmentSnowMan : public BaseAdornment {
  FIELDS(AdornmentSnowMan)
  Ref<Skeleton> skeleton;
  Ref<Object> hitFx;

  static AdornmentSnowMan* FirstIncomplete();  // of the level; null if all are full
  // One more piece of snow sets out for this snowman. It counts at once, so that the next piece knows where to fly.
  void AddSnow();
  bool CheckFull() const { return GetAnimIndexOnSnowCollected() >= FULL; }
  void Setup(const AdornmentInfo& info) override;
  void Awake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  // The snowman has five sizes, each with a clip of that number. Three pieces of snow bring it from one to the next.
  static constexpr int FULL = 5, SNOW_PER_SIZE = 3;
  int GetAnimIndexOnSnowCollected() const { return std::min(1 + snowCollected / SNOW_PER_SIZE, FULL); }
  void OnSubCollect(AdornmentSnowMan* snowMan);
  void OnAnimationEnd();

  int animIndex = FULL;  // the size that is seen
  int snowCollected = 0;
  bool isLive = false;
  SpecialAction finishing;  // It is full, and counts in a moment. The verdict on the level waits for that.
};
