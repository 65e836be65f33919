// BaseBoss.cpp: how a boss appears, is hit, moves to another place, and falls.
#include "level/bosses/BaseBoss.h"

#include "engine/animation/Skeleton.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scene.h"
#include "engine/tweens/Tween.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/bosses/BossFight.h"
#include "level/chain/PathController.h"
#include "level/config/RollixGlobalConfig.h"
#include "level/effects/CameraShake.h"
#include "level/effects/CoreGameSound.h"
#include "level/effects/GameVibration.h"
#include "level/guns/BaseGun.h"
#include "level/powers/FlyTo.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

FIELDS_OF(BaseBossConfig, Optional(appearFx), Optional(destroyFx), Optional(destroyFx1), Optional(missFx), Optional(angryFx),
          Optional(stageFx), fireRate, Optional(fireBullet))
FIELDS_OF(BaseBoss, hitSound, attackSound, figure, floatFxOffset, hp, maxHp, countTime)
METHODS_OF(BaseBoss, OnHit)

static constexpr float SECONDS_OF_PROTECTION = 20 * BossLooks::SECONDS_OF_FADE;

// ---- It appears

void BaseBoss::Awake() {
  baseBossConfig = Get<::BaseBossConfig>();
  box = Get<BoxCollider>();
}

void BaseBoss::OnDisable() {
  dying = {};
  looks.End();
}

void BaseBoss::SetData(const BossInfos& baseBoss) {
  countTime = 0;
  place = 0;
  isAway = isHidden = false;
  missed = waiting = nullptr;
  places = {object->Position()};
  for (const LevelPlace& next : baseBoss.places) places.push_back(next.GetPosition());
  style = baseBoss.style;
  box->SetEnabled(true);
  Session()->targetAmount++;

  ReadSettings(baseBoss.id);
  maxHp = baseBoss.hp >= 1 ? baseBoss.hp : data.maxHp;
  hp = maxHp;
  BossFight::Join(*this);
  figure->SetActive(false);
  StartRoutine(CRAppear());
}

// A boss has its settings under its number, and in them the number of its skill.
void BaseBoss::ReadSettings(int id) {
  constexpr int USUAL_SKILL = 10001;
  const auto& configs = BossConfig::I->configs;
  const auto config = std::ranges::find(configs, id, &BossConfigData::id);
  data = config != configs.end() ? *config : BossConfigData{.maxHp = 3, .skills = {USUAL_SKILL}};

  skillConfig.reset();
  if (data.skills.size() != 1) return Log::Info("Need handle boss skill");
  const auto& skills = BossSkillConfig::I->configs;
  const auto skill = std::ranges::find(skills, data.skills[0], &BossSkillConfigData::id);
  if (skill != skills.end()) skillConfig = *skill;
  else Log::Error("Not found skill " + std::to_string(data.skills[0]));
}

Routine BaseBoss::CRAppear() {
  co_await Until([] { return Session()->Phase() >= eLevelPhase::Light; });
  CoreGameSoundExt::PlaySound("BossIn");
  figure->SetActive(true);
  looks.ShowSolid();  // The object is pooled, and may have blinked as it was given back.
  co_await Enter();
  OnBossReady();
  figure->Play(idle, true);
  Session()->isWaitBoss = false;
}

Playing BaseBoss::Enter() {
  if (baseBossConfig->appearFx) GamePoolManager::SpawnFx(baseBossConfig->appearFx, object->Position());
  // A boss that comes to another place is still protected. It is pale then, so that the player doesn't waste a shot.
  constexpr float OPACITY = 0.4f;
  const Playing entering = PlayAfresh(In);
  if (IsProtected()) looks.ShowPale(OPACITY);
  return entering;
}

Playing BaseBoss::PlayAfresh(std::string_view clip) {
  figure->ClearAll();
  figure->SetToSetupPose();
  return figure->Play(clip);
}

// ---- It attacks

bool BaseBoss::CanAttach() const { return Session()->IsPlaying(); }

