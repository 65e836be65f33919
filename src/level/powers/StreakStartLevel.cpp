// StreakStartLevel.cpp: powers fly into the chains at a level's start.
#include "level/powers/StreakStartLevel.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "level/balls/BallStyle.h"
#include "level/chain/PathController.h"
#include "level/effects/CoreGameSound.h"
#include "level/effects/FlyingIcons.h"
#include "level/powers/PowerLesson.h"
#include "level/powers/SpawnEnergyBooster.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"

// Flies icons to the places of the powers that a level begins with, and puts the real power ball
// into the chain when its icon lands. StartAnimStreak clears an earlier show and starts a routine:
// first come the icons from outside, then those of the chest, then a lesson if one is due. Load
// works out where icons end, MoveToTarget builds a tween sequence for each, and Land finishes it.
// The routine learns of their progress through animCount. The list of flights lets OnEnd stop
// icons under way and return them to their pools.
FIELDS_OF(StreakStartLevel, Optional(root), Optional(ballPrefab), Optional(listImageGroups), Optional(powerFlyParent),
          Optional(tutorial), Optional(TrailBoosterFx), Optional(BoosterInFx), startScale, finalScale, moveInterval,
          delayAfterChestIn, powerMoveUpDst, powerFlyDuration, powerPreplayFlyDuration, powerScaleDownDelay, powerFlyEase,
          powerFlyPathType, scaleIn, scaleOut, scaleInEase, scaleOutEase, scaleInOutDuration)
METHODS_OF(StreakStartLevel, OnChestFlyIn, OnChestFlyOut, OnChestFlyOpen)

namespace {
constexpr const char* ANIM_FLYIN_START = "StreakStartLevel_FlyIn_Start";
constexpr const char* ANIM_FLYIN_OPEN = "StreakStartLevel_FlyIn_Open";
constexpr const char* ANIM_FLYOUT = "StreakStartLevel_FlyOut";

// A random place beside the screen or below it.
Vec3 PlaceOutsideOfView() {
  constexpr Vec2 MIDDLE_OF_SCREEN = {0.5f, 0.5f};  // as a part of its width and height
  constexpr float FROM_MIDDLE = 0.75f;
  // 90 is the right side, 180 the bottom and 270 the left. At 0.75 from the middle even a diagonal
  // ends outside: at 135 degrees, x is 0.5 + 0.75 * 0.71, about 1.03, where the screen ends at 1.
  const float clockwiseFromTop = float(Random::Game().Range(90, 270));
  return RollixController::MainCamera->ViewportToWorld(MIDDLE_OF_SCREEN + Direction(90 - clockwiseFromTop) * FROM_MIDDLE);
}
}  // namespace

void StreakStartLevel::OnEnable() {
  animCount = 0;
  animator = Get<Animator>();
  Listen(LevelEvents::OnLevelLoaded, &StreakStartLevel::OnLevelLoaded);
  for (Event<>* end : {&LevelEvents::OnLose, &LevelEvents::OnExit, &LevelEvents::OnWin, &LevelEvents::OnClearLevel})
    Listen(*end, &StreakStartLevel::OnEnd);
}

void StreakStartLevel::OnDisable() { OnEnd(); }

void StreakStartLevel::Hide() {
  if (root) root->SetActive(false);
}

// Ends the show at once. Powers that haven't arrived yet cost the player nothing.
void StreakStartLevel::OnEnd() {
  // The routine and the sequences stop before their icons go back. A callback that still ran would
  // move or land an icon that is already in the pool.
  StopAllRoutines();
  for (Flight& flight : flights) {
    flight.sequence.Kill();
    GiveBack(flight);
  }
  flights.clear();
  // The callbacks that would have counted these icons down are gone, so the count has to be reset
  // here.
  animCount = 0;
  IsStreakShowing = false;
  if (tutorial) tutorial->SetActive(false);
  Hide();
}

// ---- The show

