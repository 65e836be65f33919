// MapCompletedPopup.cpp: gives the reward for a finished town, and names the next one.
#include "town/MapCompletedPopup.h"

#include "config/BoosterType.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/core/SaveGameManager.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "town/DecorationData.h"

FIELDS_OF(MapCompletedPopup, emblem, text)

void MapCompletedPopup::Show(const Action<>& onClosed) { BaseMenu::Show(identifier, {onClosed}); }
void MapCompletedPopup::Init(const MenuParams& initParams) {
  callback = initParams.Get<Action<>>(0);
  const DecorationData* town = DecorationData::I;
  emblem->SetSprite(DecorationConfigs::I->ItemAt(town->DecoIndex()).party);
  const int numberOfNextTown = town->DecoIndex() + 2;  // The index counts from 0, the number from 1.
  text->SetTerm(town->HasNextDeco() ? "MapCompletedText_Name" : "MapCompletedLast_Name",
                {{"Number", std::to_string(numberOfNextTown)}});
  CoreGameSoundExt::PlaySoundOne("CompleteDecor");
  if (!DecorationData::I->TakeCompletion()) return;
  for (BoosterType type : {BoosterType::Hammer, BoosterType::Clock})
    GameData::I->AddBooster(type, 1, eTLocationType::None, eTEarnLocation::None);
  SaveGameManager::I->SaveAsync();
}
void MapCompletedPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void MapCompletedPopup::Pop() {
  BaseUIMenu::Pop();
  const Action<> onClosed = std::move(callback);
  callback = {};
  onClosed();
}
