// ShotCounter.cpp: when the shots of a level are shown, and when they become few.
#include "levelscreens/hud/ShotCounter.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "level/session/CoreGame.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Shows the shots of a level through two components that share one limit, FEW_SHOTS.
// ShotCounter::Show reads the session and switches between the number and the sign for unlimited
// shots. From 5 shots down it also makes the number bounce, and at exactly 5 during play it starts
// the routine that fades the warning in and out. RemainShootViewer writes the number itself and
// picks its color, once when enabled and then at each event.
FIELDS_OF(RemainShootViewer, normalTextColor, dangerTextColor)
FIELDS_OF(ShotCounter, shotGroup, infinite, shotText, last5ShotObject, lastShotText)

static constexpr int FEW_SHOTS = 5;

void ShotCounter::Show(const RollixController& session) {
  const LevelConfig& level = *session.levelConfig;
  const bool isLimited = level.LimitsShots() && session.isLimitShoot;  // A match limits no shots, whatever its record says.
  const bool isWonByHoldingOut = !level.levelTargetInfos.empty() && level.levelTargetInfos[0].type == TargetType::Living;
  shotGroup->SetActive(!isWonByHoldingOut);
  infinite->SetActive(!isLimited);
  shotText->SetActive(isLimited);
  if (!isLimited || session.RemainShoot > FEW_SHOTS) return;

  constexpr float START_SCALE = 1.5f, SECONDS = 0.3f;
  // A second shot may come within the 0.3 seconds of the last bounce. Without this, both tweens
  // would scale the same object.
  Tweens::Kill(shotText->object);
  shotText->object->SetLocalScale(START_SCALE);
  Tweens::Scale(shotText->object, 1, SECONDS).SetEase(eEase::OutBack);
  if (session.RemainShoot > 0) NameLastShots(session.RemainShoot);
  // Tests for exactly 5, so going on to 4 or 3 bounces the number and renames the count but
  // doesn't start the warning again.
  if (session.RemainShoot != FEW_SHOTS || !session.IsPlaying()) return;
  last5ShotObject->SetActive(true);
  // An older run that still waits would fade the warning out in the middle of the new one.
  lastShotCoroutine.Stop();
  lastShotCoroutine = last5ShotObject->StartRoutine(ShowLast5Shot());
}

void ShotCounter::NameLastShots(int count) {
  if (count == 1) lastShotText->SetTerm("LastShot");
  else lastShotText->SetTerm("LastShots", {{"Count", std::to_string(count)}});
}

// The warning stays for two seconds, and counts down if the player shoots meanwhile.
Routine ShotCounter::ShowLast5Shot() {
  constexpr float SECONDS_OF_FADE = 0.2f, SECONDS_TO_READ = 2;
  last5ShotObject->alpha = 0;
  Tweens::Kill(last5ShotObject.Get());
  Tweens::Fade(last5ShotObject, 1, SECONDS_OF_FADE);
  float remainingSeconds = SECONDS_OF_FADE + SECONDS_TO_READ;
  // Lasts 0.2 + 2 = 2.2 seconds with the fade in, or less if the last shot is spent first.
  while (remainingSeconds > 0 && Session()->RemainShoot > 0) {
    co_await NextFrame();
    remainingSeconds -= CoreGameTime::deltaTime();
  }
  Tweens::Fade(last5ShotObject, 0, SECONDS_OF_FADE);
}

void ShotCounter::HideWarning() {
  lastShotCoroutine.Stop();
  last5ShotObject->SetActive(false);
}

// ---- The number

void RemainShootViewer::OnRemainShootChanged() {
  if (!RollixController::IsInstanceValid()) return;
  const int shots = std::max(0, RollixController::I->RemainShoot);
  Get<Label>()->SetText(std::to_string(shots));
  Get<Label>()->SetColor(shots <= FEW_SHOTS ? dangerTextColor : normalTextColor);
}

void RemainShootViewer::OnEnable() {
  // The event only reports later changes, so the present number has to be written here.
  OnRemainShootChanged();
  Listen(LevelEvents::OnRemainShootChanged, &RemainShootViewer::OnRemainShootChanged);
}
