/*
 * Builds a rectangle from four vertices and two triangles, which share the diagonal from the first
 * corner to the third.
 */
#include "engine/render/Mesh.h"

void Mesh::Quad(const Rect& place, const Rect& uv, Tint tint) {
  const uint32_t first = Add(place.Min(), uv.Min(), tint);
  Add({place.Right(), place.y}, {uv.Right(), uv.y}, tint);
  Add(place.Max(), uv.Max(), tint);
  Add({place.x, place.Top()}, {uv.x, uv.Top()}, tint);
  Triangle(first, first + 1, first + 2);
  Triangle(first, first + 2, first + 3);
}
