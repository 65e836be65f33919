// DrawSteps.h: what Batch collects until StepSender sends it to the graphics driver. All triangles that are drawn with the
// same settings, one after the other, make one step, and each step costs one call of the driver.
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "engine/render/Batch.h"
#include "engine/render/DrawClip.h"
#include "engine/render/Looks.h"
#include "engine/render/Mesh.h"
#include "engine/screen/Tiles.h"

class Texture;

// What a step does with the stencil: a byte beside each pixel of the target that says which masks cover the pixel. Seven
// bits hold a depth, the number of masks around the pixel. The eighth one belongs to the masks of the world.
enum class eStencil : uint8_t {
  Begin,      // Empties the stencil, and fills the target with a color if the step has one. Draws no triangles.
  Plain,      // Draws where the pixel has the step's depth.
  Front,      // Draws there, too, and raises the depth, so that nothing else is drawn over it.
  Mark,       // Raises the depth there, unseen.
  Unmark,     // Lowers the depth there, unseen.
  MarkWorld,  // Adds to the masks of the world, unseen.
  RaiseAll,   // As Mark, on the whole target. Needs no triangles.
  Restore,    // Brings each pixel that is deeper back to the step's depth. Needs no triangles.
};

// All that Batch and the driver must know to draw a thing, beside its triangles and textures.
struct DrawState {
  Affine view;  // from the world to -1..1 of the target
  DrawClip clip;
  uint8_t depth = 0;  // how many masks are open
  eStencil stencil = eStencil::Plain;
  Batch::eWorldMask worldMask = Batch::eWorldMask::Ignore;
  float cutoff = 0;  // Fainter pixels count as empty, where the stencil changes.

  bool operator==(const DrawState& other) const {
    return std::memcmp(&view, &other.view, sizeof view) == 0 && clip == other.clip && depth == other.depth &&
           stencil == other.stencil && worldMask == other.worldMask && cutoff == other.cutoff;
  }
};

// Which pixel lies at a place between -1 and 1 of a target with so many pixels.
inline float PixelAt(float place, int size) { return Clamp((place + 1) / 2, -1.0f, 2.0f) * float(size); }

struct DrawStep {
  static constexpr int MOST_TEXTURES = 8;

  DrawState state;
  uint32_t first = 0, count = 0;  // which part of DrawSteps::triangles belongs to this step
  uint32_t firstThing = 0;        // in DrawSteps::things
  std::optional<Color> clear;     // of eStencil::Begin
  bool isPlain = false;           // It has one texture, no material and no soft edges, so a simple program can draw it.
  int textureCount = 0;
  const Texture* textures[MOST_TEXTURES];
};

// What one call of Batch::Draw has added. Of a frame in which little has changed, only some things are sent.
struct DrawnThing {
  uint32_t first = 0, count = 0;  // in DrawSteps::triangles
  Tiles::Area area;               // the pixels that it may touch
};

// A list that keeps its memory when it is emptied, and whose new items are not cleared before they are written.
template <class T>
class WriteBuffer {
 public:
  // Room for so many items at the end. Earlier pointers into the list are no longer valid.
  T* Add(size_t count) {
    if (used + count > items.size()) items.resize(std::max(used + count, items.size() * 2));
    used += count;
    return &items[used - count];
  }
  void Clear() { used = 0; }
  size_t Size() const { return used; }
  const T* Data() const { return items.data(); }
  const T& operator[](size_t index) const { return items[index]; }

 private:
  std::vector<T> items;
  size_t used = 0;
};

// What a thing needs of the program that draws it. Without a graphics chip each pixel pays for all that its program can do:
// edges of letters, several textures, materials. Large things that need none of it are then drawn by a simple program, in
// steps of their own.
enum class eNeeds : uint8_t {
  Everything,
  Little,          // Colors as they are, and no soft edges: each program will do.
  LittleForLarge,  // The same for so many pixels that the simple program is worth a step.
};

struct DrawSteps {
  WriteBuffer<Vertex> vertices;
  WriteBuffer<uint32_t> triangles;  // three places in `vertices` each
  std::vector<DrawStep> steps;
  std::vector<DrawnThing> things;
  Looks looks;

  DrawStep& Begin(const DrawState& state);
  // Makes the latest step ready for a thing with this texture, or begins a new one if that step can't draw it. Gives the
  // number by which the thing's vertices name the texture. `mostTextures` is how many a step may have.
  uint8_t UseTexture(const Texture* texture, const DrawState& state, eNeeds needs, int mostTextures);
  // Adds triangles to the latest step. They count their vertices from `firstVertex` on.
  void AddTriangles(std::span<const uint32_t> corners, uint32_t firstVertex);
  // The same for quads: each has four of the vertices from `firstVertex` on, which go around it.
  void AddQuads(uint32_t firstVertex);
  void Clear();
};