void StreakStartLevel::StartAnimStreak(std::vector<ConvertedPowerBall> newPowers) {
  // This also clears IsStreakShowing, which was set when the level was loaded. So an empty list
  // ends the waiting instead of leaving the level stuck.
  OnEnd();
  powers = std::move(newPowers);
  if (powers.empty()) return;
  IsStreakShowing = true;
  StartRoutine(CRStartAnimStreak());
}

bool StreakStartLevel::Has(PowerRewardType rewardType) const {
  return std::ranges::find(powers, rewardType, &ConvertedPowerBall::rewardType) != powers.end();
}

Routine StreakStartLevel::CRStartAnimStreak() {
  constexpr float SECONDS_TO_LOOK = 0.5f;  // at the powers that have arrived
  // Held in a local variable, so that the chains stand still through all the waits below until it
  // is cleared.
  LevelStop chains(eStop::Chains);
  OnShow();
  Load(PowerRewardType::Preplay);
  // Load has counted its icons by the time it returns. Zero means that none set out, and then
  // there is nothing to wait for or look at.
  if (animCount > 0) {
    co_await Until([this] { return animCount < 1; });
    co_await Seconds(SECONDS_TO_LOOK);
  }
  if (Has(PowerRewardType::Streak) && root && animator) co_await CROpenChest();

  const Ref<BallController> power = PowerLesson::FindNewPower();
  const bool canExplainNow = power && PowerLesson::IsInReach(power);
  const bool mustExplainLater = power && !canExplainNow;
  if (canExplainNow) co_await PowerLesson::Show(tutorial, power);
  else if (!Session()->isTutorialRunning()) co_await Seconds(0.1f);
  IsStreakShowing = false;
  // The chains have to move again before the late lesson: a power that is out of reach now would
  // otherwise stay there.
  chains = {};
  if (mustExplainLater) co_await PowerLesson::ShowWhenInReach(tutorial);
}

Routine StreakStartLevel::CROpenChest() {
  root->SetActive(true);
  animator->Play(ANIM_FLYIN_START, true);
  // The flights are timed from this moment, and PulseInChest adds the length of the opening clip
  // and delayAfterChestIn itself. The wait below is the same sum, so the two must change together.
  Load(PowerRewardType::Streak);
  animator->Play(ANIM_FLYIN_OPEN, true);
  co_await Seconds(animator->LengthOf(ANIM_FLYIN_OPEN) + delayAfterChestIn);
  // The icons leave one by one after that sum. With the default times the third one needs 3 * 0.05
  // + 2 * 0.15 = 0.45 seconds more. The chest closes once the last has left, even if some are
  // still in the air.
  co_await Until([this] { return animCount < 1; });
  animator->Play(ANIM_FLYOUT, true);
  co_await Seconds(animator->LengthOf(ANIM_FLYOUT));
  Hide();
}

void StreakStartLevel::OnChestFlyIn() { CoreGameSoundExt::PlaySoundOne("StreakFlyIn"); }
void StreakStartLevel::OnChestFlyOut() { CoreGameSoundExt::PlaySoundOne("StreakFlyOut"); }
void StreakStartLevel::OnChestFlyOpen() { CoreGameSoundExt::PlaySoundOne("StreakOpen"); }

