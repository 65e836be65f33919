// PuzzleState.h: how the present level was entered.
#pragma once

namespace PuzzleState {
enum class ePlayingMode : int { Normal, Challenge, SubScription, SpecialLevel, RescueMode };
inline ePlayingMode PlayingMode = ePlayingMode::Normal;
inline bool IsScrolling = false;  // the level map moves
}  // namespace PuzzleState
