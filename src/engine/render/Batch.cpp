#include "engine/render/Batch.h"

#include <GLES3/gl3.h>

#include <cstring>
#include <optional>

#include "engine/core/Clock.h"
#include "engine/render/Device.h"
#include "engine/render/DeviceSession.h"
#include "engine/render/GlyphMaker.h"
#include "engine/render/Looks.h"
#include "engine/render/Programs.h"
#include "engine/render/Sprite.h"
#include "engine/render/Stamps.h"
#include "engine/render/Texture.h"
#include "engine/render/Tiles.h"

namespace {
constexpr int MOST_UNITS = 8;

// The stencil's lower seven bits hold how many masks lie around a pixel, the highest one the masks of the world.
constexpr GLuint LEVELS = 0x7f, WORLD = 0x80;
enum class eStencil : uint8_t {
  Begin,      // empties it, and the colours where there is one for it
  Plain,      // draws where the stencil has the level
  Front,      // the same, and raises it there
  Mark,       // raises it there
  Unmark,     // lowers it there
  MarkWorld,
  RaiseAll,   // as Mark, for the whole target, without shapes
  Restore,    // back to the level from all above it
};

// What is left of things by their place in pixels: below + rise * y at the lower edge, above + fall * y at the upper one, and likewise
// at the left and the right one.
struct Fade {
  float below = 1, rise = 0, above = 1, fall = 0;
  float left = 1, grow = 0, right = 1, shrink = 0;
  bool operator==(const Fade&) const = default;
};

struct State {
  Affine view;
  int clip[4] = {0, 0, 0, 0};  // left, bottom, width, height in pixels
  uint8_t level = 0;
  eStencil stencil = eStencil::Plain;
  Batch::eWorldMask world = Batch::eWorldMask::Ignore;
  float cutoff = 0;
  Fade fade;
  bool operator==(const State& o) const {
    return std::memcmp(&view, &o.view, sizeof view) == 0 && std::memcmp(clip, o.clip, sizeof clip) == 0 && fade == o.fade &&
           level == o.level && stencil == o.stencil && world == o.world && cutoff == o.cutoff;
  }
};

struct Step {
  State state;
  uint32_t first = 0, count = 0;  // of the triangles' corners
  uint32_t firstThing = 0;
  std::optional<Color> clear;
  bool isPlain = false;  // one texture, colours as they are, no soft edges
  int textureCount = 0;
  const Texture* textures[MOST_UNITS];
};

// What a single call has drawn, for frames of which only a part is sent.
struct Thing {
  uint32_t first = 0, count = 0;  // of the triangles' corners
  Tiles::Area area;
};

// Grows, but never shrinks, and does not clear what is about to be written.
template <class T>
struct Buffer {
  std::vector<T> data;
  size_t used = 0;
  T* Add(size_t count) {
    if (used + count > data.size()) data.resize(std::max(used + count, data.size() * 2));
    used += count;
    return &data[used - count];
  }
};

Buffer<Vertex> vertices;
Buffer<uint32_t> corners;
std::vector<Step> steps;
std::vector<Thing> things;
Looks looks;

Res<Texture> target;
State state;
struct Clip {
  std::array<int, 4> area;
  Fade fade;
};
std::vector<Clip> clips;
Mesh scratch;
Batch::Statistics counted;
bool drawing = false;

// The frame, of which only those parts are sent that differ from what it shows.
struct Frame {
  bool open = false, isWhole = false;  // isWhole: it is sent as it comes
  Tiles shown;
  uint64_t stamp = 0;  // of the texture that shows it
  int session = 0;
  State state;  // and its number, which most things share with the one before
  uint64_t stateNumber = 0;
};
Frame frame;

// ---- The driver

struct Driver {
  int session = 0;
  bool isSoftware = false;
  int units = MOST_UNITS;
  GLuint array = 0, vertexBuffer = 0, cornerBuffer = 0, lookBuffer = 0;
};
Driver driver;

void StartDriver() {
  if (driver.session == DeviceSession()) return;
  driver = Driver();
  driver.session = DeviceSession();
  driver.isSoftware = Programs::AreSlow();
  if (driver.isSoftware) driver.units = 2;
  glGenVertexArrays(1, &driver.array);
  glBindVertexArray(driver.array);
  glGenBuffers(1, &driver.vertexBuffer);
  glGenBuffers(1, &driver.cornerBuffer);
  glGenBuffers(1, &driver.lookBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, driver.vertexBuffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, driver.cornerBuffer);
  auto place = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
  for (GLuint i = 0; i < 4; i++) glEnableVertexAttribArray(i);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(offsetof(Vertex, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), place(offsetof(Vertex, uv)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), place(offsetof(Vertex, tint)));
  glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), place(offsetof(Vertex, texture)));
}

