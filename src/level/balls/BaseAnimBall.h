// BaseAnimBall.h: a ball that rolls. Its distance on the path chooses one of its pictures, the frames.
//
// In some matches the chain is a dragon, and each plain ball one of its scales. Then the ball runs through its frames by
// time, a little later than the ball before it, so that a wave runs through the dragon's body.
#pragma once
#include "engine/render/SpriteRenderer.h"
#include "level/balls/BaseBall.h"

// BallRenderer: draws the ball's frame turned with the ball, and over it a gloss that never turns, since the light doesn't
// move.
class BallRenderer : public SpriteRenderer {
  FIELDS(BallRenderer)
  Res<::Sprite> gloss;
  void Draw() override;
};

class BaseAnimBall : public BaseBall {
  FIELDS(BaseAnimBall)
  Ref<SpriteRenderer> ballRender;
  std::vector<Res<::Sprite>> frames;  // for kinds that look the same in all colors
  int dragonFrameStep = 2;  // by how many frames each scale is later than the one before

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void UpdateRotate(float distance) override;
  void OnEnable() override;
  // The frames must outlive the ball, as those of RollixGlobalConfig do.
  void SetSprites(const std::vector<Res<::Sprite>>* frames);
  void SetDragonBall(BallStyle style) override;
  void SetBallDragonInGun(BallStyle style);  // It looks like a scale of this color, but lies still.
  int SpriteCount() const { return sprites ? int(sprites->size()) : 0; }

 private:
  void BeginWave();
  float TakeStartOfWave();
  Routine CRWave(float frame);
  void ShowFrame(int frame);

  const std::vector<Res<::Sprite>>* sprites = nullptr;
  bool isDragonBall = false;
  bool hasWaveBegun = false;
  RoutineHandle wave;
};
