// CanvasFollowDevice.h: chooses for each shape of the screen whether a canvas fits the screen's width, its height, or
// something between.
#pragma once
#include "engine/scene/Component.h"

class CanvasScaler;

struct ResolutionInfor {
  FIELDS(ResolutionInfor)
  float Aspect = 0;
  float Scaler = 0;  // CanvasScaler::match for this shape: 0 fits the width, 1 the height
};

class CanvasFollowDevice : public Component {
  FIELDS(CanvasFollowDevice)
  bool IsInvert = false;  // The aspects below are height divided by width, instead of width by height.
  std::vector<ResolutionInfor> Resolutions = {{1.3339844f, 0}, {1.7777778f, 0}, {2.1662223f, 0}};  // in ascending order
  Ref<CanvasScaler> canvasScaler;

  void OrderResolutions();
  void FixCamSizeFollowScreen();
  void Awake() override;
  void OnRectChange() override { FixCamSizeFollowScreen(); }
};
