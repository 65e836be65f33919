// MotionFrames.h: moves all players of clips in each frame, for MotionPlayer.cpp.
#pragma once

class MotionPlayer;

namespace MotionFrames {
// The player has something to play. It is moved in every frame from now on, until all its clips have ended. A clip that is
// started late in a frame shows its first pose in the same one.
void Add(MotionPlayer* player);
}  // namespace MotionFrames
