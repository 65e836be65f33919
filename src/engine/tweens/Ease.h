// Ease.h: how a movement speeds up and slows down. Each way of doing so has three forms: In begins slowly, Out ends slowly, InOut
// does both.
#pragma once
#include "engine/types/Fields.h"

// Data holds these by number, so their order must stay.
ENUM(eEase, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
     InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic,
     InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash,
     INTERNAL_Zero, INTERNAL_Custom)

constexpr float DEFAULT_OVERSHOOT = 1.70158f;

// How far the movement has come after the part `t` of its time. Both are from 0 to 1, but Back and Elastic go beyond. `overshoot`
// says how far Back does. Unset, Linear and what follows the Bounce family give `t` itself.
float EaseValue(float t, eEase ease, float overshoot = DEFAULT_OVERSHOOT);
