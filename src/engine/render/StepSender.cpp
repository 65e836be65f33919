// StepSender.cpp: each step sets the stencil, the program and its textures, and then draws its triangles with one call.
#include "engine/render/StepSender.h"

#include <GLES3/gl3.h>

#include "engine/pictures/Texture.h"
#include "engine/render/Programs.h"
#include "engine/screen/DeviceSession.h"

namespace {
// The low seven bits of a pixel's stencil byte count how many nested masks it lies in, up to 127.
// The top bit tells whether it lies in the masks of the world.
constexpr GLuint DEPTH_BITS = 0x7f, WORLD_BIT = 0x80, ALL_BITS = 0xff;

const void* OffsetInBuffer(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

void SetSeen(bool isSeen) { glColorMask(isSeen, isSeen, isSeen, isSeen); }

void SetScissor(const Tiles::Area& area) {
  glEnable(GL_SCISSOR_TEST);
  glScissor(area.left, area.bottom, area.right - area.left, area.top - area.bottom);
}

// ---- The stencil

// What a step does with the stencil's byte of each pixel. It draws only where `value` compares so with the byte, and changes
// the byte there.
struct StencilUse {
  GLenum comparison = GL_EQUAL;
  GLint value = 0;
  // Both `value` and the pixel's byte are cut down to these bits before they are compared.
  GLuint comparedBits = DEPTH_BITS;
  GLenum change = GL_KEEP;
  // The other bits keep what they had, so counting depth leaves the world's bit alone.
  GLuint changedBits = DEPTH_BITS;
  bool isSeen = false;  // The step also draws colors.
  bool fillsTarget = false;  // It needs no triangles.
};

StencilUse UseOfPlain(const DrawState& state) {
  const bool heedsWorld = state.worldMask != Batch::eWorldMask::Ignore;
  const GLint world = state.worldMask == Batch::eWorldMask::Inside ? GLint(WORLD_BIT) : 0;
  // At depth 2, Inside looks for 0x82 and Outside for 0x02 in the whole byte. Ignore looks for 2
  // in the depth bits alone.
  return {.value = state.depth | world, .comparedBits = heedsWorld ? DEPTH_BITS | WORLD_BIT : DEPTH_BITS, .isSeen = true};
}

StencilUse UseOf(const DrawState& state) {
  const GLint depth = state.depth;
  switch (state.stencil) {
    case eStencil::Front: return {.value = depth, .change = GL_INCR, .isSeen = true};
    // Where triangles of one mask overlap, the first raises the pixel to `depth` + 1. The second
    // no longer finds `depth` there, so the pixel is counted once.
    case eStencil::Mark: return {.value = depth, .change = GL_INCR};
    case eStencil::Unmark: return {.value = depth, .change = GL_DECR};
    case eStencil::RaiseAll: return {.value = depth, .change = GL_INCR, .fillsTarget = true};
    // GL_LESS passes where `value` is less than the pixel's depth. With depth 1, pixels at 2 and 3
    // go back to 1, and those at 0 and 1 stay.
    case eStencil::Restore: return {.comparison = GL_LESS, .value = depth, .change = GL_REPLACE, .fillsTarget = true};
    case eStencil::MarkWorld:
      return {
          .comparison = GL_ALWAYS, .value = WORLD_BIT, .comparedBits = WORLD_BIT, .change = GL_REPLACE, .changedBits = WORLD_BIT};
    case eStencil::Begin:
    case eStencil::Plain: break;
  }
  return UseOfPlain(state);
}

void SetStencil(const DrawState& state, const StencilUse& use) {
  SetSeen(use.isSeen);
  glStencilMask(use.changedBits);
  // A step that heeds no mask is drawn without the test, which also leaves the stencil unchanged.
  const bool isEverywhere = state.stencil == eStencil::Plain && state.depth == 0 && state.worldMask == Batch::eWorldMask::Ignore;
  if (isEverywhere) return glDisable(GL_STENCIL_TEST);
  glEnable(GL_STENCIL_TEST);
  glStencilFunc(use.comparison, use.value, use.comparedBits);
  glStencilOp(GL_KEEP, GL_KEEP, use.change);
}

void ClearTarget(const std::optional<Color>& color) {
  // glClear heeds the write masks, which the step before may have narrowed, so they are opened
  // first. It heeds the scissor, too, which keeps the clearing inside the part's area.
  glStencilMask(ALL_BITS);
  SetSeen(true);
  glClearStencil(0);
  // Colors in the target are already multiplied by their alpha, as the blending expects: (1, 0.5,
  // 0) with alpha 0.5 is cleared to (0.5, 0.25, 0, 0.5).
  if (color) glClearColor(color->r * color->a, color->g * color->a, color->b * color->a, color->a);
  glClear(GL_STENCIL_BUFFER_BIT | (color ? GL_COLOR_BUFFER_BIT : 0));
}

// What all steps have in common.
void BeginDrawing(const Texture& target, GLuint targetName) {
  glBindFramebuffer(GL_FRAMEBUFFER, targetName);
  glViewport(0, 0, target.Width(), target.Height());
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

// A scissor or write mask left behind would also limit what others draw or clear afterwards.
void EndDrawing() {
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_STENCIL_TEST);
  glStencilMask(ALL_BITS);
  SetSeen(true);
}

// Some chips would copy the masks of a finished picture to memory, though nobody reads them any more.
void DropMasks() {
  constexpr GLenum MASKS = GL_DEPTH_STENCIL_ATTACHMENT;
  // Works on the framebuffer that is bound, so it must run while the target still is.
  glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &MASKS);
}

}  // namespace

