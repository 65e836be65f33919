// AutoPlayer.h: plays levels by itself, with the touches of a thumb: it looks for the shot that is worth most, with either of
// its two balls, and takes it. It sees no more than a player does.
//
//   Bed::Start({.scene = "Main", .seed = 7});
//   AutoPlayer::StartLevel(3);
//   LevelResult result = AutoPlayer::Play();
#pragma once
#include <string>

#include "gameplay/session/RollixController.h"

struct LevelResult {
  int level = 0;
  bool won = false;
  eLoseReason reason = eLoseReason::None;
  int stars = 0, score = 0, shots = 0, boosters = 0;
  float seconds = 0;  // of play
  float reach = 0;    // how far a chain came at most, as a part of its way
  float lateReach = 0;  // … in the last third of the game
  float gleaning = 0;   // seconds with hardly a ball on the ways
  int coins = 0;        // that it brought, those of the closing show included
  float took = 0;       // seconds with that show
  float hearts = 0;     // the part that was taken of its bosses' hearts
  float walledOff = 0;  // the most seconds for which no shot could hit a boss
  float useless = 0;    // the part of all moments to shoot in which neither ball could burst anything

  std::string ToText() const;  // "win: level 3, 2 stars, score 240, 31 shots, 58 s"
};

namespace AutoPlayer {
struct Skill {
  float pause = 0.5f;  // seconds to look, after a ball has landed
  float error = 1;     // degrees that a shot may miss by
  bool boosters = false;  // uses those of the bar when a chain comes near its hole
  bool atBoss = false;    // taps where the boss stands, whatever comes, with `pause` from tap to tap …
  std::optional<Vec2> spot;  // … or always there, in units of the canvas
};

// The game has started up: into the home screen, or into the first level.
void WaitForStart();
void StartLevel(int number);
// A match against the computer's player, from the search for one on.
void StartMatch(int number);
// The first level with this boss ("ForestMonster"), with this kind of gun ("Slide"), or with several places for it ("Holders").
int LevelWith(const std::string& what);
// A small level with these balls, the head's first: "Red3 Cloud Blue2+Ice Fairy:Red Crystall:Red:Blue". Styles go by their
// names, with the colours that they count as, how many, and a cover. "speed=20", "shots=5", "Grass=3" (a target) and
// "gun:Red:Blue" (its first balls) set more.
void StartTrial(const std::string& chain);
// Any level.
void StartRecord(const LevelConfig& level);
// One shot at this ball of the first chain, counted from its head.
void Fire(int ball);
void AddProp(const std::string& type, int ball);
// The gun can be shot.
void WaitForPlay();
// Ends the running level; the popup that follows stays open. Fails when it takes longer than so many seconds of the game.
LevelResult Play(const Skill& skill = {}, float mostSeconds = 900);
// How long one may look before the running level is lost without a shot, from its first moment on. At most 100 s.
float SecondsToLook();
}  // namespace AutoPlayer
