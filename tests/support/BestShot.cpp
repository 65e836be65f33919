// BestShot.cpp: looks in all directions, and works out what a shot there would be worth.
#include "support/BestShot.h"

#include "engine/physics/Physics.h"
#include "level/balls/BallStyle.h"
#include "level/balls/BaseBall.h"
#include "level/balls/LevelColors.h"
#include "level/bosses/BaseBoss.h"
#include "level/chain/PathController.h"
#include "level/guns/GoldMiningGunController.h"
#include "level/guns/GunColors.h"
#include "level/session/RollixController.h"

namespace {
constexpr float MUZZLE = 0.45f;  // From the gun's middle to where a ball starts.
constexpr float SHOT_SPEED = 20;

// ---- What a shot is worth

bool IsWanted(const BallController* ball) {
  if (Session()->targetType != TargetType::Collect) return false;
  const auto& targets = Session()->targetCollectDict;
  auto isWanted = [&](BallStyle style) {
    const TargetInfo* target = targets.Find(style);
    return target && !target->Done();
  };
  const FixedBallInfo& info = ball->fixedBallInfo;
  const bool isWhiteCloud = info.style == BallStyle::WhiteCloud;
  const bool liesInSnow = ball->obstacle && info.obstacle == ExtraObstacleType::Snow;
  return isWanted(info.style) || isWanted(info.clearStyle) || (isWhiteCloud && isWanted(BallStyle::Cloud)) ||
         (liesInSnow && isWanted(BallStyle::SceneSnow));
}

// The worth of destroying a special ball, which happens when a shot hits it, or when balls burst beside it.
float SpecialWorth(const BallController* ball) {
  if (IsWanted(ball)) return 18;
  if (ball->ball->isPower) return 8;
  return ball->fixedBallInfo.style == BallStyle::Coin ? 4 : 1.5f;
}

// Does this ball stand between the gun and a boss?
bool HidesBoss(const BallController* ball) {
  const BaseBoss* boss = BaseBoss::current;
  if (!boss || boss->hp <= 0) return false;
  constexpr float BESIDE = 0.7f;  // Units of the world between the ball and the line to the boss.
  const Vec2 gun = Session()->BaseGun->object->Position();
  const Vec2 toBoss = Vec2(boss->object->Position()) - gun;
  const Vec2 toBall = Vec2(ball->object->Position()) - gun;
  const Vec2 direction = toBoss.Normalized();
  const float along = Dot(toBall, direction);
  return along > 0 && along < toBoss.Length() && (toBall - direction * along).Length() < BESIDE;
}

BallStyle ColorOf(const BallController* ball) { return ball ? ball->fixedBallInfo.clearStyle : BallStyle::None; }

// The worth of bursting this run of balls, to which a shot adds one.
float WorthOfRun(const PathController* path, const BallController* same, const std::vector<BallController*>& run, float nearHole) {
  float worth = 10 + float(run.size()) + 6 * nearHole * nearHole;
  if (path->drive.headDistance > path->drive.trueDangerLength) worth += 10 * nearHole;
  if (IsWanted(same)) worth += 6;
  if (HidesBoss(same)) worth += 8;
  int front = same->IndexOnPath;
  int back = front;
  for (const BallController* each : run) {
    front = std::min(front, each->IndexOnPath);
    back = std::max(back, each->IndexOnPath);
  }
  BallController* before = path->BallAt(front - 1);
  BallController* after = path->BallAt(back + 1);
  for (const BallController* beside : {before, after})
    if (beside && beside->ball->isDestroyOnNearMatch) worth += 0.5f * SpecialWorth(beside);
  if (!before || !after || ColorOf(before) != ColorOf(after)) return worth;
  // The gap that this leaves will close, and more balls may burst.
  const size_t meeting = path->GetMatchList(before).size() + path->GetMatchList(after).size();
  return worth + (meeting >= 3 ? 12 : 4);
}

// The worth of a shot of this color that lands right before this ball, or right behind it.
float Worth(BallController* ball, bool behind, BallStyle color) {
  const PathController* path = ball->PathController;
  const float nearHole = Clamp01(ball->distance / path->totalLength);
  const BallStyle style = ball->fixedBallInfo.style;
  if (style == BallStyle::Honeycomb || style == BallStyle::OctopusBall) return 0;  // A hit on these harms the player.
  if (ball->ball->isDestroyOnHit || style == BallStyle::Coin) return SpecialWorth(ball) + nearHole;

  BallController* other = path->BallAt(ball->IndexOnPath + (behind ? 1 : -1));
  BallController* same = nullptr;
  if (ColorOf(ball) == color) same = ball;
  else if (other && ColorOf(other) == color && path->IsNear(ball, other)) same = other;
  std::vector<BallController*> run;
  if (same) run = path->GetMatchList(same);

  const std::vector<int>& sides = ball->fixedBallInfo.extraParams;
  const bool fitsCrystal = style == BallStyle::Crystall && sides.size() > 1 && sides[behind ? 1 : 0] == int(color);
  if (fitsCrystal) return 2 + nearHole;  // Three of its color here break a crystal.
  if (run.empty() && LevelColors::I->GetAllActiveColors().empty())
    return 1;  // Only obstacles are left. To burst them, three balls of one color must be shot beside them.
  if (run.empty()) return 0.5f - 0.5f * nearHole;  // Only makes the chain longer. Does least harm at its end.
  if (run.size() < 2) return 1 + nearHole;
  return WorthOfRun(path, same, run, nearHole);
}

// ---- What can be hit

constexpr int DIRECTIONS = 240;  // How many directions it looks in.

struct Sight {
  BallController* ball = nullptr;
  bool behind = false;  // A shot would land behind the ball, not before it.
  bool boss = false;

