// TestPlay.cpp: switches the designer's test play on and off.
#include "player/levels/TestPlay.h"

#include "engine/files/Preferences.h"
#include "engine/layouts/Scenes.h"

bool TestPlay::On() { return Preferences::GetInt("EditorPlay") == 1; }
void TestPlay::Set(bool on) {
  if (on != On()) Preferences::SetInt("EditorPlay", on);
}
void TestPlay::Return() { Scenes::LoadAsync("LevelToolScene"); }
