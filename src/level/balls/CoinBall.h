// CoinBall.h: a coin that turns all the time, a little later than the coin before it.
#pragma once
#include "level/balls/BaseBall.h"

class CoinBall : public BaseBall {
  FIELDS(CoinBall)
  Ref<SpriteRenderer> ballRender;
  int speedRotate = 12;  // frames a second
  float timeStep = 1;  // by how many frames each coin is later than the one before
  float rotateScale = 1;  // a factor for coins on a path
  std::vector<Res<::Sprite>> sprites;  // the frames of one turn

  void SetData(BallController* holder, PathController* path, FixedBallInfo& data) override;
  void SetFrame(int frame) override;
  void OnEnable() override;
  void Update() override;

 private:
  float time = 0;  // in frames
  static inline float startTime = 0;     // the `time` with which the next coin begins
  static inline float lastCoinTime = 0;  // when the latest coin has appeared, in seconds
};
