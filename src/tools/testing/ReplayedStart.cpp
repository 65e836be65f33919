// ReplayedStart.cpp: replaces what the player would begin a level with, and puts it back.
#include "tools/testing/ReplayedStart.h"

#include "level/powers/SpawnEnergyBooster.h"
#include "level/session/RollixController.h"

ReplayedStart::ReplayedStart(RecordedStart recorded)
    : recorded(std::move(recorded)),
      playersDifficulty(DifficultyController::I->saveData),
      playersTrial(GunTrial::I->saveData),
      playersStoneSpeed(Session()->stoneSpeedScale) {}

// The gun counts as one that the player tries out, whether or not the player owns it.
void ReplayedStart::SetRules() const {
  DifficultyController::I->own = playersDifficulty;
  DifficultyController::I->saveData = recorded.difficulty;
  GunTrial::I->own = playersTrial;
  GunTrial::I->saveData = {.gun = recorded.gun};
  Session()->stoneSpeedScale = recorded.stoneSpeed;
}

void ReplayedStart::SetPowers() const {
  SpawnEnergyBooster::ColorBallAmount = recorded.colourBalls;
  SpawnEnergyBooster::BoomerangAmount = recorded.boomerangs;
  SpawnEnergyBooster::RocketBallAmount = recorded.rocketBalls;
  SpawnEnergyBooster::WaitForPowers();
}

// The numbers of powers aren't given back: the game works them out anew for each level.
void ReplayedStart::GiveBack() const {
  DifficultyController::I->saveData = playersDifficulty;
  GunTrial::I->saveData = playersTrial;
  DifficultyController::I->own.reset();
  GunTrial::I->own.reset();
  Session()->stoneSpeedScale = playersStoneSpeed;
}
