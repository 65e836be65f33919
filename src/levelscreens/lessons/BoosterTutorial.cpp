// BoosterTutorial.cpp: the course of the lesson, and what its hand, its light and its bubble point at.
#include "levelscreens/lessons/BoosterTutorial.h"

#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/menus/CanvasManager.h"
#include "framework/menus/SelfFade.h"
#include "framework/ui/StaysAt.h"
#include "level/boosters/LevelBoosters.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "levelscreens/hud/IngameMenu.h"
#include "levelscreens/hud/IngameMenu_BoosterButtonObj.h"
#include "levelscreens/lessons/LessonTargets.h"

FIELDS_OF(BoosterTutorialConfig, Type, TotalStep, LocalizeTerm, ListTutorialSteps)
FIELDS_OF(BoosterTutorial, cutoutMask, blackLayer, hand, groupText, txtBoosterInfo, btnBooster, listConfig, textContentOffset)
METHODS_OF(BoosterTutorial, OnBoosterClicked)

using GameTracking::eTutorialStep;

// ---- Begin and end

void BoosterTutorial::Awake() { textDefaultPos = groupText->AnchoredPosition(); }

void BoosterTutorial::OnEnable() {
  open = this;
  touches = LevelStop(eStop::Tutorial);
  chains = LevelStop(eStop::Chains);
  shots = LevelStop(eStop::Shots);
  isHammerAimed = false;
  isCutOff = false;
  tapsElsewhere = 0;
  Get<CanvasGroup>()->blocksTouches = true;
  Listen(LevelEvents::OnProcessBooster, &BoosterTutorial::OnProcessBooster);
  Listen(LevelEvents::OnCancelBooster, &BoosterTutorial::OnCancelBooster);
}

void BoosterTutorial::OnDisable() { LetLevelGoOn(); }

void BoosterTutorial::Update() {
  constexpr int MOST_TAPS_ELSEWHERE = 4;
  if (Input::PointerDown()) tapsElsewhere++;  // A tap on the right place sets it back to 0.
  // Gun and balls that were lifted out of the dark would also lie in front of a popup, so any popup ends the lesson.
  if (CanvasManager::IsPopupShown()) isCutOff = true;
  // The player wants to go on, or can't tap the button because an ad banner lies over it.
  const bool isIgnored = tapsElsewhere >= MOST_TAPS_ELSEWHERE && !isHammerAimed;
  if (Session()->IsEnd() || isCutOff || isIgnored) End();
}

void BoosterTutorial::End() {
  auto* fade = Get<SelfFade>();
  if (fade->IsLeaving()) return;
  LetLevelGoOn();  // at once, while the dark still fades out
  Get<CanvasGroup>()->blocksTouches = false;
  fade->Leave(Do(this, [this] { SetActive(false); }));
}

void BoosterTutorial::LetLevelGoOn() {
  if (open.Get() == this) open = nullptr;  // While this lesson fades out, another one may have opened.
  touches = {};
  chains = {};
  shots = {};
  lifted.PutBack();
}

// ---- The first thing to tap: the booster's button

const BoosterTutorialConfig& BoosterTutorial::FindConfigByType(BoosterType type) const {
  static const BoosterTutorialConfig none;
  auto config = std::ranges::find(listConfig, type, &BoosterTutorialConfig::Type);
  return config == listConfig.end() ? none : *config;
}

eTutorialStep BoosterTutorial::StepOf(BoosterType type, int step) const {
  const auto& steps = FindConfigByType(type).ListTutorialSteps;
  return step >= 1 && step <= int(steps.size()) ? steps[size_t(step) - 1] : eTutorialStep::None;
}

void BoosterTutorial::SetData(BoosterType type, int step) {
  lifted.PutBack();
  boosterType = type;
  currentStep = step;
  boosterItem = IngameMenu::I->BoosterItem(type);
  if (!boosterItem || boosterItem->IsLocked()) {
    SetActive(false);
    return;
  }
  blackLayer->SetActive(false);
  cutoutMask->SetActive(true);
  btnBooster->SetActive(true);
  PointAtButton(boosterItem->object);
  StaysAt::Set(cutoutMask, boosterItem->object);
  const std::vector<std::string>& terms = FindConfigByType(type).LocalizeTerm;
  if (step >= 1 && step <= int(terms.size())) txtBoosterInfo->SetTerm(terms[size_t(step) - 1]);
  StaysAt::Free(groupText);
  groupText->SetAnchoredPosition(textDefaultPos);
}

// ---- The player taps

