/*
 * Sprites are exchanged only when an index has changed; the shown ones start at -1, so index 0 is
 * put on too.
 */
#include "gameplay/interface/GunFace.h"

FIELDS_OF(GunFace, eyes, mouth, pupils, eyeSprites, mouthSprites, eyeIndex, mouthIndex)

void GunFace::LateUpdate() {
  if (eyeIndex != shownEyes) {
    shownEyes = eyeIndex;
    eyes->sprite = eyeSprites.at(size_t(eyeIndex));
    pupils->SetActive(eyeIndex == 0);
  }
  if (mouthIndex != shownMouth) {
    shownMouth = mouthIndex;
    mouth->sprite = mouthSprites.at(size_t(mouthIndex));
  }
}
