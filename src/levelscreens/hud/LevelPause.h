// LevelPause.h: pauses a running level: when the player wants it, and when the player looks at another window or comes back from
// a call.
#pragma once
#include "engine/scene/Component.h"

class LevelPause : public Component {
  FIELDS(LevelPause)
  void BeginLevel();
  void Open();  // opens the pause, if the level can be paused now

  void Update() override;
  void OnApplicationPause(bool paused) override;
  void OnApplicationFocus(bool focused) override;

 private:
  bool isPauseOwed = false;  // The player looks at another window, and the level was not paused for that yet.
};
