// TestManager.h: keys for looking closely at a level that is played from the level editor.
//
//   S, D   play at half or a tenth of the speed, and at full speed again
//   L      hides or shows the tools
//   C      takes a large picture
#pragma once
#include "framework/core/Singleton.h"

class CanvasGroup;

class TestManager : public SingletonMono<TestManager> {
  FIELDS(TestManager)
  Ref<CanvasGroup> tools;
  void Update() override;
  void OnDestroy() override;
  void ToggleTools();
  // Takes a large picture, and returns the path of its file. Returns nothing if the file couldn't be written.
  std::string Capture();
  // Writes a picture of the level alone, without the tools and the level's buttons. Returns false if that failed.
  [[nodiscard]] static bool CaptureTo(const std::string& file, Int2 size);
};
