#include "gameplay/balls/BaseBoss.h"

#include "engine/animation/Skeleton.h"
#include "engine/animation/Tween.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/physics/Collider.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scene.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

FIELDS_OF(BaseBossConfig, Optional(appearFx), Optional(destroyFx), Optional(destroyFx1), Optional(missFx), Optional(angryFx),
          Optional(stageFx), fireRate, Optional(fireBullet))
FIELDS_OF(BaseBoss, hitSound, attackSound, figure, floatFxOffset, hp, maxHp, countTime)
METHODS_OF(BaseBoss, OnHit)

namespace {
constexpr float BLINK = 0.18f;  // seconds of a half: flashes more than three times a second can bring on a seizure
constexpr int BLINKS = 20;      // halves
constexpr float CLOSED = BLINK * BLINKS;  // after each hit
constexpr float ARRIVING = 0.4f;  // how much of him is seen then: nobody shall waste a shot at him yet
constexpr int BURSTS = 10;      // of its death
constexpr int USUAL_SKILL = 10001;

// It fades as a whole.
SortingGroup* LookOf(const BaseBoss& boss) { return boss.figure->object->GetOrAdd<SortingGroup>(); }
}  // namespace

// ---- All of them

BaseBoss* BaseBoss::StillFighting() {
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->hp > 0) return boss;
  return nullptr;
}
int BaseBoss::HeartsLeft() {
  int hearts = 0;
  for (const BaseBoss* boss : FindAll<BaseBoss>()) hearts += std::max(boss->hp, 0);
  return hearts;
}

BaseBoss* BaseBoss::LeftAlone() {
  BaseBoss* boss = StillFighting();
  return boss && HeartsLeft() == boss->hp && hearts > boss->maxHp ? boss : nullptr;
}

BaseBoss* BaseBoss::BlinkingAt(Vec3 place) {
  for (BaseBoss* boss : FindAll<BaseBoss>())
    if (boss->IsBlinkingAt(place)) return boss;
  return nullptr;
}

bool BaseBoss::IsBlinkingAt(Vec3 place) const {
  Vec2 aside = Vec2(place - object->Position()) - box->offset, half = box->size / 2;
  return hp > 0 && !box->Enabled() && std::abs(aside.x) < half.x && std::abs(aside.y) < half.y;
}

bool BaseBoss::Lures(Object& weapon) const {
  constexpr float SPEED = 6;
  if (hp <= 0 || box->Enabled() || Session()->IsEnd()) return false;
  FlyTo(&weapon, object->Position(), SPEED);
  return true;
}

bool BaseBoss::KeepsWaiting(BallController& shot) {
  for (BaseBoss* boss : FindAll<BaseBoss>()) {
    bool waits = boss->waiting == &shot;
    if (!waits && (boss->isHidden || !boss->IsBlinkingAt(shot.object->Position()))) continue;
    if (!waits && boss->missed != &shot) {
      boss->missed = &shot;
      CoreGameSoundExt::PlaySound("Match_cloud");
      if (boss->baseBossConfig->missFx) GamePoolManager::SpawnFx(boss->baseBossConfig->missFx, shot.object->Position());
    }
    if (shot.fixedBallInfo.style != BallStyle::Bomb) return false;  // one that waits goes on waiting
    waits = boss->Lures(*shot.object);
    boss->waiting = waits ? &shot : nullptr;
    return waits;
  }
  return false;
}

// ---- It comes

void BaseBoss::Awake() {
  baseBossConfig = Get<::BaseBossConfig>();
  box = Get<BoxCollider>();
}

void BaseBoss::OnDisable() {
  dying = {};
  Wear(anger, nullptr, false);
  Wear(stageLight, nullptr, false);
  Tweens::Kill(this);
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

  const auto& configs = BossConfig::I->configs;
  auto config = std::ranges::find(configs, baseBoss.id, &BossConfigData::id);
  data = config != configs.end() ? *config : BossConfigData{.maxHp = 3, .skills = {USUAL_SKILL}};
  hp = maxHp = baseBoss.hp >= 1 ? baseBoss.hp : data.maxHp;
  hearts = (current ? hearts : 0) + maxHp;  // the first one of a level begins anew

  skillConfig.reset();
  if (data.skills.size() == 1) {
    const auto& skills = BossSkillConfig::I->configs;
    auto skill = std::ranges::find(skills, data.skills[0], &BossSkillConfigData::id);
    if (skill != skills.end()) skillConfig = *skill;
    else Log::Error("Not found skill " + std::to_string(data.skills[0]));
  } else {
    Log::Info("Need handle boss skill");
  }

  figure->SetActive(false);
  StartRoutine(CRAppear());
  current = this;
}

Routine BaseBoss::CRAppear() {
  co_await Until([] { return Session()->Phase() >= eLevelPhase::Light; });
  CoreGameSoundExt::PlaySound("BossIn");
  figure->SetActive(true);
  ShowSolid();  // the last one left while it blinked
  co_await Enter();
  OnBossReady();
  figure->Play(idle, true);
  Session()->isWaitBoss = false;
}

Playing BaseBoss::Enter() {
  if (baseBossConfig->appearFx) GamePoolManager::SpawnFx(baseBossConfig->appearFx, object->Position());
  return PlayAfresh(In);
}

