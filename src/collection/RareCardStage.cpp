/*
 * Presents one card as a routine that starts tweens and then waits by the clock, not for the
 * tweens to report their end. CRPresent lets TakeCard bring up the stage and the card, shakes and
 * turns the card, lets Flash add the burst, and sends the card back while the stage fades. The
 * waits follow the tween durations by hand, so the two must be changed together. Clear ends the
 * tweens of the stage, but neither stops the routine nor moves the card.
 */
#include "collection/RareCardStage.h"

#include "collection/CollectionCardView.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "level/effects/CoreGameSound.h"

FIELDS_OF(RareCardStage, stage, stageRays, stageGlow, flash, sparks)

static constexpr const char* TREMBLE = "CardTremble";  // The sound of a card before it turns over.
static constexpr float SCALE_ON_STAGE = 2;

Routine RareCardStage::CRPresent(Ref<CollectionCardView> card, Vec3 place) {
  Object* shown = card->object;
  const bool isRarest = card->Data.star > 4;
  TakeCard(*card);
  co_await Seconds(0.42);
  CoreGameSoundExt::PlaySound(TREMBLE);
  Tweens::Shake(shown, isRarest ? 0.6f : 0.35f, {16, 8, 0}, 22);
  // A little longer than the shake (0.62 against 0.6, or 0.37 against 0.35), so that the card is
  // at rest when it turns over.
  co_await Seconds(isRarest ? 0.62 : 0.37);
  CoreGameSoundExt::Stop(TREMBLE);
  card->TurnOver(SCALE_ON_STAGE);
  co_await Seconds(0.13);
  Flash(isRarest);
  co_await Seconds(isRarest ? 1.7 : 1.3);
  Tweens::MoveLocal(shown, place, 0.35f).SetEase(eEase::InOutQuad);
  Tweens::Scale(shown, 1, 0.35f).SetEase(eEase::InOutQuad);
  Tweens::Fade(stage, 0, 0.35f);
  co_await Seconds(0.36);
}

// The card grows and moves to the middle of the screen, in front of rays in the color of its rarity.
void RareCardStage::TakeCard(const CollectionCardView& card) {
  constexpr Vec3 MIDDLE = {0, 60, 0};
  for (Image* tinted : {stageRays.Get(), stageGlow.Get()}) tinted->SetColor(card.RarityColor());
  sparks->startColor = card.RarityColor();
  // The order matters: the card goes last after the stage has, and so lies in front of it.
  stage->object->SetAsLast();
  card.object->SetAsLast();
  stage->SetActive(true);
  Tweens::Fade(stage, 1, 0.3f);
  stageRays->object->SetLocalScale(0.3f);
  Tweens::Scale(stageRays->object, 0.6f, 0.5f).SetEase(eEase::OutQuad);
  Tweens::MoveLocal(card.object, MIDDLE, 0.4f).SetEase(eEase::InOutQuad);
  Tweens::Scale(card.object, SCALE_ON_STAGE, 0.4f).SetEase(eEase::OutBack);
}

void RareCardStage::Flash(bool isRarest) {
  // Now the flash goes in front of the card, which TakeCard had put last.
  flash->object->SetAsLast();
  flash->SetActive(true);
  flash->SetAlpha(1);
  Tweens::Fade(flash, 0, 0.5f);
  Tweens::Scale(stageRays->object, isRarest ? 1.2f : 1, 0.4f).SetEase(eEase::OutBack);
  sparks->Emit(isRarest ? 60 : 30);
}

void RareCardStage::Clear() {
  CoreGameSoundExt::Stop(TREMBLE);
  Tweens::Kill(flash);
  flash->SetActive(false);
  // The fade is ended before alpha is set, or it would go on and overwrite the 0.
  Tweens::Kill(stage);
  Tweens::Kill(stageRays->object);
  stage->alpha = 0;
  stage->SetActive(false);
}