BoosterTutorial::eTap BoosterTutorial::NextTap() const {
  const int lastStep = FindConfigByType(boosterType).TotalStep;
  const bool isFilledByMatches = boosterType == BoosterType::ColorBomb;
  if (currentStep < lastStep) return isFilledByMatches ? eTap::ShowMatch : eTap::ExplainMore;
  const bool isMatchShown = isFilledByMatches && currentStep == lastStep;
  return isMatchShown ? eTap::ShootAtMatch : eTap::UseBooster;
}

void BoosterTutorial::OnBoosterClicked() {
  const eTutorialStep done = StepOf(boosterType, currentStep);
  GameTracking::TrackingTutorialStep(done);
  if (!BoosterLessons::IsLearntByUse(boosterType)) TutorialManager::SetSeenTutorial(done);
  const eTap tap = NextTap();
  currentStep++;
  tapsElsewhere = 0;
  switch (tap) {
    case eTap::ShowMatch: ShowMatchForGun(); break;
    case eTap::ExplainMore: SetData(boosterType, currentStep); break;
    case eTap::ShootAtMatch: ShootAtMatch(); break;
    case eTap::UseBooster: UseBooster(); break;
  }
}

void BoosterTutorial::ShootAtMatch() {
  Session()->CurrentGun()->Release(btnBooster->object->Position(), /*force*/ true);
  LevelEvents::OnShoot();
  End();
}

void BoosterTutorial::UseBooster() {
  shots = {};  // LevelBoosters accepts a booster only while the player may shoot.
  boosterItem->OnClick();
  if (LevelBoosters::IsHammerAimed()) ShowBallForHammer();
  else End();
}

void BoosterTutorial::OnBack() {
  // The key can't say where the hammer should strike, so it puts the hammer away.
  if (isHammerAimed) LevelBoosters::I->CancelBooster();
  else btnBooster->Click();
}

// ---- Hand and bubble

void BoosterTutorial::PointAtButton(const Object* button) {
  Vec3 place = button->Position();
  StaysAt::Set(hand, button);
  StaysAt::Set(btnBooster->object, button);
  FitPointer(place, button->Size().x * button->Scale().x);
}

// `tapSize` is the width of the place that takes the tap, in units of the level.
void BoosterTutorial::FitPointer(Vec3 place, float tapSize) {
  // Near the right and the lower edge the hand is mirrored, so that all of it is on the screen.
  constexpr float RIGHT = 1, BELOW = -3;
  hand->SetLocalScale({place.x > RIGHT ? -1.0f : 1.0f, place.y < BELOW ? -1.0f : 1.0f, 1});
  float size = tapSize / object->Scale().x;
  btnBooster->object->SetSize({size, size});
}

// Hand and gun point there, and a bubble explains why. It stands above or below, wherever there is more room.
void BoosterTutorial::ExplainBalls(Vec3 place, float tapSize, const std::string& term) {
  StaysAt::Set(hand, place);
  StaysAt::Set(btnBooster->object, place);
  FitPointer(place, tapSize);
  Session()->CurrentGun()->Aim(place);
  txtBoosterInfo->SetTerm(term);
  const bool isInUpperHalf = place.y > 0;
  StaysAt::Set(groupText, {0, place.y + (isInUpperHalf ? -textContentOffset : textContentOffset)});
}

// ---- The bomb: matches fill it, so the player makes one

void BoosterTutorial::ShowMatchForGun() {
  constexpr float WHOLE_SCREEN = 100;  // A tap beside the balls shoots at them, too.
  BaseGun* gun = Session()->CurrentGun();
  const LessonTargets::Balls match = LessonTargets::ChooseMatch(gun);
  if (match.empty()) return End();
  cutoutMask->SetActive(false);
  blackLayer->SetActive(true);
  lifted.Lift(gun->object);
  for (const BallController* ball : match) lifted.Lift(ball->object);
  ExplainBalls(LessonTargets::CenterOf(match), WHOLE_SCREEN, "TutorialChargeBombStep2_Name");
}

// ---- The hammer: the player chooses a ball for it

void BoosterTutorial::ShowBallForHammer() {
  const LessonTargets::Balls target = LessonTargets::ChooseForHammer();
  if (target.empty()) return End();
  isHammerAimed = true;
  cutoutMask->SetActive(false);
  btnBooster->SetActive(false);  // LevelBoosters takes the tap itself.
  ExplainBalls(target[0]->object->Position(), Session()->ballSize, "TutHammer02");
}

void BoosterTutorial::OnProcessBooster(BoosterType type, bool) {
  if (type == BoosterType::Hammer && isHammerAimed) End();
}

void BoosterTutorial::OnCancelBooster(BoosterType type) {
  if (type != BoosterType::Hammer || !isHammerAimed) return;
  // If a popup has cancelled the hammer, the lesson comes again. If the player has, it doesn't.
  isCutOff = RollixController::IsCovered();
  End();
}
