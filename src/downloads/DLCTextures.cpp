// DLCTextures.cpp: gives downloaded pictures to the components that draw them.
#include "downloads/DLCTextures.h"

#include "downloads/DLCManager.h"
#include "framework/screen/WideScene.h"

FIELDS_OF(DLCTextureBase, texturePath, textureWrapMode)
FIELDS_OF(DLCImage)
FIELDS_OF(DLCRawImage)
FIELDS_OF(DLCSpriteRenderer)

void DLCTextureBase::UpdateTexture() {
  DLCManager::I->GetSprite(DLCManager::Resolve(texturePath), Do(this, [this](const Res<Sprite>& sprite) {
    if (sprite->texture->Wrap() != textureWrapMode) sprite->texture->SetWrap(textureWrapMode);
    SetTexture(sprite);
  }));
}
// An image without a picture would be a white box, so it is switched off until the picture comes.
void DLCImage::Awake() {
  if (Image* image = Get<Image>()) image->SetEnabled(bool(image->sprite));
  DLCTextureBase::Awake();
}
void DLCImage::SetTexture(const Res<Sprite>& sprite) {
  if (Image* image = Get<Image>()) {
    image->SetSprite(sprite);
    image->SetEnabled(bool(sprite));
  }
  if (WideScene* scene = Get<WideScene>()) scene->OnRectChange();
}
void DLCRawImage::SetTexture(const Res<Sprite>& sprite) {
  RawImage* image = Get<RawImage>();
  if (!image) return;
  image->texture = sprite ? sprite->texture : nullptr;
  if (sprite) image->part = sprite->TextureRect();
}
void DLCSpriteRenderer::SetTexture(const Res<Sprite>& sprite) {
  auto* renderer = Get<SpriteRenderer>();
  if (!renderer) return;
  Vec2 size = renderer->size;
  renderer->sprite = sprite;
  renderer->size = size;
}
