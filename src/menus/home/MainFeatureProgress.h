// MainFeatureProgress.h: the ring around an event's button. It is filled as far as the player has come, from 0 to 1.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Image;

class MainFeatureProgress : public BaseUIComp {
  FIELDS(MainFeatureProgress)
  float fillMinValue = 0, fillMaxValue = 1;  // how far the picture of the ring is filled at progress 0 and at progress 1
  Ref<Image> fill;
  Ref<Object> vfx;  // a spark that runs along while the ring grows
  Ref<ClipPlayer> anim;

  void SetFill(float percent);
  void FillImmediate(float percent);
  // Lets the ring grow within a second, then calls `callback`. A full ring is shown for another second before that.
  void FillTween(float fromPercent, float toPercent, Action<> callback = {});
  // Where `x` lies between A and B, there the result lies between C and D.
  static float Remap(float x, float A, float B, float C, float D) { return (x - A) / (B - A) * (D - C) + C; }

  void OnDisable() override;

 private:
  float FillOf(float percent) const { return fillMinValue + (fillMaxValue - fillMinValue) * percent; }
};
