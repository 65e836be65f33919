#include "town/TownCelebration.h"

#include <cassert>

#include "config/BoosterType.h"
#include "engine/tweens/Tween.h"
#include "framework/core/SaveGameManager.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/ShownWhile.h"
#include "menus/rewards/FlyPopup.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "town/DecorationController.h"
#include "town/DecorationData.h"
#include "town/DecorationManager.h"
#include "town/DecorationTutorialPopup.h"
#include "town/MapCompletedPopup.h"

static bool IsDue() {
  const DecorationData* data = DecorationData::I;
  const bool isFinished = data->IsComplete() && !data->saveData.levelItems.empty();
  return isFinished && (data->HasNextDeco() || data->IsCompletionDue());
}
bool TownCelebration::CanBegin() { return IsDue() && DecorationManager::IsNextDecorationAtlasReady(); }
void TownCelebration::Prepare() {
  if (IsDue()) DecorationManager::CheckNextDecoDLCAtlas();
}

Routine TownCelebration::CRShowSoon() {
  constexpr float SECONDS_UNTIL_POPUP = 1.5f;  // so that the player sees the last step built
  {
    const DecorationManager::Stay playerStays;
    co_await Seconds(SECONDS_UNTIL_POPUP);
    co_await Until([] { return !FlyPopup::IsAnyShown(); });  // The star of the last step is still flying to its counter.
  }
  if (DecorationManager::IsDecoEditMode()) Show();
}

// The town comes nearer once more.
static Task<> TakeLastLook() {
  constexpr float SCALE = 1.2f, SECONDS = 1;
  DecorationManager* town = DecorationManager::I;
  const DecorationManager::Stay playerStays;
  const ShownWhile blocked(town->blockUI);
  town->CoverTopBar();
  const Tween look = Tweens::Scale(town->Controller->object, SCALE, SECONDS);
  co_await look;
}

// Leads home, from where the player can go to the next town.
static Task<> GoOn() {
  const bool hasNext = DecorationData::I->NextDeco();
  if (hasNext) SaveGameManager::I->SaveAsync();
  if (hasNext && DecorationManager::IsDecoEditMode()) co_await TakeLastLook();
  if (DecorationManager::I) DecorationManager::I->SetNormalMode();
  if (hasNext) DecorationManager::EventNextDeco();
}

// Each town brings its reward once.
static void GiveReward() {
  if (!DecorationData::I->TakeCompletion()) return;
  for (BoosterType type : {BoosterType::Hammer, BoosterType::Clock})
    GameData::I->AddBooster(type, 1, eTLocationType::None, eTEarnLocation::None);
  SaveGameManager::I->SaveAsync();
}

void TownCelebration::Show() {
  assert(DecorationData::I->IsComplete());
  DecorationManager* town = DecorationManager::I;
  DecorationTutorialPopup::HideTutorialPopup();
  town->buttonQuit->SetActive(false);  // The popup leads home when it closes.
  GiveReward();
  const DecorationData& data = *DecorationData::I;
  const int numberOfNext = data.DecoIndex() + 2;  // The index counts from 0, the number from 1.
  MapCompletedPopup::Show({.emblem = DecorationConfigs::I->ItemAt(data.DecoIndex()).party,
                           .numberOfNext = data.HasNextDeco() ? numberOfNext : 0,
                           .onClosed = Do(town, [] { GoOn(); })});
}
