// The automatic player plays every level of the game.
#include <gtest/gtest.h>

#include "engine/core/Log.h"
#include "engine/data/Resources.h"
#include "level/chain/PathController.h"
#include "level/config/LevelConfig.h"
#include "level/guns/BaseGun.h"
#include "support/Apart.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/ChainWatch.h"

// Some levels each, so that they are played side by side.
constexpr int SHARES = 20;
struct EveryLevel : testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Play, EveryLevel, testing::Range(1, SHARES + 1));

// Once by a good hand, which mostly wins, and once by a poor one, which mostly loses.
TEST_P(EveryLevel, EndsWithoutAComplaint) {
  Bed::Start({.scene = "Main", .seed = uint64_t(GetParam())});
  Object::Create("ChainWatch")->Add<ChainWatch>();
  for (int level = GetParam(); Resources::Exists("Levels/Normal/" + std::to_string(level), ".txt"); level += SHARES) {
    for (AutoPlayer::Skill skill : {AutoPlayer::Skill(), AutoPlayer::Skill{.pause = 3, .error = 20}}) {
      AutoPlayer::StartLevel(level);
      LevelResult result = AutoPlayer::Play(skill);
      EXPECT_EQ(result.level, level);
      EXPECT_NE(result.won, result.reason != eLoseReason::None) << result.ToText();
      bool isBitten = std::ranges::any_of(RollixController::I->curveControllers, [](const Ref<PathController>& path) {
        return path->isDragonNear() && !path->ballList.empty();
      });
      EXPECT_TRUE(isBitten || result.reason != eLoseReason::UpToTheHole) << result.ToText();
    }
    // Time alone wins no level.
    if (RollixController::I->levelConfig->levelTargetInfos.at(0).type != TargetType::Living) continue;
    AutoPlayer::StartLevel(level);
    LevelResult idle = AutoPlayer::Play({.pause = std::numeric_limits<float>::infinity()});
    EXPECT_FALSE(idle.won) << idle.ToText();
  }
  for (const LogLine& line : Log::Lines())
    if (line.level == eLog::Warning) ADD_FAILURE() << line.text;  // errors fail by themselves
}

// Adds up where everything in the level is, in every frame.
struct FrameSum : Component {
  FIELDS(FrameSum)
  uint64_t sum = 0;

  void Add(float value) { sum = (sum ^ std::bit_cast<uint32_t>(value)) * 0x100000001b3; }
  void LateUpdate() override {
    RollixController* session = RollixController::I;
    if (!session->isLevelLoaded()) return;
    if (session->BaseGun) Add(session->BaseGun->object->Angle());
    for (const Ref<PathController>& path : session->curveControllers)
      for (const Ref<BallController>& ball : path->ballList) Add(ball->distance), Add(float(ball->fixedBallInfo.clearStyle));
  }
};
FIELDS_OF(FrameSum, sum)

TEST(Play, OneSeedGivesTheSameFrames) {
  auto play = [](uint64_t seed) {
    return Apart([seed] {
      Bed::Start({.scene = "Main", .seed = seed});
      AutoPlayer::StartLevel(5);
      auto* frames = Object::Create("FrameSum")->Add<FrameSum>();
      std::string result = AutoPlayer::Play().ToText();
      return result + ", frames " + std::to_string(frames->sum);
    });
  };
  Apart first = play(3), again = play(3), other = play(4);
  std::string result = first.Result();
  EXPECT_EQ(result, again.Result());
  EXPECT_NE(result, other.Result());
}
