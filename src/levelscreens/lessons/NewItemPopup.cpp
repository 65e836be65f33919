// NewItemPopup.cpp: opens a lesson during a level, and notes that the player has seen it.
#include "levelscreens/lessons/NewItemPopup.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/BGPopup.h"
#include "levelscreens/lessons/TutorialController.h"
#include "levelscreens/lessons/TutorialManager.h"

FIELDS_OF(NewItemPopup, board, GBoard, TextContent, ButtonQuit, TapToContinueButton, tapToContGroup)
METHODS_OF(NewItemPopup, Quit)

Routine NewItemPopup::CRShow(const Object* tutorialPrefab, const TutorialPathConfig* config) {
  // Opens at the end of a frame, when everything in the level has moved. So a recorded game, when it is repeated, stops at
  // the same moment. If another lesson is open, this one waits for its end.
  do {
    co_await EndOfFrame();
  } while (BaseMenu::IsShow(identifier));
  Ref<NewItemPopup> popup = dynamic_cast<NewItemPopup*>(BaseMenu::Show(identifier, {}, {.newAnimator = animPopupInfo()}));
  if (!popup) co_return;
  popup->Setup(tutorialPrefab, *config);
  co_await Until([popup] { return !popup || !popup->ActiveInTree(); });
}

void NewItemPopup::Init(const MenuParams&) {
  Get<CanvasGroup>()->alpha = 0;  // Its opening clip only begins in the next frame, and the popup must not be seen before.
  callback = {};
  step = GameTracking::eTutorialStep::None;
  object->SetAsLast();
}

bool NewItemPopup::Setup(const Object* tutorialPrefab, const TutorialPathConfig& config) {
  if (tutController) Destroy(tutController->object);
  if (!tutorialPrefab) return false;
  step = config.tutorialStep;
  const bool isOnCard = !tutorialPrefab->Get<TutorialController>()->useSafeArea;
  board->SetActive(isOnCard);
  tutController = Instantiate(tutorialPrefab, isOnCard ? GBoard.Get() : object)->Get<TutorialController>();
  tutController->InitTutorial();
  TextContent->SetTerm(tutController->localizeTerm);
  TapToContinueButton->SetActive(isOnCard);
  ShowTapToContinueButton(TutorialManager::HasSeenTutorial(step));
  return true;
}

// A player who sees the lesson for the first time can close it only after two seconds, so that nobody taps it away by
// chance.
void NewItemPopup::ShowTapToContinueButton(bool isKnown) {
  constexpr float SECONDS_TO_READ = 2, SECONDS_OF_FADE = 0.2f;
  Tweens::Kill(tapToContGroup.Get());
  TapToContinueButton->SetInteractable(isKnown);
  tapToContGroup->alpha = isKnown ? 1 : 0;
  if (isKnown) return;
  Tweens::Fade(tapToContGroup, 1, SECONDS_OF_FADE).SetDelay(SECONDS_TO_READ).OnComplete(Do(this, [this] {
    TapToContinueButton->SetInteractable(true);
  }));
}

// The "back" key closes a card. In a lesson that covers the screen it leads to the next step, as a tap does.
void NewItemPopup::HandleSafeChoice() {
  if (board->ActiveSelf()) Quit();
  else if (tutController && tutController->isPause) tutController->ContinueTutorial();
}

void NewItemPopup::Quit() {
  if (IsClosing()) return;
  auto onClosed = [this] {
    GameTracking::TrackingTutorialStep(step);
    // The lesson about the bomb is only learnt when the player has shot it: see TutorialManager::OnBombShot.
    if (step != GameTracking::eTutorialStep::TapUseBomb) TutorialManager::SetSeenTutorial(step);
    callback();
  };
  BaseMenu::Hide(identifier, {.newAnimator = animPopupInfo(), .onComplete = Do(this, onClosed)});
  BGPopup::Leave();
}
