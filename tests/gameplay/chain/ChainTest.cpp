// What must hold in every frame of a level, whatever is shot at whatever moment.
#include <gtest/gtest.h>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "gameplay/balls/BaseGun.h"
#include "gameplay/chain/PathController.h"
#include "gameplay/session/RollixController.h"
#include "support/Bed.h"

// The first level, which a new player's game begins with, but with balls of these colours from the head on.
static void StartLevel(const std::string& colors, int speed) {
  // Takes the real first level, changes its speed and balls, and saves it to the data folder, from
  // where the session reads it once IsUseAlternateLevel is set.
  Bed::Start({.scene = "Main"});
  LevelConfig level;
  Json::Read(Resources::Read("Levels/Normal/1", ".txt"), level);
  level.ballSpeed = speed;
  PathInfo& path = level.pathInfos[0];
  // Balls and patterns of the level itself would mix with the wanted ones.
  path.fixedBalls.clear();
  path.patternInfo = {};
  // Goes from the last colour to the first, because the list starts with the tail. The test comes
  // before the decrement, so the unsigned index ends at 0 and an empty string adds nothing.
  for (size_t i = colors.size(); i-- > 0;) {
    FixedBallInfo ball;
    // A digit stands for the number of a style: '1' is BallStyle(1).
    ball.style = ball.clearStyle = BallStyle(colors[i] - '0');
    path.fixedBalls.push_back(ball);
  }
  Files::MakeFolder(Files::DataFolder() + "Levels");
  Files::Write(Files::DataFolder() + "Levels/1.txt", Json::Write(level));
  RollixController::I->IsUseAlternateLevel = true;
  Bed::Until([] { return RollixController::I->IsPlaying; }, 60, "the first level");
}

static bool IsSettled(const BallController* ball) {
  // A missing ball counts as not settled, so the first ball, with none ahead, is not measured in
  // Problem.
  return ball && !ball->isSnapping && std::abs(ball->distance - ball->targetDistance) < 0.05f;
}

// Balls may squeeze each other while they move, but never stay in one another.
static std::string Problem(const PathController* path) {
  constexpr float TIGHTEST = 0.3f;
  Map<BallStyle, int> colors;
  // Relies on BallAt giving null outside the chain, both behind the last ball and for -1.
  for (int i = 0; const BallController* ball = path->BallAt(i); i++) {
    if (ball->IndexOnPath != i) return "ball " + std::to_string(i) + " has another index";
    colors[ball->fixedBallInfo.style]++;
    const BallController *ahead = path->BallAt(i - 1), *behind = path->BallAt(i + 1);
    // Measures two balls at rest. Left out are those still at the start of the path and those with
    // a newcomer behind them, which is just pushing for room.
    if (!IsSettled(ahead) || !IsSettled(ball) || ball->distance <= 0.05f || (behind && behind->isSnapping)) continue;
    if (ahead->distance - ball->distance < TIGHTEST) return "balls stand in one another at " + std::to_string(ball->distance);
  }
  // The session keeps its own number of balls by style, which must agree with the count just made.
  for (const auto& [style, count] : RollixController::I->ballInfosDict)
    if (count != colors.Get(style)) return "the tally of " + NameOf(style) + " is wrong";
  return "";
}

TEST(Chain, StaysWholeUnderFire) {
  // A fixed seed: a failure comes again in the same frame.
  Random chance(4);
  std::string colors;
  // The upper bound is excluded, so the colours are '1' to '4'.
  for (int i = 0; i < 70; i++) colors += char('1' + chance.Range(0, 4));
  StartLevel(colors, 100);
  RollixController* session = RollixController::I;
  PathController* path = session->curveControllers[0];
  // 36000 frames at most, ten minutes at 60 a second, unless the level is won before.
  for (int frame = 0; frame < 60 * 600 && !session->IsWin; frame++) {
    // A loss does not end the test: the session is revived, and the chain that went back is put
    // under fire as well.
    if (session->IsLose) {
      Bed::Run(1);
      session->Revive();
      Bed::Run(0.5);
    }
    // About one shot in 25 frames, at one of the first 25 balls or fewer if the chain is shorter.
    if (chance.Range(0, 25) == 0 && !path->ballList.empty()) {
      Vec3 at = path->ballList[size_t(chance.Range(0, std::min(25, int(path->ballList.size()))))]->object->Position();
      session->BaseGun->Release(at, false);
      RollixController::OnShoot();
    }
    Bed::Frames(1);
    // Checked after each single frame, as a fault may last for no longer than one.
    ASSERT_EQ(Problem(path), "") << "in frame " << frame;
  }
}

TEST(Chain, GoesBackByHalfThePathWhenRevived) {
  StartLevel(std::string(25, '1') + std::string(50, '2'), 400);
  RollixController* session = RollixController::I;
  PathController* path = session->curveControllers[0];
  // A gap in its rear half leaves two groups, both with balls that go back to the start.
  Bed::Until([&] { return path->headDistance > path->totalLength * 0.8f; }, 60);
  // Index 25 is the first ball of the second colour. Each time the next one moves up to that
  // index, so four neighbours go: 25 balls stay in front of the gap and 46 behind it.
  for (int i = 0; i < 4; i++) path->DestroyBall(BallStyle::None, path->BallAt(25), path->BallAt(25));
  session->SetGameover(eLoseReason::UpToTheHole, false);
  Bed::WaitFor("OutOfMovePopup");
  session->Revive();
  Bed::Run(1.5);
  EXPECT_TRUE(session->CanShoot);
  // The head was beyond 0.8 of the path and must now be before 0.6, which it cannot reach by
  // standing still.
  EXPECT_LT(path->BallAt(0)->distance, path->totalLength * 0.6f);
  EXPECT_EQ(Problem(path), "");
}
