// StreakStartLevel.cpp: powers fly into the chains at a level's start, and a lesson explains a new one.
#include "gameplay/balls/StreakStartLevel.h"

#include "config/BoosterConfig.h"
#include "config/GameConfig.h"
#include "engine/animation/Animator.h"
#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Label.h"
#include "framework/ui/StaysAt.h"
#include "gameplay/balls/BallStyle.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/balls/CoreInputController.h"
#include "gameplay/balls/FlyingIcons.h"
#include "gameplay/balls/SpawnEnergyBooster.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/CoreGame.h"
#include "gameplay/session/LevelEvents.h"
#include "gameplay/session/LevelInput.h"
#include "gameplay/session/RollixController.h"
#include "player/GameData.h"
#include "player/PuzzleData.h"
#include "startup/GameManager.h"

// Turns the added powers into flying icons, lands each one as a real ball in a chain, and then
// explains a new power if there is one. Callers fill two lists through AddChangePowerBall and call
// StartAnimStreak; its routine sends the powers from outside first, waits until they have landed,
// and then opens the chest for the others. Each icon comes from a pool and has its own tween
// sequence, whose last call swaps the icon for the ball. The routine and the flights meet in
// animCount: the flights count it down, and the routine waits for zero. OnEnd cuts a show short,
// so what a new show shares with the last one is reset there.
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
  // Must be more than 0.71: on a diagonal, 0.75 becomes 0.53 to each side, just past the 0.5 at
  // which the screen ends.
  constexpr float FROM_MIDDLE = 0.75f;
  // 90 is to the right, 180 below and 270 to the left. 180 gives the viewport point (0.5, -0.25).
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

// OnEnd leaves these lists alone, because StartAnimStreak calls it after the powers have been
// added. So they must be cleared here before the powers of another show are added.
void StreakStartLevel::ClearDict() {
  listPreplayPowerBalls.clear();
  listStreakPowerBalls.clear();
}

void StreakStartLevel::AddChangePowerBall(const ConvertedPowerBall& power, PowerRewardType rewardType) {
  if (rewardType == PowerRewardType::Streak) listStreakPowerBalls.push_back(power);
  else listPreplayPowerBalls.push_back(power);
}

void StreakStartLevel::Hide() {
  if (root) root->SetActive(false);
}

// Ends the show at once. Powers that haven't arrived yet cost the player nothing.
void StreakStartLevel::OnEnd() {
  StopAllRoutines();
  // The sequences die before their icons go back to the pool. Otherwise a later call would land an
  // icon that is no longer part of this show.
  for (Sequence& sequence : sequences) sequence.Kill();
  sequences.clear();
  for (const Ref<PowerFlyItem>& icon : powerImages)
    if (icon && GamePoolManager::IsInstanceValid()) GamePoolManager::OtherPool()->Despawn(icon->object);
  powerImages.clear();
  // Killed flights can't count down any more. With a count left over, the next show would wait for
  // icons that never arrive.
  animCount = 0;
  IsStreakShowing = false;
  if (tutorial) tutorial->SetActive(false);
  Hide();
}

// ---- The show

void StreakStartLevel::StartAnimStreak() {
  // Clears away a show that still runs. It also sets IsStreakShowing to false, so the flag can be
  // raised only after it.
  OnEnd();
  IsStreakShowing = true;
  StartRoutine(CRStartAnimStreak());
}

Routine StreakStartLevel::CRStartAnimStreak() {
  // Holds the chains until it is emptied below. The flights rely on this, since each computes its
  // end point before it sets out.
  LevelStop chains(eStop::Chains);
  OnShow();
  Load(PowerRewardType::Preplay);
  if (animCount > 0) {
    // Powers from outside count as done when they land, so the chest opens on chains that already
    // contain them.
    co_await Until([this] { return animCount < 1; });
    co_await Seconds(0.5f);
  }
  if (!listStreakPowerBalls.empty() && root && animator) co_await CROpenChest();

  // Searches the balls of the level, so it can find a power only once its icon has landed.
  const Ref<BallController> power = PowerToExplain();
  const bool canExplainNow = power && IsInReach(power);
  const bool mustExplainLater = power && !canExplainNow;
  if (canExplainNow) co_await ShowTutorial(power);
  else if (!Session()->isTutorialRunning()) co_await Seconds(0.1f);
  IsStreakShowing = false;
  // The chains must move again before the wait for a better moment: while they stand still, a ball
  // in the way would stay there.
  chains = {};
  if (mustExplainLater) co_await CRExplainLater();
}

