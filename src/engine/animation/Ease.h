// Ease.h: how a movement speeds up and slows down.
#pragma once
#include "engine/core/Fields.h"

// Stored in data by number.
ENUM(eEase, Unset, Linear, InSine, OutSine, InOutSine, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InQuart, OutQuart,
     InOutQuart, InQuint, OutQuint, InOutQuint, InExpo, OutExpo, InOutExpo, InCirc, OutCirc, InOutCirc, InElastic, OutElastic,
     InOutElastic, InBack, OutBack, InOutBack, InBounce, OutBounce, InOutBounce, Flash, InFlash, OutFlash, InOutFlash,
     INTERNAL_Zero, INTERNAL_Custom)

constexpr float DEFAULT_OVERSHOOT = 1.70158f;

// The eased value of t, both from 0 to 1. What has no curve of its own gives t. The overshoot is that of the Back family.
float EaseValue(float t, eEase ease, float overshoot = DEFAULT_OVERSHOOT);
