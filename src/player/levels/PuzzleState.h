// PuzzleState.h: in which mode the present level was entered. None of this is saved.
#pragma once
#include <string>

namespace PuzzleState {
enum class ePlayingMode : int { Normal, Challenge, SubScription, SpecialLevel, RescueMode };
inline ePlayingMode PlayingMode = ePlayingMode::Normal;

// The daily challenge plays levels that don't stand on the map. ChallengeManager sets these before such a level.
inline std::string ChallengeFile;                  // the level's file
inline int ChallengeNumber = 0;                    // the number that players see
inline int ChallengePlays = 0, ChallengeWins = 0;  // how often this file was played and won
inline bool IsUseHint = false;                     // A video has paid for one power of each kind.

// The number that players see for the present level. `levelIndex` is its number on the map, from 1.
inline int LevelView(int levelIndex) { return PlayingMode == ePlayingMode::Challenge ? ChallengeNumber : levelIndex; }

inline bool IsNewest = false;     // When the level was loaded, it was the one to win next, in normal play.
inline bool IsScrolling = false;  // Meant for a moving map of levels. Nothing sets it, so AutoSave never waits for the map.
}  // namespace PuzzleState