// The opening clip and the sequences made by Load start together, with no wait between them.
// PulseInChest relies on that: it adds the length of this clip and delayAfterChestIn to its own
// times.
Routine StreakStartLevel::CROpenChest() {
  root->SetActive(true);
  animator->Play(ANIM_FLYIN_START, true);
  Load(PowerRewardType::Streak);
  animator->Play(ANIM_FLYIN_OPEN, true);
  co_await Seconds(animator->LengthOf(ANIM_FLYIN_OPEN) + delayAfterChestIn);
  // Chest icons count as done when they leave their slots, not when they land. So the chest can
  // fly out while the last ones are still in the air.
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
  const bool isFromChest = rewardType == PowerRewardType::Streak;
  std::vector<ConvertedPowerBall>& powers = isFromChest ? listStreakPowerBalls : listPreplayPowerBalls;
  std::vector<PathController*> paths;
  for (const ConvertedPowerBall& power : powers) {
    PathController* path = power.ballController->PathController;
    if (std::ranges::count(paths, path) == 0) paths.push_back(path);
  }
  // From back to front, because a new ball pushes on only those in front of it. The offsets below
  // are right only in this order.
  std::ranges::stable_sort(powers, {}, [](const ConvertedPowerBall& power) { return power.ballController->distance; });
  size_t slot = 0;
  for (const PathController* path : paths) {
    // With balls of size 0.5 and powers for the balls at 5 and 8 on one path, the icons aim at 5 +
    // 0.5 = 5.5 and 8 + 2 * 0.5 = 9. The second gets two steps because the first power has moved
    // its ball on to 8.5.
    int ballOffset = 1;  // Each power ball will push those in front of it on by one ball.
    for (const ConvertedPowerBall& power : powers) {
      if (power.ballController->PathController.Get() != path) continue;
      Object* parent = powerFlyParent;
      if (isFromChest) {
        parent = GetImage(powers.size(), slot);
        slot++;
      }
      // A power without a parent or template is left out. It pushes no balls, so it doesn't raise
      // the offset either.
      if (!parent || !ballPrefab) continue;
      TryConvertBallToPower(power, parent, ballOffset, rewardType);
      ballOffset++;
    }
  }
}

// The slot for one of `count` icons, in the first group that has enough slots.
Object* StreakStartLevel::GetImage(size_t count, size_t index) const {
  // The groups should be listed from small to large, since the first that fits is taken. With
  // groups of 3 and 6, four powers use the second. Eight also get the second, and the last three
  // share its slot 5.
  if (listImageGroups.empty()) return nullptr;
  auto hasEnoughSlots = [count](const Ref<Object>& group) { return size_t(group->ChildCount()) >= count; };
  const auto found = std::ranges::find_if(listImageGroups, hasEnoughSlots);
  const Object* group = found != listImageGroups.end() ? *found : listImageGroups.back();
  return group->Child(std::min(int(index), group->ChildCount() - 1));
}

void StreakStartLevel::TryConvertBallToPower(const ConvertedPowerBall& power, Object* parent, int ballOffset,
                                             PowerRewardType rewardType) {
  PowerFlyItem* icon = GamePoolManager::OtherPool()->Spawn(ballPrefab, parent);
  const BoosterConfigItem* config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(power.boosterType);
  if (config) icon->Load(config->UiIcon);
  icon->object->SetLocalPosition({});
  // Comes after the local position, which it replaces: only chest icons start in the middle of
  // their parent.
  if (rewardType == PowerRewardType::Preplay) icon->object->SetPosition(PlaceOutsideOfView());
  icon->object->SetLocalScale(startScale);
  // Noted before the flight begins, so that OnEnd can return the icon whenever the show is cut
  // short.
  powerImages.push_back(icon);
  MoveToTarget(power, icon, ballOffset, rewardType);
}

