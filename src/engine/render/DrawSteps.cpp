/*
 * Gathers triangles into steps, so that things with equal state can share one. UseTexture picks or
 * opens the step for a thing, then AddTriangles or AddQuads appends to the latest step, which must
 * exist by then. Only that step ever grows, so its triangles stay in one piece and the drawing
 * order is kept.
 */
#include "engine/render/DrawSteps.h"

// Little fits both kinds of step, so it never forces a new one by itself.
static bool CanDraw(const DrawStep& step, eNeeds needs) {
  return step.isPlain ? needs != eNeeds::Everything : needs != eNeeds::LittleForLarge;
}

DrawStep& DrawSteps::Begin(const DrawState& state) {
  DrawStep& step = steps.emplace_back();
  step.state = state;
  step.first = uint32_t(triangles.Size());
  step.firstThing = uint32_t(things.size());
  return step;
}

uint8_t DrawSteps::UseTexture(const Texture* texture, const DrawState& state, eNeeds needs, int mostTextures) {
  const bool canGoOn = !steps.empty() && steps.back().state == state && CanDraw(steps.back(), needs);
  if (canGoOn) {
    DrawStep& latest = steps.back();
    for (int i = latest.textureCount - 1; i >= 0; i--)
      if (latest.textures[i] == texture) return uint8_t(i);
    // A plain step keeps its single texture; another one needs a new step.
    const bool hasRoom = !latest.isPlain && latest.textureCount < mostTextures;
    if (hasRoom) {
      latest.textures[latest.textureCount] = texture;
      return uint8_t(latest.textureCount++);
    }
  }
  DrawStep& step = Begin(state);
  step.isPlain = needs == eNeeds::LittleForLarge;
  step.textureCount = 1;
  step.textures[0] = texture;
  return 0;
}

void DrawSteps::AddTriangles(std::span<const uint32_t> corners, uint32_t firstVertex) {
  uint32_t* to = triangles.Add(corners.size());
  for (uint32_t corner : corners) *to++ = firstVertex + corner;
  steps.back().count += uint32_t(corners.size());
}

void DrawSteps::AddQuads(uint32_t firstVertex) {
  constexpr uint32_t CORNERS[] = {0, 1, 2, 0, 2, 3};
  // Takes all vertices up to the end, so they must be written before: 8 make 2 quads, or 12
  // corners.
  const size_t count = (vertices.Size() - firstVertex) / 4 * std::size(CORNERS);
  uint32_t* to = triangles.Add(count);
  for (uint32_t first = firstVertex; first < vertices.Size(); first += 4)
    for (uint32_t corner : CORNERS) *to++ = first + corner;
  steps.back().count += uint32_t(count);
}

void DrawSteps::Clear() {
  vertices.Clear();
  triangles.Clear();
  steps.clear();
  things.clear();
  looks.Clear();
}
