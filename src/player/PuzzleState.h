// PuzzleState.h: how the present level was entered.
#pragma once
#include <string>

namespace PuzzleState {
enum class ePlayingMode : int { Normal, Challenge, SubScription, SpecialLevel, RescueMode };
inline ePlayingMode PlayingMode = ePlayingMode::Normal;
// The daily challenge plays levels that don't stand on the map: this file, by this number.
inline std::string ChallengeFile;
inline int ChallengeNumber = 0;
inline int ChallengePlays = 0, ChallengeWins = 0;  // of this file, as LevelUnlockData counts those of the map
inline bool IsUseHint = false;  // of the challenge: a video has paid for one power of each kind
// What a player calls the level of this number on the map, or the one that he plays in its place.
inline int LevelView(int levelIndex) { return PlayingMode == ePlayingMode::Challenge ? ChallengeNumber : levelIndex; }
inline bool IsNewest = false;  // it was the next one to win when it was loaded, in normal play
inline bool IsScrolling = false;  // the level map moves
}  // namespace PuzzleState
