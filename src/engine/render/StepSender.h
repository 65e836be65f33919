// StepSender.h: sends the steps that Batch has collected to the graphics driver, OpenGL ES 3. DrawSteps.h explains what a
// step is.
#pragma once
#include "engine/render/DrawSteps.h"

class StepSender {
 public:
  struct Options {
    const std::vector<Tiles::Area>* onlyAreas = nullptr;  // Nothing else is drawn. None: the whole target.
    bool goesOn = false;                                  // More steps of the same picture follow, which need its masks.
  };
  // How many calls of the driver it took; none if the target can't be drawn to.
  std::optional<int> Send(const DrawSteps& drawn, const Texture& target, const Options& options);

 private:
  // A step in the part of the target that is drawn, with those of its triangles that lie there.
  struct Part {
    const DrawStep* step;
    Tiles::Area area;
    uint32_t first, count;  // among the triangles that are uploaded
  };

  void MakeBuffers();
  void ChooseParts(const DrawSteps& drawn, const std::vector<Tiles::Area>& areas);
  void Upload(const DrawSteps& drawn, const WriteBuffer<uint32_t>& triangles);
  void SendPart(const Part& part);

  int session = 0;  // the graphics context that has the buffers: see DeviceSession
  uint32_t vertexArray = 0, vertexBuffer = 0, triangleBuffer = 0, lookBuffer = 0;  // the driver's names
  int calls = 0;
  std::vector<Part> parts;
  WriteBuffer<uint32_t> partTriangles;
};
