/*
 * Lets stars fly to a counter and reports the first and the last landing. Both public Show methods
 * reduce their input to a count and a list of starts, and the private one opens the popup, picks
 * the target and launches the flight. The callbacks travel in a flight object that the landing
 * handler shares, so the counter is updated with the first star and the flight ends with the last.
 */
#include "menus/rewards/StarFlyPopup.h"

#include "engine/scene/Pool.h"
#include "framework/menus/CanvasManager.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "menus/main/MainMenu.h"
#include "menus/main/TopPanelMain.h"
#include "player/GameData.h"

FIELDS_OF(StarFlyPopup, targetTransform, Optional(vfxStarHit))

static constexpr const char* STAR_SOUND = "CountUp";

void StarFlyPopup::Show(Vec3 startPos, const StarFlight& stars) { Show(stars.valStarFly, {startPos}, stars); }

void StarFlyPopup::Show(const std::vector<Ref<Object>>& listStartPos, const StarFlight& stars) {
  std::vector<Vec3> starts;
  // Empty references are skipped, so they lower the number of stars as well.
  for (const Ref<Object>& each : listStartPos)
    if (each) starts.push_back(each->Position());
  Show(int(starts.size()), starts, stars);
}

void StarFlyPopup::Show(int count, const std::vector<Vec3>& starts, const StarFlight& stars) {
  auto* popup = count > 0 ? Open<StarFlyPopup>(stars.isForceDisableBg) : nullptr;
  // With no stars, or if the popup doesn't open, both callbacks go to Skip instead of a flight.
  if (!popup) return Skip({stars.onFirstStar, stars.onComplete});
  const auto* mainMenu = dynamic_cast<MainMenu*>(CanvasManager::IsSpecificUIShown(MainMenu::identifier));
  Ref<Object> target = stars.targetTrans;
  if (!target && mainMenu) target = mainMenu->topPanel->ImgStarIcon;
  // The popup's own target is shown only if neither the caller nor the main menu offers one.
  popup->targetTransform->SetActive(!target);
  const Vec3 end = target ? target->Position() : popup->targetTransform->Position();

  constexpr float SECONDS_AFTER_LAST = 0.3f;
  const int flying = std::min(count, popup->maxCoin);
  if (SoundController::I) SoundExt::PlaySound(SoundController::I->STAR_FLY_01);
  FlightRef flight = popup->Begin({stars.onFirstStar, stars.onComplete});
  popup->Fly(flying, starts, end, stars.isHalfCurve, Action<int>(Do(popup, [=](int i) {
    if (popup->vfxStarHit) popup->pool->Spawn(popup->vfxStarHit, end, 0, popup->pool->object);
    CoreGameSoundExt::PlayRising(STAR_SOUND);
    if (i == 0) {
      TopPanelMain::OnUpdateStar(GameData::I->GetStar());
      flight->ReachFirst();
    }
    // Compared with `flying`, not `count`: if maxCoin cuts 12 stars to 10, the last has index 9.
    if (i == flying - 1) popup->End(flight, SECONDS_AFTER_LAST);
  })));
}

void StarFlyPopup::HideAndForceStopAnimFly() {
  CoreGameSoundExt::Stop(STAR_SOUND);
  HideQuietly(identifier);
}
