#include "gameplay/interface/BoosterTutorial.h"

#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "framework/ui/CanvasManager.h"
#include "framework/ui/SelfFade.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/balls/BaseBoss.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/Gates.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/interface/IngameMenu.h"
#include "gameplay/interface/IngameMenu_BoosterButtonObj.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/GameplayConfigs.h"
#include "gameplay/session/LevelBoosters.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/RollixController.h"
#include "player/TutorialData.h"

FIELDS_OF(BoosterTutorialConfig, Type, TotalStep, LocalizeTerm, ListTutorialSteps)
FIELDS_OF(BoosterTutorial, cutoutMask, blackLayer, hand, groupText, txtBoosterInfo, btnBooster, listConfig, textContentOffset)
METHODS_OF(BoosterTutorial, OnBoosterClicked)
FIELDS_OF(SwitchGunTutorial, hand, words)

using GameTracking::eTutorialStep;
using Balls = std::vector<BallController*>;

void BoosterTutorial::Awake() { textDefaultPos = groupText->AnchoredPosition(); }

void BoosterTutorial::OnEnable() {
  open = this;
  touches = LevelStop(eStop::Tutorial);
  chains = LevelStop(eStop::Chains);
  shots = LevelStop(eStop::Shots);
  isTutorialHammer = isCutOff = false;
  tapsBeside = 0;
  Get<CanvasGroup>()->blocksTouches = true;
  Listen(LevelEvents::OnProcessBooster, &BoosterTutorial::OnProcessBooster);
  Listen(LevelEvents::OnCancelBooster, &BoosterTutorial::OnCancelBooster);
}

void BoosterTutorial::OnDisable() { Release(); }

void BoosterTutorial::Release() {
  open = nullptr;
  for (LevelStop* stop : {&touches, &chains, &shots}) *stop = {};
  lifted.PutBack();
}

// Play goes on at once, while the dark fades.
void BoosterTutorial::End() {
  auto* fade = Get<SelfFade>();
  if (fade->IsLeaving()) return;
  Release();
  Get<CanvasGroup>()->blocksTouches = false;
  fade->Leave(Do(this, [this] { SetActive(false); }));
}

// What is lifted would also lie above a popup: whatever has come over the level, the lesson is over. So it is for players who
// keep tapping elsewhere, be it because a banner lies over the button.
void BoosterTutorial::Update() {
  constexpr int PATIENCE = 4;
  if (Input::PointerDown()) tapsBeside++;
  isCutOff |= CanvasManager::IsPopupShown();
  if (Session()->IsEnd() || isCutOff || (tapsBeside >= PATIENCE && !isTutorialHammer)) End();
}

// ---- Steps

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
  if (!boosterItem || boosterItem->IsLocked()) return SetActive(false);
  blackLayer->SetActive(false);
  cutoutMask->SetActive(true);
  btnBooster->SetActive(true);
  const Object* button = boosterItem->object;
  PointAt(button->Position(), button, button->Size().x * button->Scale().x);
  StaysAt::Set(cutoutMask, button);
  const auto& terms = FindConfigByType(type).LocalizeTerm;
  if (step >= 1 && step <= int(terms.size())) txtBoosterInfo->SetTerm(terms[size_t(step) - 1]);
  StaysAt::Free(groupText);
  groupText->SetAnchoredPosition(textDefaultPos);
}

// Without a target it is a place of the level. The button lies there, so large in the world.
void BoosterTutorial::PointAt(Vec3 place, const Object* target, float size) {
  for (Object* part : {hand.Get(), btnBooster->object}) {
    if (target) StaysAt::Set(part, target);
    else StaysAt::Set(part, place);
  }
  hand->SetLocalScale({place.x > 1 ? -1.0f : 1.0f, place.y < -3 ? -1.0f : 1.0f, 1});  // it stays on the screen
  size /= object->Scale().x;
  btnBooster->object->SetSize({size, size});
}

// Above or below a place, wherever there is more room.
void BoosterTutorial::Say(const std::string& term, float height) {
  txtBoosterInfo->SetTerm(term);
  StaysAt::Set(groupText, {0, height + (height > 0 ? -textContentOffset : textContentOffset)});
}

