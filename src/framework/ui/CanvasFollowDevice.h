// CanvasFollowDevice.h: lets a canvas fit the width of long screens and the height of wide ones, and something between.
#pragma once
#include "engine/scene/Component.h"

class CanvasScaler;

struct ResolutionInfor {
  FIELDS(ResolutionInfor)
  float Aspect = 0;
  float Scaler = 0;  // the scaler's match at this aspect: 0 the width, 1 the height
};

class CanvasFollowDevice : public Component {
  FIELDS(CanvasFollowDevice)
  bool IsInvert = false;  // aspects are height by width
  std::vector<ResolutionInfor> Resolutions = {{1.3339844f, 0}, {1.7777778f, 0}, {2.1662223f, 0}};  // in ascending order
  Ref<CanvasScaler> canvasScaler;

  void OrderResolutions();
  void FixCamSizeFollowScreen();
  void Awake() override;
  void OnRectChange() override { FixCamSizeFollowScreen(); }  // the window has another shape
};
