// BallRotateVFX.h: balls in menus that look as if they rolled.
#pragma once
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "gameplay/balls/BallColors.h"

class Image;
struct BallGroupInfor;

class BallRotateVFX : public Component {
  FIELDS(BallRotateVFX)
  Ref<Image> imgBall;  // its own one, unless told
  float startFrame = 130;
  int rotateSpeed = 50;

  const std::vector<Res<::Sprite>>& Sprites() const { return sprites; }
  void SetSprites(const std::vector<Res<::Sprite>>& list) { sprites = list; }
  virtual void UpdateRotate(float distance);

  void Awake() override;
  void OnEnable() override { distance = startFrame; }
  void Update() override;

 protected:
  std::vector<Res<::Sprite>> sprites;

 private:
  float distance = 0;
};

// NormalBallRotateVFX: a colour, in the look that the player has chosen.
class NormalBallRotateVFX : public BallRotateVFX {
  FIELDS(NormalBallRotateVFX)
  BallStyle color{};

  void UpdateSprite();
  void UpdateSpriteByBallGroupInfor(const BallGroupInfor* group);
  void Awake() override;

 private:
  bool IsNormalColor() const;
};
