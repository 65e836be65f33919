// What must hold in every frame of a level, whatever is shot at whatever moment.
#include <gtest/gtest.h>

#include "engine/core/Random.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "framework/menus/BaseMenu.h"
#include "level/balls/BallStyle.h"
#include "level/balls/LevelColors.h"
#include "level/chain/PathController.h"
#include "level/guns/BaseGun.h"
#include "level/session/LevelEvents.h"
#include "level/session/RollixController.h"
#include "player/GameData.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/ChainWatch.h"

// The first level, which a new player's game begins with, but with balls of these colours from the head on.
static void StartLevel(const std::string& colors, int speed) {
  Bed::Start({.scene = "Main"});
  LevelConfig level;
  Json::Read(Resources::Read("Levels/Normal/1", ".txt"), level);
  level.ballSpeed = speed;
  PathInfo& path = level.pathInfos[0];
  path.fixedBalls.clear();
  path.patternInfo = {};
  for (size_t i = colors.size(); i-- > 0;) {
    FixedBallInfo ball;
    ball.style = ball.clearStyle = BallStyle(colors[i] - '0');
    path.fixedBalls.push_back(ball);
  }
  AutoPlayer::StartRecord(level);
  Bed::Until([] { return RollixController::I->IsPlaying(); }, 60, "the first level");
  GameData::I->Data.Coin = 5000;  // enough for a revival
  Object::Create("ChainWatch")->Add<ChainWatch>();
}

static std::string Problem(const PathController* path) {
  Map<BallStyle, int> colors;
  for (int i = 0; const BallController* ball = path->BallAt(i); i++) {
    if (ball->IndexOnPath != i) return "ball " + std::to_string(i) + " has another index";
    colors[ball->fixedBallInfo.style]++;
  }
  for (const auto& [style, count] : LevelColors::I->ballInfosDict)
    if (count != colors.Get(style)) return "the tally of " + NameOf(style) + " is wrong";
  return "";
}

TEST(Chain, StaysWholeUnderFire) {
  Random chance(4);
  std::string colors;
  for (int i = 0; i < 70; i++) colors += char('1' + chance.Range(0, 4));
  StartLevel(colors, 100);
  RollixController* session = RollixController::I;
  PathController* path = session->curveControllers[0];
  for (int frame = 0; frame < 60 * 600 && !session->IsWin(); frame++) {
    if (session->IsLose()) {
      Bed::Run(1);
      BaseMenu::PopAllLayer(eUILayer::Popup);
      session->Revive();
      Bed::Run(0.5);
    }
    if (chance.Range(0, 25) == 0 && !path->ballList.empty()) {
      Vec3 at = path->ballList[size_t(chance.Range(0, std::min(25, int(path->ballList.size()))))]->object->Position();
      session->BaseGun->Release(at, false);
      LevelEvents::OnShoot();
    }
    Bed::Frames(1);
    ASSERT_EQ(Problem(path), "") << "in frame " << frame;
  }
}

// However few frames a machine draws meanwhile.
TEST(Chain, RollsInWhole) {
  for (int frames : {60, 12}) {
    Bed::Start({.scene = "Main"});
    AutoPlayer::WaitForStart();
    Bed::framesPerSecond = frames;
    AutoPlayer::StartLevel(43);  // a long one
    Bed::Until([] { return RollixController::I->IsStartPushDone(); }, 20, "the push");
    Bed::framesPerSecond = 60;
    PathController* path = RollixController::I->curveControllers[0];
    path->UpdateGroup();
    EXPECT_EQ(path->groups.size(), 1u) << frames;
    EXPECT_GT(path->BallAt(int(RollixController::I->levelConfig->pathInfos[0].startCount) - 3)->distance, 0) << frames;
  }
}

