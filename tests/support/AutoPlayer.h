// AutoPlayer.h: plays levels as a player would. It looks for the best shot with either of the gun's two balls, and touches the
// screen to take it. It uses only what a player can see.
//
//   Bed::Start({.scene = "Main", .seed = 7});
//   AutoPlayer::StartLevel(3);
//   LevelResult result = AutoPlayer::Play();
#pragma once
#include <string>

#include "level/session/RollixController.h"

struct LevelResult {
  int level = 0;
  bool won = false;
  eLoseReason reason = eLoseReason::None;
  int stars = 0, score = 0, shots = 0, boosters = 0;
  float seconds = 0;    // Of play, without the closing show.
  float reach = 0;      // The farthest that a chain came, as a part of its path.
  float lateReach = 0;  // The same for the last third of the level.
  float gleaning = 0;   // Seconds with hardly a ball on the paths.
  int coins = 0;        // Coins that the player won, with those of the closing show.
  float took = 0;       // Seconds of play, with the closing show.
  float hearts = 0;     // The part of the bosses' hearts that the player took.
  float walledOff = 0;  // The longest time in seconds in which no shot could hit a boss.
  float useless = 0;    // How often neither ball could burst anything: 0 never, 1 always.

  std::string ToText() const;  // "win: level 3, 2 stars, score 240, 31 shots, 58 s"
};

namespace AutoPlayer {
struct Skill {
  float pause = 0.5f;     // seconds to look, after a ball has landed
  float error = 1;        // degrees that a shot may miss by
  bool boosters = false;  // Uses boosters when a chain comes near its hole.
  // Plays without thinking: taps the boss all the time, or this spot (in units of the canvas), with `pause` between two taps.
  bool atBoss = false;
  std::optional<Vec2> spot;
};

// Waits until the game has started, and shows the home or the first level.
void WaitForStart();
void StartLevel(int number);
// Starts a duel against the computer, beginning with the search for an opponent.
void StartMatch(int number);
// The number of the first level with this boss ("ForestMonster"), with this kind of gun ("Slide"), or with several places for the
// gun ("Holders").
int LevelWith(const std::string& what);
// Starts a small level with these balls, such as "Red3 Blue2+Ice": see TrialLevel.h.
void StartTrial(const std::string& chain);
// Starts a level that a designer keeps in this folder, as a test play of the level editor does.
void StartDesign(const std::string& folder, int number);
// Starts this level.
void StartRecord(const LevelConfig& level);
// Shoots once at this ball of the first chain. The head of the chain is ball 0.
void Fire(int ball);
void AddProp(const std::string& type, int ball);
// Waits until the player can shoot.
void WaitForPlay();
// Plays the running level to its end, and leaves the popup open that follows. Throws if that takes more than `mostSeconds`, or
// if no level is running.
LevelResult Play(const Skill& skill = {}, float mostSeconds = 900);
// Plays the running level for so many seconds, or to its end. Throws if no level is running.
void PlayFor(float seconds);
// Waits without a shot until the running level is lost, and returns how many seconds that took. Gives up after 100 seconds.
float SecondsToLook();
}  // namespace AutoPlayer
