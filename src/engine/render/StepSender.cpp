// StepSender.cpp: each step sets the stencil, the program and its textures, and then draws its triangles with one call.
#include "engine/render/StepSender.h"

#include <GLES3/gl3.h>

#include "engine/render/DeviceSession.h"
#include "engine/render/Programs.h"
#include "engine/render/Texture.h"

namespace {
constexpr GLuint DEPTH_BITS = 0x7f, WORLD_BIT = 0x80, ALL_BITS = 0xff;

const void* OffsetInBuffer(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

void SetSeen(bool isSeen) { glColorMask(isSeen, isSeen, isSeen, isSeen); }

void SetScissor(const Tiles::Area& area) {
  glEnable(GL_SCISSOR_TEST);
  glScissor(area.left, area.bottom, area.right - area.left, area.top - area.bottom);
}

void SetStencilOfPlain(const DrawState& state) {
  const bool heedsWorld = state.worldMask != Batch::eWorldMask::Ignore;
  if (state.depth == 0 && !heedsWorld) return glDisable(GL_STENCIL_TEST);
  glEnable(GL_STENCIL_TEST);
  const GLint world = state.worldMask == Batch::eWorldMask::Inside ? GLint(WORLD_BIT) : 0;
  glStencilFunc(GL_EQUAL, state.depth | world, heedsWorld ? DEPTH_BITS | WORLD_BIT : DEPTH_BITS);
  glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
}

void SetStencil(const DrawState& state) {
  SetSeen(state.stencil == eStencil::Plain || state.stencil == eStencil::Front);
  glStencilMask(state.stencil == eStencil::MarkWorld ? WORLD_BIT : DEPTH_BITS);
  if (state.stencil == eStencil::Plain) return SetStencilOfPlain(state);
  glEnable(GL_STENCIL_TEST);
  // Which pixels pass, compared with the step's depth, and what then happens to their own depth.
  auto set = [&](GLenum comparison, GLenum change) {
    glStencilFunc(comparison, state.depth, DEPTH_BITS);
    glStencilOp(GL_KEEP, GL_KEEP, change);
  };
  switch (state.stencil) {
    case eStencil::Front:
    case eStencil::Mark:
    case eStencil::RaiseAll: return set(GL_EQUAL, GL_INCR);
    case eStencil::Unmark: return set(GL_EQUAL, GL_DECR);
    case eStencil::Restore: return set(GL_LESS, GL_REPLACE);
    case eStencil::MarkWorld: glStencilFunc(GL_ALWAYS, WORLD_BIT, WORLD_BIT); return glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    case eStencil::Begin:
    case eStencil::Plain: return;  // SendStep and the lines above handle these.
  }
}

void ClearTarget(const std::optional<Color>& color) {
  glStencilMask(ALL_BITS);
  SetSeen(true);
  glClearStencil(0);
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

void EndDrawing() {
  glDisable(GL_SCISSOR_TEST);
  glDisable(GL_STENCIL_TEST);
  glStencilMask(ALL_BITS);
  SetSeen(true);
}

// Some chips would copy the masks of a finished picture to memory, though nobody reads them any more.
void DropMasks() {
  constexpr GLenum MASKS = GL_DEPTH_STENCIL_ATTACHMENT;
  glInvalidateFramebuffer(GL_FRAMEBUFFER, 1, &MASKS);
}

Programs::eEnd EndOf(const DrawState& state) {
  if (state.stencil != eStencil::Plain) return Programs::eEnd::Cut;
  return state.clip.Fades() ? Programs::eEnd::Fade : Programs::eEnd::Plain;
}
}  // namespace

void StepSender::Prepare() {
  if (session == DeviceSession()) return;
  session = DeviceSession();
  isSlow = Programs::AreSlow();
  glGenVertexArrays(1, &vertexArray);
  glBindVertexArray(vertexArray);
  glGenBuffers(1, &vertexBuffer);
  glGenBuffers(1, &triangleBuffer);
  glGenBuffers(1, &lookBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, triangleBuffer);

  // The numbers are those of the inputs in Programs.cpp.
  for (GLuint input = 0; input < 4; input++) glEnableVertexAttribArray(input);
  glVertexAttribPointer(0, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, position)));
  glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, uv)));
  glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, tint)));
  glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), OffsetInBuffer(offsetof(Vertex, texture)));
}

