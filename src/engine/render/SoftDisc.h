// SoftDisc.h: a small texture of a disc, full in its middle and fading to nothing at its rim. Lines without a picture show
// parts of it, and so get smooth sides and round ends. What has only a plain color shows its middle.
#pragma once
#include "engine/core/Math.h"

class Texture;
struct Vertex;

namespace SoftDisc {
constexpr Vec2 MIDDLE = {0.5f, 0.5f};  // in the texture, whose sides run from 0 to 1

const Texture* Get();
// The vertex shows the disc with a sharper rim. `softness` is the part of the radius over which the rim fades, from 0 to 1.
void SharpenRim(Vertex& vertex, float softness);
}  // namespace SoftDisc