// ---- Sending

void SetStencil(const State& to) {
  bool plain = to.stencil == eStencil::Plain, heeds = plain && to.world != Batch::eWorldMask::Ignore;
  bool seen = plain || to.stencil == eStencil::Front;
  glColorMask(seen, seen, seen, seen);
  if (plain && to.level == 0 && !heeds) return glDisable(GL_STENCIL_TEST);
  glEnable(GL_STENCIL_TEST);
  glStencilMask(to.stencil == eStencil::MarkWorld ? WORLD : LEVELS);
  GLint level = to.level;
  switch (to.stencil) {
    case eStencil::Plain: {
      GLint world = to.world == Batch::eWorldMask::Inside ? GLint(WORLD) : 0;
      glStencilFunc(GL_EQUAL, level | world, heeds ? LEVELS | WORLD : LEVELS);
      glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
      break;
    }
    case eStencil::Front:
    case eStencil::Mark:
    case eStencil::RaiseAll:
      glStencilFunc(GL_EQUAL, level, LEVELS);
      glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
      break;
    case eStencil::Unmark:
      glStencilFunc(GL_EQUAL, level, LEVELS);
      glStencilOp(GL_KEEP, GL_KEEP, GL_DECR);
      break;
    case eStencil::MarkWorld:
      glStencilFunc(GL_ALWAYS, WORLD, WORLD);
      glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
      break;
    case eStencil::Restore:
      glStencilFunc(GL_LESS, level, LEVELS);
      glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
      break;
    case eStencil::Begin: break;  // draws nothing; see SendStep
  }
}

bool isDriverLeftOut = false;

void SetScissor(const Tiles::Area& area) {
  glEnable(GL_SCISSOR_TEST);
  glScissor(area.left, area.bottom, area.right - area.left, area.top - area.bottom);
}

void Empty(const std::optional<Color>& color) {
  glStencilMask(0xff);
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glClearStencil(0);
  if (color) glClearColor(color->r * color->a, color->g * color->a, color->b * color->a, color->a);
  glClear(GL_STENCIL_BUFFER_BIT | (color ? GL_COLOR_BUFFER_BIT : 0));
}

Tiles::Area ClipOf(const State& of) { return {of.clip[0], of.clip[1], of.clip[0] + of.clip[2], of.clip[1] + of.clip[3]}; }

// Within this area, these of the triangles' corners.
void SendStep(const Step& step, const Tiles::Area& area, uint32_t first, uint32_t count) {
  const State& to = step.state;
  SetScissor(area);
  if (to.stencil == eStencil::Begin) return Empty(step.clear);
  SetStencil(to);
  if (to.stencil == eStencil::RaiseAll || to.stencil == eStencil::Restore) {
    glUseProgram(Programs::Cover());
    glDrawArrays(GL_TRIANGLES, 0, 3);
    counted.steps++;
    return;
  }
  Tiles::Area seen = area.Both(ClipOf(to));
  if (seen.Empty() || count == 0) return;
  SetScissor(seen);
  bool cut = to.stencil != eStencil::Plain, fades = !cut && to.fade != Fade();
  Programs::eEnd end = cut ? Programs::eEnd::Cut : fades ? Programs::eEnd::Fade : Programs::eEnd::Plain;
  const Programs::Program& program = Programs::For(step.isPlain ? 0 : step.textureCount, end);
  glUseProgram(program.name);
  glUniform4f(program.view, to.view.a, to.view.b, to.view.c, to.view.d);
  glUniform2f(program.origin, to.view.x, to.view.y);
  if (cut) glUniform1f(program.cutoff, to.cutoff);
  if (cut || fades) {
    glUniform4f(program.fade, to.fade.below, to.fade.rise, to.fade.above, to.fade.fall);
    glUniform4f(program.sides, to.fade.left, to.fade.grow, to.fade.right, to.fade.shrink);
  }
  for (int i = 0; i < step.textureCount; i++) {
    glActiveTexture(GLenum(GL_TEXTURE0 + i));
    glBindTexture(GL_TEXTURE_2D, step.textures[i]->Use());
  }
  glDrawElements(GL_TRIANGLES, GLsizei(count), GL_UNSIGNED_INT, reinterpret_cast<const void*>(size_t(first) * sizeof(uint32_t)));
  counted.steps++;
}

