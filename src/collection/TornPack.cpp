/*
 * Takes the paper of a pack through its states with tweens. ShowClosed dresses the pack and rocks
 * it, Squeeze stills it, Tear throws off the lid, and Leave drops what is left. These calls return
 * at once, so the caller has to time them. Each sequence names its object as target, so that a
 * later Kill on that object finds it.
 */
#include "collection/TornPack.h"

#include "cards/CollectionPackConfig.h"
#include "engine/render/ParticleSystem.h"
#include "engine/tweens/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"

FIELDS_OF(TornPack, pack, packGroup, imgBody, imgLid, rays, beam, seam, scraps)

void TornPack::StopLights() {
  for (Image* light : {beam.Get(), seam.Get()}) {
    Tweens::Kill(light);
    light->SetActive(false);
  }
}

void TornPack::ShowClosed(const CollectionPackData& data) {
  // Ends what is left of the pack before, so the same objects can serve again.
  Remove();
  imgBody->SetSprite(data.imageTearBottom);
  imgLid->SetSprite(data.imageTearTop);
  for (Image* tinted : {rays.Get(), beam.Get(), seam.Get()}) tinted->SetColor(data.color);
  rays->SetAlpha(0.45f);
  scraps->startColor = data.color;
  // Remove doesn't stop the lid, which may still be flying from the last Tear.
  Tweens::Kill(imgLid->object);
  imgLid->object->SetAnchoredPosition({});
  imgLid->object->SetLocalAngle(0);
  packGroup->alpha = 1;
  pack->SetLocalPosition({});
  pack->SetLocalAngle(-3);
  pack->SetLocalScale(0.3f);
  Tweens::Scale(pack, 1, 0.4f).SetEase(eEase::OutBack);
  // Rocks from -3 to 3 degrees and back without end, until Squeeze or Remove kills the tweens of
  // the pack.
  Tweens::Rotate(pack, 3, 0.9f).SetEase(eEase::InOutQuad).SetLoops(-1, eLoopType::Yoyo);
}

void TornPack::Squeeze() {
  Tweens::Kill(pack);
  // The rocking can stop at any angle, so the pack is set straight.
  pack->SetLocalAngle(0);
  Tweens::Sequence()
      .Append(Tweens::Scale(pack, Vec3(1.1f, 0.9f, 1), 0.12f).SetEase(eEase::OutQuad))
      .Append(Tweens::Scale(pack, 1, 0.12f).SetEase(eEase::OutQuad))
      .SetTarget(pack);
}

// Tears off the upper part, from the left to the right. Light and scraps of paper burst out.
void TornPack::Tear() {
  Object* lid = imgLid->object;
  Tweens::Sequence()
      .Append(Tweens::Rotate(lid, 12, 0.1f).SetEase(eEase::OutQuad))
      .Join(Tweens::MoveAnchored(lid, {-10, 50}, 0.1f))
      .Append(Tweens::MoveAnchored(lid, {640, 980}, 0.55f).SetEase(eEase::OutSine))
      .Join(Tweens::Rotate(lid, -120, 0.55f))
      .SetTarget(lid);
  scraps->Emit(46);
  // Each light is seen for 0.12 + 0.35 + 0.4 = 0.87 seconds, and stays active with alpha 0 until
  // StopLights.
  for (Image* light : {beam.Get(), seam.Get()}) {
    light->SetActive(true);
    light->SetAlpha(0);
    Tweens::Sequence()
        .Append(Tweens::Fade(light, 1, 0.12f))
        .AppendInterval(0.35f)
        .Append(Tweens::Fade(light, 0, 0.4f))
        .SetTarget(light);
  }
}

void TornPack::Leave() {
  Tweens::MoveLocalY(pack, -420, 0.45f).SetEase(eEase::InQuad);
  // The fade ends after 0.4 seconds, just before the fall does at 0.45.
  Tweens::Fade(packGroup, 0, 0.3f).SetDelay(0.1f);
}

void TornPack::Remove() {
  Tweens::Kill(pack);
  Tweens::Kill(packGroup);
  packGroup->alpha = 0;
  StopLights();
}