Routine BaseBoss::CRAttack() {
  co_await Until([this] { return CanAttach() && !Session()->IsCurvePushing() && !Session()->isTutorialRunning(); });
}

Routine BaseBoss::IsWaitForNextAttack() {
  while (countTime < baseBossConfig->fireRate) {
    if (CanAttach() && !Session()->isPauseTime()) countTime += CoreGameTime::deltaTime();
    co_await NextFrame();
  }
  countTime = 0;
}

Routine BaseBoss::CRBackToIdle() {
  co_await figure->Current();
  if (hp <= 0 || isAway) co_return;
  OnBossReady();
  figure->Play(idle, true);
}

// ---- It is hit

void BaseBoss::PlayHitSound() {
  if (!hitSound.empty()) CoreGameSoundExt::PlaySound(hitSound);
}

void BaseBoss::OnHit() {
  // After a loss the player may buy a chance to go on. The level needs its boss then, so a shot that still flies does no
  // harm.
  if (!box->Enabled() || Session()->IsEnd()) return;
  box->SetEnabled(false);
  StartRoutine(CRHit());
}

Routine BaseBoss::CRHit() {
  PlayHitSound();
  if (baseBossConfig->destroyFx) GamePoolManager::SpawnFx(baseBossConfig->destroyFx, object->Position());
  CameraShake::I->TriggerShake();
  GameVibration::I->MatchVibration();
  hp--;
  missed = nullptr;  // Holders of shots are used again, so the next shot may have the same one.
  OnBossHealthChanged();
  for (const Ref<PathController>& path : Session()->curveControllers) path->FollowHearts();
  const bool isJustArriving = isAway;
  if (isJustArriving) {
    moving.Stop();
    Arrive();
  }
  looks.ShowSolid();
  looks.ShowMood();
  if (hp <= 0) {
    Fall();
    co_return;
  }

  // Until then the player sees that the hit has hurt.
  constexpr float SECONDS_UNTIL_BLINKING = 2 * BossLooks::SECONDS_OF_FADE;
  figure->Play(hurt, false, 1);
  looks.Blink(SECONDS_UNTIL_BLINKING);
  const size_t next = NextPlace();
  if (next != place) moving = StartRoutine(CRMoveOn(next, SECONDS_OF_PROTECTION));
  co_await LevelSeconds(SECONDS_OF_PROTECTION);
  looks.ShowSolid();
  box->SetEnabled(true);
}

// ---- It is protected

bool BaseBoss::IsProtected() const { return hp > 0 && !box->Enabled(); }

bool BaseBoss::IsProtectedAt(Vec3 place) const {
  const Vec2 fromMiddle = Vec2(place - object->Position()) - box->offset;
  const Vec2 half = box->size / 2;
  return IsProtected() && std::abs(fromMiddle.x) < half.x && std::abs(fromMiddle.y) < half.y;
}

bool BaseBoss::MakeWait(BallController& shot) {
  const bool isWaiting = waiting == &shot;
  const bool hasReachedBoss = !isHidden && IsProtectedAt(shot.object->Position());
  if (!isWaiting && !hasReachedBoss) return false;
  if (!isWaiting) ShowMiss(shot);
  const bool isBomb = shot.fixedBallInfo.style == BallStyle::Bomb;
  if (!isBomb) return false;
  const bool mustWait = MakeWeaponWait(*shot.object);
  waiting = mustWait ? &shot : nullptr;
  return mustWait;
}

// Once for each shot, though the shot is inside of the boss for several frames.
void BaseBoss::ShowMiss(BallController& shot) {
  if (missed == &shot) return;
  missed = &shot;
  CoreGameSoundExt::PlaySound("Match_cloud");
  if (baseBossConfig->missFx) GamePoolManager::SpawnFx(baseBossConfig->missFx, shot.object->Position());
}

