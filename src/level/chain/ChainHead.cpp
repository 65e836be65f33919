// ChainHead.cpp: the head follows its chain, comes to the hole, and recovers from a hit.
#include "level/chain/ChainHead.h"

#include "engine/core/Random.h"
#include "level/chain/ChainCreatures.h"
#include "level/chain/PathController.h"
#include "level/config/BallConfig.h"
#include "level/map/Gates.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"

void ChainHead::ForgetLevel() {
  crStun.Stop();
  dragonHeadOffset = 0;
  isAtMouth = false;
  daze = eDaze::None;
}

void ChainHead::BeginLevel() {
  UpdateHeadImage();
  UpdateHead();
  crDragonIdle.Stop();
  crDragonIdle = path.StartRoutine(CRChangeDragonIdleAnim());
}

// Each set of balls that the player can choose has its own head, or none.
void ChainHead::UpdateHeadImage() {
  constexpr int BALLS_OF_MATCHES = 10;
  int ballSet = GameData::I ? GameData::I->BallGroupIndex() : path.defaultHeadIndex;
  if (Session()->levelConfig->towerMoveType == GunType::Pvp) ballSet = BALLS_OF_MATCHES;
  Ref<DragonHead>& head = path.dragonHead;
  if (head) DestroyNow(head->object);
  const BallGroupInfor* looks = BallConfig::I ? BallConfig::I->GetConfig(ballSet) : nullptr;
  if (!looks && BallConfig::I) looks = BallConfig::I->GetConfig(0);
  if (!looks || !looks->headData) return;
  head = Instantiate(looks->headData.Get(), path.object)->Get<DragonHead>();
  head->pathController = &path;
  path.bugBall->SetTail(ballSet);
}

void ChainHead::PlayHead(std::string_view state) {
  if (path.dragonHead) path.dragonHead->Play(state);
}

void ChainHead::CalmHead() { PlayHead(isAtMouth ? "Fail" : "Idle"); }

// ---- On its way

void ChainHead::BeginToMove() {
  constexpr float OFFSET_WITHOUT_HEAD = 0.4f, SECONDS = 0.2f;
  const float offset = path.dragonHead ? path.dragonHead->offsetDistance : OFFSET_WITHOUT_HEAD;
  Tweens::Value(&path, 0.0f, offset, SECONDS, [this](float value) { dragonHeadOffset = value; });
}

bool ChainHead::UpdateHead() {
  DragonHead* head = path.dragonHead;
  const bool isCleared = path.ballList.empty();
  if (head) head->SetCollider(!isCleared);  // The head of a cleared chain doesn't stop shots.
  if (isCleared) SetAtMouth(false);
  if (isCleared || !head || Session()->IsWin() || LevelStop::Any(eStop::Colours)) return false;

  const BallController* first = path.BallAt(0);
  const float place = first->distance + dragonHeadOffset;
  constexpr float LAGGING = 0.3f;
  if (path.isScrolled && place < path.drive.headDistance - LAGGING) PlayHead("Run2");
  head->Follow(place, path.GetNormalMoveBallSpeed(first));
  head->SetMask(path.IsNearPortal(place) ? eMaskInteraction::VisibleOutsideMask : eMaskInteraction::None);

  constexpr float MOUTH = 0.6f, HOLE = 0.001f;  // units before the end of the path
  const bool isHoleDangerous = !Session()->ignoreHole;
  if (isHoleDangerous) SetAtMouth(place >= path.totalLength - MOUTH);
  return place >= path.totalLength - HOLE;
}

// When the head reaches the hole, the level is judged. It may go on after that, as with a revive. Then the head leaves the
// mouth, and the level is judged again the next time.
void ChainHead::SetAtMouth(bool isThere) {
  RollixController* session = Session();
  if (isThere == isAtMouth || session->IsEnd()) return;
  isAtMouth = isThere;
  CalmHead();
  if (!isThere) return;
  path.endGate->HideFlag();
  session->StartRoutine(session->CheckGameoverOnHeadReachTheHole(&path));
}

// Now and then the head looks around.
Routine ChainHead::CRChangeDragonIdleAnim() {
  constexpr int LEAST_SECONDS = 2, MOST_SECONDS = 3;  // always whole seconds
  co_await Until([this] { return path.isScrolled; });
  while (true) {
    co_await Seconds(Random::Engine().Range(LEAST_SECONDS, MOST_SECONDS + 1));
    co_await Until([this] { return daze == eDaze::None && !isAtMouth; });
    const Ref<DragonHead>& head = path.dragonHead;
    if (head && head->animator && head->ActiveInTree()) head->animator->SetTrigger("Idle2");
  }
}

// ---- After a hit

void ChainHead::SetStun() {
  daze = eDaze::Stunned;
  crStun.Stop();
  crStun = path.StartRoutine(CRStun());
}

// As long as the head is dazed it is pale, and lets shots pass. At first the chain stands, too.
Routine ChainHead::CRStun() {
  constexpr float SECONDS_TO_STAND = 1, SECONDS_DAZED = 1.6f, SECONDS_TO_WAKE = 0.4f;
  const Ref<DragonHead>& head = path.dragonHead;
  PlayHead("Stun");
  if (head) head->Fade(true);
  co_await LevelSeconds(SECONDS_TO_STAND);
  daze = eDaze::Dazed;
  if (!Session()->IsEnd()) PlayHead("Dazed");
  co_await LevelSeconds(SECONDS_DAZED);
  if (head) head->Blink(SECONDS_TO_WAKE);
  co_await LevelSeconds(SECONDS_TO_WAKE);
  daze = eDaze::None;
  if (head) head->Fade(path.IsNearlyGone());
  CalmHead();
}
