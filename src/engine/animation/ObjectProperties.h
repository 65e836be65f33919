// ObjectProperties.h: what tweens and clips can change about an object, each as up to four numbers.
#pragma once
#include "engine/tweens/TweenValues.h"

namespace ObjectProperties {
// ---- In the world
extern const TweenProperty POSITION, POSITION_X, POSITION_Y;
extern const TweenProperty WORLD_ANGLE;

// ---- Within the parent
extern const TweenProperty LOCAL_POSITION, LOCAL_Y, LOCAL_Z;
extern const TweenProperty ANGLE;       // takes the shortest way around
extern const TweenProperty FREE_ANGLE;  // the same, but may turn several times
extern const TweenProperty ANGLES, ANGLE_X, ANGLE_Y;
extern const TweenProperty SCALE, SCALE_XY, SCALE_X, SCALE_Y;
// Interface objects are placed by their anchored position, and others by their local one.
extern const TweenProperty PLACE, PLACE_X, PLACE_Y;

// ---- Of objects with a rectangle
extern const TweenProperty ANCHORED_POSITION, ANCHORED_X, ANCHORED_Y;
extern const TweenProperty ANCHORS;  // the lower left and the upper right one
extern const TweenProperty SIZE, WIDTH, HEIGHT;

extern const TweenProperty ACTIVE;  // 1: on; 0: off
}  // namespace ObjectProperties
