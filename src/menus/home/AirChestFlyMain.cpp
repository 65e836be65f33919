/*
 * Runs one flight of the balloon as a routine: in at the left, across, and out at the right. The
 * flight's end and a tap both lead to Hide, which restarts the manager's clock, so the interval
 * counts from the end of a flight.
 */
#include "menus/home/AirChestFlyMain.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Random.h"
#include "engine/tweens/Tween.h"
#include "framework/menus/BaseMenu.h"
#include "framework/ui/BaseButton.h"
#include "framework/ui/HandleAnim.h"
#include "menus/home/AirChestManager.h"
#include "menus/home/AirChestPopup.h"

FIELDS_OF(AirChestFlyMain, btnAirChest, durationFlyIn, durationMove, durationFlyOut)

void AirChestFlyMain::Awake() {
  animAirChest = btnAirChest->Get<ClipPlayer>();
  Action<> open = Do(this, [this] {
    BaseMenu::Show(AirChestPopup::identifier);
    Hide();
  });
  btnAirChest->AddSilentListener(open);
}

void AirChestFlyMain::UpdateUI() {
  SetActive(true);
  // The routine of an earlier flight would otherwise hide the balloon in the middle of this one.
  StopAllRoutines();
  StartRoutine(CRFly());
}

Routine AirChestFlyMain::CRFly() {
  constexpr float DISTANCE_FROM_EDGE = 150;
  Object* balloon = btnAirChest->object;
  // At a width of 1000 this is 350: the balloon starts between -350 and -280 and stops between 280
  // and 350.
  const float farthest = object->Size().x / 2 - DISTANCE_FROM_EDGE;  // from the middle
  Random& random = Random::Engine();
  balloon->SetAnchoredPosition({-farthest * random.Range(0.8f, 1.0f), balloon->AnchoredPosition().y});
  HandleAnim::PlayAnim("Fly_In", animAirChest, true);
  co_await Seconds(double(durationFlyIn));
  HandleAnim::PlayAnim("Fly_Idle", animAirChest, true);
  Tweens::MoveAnchoredX(balloon, farthest * random.Range(0.8f, 1.0f), durationMove).SetEase(eEase::Linear);
  co_await Seconds(double(durationMove));
  HandleAnim::PlayAnim("Fly_Out", animAirChest, true);
  co_await Seconds(double(durationFlyOut));
  Hide();
}

void AirChestFlyMain::Hide() {
  AirChestManager::I->ResetTimeLoop();
  SetActive(false);
}
// A tap can end the flight during the move, and the tween must not go on shifting the hidden
// balloon.
void AirChestFlyMain::OnDisable() { Tweens::Kill(btnAirChest->object); }