bool BaseBoss::MakeWeaponWait(Object& weapon) const {
  constexpr float SPEED = 6;
  if (!IsProtected() || Session()->IsEnd()) return false;
  FlyTo(&weapon, object->Position(), SPEED);
  return true;
}

// ---- It moves to another place

// The next of its places at which no other boss stands, nor is going to. Its own place if there is none.
size_t BaseBoss::NextPlace() const {
  constexpr float ROOM_FOR_BOSS = 1.5f;
  for (size_t step = 1; step < places.size(); step++) {
    const size_t next = (place + step) % places.size();
    const bool isTaken = std::ranges::any_of(FindAll<BaseBoss>(), [&](const BaseBoss* other) {
      if (other == this || other->places.empty()) return false;
      return (other->places[other->place] - places[next]).Length() < ROOM_FOR_BOSS;
    });
    if (!isTaken) return next;
  }
  return place;
}

// The boss is protected on its way. It stays out of sight as long as possible, since the player may aim at it as soon as it
// is seen.
Routine BaseBoss::CRMoveOn(size_t next, float seconds) {
  constexpr float SECONDS_OF_PAIN = 0.45f;  // Before it disappears, the player sees that the hit has hurt.
  isAway = true;
  place = next;
  co_await LevelSeconds(SECONDS_OF_PAIN);
  looks.HideAnger();
  co_await PlayAfresh(escape);
  object->SetPosition(places[place]);
  isHidden = true;
  figure->SetActive(false);
  const float secondsOfSteps = SECONDS_OF_PAIN + figure->LengthOf(escape) + figure->LengthOf(In);
  co_await LevelSeconds(std::max(seconds - secondsOfSteps, 0.0f));
  isHidden = false;
  figure->SetActive(true);
  co_await Enter();
  Arrive();
}

void BaseBoss::Arrive() {
  isAway = false;
  looks.ShowAnger();
  OnBossReady();
  figure->Play(idle, true);
}

Routine BaseBoss::CRTakeTheStage() {
  looks.ShowMood();
  co_await NextFrame();  // Until then the fallen boss still takes its place.
  const bool isMovingAnyway = !box->Enabled();  // It was hit a moment ago.
  const size_t next = NextPlace();
  if (isMovingAnyway || next == place) co_return;
  box->SetEnabled(false);
  looks.Blink();
  co_await CRMoveOn(next, 0);
  looks.ShowSolid();
  box->SetEnabled(true);
}

// ---- It falls

void BaseBoss::Fall() {
  attack.Stop();
  moving.Stop();
  Session()->OnBossDie();
  BaseBoss* other = BossFight::StillFighting();
  if (other) {
    current = other;
  } else {
    dying = LevelStop(eStop::Play);
    Session()->SetWin();  // Now, so that a player whose game ends during the fall keeps the win.
  }
  StartRoutine(CRBossDie());
}

Routine BaseBoss::CRBossDie() {
  constexpr int EXPLOSIONS = 10;
  constexpr float SECONDS_BETWEEN = 0.2f;
  const RollixFx& effects = RollixGlobalConfig::I->rollixFx;
  co_await PlayAfresh(shake);
  CoreGameSoundExt::PlaySound("BossDeath");
  for (int i = 0; i < EXPLOSIONS; i++) {
    Random& random = Random::Game();
    const float distance = std::sqrt(random.Range(0.0f, 1.0f));  // The root spreads them evenly over a circle.
    const Vec2 aside = Direction(random.Range(0.0f, 360.0f)) * distance;
    if (effects.bossDie) GamePoolManager::SpawnFx(effects.bossDie, object->Position() + Vec3(aside) + floatFxOffset);
    if (i == 0) figure->Play(death);
    co_await Seconds(SECONDS_BETWEEN);
  }
  if (effects.bossDie2) GamePoolManager::SpawnFx(effects.bossDie2, object->Position());
  if (BaseBoss* other = BossFight::LeftAlone()) other->StartRoutine(other->CRTakeTheStage());
  GamePoolManager::OtherPool()->Despawn(object);
}
