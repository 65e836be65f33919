/*
 * Plays the show after a win and adds what it earns to Score. ConvertBallToPowersEndGame pays for
 * unused skill, turns a share of the normal balls into powers and bursts them; WinClearHeadAndTail
 * waits for those bursts through SpecialAction, then shoots the chains' creatures for coins while
 * CRSweep clears what is left. ClearPathBallsOnWin is a separate show, in which a bug runs along
 * its path while the balls burst from the tail on. ScoreOfShow works out points for the first show
 * without playing it. SkipStepEndGame sets IsSkipEndgameStep, which the first show checks between
 * its steps.
 */
#include "gameplay/session/RollixController.h"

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
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelClock.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelView.h"
#include "gameplay/session/RollixGlobalConfig.h"
#include "player/PuzzleData.h"

// A fifth of the balls, rounded down, but at least 1 and at most 10: 3 balls give 1, 23 give 4, 80
// give 10. The result is never above `balls`, and ConvertBallToPowersEndGame relies on that when
// it uses it to index its list.
int RollixController::GetConvertAmount(int balls) {
  constexpr int MOST = 10;
  return balls < 1 ? 0 : balls < 5 ? 1 : std::min(balls / 5, MOST);
}

// Draws from `powers` at random, so the list must not be empty; ConvertBallToPowersEndGame leaves
// before the first draw if it is.
BallStyle RollixController::GetConvertType(const std::vector<BoosterType>& powers) const {
  return BoosterTypeExtension::ToBallStyle(CoreGameRandom::CRandomItem(powers));
}

// Each shot adds a ball, which pops later: who needs more of them would earn more. So what was not needed is worth more than
// these: the rest of the time before a boss, and every miss less than MISSES where the level ends with its goal. So is each piece
// of gold where that is all one wants, or who leaves it in the chain would have as much of it.
constexpr int POINTS_OF_SECOND = 70, POINTS_OF_MISS = 40, MISSES = 50, POINTS_OF_GOLD = 100;

// Only the first target decides, and a level without targets counts as Living, for which
// PointsOfSkill pays nothing.
static TargetType GoalOf(const RollixController& session) {
  const std::vector<LevelTargetInfo>& targets = session.levelConfig->levelTargetInfos;
  return targets.empty() ? TargetType::Living : targets[0].type;
}

static int PointsOfSkill(const RollixController& session) {
  switch (GoalOf(session)) {
    // The cast drops the fraction of a second, so 12.9 s left are worth 12 * 70 = 840 points.
    case TargetType::Boss: return int(LevelClock::I->RemainLivingTime()) * POINTS_OF_SECOND;
    case TargetType::ClearAll:
    // With 8 misses this is (50 - 8) * 40 = 1680; from 50 misses on it stays at 0 instead of
    // taking points away.
    case TargetType::Collect: return std::max(0, MISSES - session.FailShotCount) * POINTS_OF_MISS;
    case TargetType::Reward: return session.coinRewardAmount * POINTS_OF_GOLD;
    default: return 0;
  }
}

// An estimate that changes nothing: skill points, plus a score for each showing ball, plus what
// the conversion adds. It has to follow the rules of ConvertBallToPowersEndGame, so both use
// PointsOfSkill, PowersOfShow and GetConvertAmount.
int RollixController::ScoreOfShow() const {
  const ScoreEarnConfig& scores = *ScoreEarnConfig::I;
  int normal = 0, sum = PointsOfSkill(*this);
  for (const BallController* ball : GetAllShowingBalls()) {
    normal += ball->IsNormalBall();
    sum += ball->ball->isPower ? scores.GetEnergyScore(ball->fixedBallInfo.style) : scores.CoinScore();
  }
  std::vector<BoosterType> powers = PowersOfShow();
  auto worth = [&](BoosterType power) { return scores.GetEnergyScore(BoosterTypeExtension::ToBallStyle(power)); };
  // Which powers will be drawn is left to chance, so the estimate takes the cheapest one. With an
  // empty list min_element returns end(), and the conversion adds nothing.
  auto least = std::ranges::min_element(powers, {}, worth);
  // The balls to be converted are in `sum` already, so only the difference is added. If a coin
  // scored 10 and the cheapest power 50, then 23 normal balls would add 4 * (50 - 10) = 160.
  return least == powers.end() ? sum : sum + GetConvertAmount(normal) * (worth(*least) - scores.CoinScore());
}

