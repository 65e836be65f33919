// GunFace.h: the face of a gun: its eyes, its mouth, and a puff of smoke when it shoots. Clips change the two numbers below.
// So all guns can share their clips, though each has pictures of its own.
#pragma once
#include "engine/render/SpriteRenderer.h"

class ParticleSystem;

class GunFace : public Component {
  FIELDS(GunFace)
  Ref<SpriteRenderer> eyes, mouth;
  Ref<Object> pupils;  // only seen in open eyes
  std::vector<Res<Sprite>> eyeSprites;  // open, closed, happy, sad, dizzy
  std::vector<Res<Sprite>> mouthSprites;  // smile, cheer, "oh", sad
  int eyeIndex = 0, mouthIndex = 0;  // which of these pictures are shown
  Ref<ParticleSystem> puff;

  void Puff();  // Clips call it.

  void LateUpdate() override;

 private:
  int shownEyes = -1, shownMouth = -1;
};
