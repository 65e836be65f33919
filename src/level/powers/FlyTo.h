// FlyTo.h: moves what flies through a level to a ball: a fairy, a bolt, a bomb that waits for its boss.
#pragma once

class Object;
struct Vec2;

// Moves an object straight toward a place, as far as it comes in this frame. `speed` is in units a second. Returns true when
// it is there.
bool FlyTo(Object* what, Vec2 to, float speed);
