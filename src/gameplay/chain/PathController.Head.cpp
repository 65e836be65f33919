// PathController.Head.cpp: the creature in front of the chain. It shows how things stand, and can be hit.
#include "gameplay/chain/PathController.h"

#include "engine/core/Random.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/RollixController.h"
#include "player/GameData.h"

// Each set of balls that the player can choose has its own head, or none.
void PathController::UpdateHeadImage() {
  constexpr int BALLS_OF_MATCHES = 10;
  int ballSet = GameData::I ? GameData::I->BallGroupIndex() : defaultHeadIndex;
  if (level->towerMoveType == GunType::Pvp) ballSet = BALLS_OF_MATCHES;
  if (dragonHead) DestroyNow(dragonHead->object);
  const BallGroupInfor* looks = BallConfig::I ? BallConfig::I->GetConfig(ballSet) : nullptr;
  if (!looks && BallConfig::I) looks = BallConfig::I->GetConfig(0);
  if (!looks || !looks->headData) return;
  dragonHead = Instantiate(looks->headData.Get(), object)->Get<DragonHead>();
  dragonHead->pathController = this;
  bugBall->SetTail(ballSet);
}

void PathController::PlayHead(std::string_view state) {
  if (dragonHead) dragonHead->Play(state);
}

void PathController::CalmHead() { PlayHead(isDragonNear ? "Fail" : "Idle"); }

// ---- In each frame

void PathController::UpdateHead() {
  if (dragonHead) dragonHead->SetCollider(!ballList.empty());  // The head of a cleared chain doesn't stop shots.
  if (ballList.empty()) return SetAtMouth(false);
  if (session->IsWin() || !dragonHead || LevelStop::Any(eStop::Colours)) return;
  BallController* first = ballList.front();
  const float place = first->distance + dragonHeadOffset;
  constexpr float LAGGING = 0.3f;
  if (isScrolled && place < drive.headDistance - LAGGING) PlayHead("Run2");
  dragonHead->Follow(place, GetNormalMoveBallSpeed(first));

  constexpr float MOUTH = 0.6f, HOLE = 0.001f;  // units before the end of the path
  if (!session->ignoreHole) {
    SetAtMouth(place >= totalLength - MOUTH);
  } else if (place >= totalLength - HOLE) {
    DropIntoHole(first);
    if (ballList.empty()) session->CheckResult(isBotPath);
  }
  dragonHead->SetMask(IsNearPortal(place) ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);
}

// When the head reaches the hole, the level is judged. It may go on after that, as with a revive. Then the head leaves the
// mouth, and the level is judged again the next time.
void PathController::SetAtMouth(bool isThere) {
  if (isThere == isDragonNear || session->IsEnd()) return;
  isDragonNear = isThere;
  CalmHead();
  if (!isThere) return;
  endGate->HideFlag();
  session->StartRoutine(session->CheckGameoverOnHeadReachTheHole(this));
}

// Now and then the head looks around.
Routine PathController::CRChangeDragonIdleAnim() {
  constexpr int LEAST_SECONDS = 2, MOST_SECONDS = 3;  // always whole seconds
  co_await Until([this] { return isScrolled; });
  while (true) {
    co_await Seconds(Random::Engine().Range(LEAST_SECONDS, MOST_SECONDS + 1));
    co_await Until([this] { return !isStunIgnore && !isDragonNear; });
    if (dragonHead && dragonHead->animator && dragonHead->ActiveInTree()) dragonHead->animator->SetTrigger("Idle2");
  }
}

// ---- After a hit

void PathController::SetStun() {
  isStun = isStunIgnore = true;
  crStun.Stop();
  crStun = StartRoutine(CRStun());
}

// As long as the head is dazed it is pale, and lets shots pass. At first the chain stands, too.
Routine PathController::CRStun() {
  constexpr float SECONDS_TO_STAND = 1, SECONDS_DAZED = 1.6f, SECONDS_TO_WAKE = 0.4f;
  PlayHead("Stun");
  if (dragonHead) dragonHead->Fade(true);
  co_await LevelSeconds(SECONDS_TO_STAND);
  isStun = false;
  if (!session->IsEnd()) PlayHead("Dazed");
  co_await LevelSeconds(SECONDS_DAZED);
  if (dragonHead) dragonHead->Blink(SECONDS_TO_WAKE);
  co_await LevelSeconds(SECONDS_TO_WAKE);
  isStunIgnore = false;
  if (dragonHead) dragonHead->Fade(IsNearlyGone());
  CalmHead();
}
