/*
 * Picks the picture of a ball from a look by color and by place in the roll, and gives the
 * particles of a burst the material of their color.
 */
#include "collection/CollectionBallContentItem.h"

#include "engine/render/ParticleSystem.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(CollectionBallContentItem, ballStyle, Optional(ballImage), ballSpritesIndex)
FIELDS_OF(CollectionNormalBallDestroyEffect, ballStyle, breakSystemRenerers)

void CollectionBallContentItem::Awake() {
  if (!ballImage) ballImage = Get<Image>();
}

void CollectionBallContentItem::UpdateBallImageByIndex(const std::vector<SpritesBall>& spritesBalls, int index) {
  constexpr int PICTURES_OF_FULL_ROLL = 280;
  // A style outside the range of colors is moved to the nearest color.
  size_t color = size_t(Clamp(int(ballStyle), 0, COLOR_COUNT - 1));
  if (!ballImage || color >= spritesBalls.size() || spritesBalls[color].sprites.empty()) return;
  const std::vector<Res<Sprite>>& sprites = spritesBalls[color].sprites;
  const int count = int(sprites.size());
  // In a look with 70 pictures, index 140 is too large and becomes 140 * 70 / 280 = 35, half of
  // the roll.
  const int picture = index < count ? index : index * count / PICTURES_OF_FULL_ROLL;
  ballImage->SetSprite(sprites[size_t(Clamp(picture, 0, count - 1))]);
}

void CollectionNormalBallDestroyEffect::UpdateMaterial() {
  for (const Ref<ParticleSystem>& system : breakSystemRenerers)
    system->material = RollixGlobalConfig::I->GetBallBreakEffectMaterial(ballStyle);
}
