// Monsters.h: the kinds of bosses. All attack in the rhythm that Monster gives them, each in its own way. Several figures
// may share a class: their templates in assets/Prefabs/Bosses say how they look, and what they throw.
#pragma once
#include "level/bosses/BaseBoss.h"

class Monster : public BaseBoss {
 public:
  void SetData(const BossInfos& baseBoss) override;
  Routine CRAttack() override;

 protected:
  virtual Routine CRShoot() = 0;  // One attack. The time until the next one is counted from its end.
  void Spawn(Vec3 place, float scale = 1);  // What it throws appears there at once.
};

// DesertMonster: whirls of sand hide some balls.
class DesertMonster : public Monster {
  FIELDS(DesertMonster)
  void PlayHitSound() override;

 protected:
  Routine CRShoot() override;
};

// ForestMonster: throws a seed. The ball that it meets becomes a tuft of grass.
class ForestMonster : public Monster {
  FIELDS(ForestMonster)
  Ref<Object> shootPos;  // where the seed leaves the figure
  bool aimsAtBalls = false;  // Otherwise the seed falls straight down.
  void PlayHitSound() override;

 protected:
  Routine CRShoot() override;
};

// LavaMonster: throws a ball of fire that stuns the gun.
class LavaMonster : public Monster {
  FIELDS(LavaMonster)
  std::string attack1Sound;  // It draws breath.
  Ref<Object> shootPos;  // where the fire leaves the figure
  Ref<Object> bulletHitFx;

 protected:
  Routine CRShoot() override;
};

// SeabedMonster: squirts blots of ink on the level.
class SeabedMonster : public Monster {
  FIELDS(SeabedMonster)
  Ref<Object> fx;  // seen at the boss as it squirts
  bool aimsAtBalls = false;  // Otherwise the blots fall anywhere.

 protected:
  Routine CRShoot() override;
};

// SnowMonster: covers some balls with snow, and begins a storm in which all shots fly slowly.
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
