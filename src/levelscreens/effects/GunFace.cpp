// GunFace.cpp: shows the eyes and the mouth that a clip has chosen.
#include "levelscreens/effects/GunFace.h"

#include "engine/render/ParticleSystem.h"

FIELDS_OF(GunFace, eyes, mouth, pupils, eyeSprites, mouthSprites, eyeIndex, mouthIndex, puff)
METHODS_OF(GunFace, Puff)

void GunFace::Puff() { puff->Play(); }

void GunFace::LateUpdate() {
  constexpr int OPEN_EYES = 0;
  if (eyeIndex != shownEyes) {
    shownEyes = eyeIndex;
    eyes->sprite = eyeSprites.at(size_t(eyeIndex));
    pupils->SetActive(eyeIndex == OPEN_EYES);
  }
  if (mouthIndex != shownMouth) {
    shownMouth = mouthIndex;
    mouth->sprite = mouthSprites.at(size_t(mouthIndex));
  }
}