// A step within an area that has changed: only what lies there.
struct Part {
  const Step* step;
  const Tiles::Area* area;
  uint32_t first, count;
};
std::vector<Part> parts;
Buffer<uint32_t> partCorners;

void ChooseParts(const std::vector<Tiles::Area>& areas) {
  parts.clear();
  partCorners.used = 0;
  for (const Tiles::Area& area : areas)
    for (const Step& step : steps) {
      size_t last = &step == &steps.back() ? things.size() : (&step + 1)->firstThing;
      uint32_t first = uint32_t(partCorners.used);
      for (size_t i = step.firstThing; i < last; i++) {
        const Thing& thing = things[i];
        if (!thing.area.Both(area).Empty()) std::copy_n(&corners.data[thing.first], thing.count, partCorners.Add(thing.count));
      }
      parts.push_back({&step, &area, first, uint32_t(partCorners.used) - first});
    }
}

void Upload(const Buffer<uint32_t>& usedCorners) {
  glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(vertices.used * sizeof(Vertex)), vertices.data.data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(usedCorners.used * sizeof(uint32_t)), usedCorners.data.data(), GL_STREAM_DRAW);
  const std::vector<Look>& all = looks.All();
  glBindBuffer(GL_UNIFORM_BUFFER, driver.lookBuffer);
  glBufferData(GL_UNIFORM_BUFFER, GLsizeiptr(all.size() * sizeof(Look)), all.data(), GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, driver.lookBuffer);
}

void SendAll() {
  Upload(corners);
  for (const Step& step : steps) SendStep(step, {0, 0, target->Width(), target->Height()}, step.first, step.count);
}

void SendChanged() {
  const std::vector<Tiles::Area>& areas = frame.shown.End();
  if (areas.empty()) return;
  ChooseParts(areas);
  Upload(partCorners);
  for (const Part& part : parts) SendStep(*part.step, *part.area, part.first, part.count);
}

void Send() {
  if (steps.empty() || !target) return;
  // Uploads change the texture bindings, so they come before everything else. Those that are shown count as used, drawn or not.
  for (const Step& step : steps)
    for (int i = 0; i < step.textureCount && !isDriverLeftOut; i++) step.textures[i]->Use();
  if (GLuint name = isDriverLeftOut ? 0 : target->UseAsTarget()) {
    StartDriver();
    glBindFramebuffer(GL_FRAMEBUFFER, name);
    glViewport(0, 0, target->Width(), target->Height());
    glDisable(GL_CULL_FACE);
    glDisable(GL_DEPTH_TEST);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindVertexArray(driver.array);
    glBindBuffer(GL_ARRAY_BUFFER, driver.vertexBuffer);
    if (frame.open && !frame.isWhole) SendChanged();
    else SendAll();
    glDisable(GL_SCISSOR_TEST);
    glDisable(GL_STENCIL_TEST);
    glStencilMask(0xff);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    constexpr GLenum MASKS = GL_DEPTH_STENCIL_ATTACHMENT;
    if (!drawing) glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &MASKS);  // nobody reads them any more: some chips would store them
  } else {
    frame.shown.Forget();
  }
  counted.vertices += int(vertices.used);
  vertices.used = corners.used = 0;
  steps.clear();
  things.clear();
  looks.Clear();
}

// ---- Collecting

enum class ePixels : uint8_t {
  Any,
  Plain,  // colours as they are, no soft edges
  ManyPlain,  // so many that a step of their own is faster
};

// Of a plain thing with this area in the world. Without a graphics chip each pixel pays for letters' edges, a second texture and
// colour changes; those of large things don't.
ePixels PixelsOf(float area) {
  constexpr float MANY = 6000;
  if (!driver.isSoftware) return ePixels::Plain;
  float count = area * std::abs(state.view.Determinant()) / 4 * float(target->Width()) * float(target->Height());
  return count >= MANY ? ePixels::ManyPlain : ePixels::Plain;
}

