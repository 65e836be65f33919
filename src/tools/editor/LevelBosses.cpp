// LevelBosses.cpp: keeps a level's bosses and its targets in step.
#include "tools/editor/LevelBosses.h"

#include "level/config/LevelConfig.h"
#include "tools/editor/MapRoom.h"

// Keeps the boss list and the targets in step. Add and, while bosses remain, OnRemoved finish with
// Match, which derives ids and target kinds from the boss styles.
static bool NeedsBoss(const LevelTargetInfo& target) {
  return target.type == TargetType::Boss || target.type == TargetType::SaveBird;
}

void LevelBosses::Add(LevelConfig& level) {
  Vec2 place = MapRoom(level).ForBoss();
  level.bossInfos.emplace_back().SetPosition(Vec3(place));
  std::vector<LevelTargetInfo>& targets = level.levelTargetInfos;
  // A first target of Boss or SaveBird stays as it is; any other first target moves to second
  // place.
  if (targets.empty() || !NeedsBoss(targets[0])) targets.insert(targets.begin(), {.type = TargetType::Boss});
  Match(level);
}

void LevelBosses::OnRemoved(LevelConfig& level) {
  if (!level.bossInfos.empty()) return Match(level);
  level.actsFollowHearts = false;
  std::erase_if(level.levelTargetInfos, &NeedsBoss);
  // The target list never stays empty: a default target fills it.
  if (level.levelTargetInfos.empty()) level.levelTargetInfos.emplace_back();
}

void LevelBosses::Match(LevelConfig& level) {
  if (level.bossInfos.empty()) return;
  for (BossInfos& boss : level.bossInfos) boss.id = int(boss.style) + 1;
  for (LevelTargetInfo& target : level.levelTargetInfos)
    if (target.type == TargetType::Boss) target.subType = BallStyle(level.bossInfos[0].style);
}
