// EditorSettings.cpp: reads and writes the preferences of the level editor.
#include "tools/levelfiles/EditorSettings.h"

#include "engine/files/Preferences.h"
#include "player/levels/TestPlay.h"

// The name of a preference that each window has for itself.
static std::string OfWindow(const char* key) { return EditorSettings::windowPrefix + key; }

// TestPlay holds this switch, so the window's prefix plays no part here.
bool EditorSettings::EditorPlay() { return TestPlay::On(); }
void EditorSettings::SetEditorPlay(bool on) { TestPlay::Set(on); }
// Hands on the number as it is stored, without the lower limit that LevelIndex has.
int EditorSettings::PlayLevelIndex() { return Preferences::GetInt(OfWindow("_PlayLevelIndex")); }
void EditorSettings::SetPlayLevelIndex(int index) { Preferences::SetInt(OfWindow("_PlayLevelIndex"), index); }
// Negative numbers become 0 on reading as well as on writing, so a stored -1 still gives the first
// level.
int EditorSettings::LevelIndex() { return std::max(0, Preferences::GetInt(OfWindow("_editorLevel"))); }
void EditorSettings::SetLevelIndex(int index) { Preferences::SetInt(OfWindow("_editorLevel"), std::max(0, index)); }
std::string EditorSettings::LevelFolder() { return Preferences::GetText(OfWindow("_LevelFolder")); }
void EditorSettings::SetLevelFolder(const std::string& folder) { Preferences::SetText(OfWindow("_LevelFolder"), folder); }
// This key has no window prefix, unlike those above. The switch is written as 1 or 0, and any
// number but 1 reads as off.
bool EditorSettings::useChappter() { return Preferences::GetInt("useLevelBoss") == 1; }
void EditorSettings::SetuseChappter(bool on) { Preferences::SetInt("useLevelBoss", on); }