ePixels PixelsOf(const Mesh& mesh, const Affine& place) {
  if (!driver.isSoftware) return ePixels::Any;
  Vec2 low = mesh.vertices[0].position, high = low;
  for (const Vertex& vertex : mesh.vertices) {
    if (vertex.softness) return ePixels::Any;
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
  }
  return PixelsOf(std::abs(place.Determinant()) * (high.x - low.x) * (high.y - low.y));
}

uint64_t Mix(uint64_t number, uint64_t next) {
  number = (number ^ next) * 0x9e3779b97f4a7c15;
  return number ^ number >> 32;
}
uint64_t Mix(uint64_t number, const void* data, size_t size) {
  for (size_t at = 0; at < size; at += sizeof(uint64_t)) {
    uint64_t next = 0;
    std::memcpy(&next, static_cast<const char*>(data) + at, std::min(sizeof next, size - at));
    number = Mix(number, next);
  }
  return number;
}
uint64_t NumberOf(const State& of) {
  uint64_t number = Mix(uint64_t(of.level) << 16 | uint64_t(of.stencil) << 8 | uint64_t(of.world), &of.view, sizeof of.view);
  number = Mix(number, of.clip, sizeof of.clip);
  number = Mix(number, &of.fade, sizeof of.fade);
  return Mix(number, &of.cutoff, sizeof of.cutoff) | 1;
}

Step& AddStep() {
  Step& step = steps.emplace_back();
  step.state = state;
  step.first = uint32_t(corners.used);
  step.firstThing = uint32_t(things.size());
  return step;
}

// The number under which the next triangles can name this texture.
uint8_t UnitOf(const Texture* texture, ePixels pixels = ePixels::Any) {
  if (!steps.empty() && steps.back().state == state) {
    Step& step = steps.back();
    if (step.isPlain ? pixels != ePixels::Any : pixels != ePixels::ManyPlain) {
      for (int i = step.textureCount - 1; i >= 0; i--)
        if (step.textures[i] == texture) return uint8_t(i);
      if (!step.isPlain && step.textureCount < driver.units) {
        step.textures[step.textureCount] = texture;
        return uint8_t(step.textureCount++);
      }
    }
  }
  Step& step = AddStep();
  step.isPlain = pixels == ePixels::ManyPlain;
  step.textureCount = 1;
  step.textures[0] = texture;
  return 0;
}

void AddCover(eStencil stencil, uint8_t level) {
  Step& step = AddStep();
  step.state.stencil = stencil;
  step.state.level = level;
  if (frame.open) frame.shown.Add({0, 0, target->Width(), target->Height()}, Mix(uint64_t(stencil), level));
}

// Tells the frame what the latest triangles show, and where: all that decides about their pixels.
void Note(const Texture* texture, uint8_t look, uint32_t firstVertex, uint32_t firstCorner) {
  steps.back().count += uint32_t(corners.used) - firstCorner;
  if (!frame.open) return;
  if (frame.stateNumber == 0 || !(frame.state == state)) {
    frame.state = state;
    frame.stateNumber = NumberOf(state);
  }
  uint64_t number = Mix(frame.stateNumber, Stamps::Of(*texture));
  if (look) number = Mix(number, &looks.At(look), sizeof(Look));
  Vec2 low = vertices.data[firstVertex].position, high = low;
  for (size_t i = firstVertex; i < vertices.used; i++) {
    Vertex vertex = vertices.data[i];
    low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
    high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
    vertex.texture = vertex.look = 0;  // they are only names
    number = Mix(number, &vertex, sizeof vertex);
  }
  for (size_t i = firstCorner; i < corners.used; i++) number = Mix(number, corners.data[i] - firstVertex);

  Rect place = state.view.ApplyRect({low.x, low.y, high.x - low.x, high.y - low.y});
  // With a pixel around it, for edges that end between two.
  auto pixel = [](float at, int size, int more) { return int(std::floor(Clamp((at + 1) / 2, -1.0f, 2.0f) * float(size))) + more; };
  int width = target->Width(), height = target->Height();
  Tiles::Area area = {pixel(place.x, width, -1), pixel(place.y, height, -1), pixel(place.Right(), width, 2),
                      pixel(place.Top(), height, 2)};
  area = area.Both(ClipOf(state));
  things.push_back({firstCorner, uint32_t(corners.used) - firstCorner, area});
  frame.shown.Add(area, number);
}

