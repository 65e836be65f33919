/*
 * Decides when the balloon flies, from the remote settings, the player's level and one start time.
 * The home's step starts the clock once, and each later reset comes from the balloon's Hide.
 * NumShow counts the flights until a chest is opened, when it is reported and set back to zero.
 */
#include "menus/home/AirChestManager.h"

#include "config/BoosterType.h"
#include "config/remote/GameRemoteConfig.h"
#include "config/rewards/ePrimitiveRewardType.h"
#include "menus/greeting/HomeStep.h"
#include "menus/home/AirChestFlyMain.h"
#include "menus/home/AreaMenuMain.h"
#include "menus/home/Home.h"
#include "player/GameData.h"
#include "player/levels/PuzzleData.h"
#include "services/analytics/GameTracking.h"
#include "services/server/TimeOnline.h"

FIELDS_OF(AirChestManager)

std::vector<ePrimitiveRewardType> AirChestManager::Powers() {
  std::vector<ePrimitiveRewardType> powers;
  // The level after the last one won counts, since that is the one to be played next.
  for (BoosterType power : PuzzleData::I->GetListUnlockedPowerByLevel(GameData::I->MaxLevelPlayed() + 1))
    powers.push_back(ConvertToPrimitiveType(power));
  return powers;
}

bool AirChestManager::IsReached() const {
  const GameRemoteConfig& remote = *GameRemoteConfig::I;
  // An unlock level of 15 needs 14 won levels, so the balloon comes when level 15 is next.
  return remote.UseAirBooster && !Powers().empty() && GameData::I->MaxLevelPlayed() >= remote.UnlockLevelAirBooster - 1;
}

bool AirChestManager::CanShowAirChest() const {
  if (startTimeLoop < 0 || !IsReached()) return false;
  // The setting is in minutes: 3 gives 180 seconds.
  const double intervalSeconds = double(GameRemoteConfig::I->TimeLoopAirBooster) * 60;
  return double(TimeOnline::Now() - startTimeLoop) >= intervalSeconds;
}

void AirChestManager::BeginTimeLoop() {
  // Without the check for a started clock, every greeting would begin the interval anew and put
  // off the flight.
  if (startTimeLoop < 0 && IsReached()) ResetTimeLoop();
}
void AirChestManager::ResetTimeLoop() { startTimeLoop = TimeOnline::Now(); }

void AirChestManager::NoteOpened() {
  GameTracking::TrackEventAirChest(NumShow);
  NumShow = 0;
}

// A step of the home's greeting.
static Routine CRFlyAtHome() {
  AirChestManager* manager = AirChestManager::I;
  AirChestFlyMain* balloon = AreaMenuMain::I->airChestFlyItem;
  manager->BeginTimeLoop();
  if (!manager->CanShowAirChest() || balloon->ActiveInTree()) co_return;
  co_await Home::CRWaitUntilFree();
  // Counted after the wait, so that a step that ends while waiting adds no flight.
  manager->NumShow++;
  balloon->UpdateUI();
}

void AirChestManager::Awake() {
  ManualSingletonMono::Awake();
  Home::SetStep(eHomeStep::AirChest, {.run = &CRFlyAtHome});
}