// The one source of powers for both the estimate and the show; if they took different lists, the
// promised score would not fit what is played.
std::vector<BoosterType> RollixController::PowersOfShow() const {
  return PuzzleData::I ? PuzzleData::I->GetListUnlockedPowerByLevel(LevelIndex) : GetListPowers();
}

// A run of notes leads to a burst, which may come before the last one, or never when a tap skips it.
static void EndRun() { CoreGameSound::I->Fade("endGameConvert", 0.1f); }
static void EndRunWith(const std::string& burst) {
  EndRun();
  CoreGameSoundExt::PlaySound(burst);
}

// ---- Balls that are left become powers, which take the others along

Routine RollixController::ConvertBallToPowersEndGame() {
  std::vector<BoosterType> powers = PowersOfShow();
  // Counts the unused shots down to 0 within 0.3 s, and raises the event at each step so that
  // listeners follow the count.
  Tweens::Value(this, RemainShoot, 0, 0.3f, [this](int left) {
    RemainShoot = left;
    LevelEvents::OnRemainShootChanged();
  });
  // They run into the score, a boss's clock along with them.
  if (int points = PointsOfSkill(*this); points > 0)
    Tweens::Value(this, 0, points, 0.75f, [this, points, hasClock = GoalOf(*this) == TargetType::Boss, paid = 0](int now) mutable {
      // After a skip nothing more is paid from here, even if the tween runs on.
      if (IsSkipEndgameStep) return;
      // `paid` holds the value of the last step, so only the increase is added: values of 300 and
      // then 840 add 300 and 540. Score can therefore grow from other sources at the same time.
      Score += now - std::exchange(paid, now);
      // Integer division gives whole seconds: with 840 points in all and 300 paid, 540 / 70 shows
      // 7.
      if (hasClock) LevelView::Now().ShowTimeLeft(float((points - now) / POINTS_OF_SECOND));
    });
  // Without a shot limit, or without a power to convert to, the routine ends here and BurstPowers
  // is not called. The two tweens above are already running and go on by themselves.
  if (!isLimitShoot || powers.empty()) co_return;
  std::vector<Ref<BallController>> balls = BallsToConvert();
  int amount = GetConvertAmount(int(balls.size()));
  if (amount > 0) CoreGameSoundExt::PlaySoundOne("endGameConvert");
  for (int i = 0; i < amount; i++) {
    constexpr float SPEED = 15;
    BallStyle power = GetConvertType(powers);
    // Flight time grows with distance so that each light has the same average speed: 6 units take
    // 6 / 15 = 0.4 s.
    Vec2 way = balls[size_t(i)]->object->Position() - CurrentGun()->object->Position();
    // The ball is held as a Ref and tested on arrival, because it may be gone by the time the
    // light gets there.
    ShootFromEye(i, balls[size_t(i)]->object, 0.1f, way.Length() / SPEED, Do(this, [this, ball = balls[size_t(i)], power] {
      if (ball) ConvertToPower(ball, power);
    }));
    // Lights leave 0.1 s apart without waiting for the one before to land, so ten of them take
    // about a second to send.
    co_await CRWaitAfterConvert(0.1f);
    if (IsSkipEndgameStep) co_return;
  }
  // Gives the last lights time to land and the new powers time to throb before they burst.
  if (amount > 0) co_await CRWaitAfterConvert(1.5f);
  if (IsSkipEndgameStep) co_return;
  bool bursts = BurstPowers();
  if (amount > 0) EndRunWith("endGameConvert_explosion");
  if (bursts) co_await CRWaitAfterConvert(1);
}

// Around the gun, one after the other.
std::vector<Ref<BallController>> RollixController::BallsToConvert() const {
  // Sorted by angle as seen from the gun. The caller converts the first few of the list, so these
  // are neighbours in angle and the gun turns steadily from one to the next. Balls at equal angles
  // keep the order of GetAllShowingBalls.
  std::vector<std::pair<float, Ref<BallController>>> byAngle;
  Vec2 gun = CurrentGun()->object->Position();
  for (BallController* ball : GetAllShowingBalls())
    if (ball->IsNormalBall()) byAngle.emplace_back(AngleOf(Vec2(ball->object->Position()) - gun) - 90, ball);
  std::stable_sort(byAngle.begin(), byAngle.end(), [](const auto& a, const auto& b) { return a.first < b.first; });
  std::vector<Ref<BallController>> balls;
  for (const auto& [angle, ball] : byAngle) balls.push_back(ball);
  return balls;
}

