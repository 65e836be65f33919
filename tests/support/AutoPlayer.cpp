#include "support/AutoPlayer.h"

#include "engine/core/Text.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "framework/ui/BaseMenu.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/PathController.h"
#include "menus/main/MainMenu.h"
#include "startup/GameManager.h"
#include "startup/LoadingMenu.h"
#include "support/Bed.h"

namespace {
constexpr float MUZZLE = 0.45f;    // from the gun's middle to where a ball starts
constexpr float THUMB = 1.6f;      // from the gun's middle to where the thumb aims
constexpr float SHOT_SPEED = 20;

RollixController* Session() { return RollixController::I; }

struct Shot {
  float worth = -1;
  Object* holder = nullptr;  // where the gun has to stand
  Vec2 direction;
  bool swap = false;
};

// ---- What a shot is worth

bool IsWanted(const BallController* ball) {
  if (Session()->targetType != TargetType::Collect) return false;
  const auto& targets = Session()->targetCollectDict;
  for (BallStyle style : {ball->fixedBallInfo.style, ball->fixedBallInfo.clearStyle})
    if (const TargetInfo* target = targets.Find(style); target && !target->Done()) return true;
  return false;
}

BallStyle ColorOf(const BallController* ball) { return ball ? ball->fixedBallInfo.clearStyle : BallStyle::None; }

// Of a ball of this colour that lands beside another.
float WorthBeside(const BallController* ball, BallStyle color) {
  const PathController* path = ball->PathController;
  float nearHole = Clamp01(ball->distance / path->totalLength);
  if (ColorOf(ball) != color || !ball->ball->canMatch) {
    if (IsWanted(ball) && ball->ball->isDestroyOnHit) return 8;
    return 0.5f - 0.5f * nearHole;  // it only gets in the way, least of all at the rear
  }
  std::vector<BallController*> run = path->GetMatchList(const_cast<BallController*>(ball));
  if (run.size() < 2) return 1 + nearHole;
  int front = ball->IndexOnPath, back = front;
  for (const BallController* each : run) front = std::min(front, each->IndexOnPath), back = std::max(back, each->IndexOnPath);
  float worth = 10 + float(run.size()) + 6 * nearHole * nearHole;
  if (path->headDistance > path->trueDangerLength) worth += 10 * nearHole;
  if (IsWanted(ball)) worth += 6;
  BallController *before = path->BallAt(front - 1), *after = path->BallAt(back + 1);
  if (!before || !after || ColorOf(before) != ColorOf(after)) return worth;
  // The gap will close.
  return worth + (path->GetMatchList(before).size() + path->GetMatchList(after).size() >= 3 ? 12 : 4);
}

// ---- Where to aim

// The ball that a shot meets, if it meets one.
BallController* FirstHit(Vec2 gun, Vec2 direction) {
  CastHit hit = Physics::CircleCast(gun + direction * MUZZLE, Session()->ballHalfSize, direction, 20, Session()->ballAndObstacleMask);
  return hit ? hit.Get<BallController>() : nullptr;
}

// It leads the target by the time of the flight.
Vec2 DirectionTo(const BallController* ball, Vec2 gun) {
  const PathController* path = ball->PathController;
  float time = (Vec2(ball->object->Position()) - gun).Length() / SHOT_SPEED;
  float speed = ball->groupId == 0 ? path->pathSpeed * path->moveSpeed * path->speedMultiplier * Session()->scaleSpeed : 0;
  return (Vec2(path->CalcPositionByDistance(ball->distance + speed * time)) - gun).Normalized();
}

void Consider(Shot& best, BallController* ball, BallStyle color, Object* holder, float malus, bool swap) {
  float worth = WorthBeside(ball, color) - malus;
  if (worth <= best.worth) return;
  Vec2 gun = holder->Position();
  if (FirstHit(gun, (Vec2(ball->object->Position()) - gun).Normalized()) != ball) return;
  best = {worth, holder, DirectionTo(ball, gun), swap};
}

bool IsSeen(const BallController* ball) { return ball->object->ActiveSelf() && ball->distance > Session()->ballSize; }

Shot BestShot() {
  RollixController* session = Session();
  BaseGun* gun = session->BaseGun;
  Shot best;
  if (BaseBoss* boss = BaseBoss::current) {
    Vec2 way = Vec2(boss->object->Position()) - Vec2(gun->object->Position());
    CastHit hit = Physics::CircleCast(gun->object->Position(), session->ballHalfSize, way, 20, session->ballAndObstacleMask);
    if (hit && hit.GetObject()->physicsLayer == LAYER_BOSS) best = {9, gun->holder, way.Normalized(), false};
  }
  bool canMove = session->gunHolders.size() > 1 && session->levelConfig->towerMoveType == GunType::Static;
  for (const Ref<PathController>& path : session->curveControllers) {
    if (path->isBotPath) continue;
    for (const Ref<BallController>& ball : path->ballList) {
      if (!IsSeen(ball)) continue;
      for (const Ref<Object>& holder : session->gunHolders) {
        bool here = holder.Get() == gun->holder.Get();
        if (!here && !canMove) continue;
        Consider(best, ball, ColorOf(gun->GetCurrentBall()), holder, here ? 0 : 1, false);
        if (!gun->HasBooster()) Consider(best, ball, ColorOf(gun->GetNextBall()), holder, here ? 0.3f : 1.3f, true);
      }
    }
  }
  return best;
}

// ---- Touches

void Touch(Vec2 place) {
  Input::Press(Session()->MainCamera->WorldToScreen(place));
  Bed::Frames(2);
  Input::Release();
  Bed::Frames();
}

bool CanShoot() {
  RollixController* session = Session();
  BaseGun* gun = session->CurrentGun();
  if (!session->IsPlaying || !session->CanShoot || session->IsCurvePushing || !session->IsStartPushDone || !gun || gun->isShock) return false;
  return !gun->lastShot || !gun->lastShot->isShootMoving;
}

void Take(const Shot& shot, float error) {
  Object* gun = Session()->BaseGun->object;
  if (shot.holder && shot.holder != Session()->BaseGun->holder.Get()) Touch(shot.holder->Position());
  if (shot.swap) Touch(gun->Position());
  Touch(Vec2(gun->Position()) + Direction(AngleOf(shot.direction) + error) * THUMB);
}
}  // namespace