uint8_t PlaceOf(const Material* material) {
  if (!material) return 0;
  if (std::optional<uint8_t> place = looks.PlaceOf(*material)) return *place;
  frame.isWhole = true;
  Send();
  return *looks.PlaceOf(*material);
}

Tint Times(Tint tint, const Material& material) {
  if (material.color == Color() && material.additive == 0) return tint;
  auto scale = [](uint8_t value, float factor) { return uint8_t(float(value) * Clamp01(factor) + 0.5f); };
  const Color& c = material.color;
  tint.r = scale(tint.r, c.r * c.a);
  tint.g = scale(tint.g, c.g * c.a);
  tint.b = scale(tint.b, c.b * c.a);
  tint.a = scale(tint.a, c.a * (1 - material.additive));
  return tint;
}

Vec2 Scrolled(const Material& material) {
  auto part = [](double way) { return float(way - std::floor(way)); };
  return {part(material.scroll.x * Clock::Time()), part(material.scroll.y * Clock::Time())};
}

bool Hidden() { return !drawing || state.clip[2] <= 0 || state.clip[3] <= 0; }

// A disc: full in the middle, nothing at its rim. Serves lines with smooth edges, and its middle serves as plain colour.
const Texture* Disc() {
  static const Res<Texture> disc = [] {
    constexpr int SIZE = 63;  // odd: the middle is a pixel of its own
    uint8_t pixels[SIZE * SIZE];
    for (int y = 0; y < SIZE; y++)
      for (int x = 0; x < SIZE; x++) {
        float away = Vec2(float(x) - (SIZE - 1) / 2.0f, float(y) - (SIZE - 1) / 2.0f).Length() / ((SIZE - 1) / 2.0f);
        pixels[y * SIZE + x] = uint8_t(Clamp01(1 - away) * 255 + 0.5f);
      }
    Res<Texture> made = Texture::Distances(SIZE, SIZE);
    made->SetPart({0, 0}, {SIZE, SIZE}, pixels);
    return made;
  }();
  return disc.Get();
}

}  // namespace

void Batch::Begin(const Res<Texture>& to, const Affine& view, const Color* clear) {
  if (drawing) End();
  if (!Device::OpenHidden()) return;
  StartDriver();
  if (!frame.open) Stamps::Renew(*to);
  target = to;
  drawing = true;
  state = State();
  state.view = view;
  state.clip[2] = to->Width();
  state.clip[3] = to->Height();
  clips.clear();
  if (frame.open && steps.empty() && !clear) frame.isWhole = true;  // it goes on from what is there
  Step& begin = AddStep();
  begin.state.stencil = eStencil::Begin;
  if (!clear) return;
  begin.clear = *clear;
  if (frame.open) frame.shown.Add(ClipOf(state), Mix(1, clear, sizeof *clear));
}

void Batch::End() {
  if (!drawing) return;
  drawing = false;
  if (frame.open) return;
  Send();
  target = nullptr;
}

void Batch::BeginFrame(const Res<Texture>& to) {
  if (frame.stamp != Stamps::Of(*to) || frame.session != DeviceSession()) frame.shown.Forget();
  frame.open = true;
  frame.isWhole = false;
  frame.shown.Begin(to->Width(), to->Height());
}

void Batch::EndFrame() {
  if (drawing) End();
  if (frame.isWhole) frame.shown.Forget();
  if (target) frame.stamp = Stamps::Of(*target);
  frame.session = DeviceSession();
  Send();
  frame.open = false;
  target = nullptr;
}

void Batch::ForgetFrame() { frame.shown.Forget(); }

void Batch::LeaveOutDriver(bool leaveOut) { isDriverLeftOut = leaveOut; }

const Affine& Batch::View() { return state.view; }

float Batch::PixelsPerUnit() {
  if (!target) return 1;
  return std::sqrt(std::abs(state.view.Determinant()) * float(target->Width()) * float(target->Height())) / 2;
}

