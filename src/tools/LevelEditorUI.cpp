/*
 * Reads from Preferences whether a level is played from the editor, which one, and from which
 * folder.
 */
#include "tools/LevelEditorUI.h"

#include "engine/data/Preferences.h"

FIELDS_OF(LevelEditorUI)

bool LevelEditorUI::EditorPlay() { return Preferences::GetInt("EditorPlay") == 1; }
int LevelEditorUI::PlayLevelIndex() { return Preferences::GetInt("_PlayLevelIndex"); }
std::string LevelEditorUI::LevelFolder() { return Preferences::GetText("_LevelFolder"); }
