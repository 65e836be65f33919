#include "engine/animation/Tween.h"
#include "engine/core/Clock.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/balls/CoreGameSound.h"
#include "gameplay/chain/ChainCreatures.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"
#include "gameplay/session/RollixGlobalConfig.h"

// Balls that are left burst, from the heads on, while the shots run down.
Routine RollixController::ConvertBallToPowersEndGame() {
  Tweens::Field<&RollixController::RemainShoot>(this, 0, 0.3f).OnUpdate(Do(this, [] { OnRemainShootChanged(); }));
  CoreGameSoundExt::PlaySoundOne("endGameConvert");
  for (bool any = true; any && !IsSkipEndgameStep;) {
    any = false;
    for (const Ref<PathController>& path : curveControllers) {
      BallController* front = path->BallAt(0);
      if (!front || !front->object->ActiveSelf()) continue;  // the rest has not come out yet
      any = true;
      front->DestroyBall(BallStyle::None, nullptr, false, false, true, false);
      path->UpdateGroup();
    }
    if (any) co_await Seconds(0.05f);
  }
}

Routine RollixController::CRWaitAfterConvert(float duration) {
  for (float waited = 0; waited < duration && !IsSkipEndgameStep; waited += Clock::DeltaTime()) co_await NextFrame();
}

// The gun shoots at the creatures of every chain: each becomes a burst of coins.
Routine RollixController::WinClearHeadAndTail() {
  co_await Until([this] { return specialBallActiveCount < 1 && CollectingObjectCount < 1; });
  float delay = 0.1f;
  for (const Ref<PathController>& path : curveControllers) {
    int eye = GetFirstEyeIndexOfConvertHeadAndTail(path);
    bool hasBug = HasBug(path);
    ShootAtCreature(path->dragonHead->object, eye, delay, hasBug ? "" : "endGameConvert_end");
    if (hasBug) {
      co_await Seconds(0.1f);
      delay += 0.1f;
      CoreGameSoundExt::PlaySoundOne("endGameConvert");
      ShootAtCreature(path->bugBall->object, eye + 1, delay, "endGameConvert_end");
    }
    delay += 0.15f;
  }
  co_await CRWaitAfterConvert(0.81f);
}

bool RollixController::HasBug(const PathController* path) const {
  return path->bugBall && path->bugBall->ActiveInTree() && path->bugBall->lastDistance >= ballHalfSize;
}

// The lines to both creatures shall not cross.
int RollixController::GetFirstEyeIndexOfConvertHeadAndTail(const PathController* path) const {
  if (!BaseGun->HasEyes() || !HasBug(path)) return 0;
  return GameHelper::AreLinesIntersecting(path->dragonHead->object->Position(), BaseGun->GetEye(0)->Position(),
                                          path->bugBall->object->Position(), BaseGun->GetEye(1)->Position());
}

void RollixController::ShootAtCreature(Object* creature, int eye, float delay, const std::string& sound) {
  if (!creature->ActiveInTree()) return;
  if (CurrentGun()->rotateOnWin) {
    Vec2 way = Vec2(creature->Position()) - Vec2(CurrentGun()->object->Position());
    Tweens::RotateWorld(CurrentGun()->object, AngleOf(way) - 90, 0.1f);
  }
  Vec3 from = BaseGun->HasEyes() ? BaseGun->GetEye(eye)->Position() : BaseGun->object->Position();
  if (const Ref<Object>& shot = RollixGlobalConfig::I->rollixFx.shootFx)
    Tweens::Move(GamePoolManager::SpawnFx(shot, from), creature->Position(), 0.3f).SetDelay(delay);
  Tweens::DelayedCall(delay + 0.5f, Do(this, [this, target = Ref<Object>(creature), sound] {
    if (!target || !target->ActiveInTree()) return;
    Vec3 place = target->Position();
    if (!sound.empty()) CoreGameSoundExt::PlaySound(sound);
    if (const Ref<Object>& burst = RollixGlobalConfig::I->rollixFx.bossDie) GamePoolManager::SpawnFx(burst, place);
    target->SetActive(false);
    float coins = CoreGameRandom::Range(3.0f, 6.0f);
    for (int i = 0; float(i) < coins; i++) {
      float angle = Random::Game().Range(0.0f, 2 * PI), radius = 0.5f * std::sqrt(Random::Game().Range(0.0f, 1.0f));
      Collect(BallStyle::Coin, BallStyle::Coin, place + Vec3(std::cos(angle), std::sin(angle), 0) * radius, false);
    }
  }));
}

void RollixController::SkipStepEndGame() {
  IsSkipEndgameStep = true;
  bool anyHead = std::any_of(curveControllers.begin(), curveControllers.end(), [](const Ref<PathController>& path) {
    return path->dragonHead && path->dragonHead->ActiveInTree();
  });
  if (anyHead) coinRewardAmount += Random::Game().Range(6, 21);
}
