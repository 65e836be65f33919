// Batch.cpp: turns what is drawn into vertices and triangles, and sorts them into steps (DrawSteps.h). StepSender sends them.
#include "engine/render/Batch.h"

#include <span>

#include "engine/core/Clock.h"
#include "engine/render/Device.h"
#include "engine/render/DeviceSession.h"
#include "engine/render/DrawSteps.h"
#include "engine/render/Fingerprint.h"
#include "engine/render/GlyphMaker.h"
#include "engine/render/Sprite.h"
#include "engine/render/StepSender.h"
#include "engine/render/Texture.h"

namespace {
DrawSteps drawn;  // all that has not been sent yet
StepSender sender;
bool isDriverLeftOut = false;
Batch::Statistics counted;

Res<Texture> target;
bool isDrawing = false;  // Batch::Begin was called, and Batch::End not yet.
DrawState state;         // how the next thing is drawn
std::vector<DrawClip> outerClips;

// The frame, whose tiles remember what it shows. See Batch::BeginFrame.
struct Frame {
  bool isOpen = false;
  bool isWhole = false;  // It is sent as it comes, without a look at the tiles.
  Tiles tiles;

  // The texture as it was when the frame was last sent. Another stamp means that somebody else has drawn there since.
  uint64_t stamp = 0;
  int session = 0;

