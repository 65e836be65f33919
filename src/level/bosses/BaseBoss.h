// BaseBoss.h: a boss, which stands beside the paths of a level. It attacks in a fixed rhythm, and loses a heart with each
// hit. The player wins the level with the last hit to its last boss. Monsters.h has a class for each kind of boss, and
// BossFight.h speaks for all bosses of a level.
//
// After a hit the boss blinks for some seconds and can't be hit: it is protected. Meanwhile it may move to another place.
// Balls fly through a protected boss, but bombs and hammers wait at it until they can strike.
#pragma once
#include "engine/scene/Component.h"
#include "level/bosses/BossConfig.h"
#include "level/bosses/BossLooks.h"
#include "level/session/LevelStop.h"

class BallController;
class BoxCollider;
class Playing;
class Skeleton;

// BaseBossConfig: what the template of a boss says about it. All effects are optional.
class BaseBossConfig : public Component {
  FIELDS(BaseBossConfig)
  Ref<Object> appearFx;
  Ref<Object> destroyFx, destroyFx1;  // The first one is seen at each hit.
  Ref<Object> missFx;  // A shot flies through the boss.
  Ref<Object> angryFx;  // seen at the boss when at most a third of its hearts is left
  Ref<Object> stageFx;  // seen at the last of several bosses
  float fireRate = 15;  // seconds from an attack's end to the next one
  Ref<Object> fireBullet;  // the template of what it throws
};

class BaseBoss : public Component {
  FIELDS(BaseBoss)
  // ---- Clips that every figure has
  static constexpr const char* death = "death";
  static constexpr const char* escape = "escape";  // The boss disappears.
  static constexpr const char* idle = "idle";
  static constexpr const char* In = "In";
  static constexpr const char* shake = "shake";
  static constexpr const char* shoot = "shoot";
  static constexpr const char* hurt = "hurt";  // played over any other clip

  static inline constinit Event<> OnBossHealthChanged;
  static inline constinit Event<> OnBossReady;  // A boss has appeared, or its attack is over.
  static inline Ref<BaseBoss> current;  // the boss that was set up last; after its fall another one that still fights

  std::string hitSound, attackSound;  // Their names. Without them, the usual ones are played.
  Ref<Skeleton> figure;
  Vec3 floatFxOffset;  // from the boss to the middle of the explosions of its fall

  BossStyle style = BossStyle::ForestMonster;
  int hp = 3, maxHp = 3;  // hearts
  Ref<::BaseBossConfig> baseBossConfig;
  std::optional<BossSkillConfigData> skillConfig;
  BossConfigData data;
  Ref<BoxCollider> box;  // switched off while the boss is protected
  float countTime = 0;  // seconds since the last attack

  void Awake() override;
  void OnDisable() override;
  virtual void SetData(const BossInfos& baseBoss);  // makes it this boss of the level's record, and lets it appear
  virtual void PlayHitSound();
  void OnHit();  // It loses a heart, unless it is protected or the level has ended.
  bool CanAttach() const;  // It may attack.
  bool IsLastFalling() const { return bool(dying); }
  bool IsProtectedAt(Vec3 place) const;  // It stands there, and can't be hit now.
  [[nodiscard]] bool MakeWait(BallController& shot);  // See BossFight, which asks all bosses.
  // For hammers: while the boss is protected, moves the weapon a step toward it and returns true. False means: strike now.
  bool MakeWeaponWait(Object& weapon) const;

  // ---- Steps of its life. Routines end when they are done
  Routine CRAppear();
  virtual Routine CRAttack();  // waits until the fight begins; each kind of boss adds its attacks
  Routine IsWaitForNextAttack();  // waits until the next attack is due
  Routine CRBackToIdle();  // after the clip that is played now
  Routine CRHit();
  Routine CRMoveOn(size_t next, float seconds);  // disappears, and stands at this one of its places after so many seconds
  Routine CRTakeTheStage();  // The other bosses have fallen, and this one moves to another place.
  Routine CRBossDie();

 protected:
  RoutineHandle attack;
  bool isAway = false;  // On its way to another place. It doesn't attack, and drops an attack that it has begun.

 private:
  void ReadSettings(int id);
  // ---- Coming and going
  Playing Enter();
  Playing PlayAfresh(std::string_view clip);  // ends all other clips
  void Arrive();
  size_t NextPlace() const;
  // ---- Protection
  bool IsProtected() const;
  void ShowMiss(BallController& shot);
  void Fall();

  BossLooks looks{*this};
  std::vector<Vec3> places;  // where it may stand. The first one is where it has begun.
  size_t place = 0;  // where it stands, or is going to
  RoutineHandle moving;
  bool isHidden = false;  // between two places
  Ref<BallController> missed;  // the last shot that flew through the boss
  Ref<BallController> waiting;  // a bomb that waits
  LevelStop dying;  // held while the last boss falls. The level is won already, and its closing show waits
};
