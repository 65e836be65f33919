// PictureFolder.cpp: makes the folder, and names the files.
#include "tools/levelfiles/PictureFolder.h"

#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "tools/levelfiles/LevelFiles.h"

// Makes the folder at once, then has the caller write each picture into it. A failed picture
// doesn't stop later ones; the newest failure replaces the one before.
PictureFolder::PictureFolder(const std::string& name) : path(LevelFiles::ProjectFolder() + "/" + name) {
  if (!Files::MakeFolder(path)) failure = path;
}

void PictureFolder::Add(int levelIndex, const std::function<bool(const std::string& file)>& take) {
  const std::string file = Text::Format("{0}/Level {1}.png", path, levelIndex + 1);
  if (take(file)) count++;
  else failure = file;
}
