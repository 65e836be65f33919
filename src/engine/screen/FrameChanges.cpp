/*
 * Folds what decides about a thing's pixels into one number and enters it, with the pixels that
 * the thing may touch, into Tiles, which tells what differs from the last frame. Begin opens a
 * frame and drops the former numbers if the texture no longer holds that picture. AddCover and
 * AddThing follow in drawing order, and End closes the frame. After GiveUp, End answers with null,
 * so that everything is drawn.
 */
#include "engine/screen/FrameChanges.h"

#include <cassert>

#include "engine/pictures/Texture.h"
#include "engine/screen/DeviceSession.h"
#include "engine/screen/Fingerprint.h"

// The pixels that a rectangle of the world may touch, with a pixel around them for edges that end between two.
static Tiles::Area PixelsOf(const Rect& world, const DrawState& state, const Texture& target) {
  const Rect place = state.view.ApplyRect(world);
  const int width = target.Width(), height = target.Height();
  // The far sides are excluded, so they get 2 where the near sides lose 1: edges at pixels 10.4
  // and 20.6 give 9 and 22, which means pixels 9 to 21.
  const Tiles::Area area = {int(std::floor(PixelAt(place.x, width))) - 1, int(std::floor(PixelAt(place.y, height))) - 1,
                            int(std::floor(PixelAt(place.Right(), width))) + 2, int(std::floor(PixelAt(place.Top(), height))) + 2};
  return area.Both(state.clip.area);
}

void FrameChanges::Begin(const Res<Texture>& frame) {
  texture = frame;
  isWhole = false;
  isEmpty = true;
  const bool showsLastFrame = lastStamp == frame->Stamp() && lastSession == DeviceSession();
  if (!showsLastFrame) tiles.Forget();
  tiles.Begin(frame->Width(), frame->Height());
}

void FrameChanges::GiveUp() {
  isWhole = true;
  isEmpty = false;
}

void FrameChanges::AddCover(uint64_t number) {
  if (!IsOpen()) return;
  isEmpty = false;
  tiles.Add({0, 0, texture->Width(), texture->Height()}, number);
}

uint64_t FrameChanges::NumberOf(const DrawState& state) {
  const bool isKnown = latestStateNumber != 0 && latestState == state;
  if (isKnown) return latestStateNumber;
  uint64_t number = uint64_t(state.depth) << 16 | uint64_t(state.stencil) << 8 | uint64_t(state.worldMask);
  number = Fingerprint::Add(number, &state.view, sizeof state.view);
  number = Fingerprint::Add(number, &state.clip, sizeof state.clip);
  number = Fingerprint::Add(number, &state.cutoff, sizeof state.cutoff);
  latestState = state;
  latestStateNumber = number | 1;  // never 0
  return latestStateNumber;
}

void FrameChanges::AddThing(const LatestThing& thing, DrawSteps& drawn) {
  assert(IsComparing());
  const DrawState& state = drawn.steps.back().state;
  uint64_t number = Fingerprint::Add(NumberOf(state), thing.texture->Stamp());
  if (thing.look) number = Fingerprint::Add(number, &drawn.looks.At(thing.look), sizeof(Look));

  Vec2 low = drawn.vertices[thing.firstVertex].position, high = low;
  for (size_t i = thing.firstVertex; i < drawn.vertices.Size(); i++) {
    Vertex vertex = drawn.vertices[i];
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    // These two only name the texture and the look, whose contents are in the number already.
    vertex.texture = 0;
    vertex.look = 0;
    number = Fingerprint::Add(number, &vertex, sizeof vertex);
  }
  // Indices count from the thing's own first vertex, so its number stays the same when its place
  // in the list shifts: index 42 with first vertex 40 enters as 2.
  for (size_t i = thing.firstTriangle; i < drawn.triangles.Size(); i++)
    number = Fingerprint::Add(number, drawn.triangles[i] - thing.firstVertex);

  const Tiles::Area area = PixelsOf({low.x, low.y, high.x - low.x, high.y - low.y}, state, *texture);
  drawn.things.push_back({thing.firstTriangle, uint32_t(drawn.triangles.Size()) - thing.firstTriangle, area});
  tiles.Add(area, number);
}

const std::vector<Tiles::Area>* FrameChanges::End() {
  const Res<Texture> frame = std::exchange(texture, nullptr);
  // Nothing was drawn, so the stamp and the tiles' former numbers stay as they are for the next
  // comparison.
  if (isEmpty) return nullptr;
  lastStamp = frame->Stamp();
  lastSession = DeviceSession();
  if (!isWhole) return &tiles.End();
  // AddThing must not be called after GiveUp, so the numbers may be incomplete and can't serve the
  // next frame.
  tiles.Forget();
  return nullptr;
}