void StepSender::MakeBuffers() {
  session = DeviceSession();
  glGenVertexArrays(1, &vertexArray);
  glBindVertexArray(vertexArray);
  glGenBuffers(1, &vertexBuffer);
  glGenBuffers(1, &triangleBuffer);
  glGenBuffers(1, &lookBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  // The vertex array remembers this binding, but not that of GL_ARRAY_BUFFER, which Send therefore
  // binds each time.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangleBuffer);

  // The numbers are those of the inputs in Programs.cpp.
  for (GLuint input = 0; input < 4; input++) glEnableVertexAttribArray(input);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, uv)));
  // Normalized: a byte of 255 arrives as 1.0. The next input is not, and its bytes arrive as whole
  // numbers.
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, tint)));
  glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, texture)));
}

std::optional<int> StepSender::Send(const DrawSteps& drawn, const Texture& target, const Options& options) {
  // A texture that the driver doesn't have yet is sent to it now, since that changes settings which the steps need. Textures
  // of steps that needn't be drawn again count as used, too: they are still seen.
  for (const DrawStep& step : drawn.steps)
    for (int i = 0; i < step.textureCount; i++) step.textures[i]->Use();
  const GLuint targetName = target.UseAsTarget();
  if (!targetName) return {};

  // Names of buffers mean nothing in another graphics context, so a new session gets new ones.
  if (session != DeviceSession()) MakeBuffers();
  calls = 0;
  BeginDrawing(target, targetName);
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  if (options.onlyAreas) {
    ChooseParts(drawn, *options.onlyAreas);
  } else {
    parts.clear();
    // Without areas each step becomes one part that covers the target and uses the step's own
    // range of triangles.
    const Tiles::Area whole = {0, 0, target.Width(), target.Height()};
    for (const DrawStep& step : drawn.steps) parts.push_back({&step, whole, step.first, step.count});
  }
  // `first` of each part counts in the list that is chosen here, so this must match how the parts
  // were made. An empty list of areas gives no parts, and nothing is drawn.
  if (!parts.empty()) Upload(drawn, options.onlyAreas ? partTriangles : drawn.triangles);
  for (const Part& part : parts) SendPart(part);
  EndDrawing();
  if (!options.goesOn) DropMasks();
  return calls;
}

void StepSender::ChooseParts(const DrawSteps& drawn, const std::vector<Tiles::Area>& areas) {
  parts.clear();
  partTriangles.Clear();
  // Every area runs through all steps in their order, so 2 areas and 5 steps give 10 parts. A step
  // without triangles there gets its part, too, since clearing and filling need none.
  for (const Tiles::Area& area : areas)
    for (size_t i = 0; i < drawn.steps.size(); i++) {
      const bool isLast = i + 1 == drawn.steps.size();
      // A step's things end where those of the next begin: with `firstThing` 0 and 3 and five
      // things in all, the first step has 0 to 2 and the second 3 and 4.
      const size_t endOfThings = isLast ? drawn.things.size() : drawn.steps[i + 1].firstThing;
      const uint32_t first = uint32_t(partTriangles.Size());
      for (size_t k = drawn.steps[i].firstThing; k < endOfThings; k++) {
        const DrawnThing& thing = drawn.things[k];
        const bool isInArea = !thing.area.Both(area).Empty();
        // A thing that only touches the area is copied whole, and the scissor cuts off the rest.
        if (isInArea) std::copy_n(&drawn.triangles[thing.first], thing.count, partTriangles.Add(thing.count));
      }
      parts.push_back({&drawn.steps[i], area, first, uint32_t(partTriangles.Size()) - first});
    }
}

void StepSender::Upload(const DrawSteps& drawn, const WriteBuffer<uint32_t>& triangles) {
  const GLsizeiptr vertexBytes = GLsizeiptr(drawn.vertices.Size() * sizeof(Vertex));
  const GLsizeiptr triangleBytes = GLsizeiptr(triangles.Size() * sizeof(uint32_t));
  // All vertices are sent even when only areas are drawn, because the copied triangles still count
  // in the full list.
  glBufferData(GL_ARRAY_BUFFER, vertexBytes, drawn.vertices.Data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, triangleBytes, triangles.Data(), GL_STREAM_DRAW);
  const std::vector<Look>& looks = drawn.looks.All();
  glBindBuffer(GL_UNIFORM_BUFFER, lookBuffer);
  glBufferData(GL_UNIFORM_BUFFER, GLsizeiptr(looks.size() * sizeof(Look)), looks.data(), GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, lookBuffer);
}

void StepSender::SendPart(const Part& part) {
  const DrawStep& step = *part.step;
  SetScissor(part.area);
  // Clearing isn't counted among the calls.
  if (step.state.stencil == eStencil::Begin) return ClearTarget(step.clear);
  const StencilUse stencil = UseOf(step.state);
  SetStencil(step.state, stencil);
  if (stencil.fillsTarget) {
    Programs::UseCover();
    glDrawArrays(GL_TRIANGLES, 0, 3);
    calls++;
    return;
  }

  // The clip limits only steps with triangles. Those that fill the target have returned above and
  // reach the whole area.
  const Tiles::Area seen = part.area.Both(step.state.clip.area);
  if (seen.Empty() || part.count == 0) return;
  SetScissor(seen);
  Programs::Use(step);
  for (int i = 0; i < step.textureCount; i++) {
    glActiveTexture(GLenum(GL_TEXTURE0 + i));
    glBindTexture(GL_TEXTURE_2D, step.textures[i]->Use());
  }
  // The offset is in bytes: a part whose `first` is 6 starts at byte 24.
  glDrawElements(GL_TRIANGLES, GLsizei(part.count), GL_UNSIGNED_INT, OffsetInBuffer(part.first * sizeof(uint32_t)));
  calls++;
}
