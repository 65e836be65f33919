// SpriteAnimation.cpp: shows the next picture when its time has come.
#include "level/effects/SpriteAnimation.h"

#include "engine/core/Clock.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Graphic.h"

// Counts the time of the present picture in Update, and hands the next one to ShowSprite, which
// each subclass sends to its own target if that is set. Enabling the component or giving it a new
// list starts again from the first picture, and also ends a pause.
FIELDS_OF(SpriteAnimation, sprites, animationSpeed, animationLoop)
FIELDS_OF(SpriteRenderAnimation, useSpriteRender)
FIELDS_OF(AnimationImage, useImage)

void SpriteAnimation::OnEnable() {
  isPause = false;
  spriteIndex = 0;
  timeRun = 0;
  if (!sprites.empty()) ShowSprite(sprites[0]);
}

void SpriteAnimation::UpdateSprites(const std::vector<Res<Sprite>>& list) {
  sprites = list;
  OnEnable();
}

void SpriteAnimation::Update() {
  // Adding to the index, not subtracting from the unsigned size, keeps an empty list from wrapping
  // around.
  bool atEnd = spriteIndex + 1 >= sprites.size();
  if (isPause || sprites.empty() || (atEnd && !animationLoop)) return;
  timeRun += Clock::DeltaTime();
  if (timeRun < animationSpeed) return;
  // Surplus time is dropped, so a long frame moves on by one picture at most.
  timeRun = 0;
  spriteIndex = atEnd ? 0 : spriteIndex + 1;
  ShowSprite(sprites[spriteIndex]);
}

void SpriteRenderAnimation::ShowSprite(const Res<Sprite>& sprite) {
  if (useSpriteRender) useSpriteRender->sprite = sprite;
}
void AnimationImage::ShowSprite(const Res<Sprite>& sprite) {
  if (useImage) useImage->sprite = sprite;
}
