// Sheet.h: many pictures on one, in rows, each with its title above it.
#pragma once
#include "engine/render/Texture.h"

struct SheetPicture {
  std::string title;
  Res<Texture> texture;
  Vec2 size;  // as it is shown
};
void DrawSheet(const std::vector<SheetPicture>& pictures, size_t inRow, const std::string& file);
