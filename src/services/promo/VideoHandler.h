// VideoHandler.h: plays a short film with its sound on the image of its object. The next picture is always unpacked beside
// the game, so that the game doesn't stutter. While the player has left the game, the film waits.
#pragma once
#include "engine/audio/AudioDevice.h"
#include "engine/routines/Routine.h"
#include "engine/scene/Component.h"

class VideoHandler : public Component {
  FIELDS(VideoHandler)
  // Why this film can't be played, or "" if it can.
  static std::string ProblemOf(const std::string& file);
  // Plays the film to its end, or if `loop`, again and again. `begins` is called with the first picture. If the film can't be
  // played, the routine ends at once, and the file is deleted.
  Routine CRPlay(std::string file, bool loop, float volume, Action<> begins);
  void Close();

  void Update() override;
  void OnApplicationPause(bool paused) override;
  void OnDisable() override { Close(); }

 private:
  Voice sound;
  double time = 0;  // how much of the film has been played, in seconds
  bool isMusicHushed = false;
};
