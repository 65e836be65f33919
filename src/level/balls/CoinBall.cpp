// CoinBall.cpp: how coins turn.
#include "level/balls/CoinBall.h"

#include "engine/pictures/Sprite.h"
#include "level/session/CoreGame.h"

// Turns a coin by stepping through its frames. OnEnable takes the first position from a counter
// that all coins share, Update moves it on with the game's time, and SetFrame wraps it to a
// picture.
FIELDS_OF(CoinBall, ballRender, speedRotate, timeStep, rotateScale, sprites)

void CoinBall::SetData(BallController* holder, PathController* path, FixedBallInfo& data) {
  BaseBall::SetData(holder, path, data);
  isRotate = true;
}

void CoinBall::OnEnable() {
  const float now = CoreGameTime::time();
  const bool isFirstCoin = lastCoinTime == 0;
  time = startTime;
  startTime += timeStep;
  if (!isFirstCoin) startTime += now - lastCoinTime;
  lastCoinTime = now;
}

void CoinBall::Update() {
  if (!isRotate) return;
  time += CoreGameTime::deltaTime() * float(speedRotate);
  SetFrame(int(pathController ? rotateScale * time : time));
}

void CoinBall::SetFrame(int frame) {
  const int count = int(sprites.size());
  if (count == 0) return;
  // With 8 frames, -3 gives (-3 + 8) % 8 = 5.
  const int index = ((frame % count) + count) % count;  // also for negative frames
  ballRender->sprite = sprites[size_t(index)];
}
