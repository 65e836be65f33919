// MapPictures.h: takes pictures of many levels, each with its whole chain on the map. They lie in the project's folder
// "CaptureAll".
#pragma once
#include "engine/scene/Component.h"
#include "tools/levelfiles/LevelRange.h"

class Button;
class InputField;

class MapPictures : public Component {
  FIELDS(MapPictures)
  Ref<InputField> inputCapture;  // Which levels, such as "5,7".
  Ref<Button> buttonCapture;

  void CaptureLevel();  // Begins to take pictures. A second press stops that.
  void Stop();          // Plays the level from before again.
  bool IsRunning() const { return capture.Running(); }
  // The levels that the designer has typed. For anything else it shows a message, and returns nothing.
  std::optional<LevelRange> CaptureRange();

 private:
  Routine CRCaptureLevel2(LevelRange range);
  void EndCapture();
  RoutineHandle capture;
};
