// PvpTimeViewer.cpp: what the clock of a match shows, and when it is heard.
#include "levelscreens/duel/PvpTimeViewer.h"

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Text.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Label.h"
#include "framework/sound/SoundController.h"
#include "level/effects/CoreGameSound.h"
#include "level/ending/LevelClock.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"

// Shows the remaining time of a match, and turns each change of it into words, sounds and
// movement. OnLevelLoaded puts the clock back to idle, and the first change after that starts it
// through Begin. Changes within the last ten seconds go on to CountDown. `isClockRun` keeps Begin
// to one call for each level, and both Begin and CountDown show their words through Call.
FIELDS_OF(PvpTimeViewer, textTimeViewer, Optional(clockAnimation), callText)

void PvpTimeViewer::OnEnable() {
  Listen(LevelEvents::OnLevelLoaded, &PvpTimeViewer::OnLevelLoaded);
  Listen(LevelEvents::OnPvpTimeChanged, &PvpTimeViewer::OnPvpTimeChange);
  isClockRun = false;
  ShowTime();
}

// The words stand outside of this object, so they have to be hidden when the player leaves the match.
void PvpTimeViewer::OnDisable() {
  if (callText) callText->SetActive(false);
}

void PvpTimeViewer::OnLevelLoaded() {
  isClockRun = false;
  callText->SetActive(false);
  PlayClockAnimation("ClockIdle");
  ShowTime();
}

static constexpr int LAST_SECONDS = 10;

void PvpTimeViewer::OnPvpTimeChange() {
  ShowTime();
  if (!isClockRun) Begin();
  const int remainingSeconds = LevelClock::I->pvpTimeCountdown();
  if (remainingSeconds == 0) CoreGameSoundExt::PlaySound("ISRankingScrollEnd");
  // Zero is left out, as it has its own sound above. A match that has already ended is no longer
  // counted down.
  const bool isNearEnd = remainingSeconds >= 1 && remainingSeconds <= LAST_SECONDS;
  if (isNearEnd && !Session()->IsEnd()) CountDown(remainingSeconds);
}

void PvpTimeViewer::Begin() {
  isClockRun = true;
  PlayClockAnimation("Timer");
  callText->SetTerm("MatchGo_Name");
  CoreGameSoundExt::PlaySoundOne("Target_woosh");
  Call();
}

// The last ten seconds are heard, and the last five are shown over the level.
void PvpTimeViewer::CountDown(int remainingSeconds) {
  constexpr int CALLED_SECONDS = 5;
  constexpr float START_SCALE = 1.4f, SECONDS_TO_SHRINK = 0.35f;
  if (remainingSeconds <= CALLED_SECONDS) {
    callText->SetText(std::to_string(remainingSeconds));
    Call();
  }
  SoundExt::PlaySound(SoundController::I->CLOCK_01);
  // Ends a tween that may still be running, since two at once would both set the scale.
  Tweens::Kill(textTimeViewer->object);
  textTimeViewer->object->SetLocalScale(START_SCALE);
  Tweens::Scale(textTimeViewer->object, 1, SECONDS_TO_SHRINK).SetEase(eEase::OutBack);
}

void PvpTimeViewer::Call() {
  callText->SetActive(true);
  callText->Get<ClipPlayer>()->Play("Call", true);
}

void PvpTimeViewer::ShowTime() {
  constexpr Color RED = Color::Hex(0xff6a5a);
  const int seconds = LevelClock::I->pvpTimeCountdown();
  // 125 seconds give 125 / 60 = 2 and 125 % 60 = 5, shown as 02:05. Minutes start again at 0 after
  // 59.
  textTimeViewer->SetText(Text::Format("{0:00}:{1:00}", seconds / 60 % 60, seconds % 60));
  textTimeViewer->SetColor(seconds <= LAST_SECONDS ? RED : Color());
}

void PvpTimeViewer::PlayClockAnimation(const std::string& name) {
  // The clock is optional, so a layout may do without it.
  if (!clockAnimation) return;
  clockAnimation->Stop();
  clockAnimation->Play(name, true);
}
