// VideoHandler.h: plays one short film on the image of its object, with its sound. It is decoded beside the game, one picture
// ahead; while the game is left, it waits.
#pragma once
#include "engine/audio/AudioDevice.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class VideoHandler : public Component {
  FIELDS(VideoHandler)
  // Why it can't be played; empty when it can.
  static std::string ProblemOf(const std::string& file);
  // To its end, or again and again; `begins` hears of the first picture. One that can't be played is over at once.
  Routine CRPlay(std::string file, bool loop, float volume, Action<> begins);
  void Close();

  void Update() override;
  void OnApplicationPause(bool paused) override;
  void OnDisable() override { Close(); }

 private:
  Voice sound;
  double time = 0;         // into the film
  bool isMusicHushed = false;
};