Playing BaseBoss::PlayAfresh(std::string_view clip) {
  figure->ClearAll();
  figure->SetToSetupPose();
  if (clip == In && hp > 0 && !box->Enabled()) ShowVeiled(ARRIVING);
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

// What still flies after a loss doesn't count: a level that goes on needs its boss.
void BaseBoss::OnHit() {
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
  missed = nullptr;  // holders of shots are used again
  OnBossHealthChanged();
  for (const Ref<PathController>& path : Session()->curveControllers) path->FollowHearts();
  if (isAway) {  // in the last frame of his arrival
    moving.Stop();
    Arrive();
  }
  ShowSolid();
  ShowMood();
  if (hp <= 0) {
    attack.Stop();
    moving.Stop();
    Session()->OnBossDie();
    if (BaseBoss* other = StillFighting()) {
      current = other;
    } else {
      dying = LevelStop(eStop::Play);
      Session()->CurrentGun()->HideAim();  // nothing lies over his fall
    }
    StartRoutine(CRBossDie());
    co_return;
  }
  figure->Play(hurt, false, 1);
  Blink(BLINK * 2);  // everybody shall see that it hurts
  if (size_t next = NextPlace(); next != place) moving = StartRoutine(CRMoveOn(next, CLOSED));
  co_await Seconds(CLOSED);
  ShowSolid();
  box->SetEnabled(true);
}

void BaseBoss::ShowSolid() {
  Tweens::Kill(this);
  LookOf(*this)->color = Color();
}

void BaseBoss::ShowVeiled(float part) {
  Tweens::Kill(this);
  LookOf(*this)->color.a = part;
}

// More there than away: everybody shall see his face.
void BaseBoss::Blink(float delay) {
  constexpr float VEILED = 0.6f;
  ShowVeiled(VEILED);
  Tweens::Fade(LookOf(*this), 0, BLINK).SetEase(eEase::InCubic).SetLoops(-1, eLoopType::Yoyo).SetDelay(delay).SetTarget(this);
}

void BaseBoss::ShowMood() {
  Wear(anger, baseBossConfig->angryFx, hp > 0 && 3 * hp <= maxHp);
  Wear(stageLight, baseBossConfig->stageFx, LeftAlone() == this);
}

void BaseBoss::Wear(Ref<Object>& worn, const Ref<Object>& kind, bool on) {
  if (on == bool(worn) || (on && !kind) || !GamePoolManager::IsInstanceValid()) return;
  if (on) worn = GamePoolManager::FxPool()->Spawn(kind, object);  // beside the figure, which blinks
  else GamePoolManager::FxPool()->Despawn(std::exchange(worn, nullptr));
}

// Where nobody else stands, or goes to.
size_t BaseBoss::NextPlace() const {
  constexpr float ROOM = 1.5f;
  for (size_t step = 1; step < places.size(); step++) {
    size_t next = (place + step) % places.size();
    bool isTaken = std::ranges::any_of(FindAll<BaseBoss>(), [&](const BaseBoss* other) {
      return other != this && !other->places.empty() && (other->places[other->place] - places[next]).Length() < ROOM;
    });
    if (!isTaken) return next;
  }
  return place;
}

// All of it while he can't be hit. He stays out of sight as long as he may: who sees him again can aim at him.
Routine BaseBoss::CRMoveOn(size_t next, float seconds) {
  constexpr float HURT = 0.45f;  // first everybody sees that it hurt
  isAway = true;
  place = next;
  co_await Seconds(HURT);
  if (anger) anger->SetActive(false);
  co_await PlayAfresh(escape);
  object->SetPosition(places[place]);
  isHidden = true;
  figure->SetActive(false);
  co_await Seconds(std::max(seconds - HURT - figure->LengthOf(escape) - figure->LengthOf(In), 0.0f));
  isHidden = false;
  figure->SetActive(true);
  co_await Enter();
  Arrive();
}

void BaseBoss::Arrive() {
  isAway = false;
  if (anger) anger->SetActive(true);
  OnBossReady();
  figure->Play(idle, true);
}

Routine BaseBoss::CRTakeTheStage() {
  ShowMood();
  co_await NextFrame();  // who has just fallen still fills his place
  if (!box->Enabled()) co_return;  // he has just been hit, and goes elsewhere anyway
  size_t next = NextPlace();
  if (next == place) co_return;
  box->SetEnabled(false);
  Blink();
  co_await CRMoveOn(next, 0);
  ShowSolid();
  box->SetEnabled(true);
}

Routine BaseBoss::CRBossDie() {
  const RollixFx& effects = RollixGlobalConfig::I->rollixFx;
  co_await PlayAfresh(shake);  // it lets go of what it was about to throw
  CoreGameSoundExt::PlaySound("BossDeath");
  for (int i = 0; i < BURSTS; i++) {
    Random& chance = Random::Game();
    float away = std::sqrt(chance.Range(0.0f, 1.0f));
    Vec2 aside = Direction(chance.Range(0.0f, 360.0f)) * away;
    if (effects.bossDie) GamePoolManager::SpawnFx(effects.bossDie, object->Position() + Vec3(aside) + floatFxOffset);
    if (i == 0) figure->Play(death);
    co_await Seconds(0.2f);
  }
  if (effects.bossDie2) GamePoolManager::SpawnFx(effects.bossDie2, object->Position());
  if (dying) Session()->SetWin();
  else if (BaseBoss* other = LeftAlone()) other->StartRoutine(other->CRTakeTheStage());
  GamePoolManager::OtherPool()->Despawn(object);
}
