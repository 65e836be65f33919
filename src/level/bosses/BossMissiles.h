// BossMissiles.h: what bosses throw at the chains. Each of these components stands on the template of a missile, and works
// by itself as soon as the missile appears. The template of a boss names its missile: BaseBossConfig::fireBullet.
#pragma once
#include "engine/scene/Component.h"
#include "level/balls/BallColors.h"

class SpriteRenderer;

// ForestMonster_Bullet: a seed. The ball that it meets becomes a tuft of grass.
class ForestMonster_Bullet : public Component {
  FIELDS(ForestMonster_Bullet)
  float moveSpeed = 3;  // units a second
  Vec3 moveDirect;
  uint32_t checkLayer = 0;  // what it can meet
  Ref<Object> hitFx;

  void Update() override;
};

// BallChanger: the balls below it become other balls, for instance of another color.
class BallChanger : public Component {
  FIELDS(BallChanger)
  float delay = 0;  // seconds until it has come down on the balls
  float radius = 0;  // of the place that it covers
  BallStyle becomes = NO_BALL;  // what the balls become. NO_BALL: a random color of the level.
  uint32_t checkLayer = 0;
  std::vector<Ref<SpriteRenderer>> dyed;  // These parts show the new color, so the player knows what lies below.

  void OnEnable() override;

 private:
  Routine CRFall();
};

// ChainShover: the chains jump forward. It spares chains that are near their hole, and those whose speed a token has
// changed.
class ChainShover : public Component {
  FIELDS(ChainShover)
  float delay = 0;  // seconds until the chains jump
  float speed = 1;  // a factor for their usual speed
  float seconds = 0;  // how long it lasts

  void OnEnable() override;

 private:
  Routine CRShove();
};
