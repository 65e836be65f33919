// RareCardStage.h: a stage on which a new card that is rare is shown alone. It stands among the other cards, and hides them. The card
// comes forward, trembles, turns over with a flash, and goes back to its place.
#pragma once
#include "engine/routines/Routine.h"
#include "engine/scene/Component.h"

class CanvasGroup;
class CollectionCardView;
class Image;
class ParticleSystem;

class RareCardStage : public Component {
  FIELDS(RareCardStage)
  Ref<CanvasGroup> stage;
  Ref<Image> stageRays, stageGlow, flash;
  Ref<ParticleSystem> sparks;

  // `place` is where the card lies among the others.
  Routine CRPresent(Ref<CollectionCardView> card, Vec3 place);
  void Clear();  // Ends all that happens on it, and hides it.

 private:
  void TakeCard(const CollectionCardView& card);
  void Flash(bool isRarest);
};
