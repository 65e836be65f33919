// ClosingShow.cpp: the parts of the show after a level's last match.
#include "gameplay/session/ClosingShow.h"

#include "config/BoosterConfig.h"
#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/render/ParticleSystem.h"
#include "framework/util/GameHelper.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CameraShake.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/GameVibration.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/ClosingScore.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

Routine ClosingShow::CRPlay() {
  constexpr int COINS_FOR_SKIPPING = 2;
  // A player who skips even the words before the show gets a coin for each ball that would have become a power.
  if (isSkipped) session.coinRewardAmount += ClosingScore::GetConvertAmount(int(session.GetAllShowingBalls().size()));
  else co_await CRBurstBalls();
  if (isSkipped) session.coinRewardAmount += COINS_FOR_SKIPPING;
  else co_await CRBurstCreatures();
  co_await Until([this] { return isSkipped || !SpecialAction::Any(); });
}

Routine ClosingShow::CRWait(float seconds) {
  for (float waited = 0; waited < seconds && !isSkipped; waited += Clock::DeltaTime()) co_await NextFrame();
}

// ---- Sounds: a run of notes plays until something bursts, or until the player skips the show

static void EndRunOfNotes() {
  constexpr float SECONDS = 0.1f;
  CoreGameSound::I->Fade("endGameConvert", SECONDS);
}

static void EndRunOfNotesWith(const std::string& burstSound) {
  EndRunOfNotes();
  CoreGameSoundExt::PlaySound(burstSound);
}

// ---- Balls that are left become powers, and burst the others

Routine ClosingShow::CRBurstBalls() {
  constexpr float SECONDS_BETWEEN_SHOTS = 0.1f, SECONDS_TO_LOOK = 1.5f, SECONDS_OF_BURSTS = 1;
  const std::vector<BoosterType> powers = ClosingScore::Powers(session);
  CountShotsDown();
  PayForSkill();
  if (powers.empty()) co_return;

  const std::vector<Ref<BallController>> balls = BallsToConvert();
  const int amount = ClosingScore::GetConvertAmount(int(balls.size()));
  if (amount > 0) CoreGameSoundExt::PlaySoundOne("endGameConvert");
  for (int i = 0; i < amount; i++) {
    const BallStyle power = BoosterTypeExtension::ToBallStyle(CoreGameRandom::CRandomItem(powers));
    ShootPowerAt(balls[size_t(i)], power, i);
    co_await CRWait(SECONDS_BETWEEN_SHOTS);
    if (isSkipped) co_return;
  }
  if (amount > 0) co_await CRWait(SECONDS_TO_LOOK);
  if (isSkipped) co_return;
  const bool isAnythingSeen = BurstPowers();
  if (amount > 0) EndRunOfNotesWith("endGameConvert_explosion");
  if (isAnythingSeen) co_await CRWait(SECONDS_OF_BURSTS);
}

void ClosingShow::CountShotsDown() {
  constexpr float SECONDS = 0.3f;
  Tweens::Value(&session, session.RemainShoot, 0, SECONDS, [this](int shotsLeft) {
    session.RemainShoot = shotsLeft;
    LevelEvents::OnRemainShootChanged();
  });
}

// The points run into the score, and the time on a boss's clock runs down with them.
void ClosingShow::PayForSkill() {
  constexpr float SECONDS = 0.75f;
  const int points = ClosingScore::PointsOfSkill(session);
  if (points <= 0) return;
  const bool hasClock = session.levelConfig->levelTargetInfos[0].type == TargetType::Boss;
  Tweens::Value(&session, 0, points, SECONDS, [this, points, hasClock, paid = 0](int due) mutable {
    if (isSkipped) return;
    session.Score += due - paid;
    paid = due;
    if (hasClock) LevelView::Now().ShowTimeLeft(float((points - due) / ClosingScore::POINTS_OF_SECOND));
  });
}

// Around the gun, one after the other.
std::vector<Ref<BallController>> ClosingShow::BallsToConvert() const {
  std::vector<std::pair<float, Ref<BallController>>> ballsByAngle;
  const Vec2 gun = session.CurrentGun()->object->Position();
  for (BallController* ball : session.GetAllShowingBalls())
    if (ball->IsNormalBall()) ballsByAngle.emplace_back(AngleOf(Vec2(ball->object->Position()) - gun) - 90, ball);
  std::ranges::stable_sort(ballsByAngle, {}, [](const auto& entry) { return entry.first; });
  std::vector<Ref<BallController>> balls;
  for (const auto& [angle, ball] : ballsByAngle) balls.push_back(ball);
  return balls;
}

void ClosingShow::ShootPowerAt(BallController* ball, BallStyle power, int eye) {
  constexpr float SPEED = 15, DELAY = 0.1f;  // units a second; seconds
  const Vec2 way = ball->object->Position() - session.CurrentGun()->object->Position();
  ShootFromEye(eye, ball->object, DELAY, way.Length() / SPEED, Do(&session, [this, kept = Ref<BallController>(ball), power] {
    if (kept) ConvertToPower(kept, power);
  }));
}

