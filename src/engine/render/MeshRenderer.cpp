/*
 * Draws a mesh through Batch, multiplied by the renderer's color unless that is the default.
 */
#include "engine/render/MeshRenderer.h"

#include "engine/pictures/Texture.h"
#include "engine/render/Batch.h"

FIELDS_OF(MeshRenderer, mesh, texture)

void MeshRenderer::Draw() {
  if (!mesh) return;
  if (color == Color()) return Batch::Draw(*mesh, object->World(), texture.Get(), material.Get());
  // The tint goes into a copy, so that the mesh keeps its own colors for the next draw.
  Mesh& tinted = Batch::Scratch();
  tinted.vertices = mesh->vertices;
  tinted.triangles = mesh->triangles;
  for (Vertex& vertex : tinted.vertices) vertex.tint = vertex.tint * Tint(color);
  Batch::Draw(tinted, object->World(), texture.Get(), material.Get());
}
