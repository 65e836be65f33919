/*
 * Fills a popup for a finished town from three parameters in a fixed order, plays its sound, and
 * runs the caller's callback when it is popped.
 */
#include "town/MapCompletedPopup.h"

#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "framework/menus/BaseMenu.h"
#include "level/effects/CoreGameSound.h"

FIELDS_OF(MapCompletedPopup, emblem, text)

void MapCompletedPopup::Show(const FinishedTown& town) {
  BaseMenu::Show(identifier, {town.emblem, town.numberOfNext, town.onClosed});
}
void MapCompletedPopup::Init(const MenuParams& initParams) {
  emblem->SetSprite(initParams.Get<Res<Sprite>>(0));
  const int numberOfNext = initParams.Get(1, 0);
  callback = initParams.Get<Action<>>(2);
  if (numberOfNext > 0) text->SetTerm("MapCompletedText_Name", {{"Number", std::to_string(numberOfNext)}});
  else text->SetTerm("MapCompletedLast_Name");
  CoreGameSoundExt::PlaySoundOne("CompleteDecor");
}
void MapCompletedPopup::HandleSafeChoice() { BaseMenu::Hide(identifier); }
void MapCompletedPopup::Pop() {
  BaseUIMenu::Pop();
  // The callback is taken out and the field cleared before the call, so a popup opened from it can
  // set a new one.
  const Action<> onClosed = std::move(callback);
  callback = {};
  onClosed();
}
