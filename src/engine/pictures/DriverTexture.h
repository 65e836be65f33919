// DriverTexture.h: textures as the graphics driver (OpenGL ES 3) has them. Only the main thread may call these functions.
#pragma once
#include <cstdint>

#include "engine/pictures/MipSizes.h"

namespace DriverTexture {
// Each makes a new texture without pixels and gives the driver's name of it. What follows speaks of it, until another one is
// used.
uint32_t NewPicture(const MipSizes& sizes);
uint32_t NewTarget(int width, int height);
uint32_t NewDistances(int width, int height);

// Fills some rows of a picture. `level` counts the wanted sizes from the largest one on.
void SetRows(int level, int firstRow, int width, int rows, const uint8_t* pixels);
// Fills a part of a texture of distances.
void SetDistances(int x, int y, int width, int height, const uint8_t* distances);

void Use(uint32_t name);
void Delete(uint32_t name);
}  // namespace DriverTexture