  float WorthFor(BallStyle color) const {
    if (ball) return Worth(ball, behind, color);
    if (boss) return 40;
    return Session()->isLimitShoot ? 0 : 0.3f;  // The shot hits nothing.
  }
};

Sight Look(Vec2 gun, float angle) {
  Vec2 direction = Direction(angle);
  Vec2 start = gun + direction * MUZZLE;
  CastHit hit = ShotRays::FirstHit(start, direction, 20);
  Sight sight;
  if (!hit) return sight;
  sight.boss = hit.GetObject()->physicsLayer == LAYER_BOSS;
  sight.ball = hit.Get<BallController>();
  if (!sight.ball || !sight.ball->PathController || sight.ball->PathController->isBotPath) sight.ball = nullptr;
  if (sight.ball) sight.behind = Dot(sight.ball->MoveDirect, hit.normal) < 0;
  return sight;
}

// How many degrees ahead of this ball to aim, since the chain moves on while the shot flies.
float LeadTo(const BallController* ball, Vec2 gun, float speed = SHOT_SPEED) {
  const PathController* path = ball->PathController;
  if (ball->groupId != 0) return 0;
  Vec2 now = Vec2(ball->object->Position()) - gun;
  float way = path->drive.pathSpeed * path->moveSpeed * path->drive.speedMultiplier * Session()->scaleSpeed * now.Length() / speed;
  return DeltaAngle(AngleOf(now), AngleOf(Vec2(path->CalcPositionByDistance(ball->distance + way)) - gun));
}

// Replaces `best` if a shot from this place of the gun is worth more. The directions beside a shot count, too, since a thumb
// doesn't aim exactly. `malus` is the cost of moving the gun there.
void FindBest(Shot& best, Object* holder, float malus) {
  BaseGun* gun = Session()->BaseGun;
  Vec2 place = holder->Position();
  std::vector<Sight> sights;
  for (int i = 0; i < DIRECTIONS; i++) sights.push_back(Look(place, float(i) * 360 / DIRECTIONS));
  for (bool swap : {false, true}) {
    if (swap && gun->HasBooster()) continue;
    BallStyle color = ColorOf(swap ? gun->GetNextBall() : gun->GetCurrentBall());
    std::vector<float> worths;
    for (const Sight& sight : sights) worths.push_back(sight.WorthFor(color));
    for (size_t i = 0; i < DIRECTIONS; i++) {
      float beside = worths[(i + 1) % DIRECTIONS] + worths[(i + DIRECTIONS - 1) % DIRECTIONS];
      float worth = 0.6f * worths[i] + 0.2f * beside - malus - (swap ? 0.3f : 0);
      if (worth <= best.worth) continue;
      float lead = sights[i].ball ? LeadTo(sights[i].ball, place) : 0;
      best = {worth, holder, float(i) * 360 / DIRECTIONS + lead, swap};
    }
  }
}

// How many coins a power ball would bring: those beside it, and those of fairies that it sets free.
int CoinsBeside(const BallController* ball) {
  int coins = 0;
  for (int i : {-2, -1, 1, 2}) {
    const BallController* other = ball->PathController->BallAt(ball->IndexOnPath + i);
    coins += other && (other->fixedBallInfo.style == BallStyle::Coin || other->fixedBallInfo.style == BallStyle::Sprite);
  }
  return coins;
}

// For the gun that mines coins: takes the nearest coin, or dynamite with several coins around it.
void FindCoin(Shot& best, const GoldMiningGunController* miner) {
  Vec2 place = miner->object->Position();
  for (int i = 0; i < DIRECTIONS; i++) {
    float angle = float(i) * 360 / DIRECTIONS;
    CastHit hit = Physics::CircleCast(place + Direction(angle) * miner->min, 0.2f, Direction(angle), miner->max,
                                      Session()->ballAndObstacleMask);
    auto* ball = hit ? hit.Get<BallController>() : nullptr;
    if (!ball || !ball->PathController) continue;
    const int coins = ball->ball->isPower ? CoinsBeside(ball) : int(ball->fixedBallInfo.style == BallStyle::Coin);
    const float worth = miner->max - hit.distance + float(coins);
    if (coins > 0 && worth > best.worth) best = {worth, nullptr, angle + LeadTo(ball, place, miner->speedForward), false};
  }
}
}  // namespace

