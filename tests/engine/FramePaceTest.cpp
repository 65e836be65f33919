#include <gtest/gtest.h>

#include <functional>

#include "engine/screen/FramePace.h"

namespace {
// A screen, a driver that takes pictures ahead of it, and a game whose frames work so long.
struct Simulation {
  double rate = 60;
  int ahead = 2;  // 0: it never makes the game wait
  double oversleeps = 0;  // usually: a busy machine wakes nobody in time
  int sleeps = 0;
  std::function<double(int)> work = [](int) { return 0.001; };

  double now = 0.0031;
  std::vector<double> seen, waited;  // of each picture: when, and how long after its input was read

  void Play(FramePace& pace, int pictures) {
    for (int i = 0; i < pictures; i++) {
      double begun = now;
      now += work(i);
      pace.OnDrawn(now);
      double next = (std::floor(now * rate) + 1) / rate;
      if (!seen.empty() && ahead > 0) next = std::max(next, seen.back() + 1 / rate);
      seen.push_back(next);
      waited.push_back(next - begun);
      SleepUntil(pace.PlanRequest(now));
      if (!pace.IsByScreen()) continue;
      double asked = now;
      if (size_t(ahead) <= seen.size() && ahead > 0) SleepUntil(seen[seen.size() - size_t(ahead)]);
      if (ahead == 0) now += i % 7 == 0 ? 0.002 : 0;  // to clear it takes a while, too
      SleepUntil(pace.PlanFrame(asked, now));
    }
  }
  void SleepUntil(double moment) {
    if (moment > now) now = moment + oversleeps * double(++sleeps % 5) / 2;
  }
  int Doubled(size_t from) const {
    int count = 0;
    for (size_t i = from; i < seen.size(); i++) count += seen[i] - seen[i - 1] > 1.5 / rate;
    return count;
  }
};
}  // namespace

TEST(FramePace, PicturesAreSeenSoonAndAllForAsLong) {
  struct Case {
    double rate;
    int ahead;
    double work, longest;  // of waits, in frames
  };
  for (const Case& each :
       {Case{60, 2, 0.001, 1.6}, {60, 2, 0.014, 2.1}, {60, 1, 0.001, 0.6}, {60, 1, 0.012, 1.1}, {75, 2, 0.002, 1.7}}) {
    FramePace pace;
    pace.FollowScreen(1 / each.rate);
    Simulation game{.rate = each.rate, .ahead = each.ahead, .work = [&](int) { return each.work; }};
    game.Play(pace, 400);
    EXPECT_LT(game.waited.back() * each.rate, each.longest) << each.rate << ' ' << each.ahead << ' ' << each.work;
    EXPECT_EQ(game.Doubled(100), 0) << each.rate << ' ' << each.ahead << ' ' << each.work;
  }
}

// It costs the pictures of its own time, and nothing later.
TEST(FramePace, ALongFrameIsOverWithIt) {
  for (double oversleeps : {0.0, 0.002}) {
    FramePace pace;
    pace.FollowScreen(1 / 60.0);
    Simulation game{.oversleeps = oversleeps, .work = [](int frame) { return frame == 200 ? 0.1 : 0.001; }};
    game.Play(pace, 400);
    EXPECT_EQ(game.Doubled(100), 1) << oversleeps;
    EXPECT_LT(game.waited.back(), 1.6 / 60) << oversleeps;
    EXPECT_GT(game.waited.back(), 1.2 / 60) << "a picture is ahead again";
  }
}

// Every second picture of 144 a second becomes every second one of 60 when somebody sets the screen to so many, also while the game is
// minimised.
TEST(FramePace, TellsWhenTheScreenHasBecomeSlower) {
  struct Case {
    double rate, work, longer, away = 0;
  };
  for (const Case& each : {Case{72, 0.001, 0}, {30, 0.001, 1 / 30.0}, {30, 0.012, 0}, {72, 0.012, 0}, {30, 0.001, 1 / 30.0, 600}}) {
    FramePace pace;
    pace.FollowScreen(1 / 72.0);
    Simulation game{.rate = 72, .work = [&](int) { return each.work; }};
    game.Play(pace, 200);
    game.rate = each.rate;
    game.now += each.away;
    game.Play(pace, 200);
    EXPECT_NEAR(pace.SlowerFrame(), each.longer, 0.0002) << each.rate << ' ' << each.work << ' ' << each.away;
  }
}

TEST(FramePace, WhereNoScreenGivesItTheGameKeepsItsOwn) {
  for (bool byScreen : {false, true}) {
    FramePace pace;
    if (byScreen) pace.FollowScreen(FramePace::OWN_FRAME);  // A driver may promise what it doesn't do.
    else pace.KeepOwnPace();
    Simulation game{.ahead = 0, .work = [](int frame) { return frame == 200 ? 0.5 : 0.001; }};
    game.Play(pace, 601);
    EXPECT_NEAR(game.now, byScreen ? 10.2 : 10.5, 0.1);  // it asks a little early
  }
}
