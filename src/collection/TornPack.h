// TornPack.h: the paper of a card pack on the screen. It lies there closed, is torn open, and disappears. The cards in it are no part
// of it; CollectionOpenPackPopup lets them fly out.
#pragma once
#include "engine/scene/Component.h"

class CanvasGroup;
class Image;
class ParticleSystem;
struct CollectionPackData;

class TornPack : public Component {
  FIELDS(TornPack)
  Ref<Object> pack;
  Ref<CanvasGroup> packGroup;
  Ref<Image> imgBody, imgLid, rays;  // The pack below and above the tear, and the light behind it.
  Ref<Image> beam, seam;  // Light from the torn pack: upwards, and along the tear.
  Ref<ParticleSystem> scraps;

  void ShowClosed(const CollectionPackData& data);
  void Squeeze();  // The player's tap.
  void Tear();
  void Leave();
  void Remove();  // At once.

 private:
  void StopLights();
};
