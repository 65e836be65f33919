#include "gameplay/chain/PathController.h"

#include "engine/core/Log.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseBall.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/EditedLevel.h"
#include "gameplay/session/LevelColors.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

namespace {
constexpr int MOST_REFILLS = 4;  // of a fixed list, where targets want more balls
}

// ---- The list of balls

void PathController::Reindex(int from) {
  for (int i = std::max(from, 0); i < int(ballList.size()); i++) ballList[size_t(i)]->IndexOnPath = i;
}

void PathController::InsertBall(BallController* ball, int index) {
  index = Clamp(index, 0, int(ballList.size()));
  ballList.insert(ballList.begin() + index, ball);
  ball->object->SetParent(ballContainer);
  Reindex(index);
  // It may start inside its neighbours. From now on they make room.
  for (int place : {index - 1, index})
    if (BallController* each = BallAt(place), *behind = BallAt(place + 1); each && behind)
      each->room = Clamp(each->distance - behind->distance, 0.0f, session->ballSize);
}

void PathController::RemoveBall(BallController* ball) {
  int index = ball->IndexOnPath;
  ball->IndexOnPath = -1;
  if (!IsIndexValid(index) || ballList[size_t(index)].Get() != ball) return;
  ballList.erase(ballList.begin() + index);
  Reindex(index);
}

// ---- What comes next

void PathController::SpawnBalls(bool isPattern) {
  if (tryLoadCount > MOST_REFILLS) {
    UpdateGroup();
    return;
  }
  if (!PathConfig.fixedBalls.empty() || !PathConfig.patternInfo.patternIds.empty()) SpawnNewFormat(isPattern);
  else SpawnOldFormat();
  UpdateGroup();
}

void PathController::FeedAnew() {
  fixedListId = fixedCenterId = patternSpawnedCount = tryLoadCount = 0;
  SpawnBalls(false);
  if (!IsRushing()) AnnounceRush();
}

// The fixed list once, then patterns by chance.
void PathController::SpawnNewFormat(bool isPattern) {
  bool hasPatterns = !PathConfig.patternInfo.patternIds.empty();
  if (fixedListId == 0 && !PathConfig.fixedBalls.empty()) {
    SpawnBallsWithList(PathConfig.fixedBalls, isPattern, 0);
    if (!hasPatterns && !AreTargetsCovered()) {
      tryLoadCount++;
      if (tryLoadCount <= MOST_REFILLS) return SpawnNewFormat(true);
    }
    needCheckAddMoreBall = hasPatterns;
    fixedListId++;
    return;
  }
  fixedListId = 1;
  if (!hasPatterns) {
    needCheckAddMoreBall = false;
    return;
  }
  needCheckAddMoreBall = true;
  lastNormalBallRandomId = BallStyle::None;
  if (std::vector<FixedBallInfo>* pattern = GetRandomPattern()) SpawnBallsWithList(*pattern, true, PathConfig.patternInfo.maxBall);
}

// A first list, lists for the middle in any order, a last list; all of it may repeat.
void PathController::SpawnOldFormat() {
  if (level->actsFollowHearts) return SpawnAct();
  PathInfo& info = PathConfig;
  bool loops = info.fixedBallsIsLoop, hasCenter = !info.centerFixedBallInfos.empty(), hasLast = !info.fixedBallInfos_2.empty();
  if (fixedListId == 0) {
    fixedListId = 1;
    if (!info.fixedBallInfos.empty()) {
      SpawnBallsWithList(info.fixedBallInfos, false, 0);
      needCheckAddMoreBall = hasCenter || hasLast || loops;
      if (!hasCenter && !hasLast) fixedListId = 0;
      return;
    }
  }
  if (fixedListId == 1 && hasCenter) {
    SpawnBallsWithList(info.centerFixedBallInfos[size_t(fixedCenterId)].fixedBallInfos, false, 0);
    needCheckAddMoreBall = true;
    if (++fixedCenterId < int(info.centerFixedBallInfos.size())) return;
    if (loops && !hasLast) fixedCenterId = 0;
    else fixedListId = 2;
    return;
  }
  needCheckAddMoreBall = false;
  if (!hasLast && fixedListId != 2) return;
  fixedListId = 2;
  if (hasLast) SpawnBallsWithList(info.fixedBallInfos_2, false, 0);
  if (!loops) {
    fixedListId = 3;  // nothing more comes
    return;
  }
  fixedListId = hasCenter ? 1 : 0;
  fixedCenterId = 0;
  needCheckAddMoreBall = true;
}

// ---- The acts of a fight

// It comes again and again, until the hearts call for the next one. Of two bosses, what follows the second act belongs to who is left
// alone, and he drives the chain faster.
void PathController::SpawnAct() {
  std::vector<FixedBallInfos>& middle = PathConfig.centerFixedBallInfos;
  std::vector<FixedBallInfo>& balls = act == 0                    ? PathConfig.fixedBallInfos
                                      : act <= int(middle.size()) ? middle[size_t(act) - 1].fixedBallInfos
                                                                  : PathConfig.fixedBallInfos_2;
  SpawnBallsWithList(balls, false, 0);
  needCheckAddMoreBall = !balls.empty();
}