void StreakStartLevel::MoveToTarget(const ConvertedPowerBall& power, PowerFlyItem* icon, int ballOffset,
                                    PowerRewardType rewardType) {
  const bool isFromChest = rewardType == PowerRewardType::Streak;
  // Counted before PulseInChest is called, which takes the place of this icon in the row from the
  // count.
  animCount++;
  Object* item = icon->object;
  Sequence flight = Tweens::Sequence();
  const float start = isFromChest ? PulseInChest(flight, item) : 0;
  const float seconds = isFromChest ? powerFlyDuration : powerPreplayFlyDuration;
  Object* trail = TrailBoosterFx ? GamePoolManager::FxPool()->Spawn(TrailBoosterFx.Get(), item) : nullptr;
  if (trail) trail->SetActive(false);
  const BallController* ball = power.ballController;
  const float distance = ball->distance + Session()->ballSize * float(ballOffset);
  const Vec3 end = Vec2(ball->PathController->CalcPositionByDistance(distance));

  flight.InsertCall(start, Do(this, [=, this] {
    FlyInArc(icon, trail, end, seconds);
    if (isFromChest) animCount--;
  }));
  // With the default values 0.5 - 0.5 leaves nothing, so the shrinking gets 0.01 seconds instead
  // of a length of zero.
  const float secondsOfShrinking = std::max(seconds - powerScaleDownDelay, 0.01f);
  flight.Insert(start + powerScaleDownDelay, Tweens::Scale(item, finalScale, secondsOfShrinking));
  flight.InsertCall(start + seconds, Do(this, [=, this] {
    Land(power, item, end);
    if (!isFromChest) animCount--;
  }));
  sequences.push_back(flight);
}

// The icon pulses twice before it leaves the chest. Returns when it leaves: so many seconds after the sequence has begun.
float StreakStartLevel::PulseInChest(Sequence& flight, Object* icon) const {
  const float secondsOfPulse = 2 * scaleInOutDuration;
  // With the default values and an opening clip of L seconds, the first icon has a count of 1: it
  // pulses at L + 0.55 and leaves at L + 0.85. Each further icon follows 0.05 seconds later.
  const float firstPulse = moveInterval * float(animCount) + animator->LengthOf(ANIM_FLYIN_OPEN) + delayAfterChestIn;
  const float secondPulse = firstPulse + secondsOfPulse;
  // Two yoyo loops lead to the scale and back again, which is why a pulse lasts twice
  // scaleInOutDuration.
  flight.Insert(firstPulse,
                Tweens::Scale(icon, scaleIn * startScale, scaleInOutDuration).SetEase(scaleInEase).SetLoops(2, eLoopType::Yoyo));
  flight.Insert(secondPulse,
                Tweens::Scale(icon, scaleOut * startScale, scaleInOutDuration).SetEase(scaleOutEase).SetLoops(2, eLoopType::Yoyo));
  return secondPulse;  // During its second pulse the icon flies already.
}

void StreakStartLevel::FlyInArc(PowerFlyItem* icon, Object* trail, Vec2 end, float seconds) {
  constexpr int RESOLUTION = 10;
  Object* item = icon->object;
  // Takes the icon out of its slot. As a child of the chest it would disappear as soon as the
  // chest is hidden.
  item->SetParent(powerFlyParent);
  if (trail) trail->SetActive(true);
  icon->StartItemFly(seconds);
  CoreGameSoundExt::PlaySoundOne("StreakPowerFly");
  const Vec2 begin = item->Position();
  // The arc peaks halfway across. From a height of -1 to one of 2, with powerMoveUpDst at 1.2, its
  // top is at 3.2.
  const Vec2 top = {(begin.x + end.x) / 2, std::max(begin.y, end.y) + powerMoveUpDst};
  Tweens::Path(item, {top, end}, seconds, RESOLUTION, powerFlyPathType).SetEase(powerFlyEase);
}

void StreakStartLevel::Land(const ConvertedPowerBall& power, Object* icon, Vec3 place) {
  if (BoosterInFx) GamePoolManager::SpawnFx(BoosterInFx, place);
  const BallStyle style = BoosterTypeExtension::ToBallStyle(power.boosterType);
  const BallController* powerBall = SpawnEnergyBooster::I->SpawnBall(power.ballController, style);
  // Paid only if a ball really came into the chain; when SpawnBall returns null, the stock stays
  // as it is.
  if (powerBall && power.isFromStock) GameData::I->MinusBooster(power.boosterType, 1, "");
  GamePoolManager::OtherPool()->Despawn(icon);
  CoreGameSoundExt::PlaySoundOne("StreakPowerHit");
}

// ---- The lesson