void Batch::Draw(const Sprite& sprite, const Affine& place, Tint tint, const Material* material) {
  if (Hidden() || !sprite.texture) return;
  uint8_t look = 0;
  Rect from = sprite.SingleRect(), to = sprite.Visible();
  if (material) {
    look = PlaceOf(material);
    tint = Times(tint, *material);
    if (material->scroll != Vec2()) {
      Vec2 way = Scrolled(*material);
      from = sprite.TextureRect();
      from.x += way.x;
      from.y += way.y;
    }
  }
  uint8_t unit = UnitOf(sprite.texture.Get(), look ? ePixels::Any : PixelsOf(std::abs(place.Determinant()) * to.width * to.height));
  uint32_t first = uint32_t(vertices.used);
  Vertex* corner = vertices.Add(4);
  Vec2 low = place.Apply(to.Min()), across = place.ApplyVector({to.width, 0}), up = place.ApplyVector({0, to.height});
  corner[0] = {low, {from.x, from.y}, tint, unit, look};
  corner[1] = {low + across, {from.Right(), from.y}, tint, unit, look};
  corner[2] = {low + across + up, {from.Right(), from.Top()}, tint, unit, look};
  corner[3] = {low + up, {from.x, from.Top()}, tint, unit, look};
  uint32_t* index = corners.Add(6);
  const uint32_t order[] = {first, first + 1, first + 2, first, first + 2, first + 3};
  std::memcpy(index, order, sizeof order);
  Note(sprite.texture.Get(), look, first, uint32_t(corners.used) - 6);
}

void Batch::Draw(const Mesh& mesh, const Affine& place, const Texture* texture, const Material* material) {
  if (Hidden() || mesh.Empty()) return;
  uint8_t look = PlaceOf(material);
  Vec2 scroll = material && material->scroll != Vec2() ? Scrolled(*material) : Vec2();
  uint8_t unit = UnitOf(texture ? texture : Disc(), look ? ePixels::Any : PixelsOf(mesh, place));
  uint32_t first = uint32_t(vertices.used);
  Vertex* to = vertices.Add(mesh.vertices.size());
  for (const Vertex& from : mesh.vertices) {
    *to = from;
    to->position = place.Apply(from.position);
    if (!texture && !from.softness) to->uv = {0.5f, 0.5f};
    else to->uv += scroll;
    if (material) to->tint = Times(from.tint, *material);
    to->texture = unit;
    to->look = look;
    to++;
  }
  uint32_t* index = corners.Add(mesh.triangles.size());
  for (uint32_t corner : mesh.triangles) *index++ = first + corner;
  Note(texture ? texture : Disc(), look, first, uint32_t(corners.used - mesh.triangles.size()));
}

void Batch::DrawGlyphs(const Mesh& mesh, const Affine& place, const Texture* texture, const GlyphLayer& layer,
                       const Material* material) {
  if (Hidden() || mesh.Empty()) return;
  uint8_t look = PlaceOf(material);
  uint8_t unit = UnitOf(texture);
  uint32_t first = uint32_t(vertices.used);
  Tint tint = material ? Times(layer.tint, *material) : layer.tint;
  Affine moved = place;
  Vec2 origin = place.Apply(layer.offset);
  moved.x = origin.x;
  moved.y = origin.y;
  // The texture's values change by this much over one texel.
  constexpr float STEP = 128.0f / 255 / GLYPH_REACH;
  float pixels = PixelsPerUnit() * std::sqrt(std::abs(place.Determinant()));

  Vertex* to = vertices.Add(mesh.vertices.size());
  for (size_t i = 0; i + 3 < mesh.vertices.size(); i += 4) {
    const Vertex* from = &mesh.vertices[i];
    float height = (from[3].position - from[0].position).Length();
    float texels = (from[3].uv.y - from[0].uv.y) * float(texture->Height());
    float texelsPerPixel = texels / std::max(1e-6f, height * pixels);
    float softness = std::min(1.0f, std::max(texelsPerPixel, layer.softness * GLYPH_SIZE) * STEP);
    // A letter may be heavier than the rest; it says so in its own edge.
    float edge = 128.0f / 255 - (layer.grow + float(from->edge) / 1000) * GLYPH_SIZE * STEP;
    // Nothing of the picture's border, where distances end, may show.
    edge = std::max(edge, softness / 2);
    uint8_t edgeByte = uint8_t(Clamp01(edge) * 255 + 0.5f), softByte = uint8_t(std::max(1.0f, std::sqrt(softness) * 255 + 0.5f));
    for (int corner = 0; corner < 4; corner++, from++, to++) {
      *to = *from;
      to->position = moved.Apply(from->position);
      // Letters with a colour of their own (look 1) take only the alpha of the text's.
      uint8_t alpha = from->tint.a;
      Tint own = layer.ownColors ? from->tint : Tint(alpha, alpha, alpha, alpha);
      Tint all = layer.ownColors && from->look ? Tint(tint.a, tint.a, tint.a, tint.a) : tint;
      to->tint = all * own;
      to->texture = unit;
      to->look = look;
      to->edge = edgeByte;
      to->softness = softByte;
    }
  }
  uint32_t* index = corners.Add(mesh.triangles.size());
  for (uint32_t corner : mesh.triangles) *index++ = first + corner;
  Note(texture, look, first, uint32_t(corners.used - mesh.triangles.size()));
}

