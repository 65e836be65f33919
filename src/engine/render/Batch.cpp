// Batch.cpp: turns what is drawn into vertices and triangles, and collects them in DrawSteps. StepSender sends these to the
// driver; of a frame only those parts that have changed, which FrameChanges finds.
#include "engine/render/Batch.h"

#include <cassert>

#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "engine/render/SoftDisc.h"
#include "engine/render/StepSender.h"
#include "engine/screen/Device.h"
#include "engine/screen/Fingerprint.h"
#include "engine/screen/FrameChanges.h"
#include "engine/text/GlyphQuad.h"

namespace {
DrawSteps drawn;  // all that has not been sent yet
StepSender sender;
FrameChanges frame;
bool isDriverLeftOut = false;
bool isDrawnByProcessor = false;  // See Device.
Batch::Statistics counted;

Res<Texture> target;  // to which `drawn` belongs; none while there is nothing to send
bool isDrawing = false;  // Batch::Begin was called, and Batch::End not yet.
DrawState state;  // how the next thing is drawn
std::vector<DrawClip> outerClips;
int openFronts = 0;  // See Batch::BeginFront.

// Sends all that was collected, and forgets it. With `onlyAreas`, nothing outside of these is drawn.
void Send(const std::vector<Tiles::Area>* onlyAreas = nullptr) {
  if (drawn.steps.empty() || !target) return;
  std::optional<int> calls;
  if (!isDriverLeftOut) calls = sender.Send(drawn, *target, {.onlyAreas = onlyAreas, .goesOn = isDrawing});
  if (!calls) frame.Forget();
  counted.steps += calls.value_or(0);
  counted.vertices += int(drawn.vertices.Size());
  drawn.Clear();
}

// Changes the stencil of the whole target.
void AddCover(eStencil stencil, uint8_t depth) {
  DrawStep& step = drawn.Begin(state);
  step.state.stencil = stencil;
  step.state.depth = depth;
  frame.AddCover(Fingerprint::Add(uint64_t(stencil), depth));
}

// ---- Needs

eNeeds NeedsOfPlain(float worldArea) {
  constexpr float MANY_PIXELS = 6000;
  if (!isDrawnByProcessor) return eNeeds::Little;
  const float pixels = worldArea * std::abs(state.view.Determinant()) / 4 * float(target->Width()) * float(target->Height());
  return pixels >= MANY_PIXELS ? eNeeds::LittleForLarge : eNeeds::Little;
}

eNeeds NeedsOf(const Mesh& mesh, const Affine& place) {
  if (!isDrawnByProcessor) return eNeeds::Everything;
  Vec2 low = mesh.vertices[0].position, high = low;
  for (const Vertex& vertex : mesh.vertices) {
    if (vertex.softness) return eNeeds::Everything;
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return NeedsOfPlain(std::abs(place.Determinant()) * (high.x - low.x) * (high.y - low.y));
}

// ---- Materials

// The number by which vertices name the material's look. 0 changes nothing.
uint8_t UseLook(const Material* material) {
  if (!material) return 0;
  if (std::optional<uint8_t> number = drawn.looks.Use(*material)) return *number;
  // The list of looks is full. What was drawn so far is sent, so the frame can no longer be compared as a whole.
  frame.GiveUp();
  Send();
  return *drawn.looks.Use(*material);
}

Tint Colored(Tint tint, const Material& material) {
  if (material.color == Color() && material.additive == 0) return tint;
  auto scale = [](uint8_t value, float factor) { return uint8_t(float(value) * Clamp01(factor) + 0.5f); };
  const Color& c = material.color;
  tint.r = scale(tint.r, c.r * c.a);
  tint.g = scale(tint.g, c.g * c.a);
  tint.b = scale(tint.b, c.b * c.a);
  tint.a = scale(tint.a, c.a * (1 - material.additive));
  return tint;
}

// How far the material has moved the texture by now. Whole textures don't count, since it repeats.
Vec2 ScrollOf(const Material* material) {
  if (!material || material->scroll == Vec2()) return {};
  auto fraction = [](double way) { return float(way - std::floor(way)); };
  return {fraction(material->scroll.x * Clock::Time()), fraction(material->scroll.y * Clock::Time())};
}

// ---- Things

bool IsUnseen() { return !isDrawing || state.clip.area.Empty(); }

// What one call of Batch::Draw adds: first its place among the steps, then its vertices, and at last its triangles. Making a
// NewThing may send all that was collected before, so pointers into `drawn` are valid only from then on.
class NewThing {
 public:
  // `needs` are those without the material.
  NewThing(const Texture* texture, const Material* material, eNeeds needs) {
    latest.texture = texture;
    latest.look = UseLook(material);
    const int mostTextures = isDrawnByProcessor ? 2 : DrawStep::MOST_TEXTURES;
    textureNumber = drawn.UseTexture(texture, state, latest.look ? eNeeds::Everything : needs, mostTextures);
    latest.firstVertex = uint32_t(drawn.vertices.Size());
    latest.firstTriangle = uint32_t(drawn.triangles.Size());
  }

  Vertex* AddVertices(size_t count) { return drawn.vertices.Add(count); }
  Vertex At(Vec2 position, Vec2 uv, Tint tint) const { return {position, uv, tint, textureNumber, latest.look}; }

  // `corners` name the vertices, counted from the thing's first one.
  void Finish(std::span<const uint32_t> corners) {
    drawn.AddTriangles(corners, latest.firstVertex);
    TellFrame();
  }
  // For vertices that make quads: four for each, which go around it.
  void FinishQuads() {
    drawn.AddQuads(latest.firstVertex);
    TellFrame();
  }

 private:
  void TellFrame() const {
    if (frame.IsComparing()) frame.AddThing(latest, drawn);
  }

  LatestThing latest;
  uint8_t textureNumber;
};
}  // namespace

// ---- Targets and frames

void Batch::Begin(const Res<Texture>& to, const Affine& view, const Color* clear) {
  if (isDrawing) End();
  const bool isInFrameOfOther = frame.IsOpen() && !frame.IsFor(to);
  if (isInFrameOfOther) return Log::Error("A texture can't be drawn while the frame is");
  if (!Device::OpenHidden()) return;
  isDrawnByProcessor = Device::IsDrawnByProcessor();
  if (!frame.IsOpen()) to->RenewStamp();
  target = to;
  isDrawing = true;
  openFronts = 0;
  state = DrawState();
  state.view = view;
  state.clip.area = {0, 0, to->Width(), to->Height()};
  outerClips.clear();
  const bool keepsFormerPicture = drawn.steps.empty() && !clear;
  if (keepsFormerPicture) frame.GiveUp();
  DrawStep& begin = drawn.Begin(state);
  begin.state.stencil = eStencil::Begin;
  if (!clear) return;
  begin.clear = *clear;
  frame.AddCover(Fingerprint::Add(1, clear, sizeof *clear));
}

void Batch::End() {
  if (!isDrawing) return;
  isDrawing = false;
  if (frame.IsOpen()) return;  // EndFrame sends it.
  Send();
  target = nullptr;
}

void Batch::BeginFrame(const Res<Texture>& to) { frame.Begin(to); }

void Batch::EndFrame() {
  if (isDrawing) End();
  Send(frame.End());
  target = nullptr;
}

void Batch::ForgetFrame() { frame.Forget(); }

const Affine& Batch::View() { return state.view; }

float Batch::PixelsPerUnit() {
  if (!target) return 1;
  return std::sqrt(std::abs(state.view.Determinant()) * float(target->Width()) * float(target->Height())) / 2;
}

// ---- Drawing

void Batch::Draw(const Sprite& sprite, const Affine& place, Tint tint, const Material* material) {
  if (IsUnseen() || !sprite.texture) return;
  const Rect to = sprite.Visible();
  const float worldArea = std::abs(place.Determinant()) * to.width * to.height;
  NewThing thing(sprite.texture.Get(), material, NeedsOfPlain(worldArea));

  if (material) tint = Colored(tint, *material);
  const bool isScrolling = material && material->scroll != Vec2();
  const Vec2 scroll = ScrollOf(material);
  Rect from = isScrolling ? sprite.TextureRect() : sprite.SingleRect();
  from.x += scroll.x;
  from.y += scroll.y;

  const Vec2 low = place.Apply(to.Min()), across = place.ApplyVector({to.width, 0}), up = place.ApplyVector({0, to.height});
  Vertex* corner = thing.AddVertices(4);
  corner[0] = thing.At(low, {from.x, from.y}, tint);
  corner[1] = thing.At(low + across, {from.Right(), from.y}, tint);
  corner[2] = thing.At(low + across + up, {from.Right(), from.Top()}, tint);
  corner[3] = thing.At(low + up, {from.x, from.Top()}, tint);
  thing.FinishQuads();
}

void Batch::Draw(const Mesh& mesh, const Affine& place, const Texture* texture, const Material* material) {
  if (IsUnseen() || mesh.Empty()) return;
  NewThing thing(texture ? texture : SoftDisc::Get(), material, NeedsOf(mesh, place));
  const Vec2 scroll = ScrollOf(material);
  Vertex* to = thing.AddVertices(mesh.vertices.size());
  for (const Vertex& from : mesh.vertices) {
    const bool isPlainColor = !texture && !from.softness;
    const Vec2 uv = isPlainColor ? SoftDisc::MIDDLE : from.uv + scroll;
    *to = thing.At(place.Apply(from.position), uv, material ? Colored(from.tint, *material) : from.tint);
    to->edge = from.edge;
    to->softness = from.softness;
    to++;
  }
  thing.Finish(mesh.triangles);
}

void Batch::DrawGlyphs(std::span<const GlyphQuad> letters, const Affine& place, const Texture* texture, const GlyphLayer& wanted,
                       const Material* material) {
  if (IsUnseen() || letters.empty()) return;
  NewThing thing(texture, material, eNeeds::Everything);
  GlyphLayer layer = wanted;
  if (material) layer.tint = Colored(layer.tint, *material);
  WriteGlyphs(letters, layer, place, *texture, PixelsPerUnit(), thing.At({}, {}, {}), thing.AddVertices(letters.size() * 4));
  thing.FinishQuads();
}

Mesh& Batch::Scratch() {
  static Mesh scratch;
  scratch.Clear();
  return scratch;
}

// ---- Clips and masks

Batch::Clip::Clip(const Rect& world, const SoftEdges& soft) {
  outerClips.push_back(state.clip);
  if (!target) return;
  const Vec2 a = state.view.Apply(world.Min()), b = state.view.Apply(world.Max());
  const int width = target->Width(), height = target->Height();
  const Tiles::Area area = {
      int(std::lround(PixelAt(std::min(a.x, b.x), width))), int(std::lround(PixelAt(std::min(a.y, b.y), height))),
      int(std::lround(PixelAt(std::max(a.x, b.x), width))), int(std::lround(PixelAt(std::max(a.y, b.y), height)))};
  const float pixels = PixelsPerUnit();
  state.clip = state.clip.CutAt(area, {soft.below * pixels, soft.above * pixels, soft.beside * pixels});
}

Batch::Clip::~Clip() {
  if (outerClips.empty()) return;  // Begin was called meanwhile.
  state.clip = outerClips.back();
  outerClips.pop_back();
}

// A mask that shows its inside raises the depth where its shapes lie. One that shows its outside first raises the depth
// everywhere, and its shapes lower it again. In both cases things are then drawn where the depth is one more than before.
void Batch::BeginMask(eMask mask, float cutoff) {
  state.cutoff = cutoff;
  if (mask == eMask::ShowsInside) {
    state.stencil = eStencil::Mark;
    return;
  }
  AddCover(eStencil::RaiseAll, state.depth);
  state.depth++;
  state.stencil = eStencil::Unmark;
}

void Batch::EndMask() {
  if (state.stencil == eStencil::Mark) state.depth++;
  state.stencil = eStencil::Plain;
  state.cutoff = 0;
}

void Batch::PopMask() {
  if (state.depth == 0) return;
  state.depth--;
  AddCover(eStencil::Restore, state.depth);
}

void Batch::BeginFront() {
  openFronts++;
  state.stencil = eStencil::Front;
}

void Batch::SetFrontCutoff(float cutoff) { state.cutoff = cutoff; }

void Batch::EndFront() {
  assert(openFronts > 0);
  openFronts--;
  if (openFronts > 0) return;  // What is drawn around this part still needs to know which pixels are covered.
  state.stencil = eStencil::Plain;
  state.cutoff = 0;
  AddCover(eStencil::Restore, state.depth);
}

void Batch::BeginWorldMask(float cutoff) {
  state.stencil = eStencil::MarkWorld;
  state.cutoff = cutoff;
}

void Batch::EndWorldMask() {
  state.stencil = eStencil::Plain;
  state.cutoff = 0;
}

void Batch::SetWorldMask(eWorldMask mask) { state.worldMask = mask; }

// ---- For tests and benchmarks

Batch::Statistics Batch::Counted() { return counted; }
void Batch::ResetCounted() { counted = {}; }
void Batch::LeaveOutDriver(bool leaveOut) { isDriverLeftOut = leaveOut; }
