// RollingStones.cpp: takes the stones from the head of a chain, rolls them along the path, and drops them into the hole.
#include "level/chain/RollingStones.h"

#include "engine/tweens/Tween.h"
#include "level/balls/StoneBall.h"
#include "level/chain/PathController.h"
#include "level/session/CoreGame.h"
#include "level/session/RollixController.h"

namespace {
bool IsStoneAtHead(const PathController& path) { return path.BallAt(0) && path.BallAt(0)->IsStone(); }
StoneBall* LooksOf(const BallController* stone) { return static_cast<StoneBall*>(stone->ball.Get()); }
}  // namespace

void RollingStones::Update(PathController& path) {
  if (IsStoneAtHead(path)) TakeFromHead(path);
  if (stones.empty()) return;
  Roll(path);
  if (stones.empty()) rolling = {};
}

void RollingStones::TakeFromHead(PathController& path) {
  while (IsStoneAtHead(path)) {
    BallController* stone = path.BallAt(0);
    LooksOf(stone)->ChangeToRunState();
    stone->SetCollider(false);
    path.RemoveBall(stone);
    stones.push_back(stone);
  }
  rolling = SpecialAction::Begin();
}

void RollingStones::Roll(const PathController& path) {
  // Units a second: how fast the place moves where a stone should be, and how fast the stone may follow it.
  const float targetSpeed = path.IsPushing() && path.drive.speedMultiplier > 0 ? 25 : 10;
  const float mostSpeed = path.IsPushing() ? 100 : 40;
  const float frameSeconds = CoreGameTime::deltaTime();
  const float targetStep = frameSeconds * targetSpeed;
  const float mostStep = mostSpeed * frameSeconds * Session()->stoneSpeedScale;
  constexpr float OUT_OF_START = 0.1f, BEFORE_HOLE = 0.05f;

  std::vector<Ref<BallController>> arrived;
  const BallController* ahead = nullptr;
  for (BallController* stone : stones) {
    const bool hasRoom = !ahead || ahead->distance >= Session()->ballSize;
    ahead = stone;
    if (!hasRoom) continue;
    stone->targetDistance += targetStep;
    stone->distance = StepToward(stone->distance, stone->targetDistance, mostStep);
    stone->object->SetLocalPosition(path.PlaceOfBall(stone->distance));
    stone->FollowPath();
    if (stone->distance > OUT_OF_START) stone->ShowObject();
    if (stone->distance >= path.totalLength - BEFORE_HOLE) arrived.push_back(stone);
  }
  for (const Ref<BallController>& stone : arrived) DropIntoHole(stone);
}

void RollingStones::DropIntoHole(BallController* stone) {
  std::erase_if(stones, [stone](const Ref<BallController>& each) { return each.Get() == stone; });
  LooksOf(stone)->StopSound();
  LooksOf(stone)->PlayEnterHoleSound();
  // Nobody judges the level before this stone counts for the goal. The tween's end, or its loss, ends `falling`.
  constexpr float SHRINK_SECONDS = 0.3f;
  auto falling = std::make_shared<SpecialAction>(SpecialAction::Begin());
  Tweens::Scale(stone->object, 0, SHRINK_SECONDS).OnComplete(Do(Session(), [kept = Ref<BallController>(stone), falling] {
    if (kept) kept->DestroyBall({.origin = kept.Get(), .isBot = kept->isDestroyByBot});
    *falling = {};
  }));
}
