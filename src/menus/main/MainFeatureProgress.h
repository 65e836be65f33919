// MainFeatureProgress.h: the ring around a feature's button: how far the player is, from 0 to 1.
#pragma once
#include "framework/ui/BaseUIComp.h"

class ClipPlayer;
class Image;

class MainFeatureProgress : public BaseUIComp {
  FIELDS(MainFeatureProgress)
  float fillMinValue = 0, fillMaxValue = 1;  // the part of the ring that is used
  Ref<Image> fill;
  Ref<Object> vfx;                           // a spark at its end while it grows
  Ref<ClipPlayer> anim;

  void SetFill(float percent);
  void FillImmediate(float percent);
  // `callback` when it has arrived; a full ring is looked at for a second first.
  void FillTween(float fromPercent, float toPercent, Action<> callback = {});
  static float Remap(float x, float A, float B, float C, float D) { return (x - A) / (B - A) * (D - C) + C; }

  void OnDisable() override;

 private:
  float FillOf(float percent) const { return fillMinValue + (fillMaxValue - fillMinValue) * percent; }
};