TEST(Chain, GoesBackByHalfThePathWhenRevived) {
  StartLevel(std::string(25, '1') + std::string(50, '2'), 400);
  RollixController* session = RollixController::I;
  PathController* path = session->curveControllers[0];
  // A gap in its rear half leaves two groups, both with balls that go back to the start.
  Bed::Until([&] { return path->drive.headDistance > path->totalLength * 0.8f; }, 60);
  for (int i = 0; i < 4; i++) path->BallAt(25)->DestroyBall({});
  session->SetGameover(eLoseReason::UpToTheHole, false);
  Bed::WaitFor("OutOfMovePopup");
  BaseMenu::PopAllLayer(eUILayer::Popup);
  session->Revive();
  Bed::Run(1.5);
  EXPECT_TRUE(session->CanShoot());
  EXPECT_LT(path->BallAt(0)->distance, path->totalLength * 0.6f);
  EXPECT_EQ(Problem(path), "");
}

// ---- Which balls come, and for how long

static std::vector<FixedBallInfo> Balls(const std::string& colors) {
  std::vector<FixedBallInfo> balls;
  for (char color : colors) balls.push_back({BallStyle(color - '0'), BallStyle(color - '0')});
  return balls;
}

// From the head on: the last one of a list comes first.
static std::string FirstBalls(const std::function<void(LevelConfig&, PathInfo&)>& change) {
  auto level = std::make_shared<LevelConfig>();
  Json::Read(Resources::Read("Levels/Normal/1", ".txt"), *level);
  PathInfo& info = level->pathInfos[0];
  info.fixedBalls.clear();
  info.patternInfo = {};
  change(*level, info);
  RollixController::I->LoadLevel(0, LevelMode::Normal, level);
  PathController* path = RollixController::I->curveControllers[0];
  for (int i = 0; i < 5 && path->needCheckAddMoreBall(); i++) path->SpawnBalls();
  std::string colors;
  for (const BallController* ball : path->ballList) colors += char('0' + int(ball->fixedBallInfo.style));
  return colors;
}

TEST(Chain, IsNoDangerOnceItIsCleared) {
  StartLevel("112211", 100);
  PathController* path = RollixController::I->curveControllers[0];
  path->drive.trueDangerLength = 1;
  Bed::Until([path] { return path->ballList.back()->distance > 0 && path->IsWarning(); }, 20, "the danger");
  for (const Ref<BallController>& ball : std::vector(path->ballList)) ball->DestroyBall({});
  Bed::Frames(2);
  EXPECT_FALSE(path->IsWarning());
}

TEST(Feeding, FollowsTheLevel) {
  StartLevel("1", 40);
  struct {
    const char* balls;
    std::function<void(LevelConfig&, PathInfo&)> change;
  } cases[] = {
      {"21", [](auto&, PathInfo& path) { path.fixedBalls = Balls("12"); }},
      // Patterns up to their limit.
      {"1332",
       [](auto&, PathInfo& path) {
    path.fixedBalls = Balls("1");
    path.patternInfo = {3, {{1, 100, Balls("5233")}}};
  }},
      // Balls to collect are never short, if the list has any; nor does the search for them go on forever.
      {"313131",
       [](LevelConfig& level, PathInfo& path) {
    level.levelTargetInfos = {{TargetType::Collect, BallStyle::Red, 3}};
    path.fixedBalls = Balls("13");
  }},
      {"22222",
       [](LevelConfig& level, PathInfo& path) {
    level.levelTargetInfos = {{TargetType::Collect, BallStyle::Red, 3}};
    path.fixedBalls = Balls("2");
  }},
      // The older kind: a first list, some for the middle, a last one; perhaps all over again.
      {"1234",
       [](auto&, PathInfo& path) {
    path.fixedBallInfos = Balls("21");
    path.centerFixedBallInfos = {{1, Balls("3")}};
    path.fixedBallInfos_2 = Balls("4");
  }},
      {"123232",
       [](auto&, PathInfo& path) {
    path.fixedBallInfos = Balls("1");
    path.centerFixedBallInfos = {{1, Balls("2")}};
    path.fixedBallInfos_2 = Balls("3");
    path.fixedBallsIsLoop = true;
  }},
      {"121212",
       [](auto&, PathInfo& path) {
    path.fixedBallInfos = Balls("1");
    path.fixedBallInfos_2 = Balls("2");
    path.fixedBallsIsLoop = true;
  }},
  };
  for (const auto& each : cases) EXPECT_EQ(FirstBalls(each.change), each.balls);
}