Mesh& Batch::Scratch() {
  scratch.Clear();
  return scratch;
}

void Batch::PushClip(const Rect& world, float fadeBelow, float fadeAbove, float fadeBeside) {
  clips.push_back({{state.clip[0], state.clip[1], state.clip[2], state.clip[3]}, state.fade});
  if (!target) return;
  Vec2 a = state.view.Apply(world.Min()), b = state.view.Apply(world.Max());
  auto pixel = [](float at, int size) { return int(std::lround(Clamp((at + 1) / 2, -1.0f, 2.0f) * float(size))); };
  int left = std::max(state.clip[0], pixel(std::min(a.x, b.x), target->Width()));
  int bottom = std::max(state.clip[1], pixel(std::min(a.y, b.y), target->Height()));
  int right = std::min(state.clip[0] + state.clip[2], pixel(std::max(a.x, b.x), target->Width()));
  int top = std::min(state.clip[1] + state.clip[3], pixel(std::max(a.y, b.y), target->Height()));
  // Beside only where the edge is in sight: else nothing changes, and it costs no step.
  float unit = PixelsPerUnit();
  if (float pixels = fadeBeside * unit; pixels >= 1 && left > state.clip[0]) {
    state.fade.grow = 1 / pixels;
    state.fade.left = -float(left) / pixels;
  }
  if (float pixels = fadeBeside * unit; pixels >= 1 && right < state.clip[0] + state.clip[2]) {
    state.fade.shrink = -1 / pixels;
    state.fade.right = float(right) / pixels;
  }
  state.clip[0] = left;
  state.clip[1] = bottom;
  state.clip[2] = std::max(0, right - left);
  state.clip[3] = std::max(0, top - bottom);
  if (float pixels = fadeBelow * unit; pixels >= 1) {
    state.fade.rise = 1 / pixels;
    state.fade.below = -float(bottom) / pixels;
  }
  if (float pixels = fadeAbove * unit; pixels >= 1) {
    state.fade.fall = -1 / pixels;
    state.fade.above = float(top) / pixels;
  }
}

void Batch::PopClip() {
  if (clips.empty()) return;
  std::ranges::copy(clips.back().area, state.clip);
  state.fade = clips.back().fade;
  clips.pop_back();
}

void Batch::BeginMask(bool outside, float cutoff) {
  state.cutoff = cutoff;
  if (outside) {
    AddCover(eStencil::RaiseAll, state.level);
    state.level++;
  }
  state.stencil = outside ? eStencil::Unmark : eStencil::Mark;
}

void Batch::EndMask() {
  if (state.stencil == eStencil::Mark) state.level++;
  state.stencil = eStencil::Plain;
  state.cutoff = 0;
}

void Batch::PopMask() {
  if (state.level == 0) return;
  state.level--;
  AddCover(eStencil::Restore, state.level);
}

void Batch::BeginFront(float cutoff) {
  state.stencil = eStencil::Front;
  state.cutoff = cutoff;
}

void Batch::EndFront() {
  state.stencil = eStencil::Plain;
  state.cutoff = 0;
  AddCover(eStencil::Restore, state.level);
}

void Batch::BeginWorldMask(float cutoff) {
  state.stencil = eStencil::MarkWorld;
  state.cutoff = cutoff;
}

void Batch::EndWorldMask() {
  state.stencil = eStencil::Plain;
  state.cutoff = 0;
}

void Batch::SetWorldMask(eWorldMask heed) { state.world = heed; }

Batch::Statistics Batch::Counted() { return counted; }
void Batch::ResetCounted() { counted = {}; }