// Until a power bursts it swells again and again, faster and higher each time.
static Routine CRThrob(BallController* ball) {
  constexpr float LEAST = 0.1f, MOST = 0.32f, SECONDS_TO_MOST = 1.2f;  // parts of the ball's size
  constexpr float FIRST_RATE = 1.5f, RATE_GAIN = 2;  // swellings a second, and how many more of them after each second
  for (float time = 0;; time += CoreGameTime::deltaTime()) {
    const float swellings = (FIRST_RATE + RATE_GAIN * time / 2) * time;
    const float height = Lerp(LEAST, MOST, Clamp01(time / SECONDS_TO_MOST));
    ball->content->SetLocalScale(1 + height * (0.5f - 0.5f * std::cos(2 * PI * swellings)));
    co_await NextFrame();
  }
}

void ClosingShow::ConvertToPower(BallController* ball, BallStyle power) {
  constexpr float LARGE = 3, SECONDS_TO_SHRINK = 0.2f;
  if (ball->IndexOnPath < 0) return;  // Another power has burst it already.
  FixedBallInfo info;
  info.style = info.clearStyle = power;
  ball->ChangeData(info);
  const Vec3 scale = ball->mainObject->LocalScale();
  ball->mainObject->SetLocalScale(scale * LARGE);
  Tweens::Scale(ball->mainObject, scale, SECONDS_TO_SHRINK).SetEase(eEase::InBack).OnComplete(Do(&session, [] {
    CameraShake::I->TriggerShake();
    GameVibration::I->MatchVibration();
  }));
  const bool isSeen = ball->ActiveInTree();  // It may have rolled back into its gate.
  if (isSeen) ball->StartRoutine(CRThrob(ball));
}

static Routine CRBurst(BallController* ball, float delay) {
  const SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(delay);
  if (!Session()->IsShowSkipped()) ball->DestroyBall({.by = BallStyle::None});
}

// Lets all powers burst, from one corner of the level on, and takes the tokens away. Returns true if there is anything to
// see.
bool ClosingShow::BurstPowers() {
  constexpr float SECONDS_BETWEEN = 0.25f;
  const Vec2 corner = {100, 100};
  std::vector<BallController*> powers = session.GetAllBalls();
  std::erase_if(powers, [](const BallController* ball) { return !ball->ball->destroyOnPreWin; });
  std::ranges::stable_sort(powers, {},
                           [&](const BallController* ball) { return (Vec2(ball->object->Position()) - corner).Length(); });
  float delay = 0;
  for (BallController* ball : powers) {
    if (!ball->ActiveInTree()) continue;
    ball->StartRoutine(CRBurst(ball, delay));
    delay += SECONDS_BETWEEN;
  }

  bool isAnythingSeen = !powers.empty();
  for (BallController* ball : session.GetAllBalls()) {
    const bool isBurstingPower = ball->ball->destroyOnPreWin && ball->distance > session.ballSize;
    if (isBurstingPower) continue;
    if (ball->propObject) isAnythingSeen = true;
    ball->RemoveProp();
  }
  return isAnythingSeen;
}

// ---- The gun shoots at the creatures of every chain, and each becomes a burst of coins

Routine ClosingShow::CRBurstCreatures() {
  constexpr float FIRST_DELAY = 0.1f, SECONDS_TO_BUG = 0.1f, SECONDS_TO_NEXT_PATH = 0.15f, SECONDS_TO_LOOK = 0.81f;
  co_await Until([this] { return isSkipped || !SpecialAction::Any(); });
  if (isSkipped) co_return;
  for (const Ref<PathController>& path : session.curveControllers) session.StartRoutine(CRSweep(path));
  float delay = FIRST_DELAY;
  for (const Ref<PathController>& path : session.curveControllers) {
    const int eye = GetFirstEyeIndexOfConvertHeadAndTail(path);
    const bool hasBug = HasBug(path);
    // The last shot at a path ends the run of notes.
    const char* const LAST_SOUND = "endGameConvert_end";
    ShootAtCreature(path->dragonHead ? path->dragonHead->object : nullptr, eye, delay, hasBug ? "" : LAST_SOUND);
    if (hasBug) {
      co_await CRWait(SECONDS_TO_BUG);
      delay += SECONDS_TO_BUG;
      CoreGameSoundExt::PlaySoundOne("endGameConvert");
      ShootAtCreature(path->bugBall->object, eye + 1, delay, LAST_SOUND);
    }
    delay += SECONDS_TO_NEXT_PATH;
  }
  co_await CRWait(SECONDS_TO_LOOK);
}

