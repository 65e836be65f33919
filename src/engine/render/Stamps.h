// Stamps.h: tells the batch whether a texture still shows what it did.
#pragma once
#include <cstdint>

class Texture;

namespace Stamps {
// Another number whenever its picture changes; no two textures ever have the same.
uint64_t Of(const Texture& texture);
// It is drawn into.
void Renew(const Texture& texture);
}  // namespace Stamps
