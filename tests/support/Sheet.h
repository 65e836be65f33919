// Sheet.h: draws many pictures on one sheet, in rows, each with its title above it.
#pragma once
#include "engine/pictures/Texture.h"

struct SheetPicture {
  std::string title;
  Res<Texture> texture;
  Vec2 size;  // The size on the sheet.
};
void DrawSheet(const std::vector<SheetPicture>& pictures, size_t inRow, const std::string& file);