// Sends all powers of this kind on their way.
void StreakStartLevel::Load(PowerRewardType rewardType) {
  std::vector<ConvertedPowerBall> coming;
  std::ranges::copy_if(powers, std::back_inserter(coming),
                       [rewardType](const auto& power) { return power.rewardType == rewardType; });
  std::vector<PathController*> paths;
  for (const ConvertedPowerBall& power : coming) {
    PathController* path = power.ballController->PathController;
    if (std::ranges::count(paths, path) == 0) paths.push_back(path);
  }
  // From the back of the chain to its front, as ballOffset needs it. With balls of size 1 and
  // powers at distances 4 and 9, the icons end at 4 + 1 = 5 and 9 + 2 = 11, because the first
  // power pushes the second one's place on.
  std::ranges::stable_sort(coming, {}, [](const ConvertedPowerBall& power) { return power.ballController->distance; });
  const bool isFromChest = rewardType == PowerRewardType::Streak;
  int slot = 0;  // in the chest
  for (const PathController* path : paths) {
    int ballOffset = 1;  // Each power ball will push those in front of it on by one ball.
    for (const ConvertedPowerBall& power : coming) {
      if (power.ballController->PathController.Get() != path) continue;
      // The slot number runs on over all chains, since they share one chest. It is raised right
      // after this, so GetImage counts from 0 but MoveToTarget from 1.
      Object* parent = isFromChest ? GetImage(coming.size(), size_t(slot)) : powerFlyParent.Get();
      slot++;
      if (!parent || !ballPrefab) continue;
      const float end = power.ballController->distance + Session()->ballSize * float(ballOffset);
      MoveToTarget(power, SpawnIcon(power, parent), slot, path->CalcPositionByDistance(end));
      ballOffset++;
    }
  }
}

// The slot for one of `count` icons, in the first group that has enough slots.
Object* StreakStartLevel::GetImage(size_t count, size_t index) const {
  // With groups of 3 and 6 slots, 4 powers use the group of 6. For 8 powers no group is big
  // enough: the last one serves, and the icons that are too many share its last slot. The groups
  // must be listed from small to large.
  if (listImageGroups.empty()) return nullptr;
  auto hasEnoughSlots = [count](const Ref<Object>& group) { return size_t(group->ChildCount()) >= count; };
  const auto found = std::ranges::find_if(listImageGroups, hasEnoughSlots);
  const Object* group = found != listImageGroups.end() ? *found : listImageGroups.back();
  return group->Child(std::min(int(index), group->ChildCount() - 1));
}

PowerFlyItem* StreakStartLevel::SpawnIcon(const ConvertedPowerBall& power, Object* parent) const {
  PowerFlyItem* icon = GamePoolManager::OtherPool()->Spawn(ballPrefab, parent);
  const BoosterConfigItem* config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(power.boosterType);
  if (config) icon->Load(config->UiIcon);
  // This puts the icon in the middle of its slot. One from outside has no slot, so the next line
  // overrides its place.
  icon->object->SetLocalPosition({});
  if (power.rewardType == PowerRewardType::Preplay) icon->object->SetPosition(PlaceOutsideOfView());
  icon->object->SetLocalScale(startScale);
  return icon;
}

// `slot`: the icon is the first one of the chest, the second, and so on.
void StreakStartLevel::MoveToTarget(const ConvertedPowerBall& power, PowerFlyItem* icon, int slot, Vec2 end) {
  const bool isFromChest = power.rewardType == PowerRewardType::Streak;
  // Counted at once and not when the flight begins, so that the routine can't take a waiting icon
  // for one that is done.
  animCount++;
  Object* item = icon->object;
  Sequence flight = Tweens::Sequence();
  const float start = isFromChest ? PulseInChest(flight, item, slot) : 0;
  const float seconds = isFromChest ? powerFlyDuration : powerPreplayFlyDuration;
  Object* trail = TrailBoosterFx ? GamePoolManager::FxPool()->Spawn(TrailBoosterFx.Get(), item) : nullptr;
  if (trail) trail->SetActive(false);

  flight.InsertCall(start, Do(this, [=, this] {
    FlyInArc(icon, trail, end, seconds);
    // An icon from the chest counts until it leaves, because the chest waits for nothing more.
    if (isFromChest) animCount--;
  }));
  // What is left of the flight after the delay: 0.8 seconds with a delay of 0.5 leave 0.3. The
  // lower limit keeps the duration positive if the delay is as long as the flight.
  const float secondsOfShrinking = std::max(seconds - powerScaleDownDelay, 0.01f);
  flight.Insert(start + powerScaleDownDelay, Tweens::Scale(item, finalScale, secondsOfShrinking));
  flight.InsertCall(start + seconds, Do(this, [=, this] {
    Land(icon, end);
    // An icon from outside counts until Land is through, so its power has been put into the chain
    // before the chest opens.
    if (!isFromChest) animCount--;
  }));
  flights.push_back({power, icon, trail, flight});
}

