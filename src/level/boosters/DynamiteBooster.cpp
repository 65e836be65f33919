// DynamiteBooster.cpp: how long dynamite holds up the level. PathLayers makes the fuses, and TNTBombBall burns them.
#include "level/boosters/DynamiteBooster.h"

#include "level/boosters/LevelBoosters.h"
#include "level/session/LevelEvents.h"
#include "level/session/LevelStatus.h"
#include "player/levels/PaidHelp.h"

bool DynamiteBooster::IsFree() const { return !LevelBoosters::IsTNTActivation(); }

// PathLayers lays the fuses when it hears OnActiveBooster.
void DynamiteBooster::Begin() {
  unlit.aimed = BoosterAtWork(BoosterType::TNT, eBoosterStep::Aimed);
  if (LevelStatus::Now().IsPvp()) return;
  unlit.boosters = LevelStop(eStop::Boosters);
  unlit.shots = LevelStop(eStop::Shots);  // Nobody shoots at chains that stand still.
}

void DynamiteBooster::Light() {
  LevelBoosters::SaveBooster(BoosterType::TNT);
  Burn(false);
}

void DynamiteBooster::Burn(bool isBot) { boosters.StartRoutine(CRProcessDrillBooster(isBot)); }

// The fuses burn when they hear OnProcessBooster. The booster is at work until the last of them has burned down.
Routine DynamiteBooster::CRProcessDrillBooster(bool isBot) {
  const BoosterAtWork burning(BoosterType::TNT, eBoosterStep::Working, isBot);
  LevelStop otherBoosters;
  if (!isBot) {
    otherBoosters = std::move(unlit.boosters);  // Other boosters wait on, but the player may shoot.
    PutAway();
  }
  LevelEvents::OnProcessBooster(BoosterType::TNT, isBot);
  co_await NextFrame();
  co_await Until([] { return !LevelStop::Any(eStop::Fuse); });
  if (!isBot) PaidHelp::I->GiveBackUnused(BoosterType::TNT);
  co_await NextFrame();
}
