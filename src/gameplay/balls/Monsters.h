// Monsters.h: the bosses of the levels. All attack in the same rhythm; each in its own way.
#pragma once
#include "gameplay/balls/BaseBoss.h"

class SpriteRenderer;

class Monster : public BaseBoss {
 public:
  void SetData(const BossInfos& baseBoss) override;
  Routine CRAttack() override;

 protected:
  // One attack, up to where the next one may be awaited.
  virtual Routine CRShoot() = 0;
  void Spawn(Vec3 place, float scale = 1);  // its bullet
};

// Whirls of sand hide some balls.
class DesertMonster : public Monster {
  FIELDS(DesertMonster)
  void PlayHitSound() override;

 protected:
  Routine CRShoot() override;
};

// A seed falls, and grass grows out of the ball that it meets.
class ForestMonster : public Monster {
  FIELDS(ForestMonster)
  Ref<Object> shootPos;
  bool aimsAtBalls = false;  // else it falls straight down
  void PlayHitSound() override;

 protected:
  Routine CRShoot() override;
};

class ForestMonster_Bullet : public Component {
  FIELDS(ForestMonster_Bullet)
  float moveSpeed = 3;
  Vec3 moveDirect;
  uint32_t checkLayer = 0;
  Ref<Object> hitFx;

  void Update() override;
};

// On what others throw onto the chain: the balls that it covers come out of it as something else.
class BallChanger : public Component {
  FIELDS(BallChanger)
  float delay = 0, radius = 0;  // until it has come down; of what it covers
  BallStyle becomes = NO_BALL;  // a colour of the level, which it shows itself: who sees the cream knows what is below
  uint32_t checkLayer = 0;
  std::vector<Ref<SpriteRenderer>> dyed;  // in that colour

  void OnEnable() override;

 private:
  Routine CRFall();
};

// On what others throw, too: chains jump forward, but none that a token holds, or that is near its hole.
class ChainShover : public Component {
  FIELDS(ChainShover)
  float delay = 0, speed = 1, seconds = 0;  // `speed`: so many times their own

  void OnEnable() override;

 private:
  Routine CRShove();
};

// A ball of fire stuns the gun.
class LavaMonster : public Monster {
  FIELDS(LavaMonster)
  std::string attack1Sound;  // it draws breath
  Ref<Object> shootPos, bulletHitFx;

 protected:
  Routine CRShoot() override;
};

// Blots of ink.
class SeabedMonster : public Monster {
  FIELDS(SeabedMonster)
  Ref<Object> fx;
  bool aimsAtBalls = false;  // else they fall anywhere

 protected:
  Routine CRShoot() override;
};

// Snow covers some balls, and a storm slows all shots.
class SnowMonster : public Monster {
  FIELDS(SnowMonster)
  void PlayHitSound() override;
  void OnDisable() override;

 protected:
  Routine CRShoot() override;

 private:
  void CoverBalls();
  Routine CRStorm();
};