  // The latest thing's state and its fingerprint, which most things share with the one before.
  DrawState latestState;
  uint64_t latestStateNumber = 0;  // 0: none yet
};
Frame frame;

Tiles::Area WholeTarget() { return {0, 0, target->Width(), target->Height()}; }

// Sends all that was collected, and forgets it.
void Send() {
  if (drawn.steps.empty() || !target) return;
  std::optional<int> calls;
  if (!isDriverLeftOut) {
    const bool isOnlyWhatHasChanged = frame.isOpen && !frame.isWhole;
    const std::vector<Tiles::Area>* changed = isOnlyWhatHasChanged ? &frame.tiles.End() : nullptr;
    calls = sender.Send(drawn, *target, {.onlyAreas = changed, .goesOn = isDrawing});
  }
  if (!calls) frame.tiles.Forget();
  counted.steps += calls.value_or(0);
  counted.vertices += int(drawn.vertices.Size());
  drawn.Clear();
}

// ---- Steps

// What a thing needs of the program that draws it. Without a graphics chip each pixel pays for all that its program can do: edges
// of letters, several textures, materials. Large things that need none of it are then drawn by a simple program, in steps of
// their own.
enum class eNeeds : uint8_t {
  Everything,
  Little,  // Colors as they are, and no soft edges: each program will do.
  LittleForLarge,  // The same for so many pixels that the simple program is worth a step.
};

eNeeds NeedsOfPlain(float worldArea) {
  constexpr float MANY_PIXELS = 6000;
  if (!sender.IsSlow()) return eNeeds::Little;
  const float pixels = worldArea * std::abs(state.view.Determinant()) / 4 * float(target->Width()) * float(target->Height());
  return pixels >= MANY_PIXELS ? eNeeds::LittleForLarge : eNeeds::Little;
}

eNeeds NeedsOf(const Mesh& mesh, const Affine& place) {
  if (!sender.IsSlow()) return eNeeds::Everything;
  Vec2 low = mesh.vertices[0].position, high = low;
  for (const Vertex& vertex : mesh.vertices) {
    if (vertex.softness) return eNeeds::Everything;
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return NeedsOfPlain(std::abs(place.Determinant()) * (high.x - low.x) * (high.y - low.y));
}

DrawStep& AddStep() {
  DrawStep& step = drawn.steps.emplace_back();
  step.state = state;
  step.first = uint32_t(drawn.triangles.Size());
  step.firstThing = uint32_t(drawn.things.size());
  return step;
}

// A step without triangles, for the whole target.
void AddCover(eStencil stencil, uint8_t depth) {
  DrawStep& step = AddStep();
  step.state.stencil = stencil;
  step.state.depth = depth;
  if (frame.isOpen) frame.tiles.Add(WholeTarget(), Fingerprint::Add(uint64_t(stencil), depth));
}

bool CanDraw(const DrawStep& step, eNeeds needs) {
  return step.isPlain ? needs != eNeeds::Everything : needs != eNeeds::LittleForLarge;
}

// The latest step goes on if it can draw a thing with this texture and these needs; else a new one begins. Gives the number by
// which the thing's vertices name the texture.
uint8_t ChooseStep(const Texture* texture, eNeeds needs = eNeeds::Everything) {
  const bool canGoOn = !drawn.steps.empty() && drawn.steps.back().state == state && CanDraw(drawn.steps.back(), needs);
  if (canGoOn) {
    DrawStep& step = drawn.steps.back();
    for (int i = step.textureCount - 1; i >= 0; i--)
      if (step.textures[i] == texture) return uint8_t(i);
    const bool hasRoom = !step.isPlain && step.textureCount < sender.TexturesPerStep();
    if (hasRoom) {
      step.textures[step.textureCount] = texture;
      return uint8_t(step.textureCount++);
    }
  }
  DrawStep& step = AddStep();
  step.isPlain = needs == eNeeds::LittleForLarge;
  step.textureCount = 1;
  step.textures[0] = texture;
  return 0;
}

// ---- Things, and what the frame knows of them

uint64_t FingerprintOf(const DrawState& of) {
  uint64_t number = uint64_t(of.depth) << 16 | uint64_t(of.stencil) << 8 | uint64_t(of.worldMask);
  number = Fingerprint::Add(number, &of.view, sizeof of.view);
  number = Fingerprint::Add(number, &of.clip, sizeof of.clip);
  number = Fingerprint::Add(number, &of.cutoff, sizeof of.cutoff);
  return number | 1;  // never 0
}

// The pixels that a rectangle of the world may touch.
Tiles::Area PixelsOf(const Rect& world) {
  const Rect place = state.view.ApplyRect(world);
  auto pixel = [](float at, int size) { return int(std::floor(Clamp((at + 1) / 2, -1.0f, 2.0f) * float(size))); };
  const int width = target->Width(), height = target->Height();
  // With a pixel around it, for edges that end between two.
  const Tiles::Area area = {pixel(place.x, width) - 1, pixel(place.y, height) - 1, pixel(place.Right(), width) + 2,
                            pixel(place.Top(), height) + 2};
  return area.Both(state.clip.area);
}

// Where the vertices and triangles of a thing begin, which have just been added to the latest step.
struct AddedThing {
  const Texture* texture;
  uint8_t look;
  uint32_t firstVertex, firstTriangle;
};

// Tells the frame where the thing lies, and all that decides about its pixels.
void TellFrame(const AddedThing& thing) {
  if (frame.latestStateNumber == 0 || !(frame.latestState == state)) {
    frame.latestState = state;
    frame.latestStateNumber = FingerprintOf(state);
  }
  uint64_t number = Fingerprint::Add(frame.latestStateNumber, thing.texture->Stamp());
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
  for (size_t i = thing.firstTriangle; i < drawn.triangles.Size(); i++)
    number = Fingerprint::Add(number, drawn.triangles[i] - thing.firstVertex);

  const Tiles::Area area = PixelsOf({low.x, low.y, high.x - low.x, high.y - low.y});
  drawn.things.push_back({thing.firstTriangle, uint32_t(drawn.triangles.Size()) - thing.firstTriangle, area});
  frame.tiles.Add(area, number);
}

// Adds the triangles of a thing whose vertices are there already. They count from its first vertex.
void FinishThing(std::span<const uint32_t> triangles, const Texture* texture, uint8_t look, uint32_t firstVertex) {
  const AddedThing thing{texture, look, firstVertex, uint32_t(drawn.triangles.Size())};
  uint32_t* to = drawn.triangles.Add(triangles.size());
  for (uint32_t vertex : triangles) *to++ = firstVertex + vertex;
  drawn.steps.back().count += uint32_t(triangles.size());
  if (frame.isOpen) TellFrame(thing);
}

bool IsUnseen() { return !isDrawing || state.clip.area.Empty(); }

// ---- Materials

// The number by which vertices name the material's look. 0 changes nothing.
uint8_t UseLook(const Material* material) {
  if (!material) return 0;
  if (std::optional<uint8_t> number = drawn.looks.Use(*material)) return *number;
  // The list of looks is full. What was drawn so far is sent, so the frame can no longer be compared as a whole.
  frame.isWhole = true;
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

// A disc of distances: full in the middle, nothing at its rim. Lines use it for their smooth edges, and things without a texture
// take their plain color from its middle.
const Texture* Disc() {
  static const Res<Texture> disc = [] {
    constexpr int SIDE = 63;  // odd, so that the middle is a pixel
    constexpr float RADIUS = (SIDE - 1) / 2.0f;
    uint8_t pixels[SIDE * SIDE];
    for (int y = 0; y < SIDE; y++)
      for (int x = 0; x < SIDE; x++) {
        const float distance = Vec2(float(x) - RADIUS, float(y) - RADIUS).Length() / RADIUS;
        pixels[y * SIDE + x] = uint8_t(Clamp01(1 - distance) * 255 + 0.5f);
      }
    Res<Texture> made = Texture::Distances(SIDE, SIDE);
    made->SetPart({0, 0}, {SIDE, SIDE}, pixels);
    return made;
  }();
  return disc.Get();
}
constexpr Vec2 MIDDLE_OF_DISC = {0.5f, 0.5f};

// ---- Letters

// A letter's edge as vertices hold it. The shader shows a pixel where the texture's value is above `value`, and blends over
// `softness`.
struct GlyphEdge {
  uint8_t value, softness;
};

GlyphEdge EdgeOf(const Vertex* quad, const Texture& texture, const Batch::GlyphLayer& layer, float pixelsPerUnit) {
  constexpr float VALUE_AT_EDGE = 128.0f / 255;
  constexpr float VALUE_PER_TEXEL = VALUE_AT_EDGE / GLYPH_REACH;
  const Vertex &lowerLeft = quad[0], &upperLeft = quad[3];
  const float height = (upperLeft.position - lowerLeft.position).Length();
  const float texels = (upperLeft.uv.y - lowerLeft.uv.y) * float(texture.Height());
  const float texelsPerPixel = texels / std::max(1e-6f, height * pixelsPerUnit);
  const float softness = std::min(1.0f, std::max(texelsPerPixel, layer.softness * GLYPH_SIZE) * VALUE_PER_TEXEL);

  const float growthOfLetter = float(lowerLeft.edge) / 1000;  // Bold letters say here how much heavier they are.
  float value = VALUE_AT_EDGE - (layer.grow + growthOfLetter) * GLYPH_SIZE * VALUE_PER_TEXEL;
  value = std::max(value, softness / 2);  // Distances end at the border of the letter's picture, which must not show.
  return {uint8_t(Clamp01(value) * 255 + 0.5f), uint8_t(std::max(1.0f, std::sqrt(softness) * 255 + 0.5f))};
}

Tint TintOf(const Vertex& letter, const Batch::GlyphLayer& layer, Tint layerTint) {
  const uint8_t letterAlpha = letter.tint.a;
  if (!layer.ownColors) return layerTint * Tint(letterAlpha, letterAlpha, letterAlpha, letterAlpha);
  const bool isColoredByText = letter.look != 0;  // as by <color=…>: then it takes only the alpha of the layer
  const Tint onlyAlpha(layerTint.a, layerTint.a, layerTint.a, layerTint.a);
  return (isColoredByText ? onlyAlpha : layerTint) * letter.tint;
}

// ---- Clips

// Nothing at the edge, all of it `pixels` further on: upwards or to the right, or the other way.
Ramp RisingFrom(int edge, float pixels) { return {-float(edge) / pixels, 1 / pixels}; }
Ramp FallingTo(int edge, float pixels) { return {float(edge) / pixels, -1 / pixels}; }
}  // namespace

// ---- Targets and frames

void Batch::Begin(const Res<Texture>& to, const Affine& view, const Color* clear) {
  if (isDrawing) End();
  if (!Device::OpenHidden()) return;
  sender.Prepare();
  if (!frame.isOpen) to->RenewStamp();
  target = to;
  isDrawing = true;
  state = DrawState();
  state.view = view;
  state.clip.area = WholeTarget();
  outerClips.clear();
  const bool keepsFormerPicture = frame.isOpen && drawn.steps.empty() && !clear;
  if (keepsFormerPicture) frame.isWhole = true;
  DrawStep& begin = AddStep();
  begin.state.stencil = eStencil::Begin;
  if (!clear) return;
  begin.clear = *clear;
  if (frame.isOpen) frame.tiles.Add(WholeTarget(), Fingerprint::Add(1, clear, sizeof *clear));
}

void Batch::End() {
  if (!isDrawing) return;
  isDrawing = false;
  if (frame.isOpen) return;  // EndFrame sends it.
  Send();
  target = nullptr;
}

void Batch::BeginFrame(const Res<Texture>& to) {
  const bool showsLastFrame = frame.stamp == to->Stamp() && frame.session == DeviceSession();
  if (!showsLastFrame) frame.tiles.Forget();
  frame.isOpen = true;
  frame.isWhole = false;
  frame.tiles.Begin(to->Width(), to->Height());
}

void Batch::EndFrame() {
  if (isDrawing) End();
  if (frame.isWhole) frame.tiles.Forget();
  if (target) frame.stamp = target->Stamp();
  frame.session = DeviceSession();
  Send();
  frame.isOpen = false;
  target = nullptr;
}

void Batch::ForgetFrame() { frame.tiles.Forget(); }

const Affine& Batch::View() { return state.view; }

float Batch::PixelsPerUnit() {
  if (!target) return 1;
  return std::sqrt(std::abs(state.view.Determinant()) * float(target->Width()) * float(target->Height())) / 2;
}

// ---- Drawing

void Batch::Draw(const Sprite& sprite, const Affine& place, Tint tint, const Material* material) {
  if (IsUnseen() || !sprite.texture) return;
  const uint8_t look = UseLook(material);
  if (material) tint = Colored(tint, *material);
  const bool isScrolling = material && material->scroll != Vec2();
  const Vec2 scroll = ScrollOf(material);
  Rect from = isScrolling ? sprite.TextureRect() : sprite.SingleRect();
  from.x += scroll.x;
  from.y += scroll.y;

  const Rect to = sprite.Visible();
  const float worldArea = std::abs(place.Determinant()) * to.width * to.height;
  const uint8_t texture = ChooseStep(sprite.texture.Get(), look ? eNeeds::Everything : NeedsOfPlain(worldArea));

  const uint32_t first = uint32_t(drawn.vertices.Size());
  Vertex* corner = drawn.vertices.Add(4);
  const Vec2 low = place.Apply(to.Min()), across = place.ApplyVector({to.width, 0}), up = place.ApplyVector({0, to.height});
  corner[0] = {low, {from.x, from.y}, tint, texture, look};
  corner[1] = {low + across, {from.Right(), from.y}, tint, texture, look};
  corner[2] = {low + across + up, {from.Right(), from.Top()}, tint, texture, look};
  corner[3] = {low + up, {from.x, from.Top()}, tint, texture, look};
  static constexpr uint32_t TRIANGLES[] = {0, 1, 2, 0, 2, 3};
  FinishThing(TRIANGLES, sprite.texture.Get(), look, first);
}

void Batch::Draw(const Mesh& mesh, const Affine& place, const Texture* texture, const Material* material) {
  if (IsUnseen() || mesh.Empty()) return;
  const uint8_t look = UseLook(material);
  const Vec2 scroll = ScrollOf(material);
  const Texture* usedTexture = texture ? texture : Disc();
  const uint8_t textureNumber = ChooseStep(usedTexture, look ? eNeeds::Everything : NeedsOf(mesh, place));

  const uint32_t first = uint32_t(drawn.vertices.Size());
  Vertex* to = drawn.vertices.Add(mesh.vertices.size());
  for (const Vertex& from : mesh.vertices) {
    const bool isPlainColor = !texture && !from.softness;
    *to = from;
    to->position = place.Apply(from.position);
    to->uv = isPlainColor ? MIDDLE_OF_DISC : from.uv + scroll;
    if (material) to->tint = Colored(from.tint, *material);
    to->texture = textureNumber;
    to->look = look;
    to++;
  }
  FinishThing(mesh.triangles, usedTexture, look, first);
}

void Batch::DrawGlyphs(const Mesh& mesh, const Affine& place, const Texture* texture, const GlyphLayer& layer,
                       const Material* material) {
  if (IsUnseen() || mesh.Empty()) return;
  const uint8_t look = UseLook(material);
  const uint8_t textureNumber = ChooseStep(texture);
  const Tint layerTint = material ? Colored(layer.tint, *material) : layer.tint;
  const float pixelsPerTextUnit = PixelsPerUnit() * std::sqrt(std::abs(place.Determinant()));
  const Vec2 origin = place.Apply(layer.offset);
  const Affine moved{place.a, place.b, place.c, place.d, origin.x, origin.y};

  const uint32_t first = uint32_t(drawn.vertices.Size());
  Vertex* to = drawn.vertices.Add(mesh.vertices.size());
  for (size_t quad = 0; quad + 3 < mesh.vertices.size(); quad += 4) {
    const GlyphEdge edge = EdgeOf(&mesh.vertices[quad], *texture, layer, pixelsPerTextUnit);
    for (size_t corner = quad; corner < quad + 4; corner++) {
      const Vertex& from = mesh.vertices[corner];
      *to++ = {moved.Apply(from.position), from.uv, TintOf(from, layer, layerTint), textureNumber, look, edge.value, edge.softness};
    }
  }
  FinishThing(mesh.triangles, texture, look, first);
}

Mesh& Batch::Scratch() {
  static Mesh scratch;
  scratch.Clear();
  return scratch;
}

// ---- Clips and masks

void Batch::PushClip(const Rect& world, const SoftEdges& soft) {
  outerClips.push_back(state.clip);
  if (!target) return;
  const Vec2 a = state.view.Apply(world.Min()), b = state.view.Apply(world.Max());
  auto pixel = [](float at, int size) { return int(std::lround(Clamp((at + 1) / 2, -1.0f, 2.0f) * float(size))); };
  const Tiles::Area outer = state.clip.area;
  Tiles::Area area = outer.Both({pixel(std::min(a.x, b.x), target->Width()), pixel(std::min(a.y, b.y), target->Height()),
                                 pixel(std::max(a.x, b.x), target->Width()), pixel(std::max(a.y, b.y), target->Height())});

  const float pixelsBelow = soft.below * PixelsPerUnit(), pixelsAbove = soft.above * PixelsPerUnit();
  const float pixelsBeside = soft.beside * PixelsPerUnit();
  if (pixelsBelow >= 1) state.clip.below = RisingFrom(area.bottom, pixelsBelow);
  if (pixelsAbove >= 1) state.clip.above = FallingTo(area.top, pixelsAbove);
  // A side that isn't in sight stays as it is: nothing would fade there, but another state costs a step.
  if (pixelsBeside >= 1 && area.left > outer.left) state.clip.left = RisingFrom(area.left, pixelsBeside);
  if (pixelsBeside >= 1 && area.right < outer.right) state.clip.right = FallingTo(area.right, pixelsBeside);

  // An empty area lies where it would begin, so that clips inside of it are empty, too.
  area.right = std::max(area.left, area.right);
  area.top = std::max(area.bottom, area.top);
  state.clip.area = area;
}

void Batch::PopClip() {
  if (outerClips.empty()) return;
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

void Batch::BeginFront(float cutoff) {
  state.stencil = eStencil::Front;
  state.cutoff = cutoff;
}

void Batch::EndFront() {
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
