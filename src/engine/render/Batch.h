// Batch.h: everything that is seen is drawn through here. Batch collects it, and sends it to the graphics driver in as few
// steps as possible.
//
//   Batch::Begin(target, view, &background);      // the frame, or a texture
//   Batch::Draw(*sprite, object->World(), Color(1, 0, 0));
//   Batch::End();
//
// Things appear in the order in which they are drawn. Colors, materials and a change between a few textures cost no step;
// masks, clipping and another view do.
#pragma once
#include <span>

#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

class Sprite;
class Texture;
struct GlyphLayer;
struct GlyphQuad;

namespace Batch {
// Everything until End is drawn to this target. `view` takes places in the world to -1..1 of the target. The target is first
// filled with the color `clear`; without one it keeps what it shows.
void Begin(const Res<Texture>& target, const Affine& view, const Color* clear);
void End();
const Affine& View();
// How many pixels of the target one unit of the world takes.
float PixelsPerUnit();

// All that is drawn to the target between BeginFrame and EndFrame is compared with what the target shows since the last
// time. Only where something has changed it is drawn again. Nothing can be drawn to another target meanwhile.
void BeginFrame(const Res<Texture>& target);
void EndFrame();
// The next frame is drawn whole, since the target may have lost what it showed.
void ForgetFrame();

void Draw(const Sprite& sprite, const Affine& place, Tint tint, const Material* material = nullptr);
// Without a texture the mesh shows its plain colors.
void Draw(const Mesh& mesh, const Affine& place, const Texture* texture, const Material* material = nullptr);

// A text draws its letters once for each layer: shadow, outline and face.
void DrawGlyphs(std::span<const GlyphQuad> letters, const Affine& place, const Texture* texture, const GlyphLayer& layer,
                const Material* material = nullptr);

// An empty mesh for shapes that are built anew each time. It is always the same one, so draw it before you ask again.
Mesh& Scratch();

// Where things fade towards the edges of a clip: over so many units of the world.
struct SoftEdges {
  float below = 0, above = 0;
  float beside = 0;  // at the left and at the right
};
// As long as a Clip lives, everything is cut at its rectangle of the world, and also at the clips around it.
class [[nodiscard]] Clip {
 public:
  explicit Clip(const Rect& world, const SoftEdges& soft = {});
  ~Clip();
  Clip(const Clip&) = delete;
};

// A mask: what is drawn between BeginMask and EndMask is not seen itself. From EndMask to PopMask things are seen only
// inside it, or only outside. Masks nest. Pixels with less alpha than `cutoff` don't belong to the mask.
enum class eMask : uint8_t { ShowsInside, ShowsOutside };
void BeginMask(eMask mask = eMask::ShowsInside, float cutoff = 0.5f);
void EndMask();
void PopMask();

// From BeginFront to EndFront each pixel shows only the first thing that covers it. So what is drawn from the front to the
// back can be half-transparent as a whole. Pixels with less alpha than the cutoff cover nothing and aren't drawn. If these
// calls nest, all counts as one.
void BeginFront();
void SetFrontCutoff(float cutoff);
void EndFront();

// Masks of the world, which don't nest: all shapes between BeginWorldMask and EndWorldMask add to one common mask.
// SetWorldMask says how it cuts what is drawn from then on.
enum class eWorldMask : uint8_t { Ignore, Inside, Outside };
void BeginWorldMask(float cutoff);
void EndWorldMask();
void SetWorldMask(eWorldMask mask);

struct Statistics {
  int steps = 0;  // calls of the driver
  int vertices = 0;
};
// Of everything since the last ResetCounted.
Statistics Counted();
void ResetCounted();
// For benchmarks: everything is collected as ever, and nothing is sent.
void LeaveOutDriver(bool leaveOut);
}  // namespace Batch