// Until it goes off: faster and faster, and larger.
static Routine CRThrob(BallController* ball) {
  // Has no end of its own: it runs as the ball's routine for as long as that is kept going.
  constexpr float LEAST = 0.1f, MOST = 0.32f, GROWS = 1.2f;
  constexpr float AT_FIRST = 1.5f, GAIN = 2;  // swellings a second
  for (float time = 0;; time += CoreGameTime::deltaTime()) {
    // The turns are the integral of the rate 1.5 + 2 * time, which makes the rate climb evenly.
    // After 1 s that is 2.5 turns, the top of a swelling, with a height of about 0.28, so the ball
    // is at 1.28 times its size. The height stops growing at 1.2 s, the rate does not.
    float turns = (AT_FIRST + GAIN * time / 2) * time, height = Lerp(LEAST, MOST, Clamp01(time / GROWS));
    ball->content->SetLocalScale(1 + height * (0.5f - 0.5f * std::cos(2 * PI * turns)));
    co_await NextFrame();
  }
}

// Runs when a light from ConvertBallToPowersEndGame arrives. The ball keeps its place on its path
// and only gets new data; BurstPowers deals with it later.
void RollixController::ConvertToPower(BallController* ball, BallStyle power) {
  constexpr float LARGE = 3;
  if (ball->IndexOnPath < 0) return;  // another power was faster
  FixedBallInfo info;
  info.style = info.clearStyle = power;
  ball->SetData(ball->PathController, info, true);
  // Read after SetData, so the tween comes back to the scale that the new data left, not to an
  // earlier one.
  Vec3 scale = ball->mainObject->LocalScale();
  ball->mainObject->SetLocalScale(scale * LARGE);
  // InBack first swings a little beyond the triple size and then drops quickly, so the shake and
  // the vibration at its end feel like an impact.
  Tweens::Scale(ball->mainObject, scale, 0.2f).SetEase(eEase::InBack).OnComplete(Do(this, [] {
    CameraShake::I->TriggerShake();
    GameVibration::I->MatchVibration();
  }));
  if (ball->ActiveInTree()) ball->StartRoutine(CRThrob(ball));  // it may have rolled back into its gate
}

// A tap ends it: what has not burst by then stays.
static Routine CRBurst(BallController* ball, float delay) {
  // Begun before the delay, so a power that still waits for its turn also counts as acting.
  // WinClearHeadAndTail holds its fire until no action is left.
  SpecialAction acting = SpecialAction::Begin();
  co_await Seconds(delay);
  if (!RollixController::I->IsShowSkipped()) ball->DestroyBall({.by = BallStyle::None});
}

// Every power, from one corner on. Is there anything to see?
bool RollixController::BurstPowers() {
  // Starts the bursts and returns at once; the routines on the balls do the rest. The result tells
  // the caller whether a second of waiting is worthwhile.
  constexpr float BETWEEN = 0.25f;
  const Vec2 corner = {100, 100};
  std::vector<BallController*> balls = GetAllBalls();
  std::erase_if(balls, [](const BallController* ball) { return !ball->ball->destroyOnPreWin; });
  // The corner lies far up and to the right, so the nearest balls, which go first, are those at
  // the upper right.
  auto way = [&](const BallController* ball) { return (Vec2(ball->object->Position()) - corner).Length(); };
  std::stable_sort(balls.begin(), balls.end(), [&](const auto* a, const auto* b) { return way(a) < way(b); });
  float delay = 0;
  for (BallController* ball : balls) {
    // Balls that are switched off don't use up a turn: three active ones burst at 0, 0.25 and 0.5
    // s.
    if (!ball->ActiveInTree()) continue;
    ball->StartRoutine(CRBurst(ball, delay));
    delay += BETWEEN;
  }
  bool any = !balls.empty();
  for (BallController* ball : GetAllBalls()) {
    // Powers further along than one ball size keep their props until they burst. The other balls
    // lose theirs now, and a lost prop also counts as something to see, which is why it is looked
    // up before RemoveProp.
    if (ball->ball->destroyOnPreWin && ball->distance > ballSize) continue;
    any |= bool(ball->propObject);
    ball->RemoveProp();
  }
  return any;
}