std::optional<int> StepSender::Send(const DrawSteps& drawn, const Texture& target, const Options& options) {
  // A texture that the driver doesn't have yet is sent to it now, since that changes settings which the steps need. Textures of
  // steps that needn't be drawn again count as used, too: they are still seen.
  for (const DrawStep& step : drawn.steps)
    for (int i = 0; i < step.textureCount; i++) step.textures[i]->Use();
  const GLuint targetName = target.UseAsTarget();
  if (!targetName) return {};

  Prepare();
  calls = 0;
  BeginDrawing(target, targetName);
  glBindVertexArray(vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  if (options.onlyAreas) {
    SendAreas(drawn, *options.onlyAreas);
  } else {
    Upload(drawn, drawn.triangles);
    for (const DrawStep& step : drawn.steps) SendStep(step, {0, 0, target.Width(), target.Height()}, step.first, step.count);
  }
  EndDrawing();
  if (!options.goesOn) DropMasks();
  return calls;
}

void StepSender::SendAreas(const DrawSteps& drawn, const std::vector<Tiles::Area>& areas) {
  if (areas.empty()) return;
  ChooseParts(drawn, areas);
  Upload(drawn, partTriangles);
  for (const Part& part : parts) SendStep(*part.step, part.area, part.first, part.count);
}

void StepSender::ChooseParts(const DrawSteps& drawn, const std::vector<Tiles::Area>& areas) {
  parts.clear();
  partTriangles.Clear();
  for (const Tiles::Area& area : areas)
    for (size_t i = 0; i < drawn.steps.size(); i++) {
      const bool isLast = i + 1 == drawn.steps.size();
      const size_t endOfThings = isLast ? drawn.things.size() : drawn.steps[i + 1].firstThing;
      const uint32_t first = uint32_t(partTriangles.Size());
      for (size_t k = drawn.steps[i].firstThing; k < endOfThings; k++) {
        const DrawnThing& thing = drawn.things[k];
        const bool isInArea = !thing.area.Both(area).Empty();
        if (isInArea) std::copy_n(&drawn.triangles[thing.first], thing.count, partTriangles.Add(thing.count));
      }
      parts.push_back({&drawn.steps[i], area, first, uint32_t(partTriangles.Size()) - first});
    }
}

void StepSender::Upload(const DrawSteps& drawn, const WriteBuffer<uint32_t>& triangles) {
  const GLsizeiptr vertexBytes = GLsizeiptr(drawn.vertices.Size() * sizeof(Vertex));
  const GLsizeiptr triangleBytes = GLsizeiptr(triangles.Size() * sizeof(uint32_t));
  glBufferData(GL_ARRAY_BUFFER, vertexBytes, drawn.vertices.Data(), GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, triangleBytes, triangles.Data(), GL_STREAM_DRAW);
  const std::vector<Look>& looks = drawn.looks.All();
  glBindBuffer(GL_UNIFORM_BUFFER, lookBuffer);
  glBufferData(GL_UNIFORM_BUFFER, GLsizeiptr(looks.size() * sizeof(Look)), looks.data(), GL_STREAM_DRAW);
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, lookBuffer);
}

// Draws a step within an area. `first` and `count` choose from the triangles that were uploaded.
void StepSender::SendStep(const DrawStep& step, const Tiles::Area& area, uint32_t first, uint32_t count) {
  const DrawState& state = step.state;
  SetScissor(area);
  if (state.stencil == eStencil::Begin) return ClearTarget(step.clear);
  SetStencil(state);
  const bool fillsTarget = state.stencil == eStencil::RaiseAll || state.stencil == eStencil::Restore;
  if (fillsTarget) {
    glUseProgram(Programs::Cover());
    glDrawArrays(GL_TRIANGLES, 0, 3);
    calls++;
    return;
  }
  const Tiles::Area seen = area.Both(state.clip.area);
  if (seen.Empty() || count == 0) return;
  SetScissor(seen);
  DrawTriangles(step, first, count);
}

void StepSender::DrawTriangles(const DrawStep& step, uint32_t first, uint32_t count) {
  const DrawState& state = step.state;
  const Programs::eEnd end = EndOf(state);
  const Programs::Program& program = Programs::For(step.isPlain ? 0 : step.textureCount, end);
  glUseProgram(program.name);
  glUniform4f(program.view, state.view.a, state.view.b, state.view.c, state.view.d);
  glUniform2f(program.origin, state.view.x, state.view.y);
  if (end == Programs::eEnd::Cut) glUniform1f(program.cutoff, state.cutoff);
  if (end != Programs::eEnd::Plain) {
    const DrawClip& clip = state.clip;
    glUniform4f(program.fade, clip.below.start, clip.below.slope, clip.above.start, clip.above.slope);
    glUniform4f(program.sides, clip.left.start, clip.left.slope, clip.right.start, clip.right.slope);
  }
  for (int i = 0; i < step.textureCount; i++) {
    glActiveTexture(GLenum(GL_TEXTURE0 + i));
    glBindTexture(GL_TEXTURE_2D, step.textures[i]->Use());
  }
  glDrawElements(GL_TRIANGLES, GLsizei(count), GL_UNSIGNED_INT, OffsetInBuffer(first * sizeof(uint32_t)));
  calls++;
}
