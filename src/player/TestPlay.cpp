// TestPlay.cpp: switches the designer's test play on and off.
#include "player/TestPlay.h"

#include "engine/data/Preferences.h"
#include "engine/data/Scenes.h"

bool TestPlay::On() { return Preferences::GetInt("EditorPlay") == 1; }
void TestPlay::Set(bool on) {
  if (on != On()) Preferences::SetInt("EditorPlay", on);
}
void TestPlay::Return() { Scenes::LoadAsync("LevelToolScene"); }
