// FrameChanges.h: finds out which parts of the frame differ from what it has shown since the last time, so that only those
// are drawn again. It looks at all that decides about the pixels of the drawn things, not at the pixels themselves.
#pragma once
#include "engine/render/DrawSteps.h"

// The vertices and triangles that were added last to DrawSteps: all from these places on.
struct LatestThing {
  const Texture* texture;
  uint8_t look;  // as in Vertex
  uint32_t firstVertex, firstTriangle;
};

class FrameChanges {
 public:
  // All that is drawn to this texture until End is compared with what was drawn the last time.
  void Begin(const Res<Texture>& frame);
  bool IsOpen() const { return texture.Get(); }
  bool IsFor(const Res<Texture>& other) const { return texture.Get() == other.Get(); }

  // Something new covers the whole frame. `number` stands for what it is: see Fingerprint.
  void AddCover(uint64_t number);
  void AddThing(const LatestThing& thing, DrawSteps& drawn);
  // This frame can't be compared: all of it is drawn. Does nothing between two frames.
  void GiveUp();
  // From Begin to End, unless it has given up. Only then it needs to know of things.
  bool IsComparing() const { return IsOpen() && !isWhole; }

  // What must be drawn again, in a few rectangles. None: everything. The list is valid until the next frame.
  const std::vector<Tiles::Area>* End();
  // The texture may have lost what it showed, so the next frame is drawn whole.
  void Forget() { tiles.Forget(); }

 private:
  uint64_t NumberOf(const DrawState& state);

  Res<Texture> texture;  // none between two frames
  bool isWhole = false;  // GiveUp was called
  bool isEmpty = true;  // Nothing was drawn yet.
  Tiles tiles;

  // The texture as it was when the last frame ended. Another stamp means that somebody else has drawn there since.
  uint64_t lastStamp = 0;
  int lastSession = 0;

  // Most things are drawn with the same state as the one before.
  DrawState latestState;
  uint64_t latestStateNumber = 0;  // 0: none yet
};
