// TextureMemory.h: keeps the textures that the graphics driver has from taking too much memory.
#pragma once
#include <cstddef>

class Texture;

namespace TextureMemory {
// Called by a texture when the driver gets it and when it is taken from there.
void Add(const Texture* texture);
void Remove(const Texture* texture);

// Textures that were not drawn for some seconds are taken from the driver, until the rest needs no more than `mostBytes`.
// They come back with the next drawing.
void LetGoUnused(size_t mostBytes, double unusedSeconds);
void LetGoAll();
}  // namespace TextureMemory
