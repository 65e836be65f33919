// ClosingWords.cpp: when the player reads that the level is won, and when a tap ends the show.
#include "levelscreens/effects/ClosingWords.h"

#include "engine/tweens/Tween.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "level/effects/CoreGameSound.h"
#include "level/session/RollixController.h"

FIELDS_OF(ClosingWords, PreComplete, touchToSkip, skipText)

void ClosingWords::Hide() {
  PreComplete->SetActive(false);
  touchToSkip->SetActive(false);
}

void ClosingWords::Show() {
  constexpr int FIRST_LEVEL_WITH_SKIP = 10;  // Before that the player sees the whole show.
  // The player may be about to shoot as the level is won. That tap must not skip the show.
  constexpr float SECONDS_UNTIL_SKIP = 0.6f;
  constexpr float SECONDS_SEEN = 1.8f;
  if (Session()->LevelIndex >= FIRST_LEVEL_WITH_SKIP)
    Tweens::DelayedCall(SECONDS_UNTIL_SKIP, Do(touchToSkip.Get(), [this] { ShowSkipText(); }), false).SetTarget(Session()->object);
  CoreGameSoundExt::PlaySound("WinJingle");
  PreComplete->SetActive(true);
  ShrinkWords(SECONDS_SEEN);
}

void ClosingWords::ShrinkWords(float delay) {
  constexpr float SECONDS = 0.2f;
  Tweens::Scale(PreComplete, 0, SECONDS).SetDelay(delay).SetEase(eEase::InQuad).OnComplete(Do(PreComplete.Get(), [this] {
    PreComplete->SetActive(false);
  }));
}

void ClosingWords::ShowSkipText() {
  constexpr float SECONDS = 0.5f;
  touchToSkip->SetActive(true);
  touchToSkip->Get<Button>()->SetInteractable(true);
  skipText->SetAlpha(0);
  Tweens::Fade(skipText.Get(), 1, SECONDS).SetEase(eEase::OutExpo);
}

void ClosingWords::HideSkipText() {
  constexpr float SECONDS = 0.2f;
  touchToSkip->Get<Button>()->SetInteractable(false);
  Tweens::Kill(skipText.Get());
  Tweens::Fade(skipText.Get(), 0, SECONDS).OnComplete(Do(touchToSkip.Get(), [this] { touchToSkip->SetActive(false); }));
}

void ClosingWords::Skip() {
  Session()->SkipStepEndGame();
  HideSkipText();
  Tweens::Kill(PreComplete.Get());
  ShrinkWords(0);
}