// Looks at the skip flag every frame, so a tap cuts the wait short, which a plain Seconds would
// not. It doesn't tell the caller why it ended: whoever must not go on after a skip has to check
// the flag again.
Routine RollixController::CRWaitAfterConvert(float duration) {
  for (float waited = 0; waited < duration && !IsSkipEndgameStep; waited += Clock::DeltaTime()) co_await NextFrame();
}

// ---- The gun shoots at the creatures of every chain: each becomes a burst of coins

Routine RollixController::WinClearHeadAndTail() {
  // The powers started by BurstPowers finish first, unless a tap ends the wait.
  co_await Until([this] { return IsSkipEndgameStep || !SpecialAction::Any(); });
  if (IsSkipEndgameStep) co_return;
  // One sweep per chain, side by side with the shots at the creatures.
  for (const Ref<PathController>& path : curveControllers) StartRoutine(CRSweep(path));
  float delay = 0.1f;
  for (const Ref<PathController>& path : curveControllers) {
    int eye = GetFirstEyeIndexOfConvertHeadAndTail(path);
    bool hasBug = HasBug(path);
    // A head that is followed by a bug is hit without a sound, because the shot at the bug closes
    // the run of notes. Otherwise the burst would be heard before the last note.
    ShootAtCreature(path->dragonHead ? path->dragonHead->object : nullptr, eye, delay, hasBug ? "" : "endGameConvert_end");
    if (hasBug) {
      co_await CRWaitAfterConvert(0.1f);
      delay += 0.1f;
      CoreGameSoundExt::PlaySoundOne("endGameConvert");
      ShootAtCreature(path->bugBall->object, eye + 1, delay, "endGameConvert_end");
    }
    delay += 0.15f;
  }
  // On a single path with a bug, the last hit comes 0.2 + 0.3 + 0.2 = 0.7 s after its shot was
  // ordered, so this wait covers it.
  co_await CRWaitAfterConvert(0.81f);
}

// What no power has taken along goes, too, from the tail on. It brings points but no coins, and nobody waits for it.
Routine RollixController::CRSweep(Ref<PathController> path) {
  constexpr float BETWEEN = 0.05f, LONGEST = 1.6f;
  // A copy, since balls leave the chain while this routine sleeps between them.
  std::vector<Ref<BallController>> balls(path->ballList.rbegin(), path->ballList.rend());
  std::erase_if(balls, [](const Ref<BallController>& ball) { return !ball->ActiveInTree(); });
  // Long chains go faster, so the pauses add up to 1.6 s at most: 20 balls pause 0.05 s each, 64
  // only 0.025 s. Taking at least 1 as the size keeps an empty chain from dividing by zero.
  float pause = std::min(BETWEEN, LONGEST / float(std::max(balls.size(), size_t(1))));
  for (size_t i = 0; i < balls.size(); i++) {
    BallController* ball = balls[i];
    if (IsSkipEndgameStep) co_return;  // all of them are paid for
    // Tested again at its turn, as a ball may have gone since the copy was made.
    if (!ball || ball->IndexOnPath < 0) continue;
    CoreGameSoundExt::PlayRising("hit1");
    ball->RemoveProp();
    if (!ball->ball->isPower) Score += ScoreEarnConfig::I->CoinScore();
    ball->DestroyBall({.isForced = true, .isQuiet = true});
    co_await Seconds(pause);
  }
}

// Being switched on isn't enough: the bug must also be at least half a ball along its path.
// WinClearHeadAndTail and the choice of the eye share this test, so they agree on whether there is
// a second shot.
bool RollixController::HasBug(const PathController* path) const {
  return path->bugBall && path->bugBall->ActiveInTree() && path->bugBall->lastDistance >= ballHalfSize;
}

// The lines to both creatures shall not cross.
int RollixController::GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const {
  // Without a bug or without eyes there is no second line to cross, so eye 0 will do. Otherwise
  // the answer converts to the index: if the lines from head to eye 0 and from bug to eye 1 cross,
  // the head gets eye 1.
  if (!BaseGun->HasEyes() || !HasBug(path)) return 0;
  return GameHelper::AreLinesIntersecting(path->dragonHead->object->Position(), BaseGun->GetEye(0)->Position(),
                                          path->bugBall->object->Position(), BaseGun->GetEye(1)->Position());
}

