// LevelCheats.cpp: carries out a tester's cheat in the running level, and tells the recorder of it.
#include "tools/testing/LevelCheats.h"

#include "level/session/CoreGame.h"
#include "level/session/LevelInput.h"
#include "level/session/RollixController.h"

bool LevelCheats::Use(RecordEventType cheat, float value) {
  using enum RecordEventType;
  RollixController& session = *Session();
  const bool isPlayed = session.isLevelLoaded() && !session.IsEnd();
  const bool endsLevel = cheat == Win || cheat == Lose;
  if (endsLevel && !isPlayed) return false;
  std::vector<BallController*> balls;  // Those that can carry a token.
  if (cheat == Token && session.IsPlaying()) balls = session.GetListBallForProp();
  if (cheat == Token && balls.empty()) return false;
  if (isPlayed) LevelInput::OnDone(cheat, {value, 0, 0});
  if (cheat == Shots) session.RemainShoot = int(value);
  else if (cheat == StoneSpeed) session.stoneSpeedScale = value;
  else if (cheat == Token) session.SpawnPropOnBall(CoreGameRandom::CRandomItem(balls), {ExtraPropType(int(value)), 0});
  else if (cheat == Win) session.CheatWin();
  else if (cheat == Lose) session.SetGameover(eLoseReason::None);
  return true;
}
