// GunFace.h: the eyes and the mouth of a gun, and its breath. Its clips choose them by number, so that all guns share clips.
#pragma once
#include "engine/render/SpriteRenderer.h"

class ParticleSystem;

class GunFace : public Component {
  FIELDS(GunFace)
  Ref<SpriteRenderer> eyes, mouth;
  Ref<Object> pupils;                                  // seen in open eyes
  std::vector<Res<Sprite>> eyeSprites, mouthSprites;   // open closed happy sad dizzy; smile cheer oh sad
  int eyeIndex = 0, mouthIndex = 0;
  Ref<ParticleSystem> puff;                            // when it shoots

  void Puff();

  void LateUpdate() override;

 private:
  int shownEyes = -1, shownMouth = -1;
};