// The game first has to start up: into the home screen, or into the first level.
void AutoPlayer::StartLevel(int number) {
  auto started = [] {
    return !BaseMenu::IsShow(LoadingMenu::identifier) && (Session()->isLevelLoaded || BaseMenu::IsShow(MainMenu::identifier));
  };
  Bed::Until(started, 60, "home screen or level");
  Bed::Frames(2);
  if (Session()->isLevelLoaded) GameManager::I->StopGame(false);
  BaseMenu::PopAllLayer(eUILayer::Popup);
  Session()->LevelIndex = number;
  GameManager::I->StartGame(false, 0);
}

LevelResult AutoPlayer::Play(const Skill& skill, float mostSeconds) {
  RollixController* session = Session();
  if (!session || !session->isLevelLoaded) throw BedError("no level is running");
  Random hand(Random::Game().Next());
  LevelResult result;
  auto hurry = [&, end = Clock::Time() + mostSeconds] {
    if (Clock::Time() > end) throw BedError("level " + std::to_string(session->LevelIndex) + " does not end");
  };
  for (float looked = 0; !session->IsEnd; hurry()) {
    looked = CanShoot() ? looked + 1 / 60.0f : 0;
    if (looked < skill.pause) {
      Bed::Frames();
      continue;
    }
    looked = 0;
    Shot shot = BestShot();
    if (shot.worth < 0) {
      Bed::Frames();
      continue;
    }
    Take(shot, hand.Range(-skill.error, skill.error));
    result.shots++;
  }
  result.seconds = session->PlayTime;
  while (!Bed::Find("CompletePopup") && !Bed::Find("OutOfMovePopup") && !Bed::Find("GameoverPopup")) {
    Bed::Frames();
    hurry();
  }
  result.level = session->LevelIndex;
  result.won = session->IsWin;
  result.reason = session->LoseReason;
  result.score = session->Score;
  result.stars = result.won ? GameManager::I->GetStar() : 0;
  return result;
}

std::string LevelResult::ToText() const {
  return Text::Format("{0}: level {1}, {2} stars, score {3}, {4} shots, {5} s", won ? "win" : "lose (" + NameOf(reason) + ")", level,
                      stars, score, shots, int(seconds));
}
