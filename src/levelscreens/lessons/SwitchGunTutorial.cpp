// SwitchGunTutorial.cpp: where the hint stands, and when it is seen.
#include "levelscreens/lessons/SwitchGunTutorial.h"

#include "engine/scene/Scene.h"
#include "framework/ui/StaysAt.h"
#include "level/bosses/BaseBoss.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/map/Gates.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "player/levels/TutorialData.h"

FIELDS_OF(SwitchGunTutorial, hand, words)

bool SwitchGunTutorial::CanShow() const {
  GunType type = Session()->levelConfig->towerMoveType;
  bool canGunMove = Session()->gunHolders.size() > 1 && (type == GunType::Static || type == GunType::GoldMiner);
  return canGunMove && !TutorialData::I->GetIsGunSwapTutorialShown();
}

void SwitchGunTutorial::OnEnable() {
  PlaceHint();
  StartRoutine(CRShowNowAndThen());
  Listen(LevelEvents::OnScreenChanged, &SwitchGunTutorial::PlaceHint);
  Listen(LevelEvents::OnGunPosChanged, &SwitchGunTutorial::Leave);
  Listen(LevelEvents::OnPreWin, &SwitchGunTutorial::Leave);
}

// ---- Where

Object* SwitchGunTutorial::GetEmptyGunHolder() const {
  for (const Ref<Object>& holder : Session()->gunHolders)
    if (holder.Get() != Session()->BaseGun->holder.Get()) return holder;
  return Session()->gunHolders.back();
}

std::vector<SwitchGunTutorial::Thing> SwitchGunTutorial::ThingsToSee() const {
  const RollixController* session = Session();
  std::vector<Thing> things;
  auto add = [&](Vec3 place, float halfSize, int worth) { things.push_back({object->ToLocal(place), halfSize, worth}); };
  for (const Ref<Object>& gunPlace : session->gunHolders) add(gunPlace->Position(), 110, 100);
  for (const BaseBoss* boss : FindAll<BaseBoss>()) add(boss->object->Position(), 140, 50);
  for (const Ref<EndGate>& hole : session->endGateList) add(hole->object->Position(), 110, 20);
  for (const PathController* path : session->curveControllers)
    for (float distance = 0; distance < path->totalLength; distance += session->ballSize)
      add(path->CalcPositionByDistance(distance), 45, 1);
  return things;
}

int SwitchGunTutorial::WorthOfHidden(const std::vector<Thing>& things, Vec2 place) const {
  const Vec2 halfWords = words->Size() / 2;
  int worth = 0;
  for (const Thing& thing : things) {
    const Vec2 away = thing.place - place;
    const bool isHidden = std::abs(away.x) < halfWords.x + thing.halfSize && std::abs(away.y) < halfWords.y + thing.halfSize;
    if (isHidden) worth += thing.worth;
  }
  return worth;
}

// Where the words hide least of the level, and there as near to the hand as they can be.
Vec2 SwitchGunTutorial::PlaceForWords() const {
  constexpr float STEP = 40;               // between the places that are tried
  constexpr float SIDES = 16, BARS = 200;  // left free at the sides of the screen, and above and below
  const Vec2 handPlace = object->ToLocal(hand->Position());
  const Vec2 farthest = object->Size() / 2 - words->Size() / 2 - Vec2(SIDES, BARS);
  const std::vector<Thing> things = ThingsToSee();
  Vec2 best;
  std::pair<int, float> leastCost = {std::numeric_limits<int>::max(), 0};  // what is hidden counts before the distance
  for (float y = -farthest.y; y <= farthest.y; y += STEP) {
    for (float x = -farthest.x; x <= farthest.x; x += STEP) {
      const Vec2 place = {x, y};
      const std::pair cost = {WorthOfHidden(things, place), (place - handPlace).Length()};
      if (cost >= leastCost) continue;
      best = place;
      leastCost = cost;
    }
  }
  return best;
}

// The hand points at the free place of the gun.
void SwitchGunTutorial::PlaceHint() {
  StaysAt::Set(hand, GetEmptyGunHolder());
  words->SetPosition(object->ToWorld(PlaceForWords()));
}

// ---- When

Routine SwitchGunTutorial::CRShowNowAndThen() {
  constexpr int TIMES_WITH_WORDS = 2;  // A slow reader looks at the chain meanwhile, and reads on the second time.
  constexpr float SECONDS_WITH_WORDS = 6, SECONDS_ALONE = 1.5f, SECONDS_BETWEEN = 10;
  for (int time = 0; true; time++) {
    const bool isWithWords = time < TIMES_WITH_WORDS;
    isPointing = true;
    isExplaining = isWithWords;
    co_await LevelSeconds(isWithWords ? SECONDS_WITH_WORDS : SECONDS_ALONE);
    isPointing = isExplaining = false;
    co_await LevelSeconds(SECONDS_BETWEEN);  // The hand may lie on balls, so it must not stay.
  }
}

void SwitchGunTutorial::Update() {
  // A booster that waits for a touch has a hint of its own at this place. And while the whole level is stopped, as when the
  // last boss falls, nobody can move the gun.
  const bool isDisturbing = LevelStop::Any(eStop::Boosters) || LevelStop::Any(eStop::Play);
  const bool isLost = Session()->IsLose();  // The level may go on, and the hint with it.
  hand->SetActive(isPointing && !isDisturbing && !isLost);
  words->SetActive(isExplaining && !isLost);
}

// The player has moved the gun, or has won without that. After a loss the hint comes again.
void SwitchGunTutorial::Leave() {
  TutorialData::I->SetIsGunSwapTutorialShown(true);
  GamePoolManager::OtherPool()->Despawn(object);
}
