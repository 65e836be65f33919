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

FIELDS_OF(StreakStartLevel, Optional(root), Optional(ballPrefab), Optional(listImageGroups), Optional(powerFlyParent),
          Optional(tutorial), Optional(TrailBoosterFx), Optional(BoosterInFx), startScale, finalScale, moveInterval,
          delayAfterChestIn, powerMoveUpDst, powerFlyDuration, powerPreplayFlyDuration, powerScaleDownDelay, powerFlyEase,
          powerFlyPathType, scaleIn, scaleOut, scaleInEase, scaleOutEase, scaleInOutDuration)
METHODS_OF(StreakStartLevel, OnChestFlyIn, OnChestFlyOut, OnChestFlyOpen)

namespace {
constexpr const char* ANIM_FLYIN_START = "StreakStartLevel_FlyIn_Start";
constexpr const char* ANIM_FLYIN_OPEN = "StreakStartLevel_FlyIn_Open";
constexpr const char* ANIM_FLYOUT = "StreakStartLevel_FlyOut";

// Below the view, or beside it.
Vec3 OutsideOfView() {
  float angle = float(Random::Game().Range(90, 270));
  return RollixController::MainCamera->ViewportToWorld(Vec2(0.5f, 0.5f) + Direction(90 - angle) * 0.75f);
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

void StreakStartLevel::ClearDict() {
  listPreplayPowerBalls.clear();
  listStreakPowerBalls.clear();
}

void StreakStartLevel::AddChangePowerBall(const ConvertedPowerBall& power, PowerRewardType rewardType) {
  (rewardType == PowerRewardType::Streak ? listStreakPowerBalls : listPreplayPowerBalls).push_back(power);
}

void StreakStartLevel::Hide() {
  if (root) root->SetActive(false);
}

// What has not landed yet stays in the stock.
void StreakStartLevel::OnEnd() {
  StopAllRoutines();
  for (Sequence& sequence : sequences) sequence.Kill();
  sequences.clear();
  for (const Ref<PowerFlyItem>& icon : powerImages)
    if (icon && GamePoolManager::IsInstanceValid()) GamePoolManager::OtherPool()->Despawn(icon->object);
  powerImages.clear();
  animCount = 0;
  IsStreakShowing = false;
  if (tutorial) tutorial->SetActive(false);
  Hide();
}

void StreakStartLevel::StartAnimStreak() {
  OnEnd();
  IsStreakShowing = true;
  StartRoutine(CRStartAnimStreak());
}

Routine StreakStartLevel::CRStartAnimStreak() {
  LevelStop chains(eStop::Chains);
  OnShow();
  Load(PowerRewardType::Preplay);
  if (animCount > 0) {
    co_await Until([this] { return animCount < 1; });
    co_await Seconds(0.5f);
  }
  if (!listStreakPowerBalls.empty() && root && animator) {
    root->SetActive(true);
    animator->Play(ANIM_FLYIN_START, true);
    Load(PowerRewardType::Streak);
    animator->Play(ANIM_FLYIN_OPEN, true);
    co_await Seconds(animator->LengthOf(ANIM_FLYIN_OPEN) + delayAfterChestIn);
    co_await Until([this] { return animCount < 1; });
    animator->Play(ANIM_FLYOUT, true);
    co_await Seconds(animator->LengthOf(ANIM_FLYOUT));
    Hide();
  }
  Ref<BallController> power = PowerToExplain();
  bool isHidden = power && !IsInReach(power);
  if (power && !isHidden) co_await ShowTutorial(power);
  else if (!Session()->isTutorialRunning()) co_await Seconds(0.1f);
  IsStreakShowing = false;
  chains = {};
  if (isHidden) co_await CRExplainLater();
}

// From another place of the gun, or past what lies before it now.
Routine StreakStartLevel::CRExplainLater() {
  constexpr float PAUSE = 0.2f;
  Ref<BallController> power = PowerToExplain();
  while (power && !(IsInReach(power) && Session()->CanShoot() && !Input::PointerHeld())) {
    co_await LevelSeconds(PAUSE);
    power = PowerToExplain();
  }
  if (!power) co_return;
  LevelStop level(eStop::Play);
  co_await ShowTutorial(power);
}

// On the level that brings a power, the first time.
BallController* StreakStartLevel::PowerToExplain() const {
  if (!GameManager::IsFirstTryCurLevel || LevelReplay::Now()) return nullptr;
  for (BoosterType type : AllPowers()) {
    if (PuzzleData::I->GetBoosterUnlockLevel(type) != Session()->LevelIndex) continue;
    for (BallController* ball : Session()->GetAllBalls())
      if (ball->fixedBallInfo.style == BoosterTypeExtension::ToBallStyle(type)) return ball;
  }
  return nullptr;
}

bool StreakStartLevel::IsInReach(const BallController* ball) {
  Vec2 gun = Session()->CurrentGun()->object->Position(), way = Vec2(ball->object->Position()) - gun;
  CastHit hit = Session()->FirstHit(gun, way.Normalized(), way.Length());
  return hit && hit.Get<BallController>() == ball;
}

// Until the next touch. One at the ball aims at it already.
Routine StreakStartLevel::ShowTutorial(Ref<BallController> ball) {
  LevelStop touches(eStop::Tutorial);
  BoosterType type = BoosterTypeExtension::FromBallStyle(ball->fixedBallInfo.style);
  Vec3 place = ball->object->Position();
  tutorial->SetActive(true);
  for (const char* part : {"hole", "hand"}) StaysAt::Set(tutorial->FindDeep(part), place);
  tutorial->FindDeep("hand")->SetLocalScale({place.x > 1 ? -1.0f : 1.0f, 1, 1});  // it stays on the screen
  StaysAt::Set(tutorial->FindDeep("bubble"), {0, place.y > 0 ? -2.4f : 2.4f});
  tutorial->FindDeep("text")->Get<Label>()->SetTerm(GameConfig::I->BoosterConfig->GetBoosterConfigItem(type)->Name +
                                                    "Tutorial_Name");
  co_await Seconds(0.5f);  // nobody shall miss it
  co_await Until([] { return !RollixController::IsCovered() && Input::PointerDown(); });
  tutorial->SetActive(false);
  OnExplained(type);
  bool isAtBall = (Vec2(CoreInputController::GetMousePosition()) - Vec2(place)).Length() < 2 * Session()->ballSize;
  if (isAtBall) Session()->Get<CoreInputController>()->BeginAim();
}

void StreakStartLevel::Load(PowerRewardType rewardType) {
  std::vector<ConvertedPowerBall>& powers = rewardType == PowerRewardType::Streak ? listStreakPowerBalls : listPreplayPowerBalls;
  std::vector<PathController*> paths;
  for (const ConvertedPowerBall& power : powers)
    if (std::find(paths.begin(), paths.end(), power.ballController->PathController.Get()) == paths.end())
      paths.push_back(power.ballController->PathController);
  std::stable_sort(powers.begin(), powers.end(),
                   [](const auto& a, const auto& b) { return a.ballController->distance < b.ballController->distance; });
  size_t slot = 0;
  for (const PathController* path : paths) {
    int ballOffset = 1;  // each one before pushes the next ones on
    for (const ConvertedPowerBall& power : powers) {
      if (power.ballController->PathController.Get() != path) continue;
      Object* parent = rewardType == PowerRewardType::Streak ? GetImage(powers.size(), slot++) : powerFlyParent.Get();
      if (parent && ballPrefab) TryConvertBallToPower(power, parent, ballOffset++, rewardType);
    }
  }
}

// A slot of the first group that has enough of them.
Object* StreakStartLevel::GetImage(size_t count, size_t index) const {
  if (listImageGroups.empty()) return nullptr;
  Object* group = listImageGroups.back();
  for (const Ref<Object>& each : listImageGroups)
    if (size_t(each->ChildCount()) >= count) {
      group = each;
      break;
    }
  return group->Child(std::min(int(index), group->ChildCount() - 1));
}

void StreakStartLevel::TryConvertBallToPower(const ConvertedPowerBall& power, Object* parent, int ballOffset,
                                             PowerRewardType rewardType) {
  PowerFlyItem* icon = GamePoolManager::OtherPool()->Spawn(ballPrefab, parent);
  const BoosterConfigItem* config = GameConfig::I->BoosterConfig->GetBoosterConfigItem(power.boosterType);
  if (config) icon->Load(config->UiIcon);
  icon->object->SetLocalPosition({});
  if (rewardType == PowerRewardType::Preplay) icon->object->SetPosition(OutsideOfView());
  icon->object->SetLocalScale(startScale);
  powerImages.push_back(icon);
  MoveToTarget(power, icon, ballOffset, rewardType);
}

void StreakStartLevel::MoveToTarget(const ConvertedPowerBall& power, PowerFlyItem* icon, int ballOffset,
                                    PowerRewardType rewardType) {
  bool streak = rewardType == PowerRewardType::Streak;
  float seconds = streak ? powerFlyDuration : powerPreplayFlyDuration, start = 0;
  animCount++;
  Object* item = icon->object;
  Sequence flight = Tweens::Sequence();
  if (streak) {
    float pulse = moveInterval * float(animCount) + animator->LengthOf(ANIM_FLYIN_OPEN) + delayAfterChestIn;
    start = pulse + 2 * scaleInOutDuration;
    flight.Insert(pulse,
                  Tweens::Scale(item, scaleIn * startScale, scaleInOutDuration).SetEase(scaleInEase).SetLoops(2, eLoopType::Yoyo));
    flight.Insert(
        start, Tweens::Scale(item, scaleOut * startScale, scaleInOutDuration).SetEase(scaleOutEase).SetLoops(2, eLoopType::Yoyo));
  }
  Object* trail = TrailBoosterFx ? GamePoolManager::FxPool()->Spawn(TrailBoosterFx.Get(), item) : nullptr;
  if (trail) trail->SetActive(false);
  const BallController* ball = power.ballController;
  Vec3 to = Vec2(ball->PathController->CalcPositionByDistance(ball->distance + Session()->ballSize * float(ballOffset)));

  flight.InsertCall(start, Do(this, [this, icon, item, trail, seconds, streak, to] {
    item->SetParent(powerFlyParent);
    Vec2 from = item->Position();
    if (trail) trail->SetActive(true);
    icon->StartItemFly(seconds);
    CoreGameSoundExt::PlaySoundOne("StreakPowerFly");
    Vec2 top = {(from.x + to.x) / 2, std::max(from.y, to.y) + powerMoveUpDst};
    Tweens::Path(item, {top, to}, seconds, 10, powerFlyPathType).SetEase(powerFlyEase);
    if (streak) animCount--;
  }));
  flight.Insert(start + powerScaleDownDelay, Tweens::Scale(item, finalScale, std::max(seconds - powerScaleDownDelay, 0.01f)));
  flight.InsertCall(start + seconds, Do(this, [this, power, item, to, streak] {
    if (BoosterInFx) GamePoolManager::SpawnFx(BoosterInFx, to);
    bool isThere = SpawnEnergyBooster::I->SpawnBall(power.ballController, BoosterTypeExtension::ToBallStyle(power.boosterType));
    if (isThere && power.isFromStock) GameData::I->MinusBooster(power.boosterType, 1, "");
    GamePoolManager::OtherPool()->Despawn(item);
    CoreGameSoundExt::PlaySoundOne("StreakPowerHit");
    if (!streak) animCount--;
  }));
  sequences.push_back(flight);
}

void StreakStartLevel::OnChestFlyIn() { CoreGameSoundExt::PlaySoundOne("StreakFlyIn"); }
void StreakStartLevel::OnChestFlyOut() { CoreGameSoundExt::PlaySoundOne("StreakFlyOut"); }
void StreakStartLevel::OnChestFlyOpen() { CoreGameSoundExt::PlaySoundOne("StreakOpen"); }
