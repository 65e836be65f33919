// TestManager.h: looking closely at a level in play: S and D slow it down, L hides the tools, C takes a large picture.
#pragma once
#include "framework/core/Singleton.h"

class CanvasGroup;

class TestManager : public SingletonMono<TestManager> {
  FIELDS(TestManager)
  Ref<CanvasGroup> tools;
  void Update() override;
  void OnDestroy() override;
  void ToggleTools();
  // Gives its path; empty when it could not be written.
  std::string Capture();
  // The session's picture alone, without the tools and the level's menu.
  static bool CaptureTo(const std::string& file, Int2 size);
};
