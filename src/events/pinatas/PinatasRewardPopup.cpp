// PinatasRewardPopup.cpp: the blows and the burst of the piñata.
#include "events/pinatas/PinatasRewardPopup.h"

#include "engine/tweens/Tween.h"
#include "level/effects/CoreGameSound.h"

// Plays the blows on the whole piñata, then swaps it for the burst one and only then lets
// BurstPopup open. CROpen leads there by itself, and a tap takes the short way through
// HandleSafeChoice; both end in Burst. Which of the two objects is active tells how a tap is
// meant.
FIELDS_OF(PinatasRewardPopup, whole, burst)

void PinatasRewardPopup::Open() {
  whole->SetActive(true);
  burst->SetActive(false);
  StartRoutine(CROpen());
}

Routine PinatasRewardPopup::CROpen() {
  constexpr float LOOK = 0.45f, BLOW = 0.08f, SWING = 0.3f, SQUASH = 0.12f;  // Seconds.
  whole->SetLocalAngle(0);
  whole->SetLocalScale(0.6f);
  Tweens::Scale(whole, 1, 0.3f).SetEase(eEase::OutBack).SetRealTime();
  co_await RealSeconds(double(LOOK));
  // The piñata swings 16 degrees to one side, then to the other.
  for (float side : {1.0f, -1.0f}) {
    CoreGameSoundExt::PlaySound("HeadKnock");
    Tweens::Sequence()
        .SetTarget(whole)
        .SetRealTime()
        .Append(Tweens::Rotate(whole, side * 16, BLOW).SetEase(eEase::OutQuad))
        .Join(Tweens::Scale(whole, {0.88f, 1.08f, 1}, BLOW).SetEase(eEase::OutQuad))
        .Append(Tweens::Rotate(whole, 0, SWING).SetEase(eEase::OutBack))
        .Join(Tweens::Scale(whole, 1, SWING).SetEase(eEase::OutBack));
    // As long as the whole sequence, 0.08 + 0.3 seconds, so that the next blow finds the piñata at
    // rest.
    co_await RealSeconds(double(BLOW + SWING));
  }
  co_await Tweens::Scale(whole, {1.25f, 0.72f, 1}, SQUASH).SetEase(eEase::OutQuad).SetRealTime();
  Burst();
}

void PinatasRewardPopup::Burst() {
  whole->SetActive(false);
  burst->SetActive(true);
  burst->SetLocalScale(0.75f);
  Tweens::Scale(burst, 1, 0.3f).SetEase(eEase::OutBack).SetRealTime();
  BurstPopup::Open();
}

void PinatasRewardPopup::PlayOpenSound() { CoreGameSoundExt::PlaySound("PinataBurst"); }

// A tap on the whole piñata lets it burst at once.
void PinatasRewardPopup::HandleSafeChoice() {
  if (burst->ActiveSelf()) return BurstPopup::HandleSafeChoice();
  // If CROpen went on, it would call Burst a second time.
  StopAllRoutines();
  Tweens::Kill(whole.Get());
  Burst();
}
