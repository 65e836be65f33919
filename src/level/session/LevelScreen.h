// LevelScreen.h: fits a level to the window. The camera shows the level's whole width, whatever shape the window has; narrow
// windows see more above and below. The ground reaches behind all that the camera shows.
#pragma once
#include "engine/core/Math.h"

class Camera;
class RollixController;

class LevelScreen {
 public:
  explicit LevelScreen(RollixController& session) : session(session) {}
  void Begin(const Camera& camera);  // once, with the camera as the scene has it
  // To be called in each frame.
  void Update();

  // ---- All sizes are half the height of what is seen, in units
  void FitCamera();
  // For a moment the camera shows so much more above and below, or less.
  void SetRoom(float units);
  float Room() const { return room; }
  float FittedSize() const;  // without that room
  bool IsInSight(Vec2 place) const;  // A ball there would be seen.
  float groundOffset = 0;    // of the background's picture, upward

 private:
  void FollowWindow();
  void CoverScreen();

  RollixController& session;
  float sizeOfScene = 4.8f;  // for windows as wide as a phone, or wider
  float sizeForWindow = 4.8f;
  float room = 0;
  float fittedAspect = 0;         // width of the window for a height of 1, as the camera was fitted last
  bool hasWindowChanged = false;  // in the frame before
};