// The icon pulses twice before it leaves the chest. Returns when it leaves: so many seconds after the sequence has begun.
float StreakStartLevel::PulseInChest(Sequence& flight, Object* icon, int slot) const {
  // A pulse goes to its scale and back, which are the two loops of the tweens below. The second
  // pulse reaches into the flight by this time, so powerScaleDownDelay should not be shorter, or
  // two tweens would scale the icon at once.
  const float secondsOfPulse = 2 * scaleInOutDuration;
  const float firstPulse = moveInterval * float(slot) + animator->LengthOf(ANIM_FLYIN_OPEN) + delayAfterChestIn;
  const float secondPulse = firstPulse + secondsOfPulse;
  flight.Insert(firstPulse,
                Tweens::Scale(icon, scaleIn * startScale, scaleInOutDuration).SetEase(scaleInEase).SetLoops(2, eLoopType::Yoyo));
  flight.Insert(secondPulse,
                Tweens::Scale(icon, scaleOut * startScale, scaleInOutDuration).SetEase(scaleOutEase).SetLoops(2, eLoopType::Yoyo));
  return secondPulse;  // During its second pulse the icon flies already.
}

void StreakStartLevel::FlyInArc(PowerFlyItem* icon, Object* trail, Vec2 end, float seconds) {
  constexpr int RESOLUTION = 10;
  Object* item = icon->object;
  // Out of its slot, the icon no longer moves or disappears with the chest.
  item->SetParent(powerFlyParent);
  if (trail) trail->SetActive(true);
  icon->StartItemFly(seconds);
  CoreGameSoundExt::PlaySoundOne("StreakPowerFly");
  const Vec2 begin = item->Position();
  // The arc peaks halfway across and above both ends: from a height of -2 to one of 1, with a rise
  // of 1.2, the top is at 2.2.
  const Vec2 top = {(begin.x + end.x) / 2, std::max(begin.y, end.y) + powerMoveUpDst};
  Tweens::Path(item, {top, end}, seconds, RESOLUTION, powerFlyPathType).SetEase(powerFlyEase);
}

void StreakStartLevel::Land(PowerFlyItem* icon, Vec2 place) {
  const auto found = std::ranges::find(flights, icon, [](const Flight& flight) { return flight.icon.Get(); });
  // A copy, because erasing ends the life of the entry. Once it is off the list, OnEnd can't give
  // the same icon back a second time.
  const Flight flight = *found;
  flights.erase(found);
  if (BoosterInFx) GamePoolManager::SpawnFx(BoosterInFx, place);
  const ConvertedPowerBall& power = flight.power;
  const BallStyle style = BoosterTypeExtension::ToBallStyle(power.boosterType);
  const BallController* powerBall = SpawnEnergyBooster::I->SpawnBall(power.ballController, style);
  // If the ball behind has left its chain during the flight, there is no power ball and the stock
  // keeps its power.
  if (powerBall && power.isFromStock) GameData::I->MinusBooster(power.boosterType, 1, "");
  GiveBack(flight);
  CoreGameSoundExt::PlaySoundOne("StreakPowerHit");
}

void StreakStartLevel::GiveBack(const Flight& flight) {
  if (!GamePoolManager::IsInstanceValid()) return;
  if (flight.trail) flight.trail->SetActive(true);  // Pools take back only what is switched on.
  // The trail hangs on the icon, so it goes back first. Otherwise it would go into the icon's pool
  // along with it.
  GamePoolManager::FxPool()->Despawn(flight.trail);
  if (flight.icon) GamePoolManager::OtherPool()->Despawn(flight.icon->object);
}
