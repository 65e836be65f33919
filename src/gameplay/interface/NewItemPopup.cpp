#include "gameplay/interface/NewItemPopup.h"

#include "engine/animation/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/BGPopup.h"
#include "gameplay/interface/TutorialController.h"
#include "gameplay/interface/TutorialManager.h"

FIELDS_OF(NewItemPopup, board, GBoard, TextContent, ButtonQuit, TapToContinueButton, tapToContGroup)
METHODS_OF(NewItemPopup, Quit)

// All that moves in the level has had this frame, so that a recorded game can stop at the same moment.
Routine NewItemPopup::CRShow(const Object* tutorialPrefab, const TutorialPathConfig* config) {
  do {
    co_await EndOfFrame();
  } while (BaseMenu::IsShow(identifier));  // two things may have come at once
  Ref<NewItemPopup> popup = dynamic_cast<NewItemPopup*>(BaseMenu::Show(identifier, {}, {.newAnimator = animPopupInfo()}));
  if (!popup) co_return;
  popup->Setup(tutorialPrefab, *config);
  co_await Until([popup] { return !popup || !popup->ActiveInTree(); });
}

void NewItemPopup::Init(const MenuParams&) {
  Get<CanvasGroup>()->alpha = 0;  // this frame's animations are over
  callback = {};
  step = GameTracking::eTutorialStep::None;
  object->SetAsLast();
}

bool NewItemPopup::Setup(const Object* tutorialPrefab, const TutorialPathConfig& config) {
  if (tutController) Destroy(tutController->object);
  if (!tutorialPrefab) return false;
  step = config.tutorialStep;
  bool onCard = !tutorialPrefab->Get<TutorialController>()->useSafeArea;
  board->SetActive(onCard);
  tutController = Instantiate(tutorialPrefab, onCard ? GBoard.Get() : object)->Get<TutorialController>();
  tutController->InitTutorial();
  TextContent->SetTerm(tutController->localizeTerm);
  TapToContinueButton->SetActive(onCard);
  ShowTapToContinueButton(TutorialManager::HasSeenTutorial(step));
  return true;
}

// Who has not seen it yet shall not tap it away by chance.
void NewItemPopup::ShowTapToContinueButton(bool isChecked) {
  constexpr float READING = 2, FADE = 0.2f;
  Tweens::Kill(tapToContGroup.Get());
  TapToContinueButton->SetInteractable(isChecked);
  tapToContGroup->alpha = isChecked;
  if (isChecked) return;
  Tweens::Fade(tapToContGroup, 1, FADE).SetDelay(READING).OnComplete(Do(this, [this] {
    TapToContinueButton->SetInteractable(true);
  }));
}

// The first steps are walked through by any key or tap.
void NewItemPopup::HandleSafeChoice() {
  if (board->ActiveSelf()) Quit();
  else if (tutController && tutController->isPause) tutController->ContinueTutorial();
}

void NewItemPopup::Quit() {
  if (IsClosing()) return;
  auto gone = [this] {
    GameTracking::TrackingTutorialStep(step);
    if (step != GameTracking::eTutorialStep::TapUseBomb) TutorialManager::SetSeenTutorial(step);  // its bomb has yet to be shot
    callback();
  };
  BaseMenu::Hide(identifier, {.newAnimator = animPopupInfo(), .onComplete = Do(this, gone)});
  BGPopup::Leave();
}
