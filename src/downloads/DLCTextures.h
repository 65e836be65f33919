// DLCTextures.h: components that show a downloaded picture on the image, raw image or sprite renderer of the same object:
// see DLCManager.h. Until the picture is on the device, the object looks as the layout says.
//
//   <Image sprite="Icons/Gift" with="DLCImage" texturePath="Xmas2023/Garland"/>
#pragma once
#include "engine/pictures/Sprite.h"
#include "engine/pictures/Texture.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Graphic.h"
#include "framework/menus/BaseUIMenu.h"

// The base of the three classes below.
class DLCTextureBase : public BaseUIComp {
  FIELDS(DLCTextureBase)
  std::string texturePath;  // "atlas/name"; see DLCManager::Resolve
  eWrap textureWrapMode = eWrap::Clamp;

  virtual void SetTexture(const Res<Sprite>& sprite) {}
  void UpdateTexture();
  void RemoveRef() { SetTexture(nullptr); }
  void Awake() override { UpdateTexture(); }
};

class DLCImage : public DLCTextureBase {
  FIELDS(DLCImage)
  void SetTexture(const Res<Sprite>& sprite) override;
  void Awake() override;
};

class DLCRawImage : public DLCTextureBase {
  FIELDS(DLCRawImage)
  void SetTexture(const Res<Sprite>& sprite) override;
};

// The picture is stretched to the size that the scene gives the renderer.
class DLCSpriteRenderer : public DLCTextureBase {
  FIELDS(DLCSpriteRenderer)
  void SetTexture(const Res<Sprite>& sprite) override;
};
