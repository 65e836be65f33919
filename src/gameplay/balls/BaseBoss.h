// BaseBoss.h: a boss beside the paths. It attacks at a fixed rhythm, and dies after so many hits. Who beats the last one wins the level.
// What each kind does, see Monsters.h.
#pragma once
#include "engine/scene/Component.h"
#include "gameplay/balls/BossConfig.h"
#include "gameplay/session/LevelStop.h"

class BallController;
class BoxCollider;
class Playing;
class Skeleton;

// What a boss's template says about it.
class BaseBossConfig : public Component {
  FIELDS(BaseBossConfig)
  Ref<Object> appearFx, destroyFx, destroyFx1;  // `destroyFx`: of each hit
  Ref<Object> missFx;  // a shot goes through it
  Ref<Object> angryFx;  // hangs on it from when a third of its hearts is left
  Ref<Object> stageFx;  // hangs on it during its last act, when the other bosses have fallen
  float fireRate = 15;  // seconds from attack to attack
  Ref<Object> fireBullet;
};

class BaseBoss : public Component {
  FIELDS(BaseBoss)
  // Clips of every figure.
  static constexpr const char* death = "death";
  static constexpr const char* escape = "escape";  // out of sight
  static constexpr const char* idle = "idle";
  static constexpr const char* In = "In";
  static constexpr const char* shake = "shake";
  static constexpr const char* shoot = "shoot";
  static constexpr const char* hurt = "hurt";  // over any other

  static inline constinit Event<> OnBossHealthChanged;
  static inline constinit Event<> OnBossReady;  // it has appeared, or an attack is over
  static inline Ref<BaseBoss> current;  // the one that was set up last, or another one that still fights

  // Of all bosses of the level.
  static BaseBoss* StillFighting();
  static int HeartsLeft();
  static BaseBoss* LeftAlone();  // the last one of several: now he has an act of his own
  static bool IsLastFalling() { return current && current->dying; }  // nothing else wins the level any more
  static int Hearts() { return hearts; }  // also of those who have fallen
  // The boss at this place who was hit just now, and can't be hit again yet.
  static BaseBoss* BlinkingAt(Vec3 place);
  // A shot has reached a boss who can't be hit yet. Balls are seen to fly on through him. A bomb waits at him until he can be hit:
  // true for as long.
  static bool KeepsWaiting(BallController& shot);
  // Leads a weapon after him while he can't be hit. False when he can, or when it is too late.
  bool Lures(Object& weapon) const;

  std::string hitSound, attackSound;  // names
  Ref<Skeleton> figure;
  Vec3 floatFxOffset;  // of the bursts of its death

  BossStyle style = BossStyle::ForestMonster;
  int hp = 3, maxHp = 3;
  Ref<::BaseBossConfig> baseBossConfig;
  std::optional<BossSkillConfigData> skillConfig;
  BossConfigData data;
  Ref<BoxCollider> box;  // switched off: it can't be hit
  float countTime = 0;  // towards the next attack

  void Awake() override;
  void OnDisable() override;
  virtual void SetData(const BossInfos& baseBoss);
  // Waits until the fight begins.
  virtual Routine CRAttack();
  virtual void PlayHitSound();

  // One hit point less. It can't be hit again while it blinks.
  void OnHit();
  bool CanAttach() const;
  Routine CRAppear();
  Routine IsWaitForNextAttack();
  Routine CRBackToIdle();
  Routine CRHit();
  Routine CRBossDie();
  // Leaves, and stands at this one of its places after so many seconds.
  Routine CRMoveOn(size_t next, float seconds);
  // The others have fallen: now he does what he has kept for the end.
  Routine CRTakeTheStage();

 protected:
  RoutineHandle attack;
  bool isAway = false;  // on its way to another place: it throws nothing, and lets go of what it was about to

 private:
  Playing Enter();
  Playing PlayAfresh(std::string_view clip);  // whatever it was doing
  void Arrive();
  // Who can be hit looks solid. Until then he is half seen: steadily as he comes in, else blinking, `delay` seconds from now.
  void ShowSolid();
  void ShowVeiled(float part);
  void Blink(float delay = 0);
  bool IsBlinkingAt(Vec3 place) const;
  void ShowMood();
  void Wear(Ref<Object>& worn, const Ref<Object>& kind, bool on);
  size_t NextPlace() const;
  std::vector<Vec3> places;  // with the one where it began
  size_t place = 0;
  RoutineHandle moving;
  bool isHidden = false;  // between two places
  Ref<BallController> missed, waiting;  // the last shot that went through, and a bomb that waits for him
  Ref<Object> anger, stageLight;
  static inline int hearts = 0;
  LevelStop dying;  // nothing else is won or lost meanwhile
};
