// Batch.h: collects everything that is drawn and sends it to the driver in as few steps as possible.
//
//   Batch::Begin(target, view, &background);      // the frame, or a texture
//   Batch::Draw(*sprite, object->World(), Color(1, 0, 0));
//   Batch::End();
//
// Things appear in the order in which they are drawn. Colours, materials and a change between a few textures cost no
// step; masks, clipping and another view do.
#pragma once
#include "engine/render/Material.h"
#include "engine/render/Mesh.h"

class Texture;

namespace Batch {
// `view` takes places in the world to -1..1 of the target. Without a colour, what the target shows stays.
void Begin(const Res<Texture>& target, const Affine& view, const Color* clear);
const Affine& View();
void End();
// All that is drawn to one target between these two is compared with what it shows since the last time, and only where something
// has changed it is drawn again.
void BeginFrame(const Res<Texture>& target);
void EndFrame();
// The next frame is drawn whole.
void ForgetFrame();
// How many pixels of the target one unit of the world takes.
float PixelsPerUnit();

void Draw(const Sprite& sprite, const Affine& place, Tint tint, const Material* material = nullptr);
// Meshes without a texture are plain colour.
void Draw(const Mesh& mesh, const Affine& place, const Texture* texture, const Material* material = nullptr);
// Letters: quads of a page of distances, drawn once for each layer of a text (shadow, outline, face).
struct GlyphLayer {
  float grow = 0;      // moves the edge outward, in parts of the font size
  float softness = 0;  // likewise; sharp to the pixel when 0
  Vec2 offset;         // in the text's own units
  Tint tint;
  bool ownColors = false;  // multiply by those of the letters, or by their alpha alone
};
void DrawGlyphs(const Mesh& mesh, const Affine& place, const Texture* texture, const GlyphLayer& layer,
                const Material* material = nullptr);
// Work space for shapes that are built anew each time: the same mesh, emptied, at each call.
Mesh& Scratch();

// Everything until PopClip is cut at this rectangle of the world; inside another one, at both. Towards its lower and upper edge, and
// towards those beside, things may fade, over as many units of the world.
void PushClip(const Rect& world, float fadeBelow = 0, float fadeAbove = 0, float fadeBeside = 0);
void PopClip();

// What is drawn between BeginMask and EndMask is not seen, but from EndMask to PopMask things are seen only where it has
// covered (outside: only where it has not). Masks nest. Pixels below `cutoff` of full opacity don't cover.
void BeginMask(bool outside = false, float cutoff = 0.5f);
void EndMask();
void PopMask();

// From BeginFront to EndFront each pixel shows only the first thing that covers it. So what is drawn from the front to the back can
// be half-transparent as a whole. Pixels below `cutoff` cover nothing and aren't drawn.
void BeginFront(float cutoff);
void EndFront();

// The masks of the world lie in all of it at once: shapes between BeginWorldMask and EndWorldMask add to them, and what
// is drawn after SetWorldMask heeds them or not.
enum class eWorldMask : uint8_t { Ignore, Inside, Outside };
void BeginWorldMask(float cutoff);
void EndWorldMask();
void SetWorldMask(eWorldMask heed);

struct Statistics {
  int steps = 0;  // calls to the driver
  int vertices = 0;
};
// Of everything since the last Reset.
Statistics Counted();
void ResetCounted();
// For benchmarks: everything is collected as ever, and nothing is sent.
void LeaveOutDriver(bool leaveOut);
}  // namespace Batch