Object* PlaceOfGun() {
  const BaseGun* gun = Session()->BaseGun;
  return Session()->levelConfig->towerMoveType == GunType::Slide ? gun->object : gun->holder.Get();
}

Shot BestShot() {
  RollixController* session = Session();
  Shot best;
  if (auto* miner = session->CurrentGun()->Get<GoldMiningGunController>()) {
    FindCoin(best, miner);
    return best;
  }
  FindBest(best, PlaceOfGun(), 0);
  if (session->levelConfig->towerMoveType != GunType::Static) return best;
  for (const Ref<Object>& holder : session->gunHolders)
    if (holder.Get() != session->BaseGun->holder.Get()) FindBest(best, holder, 1);
  return best;
}

bool LiesOpen(const BaseBoss* boss) {
  constexpr float STEP = 0.1f;
  if (!boss->box->Enabled()) return boss->hp > 0;
  std::vector<Vec2> guns = {Session()->BaseGun->object->Position()};
  if (Session()->levelConfig->towerMoveType == GunType::Static)
    for (const Ref<Object>& holder : Session()->gunHolders) guns.push_back(holder->Position());
  Vec2 middle = Vec2(boss->object->Position()) + boss->box->offset;
  for (Vec2 gun : guns) {
    Vec2 way = (middle - gun).Normalized();
    for (float aside = -boss->box->size.x / 2; aside <= boss->box->size.x / 2; aside += STEP)
      if (Look(gun, AngleOf(middle + Vec2(-way.y, way.x) * aside - gun)).boss) return true;
  }
  return false;
}

std::optional<bool> IsGunUseless() {
  const RollixController* session = Session();
  const BaseGun* gun = session->BaseGun;
  if (!session->CanShoot() || session->CurrentGun() != gun || !gun->GetCurrentBall() || gun->isShock) return {};
  return !gun->HasBooster() && !gun->IsLoadedWith(GunColors::I->GetRunsInReach(gun));
}
