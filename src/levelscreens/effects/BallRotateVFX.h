// BallRotateVFX.h: a ball in a menu that rolls on the spot.
#pragma once
#include "engine/pictures/Sprite.h"
#include "engine/scene/Component.h"
#include "level/balls/BallColors.h"

class Image;
struct BallGroupInfor;

class BallRotateVFX : public Component {
  FIELDS(BallRotateVFX)
  Ref<Image> imgBall;  // Without one, the image on this object is used.
  float startFrame = 130;
  int rotateSpeed = 50;  // frames a second, for a ball that has 280 of them

  const std::vector<Res<::Sprite>>& Sprites() const { return sprites; }
  void SetSprites(const std::vector<Res<::Sprite>>& list) { sprites = list; }
  virtual void UpdateRotate(float distance);

  void Awake() override;
  void OnEnable() override { distance = startFrame; }
  void Update() override;

 protected:
  std::vector<Res<::Sprite>> sprites;

 private:
  float distance = 0;  // how far it has rolled, in frames
};

// NormalBallRotateVFX: a ball of a color.
class NormalBallRotateVFX : public BallRotateVFX {
  FIELDS(NormalBallRotateVFX)
  BallStyle color{};

  void UpdateSprite();  // It looks like the balls that the player has chosen.
  void UpdateSpriteByBallGroupInfor(const BallGroupInfor* group);  // It looks like the balls of this set.
  void Awake() override;

 private:
  bool IsNormalColor() const;  // Logs a layout's fault if it isn't.
};
