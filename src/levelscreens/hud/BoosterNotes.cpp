// BoosterNotes.cpp: chooses the note for a booster, and finds room for it.
#include "levelscreens/hud/BoosterNotes.h"

#include "engine/scene/Scene.h"
#include "framework/ui/StaysAt.h"
#include "level/balls/BallStyle.h"
#include "level/boosters/DrillObject.h"
#include "level/chain/PathController.h"
#include "level/session/RollixController.h"
#include "levelscreens/effects/PathRoom.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"

FIELDS_OF(BoosterNotes, drill, hammer, question, tooEarly, boosterButton)

void BoosterNotes::Awake() { noteHeight = drill->AnchoredPosition().y; }

void BoosterNotes::Show(BoosterType aimed) {
  const bool isHammer = aimed == BoosterType::Hammer;
  drill->SetActive(!isHammer);
  hammer->SetActive(isHammer);
  boosterButton->SetActive(isHammer);
  if (isHammer) {
    boosterButton->Init();
    StaysAt::Set(boosterButton->object, IngameMenu::I->BoosterItem(aimed)->object);
  }
  Place(aimed);
}

void BoosterNotes::Place(BoosterType aimed) {
  if (aimed == BoosterType::Hammer) PlaceHammer();
  else PlaceQuestion();
}

static constexpr float HEIGHT_OF_BUTTONS = 72;  // the middle of the booster bar, which can't be used meanwhile

// The paths are drawn above the dark layer, and would cover a note. A note is as wide as the screen, so only its height
// counts.
static bool IsFree(const Object& note, const PathRoom& room) {
  constexpr float FAR = 100;
  return room.IsFree({-FAR, note.Position().y, 2 * FAR, 0});
}

// Dynamite destroys the balls on the second half of a path. True if none is there, and none will come: the chains stand
// until the player lights the dynamite or puts it away. In a match they roll on, and a drill works wherever the balls are.
static bool WouldFuseHitNothing() {
  if (Session()->IsPvp() || !FindAll<DrillObject>().empty()) return false;
  return std::ranges::none_of(Session()->GetAllBalls(), [](const BallController* ball) {
    const bool isOnSecondHalf = ball->distance > ball->PathController->totalLength / 2;
    return isOnSecondHalf && ball->fixedBallInfo.style != BallStyle::Stone;
  });
}

// As low as possible above the buttons. If the fuses leave no room there, over the buttons.
void BoosterNotes::PlaceQuestion() {
  constexpr float STEP = 60, HIGHEST = 1500;
  const PathRoom besideFuses({.aroundBalls = 0.95f, .aroundHole = 1.2f, .firstPart = 0.5f, .step = 0.2375f});
  const bool isTooEarly = WouldFuseHitNothing();
  question->SetActive(!isTooEarly);
  tooEarly->SetActive(isTooEarly);
  for (float height = noteHeight; height < HIGHEST; height += STEP) {
    drill->SetAnchoredPosition({0, height});
    if (IsFree(*drill, besideFuses)) return;
  }
  drill->SetAnchoredPosition({0, HEIGHT_OF_BUTTONS});
}

// A tap on the hammer's button puts the hammer away. Where the note has to lie over the buttons, that button is hidden.
void BoosterNotes::PlaceHammer() {
  const PathRoom besideGates({.aroundBalls = 0.5f, .aroundGate = 0.9f, .aroundHole = 0.9f, .step = 0.125f});
  const PathRoom besideBalls({.aroundBalls = 0.5f, .aroundGate = 0.5f, .aroundHole = 0.5f, .step = 0.125f});
  auto isFreeAt = [this](float height, const PathRoom& room) {
    hammer->SetAnchoredPosition({0, height});
    return IsFree(*hammer, room);
  };
  const bool isUsualPlaceFree = isFreeAt(noteHeight, besideGates);
  const bool isOverButtons = !isUsualPlaceFree && isFreeAt(HEIGHT_OF_BUTTONS, besideBalls);
  if (!isOverButtons) hammer->SetAnchoredPosition({0, noteHeight});
  boosterButton->SetActive(!isOverButtons);
}
