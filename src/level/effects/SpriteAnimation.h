// SpriteAnimation.h: pictures shown one after the other, on a sprite of the world or on an image of the interface.
#pragma once
#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"

class Image;
class SpriteRenderer;

class SpriteAnimation : public Component {
  FIELDS(SpriteAnimation)
  std::vector<Res<Sprite>> sprites;
  float animationSpeed = 1;    // seconds for each picture
  bool animationLoop = false;  // else it stays at the last one

  void OnEnable() override;
  void Update() override;
  void UpdateSprites(const std::vector<Res<Sprite>>& list);
  void SetAnimationSpeed(float speed) { animationSpeed = speed; }
  void PauseAnimation() { isPause = true; }
  void ContinueAnimation() { isPause = false; }

 protected:
  virtual void ShowSprite(const Res<Sprite>& sprite) = 0;

 private:
  size_t spriteIndex = 0;
  float timeRun = 0;
  bool isPause = false;
};

class SpriteRenderAnimation : public SpriteAnimation {
  FIELDS(SpriteRenderAnimation)
  Ref<SpriteRenderer> useSpriteRender;
  void ShowSprite(const Res<Sprite>& sprite) override;
};

class AnimationImage : public SpriteAnimation {
  FIELDS(AnimationImage)
  Ref<Image> useImage;
  void ShowSprite(const Res<Sprite>& sprite) override;
};
