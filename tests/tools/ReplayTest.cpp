// A recorded game, played again, is the same game: every ball of every chain, in every frame.
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/data/Json.h"
#include "framework/menus/BaseMenu.h"
#include "level/chain/PathController.h"
#include "levelscreens/duel/AutoPlayController.h"
#include "levelscreens/hud/PausePopup.h"
#include "menus/popups/InfoPopup.h"
#include "player/GameData.h"
#include "services/analytics/TrackingEnums.h"
#include "support/AutoPlayer.h"
#include "support/Bed.h"
#include "support/TestServer.h"
#include "tools/testing/LevelCheats.h"
#include "tools/testing/RecordUserInput.h"

namespace {
// What stands on the chains, for each frame in which the level runs.
struct Film {
  std::vector<std::string> frames;
  void Look() {
    if (RollixController::I->IsEnd()) return;
    const std::vector<float>& played = RecordUserInput::I->userRecordData().frames;
    if (played.size() <= frames.size()) return;
    std::string all;
    for (const PathController* path : RollixController::I->curveControllers)
      for (const BallController* ball : path->ballList)
        all += Text::Format("{0} {1} ", NameOf(ball->fixedBallInfo.style), Json::Write(ball->distance));
    for (const BallController* shot : BallController::InFlight()) all += "shot " + Json::Write(shot->object->Position());
    frames.resize(played.size());
    frames.back() = all;
  }
};

// Frames of a real machine are never alike.
void Frame(Film& film, Random& chance) {
  film.Look();
  if (!RecordUserInput::I->isAutoPlay()) Clock::SetNextFrame(chance.Range(0.012f, 0.022f));
}

// The player pauses or reads something, also right after a shot. Time stands still in one of the two.
void Interrupt(int frame) {
  constexpr int EVERY = 230, LONG = 40;
  bool pauses = frame / EVERY % 2;
  const char* popup = pauses ? PausePopup::identifier : InfoPopup::identifier;
  if (frame % EVERY == LONG && BaseMenu::IsShow(popup)) BaseMenu::Hide(popup);
  if (frame % EVERY != 0 || !RollixController::I->IsPlaying()) return;
  if (pauses) BaseMenu::Show(popup);
  else InfoPopup::Show("How it works");
}

// What a tester changes meanwhile: a token every now and then, faster stones, and at last hardly any shots.
void Cheat(int frame) {
  if (frame % 200 == 0) LevelCheats::Use(RecordEventType::Token, float(frame / 200 % 7));
  if (frame == 300) LevelCheats::Use(RecordEventType::StoneSpeed, 3);
  if (frame == 1500) LevelCheats::Use(RecordEventType::Shots, 4);
}

std::string Differs(const Film& first, const Film& second) {
  for (size_t i = 0; i < std::min(first.frames.size(), second.frames.size()); i++)
    if (first.frames[i] != second.frames[i])
      return Text::Format("frame {0} of {1}:\n{2}\n{3}", i, first.frames.size(), first.frames[i], second.frames[i]);
  return "";
}
}  // namespace

// A careless player shoots anyhow, loses, and pays to go on.
void Play(bool isCareless) {
  AutoPlayer::Play({.pause = isCareless ? 0.1f : 0.5f, .error = isCareless ? 90.0f : 1.0f, .boosters = !isCareless});
  if (!isCareless) return;
  Bed::Run(2);  // until the button takes taps
  Bed::Tap("OutOfMovePopup/replayButton");
  Bed::Until([] { return !RollixController::I->IsEnd(); }, 10);
  AutoPlayer::Play();
}

class Replay : public testing::TestWithParam<std::string> {};

TEST_P(Replay, RepeatsAGameBallForBall) {
  TestServer server;
  Bed::Start({.scene = "Main", .seed = 7, .network = server.Network()});
  AutoPlayer::WaitForStart();
  ASSERT_TRUE(RecordUserInput::IsInstanceValid()) << "before anybody asks for it, or taps count for the frame before";
  GameData::I->SetMaxLevelPlayed(59);
  Random chance(3);
  Film first, second;
  GameData::I->CoinEarn(10000, eTLocationType::Cheat, eTEarnLocation::Cheat);
  std::string level = GetParam();
  auto is = [&level](const std::string& how) {
    std::string all = level;
    level = Text::Replace(level, how, "");
    return level != all;
  };
  bool isCareless = is("Careless"), isCheated = is("Cheated"), isAuto = is("Auto");
  auto number = Text::ToInt(level);
  AutoPlayer::StartLevel(number ? int(*number) : AutoPlayer::LevelWith(level));
  int frame = 0;
  Bed::afterFrame = [&] {
    Frame(first, chance);
    Interrupt(++frame);
    if (isCheated) Cheat(frame);
  };
  if (isAuto) {
    AutoPlayController::I->RunAutoPlay();
    Bed::Run(40);
  } else {
    Play(isCareless);
  }
  Bed::afterFrame = {};

  // As it comes back from the server, after others were played.
  UserRecordData record = Json::ReadNew<UserRecordData>(RecordUserInput::I->GetJsonRecordData());
  ASSERT_GT(record.records.size(), 5u);
  ASSERT_GT(first.frames.size(), 600u);
  AutoPlayer::StartLevel(3);
  Clock::Tick(3e5f);  // some days later, on a tester's machine
  Bed::Run(4);
  RecordUserInput::I->Play(record);
  Bed::Frames();
  Bed::afterFrame = [&] { Frame(second, chance); };
  Bed::Until([&] { return !RecordUserInput::I->isAutoPlay(); }, 600, "the end of the replay");
  Bed::afterFrame = {};
  EXPECT_EQ(Differs(first, second), "");
  EXPECT_NEAR(second.frames.size(), first.frames.size(), 10);  // the last coin flies to its counter as it likes
}

INSTANTIATE_TEST_SUITE_P(Levels, Replay,
                         testing::Values("5", "15", "33", "47", "Holders", "Slide", "GoldMiner", "SnowMonster", "Careless4",
                                         "Careless12", "Cheated63", "Auto49"),
                         [](const auto& info) { return "Level" + info.param; });