void BoosterTutorial::OnBoosterClicked() {
  eTutorialStep step = StepOf(boosterType, currentStep);
  GameTracking::TrackingTutorialStep(step);
  if (!TutorialManager::IsLearntByUse(boosterType)) TutorialManager::SetSeenTutorial(step);
  const BoosterTutorialConfig& config = FindConfigByType(boosterType);
  currentStep++;
  tapsBeside = 0;
  if (currentStep <= config.TotalStep) return ShowBombTutorialNextStep();
  if (currentStep == 3 && boosterType == BoosterType::ColorBomb) {
    Session()->CurrentGun()->Release(btnBooster->object->Position(), true);
    LevelEvents::OnShoot();
  } else {
    shots = {};
    boosterItem->OnClick();
    if (LevelBoosters::IsHammerAimed()) return ShowHammerPointClickTutorial();
  }
  End();
}

// Where the hammer strikes only a finger can say.
void BoosterTutorial::OnBack() {
  if (isTutorialHammer) LevelBoosters::I->CancelBooster();
  else btnBooster->Click();
}

static Vec3 CenterOf(const Balls& balls) {
  float distance = 0;
  for (const BallController* ball : balls) distance += ball->distance / float(balls.size());
  return Vec2(balls[0]->PathController->CalcPositionByDistance(distance));
}

static std::vector<Balls> GroupsOfLoadedBall(const BaseGun* gun) {
  std::vector<Balls> groups;
  if (const BallController* loaded = gun->GetCurrentBall())
    for (const auto& [angle, balls] : Session()->GetMatchDict(loaded->fixedBallInfo.clearStyle, gun->object->Position(), false))
      if (balls.size() > 1) groups.push_back(balls);
  return groups;
}

// What the loaded ball would burst, or else the next one. The farthest is left alone: it may just be coming out.
void BoosterTutorial::ShowBombTutorialNextStep() {
  BaseGun* gun = Session()->CurrentGun();
  std::vector<Balls> groups = GroupsOfLoadedBall(gun);
  if (groups.empty()) {
    gun->SwapBall();
    groups = GroupsOfLoadedBall(gun);
  }
  if (groups.empty()) return End();
  std::ranges::sort(groups, std::greater(), [](const Balls& balls) { return balls[0]->distance; });
  const Balls& target = groups[std::min<size_t>(groups.size() - 1, 1)];

  cutoutMask->SetActive(false);
  blackLayer->SetActive(true);
  lifted.Lift(gun->object);
  for (const BallController* ball : target) lifted.Lift(ball->object);
  Vec3 center = CenterOf(target);
  constexpr float WHOLE_SCREEN = 100;  // who taps beside them pops them all the same
  PointAt(center, nullptr, WHOLE_SCREEN);
  gun->Aim(center);
  Say("TutorialChargeBombStep2_Name", center.y);
}

// A small group that is far on its way: shots rarely get rid of it.
void BoosterTutorial::ShowHammerPointClickTutorial() {
  std::vector<Balls> groups = Session()->GetConnectBallsList(0.1f, false, false);
  std::erase_if(groups, [](const Balls& balls) { return balls.empty(); });
  if (groups.empty()) return End();
  std::ranges::sort(groups, {}, [](const Balls& balls) { return std::pair(balls.size(), -balls[0]->distance); });
  const BallController* target = groups[std::min<size_t>(groups.size() - 1, 1)][0];
  isTutorialHammer = true;
  cutoutMask->SetActive(false);
  btnBooster->SetActive(false);
  Vec3 place = target->object->Position();
  PointAt(place, nullptr, Session()->ballSize);
  Session()->CurrentGun()->Aim(place);
  Say("TutHammer02", place.y);
}

void BoosterTutorial::EndTutorialHammer(BoosterType type) {
  if (type == BoosterType::Hammer && isTutorialHammer) End();
}
void BoosterTutorial::OnCancelBooster(BoosterType type) {
  if (type != BoosterType::Hammer || !isTutorialHammer) return;
  isCutOff = RollixController::IsCovered();
  End();
}