// A power ball of the kind that the player has unlocked with this level. Null after the first try, and if there is no such
// ball.
BallController* StreakStartLevel::PowerToExplain() const {
  // Goes through the kinds of power in order and returns the first ball of a kind whose unlock
  // level is this one. The result can change from call to call as balls come and go, so
  // CRExplainLater asks again after each wait.
  if (!GameManager::IsFirstTryCurLevel || LevelReplay::Now()) return nullptr;
  for (BoosterType type : AllPowers()) {
    const bool isNew = PuzzleData::I->GetBoosterUnlockLevel(type) == Session()->LevelIndex;
    if (!isNew) continue;
    for (BallController* ball : Session()->GetAllBalls())
      if (ball->fixedBallInfo.style == BoosterTypeExtension::ToBallStyle(type)) return ball;
  }
  return nullptr;
}

// A shot from where the gun stands now would hit this ball.
bool StreakStartLevel::IsInReach(const BallController* ball) {
  const Vec2 gun = Session()->CurrentGun()->object->Position();
  const Vec2 way = Vec2(ball->object->Position()) - gun;
  // The ray ends at the ball's center, so things behind the ball don't matter. Whatever it meets
  // first must be this very ball; another ball of the same kind doesn't count.
  const CastHit hit = ShotRays::FirstHit(gun, way.Normalized(), way.Length());
  return hit && hit.Get<BallController>() == ball;
}

// Something lies before the ball, so the player couldn't do what the lesson says. It waits until the way is free.
Routine StreakStartLevel::CRExplainLater() {
  constexpr float SECONDS_BETWEEN_LOOKS = 0.2f;
  Ref<BallController> power = PowerToExplain();
  while (power) {
    // Waits for a released pointer too, so that the lesson doesn't break into an aim.
    const bool isGoodMoment = IsInReach(power) && Session()->CanShoot() && !Input::PointerHeld();
    if (isGoodMoment) break;
    co_await LevelSeconds(SECONDS_BETWEEN_LOOKS);
    power = PowerToExplain();
  }
  if (!power) co_return;
  // The show's own stop is gone by now, so the lesson needs a new one. It lasts until this routine
  // ends.
  const LevelStop level(eStop::Play);
  co_await ShowTutorial(power);
}

// Ends with the player's next touch. If that lies on the ball, the player aims with it already.
Routine StreakStartLevel::ShowTutorial(Ref<BallController> ball) {
  constexpr float SHORTEST_SECONDS = 0.5f;  // so that no player taps the lesson away by chance
  constexpr float HEIGHT_OF_TEXT = 2.4f;
  const LevelStop touches(eStop::Tutorial);
  const BoosterType type = BoosterTypeExtension::FromBallStyle(ball->fixedBallInfo.style);
  // Read once for the whole lesson. That works because both callers hold a stop while it is shown.
  const Vec3 place = ball->object->Position();
  tutorial->SetActive(true);
  for (const char* part : {"hole", "hand"}) StaysAt::Set(tutorial->FindDeep(part), place);
  const bool isNearRightEdge = place.x > 1;  // There the hand points from the left, so that it can be seen.
  tutorial->FindDeep("hand")->SetLocalScale({isNearRightEdge ? -1.0f : 1.0f, 1, 1});
  const bool isBallAbove = place.y > 0;
  // The text goes to the other half of the screen, away from the ball: for a ball at height 1.5 it
  // is at -2.4.
  StaysAt::Set(tutorial->FindDeep("bubble"), {0, isBallAbove ? -HEIGHT_OF_TEXT : HEIGHT_OF_TEXT});
  const std::string& name = GameConfig::I->BoosterConfig->GetBoosterConfigItem(type)->Name;
  tutorial->FindDeep("text")->Get<Label>()->SetTerm(name + "Tutorial_Name");
  co_await Seconds(SHORTEST_SECONDS);
  // A touch on something that covers the level doesn't end the lesson.
  co_await Until([] { return !RollixController::IsCovered() && Input::PointerDown(); });
  tutorial->SetActive(false);
  OnExplained(type);
  const float fromBall = (Vec2(CoreInputController::GetMousePosition()) - Vec2(place)).Length();
  // The touch that closes the lesson also starts the aim if it is less than two ball sizes from
  // the ball, so the player needn't touch twice.
  if (fromBall < 2 * Session()->ballSize) Session()->Get<CoreInputController>()->BeginAim();
}
