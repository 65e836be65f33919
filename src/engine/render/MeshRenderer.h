// MeshRenderer.h: any triangles with a texture, or in their plain colors without one.
#pragma once
#include "engine/render/Mesh.h"
#include "engine/render/Renderer.h"

class Texture;

class MeshRenderer : public Renderer {
  FIELDS(MeshRenderer)
  Res<Mesh> mesh;
  Res<Texture> texture;

  void Draw() override;
};