void PathController::FollowHearts() {
  if (!level || !level->actsFollowHearts || session->IsEnd()) return;
  int acts = int(PathConfig.centerFixedBallInfos.size()) + 2, hearts = BaseBoss::Hearts(), left = BaseBoss::HeartsLeft();
  if (left == 0) return;
  int next = (hearts - left) * acts / hearts;
  if (level->bossInfos.size() > 1) {
    int alone = std::min(2, acts - 1);  // his first act
    next = BaseBoss::LeftAlone() ? std::max(next, alone) : std::min(next, alone - 1);
    if (act < alone && next >= alone) crFury = StartRoutine(CRFury());
  }
  if (next <= act) return;
  act = next;
  while (!ballList.empty()) {
    BallController* last = ballList.back();
    if (last->distance > 0 || last->targetDistance > 0 || last->isSnapping) break;
    last->Clear();
    RemoveBall(last);
    last->DestroyHolder(false);
  }
  SpawnBalls(false);
  if (!IsRushing()) AnnounceRush();
}

// Whoever has just beaten one of two bosses is not punished for it at once.
Routine PathController::CRFury() {
  constexpr float LOOKS_UP = 3, FASTER = 2;
  co_await LevelSeconds(LOOKS_UP);
  pathSpeed *= FASTER;
  pathNearSpeed *= FASTER;
}

// Are there as many balls of each target colour as are still to be collected?
bool PathController::AreTargetsCovered() const {
  if (session->targetType != TargetType::Collect) return true;
  for (const auto& [style, target] : session->targetCollectDict)
    if (IsColor(style) && LevelColors::I->BallsOf(style) < target.amount - target.current) return false;
  return true;
}

void PathController::SpawnBallsWithList(std::vector<FixedBallInfo>& input, bool isPattern, int max) {
  CheckListBallForRemovedColors(input);
  if (PathConfig.nodeGroups.empty()) return;
  Vec3 start = PathConfig.nodeGroups[0].nodeInfos[0].GetPosition();
  // The last entry enters the path first.
  for (size_t i = input.size(); i-- > 0;) {
    const FixedBallInfo& info = input[i];
    if (!RollixGlobalConfig::I->BallTemplate(info.style)) {
      Log::Warning("no ball of the style " + NameOf(info.style) + " can stand on a path: it is left out");
      continue;
    }
    BallController* ball = BallController::Spawn(ballContainer);
    ball->object->SetPosition(start);
    ball->SetData(this, info);
    ball->SetLayer(ball->ball->layer, true);
    if (level->towerMoveType == GunType::Pvp && ball->IsNormalBall()) ball->ball->SetDragonBall(ball->fixedBallInfo.clearStyle);
    ball->HideObject();
    if (ball->ball->colorBall) {
      if (info.style == BallStyle::Crystall) {
        for (size_t side : {0, 1})  // what follows are no colours
          if (int color = ball->fixedBallInfo.extraParams[side]; color >= 0) LevelColors::I->CountBall(BallStyle(color), 1);
      } else if (ball->fixedBallInfo.style != BallStyle::Discolour) {
        LevelColors::I->CountBall(ball->fixedBallInfo.clearStyle, 1);
      }
    }
    ballList.push_back(ball);
    ball->IndexOnPath = int(ballList.size()) - 1;

    if (!isPattern || max <= 0 || ++patternSpawnedCount < max) continue;
    if (!AreTargetsCovered()) continue;
    needCheckAddMoreBall = false;
    return;
  }
}

// Runs of a colour that this level leaves out become runs of one that it has.
void PathController::CheckListBallForRemovedColors(std::vector<FixedBallInfo>& input) {
  if (RemovedStyles.empty() || input.empty()) return;
  if (colorStyles.empty()) {
    Log::Warning("every colour of a path is to be left out: it keeps them all");
    return;
  }
  BallStyle with = CoreGameRandom::CRandomItem(colorStyles), before = input[0].clearStyle;
  for (size_t i = 0; i < input.size(); i++) {
    FixedBallInfo& info = input[i];
    BallStyle color = info.clearStyle;
    if (IsColor(color) && i > 0 && color != before) with = CoreGameRandom::CRandomItem(colorStyles);
    before = color;
    if (!IsColor(color) || std::find(colorStyles.begin(), colorStyles.end(), color) != colorStyles.end()) continue;
    if (info.style == color) info.style = with;
    info.clearStyle = with;
  }
}

// ---- Patterns

void PathController::InitPatterns() {
  for (PattenInfoItem& item : PathConfig.patternInfo.patternIds) {
    totalWeight += std::max(0, item.weight);
    if (!item.fixedBalls.empty()) continue;
    PatternConfig pattern;
    if (std::optional<PatternConfig> edited = session->IsPlayFromEditor ? EditedLevel::source.readPattern(item.patternId)
                                                                        : std::nullopt) {
      item.fixedBalls = std::move(edited->ballList);
      continue;
    }
    try {
      Json::Read(Resources::Read("Levels/LevelPatterns/" + std::to_string(item.patternId), ".txt"), pattern);
    } catch (const std::exception& error) {
      Log::Error("the ball pattern " + std::to_string(item.patternId) + " can't be read: " + error.what());
    }
    item.fixedBalls = std::move(pattern.ballList);
  }
}

std::vector<FixedBallInfo>* PathController::GetRandomPattern() {
  int roll = CoreGameRandom::Range(0, totalWeight);
  for (PattenInfoItem& item : PathConfig.patternInfo.patternIds) {
    if (roll < item.weight) return &item.fixedBalls;
    roll -= item.weight;
  }
  return nullptr;
}

void PathController::SpawnBallBug() {
  if (!bugBall) bugBall = Instantiate(RollixGlobalConfig::I->rollixObject.bugBall.Get(), object)->Get<BugBall>();
  bugBall->object->SetLocalScale(session->ballSize);
  bugBall->lastDistance = 0;
  bugBall->SetFxNormal();
  bugBall->SetActive(false);
}