// The balls that no power has burst go, too, from the tail on. They bring points but no coins, and the show doesn't wait for
// them.
Routine ClosingShow::CRSweep(Ref<PathController> path) {
  constexpr float USUAL_PAUSE = 0.05f, MOST_SECONDS = 1.6f;
  std::vector<Ref<BallController>> balls(path->ballList.rbegin(), path->ballList.rend());
  std::erase_if(balls, [](const Ref<BallController>& ball) { return !ball->ActiveInTree(); });
  const float pause = std::min(USUAL_PAUSE, MOST_SECONDS / float(std::max(balls.size(), size_t(1))));
  for (const Ref<BallController>& ball : balls) {
    if (isSkipped) co_return;  // The player has got the points for all of them.
    if (!ball || ball->IndexOnPath < 0) continue;
    CoreGameSoundExt::PlayRising("hit1");
    ball->RemoveProp();
    if (!ball->ball->isPower) session.Score += ScoreEarnConfig::I->CoinScore();
    ball->DestroyBall({.isForced = true, .isQuiet = true});
    co_await Seconds(pause);
  }
}

bool ClosingShow::HasBug(const PathController* path) const {
  return path->bugBall && path->bugBall->ActiveInTree() && path->bugBall->lastDistance >= session.ballHalfSize;
}

// The eye that shoots at the head, 0 or 1. The other one shoots at the bug, and their lines don't cross.
int ClosingShow::GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const {
  const BaseGun* gun = session.BaseGun;
  if (!gun->HasEyes() || !path->dragonHead || !HasBug(path)) return 0;
  const bool wouldCross = GameHelper::AreLinesIntersecting(path->dragonHead->object->Position(), gun->GetEye(0)->Position(),
                                                           path->bugBall->object->Position(), gun->GetEye(1)->Position());
  return wouldCross ? 1 : 0;
}

void ClosingShow::ShootFromEye(int eye, Object* target, float delay, float seconds, Action<> arrived) {
  const Vec3 to = target->Position();
  const BaseGun* current = session.CurrentGun();
  if (current->rotateOnWin) {
    constexpr float SECONDS_TO_TURN = 0.1f;
    const Vec2 way = Vec2(to) - Vec2(current->object->Position());
    Tweens::RotateWorld(current->object, AngleOf(way) - 90, SECONDS_TO_TURN);
  }
  const BaseGun* gun = session.BaseGun;
  const Vec3 from = gun->HasEyes() ? gun->GetEye(eye)->Position() : gun->object->Position();
  if (const Ref<Object>& original = RollixGlobalConfig::I->rollixFx.shootFx) {
    Object* shot = GamePoolManager::SpawnFx(original, from);
    Tweens::Move(shot, to, seconds).SetDelay(delay).SetEase(eEase::OutQuad).OnComplete(Do(shot, [shot] {
      if (auto* particles = shot->Get<ParticleSystem>()) particles->Stop();
    }));
  }
  Tweens::DelayedCall(delay + seconds, std::move(arrived)).SetTarget(session.object);
}

void ClosingShow::ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound) {
  if (!creature || !creature->ActiveInTree()) return;
  constexpr float SECONDS_OF_FLIGHT = 0.3f, SECONDS_TO_BURST = 0.2f;
  ShootFromEye(eye, creature, delay, SECONDS_OF_FLIGHT, {});
  Tweens::DelayedCall(delay + SECONDS_OF_FLIGHT + SECONDS_TO_BURST, Do(&session, [this, kept = Ref<Object>(creature), sound] {
    if (!kept || !kept->ActiveInTree()) return;
    if (!sound.empty()) EndRunOfNotesWith(sound);
    BurstIntoCoins(kept);
  })).SetTarget(session.object);
}

void ClosingShow::BurstIntoCoins(Object* creature) {
  constexpr float LEAST_COINS = 3, MOST_COINS = 6, RADIUS = 0.5f;
  const Vec3 place = creature->Position();
  if (const Ref<Object>& burst = RollixGlobalConfig::I->rollixFx.bossDie) GamePoolManager::SpawnFx(burst, place);
  creature->SetActive(false);
  const int coins = int(std::ceil(CoreGameRandom::Range(LEAST_COINS, MOST_COINS)));
  for (int i = 0; i < coins; i++) {
    const float angle = Random::Game().Range(0.0f, 2 * PI);
    const float radius = RADIUS * std::sqrt(Random::Game().Range(0.0f, 1.0f));  // The root spreads the coins evenly.
    session.Collect(BallStyle::Coin, BallStyle::Coin, place + Vec3(std::cos(angle), std::sin(angle), 0) * radius, false);
  }
}

// ---- A tap ends the show

void ClosingShow::Skip() {
  constexpr int LEAST_COINS = 6, MOST_COINS = 20;
  if (isSkipped) return;
  isSkipped = true;
  EndRunOfNotes();
  const bool isAnyHeadLeft = std::ranges::any_of(session.curveControllers, [](const Ref<PathController>& path) {
    return path->dragonHead && path->dragonHead->ActiveInTree();
  });
  if (isAnyHeadLeft) session.coinRewardAmount += Random::Game().Range(LEAST_COINS, MOST_COINS + 1);
}