// A light from the gun; `arrived` in any case, unless the level is cleared.
void RollixController::ShootFromEye(int eye, Object* target, float delay, float seconds, Action<> arrived) {
  // Aims at where the target is now; the light doesn't follow a target that moves during the
  // flight.
  Vec3 to = target->Position();
  if (CurrentGun()->rotateOnWin) {
    Vec2 way = Vec2(to) - Vec2(CurrentGun()->object->Position());
    Tweens::RotateWorld(CurrentGun()->object, AngleOf(way) - 90, 0.1f);
  }
  Vec3 from = BaseGun->HasEyes() ? BaseGun->GetEye(eye)->Position() : BaseGun->object->Position();
  // Without an effect no light is seen, but the call below still comes at the same moment, so the
  // show doesn't depend on it.
  if (const Ref<Object>& original = RollixGlobalConfig::I->rollixFx.shootFx) {
    Object* shot = GamePoolManager::SpawnFx(original, from);
    Tweens::Move(shot, to, seconds).SetDelay(delay).SetEase(eEase::OutQuad).OnComplete(Do(shot, [shot] {
      if (auto* particles = shot->Get<ParticleSystem>()) particles->Stop();
    }));
  }
  // Bound to the controller's object, because ClearLevel kills that object's tweens and thereby
  // this call.
  Tweens::DelayedCall(delay + seconds, std::move(arrived)).SetTarget(object);
}

// A missing or inactive creature is passed over without a shot, coins or a sound.
void RollixController::ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound) {
  if (!creature || !creature->ActiveInTree()) return;
  constexpr float FLIGHT = 0.3f, HIT = 0.2f;
  ShootFromEye(eye, creature, delay, FLIGHT, {});
  // Comes 0.2 s after the light has landed, on a timer of its own. The creature is tested again by
  // then, so one that has vanished meanwhile pays nothing.
  Tweens::DelayedCall(delay + FLIGHT + HIT, Do(this, [this, target = Ref<Object>(creature), sound] {
    if (!target || !target->ActiveInTree()) return;
    Vec3 place = target->Position();
    if (!sound.empty()) EndRunWith(sound);
    if (const Ref<Object>& burst = RollixGlobalConfig::I->rollixFx.bossDie) GamePoolManager::SpawnFx(burst, place);
    target->SetActive(false);
    float coins = CoreGameRandom::Range(3.0f, 6.0f);
    // Compares with a fraction, so the count is rounded up: 3.4 gives 4 coins.
    for (int i = 0; float(i) < coins; i++) {
      // The square root spreads the coins evenly over a disc of radius 0.5; without it they would
      // crowd at its centre.
      float angle = Random::Game().Range(0.0f, 2 * PI), radius = 0.5f * std::sqrt(Random::Game().Range(0.0f, 1.0f));
      Collect(BallStyle::Coin, BallStyle::Coin, place + Vec3(std::cos(angle), std::sin(angle), 0) * radius, false);
    }
  })).SetTarget(object);
}

// The flag alone stops the waiting steps, so what they would still have paid must be made up for.
// A head that is still active has not dropped its coins: one random amount stands in for them,
// however many heads there are. Heads already hit are inactive and don't count.
void RollixController::SkipStepEndGame() {
  IsSkipEndgameStep = true;
  EndRun();
  bool anyHead = std::any_of(curveControllers.begin(), curveControllers.end(),
                             [](const Ref<PathController>& path) { return path->dragonHead && path->dragonHead->ActiveInTree(); });
  if (anyHead) coinRewardAmount += Random::Game().Range(6, 21);
}

// ---- Another show

Routine RollixController::ClearPathBallsOnWin() {
  CoreGameSoundExt::PlaySoundLoopOne("winBallExplosive");
  for (const Ref<PathController>& path : curveControllers) {
    ClearChain(path);
    BugBall* bug = path->bugBall;
    if (!bug) continue;
    // A bug that is still before the start of its path sets out from 0.
    bug->lastDistance = std::max(bug->lastDistance, 0.0f);
    // As many intervals as balls fit into the way ahead, so the bug covers about one ball per
    // bugEndInterval, the same pace at which ClearChain sets off the bursts.
    float balls = std::floor(std::abs(path->totalLength - bug->lastDistance) / ballSize);
    StartRoutine(CRMoveBugBallEndGame(path, bugEndInterval * balls));
  }
  // Waits for one frame only; the bugs and bursts run on after the caller continues.
  co_await NextFrame();
}

