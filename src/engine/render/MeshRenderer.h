// MeshRenderer.h: any triangles with a texture.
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
