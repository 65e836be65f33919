/*
 * Keeps one stage for each picture: the first Show builds it, later ones change the gun on it, and
 * its camera's texture goes to the RawImage on the same object. Disabling takes the gun off but
 * keeps the stage, so Show must be called again afterwards.
 */
#include "collection/guns/GunPicture.h"

#include "collection/guns/GunRawImageController.h"
#include "engine/ui/Graphic.h"
#include "level/guns/BaseGun.h"
#include "player/collection/GunConfig.h"

FIELDS_OF(GunPicture, stage)

void GunPicture::Show(int gunIndex) {
  if (!shown) {
    // The stages stand far away from every level, and apart from each other.
    constexpr Vec2 FAR_AWAY = {500, 500};
    constexpr float DISTANCE = 10;
    // Never goes down, so no two stages get the same place: the first stands at y 510, the second
    // at 520.
    static int stages = 0;
    stages++;
    shown = Instantiate(stage.Get())->Get<GunRawImageController>();
    shown->object->SetPosition({FAR_AWAY.x, FAR_AWAY.y + DISTANCE * float(stages), 0});
  }
  shown->UpdateGun(gunIndex);
  Get<RawImage>()->texture = shown->Picture();
}

void GunPicture::ShowLike(const BaseGun* gun) {
  if (!gun) return;
  for (const GunInfor& infor : GunConfig::I->gunInfors)
    if (infor.gunTemplate && gun->object->name.starts_with(infor.gunTemplate->name)) return Show(infor.gunIndex);
}

void GunPicture::Play(const std::string& state) {
  if (shown) shown->Play(state);
}

void GunPicture::OnDisable() {
  if (shown) shown->ClearData();
}
void GunPicture::OnDestroy() {
  if (shown) Destroy(shown->object);
}