// From the tail on, as the bug comes by. A miner's coins take their time.
void RollixController::ClearChain(PathController* path) {
  if (path->ballList.empty()) return;
  float tail = path->ballList.back()->distance;
  int coins = 0;
  // Walks a copy from the tail on, so nothing done to a ball can upset the loop.
  for (const Ref<BallController>& each : std::vector(path->ballList.rbegin(), path->ballList.rend())) {
    BallController* ball = each;
    if (ball->fixedBallInfo.style == BallStyle::Stone) continue;
    if (!ball->object->ActiveSelf()) {
      ball->SetActive(true);  // pools take back only what is switched on
      ball->DestroyHolder(true);
      continue;
    }
    bool coin = IsLevelBonus && ball->fixedBallInfo.style == BallStyle::Coin;
    // A bonus level's coins go at 0.1, 0.2, 0.3 s and so on. For the others the distance from the
    // tail counts: the tail and the ball after it go at once, one that is 5 sizes ahead after 4
    // intervals.
    float delay = coin ? 0.1f * float(++coins)
                       : bugEndInterval * std::max(0.0f, std::floor((ball->distance - tail) / ballSize) - 1);
    ball->StartRoutine(ball->DelayDestroyBall(BallStyle::None, delay, path->isBotPath));
    if (!coin) StartRoutine(SpawnExplosiveEndGame(delay, ball->object->Position()));
  }
  // The chain is emptied at once, though its balls are still waiting for their delayed bursts.
  path->ballList.clear();
  path->UpdateGroup();
}

Routine RollixController::CRMoveBugBallEndGame(Ref<PathController> path, float time) {
  BugBall* bug = path->bugBall;
  // `time` is 0 when less than one ball fits into the way ahead; the lower limit avoids a division
  // by zero and makes the bug finish almost immediately.
  float speed = (path->totalLength - bug->lastDistance) / std::max(time, 0.01f);
  bug->SetActive(true);
  bug->PlayAnim(30);
  bug->SetFxEndGame();
  // Must start before the bug moves, because it reads lastDistance as its own starting point.
  StartRoutine(CRSpawnScoreTextEndGame(path, time));
  int curve = path->GetCurveIndexOnDistance(bug->lastDistance);
  while (bug->lastDistance < path->totalLength) {
    // Held at totalLength, so the last position is the exact end of the path and the loop ends
    // there.
    bug->lastDistance = std::min(bug->lastDistance + speed * CoreGameTime::deltaTime(), path->totalLength);
    if (int now = path->GetCurveIndexOnDistance(bug->lastDistance); std::exchange(curve, now) != now) {
      bug->HideSmokeFx();  // no streak across the gap
      bug->ShowEndSmokeFx();
    }
    bug->object->SetPosition(path->CalcPositionByDistance(bug->lastDistance));
    bug->RotateContent(path->GetAngleByDistance(bug->lastDistance));
    co_await NextFrame();
  }
  bug->ShowDestroyFx();
  bug->SetActive(false);
  CoreGameSoundExt::Stop("winBallExplosive");
  CoreGameSoundExt::PlaySound("OverTake2");
}

Routine RollixController::CRSpawnScoreTextEndGame(Ref<PathController> path, float time) {
  constexpr int POINTS = 10;
  float distance = path->bugBall->lastDistance, step = 1.5f * ballSize;
  // One step per 1.5 balls, and 5 more that pay nothing. A way of 30 balls gives 25 steps, of
  // which the first 20 pay 200 points in all, so the score is complete shortly before the bug
  // arrives.
  int count = int((path->totalLength - distance) / step) + 5;
  for (int i = 0; i < count; i++, distance += step) {
    if (distance < path->totalLength) Score += POINTS;
    co_await Seconds(time / float(count));
  }
}

// Takes the position by value, since the ball may be gone when the delay is over.
Routine RollixController::SpawnExplosiveEndGame(float delay, Vec3 position) {
  co_await Seconds(delay);
  if (const Ref<Object>& burst = RollixGlobalConfig::I->rollixFx.explosiveEndGame) GamePoolManager::SpawnFx(burst, position);
}
