// StepSender.h: sends the steps that Batch has collected to the graphics driver, OpenGL ES 3.
#pragma once
#include "engine/render/DrawSteps.h"

class StepSender {
 public:
  struct Options {
    const std::vector<Tiles::Area>* onlyAreas = nullptr;  // Nothing else is drawn. None: the whole target.
    bool goesOn = false;                                  // More steps of the same picture follow, which need its masks.
  };

  // Makes the driver's buffers, once for each graphics context. Nothing else may be called earlier.
  void Prepare();
  // How many calls of the driver it took; none if the target can't be drawn to.
  std::optional<int> Send(const DrawSteps& drawn, const Texture& target, const Options& options);

  // Without a graphics chip the processor draws, and each pixel costs time.
  bool IsSlow() const { return isSlow; }
  int TexturesPerStep() const { return isSlow ? 2 : DrawStep::MOST_TEXTURES; }

 private:
  // A step within one of the areas that have changed, with the triangles of those things only that lie in it.
  struct Part {
    const DrawStep* step;
    Tiles::Area area;
    uint32_t first, count;  // in `partTriangles`
  };

  void SendAreas(const DrawSteps& drawn, const std::vector<Tiles::Area>& areas);
  void ChooseParts(const DrawSteps& drawn, const std::vector<Tiles::Area>& areas);
  void Upload(const DrawSteps& drawn, const WriteBuffer<uint32_t>& triangles);
  void SendStep(const DrawStep& step, const Tiles::Area& area, uint32_t first, uint32_t count);
  void DrawTriangles(const DrawStep& step, uint32_t first, uint32_t count);

  int session = 0;  // the graphics context that has the buffers: see DeviceSession
  bool isSlow = false;
  uint32_t vertexArray = 0, vertexBuffer = 0, triangleBuffer = 0, lookBuffer = 0;  // the driver's names
  int calls = 0;
  std::vector<Part> parts;
  WriteBuffer<uint32_t> partTriangles;
};
