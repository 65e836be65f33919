// Gates.cpp: what the gates of a level look like, and how they open.
#include "level/map/Gates.h"

#include "level/config/LevelLooks.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/RollixController.h"

// Dresses the gates where paths start and end, and places the two holes of a portal. Start and end
// gates share one entry of art, chosen by the starry background or else by the level's own. Setup
// closes an end gate, and TriggerStartDone then opens it once, however many paths end there. Flags
// belong to matches, so PlayIdle and HideFlag do nothing on other levels. Many parts are optional
// in the prefabs, hence the checks for null.
FIELDS_OF(StartGateController, gate1, Optional(gateRender), Optional(gate2), Optional(gateGalaxy))
FIELDS_OF(EndGate, Optional(animator), Optional(flagGroup), gateRender, Optional(gateRender2), Optional(bgHole1), Optional(bgHole2),
          Optional(centerHole), Optional(rootFlag), rootHole, Optional(vfxGalaxy), Optional(flagSpine), holeRotateOffset)
FIELDS_OF(PortalHole, enterHole, exitHole, enterHoleRend, exitHoleRend, holeSprites)

static const char* const GALAXY = "galaxy";

static bool IsAmongStars() { return RollixController::I->hasShowBackgroundGalaxy; }

// The pictures of gates belong to the level's background.
static const GateConfigItem* ArtOfLevel() {
  return GateConfigs::I->Find(IsAmongStars() ? GALAXY : RollixController::I->levelConfig->customBg);
}

static bool IsPvp() { return RollixController::I->levelMode == LevelMode::Pvp; }

// ---- StartGateController

void StartGateController::Show(const Ref<Object>& gate) {
  // A prefab without the wanted gate shows gate1 instead, so that the path doesn't start at
  // nothing.
  const Object* shown = gate ? gate.Get() : gate1.Get();
  for (const Ref<Object>& each : {gate1, gate2, gateGalaxy})
    if (each) each->SetActive(each.Get() == shown);
}

void StartGateController::SetGate1() {
  Show(IsAmongStars() ? gateGalaxy : gate1);
  const GateConfigItem* item = ArtOfLevel();
  if (gateRender && item && item->startSprite) gateRender->sprite = item->startSprite;
}

// ---- EndGate

void EndGate::ShowHole(bool isForTwo) {
  // The single hole stays if there is no picture for two.
  if (bgHole1) bgHole1->SetActive(!isForTwo || !bgHole2);
  if (bgHole2) bgHole2->SetActive(isForTwo);
}

void EndGate::PlayFlag(std::string_view animation) {
  if (flagSpine && flagSpine->ActiveInTree()) flagSpine->Play(animation, true);
}

void EndGate::SetAngle(float angle) {
  if (rootFlag) rootFlag->SetAngle(angle);
  rootHole->SetAngle(angle + holeRotateOffset);
}

// Adding two directions gives the one midway between them, also across 0: 350 and 10 give 0, where
// the plain mean would be 180. The offset that SetAngle adds to the hole is taken off first, or it
// would be counted twice.
void EndGate::MeetAngle(float other) { SetAngle(AngleOf(Direction(rootHole->Angle() - holeRotateOffset) + Direction(other))); }

void EndGate::SetPlayer() {
  if (flagSpine) flagSpine->SetSkin("Blue");
}
void EndGate::SetOpponent() {
  if (flagSpine) flagSpine->SetSkin("Red");
}

void EndGate::Setup() {
  // Without this, a gate that is set up again would ignore TriggerStartDone.
  isOpen = false;
  bool pvp = IsPvp();
  if (flagGroup) flagGroup->SetActive(pvp);
  ChooseArt();
  if (animator) animator->Play(pvp ? "Default No Flag" : "HoleDefault Gate2", true);
}

void EndGate::ChooseArt() {
  const GateConfigItem* item = ArtOfLevel();
  // Comes before the return, so that the stars also go out when the level has no art of its own.
  if (vfxGalaxy) vfxGalaxy->SetActive(item && item->bgName == GALAXY);
  if (!item) return;
  gateRender->sprite = item->sprite1;
  if (gateRender2) gateRender2->sprite = item->sprite2;
}

void EndGate::TriggerStartDone() {
  if (isOpen) return;  // Another path that ends here has opened it.
  isOpen = true;
  StartRoutine(CRFlagSound());
  if (animator) animator->Play(IsPvp() ? "Show Flag" : "Show Gate2", true);
}

Routine EndGate::CRFlagSound() {
  if (!IsPvp()) {
    CoreGameSoundExt::PlaySound("OpenHole");
    co_return;
  }
  constexpr double SECONDS_TO_FLAG = 0.6666667;  // as in the clip "Show Flag"
  co_await Seconds(SECONDS_TO_FLAG);
  CoreGameSoundExt::PlaySoundOne("flagAppear");
}

void EndGate::PlayIdle() {
  if (!IsPvp()) return;
  if (animator) animator->Play("Hole Idle", true);
  PlayFlag("Flying");
}

void EndGate::HideFlag() {
  if (!IsPvp()) return;
  if (animator) animator->Play("Hide Flag");
  PlayFlag("Idle");
}

// ---- PortalHole

void PortalHole::SetSprite(int index) {
  if (holeSprites.empty()) return;
  // An index out of range takes the nearest picture: of three, -1 gives the first and 7 the last.
  // The list must not be empty here, as its size less 1 would wrap around to a huge number.
  enterHoleRend->sprite = exitHoleRend->sprite = holeSprites[std::min(size_t(std::max(index, 0)), holeSprites.size() - 1)];
}

static constexpr float DRAWN_UPWARD = -90;  // degrees: what turns the picture of a hole to a direction

// A direction of 90 degrees, straight up, leaves the picture unturned; 0 turns it by -90.
void PortalHole::SetEnterTransform(Vec3 position, float angle) {
  enterHole->SetPosition(position);
  enterHole->SetAngle(angle + DRAWN_UPWARD);
}
void PortalHole::SetExitTransform(Vec3 position, float angle) {
  exitHole->SetPosition(position);
  exitHole->SetAngle(angle + DRAWN_UPWARD);
}
