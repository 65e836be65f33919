// CoreGameLayer.h: the physics layers of a level.
#pragma once

enum CoreGameLayer {
  LAYER_BALL = 6,
  LAYER_SHOOTING_BALL = 7,
  LAYER_OBSTACLE = 8,
  LAYER_MODEL = 9,
  LAYER_GUN = 10,
  LAYER_NO_VISIBLE = 11,
  LAYER_BOSS = 12,
  LAYER_BULLET = 13,
  LAYER_HEAD = 14
};