// ---- SwitchGunTutorial

bool SwitchGunTutorial::CanShow() const {
  GunType type = Session()->levelConfig->towerMoveType;
  return !TutorialData::I->GetIsGunSwapTutorialShown() && Session()->gunHolders.size() > 1 &&
         (type == GunType::Static || type == GunType::GoldMiner);
}

void SwitchGunTutorial::OnEnable() {
  PlaceWords();
  StartRoutine(CRWords());
  Listen(LevelEvents::OnScreenChanged, &SwitchGunTutorial::PlaceWords);
  for (Event<>* end : {&LevelEvents::OnGunPosChanged, &LevelEvents::OnPreWin, &LevelEvents::OnEndLevel})
    Listen(*end, &SwitchGunTutorial::Leave);
}

// The hand points at the free place. The words hide no gun, no boss, no mouth and none of the road, or least of it; as near to that
// place as they can.
void SwitchGunTutorial::PlaceWords() {
  constexpr float STEP = 40, EDGE = 16, BARS = 200;
  StaysAt::Set(hand, GetEmptyGunHolder());
  Vec2 half = words->Size() / 2, room = object->Size() / 2 - half - Vec2(EDGE, BARS), free = object->ToLocal(hand->Position()),
       best;
  struct Seen {
    Vec2 place;
    float half;
    int worth;
  };
  std::vector<Seen> seen;
  for (const Ref<Object>& place : Session()->gunHolders) seen.push_back({object->ToLocal(place->Position()), 110, 100});
  for (const BaseBoss* boss : FindAll<BaseBoss>()) seen.push_back({object->ToLocal(boss->object->Position()), 140, 50});
  for (const Ref<EndGate>& mouth : Session()->endGateList) seen.push_back({object->ToLocal(mouth->object->Position()), 110, 20});
  for (const PathController* path : Session()->curveControllers)
    for (float way = 0; way < path->totalLength; way += Session()->ballSize)
      seen.push_back({object->ToLocal(path->CalcPositionByDistance(way)), 45, 1});
  auto hides = [&](Vec2 at) {
    int worth = 0;
    for (const Seen& thing : seen) {
      Vec2 away = thing.place - at;
      if (std::abs(away.x) < half.x + thing.half && std::abs(away.y) < half.y + thing.half) worth += thing.worth;
    }
    return worth;
  };
  auto least = std::pair(std::numeric_limits<int>::max(), 0.0f);
  for (float y = -room.y; y <= room.y; y += STEP)
    for (float x = -room.x; x <= room.x; x += STEP)
      if (auto found = std::pair(hides({x, y}), (Vec2(x, y) - free).Length()); found < least) least = found, best = {x, y};
  words->SetPosition(object->ToWorld(best));
}

// The words come twice, as who reads slowly has also looked at the chain. After that the hand is enough, and that only now and then: it
// may lie on balls.
Routine SwitchGunTutorial::CRWords() {
  constexpr int TIMES = 2;
  constexpr float READING = 6, RESTS = 10, POINTS = 1.5f;
  for (int time = 0;; time++) {
    bool isTold = time < TIMES;
    isPointing = true;
    words->SetActive(isTold);
    co_await LevelSeconds(isTold ? READING : POINTS);
    isPointing = false;
    words->SetActive(false);
    co_await LevelSeconds(RESTS);
  }
}

// A booster that waits for an aim or a light says so at the same place. And nobody moves his gun while the last boss falls.
void SwitchGunTutorial::Update() {
  hand->SetActive(isPointing && !LevelStop::Any(eStop::Boosters) && !LevelStop::Any(eStop::Play));
}

Object* SwitchGunTutorial::GetEmptyGunHolder() const {
  for (const Ref<Object>& holder : Session()->gunHolders)
    if (holder.Get() != Session()->BaseGun->holder.Get()) return holder;
  return Session()->gunHolders.back();
}

// He has moved it, or played to the level's end without. Who is called away before reads it again.
void SwitchGunTutorial::Leave() {
  TutorialData::I->SetIsGunSwapTutorialShown(true);
  GamePoolManager::OtherPool()->Despawn(object);
}
